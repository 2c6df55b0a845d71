namespace Farmstead.Engine;

/// <summary>The options of a tween, for the line that builds it. Each call gives the same tween back.</summary>
public static class TweenOptions
{
    public static T WithDelay<T>(this T tween, float seconds) where T : Tween
    {
        tween.Delay = seconds;
        return tween;
    }

    public static T WithTimeScale<T>(this T tween, float scale) where T : Tween
    {
        tween.TimeScale = scale;
        return tween;
    }

    /// <summary>
    /// Sets the ease of a tween, which is out-quad without this. <see cref="Ease.Custom"/> and <see cref="Ease.Unset"/> take
    /// the curve, if there is one.
    /// </summary>
    public static T WithEase<T>(this T tween, Ease ease, Curve? curve = null) where T : Tween
    {
        tween.Ease = ease;
        tween.EaseCurve = ease is Ease.Custom or Ease.Unset ? curve : null;
        return tween;
    }

    /// <summary>Eases a tween by a curve: the share of the way by the share of the time.</summary>
    public static T WithEase<T>(this T tween, Curve curve) where T : Tween => tween.WithEase(Ease.Custom, curve);

    /// <summary>
    /// Sets how often a tween runs: 0 and 1 run once, -1 without end; each loop starts from the start values.
    /// </summary>
    public static T WithLoops<T>(this T tween, int loops) where T : Tween
    {
        tween.Loops = loops == 0 ? 1 : loops;
        return tween;
    }

    /// <summary>Lets the tween run on real time, also while game time stands still.</summary>
    public static T InRealTime<T>(this T tween, bool realTime = true) where T : Tween
    {
        tween.RunsInRealTime = realTime;
        return tween;
    }

    public static T WithTag<T>(this T tween, object? tag) where T : Tween
    {
        tween.Tag = tag;
        return tween;
    }

    /// <summary>Adds a call that is made at the end of the tween.</summary>
    public static T OnComplete<T>(this T tween, Action call) where T : Tween
    {
        tween.AddOnComplete(call);
        return tween;
    }

    /// <summary>Removes the callbacks for a tween's end, so that others can take their place.</summary>
    public static T ClearOnComplete<T>(this T tween) where T : Tween
    {
        tween.RemoveOnComplete();
        return tween;
    }
}
