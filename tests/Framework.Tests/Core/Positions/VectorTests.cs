/*
 * Checks the vector helpers: comparison with a tolerance, choice of axes, a text key, and random
 * directions and points. The random ones are drawn some hundred times within a TestHost and
 * checked against their limits, since no single result can be foreseen.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

[Collection(RunningGame.Name)]
public sealed class VectorTests
{
    /// <summary>
    /// A difference of 0.0005 counts as equal. A result of 2 means that the axes disagree: here x
    /// is greater while y is smaller.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1, 1, 1, 1.0005f, 0)]
    [InlineData(2, 1, 1, 1, 1, 1, 1)]
    [InlineData(1, 1, 0, 1, 1, 1, -1)]
    [InlineData(2, 0, 1, 1, 1, 1, 2)]
    public void PlacesCompareOnAllAxes(float x, float y, float z, float otherX, float otherY, float otherZ, int expected) =>
        Assert.Equal(expected, VectorUtills.CompareTo(new Vector3(x, y, z), new Vector3(otherX, otherY, otherZ)));

    [Fact]
    public void AxesCanBeLeftOut()
    {
        Assert.False(VectorUtills.IsEquals(Vector3.Zero, new Vector3(0.01f, 0, 0)));
        Assert.True(VectorUtills.IsEquals(Vector3.Zero, new Vector3(0.01f, 0, 0), VectorAxis.Y | VectorAxis.Z));
        // The axes returned are those close to zero, so 0.005 counts and 5 does not.
        Assert.Equal(VectorAxis.X | VectorAxis.Z, VectorUtills.GetAxis(new Vector3(0, 5, 0.005f)));
        // Each axis is rounded up: 1.2 becomes 2 and -1.7 becomes -1.
        Assert.Equal("2_-1", VectorUtills.Hash(new Vector2(1.2f, -1.7f)));
    }

    [Fact]
    public void ARandomConeStaysInIt()
    {
        using var game = new TestHost();
        for (var i = 0; i < 200; i++)
        {
            var direction = VectorUtills.RandomConeVector(Vector3.UnitX, 2, 60);
            // The distance of 2 is measured along the axis, not along the slanted vector.
            Assert.Equal(2, direction.X, 3);
            // The 60 degrees span the whole cone, so the radius is bounded by the tangent of 30
            // degrees: about 1.155 at a distance of 2.
            Assert.InRange(new Vector2(direction.Y, direction.Z).Length(), 0, 2 * MathF.Tan(MathF.PI / 6) + 0.001f);
        }
    }

    [Fact]
    public void ARandomPointKeepsOutOfTheOtherBox()
    {
        using var game = new TestHost();
        var (all, hole) = (new Area(0, 0, 10, 10), new Area(4, 4, 2, 2));
        // The excluded box covers the whole area, so no point is left and the result is false with
        // a default point.
        Assert.False(hole.GetRandomPoint(all, out var none));
        Assert.Equal(default, none);
        for (var i = 0; i < 300; i++)
        {
            Assert.True(all.GetRandomPoint(hole, out var point));
            Assert.True(all.Contains(point));
            // The box is 0.01 smaller on each side than the hole, so points on or just beside its
            // border do not fail the test.
            Assert.False(new Area(4.01f, 4.01f, 1.98f, 1.98f).Contains(point));
        }
    }
}
