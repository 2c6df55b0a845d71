namespace Farmstead.Core;

public static class CurveUtils
{
    /// <summary>The highest level that a curve over levels reaches: the time of its last key, as a whole number.</summary>
    public static int LastTimeInt(this Curve curve) => MathUtils.RoundToInt(curve.End);

    /// <summary>
    /// Makes the inverse of a rising curve, which answers the time at which the curve has a value, by samples at a given
    /// distance.
    /// </summary>
    public static Curve Inverse(this Curve sourceCurve, float delta = 0.01f)
    {
        const float smoothing = 0.1f;
        var inverse = new Curve([]);
        for (var i = 0; i * delta < sourceCurve.End; i++) inverse.Add(new CurveKey(sourceCurve.Evaluate(i * delta), i * delta));
        for (var i = 0; i < inverse.Keys.Count; i++) inverse.Smooth(i, smoothing);
        return inverse;
    }

    /// <summary>
    /// Makes the inverse of a curve, which answers the time at which the curve has a value, with its keys as they are.
    /// </summary>
    public static Curve InverseCurveLinear(this Curve sourceCurve) => new(sourceCurve.Keys.Select(key => key.SlopeIn < 0
        ? new CurveKey(key.Value, key.Time, 1 / key.SlopeOut, 1 / key.SlopeIn)
        : new CurveKey(key.Value, key.Time, 1 / key.SlopeIn, 1 / key.SlopeOut)));
}
