namespace Farmstead.Engine;

/// <summary>A tween that moves one value from where it is to an end.</summary>
internal abstract class ValueTween<T>(Func<T> get, Action<T> set, float duration) : Tween(duration)
{
    protected T Start { get; private set; } = default!;

    /// <summary>
    /// The value of the tween at a share of the way: exactly the start at 0 and the end at 1; other shares lead beyond the two.
    /// </summary>
    protected abstract T At(float share);

    protected T Get() => get();

    private protected override void ReadStart() => Start = get();

    private protected override void PlaceAtStart() => set(At(Eased(0)));

    private protected override void Place(double running, bool isEnd)
    {
        var time = isEnd || Duration <= 0 ? 1 : (float)(running % Duration / Duration);
        set(At(Eased(time)));
    }

    private float Eased(float time) => EaseCurve?.Evaluate(time) ?? Ease.At(time);
}

/// <summary>A tween that moves a value to an end that is known when the tween is built.</summary>
internal abstract class EndTween<T>(Func<T> get, Action<T> set, T end, float duration) : ValueTween<T>(get, set, duration)
{
    protected override T At(float share) => share switch { 0 => Start, 1 => end, _ => Mix(Start, end, share) };

    protected abstract T Mix(T from, T to, float share);
}

internal sealed class FloatTween(Func<float> get, Action<float> set, float end, float duration)
    : EndTween<float>(get, set, end, duration)
{
    protected override float Mix(float from, float to, float share) => from + (to - from) * share;
}

internal sealed class DoubleTween(Func<double> get, Action<double> set, double end, float duration)
    : EndTween<double>(get, set, end, duration)
{
    protected override double Mix(double from, double to, float share) => from + (to - from) * share;
}

internal sealed class IntTween(Func<int> get, Action<int> set, int end, float duration) : EndTween<int>(get, set, end, duration)
{
    protected override int Mix(int from, int to, float share) => (int)Math.Round(from + ((double)to - from) * share);
}

internal sealed class Vector2Tween(Func<Vector2> get, Action<Vector2> set, Vector2 end, float duration, VectorAxis axes)
    : EndTween<Vector2>(get, set, end, duration)
{
    protected override Vector2 At(float share)
    {
        var value = base.At(share);
        if (axes == VectorAxis.All) return value;
        var now = Get();
        // The axes are compared by bits, here and below: HasFlag may allocate, and a tween comes here in every frame.
        return new Vector2((axes & VectorAxis.X) != 0 ? value.X : now.X, (axes & VectorAxis.Y) != 0 ? value.Y : now.Y);
    }

    protected override Vector2 Mix(Vector2 from, Vector2 to, float share) => from + (to - from) * share;
}

internal sealed class Vector3Tween(
    Func<Vector3> get, Action<Vector3> set, Vector3 end, float duration, VectorAxis axes, bool snapping)
    : EndTween<Vector3>(get, set, end, duration)
{
    protected override Vector3 At(float share)
    {
        var value = snapping ? Vector3.Round(base.At(share)) : base.At(share);
        if (axes == VectorAxis.All) return value;
        var now = Get();
        return new Vector3(
            (axes & VectorAxis.X) != 0 ? value.X : now.X,
            (axes & VectorAxis.Y) != 0 ? value.Y : now.Y,
            (axes & VectorAxis.Z) != 0 ? value.Z : now.Z);
    }

    protected override Vector3 Mix(Vector3 from, Vector3 to, float share) => from + (to - from) * share;
}

internal sealed class Vector4Tween(Func<Vector4> get, Action<Vector4> set, Vector4 end, float duration)
    : EndTween<Vector4>(get, set, end, duration)
{
    protected override Vector4 Mix(Vector4 from, Vector4 to, float share) => from + (to - from) * share;
}

internal sealed class ColorTween(Func<Color> get, Action<Color> set, Color end, float duration)
    : EndTween<Color>(get, set, end, duration)
{
    protected override Color Mix(Color from, Color to, float share) => Color.Lerp(from, to, share);
}

internal sealed class RotationTween(Func<Quaternion> get, Action<Quaternion> set, Quaternion end, float duration)
    : EndTween<Quaternion>(get, set, end, duration)
{
    protected override Quaternion Mix(Quaternion from, Quaternion to, float share) => Quaternion.Slerp(from, to, share);
}

/// <summary>A tween that moves nothing: time that passes.</summary>
internal sealed class WaitTween(float seconds) : Tween(seconds)
{
    private protected override void ReadStart() { }

    private protected override void PlaceAtStart() { }

    private protected override void Place(double running, bool isEnd) { }
}

/// <summary>
/// The axes of a vector. A tween writes only the axes that it moves and reads the others afresh at each step.
/// </summary>
[Flags]
public enum VectorAxis
{
    None = 0,
    X = 1,
    Y = 2,
    Z = 4,
    All = -1,
}
