using System.Collections;

namespace Farmstead.Engine;

/// <summary>
/// A method that runs over several frames. It may yield nothing (go on in the next frame), an <see cref="IWait"/> such as a
/// tween, a task, another enumerator (run it to its end), or another routine (wait until it is over).
/// </summary>
public sealed class Routine
{
    private readonly RoutineRunner _runner;
    private readonly Stack<IEnumerator> _steps = new();
    private List<Routine>? _waiting;
    private object? _wait;
    private double _until;
    private int _waitingSince;
    private bool _isStepping;

    internal Routine(RoutineRunner runner, Component owner, IEnumerator steps)
    {
        _runner = runner;
        Owner = owner;
        _steps.Push(steps);
    }

    public bool IsDone { get; private set; }

    internal Component Owner { get; }

    /// <summary>Ends the routine without a further step. Harmless when the routine is over.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        if (!_isStepping) DisposeSteps();
        _runner.Forget(this);
    }

    /// <summary>Lets the routine go on if its wait is over.</summary>
    internal void Step(FrameClock clock)
    {
        if (clock.Frame <= _waitingSince) return;
        try
        {
            if (!WaitIsOver(clock)) return;
        }
        catch (Exception exception)
        {
            Fail(exception);
            return;
        }
        Advance(clock);
    }

    /// <summary>Runs the routine up to the next wait that is not over yet.</summary>
    internal void Advance(FrameClock clock)
    {
        _isStepping = true;
        try
        {
            while (!IsDone && Owner.Exists())
            {
                var steps = _steps.Peek();
                if (steps.MoveNext())
                {
                    if (IsDone || Suspends(steps.Current, clock)) return;
                    continue;
                }
                (_steps.Pop() as IDisposable)?.Dispose();
                if (_steps.Count > 0) continue;
                Finish(clock);
            }
        }
        catch (Exception exception)
        {
            Fail(exception);
        }
        finally
        {
            _isStepping = false;
            if (IsDone) DisposeSteps();
        }
    }

    /// <summary>Whether the routine must wait for the thing that it has yielded.</summary>
    private bool Suspends(object? yielded, FrameClock clock)
    {
        _wait = yielded;
        _waitingSince = clock.Frame;
        switch (yielded)
        {
            case null:
                return true;
            case TimedWait timed:
                _until = timed.Now(clock) + timed.Seconds;
                return true;
            case EndOfFrameWait:
                _runner.WaitForEndOfFrame(this);
                return true;
            case IEnumerator nested:
                _steps.Push(nested);
                return false;
            case Routine other:
                if (!other.IsDone) (other._waiting ??= []).Add(this);
                return !other.IsDone;
            case IWait wait:
                return !wait.IsOver;
            case Task task:
                return !IsOver(task);
            default:
                throw new InvalidOperationException($"A routine cannot wait for a {yielded.GetType().Name}.");
        }
    }

    private bool WaitIsOver(FrameClock clock) => _wait switch
    {
        null => true,
        TimedWait timed => timed.Now(clock) >= _until - TimedWait.Tolerance,
        EndOfFrameWait => false,
        Routine other => other.IsDone,
        IWait wait => wait.IsOver,
        Task task => IsOver(task),
        _ => true,
    };

    /// <summary>Passes on what went wrong in the task: whoever waits for it must not go on as if it had worked.</summary>
    private static bool IsOver(Task task)
    {
        if (task.IsCompleted) task.GetAwaiter().GetResult();
        return task.IsCompleted;
    }

    private void Fail(Exception exception)
    {
        Log.Error(exception, $"A routine of {Owner}");
        Stop();
    }

    private void Finish(FrameClock clock)
    {
        IsDone = true;
        _runner.Forget(this);
        if (_waiting is null) return;
        foreach (var waiter in _waiting)
            if (!waiter.IsDone && waiter._wait == this) waiter.Advance(clock);
    }

    private void DisposeSteps()
    {
        while (_steps.TryPop(out var steps))
        {
            try
            {
                (steps as IDisposable)?.Dispose();
            }
            catch (Exception exception)
            {
                Log.Error(exception, $"What a routine of {Owner} does at its end");
            }
        }
    }
}
