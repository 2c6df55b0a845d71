namespace Farmstead.Core;

/// <summary>How the game's speed changes, such as to slow motion: to which speed, and in what time.</summary>
[Authored]
public sealed class TimeChangeInfo
{
    public static TimeChangeInfo Default => new() { TimeScale = 1, SwitchDuration = 0.5f };

    public static TimeChangeInfo DefaultForce => new() { TimeScale = 1 };

    public static TimeChangeInfo DefaultSlowMo => new() { TimeScale = 0.05f, SwitchDuration = 0.5f };

    public static TimeChangeInfo DefaultSlowMoForce => new() { TimeScale = 0.05f };

    /// <summary>The game's speed at the end of the change; 1 is normal, 0 stands still.</summary>
    public float TimeScale { get; set; }

    /// <summary>Real seconds that the change of the game's speed takes.</summary>
    public float SwitchDuration { get; set; }

    public Ease Ease { get; set; } = Ease.OutQuad;

    /// <summary>The curve by which the game's speed goes over to the new one; it counts while the ease is Custom.</summary>
    public Curve SwitchCurve { get; set; } = new();
}
