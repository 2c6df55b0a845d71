namespace Farmstead.Engine;

public abstract partial class Tween
{
    public static Tween To(Func<float> get, Action<float> set, float end, float duration) => new FloatTween(get, set, end, duration);

    public static Tween To(Func<double> get, Action<double> set, double end, float duration) => new DoubleTween(get, set, end, duration);

    public static Tween To(Func<int> get, Action<int> set, int end, float duration) => new IntTween(get, set, end, duration);

    public static Tween To(Func<Vector2> get, Action<Vector2> set, Vector2 end, float duration, VectorAxis axes = VectorAxis.All) =>
        new Vector2Tween(get, set, end, duration, axes);

    public static Tween To(Func<Vector3> get, Action<Vector3> set, Vector3 end, float duration, VectorAxis axes = VectorAxis.All) =>
        new Vector3Tween(get, set, end, duration, axes);

    public static Tween To(Func<Vector4> get, Action<Vector4> set, Vector4 end, float duration) => new Vector4Tween(get, set, end, duration);

    public static Tween To(Func<Color> get, Action<Color> set, Color end, float duration) => new ColorTween(get, set, end, duration);

    /// <summary>Turns the shortest way.</summary>
    public static Tween To(Func<Quaternion> get, Action<Quaternion> set, Quaternion end, float duration) =>
        new RotationTween(get, set, end, duration);

    /// <summary>Turns by degrees about x, y and z: to these angles, or (relative) by them from where it stands at the start.</summary>
    public static Tween Turn(
        Func<Quaternion> get, Action<Quaternion> set, Vector3 degrees, float duration, RotateMode mode = RotateMode.Fast, bool relative = false) =>
        new AngleTween(get, set, degrees, duration, mode, relative);

    /// <summary>Goes from where it is through the points of a path, at one speed if the ease is linear.</summary>
    public static Tween Along(Func<Vector3> get, Action<Vector3> set, MotionPath path, float duration) => new PathTween(get, set, path, duration);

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

    /// <summary>Moves nothing and calls back after its time.</summary>
    public static Tween Wait(float seconds, Action? then = null)
    {
        var wait = new WaitTween(seconds);
        return then is null ? wait : wait.OnComplete(then);
    }

    public static Sequence Sequence() => new();
}

/// <summary>Parts of a vector. A tween writes these alone and reads the others afresh at each step.</summary>
[Flags]
public enum VectorAxis
{
    None = 0,
    X = 1,
    Y = 2,
    Z = 4,
    All = -1,
}

/// <summary>How a rotation gets to its angles.</summary>
public enum RotateMode
{
    /// <summary>The shortest way.</summary>
    Fast,

    /// <summary>All the degrees that are asked for, also full turns.</summary>
    FastBeyond360,

    /// <summary>Added to the rotation at the start, about the world's axes.</summary>
    WorldAxisAdd,

    /// <summary>Added to the rotation at the start, about the object's own axes.</summary>
    LocalAxisAdd,
}
