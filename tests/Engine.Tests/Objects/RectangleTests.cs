/*
 * Checks where a rectangle ends up in its parent and that its offsets can be set under different
 * pivots. The rows of Places feed the first test, which lays out a child before its parent gets a
 * size, so the child has to follow that later change. The second test uses a rectangle without a
 * parent.
 */
namespace Farmstead.Engine.Tests.Objects;

public sealed class RectangleTests
{
    /// <summary>
    /// In the third row the anchors span the whole 400 by 200 parent, so the size delta shrinks it
    /// to 360 by 180, and the middle pivot leaves half of the difference, 20 and 10, on either
    /// side.
    /// </summary>
    public static TheoryData<Vector2, Vector2, Vector2, Vector2, Vector2, Area> Places => new()
    {
        // anchor min, anchor max, pivot, anchored position, size delta: the area in the parent, from its lower left corner
        { new(0.5f), new(0.5f), new(0.5f), new(0), new(100, 50), new Area(150, 75, 100, 50) },
        { new(0), new(1), new(0.5f), new(0), new(0), new Area(0, 0, 400, 200) },
        { new(0), new(1), new(0.5f), new(0), new(-40, -20), new Area(20, 10, 360, 180) },
        { new(1), new(1), new(1), new(-10, -10), new(50, 50), new Area(340, 140, 50, 50) },
        { new(0, 1), new(1, 1), new(0.5f, 1), new(0, 0), new(0, 60), new Area(0, 140, 400, 60) },
    };

    [Theory, MemberData(nameof(Places))]
    public void AnchorsPlaceARectangleInItsParent(Vector2 min, Vector2 max, Vector2 pivot, Vector2 position, Vector2 size, Area expected)
    {
        var parent = new SceneObject("parent", scene: null, onCanvas: true);
        var child = new SceneObject("child", scene: null, onCanvas: true);
        parent.AttachChild(child);
        var rectangle = child.Rectangle!;
        (rectangle.AnchorMin, rectangle.AnchorMax, rectangle.Pivot) = (min, max, pivot);
        (rectangle.AnchoredPosition, rectangle.SizeDelta) = (position, size);
        parent.Rectangle!.SetSize(new Vector2(400, 200));

        var corners = new Vector3[4];
        rectangle.GetWorldCorners(corners);
        // The parent is centred on the origin, so its lower left corner lies at (-200, -100); the
        // sum makes the corner count from there.
        var corner = corners[0] + new Vector3(200, 100, 0);
        Assert.Equal(expected, new Area(new Vector2(corner.X, corner.Y), rectangle.Size));
        Assert.Equal(position, rectangle.AnchoredPosition);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, 0.5f)]
    [InlineData(1, 1)]
    public void CornersCanBeSetWhateverThePivot(float x, float y)
    {
        var rectangle = new SceneObject("panel", scene: null, onCanvas: true).Rectangle!;
        rectangle.Pivot = new Vector2(x, y);
        rectangle.OffsetMin = new Vector2(-30, -20);
        // Setting this offset must leave the other one alone: the size is then 70 + 30 by 60 + 20.
        rectangle.OffsetMax = new Vector2(70, 60);
        Assert.Equal((new Vector2(-30, -20), new Vector2(70, 60), new Vector2(100, 80)), (rectangle.OffsetMin, rectangle.OffsetMax, rectangle.Size));
    }
}
