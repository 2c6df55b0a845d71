using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>
/// Settings for a flight in which pieces jump out of a place, lie there for a moment, and then fly to the counter one after the
/// other.
/// </summary>
public sealed class ResourceCustomFlyAnimationSettings : ResourceAnimationSettingsBase
{
    [Authored] public CustomFlyAnimationCurrencyUiElement CurrencyPrefab { get; private set; } = null!;

    /// <summary>Seconds between the starts of two pieces of a reward that fly to its counter.</summary>
    [Authored] public float DelayBetweenPushObjects { get; private set; } = 0.06f;

    /// <summary>How many pieces of a reward fly, where nobody says otherwise.</summary>
    [Authored] public int CurrencyObjectsCount { get; private set; } = 1;

    [Authored] public Vector3 StartScale { get; private set; } = Vector3.One;

    /// <summary>Degrees that a piece of a reward turns at most while it jumps out.</summary>
    [Authored(Signed = true)] public float SpreadOutRotation { get; private set; }

    /// <summary>How far a piece of a reward jumps out at most, in units.</summary>
    [Authored] public float SpreadOutRadius { get; private set; } = 60;

    /// <summary>Seconds in which the pieces of a reward spread out.</summary>
    [Authored] public float SpreadOutDuration { get; private set; } = 0.2f;

    [Authored] public Curve SpreadOutCurve { get; private set; } = new();

    /// <summary>How a piece of a reward grows while it spreads out.</summary>
    [Authored] public TweenInfoVector SpreadOutScaleTweenInfo { get; private set; } =
        new() { Value = Vector3.One, Duration = 0.2f };

    /// <summary>Seconds from the jump of a reward's pieces until the first one sets off to the counter.</summary>
    [Authored] public float DelayBeforePush { get; private set; } = 0.3f;

    /// <summary>How long a piece of a reward flies to its counter, in seconds.</summary>
    [Authored] public float PushDuration { get; private set; } = 0.5f;

    /// <summary>Degrees that a piece of a reward turns on the way to the counter.</summary>
    [Authored(Signed = true)] public float PushObjectRotation { get; private set; }

    /// <summary>The size that a flying piece of a reward has when it lands at its counter.</summary>
    [Authored] public float PushTargetScale { get; private set; } = 1;

    /// <summary>
    /// The flying piece's way sideways, over the time. Another curve than that of the way upwards makes an arc.
    /// </summary>
    [Authored] public Curve XTransformCurve { get; private set; } = new();

    [Authored] public Curve YTransformCurve { get; private set; } = new();

    [Authored] public Curve ScaleCurve { get; private set; } = new();
}
