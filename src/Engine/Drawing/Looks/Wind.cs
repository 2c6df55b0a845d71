namespace Farmstead.Engine;

/// <summary>
/// The wind in the level: a breeze, and about every ten seconds a gust that runs from left to right. It follows from time and
/// place alone, so that one and the same gust goes through everything that asks for it.
/// </summary>
public static class Wind
{
    /// <summary>Seconds from one gust to the next, more or less.</summary>
    private const double Pause = 10;

    /// <summary>How far a gust runs in a second, in units of the level.</summary>
    private const float Speed = 9;

    private const float Rise = 0.8f;
    private const float Fall = 1.7f;
    private const float End = 3.2f;

    /// <summary>How strongly a gust blows at a place in the level now: from 0 to 1.</summary>
    public static float GustAt(float x)
    {
        var (time, strength) = Find(x);
        return strength * Swell(time);
    }

    /// <summary>
    /// How far something at a place in the level bends in the wind now: about 1 in a gust, below 0 when it swings back.
    /// </summary>
    /// <param name="swing">How fast it swings, in radians a second: grass quickly, a tree slowly.</param>
    internal static float BendAt(float x, float swing)
    {
        var now = (float)(Clock.Time % 3600);
        var breeze = 0.09f * MathF.Sin(0.9f * now - 0.3f * x) + 0.05f * MathF.Sin(0.6f * swing * now - 1.7f * x);
        var (time, strength) = Find(x);
        if (time <= 0) return breeze;
        var bend = Swell(time) * (1 + 0.25f * MathF.Sin(swing * time));
        if (time > Fall) bend -= 0.35f * MathF.Exp(Fall - time) * MathF.Sin(swing * (time - Fall));
        return breeze + strength * bend;
    }

    /// <summary>For how long the last gust has been at a place, and how strong it is. No two are alike.</summary>
    private static (float Time, float Strength) Find(float x)
    {
        var time = Clock.Time - x / Speed;
        var number = Math.Floor(time / Pause);
        var chance = (float)(number * 0.618034 % 1);
        return ((float)(time - number * Pause) - 2 * Math.Abs(chance), 0.75f + 0.25f * MathF.Cos(9 * chance));
    }

    private static float Swell(float time) =>
        time <= 0 || time >= End ? 0 : Ease(Math.Min(time / Rise, 1)) * Ease(Math.Min((End - time) / (End - Fall), 1));

    private static float Ease(float share) => share * share * (3 - 2 * share);
}
