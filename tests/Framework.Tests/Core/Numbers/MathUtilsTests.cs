/*
 * Tests rounding, tolerant comparison and number texts. The overloads for whole numbers, floats
 * and doubles differ in places, so the same call can give another result when the type of its
 * argument changes.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class MathUtilsTests
{
    [Theory]
    [InlineData(2.5, ValueRoundType.Round, 2)]
    [InlineData(3.5, ValueRoundType.Round, 4)]
    [InlineData(-2.5, ValueRoundType.Round, -2)]
    [InlineData(-2.1, ValueRoundType.RoundDown, -3)]
    [InlineData(2.1, ValueRoundType.RoundUp, 3)]
    [InlineData(-2.7, ValueRoundType.None, -2)]
    [InlineData(3e9, ValueRoundType.Round, int.MaxValue)]
    [InlineData(-3e9, ValueRoundType.RoundDown, int.MinValue)]
    public void DoublesBecomeWhole(double value, ValueRoundType type, int expected) =>
        Assert.Equal(expected, MathUtils.RoundToInt(value, type));

    [Fact]
    public void FloatsWithoutAWayToRoundGoToTheNearest() =>
        Assert.Equal((2, 4), (MathUtils.RoundToInt(2.5f, ValueRoundType.None), MathUtils.RoundToInt(3.5f, ValueRoundType.None)));

    [Fact]
    public void DecimalsAreCutRaisedAndRounded()
    {
        // A negative number of decimals leaves a double as it is, while the float overload below
        // cuts to tens. 0.29 times 100 falls just below 29 in binary, hence 0.28.
        Assert.Equal([1.23, 5.5, 0.28], [MathUtils.Floor(1.2345, 2), MathUtils.Floor(5.5, -1), MathUtils.Floor(0.29, 2)]);
        Assert.Equal([1.24, 0.12, 0.38], [MathUtils.Ceil(1.231, 2), MathUtils.Round(0.125, 2), MathUtils.Round(0.375, 2)]);
        Assert.Equal(50, MathUtils.Floor(55f, -1));
    }

    [Fact]
    public void MultiplesLieTowardsZeroForWholeNumbersAndAboveForOthers()
    {
        // Whole numbers drop the rest, so 17 gives 15, and a step of 0 gives 0 instead of a
        // division error. The float overload goes up to 20.
        Assert.Equal([15, -15], [MathUtils.RoundToNearestDigit(17, 5), MathUtils.RoundToNearestDigit(-17, 5)]);
        Assert.Equal(0, MathUtils.RoundToNearestDigit(17, 0));
        Assert.Equal(20, MathUtils.RoundToNearestDigit(17f, 5));
    }

    [Fact]
    public void AlmostEqualIsEqual()
    {
        // A difference equal to the tolerance still counts as equal. 1.001 less 1 comes out
        // slightly under 0.001 as a double and slightly over it as a float, so the two types can
        // disagree at that edge.
        Assert.True(MathUtils.IsEquals(0.5f, 0.75f, 0.25f));
        Assert.False(MathUtils.IsEquals(0.5f, 0.8f, 0.25f));
        Assert.True(MathUtils.IsEquals(1.0, 1.001));
        Assert.False(MathUtils.IsEquals(1f, 1.001f));
        Assert.Equal([0, -1], [MathUtils.CompareFloat(1, 1.0005f), MathUtils.CompareFloat(1, 1.01f)]);
        Assert.Equal([0, -1, 1], [MathUtils.Sing(0.0005f), MathUtils.Sing(-0.002f), MathUtils.Sing(7)]);
    }

    [Theory]
    [InlineData(2.5, AnalyticsNumberParseType.ToInt, "3")]
    [InlineData(1234.5, AnalyticsNumberParseType.ToBigString, "1.23K")]
    [InlineData(1234.5, AnalyticsNumberParseType.None, "1234.5")]
    public void AnalyticsGetNumbersAsAsked(double value, AnalyticsNumberParseType type, string text) =>
        Assert.Equal(text, MathUtils.ParseForAnalytics(value, type));
}
