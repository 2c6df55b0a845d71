namespace Farmstead.Core;

/// <summary>How something goes to another value.</summary>
[Authored]
public abstract class TweenInfoBase<T>
{
    /// <summary>Seconds.</summary>
    public float Duration { get; set; }

    /// <summary>The value at the end.</summary>
    public T Value { get; set; } = default!;

    /// <summary>How much of the way is done over the time, both from 0 to 1.</summary>
    public Curve Curve { get; set; } = new();
}

public sealed class TweenInfo : TweenInfoBase<float>;

public sealed class TweenInfoVector : TweenInfoBase<Vector3>;
