using System.Collections;
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Start;

/// <summary>
/// A queue of steps, such as windows that open by themselves, which run one at a time while the game lets them.
/// </summary>
public interface ISequentialLauncher
{
    /// <summary>
    /// Whether the steps that wait in the game's queue may start to run; once they run, they go on until the queue is empty.
    /// </summary>
    ChangeableValue<bool> CanLaunch { get; }

    /// <summary>Puts a step at a place of the queue; -1 is its end.</summary>
    void Add(ISequentialExec step, int index = -1);

    /// <summary>Takes a step that still waits to be shown out of the queue; a step that runs goes on.</summary>
    void Cancel(ISequentialExec step);

    /// <summary>Whether a step is in the queue, be it waiting or running.</summary>
    bool Contains(ISequentialExec step);

    /// <summary>Abandons the queue's running step, and on request the waiting ones.</summary>
    void Break(bool completely);
}

/// <summary>
/// A queue that runs its steps one after another, each in a routine of its own: one that fails does not hold up the next.
/// </summary>
public sealed class DefaultSequentialLauncher : ISequentialLauncher
{
    private readonly List<ISequentialExec> _queue = [];
    private Run? _run;

    public DefaultSequentialLauncher(string key)
    {
        Key = key;
        CanLaunch.OnValueChangedEvent += _ => TryLaunch();
    }

    public string Key { get; }

    /// <summary>
    /// Says which steps of the queue of things that the player is shown have to wait while others go on; left out, none does.
    /// </summary>
    public Func<ISequentialExec, bool>? MustWait { get; init; }

    public ChangeableValue<bool> CanLaunch { get; } = new();

    public ChangeableValueObject<ISequentialExec> CurrentSequential { get; } = new();

    /// <summary>What a routine can wait for until all steps in the queue have run; nothing while no step runs.</summary>
    public Routine? CurrentProcess => _run?.Queue;

    public void Add(ISequentialExec step, int index = -1)
    {
        // A step that is to be added beyond the end of the queue goes to the queue's end.
        _queue.Insert(index < 0 ? _queue.Count : Math.Min(index, _queue.Count), step);
        TryLaunch();
    }

    public void TryLaunch()
    {
        if (!CanLaunch.Value || _run is not null || FindNext() is null) return;
        // The run of the queue is remembered before its first step starts, since that step may add others at once.
        var run = _run = new Run();
        run.Queue = DelayManager.Instance.ExecuteRoutine(Process(run));
    }

    public void Cancel(ISequentialExec step) => _queue.Remove(step);

    public bool Contains(ISequentialExec step) => CurrentSequential.Value == step || _queue.Contains(step);

    public void Break(bool completely)
    {
        if (completely) _queue.Clear();
        var run = _run;
        Finish();
        run?.Queue?.Stop();
        run?.Step?.Stop();
    }

    private ISequentialExec? FindNext() => _queue.Find(step => MustWait?.Invoke(step) != true);

    private static IEnumerator Process(ISequentialExec step)
    {
        yield return step.ProcessRoutine();
    }

    private IEnumerator Process(Run run)
    {
        while (_run == run && FindNext() is { } step)
        {
            _queue.Remove(step);
            CurrentSequential.Value = step;
            yield return run.Step = DelayManager.Instance.ExecuteRoutine(Process(step));
            // Whether the next one must wait may depend on this one's end.
            if (_run == run) CurrentSequential.Value = null;
        }
        if (_run == run) Finish();
    }

    private void Finish()
    {
        _run = null;
        CurrentSequential.Value = null;
    }

    private sealed class Run
    {
        public Routine? Queue { get; set; }

        public Routine? Step { get; set; }
    }
}
