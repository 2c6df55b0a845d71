using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>
/// Settings for a flight in which pieces jump out of a place, lie there for a moment, and then fly to the counter one after the
/// other.
/// </summary>
public sealed class ResourceCustomFlyAnimationSettings : ResourceAnimationSettingsBase
{
    [Authored] public CustomFlyAnimationCurrencyUiElement CurrencyPrefab { get; private set; } = null!;

    /// <summary>Seconds between the starts of two pieces.</summary>
    [Authored] public float DelayBetweenPushObjects { get; private set; } = 0.06f;

    /// <summary>How many pieces fly, where nobody says otherwise.</summary>
    [Authored] public int CurrencyObjectsCount { get; private set; } = 1;

    [Authored] public Vector3 StartScale { get; private set; } = Vector3.One;

    /// <summary>Degrees that a piece turns at most while it jumps out.</summary>
    [Authored(Signed = true)] public float SpreadOutRotation { get; private set; }

    /// <summary>How far a piece jumps out at most, in units.</summary>
    [Authored] public float SpreadOutRadius { get; private set; } = 60;

    /// <summary>Seconds in which the pieces spread out.</summary>
    [Authored] public float SpreadOutDuration { get; private set; } = 0.2f;

    [Authored] public Curve SpreadOutCurve { get; private set; } = new();

    /// <summary>How a piece grows meanwhile.</summary>
    [Authored] public TweenInfoVector SpreadOutScaleTweenInfo { get; private set; } =
        new() { Value = Vector3.One, Duration = 0.2f };

    /// <summary>Seconds from the jump until the first piece sets off to the counter.</summary>
    [Authored] public float DelayBeforePush { get; private set; } = 0.3f;

    /// <summary>Seconds that a piece flies.</summary>
    [Authored] public float PushDuration { get; private set; } = 0.5f;

    /// <summary>Degrees that a piece turns on the way.</summary>
    [Authored(Signed = true)] public float PushObjectRotation { get; private set; }

    /// <summary>The size that a piece has when it lands.</summary>
    [Authored] public float PushTargetScale { get; private set; } = 1;

    /// <summary>The way sideways, over the time. Another curve than that of the way upwards makes an arc.</summary>
    [Authored] public Curve XTransformCurve { get; private set; } = new();

    [Authored] public Curve YTransformCurve { get; private set; } = new();

    [Authored] public Curve ScaleCurve { get; private set; } = new();
}
