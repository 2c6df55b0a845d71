/*
 * Checks how rows, columns and grids size and place their children. A case hangs 50 by 50 children
 * under one root of 1000 by 200, adds the layout components to that root, steps the test host so
 * that the layout runs, and then reads the children's rectangles. Most expected numbers follow
 * from the root's size, the padding and the spacing, so a change to one of these sizes means
 * working out the tables again.
 */
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

[Collection(RunningGame.Name)]
public sealed class GroupTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly SceneObject _root = Hand.MakeArea("group", Hand.MakeCanvas(), new Vector2(1000, 200));

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Four in a row share 1000 - 2 * 20 - 3 * 10 = 930, which gives 232.5 each; two would get 475
    /// and stop at 300. Down a column it is (200 - 40 - 30) / 4 = 32.5. The axis that is not named
    /// keeps the 50 the child was made with.
    /// </summary>
    [Theory]
    [InlineData(false, CappedChildSizerAxis.Width, 4, 232.5f, 50)]
    [InlineData(false, CappedChildSizerAxis.Width, 2, 300, 50)]
    [InlineData(false, CappedChildSizerAxis.Height, 4, 50, 160)]
    [InlineData(true, CappedChildSizerAxis.Width, 4, 300, 50)]
    [InlineData(true, CappedChildSizerAxis.Height, 4, 50, 32.5f)]
    public void ChildrenShareTheRoomWithinTheirLimits(bool isColumn, CappedChildSizerAxis axes, int active, float width, float height)
    {
        MakeChildren(4);
        _root.Active = false;
        Line group = isColumn ? _root.Add<Column>() : _root.Add<Row>();
        group.Padding = new Insets(20, 20, 20, 20);
        group.Spacing = 10;
        _root.Add<CappedHorizontalChildSizer>().With("axes", axes);
        _root.Active = true;
        _game.Step();
        // Whoever leaves gives his share to the others.
        for (var i = active; i < 4; i++) _root.Children[i].Active = false;
        _game.Step();
        Assert.Equal(new Vector2(width, height), _root.Children[0].Rectangle!.Size);
    }

    /// <summary>
    /// The first child's range of 0 to 120 does not touch its width, because its override names
    /// only the height, so it ends at 300 like the third. The second one's override names the width
    /// and holds it at 120.
    /// </summary>
    [Fact]
    public void AChildMayHaveLimitsOfItsOwn()
    {
        MakeChildren(3);
        _root.Add<Row>();
        Limit(0, CappedChildSizerAxis.Height);
        Limit(1, CappedChildSizerAxis.Width);
        _root.Add<CappedHorizontalChildSizer>();
        _game.Step();
        Assert.Equal([300, 120, 300], _root.Children.Select(child => child.Rectangle!.Size.X));

        void Limit(int child, CappedChildSizerAxis axes) => _root.Children[child].Add<CappedChildSizerOverride>()
            .With("axes", axes).With("childWidthRange", new MinMaxFloat(0, 120));
    }

    [Theory]
    [InlineData(7, GridConstraint.FixedColumnCount, 3, GridAxis.Horizontal, GridCorner.UpperLeft, false, "0,0 1,0 2,0 0,1 1,1 2,1 1,2")]
    [InlineData(5, GridConstraint.FixedColumnCount, 3, GridAxis.Horizontal, GridCorner.UpperLeft, false, "0,0 1,0 2,0 0.5,1 1.5,1")]
    [InlineData(5, GridConstraint.FixedColumnCount, 3, GridAxis.Horizontal, GridCorner.LowerRight, false, "2,1 1,1 0,1 1.5,0 0.5,0")]
    [InlineData(3, GridConstraint.FixedRowCount, 2, GridAxis.Vertical, GridCorner.UpperLeft, false, "0,0 0,1 1,0.5")]
    [InlineData(3, GridConstraint.FixedColumnCount, 2, GridAxis.Horizontal, GridCorner.UpperLeft, true, "0,0 1,0 2,0")]
    public void AGridAlignsItsLastLine(
        int count, GridConstraint constraint, int fixedCount, GridAxis axis, GridCorner corner, bool countsChildren, string expected)
    {
        MakeChildren(count);
        // With the flag set, three children make three columns, although the count given below is
        // two.
        var grid = _root.Add<CustomGridGroup>().With("isConstraintCountEqualsChildCount", countsChildren);
        (grid.CellSize, grid.Spacing, grid.Align) = (new Vector2(40), new Vector2(10), Alignment.Center);
        (grid.Constraint, grid.ConstraintCount, grid.StartAxis, grid.StartCorner) = (constraint, fixedCount, axis, corner);
        _game.Step();
        // Anchored positions grow upwards, so Y is turned round to count lines downwards.
        var places = _root.Children.Select(child => child.Rectangle!.AnchoredPosition * new Vector2(1, -1)).ToArray();
        var first = new Vector2(places.Min(place => place.X), places.Min(place => place.Y));
        // A cell of 40 and a gap of 10 make a step of 50, which turns places into column and line
        // numbers. Two things centred under three shift by half a step, to 0.5 and 1.5.
        Assert.Equal(expected, string.Join(' ', places.Select(place => (place - first) / 50).Select(cell => $"{cell.X},{cell.Y}")));
    }

    /// <summary>A ninth thing on two lines of four makes all narrower, an eleventh begins a third line of wide ones.</summary>
    [Theory]
    [InlineData(8, 242.5f, 757.5f, -105)]
    [InlineData(9, 192, 606, -105)]
    [InlineData(11, 242.5f, 505, -210)]
    public void AShelfHasRoomForEverything(int count, float width, float toLast, float downToLast)
    {
        MakeChildren(count);
        _root.Add<ShelfGrid>().With("columns", new MinMaxInt(4, 5)).With("cellHeight", 95f).With("spacing", new Vector2(10));
        _game.Step();
        var (first, last) = (_root.Children[0].Rectangle!, _root.Children[^1].Rectangle!);
        // Four columns are (1000 - 30) / 4 = 242.5 wide, five are 192. The ninth thing stands
        // fourth in the second line: 3 * (192 + 10) = 606 along and 95 + 10 = 105 down.
        Assert.Equal((new Vector2(width, 95), new Vector2(toLast, downToLast)), (last.Size, last.AnchoredPosition - first.AnchoredPosition));
    }

    private void MakeChildren(int count)
    {
        for (var i = 0; i < count; i++) Hand.MakeArea($"child {i}", _root, new Vector2(50));
    }
}
