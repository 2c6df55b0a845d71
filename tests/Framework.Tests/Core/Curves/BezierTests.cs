/*
 * Tests the Bezier helpers and the inversion of keyed curves. Curves are chosen so that the
 * expected points can be worked out by hand: straight ones where x equals the share of the way,
 * and one bent through a known place.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class BezierTests
{
    [Theory]
    [InlineData(BezierMiddlePointHeightType.None, 1)]
    [InlineData(BezierMiddlePointHeightType.AddUp, 3)]
    [InlineData(BezierMiddlePointHeightType.AddYToStart, 2.5f)]
    [InlineData(BezierMiddlePointHeightType.AddYToEnd, 6)]
    [InlineData(BezierMiddlePointHeightType.ResetY, 2)]
    public void TheMiddleIsLifted(BezierMiddlePointHeightType type, float y)
    {
        var data = new BezierDataInfo(new Vector3(0, 0.5f, 0), new Vector3(5, 1, 0), new Vector3(10, 4, 0), 10);
        // The start has y 0.5, the middle 1 and the end 4, and the height is 2. Adding to the
        // middle gives 3, to the start 2.5 and to the end 6, while the reset puts the height
        // itself there.
        data.ApplyHeight(new BezierDataHeightInfo(type, 2));
        Assert.Equal(new Vector3(5, y, 0), data.Point2);
    }

    [Theory]
    [InlineData(10, 1, "0.01 0.11 0.21 0.31 0.41 0.51 0.61 0.71 0.81 1")]
    [InlineData(10, 1.1f, "0.01 0.11 0.21 0.31 0.41 0.51 0.61 0.71 0.81 1")]
    [InlineData(10, 0.5f, "0.01 0.11 0.21 0.31 0.511")]
    [InlineData(4, 1, "0.01 0.26 0.51 1")]
    [InlineData(10, 0.05f, "")]
    public void AFlightEndsExactlyAtItsEnd(int amount, float percentage, string shares)
    {
        // Evenly spaced control points make x the share of the way.
        var straight = new BezierDataInfo(Vector3.Zero, Vector3.UnitX / 2, Vector3.UnitX, amount);
        var third = Vector3.UnitX / 3;
        var cubic = BezierCubicDataInfo.CreateFromTangents(Vector3.Zero, Vector3.UnitX, third, -third, amount);
        // The share of the way sets the number of points: half of 10 gives 5, and 0.05 of 10 gives
        // none. Shares above 1 act as 1. The last point is moved on to the end, so with 4 points 1
        // stands where 0.76 would.
        Assert.Equal(shares, Shares(BezierUtils.GetPoints(straight, percentage)));
        Assert.Equal(shares, Shares(BezierUtils.GetPoints(cubic, percentage)));

        static string Shares(Vector3[] points) => points.ToJoinedString(p => StringUtils.FloatingToString(p.X, 3), " ");
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(0.2f)]
    public void ACurveCanBeLedThroughAPlace(float share)
    {
        var (start, end, place) = (Vector3.Zero, new Vector3(10, 0, 0), new Vector3(5, 10, 0));
        var control = BezierUtils.GetControlPointThrough(start, place, end, share);
        Assert.True(Vector3.Distance(place, BezierUtils.GetPoint(start, control, end, share)) < 1e-4);
        // At the middle the control point is twice the place less the mean of the ends: (10, 20)
        // less (5, 0) is (5, 20).
        Assert.Equal(new Vector3(5, 20, 0), BezierUtils.GetControlPointThroughMid(start, place, end));
    }

    [Fact]
    public void ACurveOverLevelsTellsTheLevelOfAValue()
    {
        var experience = new Curve(new CurveKey(1, 0), new CurveKey(2, 100), new CurveKey(4, 500));
        Assert.Equal(4, experience.LastTimeInt());
        // Values turn back into levels along straight lines: 300 lies halfway from 100 to 500, so
        // halfway from level 2 to 4. Beyond the last key, 900 stays at 4.
        Assert.Equal([1, 1.5f, 3, 4], new[] { 0f, 50, 300, 900 }.Select(experience.InverseCurveLinear().Evaluate));
        Assert.Equal(3, experience.Inverse().Evaluate(300), 0.01f);
    }
}
