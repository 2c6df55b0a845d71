/*
 * Checks where a grid puts its cells and how it shares a few views among many items. The
 * constructor builds a view, a content area hung on its upper left corner, a detached cell
 * template and the grid; xUnit repeats this for each case. `Fill` initializes the grid before it
 * adds items, and `_filled` notes the data of cells as they are filled. The tests then move the
 * content or change the items, and read the active elements.
 */
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

/// <summary>A grid that has views only for what is seen, in a view of 500 units.</summary>
[Collection(RunningGame.Name)]
public sealed class LongGridTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly CustomScrollRect _scroll;
    private readonly Rectangle _content;
    private readonly CellGrid _grid;
    private readonly List<string> _filled = [];

    public LongGridTests()
    {
        var view = Hand.MakeArea("view", Hand.MakeCanvas(), new Vector2(1000, 500));
        _content = new SceneObject("content", view).Rectangle!;
        _content.AnchorMin = _content.AnchorMax = _content.Pivot = new Vector2(0, 1);
        _content.SetSize(new Vector2(1000, 0));
        var template = Hand.MakeArea("cell", view, new Vector2(1)).Add<Cell>();
        template.Object.SetParent(null);
        _scroll = view.Add<CustomScrollRect>();
        _scroll.Content = _content;
        _grid = view.Add<CellGrid>().With("content", _content).With("scrollRect", _scroll).With("basicView", template);
        _game.Step();
    }

    private int[] Shown => [.. _grid.ActiveElements.Select(element => element.Index).Order()];

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// 25 items in nine columns make three rows: 3 × 100, two gaps of 10 and 20 of margin give 340.
    /// Cells and gaps take 980 of the width; of 1050 the other 70 put the first cell at 35 when
    /// centred, or at 60 on the right with a margin of 10 kept. Expanding shares 45 spare units
    /// among nine cells, so each is 105 wide.
    /// </summary>
    [Theory]
    [InlineData(1000, Alignment.Center, false, 10, 100)]
    [InlineData(1050, Alignment.Center, false, 35, 100)]
    [InlineData(1050, Alignment.TopRight, false, 60, 100)]
    [InlineData(1045, Alignment.Center, true, 10, 105)]
    public void NineColumnsFitAndAreAligned(float width, Alignment alignment, bool expands, float firstX, float cellWidth)
    {
        _content.SetSize(0, width);
        _grid.With("childAlignment", alignment).With("childForceExpandWidth", expands);
        Fill(25);
        Assert.Equal(340, _content.Size.Y);
        var second = _grid.GetActiveElement(10).View.Rectangle;
        Assert.Equal((firstX + cellWidth + 10, -120, cellWidth), (second.AnchoredPosition.X, second.AnchoredPosition.Y, second.Size.X));
    }

    [Fact]
    public void OnlyRowsThatAreSeenHaveViews()
    {
        Fill(900);
        var first = _grid.GetActiveElement(0).View;
        _content.AnchoredPosition = new Vector2(0, 330);
        _game.Step();
        // Rows begin at 10 and repeat every 110. Row 2 ends exactly at 330 and still counts; row 7
        // begins at 780, before the lower edge at 830. That makes items 18 to 71.
        Assert.Equal(Enumerable.Range(18, 54), Shown);
        Assert.Contains(_grid.ActiveElements, element => element.View == first);
        _content.AnchoredPosition = new Vector2(0, 1e6f);
        _scroll.Movement = CustomScrollRect.MovementType.Clamped;
        _game.Step(2);
        Assert.Equal(899, Shown[^1]);
    }

    [Fact]
    public void ViewsFollowTheirItems()
    {
        Fill(5);
        _filled.Clear();
        _grid.RemoveItem("2");
        // Items behind the removed one move up a place and are filled anew; those before it keep
        // their views untouched.
        Assert.Equal(["3", "4"], _filled);
        _filled.Clear();
        _grid.Sort((a, b) => string.CompareOrdinal(b, a));
        Assert.Equal(["4", "3", "1", "0"], _filled);
        _grid.Dispose();
        Assert.Empty(_grid.ActiveElements);
    }

    private void Fill(int count)
    {
        _grid.Initialize(element => _filled.Add(element.Data), _ => { });
        _grid.AddItems([.. Enumerable.Range(0, count).Select(number => $"{number}")]);
        _game.Step();
    }

    private sealed class Cell : Component;

    private sealed class CellGrid : OptimizedGridLayout<Cell, string>;
}
