using System.Collections;

namespace Farmstead.Services;

/// <summary>Calls back later: after seconds, frames, at the end of the frame, or when something has happened.</summary>
public sealed class DelayManager : SingletonComponentAutoCreate<DelayManager>
{
    private List<Action?> _beforeLateUpdateCallbacks = [];
    private List<Action?> _calledBeforeLateUpdate = [];

    /// <summary>Runs a call after so many game seconds, which stand still while the game does.</summary>
    public Routine ExecuteInTime(float seconds, Action? callback) => StartRoutine(ExecuteInTimeRoutine(seconds, callback));

    /// <summary>Runs a call after so many real seconds.</summary>
    public Routine ExecuteInTimeUnscaled(float seconds, Action? callback) =>
        StartRoutine(ExecuteInTimeUnscaledRoutine(seconds, callback));

    public Routine ExecuteInTime(TimeUpdateType updateType, float seconds, Action? callback) =>
        updateType == TimeUpdateType.Unscaled ? ExecuteInTimeUnscaled(seconds, callback) : ExecuteInTime(seconds, callback);

    public Routine ExecuteInOneFrame(Action? callback) => StartRoutine(ExecuteInOneFrameRoutine(callback));

    /// <summary>Calls a function after a number of frames; with 0 frames at once.</summary>
    public Routine ExecuteInNFrames(int frames, Action? callback) => StartRoutine(ExecuteInNFramesRoutine(frames, callback));

    public Routine ExecuteInEndOnFrame(Action? callback) => StartRoutine(ExecuteInEndOnFrameRoutine(callback));

    public Routine ExecuteRoutine(IEnumerator routine) => StartRoutine(routine);

    /// <summary>
    /// Calls back after whatever a routine can wait for, such as some seconds; without anything to wait for, in the next frame.
    /// </summary>
    public void ExecuteRoutine(object? instruction, Action? callback) => StartRoutine(DelayedRoutine(instruction, callback));

    public void ExecuteCustomRoutine(IWait condition, Action? callback) =>
        StartRoutine(CustomDelayedRoutine(condition, callback));

    /// <summary>Runs a call when all these routines are over.</summary>
    public void WaitAll(IReadOnlyList<Routine> handles, Action? callback) => StartRoutine(RoutinesDelay(handles, callback));

    /// <summary>Runs a call once, in this frame's late update, after everything that asked for it.</summary>
    public void ExecuteBeforeLateUpdate(Action? callback) => _beforeLateUpdateCallbacks.Add(callback);

    public void StopExecuter(Routine? handle) => handle?.Stop();

    public IEnumerator ExecuteInOneFrameRoutine(Action? callback) => DelayedRoutine(null, callback);

    public IEnumerator ExecuteInEndOnFrameRoutine(Action? callback) => DelayedRoutine(Wait.EndOfFrame, callback);

    public IEnumerator ExecuteInTimeRoutine(float seconds, Action? callback) => DelayedRoutine(Wait.Seconds(seconds), callback);

    public IEnumerator ExecuteInTimeUnscaledRoutine(float seconds, Action? callback) =>
        DelayedRoutine(Wait.RealSeconds(seconds), callback);

    public IEnumerator ExecuteInNFramesRoutine(int frames, Action? callback) => FramesRoutine(frames, callback);

    public IEnumerator DelayedRoutine(object? instruction, Action? callback)
    {
        yield return instruction;
        callback?.Invoke();
    }

    public IEnumerator CustomDelayedRoutine(IWait condition, Action? callback) => DelayedRoutine(condition, callback);

    public IEnumerator FramesRoutine(int frames, Action? callback)
    {
        for (var i = 0; i < frames; i++) yield return null;
        callback?.Invoke();
    }

    public IEnumerator RoutinesDelay(IReadOnlyList<Routine> handles, Action? callback)
    {
        foreach (var handle in handles) yield return handle;
        callback?.Invoke();
    }

    protected override void OnLateUpdate()
    {
        if (_beforeLateUpdateCallbacks.Count == 0) return;
        (_beforeLateUpdateCallbacks, _calledBeforeLateUpdate) = (_calledBeforeLateUpdate, _beforeLateUpdateCallbacks);
        foreach (var callback in _calledBeforeLateUpdate) Listeners.Tell(callback, "Before the late update");
        _calledBeforeLateUpdate.Clear();
    }
}
