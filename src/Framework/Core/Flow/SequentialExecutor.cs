using System.Collections;
using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>
/// One of several steps that follow each other, such as popups: a routine to wait for, or nothing when there is nothing to do
/// now.
/// </summary>
public interface ISequentialExec
{
    /// <summary>
    /// Whether the news comes unasked: then it leaves the player a while to play after the last one of its kind.
    /// </summary>
    bool IsNews => false;

    /// <summary>
    /// Whether the news is about what the player is in the middle of: then it does not wait for the end of that.
    /// </summary>
    bool IsUrgent => false;

    IEnumerator? ProcessRoutine();
}

/// <summary>A step as content files choose it.</summary>
public abstract class SequentialExecutorImpl : ISequentialExec
{
    public virtual bool IsNews => false;

    public abstract IEnumerator? ProcessRoutine();
}

/// <summary>Consists of further steps.</summary>
public sealed class ListSequentialExecutorImpl : SequentialExecutorImpl
{
    [Authored] private List<ISequentialExec> _sequential = [];

    public override IEnumerator ProcessRoutine() => SequentialExecutorUtils.Process(_sequential);
}

/// <summary>Runs the steps of an asset that several owners share.</summary>
public sealed class ContainerSequentialExecutorImpl : SequentialExecutorImpl
{
    [Authored] private SequentialExecutorContainer? _container;

    public override IEnumerator? ProcessRoutine() => SequentialExecutorUtils.Process(_container);
}

/// <summary>Steps that several owners share.</summary>
public sealed class SequentialExecutorContainer : ConfigAsset
{
    [Authored] public ISequentialExec? Sequential { get; private set; }
}

public static class SequentialExecutorUtils
{
    /// <summary>
    /// Each step decides only at its turn what to do, so it sees what the one before has left. One that fails does not hold up
    /// the next.
    /// </summary>
    public static IEnumerator Process(IReadOnlyList<ISequentialExec> steps)
    {
        foreach (var step in steps)
        {
            var routine = DelayManager.Instance.ExecuteRoutine(Process(step));
            try
            {
                yield return routine;
            }
            finally
            {
                // When the sequence is stopped as a whole, the step that runs must stop, too.
                routine.Stop();
            }
        }
    }

    private static IEnumerator Process(ISequentialExec step)
    {
        if (step.ProcessRoutine() is { } routine) yield return routine;
    }

    public static IEnumerator? Process(SequentialExecutorContainer? container) => container?.Sequential?.ProcessRoutine();
}
