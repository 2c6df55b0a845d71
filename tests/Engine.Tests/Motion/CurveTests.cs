/*
 * Checks how curves and gradients give values at, between and outside their keys. These are plain
 * calculations, so no game has to run. Curves are tested for exact values, for staying in range
 * under steep slopes and for the order of their keys, gradients for blending and for bands.
 */
namespace Farmstead.Engine.Tests.Motion;

public sealed class CurveTests
{
    private static readonly CurveKey[] Prices = [new(1, 0.1f), new(2, 0.3f), new(10, 7.7f)];

    /// <summary>
    /// Without slopes the line is straight: at 6, halfway from 2 to 10, it is 0.3 + 0.5 * 7.4 = 4.
    /// Two flat slopes give 3t² - 2t³, which is 0.15625 at 0.25. An infinite slope holds the value
    /// until the next key. No keys give 0.
    /// </summary>
    public static TheoryData<CurveKey[], float, float> Values => new()
    {
        { Prices, -5, 0.1f },
        { Prices, 1, 0.1f },
        { Prices, 2, 0.3f },
        { Prices, 6, 4 },
        { Prices, 10, 7.7f },
        { Prices, 99, 7.7f },
        { [], 3, 0 },
        { [new(4, 5)], 3, 5 },
        { [new(0, 0, SlopeOut: 0), new(1, 1, SlopeIn: 0)], 0.25f, 0.15625f },
        { [new(0, 2, SlopeOut: float.PositiveInfinity), new(1, 9)], 0.999f, 2 },
    };

    [Theory, MemberData(nameof(Values))]
    public void ValuesAreExactAtKeysAndHeldOutside(CurveKey[] keys, float time, float expected) =>
        Assert.Equal(expected, new Curve(keys).Evaluate(time));

    [Fact]
    public void SteepSlopesNeverLeaveTheRangeOfRisingKeys()
    {
        var curve = new Curve(new CurveKey(0, 0, SlopeOut: -40), new CurveKey(1, 1, 30, 90), new CurveKey(3, 1.5f, -8));
        // Before time 1 the values must lie in 0 to 1, after it in 1 to 1.5. At exactly 1 both
        // bounds are 1.
        for (var time = 0f; time <= 3; time += 0.01f)
            Assert.InRange(curve.Evaluate(time), time < 1 ? 0 : 1, time <= 1 ? 1 : 1.5f);
    }

    [Fact]
    public void KeysStayInOrderAndTheFirstOfATimeStays()
    {
        var curve = new Curve(new CurveKey(5, 1), new CurveKey(0, 3), new CurveKey(5, 2));
        // Index 0 is the key at time 0, which was given second. Its replacement at 9 moves to the
        // end.
        curve.Replace(0, new CurveKey(9, 4));
        Assert.Equal([new CurveKey(5, 1), new CurveKey(9, 4)], curve.Keys);
        Assert.Equal(9, curve.End);
    }

    /// <summary>
    /// 0.625 lies halfway between the keys at 0.25 and 1. In bands a colour holds up to and
    /// including its own key, so 0.25 is still red and 0.3 is already blue.
    /// </summary>
    [Theory]
    [InlineData(false, 0.1f, "#FF0000")]
    [InlineData(false, 0.625f, "#800080")]
    [InlineData(true, 0.25f, "#FF0000")]
    [InlineData(true, 0.3f, "#0000FF")]
    [InlineData(true, 2f, "#0000FF")]
    public void GradientsBlendOrStandInBands(bool inBands, float time, string expected)
    {
        var gradient = new Gradient([new GradientKey(0.25f, new Color(1, 0, 0)), new GradientKey(1, new Color(0, 0, 1))], inBands);
        Assert.Equal(expected, gradient.Evaluate(time).ToString());
    }
}
