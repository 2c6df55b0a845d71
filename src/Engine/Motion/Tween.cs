namespace Farmstead.Engine;

/// <summary>
/// A tween, which moves something over time. It never advances, completes or calls back inside the call that builds it: it
/// first runs in the next tween step, which may be this frame's. Start values are read when it really starts, after its delay.
/// Handles are never reused, and whoever keeps one may restart it. Yielded by a routine, it is over when it has completed or
/// was killed.
/// </summary>
public abstract class Tween : IWait
{
    private Action? _onComplete;
    private float _duration;
    private double _time;
    private float _waited;
    private bool _hasBegun;
    private bool _knowsStart;
    private bool _wasKilled;
    private int _builtInFrame;
    private int _life;

    private protected Tween(float duration)
    {
        _duration = duration;
        Join(EngineHost.Current.Tweens);
    }

    /// <summary>Whether the tween is alive: false once it has completed or was stopped for good.</summary>
    public bool IsAlive { get; private set; } = true;

    public bool IsPaused { get; private set; }

    public bool IsPlaying => IsAlive && !IsPaused;

    /// <summary>Seconds of one loop of the motion, without delay.</summary>
    public virtual float Duration => _duration;

    /// <summary>Seconds before the motion begins. Written after the start, it counts from the next restart.</summary>
    public float Delay { get; set; }

    /// <summary>How fast the tween's own time passes, delay included; inside a sequence on top of the sequence's.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>
    /// What the tween moves or belongs to: <see cref="TweenRunner.Kill"/> finds it by this. It ends when this thing is destroyed.
    /// </summary>
    public object? Tag { get; set; }

    bool IWait.IsOver => !IsAlive;

    internal int Loops { get; set; } = 1;

    internal bool RunsInRealTime { get; set; }

    internal Ease Ease { get; set; } = Ease.OutQuad;

    internal Curve? EaseCurve { get; set; }

    /// <summary>The sequence that the motion is a part of, if any.</summary>
    internal Sequence? Owner { get; set; }

    /// <summary>Whether the motion is in the list of the runner.</summary>
    internal bool IsListed { get; set; }

    /// <summary>Seconds on the clock that drives it, from the beginning of its delay to its end.</summary>
    internal double Length =>
        TimeScale <= 0 || Loops < 0 ? double.PositiveInfinity : (Delay + (double)Duration * Loops) / TimeScale;

    public void Pause() => IsPaused = true;

    public void Play()
    {
        if (IsPaused) _builtInFrame = Clock.Frame;
        IsPaused = false;
    }

    /// <summary>
    /// Plays the tween again from its start values and its delay, also after its end or from one of its own calls.
    /// </summary>
    public void Restart()
    {
        _life++;
        _time = 0;
        _hasBegun = false;
        _wasKilled = false;
        IsAlive = true;
        IsPaused = false;
        if (Owner is null) Join(EngineHost.Current.Tweens);
    }

    /// <summary>Plays the tween again as <see cref="Restart()"/> does, but in another time; a sequence keeps its own.</summary>
    public void Restart(float duration)
    {
        _duration = duration;
        Restart();
    }

    /// <summary>Stops the tween where it is, and calls nobody. Harmless when it is over.</summary>
    public void Kill()
    {
        _life++;
        _wasKilled = true;
        IsAlive = false;
    }

    /// <summary>Sets the end value, then runs the calls for the end, once, inside this call. Harmless when it is over.</summary>
    public void Complete()
    {
        if (!IsAlive) return;
        Begin();
        if (IsAlive) GoOn(Math.Max(0, _time - _waited), isEnd: true);
    }

    public override string ToString() => Tag switch
    {
        null => "a tween",
        SceneObject moved => $"a tween of {moved.Path}",
        _ => $"a tween of {Tag}",
    };

    public static Tween To(Func<float> get, Action<float> set, float end, float duration) =>
        new FloatTween(get, set, end, duration);

    public static Tween To(Func<double> get, Action<double> set, double end, float duration) =>
        new DoubleTween(get, set, end, duration);

    public static Tween To(Func<int> get, Action<int> set, int end, float duration) => new IntTween(get, set, end, duration);

    public static Tween To(
        Func<Vector2> get, Action<Vector2> set, Vector2 end, float duration, VectorAxis axes = VectorAxis.All) =>
        new Vector2Tween(get, set, end, duration, axes);

    /// <param name="snapping">Whether the value only ever takes whole numbers on its way.</param>
    public static Tween To(
        Func<Vector3> get, Action<Vector3> set, Vector3 end, float duration, VectorAxis axes = VectorAxis.All,
        bool snapping = false) =>
        new Vector3Tween(get, set, end, duration, axes, snapping);

    public static Tween To(Func<Vector4> get, Action<Vector4> set, Vector4 end, float duration) =>
        new Vector4Tween(get, set, end, duration);

    public static Tween To(Func<Color> get, Action<Color> set, Color end, float duration) =>
        new ColorTween(get, set, end, duration);

    /// <summary>Turns a rotation the shortest way.</summary>
    public static Tween To(Func<Quaternion> get, Action<Quaternion> set, Quaternion end, float duration) =>
        new RotationTween(get, set, end, duration);

    /// <summary>
    /// Turns an object by degrees about x, y and z: to these angles, or (relative) by them from where it stands at the start.
    /// </summary>
    public static Tween Turn(
        Func<Quaternion> get, Action<Quaternion> set, Vector3 degrees, float duration, RotateMode mode = RotateMode.Fast,
        bool relative = false) =>
        new AngleTween(get, set, degrees, duration, mode, relative);

    /// <summary>Leads a value from where it is through the points of a path, at one speed if the ease is linear.</summary>
    public static Tween Along(Func<Vector3> get, Action<Vector3> set, MotionPath path, float duration) =>
        new PathTween(get, set, path, duration);

    /// <summary>
    /// Pushes a value and lets it spring back to where it was, <paramref name="vibrato"/> swings a second. Elasticity (0 to 1)
    /// says how far it swings to the other side.
    /// </summary>
    public static Tween Punch(
        Func<Vector3> get, Action<Vector3> set, Vector3 push, float duration, int vibrato = 10, float elasticity = 1) =>
        new PunchTween(get, set, push, duration, vibrato, elasticity);

    /// <summary>
    /// Shakes a value about where it was, ever weaker. Randomness (degrees, 0 to 180) says how far each swing may leave the
    /// line of the one before.
    /// </summary>
    public static Tween Shake(
        Func<Vector3> get, Action<Vector3> set, Vector3 strength, float duration, int vibrato = 10, float randomness = 90) =>
        new ShakeTween(get, set, strength, duration, vibrato, randomness);

    /// <summary>A tween that moves nothing and calls back after its time.</summary>
    public static Tween Wait(float seconds, Action? then = null)
    {
        var wait = new WaitTween(seconds);
        return then is null ? wait : wait.OnComplete(then);
    }

    public static Sequence Sequence() => new();

    internal void AddOnComplete(Action call) => _onComplete += call;

    internal void RemoveOnComplete() => _onComplete = null;

    /// <summary>Takes a frame's step of a tween that belongs to no sequence.</summary>
    internal void Step(FrameClock clock)
    {
        if (Tag is EngineObject && !Tag.Exists()) Kill();
        if (!IsPlaying) return;
        // A tween's time counts from the call that built it: the part of the frame that had passed before is not part of it.
        var delta = _builtInFrame == clock.Frame ? 0 : RunsInRealTime ? clock.UnscaledDelta : clock.Delta;
        GoTo(_time + (double)delta * TimeScale);
    }

    /// <summary>Takes the tween to a point of its own time, which begins with its delay.</summary>
    internal void GoTo(double time)
    {
        if (!IsAlive) return;
        _time = time;
        var running = time - (_hasBegun ? _waited : Delay);
        if (running < -TimedWait.Tolerance) return;
        Begin();
        if (IsAlive) GoOn(Math.Max(0, running), isEnd: Loops >= 0 && running >= (double)Duration * Loops - TimedWait.Tolerance);
    }

    /// <summary>Takes the tween back to its start values, to run once more inside a sequence that loops.</summary>
    internal void Rewind()
    {
        if (!_hasBegun || _wasKilled) return;
        _hasBegun = false;
        _time = 0;
        IsAlive = true;
        Guard(static t => t.PlaceAtStart());
    }

    private protected abstract void ReadStart();

    private protected abstract void PlaceAtStart();

    /// <summary>
    /// Moves things to where they are a number of seconds after the start, all loops counted, or to the very end.
    /// </summary>
    private protected abstract void Place(double running, bool isEnd);

    /// <summary>Whether a call has meanwhile killed, completed or restarted the tween.</summary>
    private protected bool HasChangedSince(int life) => _life != life;

    private protected int Life => _life;

    private protected bool HasBegun => _hasBegun;

    private void Join(TweenRunner runner)
    {
        _builtInFrame = Clock.Frame;
        runner.Add(this);
    }

    private void Begin()
    {
        if (_hasBegun) return;
        _hasBegun = true;
        _waited = Delay;
        if (_knowsStart) Guard(static t => t.PlaceAtStart());
        else Guard(static t => t.ReadStart());
        _knowsStart = true;
    }

    private void GoOn(double running, bool isEnd)
    {
        var life = _life;
        try
        {
            Place(running, isEnd);
        }
        catch (Exception exception)
        {
            Fail(exception);
        }
        if (!isEnd || HasChangedSince(life)) return;
        _life++;
        IsAlive = false;
        Listeners.Tell(_onComplete, this);
    }

    private void Guard(Action<Tween> work)
    {
        try
        {
            work(this);
        }
        catch (Exception exception)
        {
            Fail(exception);
        }
    }

    /// <summary>What cannot be moved now cannot be moved in the next frame either.</summary>
    private void Fail(Exception exception)
    {
        Kill();
        Log.Error(exception, $"Stopped {this}");
    }
}
