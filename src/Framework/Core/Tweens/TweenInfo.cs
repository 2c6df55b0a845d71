namespace Farmstead.Core;

/// <summary>How a value of an object, such as its size, changes to another one over time.</summary>
[Authored]
public abstract class TweenInfoBase<T>
{
    /// <summary>Seconds that an animation takes to change the value.</summary>
    public float Duration { get; set; }

    /// <summary>The value at the end.</summary>
    public T Value { get; set; } = default!;

    /// <summary>The share of the value's change that is done at each share of the time, both from 0 to 1.</summary>
    public Curve Curve { get; set; } = new();
}

public sealed class TweenInfo : TweenInfoBase<float>;

public sealed class TweenInfoVector : TweenInfoBase<Vector3>;
