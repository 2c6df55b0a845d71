using System.Collections;

namespace Farmstead.Engine;

/// <summary>
/// A method that runs over several frames. It may yield nothing (go on in the next frame), a <see cref="Wait"/>, another
/// enumerator (run it to its end), or a <see cref="Routine"/> (wait until it is over).
/// </summary>
public sealed class Routine
{
    public bool IsDone { get; internal set; }

    /// <summary>Ends it without a further step. Harmless when it is over.</summary>
    public void Stop() => throw new NotImplementedException();
}

/// <summary>Something a routine can yield: asked at the yield, then once a frame.</summary>
public abstract class Wait
{
    /// <summary>True ends the wait. A wait that is already over does not suspend the routine.</summary>
    public abstract bool IsOver { get; }

    /// <summary>Game seconds; at least until the next frame.</summary>
    public static Wait Seconds(float seconds) => throw new NotImplementedException();

    /// <summary>Seconds on the wall; at least until the next frame.</summary>
    public static Wait RealSeconds(float seconds) => throw new NotImplementedException();

    /// <summary>Until this frame was laid out and drawn. Asked for in that very step, it means the next frame's.</summary>
    public static Wait EndOfFrame => throw new NotImplementedException();

    public static Wait Until(Func<bool> condition) => throw new NotImplementedException();
}

/// <summary>Runs all routines, each bound to a component whose object must be active.</summary>
public sealed class RoutineRunner
{
    public Routine Start(Component owner, IEnumerator steps) => throw new NotImplementedException();

    public void StopAll(Component owner) => throw new NotImplementedException();

    /// <summary>Calls back once after so many game seconds, whatever happens to any object.</summary>
    internal void After(float seconds, Action call) => throw new NotImplementedException();

    internal void StopOn(SceneObject host) { }

    internal void StopBelow(SceneObject host) { }

    internal void Step() { }

    internal void EndFrame() { }
}
