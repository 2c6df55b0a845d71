namespace Farmstead.Engine;

/// <summary>How a movement speeds up and slows down.</summary>
public enum Ease
{
    /// <summary>No way to speed up and slow down was chosen for the movement.</summary>
    Unset,
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InElastic, OutElastic, InOutElastic,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,

    /// <summary>The animated value goes to its end, back and to its end again, at one speed or ever faster or slower.</summary>
    Flash, InFlash, OutFlash, InOutFlash,

    /// <summary>The animated movement follows a curve of its own, which is given beside this setting.</summary>
    Custom,
}

/// <summary>Works out how far an eased movement has come (not held within 0 to 1) at a share of its time.</summary>
public static class Eases
{
    private const float Overshoot = 1.70158f;

    /// <summary>How far an eased movement has come at a share of its time: exactly 0 at the start and 1 at the end.</summary>
    public static float At(this Ease ease, float time)
    {
        if (time <= 0) return 0;
        if (time >= 1) return 1;
        if (ease is Ease.Unset or Ease.Linear or Ease.Custom) return time;
        if (ease >= Ease.Flash) return Flash(ease == Ease.Flash ? time : (Ease.InQuad + (ease - Ease.InFlash)).At(time));

        // The enum lists each kind of ease as In, Out, InOut; the latter two mirror the first.
        var kind = ease - (ease - Ease.InSine) % 3;
        return (ease - kind) switch
        {
            0 => In(kind, time),
            1 => 1 - In(kind, 1 - time),
            _ => time < 0.5f ? In(kind, 2 * time) / 2 : 1 - In(kind, 2 - 2 * time) / 2,
        };
    }

    private static float In(Ease kind, float t) => kind switch
    {
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.InQuad => t * t,
        Ease.InCubic => t * t * t,
        Ease.InQuart => t * t * t * t,
        Ease.InQuint => t * t * t * t * t,
        Ease.InExpo => MathF.Pow(2, 10 * (t - 1)),
        Ease.InCirc => 1 - MathF.Sqrt(1 - t * t),
        Ease.InElastic => -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * MathF.Tau / 0.3f),
        Ease.InBack => t * t * ((Overshoot + 1) * t - Overshoot),
        _ => 1 - Bounce(1 - t),
    };

    /// <summary>A movement that falls, then jumps three times, each time lower.</summary>
    private static float Bounce(float t)
    {
        var (middle, height) = t switch
        {
            < 1 / 2.75f => (0f, 0f),
            < 2 / 2.75f => (1.5f / 2.75f, 0.75f),
            < 2.5f / 2.75f => (2.25f / 2.75f, 0.9375f),
            _ => (2.625f / 2.75f, 0.984375f),
        };
        return 7.5625f * (t - middle) * (t - middle) + height;
    }

    private static float Flash(float t)
    {
        var swing = t * 3;
        return swing <= 1 ? swing : swing <= 2 ? 2 - swing : swing - 2;
    }
}
