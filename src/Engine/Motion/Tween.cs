namespace Farmstead.Engine;

/// <summary>
/// Moves a value over time. It never advances, completes or calls back inside the call that builds it; handles are never
/// reused. Start values are read when it really starts.
/// </summary>
public abstract class Tween
{
    /// <summary>False once it has completed or was killed.</summary>
    public bool IsAlive { get; internal set; } = true;

    public bool IsPlaying => throw new NotImplementedException();

    /// <summary>Seconds of one loop, without delay.</summary>
    public float Duration => throw new NotImplementedException();

    /// <summary>Seconds before the start; replaceable until then.</summary>
    public float Delay { get; set; }

    public float TimeScale { get; set; } = 1;

    /// <summary>Whom it moves or belongs to: <see cref="TweenRunner.Kill"/> finds it by this.</summary>
    public object? Tag { get; set; }

    public static Tween To(Func<float> get, Action<float> set, float end, float duration) => throw new NotImplementedException();

    public static Tween To(Func<double> get, Action<double> set, double end, float duration) => throw new NotImplementedException();

    public static Tween To(Func<int> get, Action<int> set, int end, float duration) => throw new NotImplementedException();

    public static Tween To(Func<Vector2> get, Action<Vector2> set, Vector2 end, float duration, Axes axes = Axes.All) => throw new NotImplementedException();

    public static Tween To(Func<Vector3> get, Action<Vector3> set, Vector3 end, float duration, Axes axes = Axes.All) => throw new NotImplementedException();

    public static Tween To(Func<Color> get, Action<Color> set, Color end, float duration) => throw new NotImplementedException();

    public static Tween To(Func<Quaternion> get, Action<Quaternion> set, Quaternion end, float duration) => throw new NotImplementedException();

    /// <summary>Moves nothing and calls back after its time.</summary>
    public static Tween Wait(float seconds, Action? then = null) => throw new NotImplementedException();

    public static Sequence Sequence() => throw new NotImplementedException();

    public Tween WithDelay(float seconds) => throw new NotImplementedException();

    public Tween WithEase(Ease ease) => throw new NotImplementedException();

    public Tween WithEase(Curve curve) => throw new NotImplementedException();

    /// <summary>0 and 1 run once, -1 without end; each loop starts from the start values.</summary>
    public Tween WithLoops(int loops, bool backAndForth = false) => throw new NotImplementedException();

    /// <summary>Runs on real time, also while game time stands still.</summary>
    public Tween InRealTime(bool realTime = true) => throw new NotImplementedException();

    public Tween WithTag(object tag) => throw new NotImplementedException();

    public Tween OnStep(Action call) => throw new NotImplementedException();

    /// <summary>Adds a call for the end.</summary>
    public Tween OnComplete(Action call) => throw new NotImplementedException();

    public Tween ClearOnComplete() => throw new NotImplementedException();

    /// <summary>Stays usable after its end, to be restarted.</summary>
    public Tween Keep() => throw new NotImplementedException();

    public Tween Pause() => throw new NotImplementedException();

    public Tween Play() => throw new NotImplementedException();

    public Tween Restart() => throw new NotImplementedException();

    /// <summary>Ends it where it is and calls nobody.</summary>
    public void Kill() => throw new NotImplementedException();

    /// <summary>Sets the end value, then runs the calls for the end, once, inside this call.</summary>
    public void Complete() => throw new NotImplementedException();
}

/// <summary>Which parts of a vector a tween writes; the others are read afresh at each step.</summary>
[Flags]
public enum Axes
{
    X = 1,
    Y = 2,
    Z = 4,
    All = -1,
}

/// <summary>Tweens one after the other and side by side, on the clock of the outermost sequence.</summary>
public abstract class Sequence : Tween
{
    /// <summary>Starts when everything before has ended.</summary>
    public abstract Sequence Append(Tween tween);

    /// <summary>Starts together with the item added just before.</summary>
    public abstract Sequence Join(Tween tween);

    public abstract Sequence AppendWait(float seconds);

    public abstract Sequence AppendCall(Action call);
}

/// <summary>Advances all tweens once a frame.</summary>
public sealed class TweenRunner
{
    /// <summary>Kills those that run on their own and bear the tag.</summary>
    public void Kill(object tag) => throw new NotImplementedException();

    public void Complete(object tag) => throw new NotImplementedException();

    public void KillAll() => throw new NotImplementedException();

    internal void Step() { }
}
