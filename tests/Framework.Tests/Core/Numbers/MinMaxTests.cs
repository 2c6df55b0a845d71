/*
 * Tests ranges of numbers and vectors: clamping, ratios in both directions, and mapping one range
 * onto another.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class MinMaxTests
{
    [Theory]
    [InlineData(0, 10, -3, 0, -0.3f, 3)]
    [InlineData(0, 10, 5, 5, 0.5f, 0)]
    [InlineData(0, 10, 15, 10, 1.5f, 5)]
    [InlineData(2, 2, 7, 2, 1, 5)]
    public void RangesPlaceAValue(int min, int max, int value, int clamped, float ratio, int distance)
    {
        var (floats, doubles, ints) = (new MinMaxFloat(min, max), new MinMaxDouble(min, max), new MinMaxInt(min, max));
        // The ratio is not clamped, so -3 in 0 to 10 gives -0.3. A range without width gives 1 for
        // the 7 tried here instead of dividing by zero. The distance is measured to the nearest
        // end and is 0 inside.
        Assert.Equal((clamped, ratio, distance), (floats.Clamp(value), floats.RatioByValue(value), floats.Distance(value)));
        Assert.Equal((clamped, ratio, distance), (doubles.Clamp(value), doubles.RatioByValue(value), doubles.Distance(value)));
        Assert.Equal((clamped, ratio), (ints.Clamp(value), ints.RatioByValue(value)));
        Assert.Equal(distance == 0, floats.IsInside(value) && doubles.IsInside(value) && ints.IsInside(value));
    }

    [Fact]
    public void RatiosGiveValues()
    {
        // The middle of 0 to 5 is 2.5 and of 0 to 7 is 3.5; both go to the even neighbour.
        Assert.Equal((2, 4, 3, 2.5f), (new MinMaxInt(0, 5).ValueByRatio(0.5f), new MinMaxInt(0, 7).ValueByRatio(0.5f),
            new MinMaxInt(0, 5).ValueByRatio(0.5f, ValueRoundType.RoundUp), new MinMaxInt(0, 5).FloatValueByRatio(0.5f)));
        // x gives 0.5 and the flat y range gives 1, so the mean is 0.75.
        Assert.Equal(0.75f, new MinMaxVector2(new Vector2(0, 5), new Vector2(10, 5)).RatioByValue(new Vector2(5, 7)));
        var remap = new Float2Float(new MinMaxFloat(0, 10), new MinMaxFloat(100, 200));
        // Mapping clamps first: 20 becomes 200 and -5 becomes 100.
        Assert.Equal([150, 200, 100], [remap.Value(5), remap.Value(20), remap.Value(-5)]);
    }
}
