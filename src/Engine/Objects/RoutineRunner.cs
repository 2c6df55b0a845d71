using System.Collections;

namespace Farmstead.Engine;

/// <summary>
/// Runs all routines. Each is bound to a component and ends when the component's object is deactivated or destroyed, not when
/// only the component is switched off.
/// </summary>
public sealed class RoutineRunner
{
    private readonly FrameClock _clock;
    private readonly List<Routine?> _routines = [];
    private readonly List<(double Due, Action Call)> _calls = [];
    private List<Routine> _endOfFrame = [];
    private List<Routine> _endingFrame = [];

    internal RoutineRunner(FrameClock clock) => _clock = clock;

    /// <summary>Starts a routine, and runs its first step before the call returns.</summary>
    public Routine Start(Component owner, IEnumerator steps)
    {
        if (!owner.Exists() || !owner.Object.ActiveInHierarchy)
            throw new InvalidOperationException(
                $"{owner.Object.Path} is not active and cannot run a routine. Start it on an active object.");
        var routine = new Routine(this, owner, steps);
        _routines.Add(routine);
        owner.Object.RoutineCount++;
        routine.Advance(_clock);
        return routine;
    }

    public void StopAll(Component owner)
    {
        for (var i = 0; i < _routines.Count; i++)
            if (_routines[i]?.Owner == owner) _routines[i]!.Stop();
    }

    /// <summary>Ends all routines that run on one object.</summary>
    public void StopAll(SceneObject host)
    {
        if (host.RoutineCount == 0) return;
        for (var i = 0; i < _routines.Count; i++)
            if (_routines[i]?.Owner.Object == host) _routines[i]!.Stop();
    }

    /// <summary>Calls back once after a number of game seconds, whatever happens to any object.</summary>
    internal void After(float seconds, Action call) => _calls.Add((_clock.Time + seconds, call));

    internal void WaitForEndOfFrame(Routine routine) => _endOfFrame.Add(routine);

    internal void Forget(Routine routine)
    {
        var index = _routines.IndexOf(routine);
        if (index < 0) return;
        _routines[index] = null;
        routine.Owner.Object.RoutineCount--;
    }

    internal void Step()
    {
        var count = _routines.Count;
        for (var i = 0; i < count; i++)
            if (_routines[i] is { } routine && routine.Owner.Exists()) routine.Step(_clock);
        _routines.RemoveAll(static r => r is null);

        for (var i = 0; i < _calls.Count; i++)
        {
            if (_calls[i].Due > _clock.Time) continue;
            var call = _calls[i].Call;
            _calls.RemoveAt(i--);
            call();
        }
    }

    /// <summary>Lets the routines go on that wait for the end of the frame, first in, first out.</summary>
    internal void EndFrame()
    {
        (_endOfFrame, _endingFrame) = (_endingFrame, _endOfFrame);
        foreach (var routine in _endingFrame)
            if (!routine.IsDone && routine.Owner.Exists()) routine.Advance(_clock);
        _endingFrame.Clear();
    }
}
