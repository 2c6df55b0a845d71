/*
 * Builds small trees of rectangles, lets the layout run and compares where the children end up.
 * Most tests make a parent with Make(), add a group such as Row, Column or Grid, fill it through
 * Child.Make(), and then call Step() or rebuild directly. Place() turns a child's rectangle into
 * left, top, width and height for the comparison. Words, View and Listener stand in for a text, a
 * scroll view and an observer, so that sizes can be worked out by hand and calls can be counted.
 */
using Farmstead.Engine.Tests.Motion;

namespace Farmstead.Engine.Tests.Interface;

[Collection(RunningGame.Name)]
public sealed class LayoutTests : IDisposable
{
    private static readonly Vector2 TopLeft = new(0, 1);

    /// <summary>
    /// Has to stay above the canvas: field initializers run in the order of the text, and the next
    /// one already needs the current host.
    /// </summary>
    private readonly TestHost _game = new();
    private readonly SceneObject _canvas = new("canvas", EngineHost.Current.Scenes.Active, onCanvas: true);

    public LayoutTests()
    {
        // The canvas is put together by hand here, so it must be added to the scene's roots and
        // told that it is active before anything on it can take part. Its size is set last and is
        // the space in which the groups lie.
        EngineHost.Current.Scenes.Active.AddRoot(_canvas);
        Lifecycle.ActivityChanged(_canvas);
        _canvas.Rectangle!.SetSize(new Vector2(1080, 1920));
    }

    public void Dispose() => _game.Dispose();

    /// <summary>Group, its size, its children, and where each must lie: left, top, width, height.</summary>
    public static TheoryData<string, Action<SceneObject>, Vector2, Child[], float[][]> Groups => new()
    {
        {
            "a row keeps sizes and centres them together",
            o => Set(o.Add<Row>(), spacing: 10, align: Alignment.Center), new(400, 100), [new(100, 50), new(80, 100)],
            [[105, 25, 100, 50], [215, 0, 80, 100]]
        },
        {
            "a column shares what is left among those that fill",
            o => Set(o.Add<Column>(), spacing: 20, padding: 10), new(300, 700), [new(Fill, 120), new(Fill, Fill), new(Fill, Fill)],
            [[10, 10, 280, 120], [10, 150, 280, 260], [10, 430, 280, 260]]
        },
        {
            "a child keeps its margins when it fills",
            o => o.Add<Column>(), new(300, 200), [new(Fill, 50) { Margin = 20 }],
            [[20, 0, 260, 50]]
        },
        {
            "a text is as high as its words, a list takes the rest",
            o => Set(o.Add<Column>(), padding: 10), new(320, 600), [new(Fill, Fill) { Letters = 40 }, new(Fill, Fill), new(Fill, 90)],
            [[10, 10, 300, 100], [10, 110, 300, 390], [10, 500, 300, 90]]
        },
        {
            "controlled children are as wide as their content",
            o => Set(o.Add<Row>(), spacing: 10).ControlWidth = true, new(400, 80), [new(Fill, Fill) { Letters = 5 }, new(70, 40)],
            [[0, 0, 50, 80], [60, 0, 70, 40]]
        },
        {
            "wishes of layout elements, up to what is there",
            o => Set(o.Add<Row>(), spacing: 10, padding: 20), new(1000, 300),
            [new(0, 90) { Wants = 232.5f }, new(0, 90) { Wants = 232.5f }, new(0, 90) { Wants = 232.5f }, new(0, 90) { Wants = 232.5f }],
            [[20, 20, 232.5f, 90], [262.5f, 20, 232.5f, 90], [505, 20, 232.5f, 90], [747.5f, 20, 232.5f, 90]]
        },
        {
            "short of room all shrink",
            o => o.Add<Row>(), new(300, 100), [new(0, 100) { Wants = 200 }, new(0, 100) { Wants = 400 }],
            [[0, 0, 100, 100], [100, 0, 200, 100]]
        },
        {
            "forced expansion spreads children of fixed size",
            o => { Set(o.Add<Row>(), align: Alignment.Top).ExpandWidth = true; }, new(400, 100), [new(100, 50), new(100, 50)],
            [[50, 0, 100, 50], [250, 0, 100, 50]]
        },
        {
            "reversed order",
            o => o.Add<Column>().Reversed = true, new(100, 100), [new(10, 30), new(10, 50)],
            [[0, 50, 10, 30], [0, 0, 10, 50]]
        },
        {
            "a grid of three columns in the middle",
            o => Set(o.Add<Grid>(), columns: 3, align: Alignment.Top), new(500, 400), [.. Enumerable.Repeat(new Child(1, 1), 4)],
            [[90, 0, 100, 100], [200, 0, 100, 100], [310, 0, 100, 100], [90, 110, 100, 100]]
        },
        {
            "a grid whose last row stands in the middle",
            o => Set(o.Add<Grid>(), columns: 3).CentersLastLine = true, new(320, 400), [.. Enumerable.Repeat(new Child(1, 1), 5)],
            [[0, 0, 100, 100], [110, 0, 100, 100], [220, 0, 100, 100], [55, 110, 100, 100], [165, 110, 100, 100]]
        },
        {
            "a grid takes as many columns as fit exactly",
            o => Set(o.Add<Grid>()), new(320, 400), [.. Enumerable.Repeat(new Child(1, 1), 4)],
            [[0, 0, 100, 100], [110, 0, 100, 100], [220, 0, 100, 100], [0, 110, 100, 100]]
        },
        {
            "a grid that fills columns from the lower right",
            o => { var grid = Set(o.Add<Grid>()); grid.StartAxis = GridAxis.Vertical; grid.StartCorner = GridCorner.LowerRight; },
            new(210, 210), [.. Enumerable.Repeat(new Child(1, 1), 3)],
            [[110, 110, 100, 100], [110, 0, 100, 100], [0, 110, 100, 100]]
        },
        {
            "a grid of two columns, read in reverse",
            o => { var grid = Set(o.Add<Grid>(), columns: 2); (grid.StartAxis, grid.Reversed) = (GridAxis.Vertical, true); },
            new(320, 400), [.. Enumerable.Repeat(new Child(1, 1), 3)],
            [[110, 0, 100, 100], [0, 110, 100, 100], [0, 0, 100, 100]]
        },
        {
            "a grid that fills the columns of what is seen at once",
            o => Set(o.Add<Grid>(), columns: 2).LinesAtOnce = 2, new(210, 400), [.. Enumerable.Repeat(new Child(1, 1), 6)],
            [[0, 0, 100, 100], [0, 110, 100, 100], [110, 0, 100, 100], [110, 110, 100, 100], [0, 220, 100, 100], [110, 220, 100, 100]]
        },
    };

    /// <summary>
    /// Being negative, it cannot be mistaken for a real size. Child.Make() turns it into anchors
    /// that span the parent.
    /// </summary>
    private const float Fill = -1;

    /// <summary>
    /// Example for the centred row: 100 + 10 + 80 = 190 of 400 leaves 105 on the left, and the
    /// second child begins at 105 + 100 + 10 = 215. Example for the filling column: 700 less 20
    /// padding, 40 spacing and the fixed 120 leaves 520, so the two others get 260 each.
    /// </summary>
    [Theory, MemberData(nameof(Groups))]
    public void AGroupPlacesItsChildren(string rule, Action<SceneObject> makeGroup, Vector2 size, Child[] children, float[][] expected)
    {
        var group = Make(rule, _canvas, size);
        // The group is configured before it has children, so a case can only set the group itself.
        // When room is short, wishes shrink in proportion: 200 and 400 in 300 become 100 and 200.
        // With forced expansion, 400 is cut into two halves of 200, and a child of 100 stands in
        // the middle of its half, at 50 and 250.
        makeGroup(group);
        foreach (var child in children) child.Make(group);
        _game.Step();
        // Children are compared in the order they were added, whatever order the group reads them
        // in. That is why the first entry of a reversed group is the one that lies furthest along.
        Assert.Equal(expected, group.Children.Select(Place));
    }

    [Fact]
    public void ARowLeavesAFreeChildWhereItIs()
    {
        var row = Make("row", _canvas, new Vector2(400, 100));
        Set(row.Add<Row>(), spacing: 10);
        var (free, other) = (new Child(80, 60).Make(row), new Child(100, 100).Make(row));
        free.Add<LayoutElement>().With("isFree", true);
        _game.Step();
        // Place() cannot be used for this one, because it insists on anchors at the top left and
        // Child.Make() gave it centred ones.
        Assert.Equal(Vector2.Zero, free.Rectangle!.AnchoredPosition);
        // The free child takes neither room nor spacing. If it counted, this one would begin at 80
        // + 10 = 90.
        Assert.Equal([0, 0, 100, 100], Place(other));
    }

    [Fact]
    public void ContentDecidesTheSizeOfAllAroundIt()
    {
        // A list in a popup: the rows are as high as their texts, the list as high as its rows.
        var popup = Make("popup", _canvas, new Vector2(400, 1000));
        Set(popup.Add<Column>(), spacing: 10);
        var list = new Child(Fill, 0).Make(popup);
        Set(list.Add<Column>(), padding: 20);
        list.Add<ContentFitter>();
        var below = new Child(Fill, Fill).Make(popup);
        var words = new Child(Fill, 0).Make(list).Add<Words>();
        words.Object.Add<ContentFitter>();
        words.Letters = 100;
        _game.Step();
        // The words have 400 - 2 * 20 = 360 to run in. 100 letters are 1000 wide and need three
        // lines, 150 high, and with its padding the list comes to 190. After the spacing of 10,
        // the rest of the popup begins at 200.
        Assert.Equal([0, 0, 400, 190], Place(list));
        Assert.Equal([20, 20, 360, 150], Place(words.Object));
        Assert.Equal([0, 200, 400, 800], Place(below));

        words.Letters = 30;
        // Rebuilding gives the words their new height at once, while the list and what lies below
        // it are checked after the next step. 30 letters fit on one line: 50 + 40 + 10 = 100.
        Layout.Rebuild(words.Rectangle);
        Assert.Equal(50, words.Rectangle.Size.Y);
        _game.Step();
        Assert.Equal([0, 100, 400, 900], Place(below));

        // Without the words only the padding of the list is left, so the next child begins at 40 +
        // 10 = 50.
        words.Object.Active = false;
        _game.Step();
        Assert.Equal([0, 50, 400, 950], Place(below));
    }

    [Fact]
    public void AGroupThatIsSwitchedOffLetsGoOfItsChildren()
    {
        var row = Make("row", _canvas, new Vector2(400, 100)).Add<Row>();
        var children = new[] { new Child(50, 50).Make(row.Object), new Child(50, 50).Make(row.Object) };
        // Puts the children at 0 and 50 while the row is still on. Only then does the step further
        // down show that a row switched off does not pull the moved child back.
        Layout.Rebuild(row.Rectangle);
        row.Enabled = false;
        children[0].Rectangle!.AnchoredPosition += new Vector2(300, 0);
        _game.Step();
        Assert.Equal([300, 0, 50, 50], Place(children[0]));
        Assert.Equal([50, 0, 50, 50], Place(children[1]));
    }

    /// <summary>A row that had to shrink is as large as before when there is room again.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, -100)]
    [InlineData(1, -200)]
    public void ARowThatShrinksFillsItsRoomWithWhateverIsInIt(float pivot, float start)
    {
        // Four children of 100 need 400, twice the width of the row, which gives a scale of 0.5.
        // The content spreads around the pivot: in the row's own units it begins at -400 * pivot
        // and the row at -200 * pivot, so the first child lies at -200 * pivot, which is -100 for
        // a pivot in the middle.
        var row = Make("row", _canvas, new Vector2(200, 100)).Add<Row>();
        row.Shrinks = true;
        row.Rectangle.Pivot = new Vector2(pivot, 0.5f);
        var children = Enumerable.Range(0, 4).Select(_ => new Child(100, 50).Make(row.Object)).ToArray();
        _game.Step();
        Assert.Equal(new Vector3(0.5f), row.Rectangle.WorldScale);
        // The child keeps its width of 100, since the scale is on the row and Place() reads sizes
        // without it.
        Assert.Equal([start, 0, 100, 50], Place(children[0]));
        // Two children of 100 fill the 200 exactly, so the scale returns to one and the first
        // child to the left edge.
        children[3].Active = children[2].Active = false;
        _game.Step();
        Assert.Equal(Vector3.One, row.Rectangle.WorldScale);
        Assert.Equal([0, 0, 100, 50], Place(children[0]));
    }

    [Fact]
    public void ASizeSetByHandReplacesTheWishToFill()
    {
        var column = Make("column", _canvas, new Vector2(400, 100)).Add<Column>();
        var child = new Child(Fill, 50).Make(column.Object);
        // Lays the child out as one that fills, 400 wide, before its width is set by hand.
        // Widening the column afterwards would make it 600 if the wish to fill still held.
        _game.Step();
        child.Rectangle!.SetSize(0, 200);
        column.Rectangle.SetSize(new Vector2(600, 100));
        _game.Step();
        Assert.Equal([0, 0, 200, 50], Place(child));
    }

    [Fact]
    public void NothingIsDoneOrAllocatedWhileNothingChanges()
    {
        var column = Make("column", _canvas, new Vector2(400, 1000)).Add<Column>();
        var words = new Child(Fill, Fill).Make(column.Object).Add<Words>();
        // The first steps do the work that is due after the set-up. From then on an idle frame
        // must not ask the words for their size again.
        _game.Step(3);
        var asked = words.TimesAsked;
        _game.Step(3);
        Assert.Equal(asked, words.TimesAsked);

        // A run in advance, so that what is allocated only the first time does not count in the
        // measurement.
        LayOut(times: 2);
        Assert.Equal(0, Memory.AllocatedBy(() => LayOut(times: 100)));
        // Shows that the hundred rounds really did lay something out; otherwise allocating nothing
        // would prove nothing.
        Assert.True(words.TimesAsked > asked + 100);

        void LayOut(int times)
        {
            for (var i = 0; i < times; i++)
            {
                // The mark is what gives RebuildAll() something to do in each round.
                Layout.Mark(words.Rectangle);
                Layout.RebuildAll();
            }
        }
    }

    [Fact]
    public void AControllerMayLayOutItsOwnContentInTheMiddle()
    {
        var column = Make("column", _canvas, new Vector2(400, 1000)).Add<Column>();
        var view = new Child(Fill, 300).Make(column.Object).Add<View>();
        var content = new Child(Fill, 0).Make(view.Object);
        content.Add<Column>();
        content.Add<ContentFitter>();
        new Child(Fill, 120).Make(content);
        _game.Step();
        // The content is made with a height of 0 and grows to the 120 of its child only when View
        // rebuilds it, in the middle of the column's own layout.
        Assert.Equal(120, view.SeenHeight);
    }

    [Fact]
    public void AListenerHearsOfOneLayoutBeforeAndAfter()
    {
        var row = Make("row", _canvas, new Vector2(400, 100)).Add<Row>();
        var child = new Child(50, 50).Make(row.Object);
        // The listener reads the left edge itself each time it is called. Before the layout the
        // child hangs from the middle of the row, so half its width, 25, lies to the left.
        // Afterwards it is anchored at the top left and begins at 0.
        var listener = new Listener(() => child.Rectangle!.OffsetMin.X);
        Layout.Register(listener);
        // Two steps but only one pair of entries: the second step finds nothing to lay out and
        // must not call the listener.
        _game.Step(2);
        Assert.Equal(["Before -25", "After 0"], listener.Trace);
    }

    private static SceneObject Make(string name, SceneObject parent, Vector2 size)
    {
        var made = new SceneObject(name, parent);
        made.Rectangle!.SetSize(size);
        return made;
    }

    private static float[] Place(SceneObject child)
    {
        // Y grows upwards while the expected values count from the top down, hence the changed
        // sign: an upper edge at -150 is a top of 150.
        var rectangle = child.Rectangle!;
        // The offsets are distances from the parent's top left corner only if both anchors lie
        // there, so this has to hold before the numbers mean anything.
        Assert.Equal((TopLeft, TopLeft), (rectangle.AnchorMin, rectangle.AnchorMax));
        return [rectangle.OffsetMin.X, -rectangle.OffsetMax.Y, rectangle.Size.X, rectangle.Size.Y];
    }

    private static T Set<T>(T line, float spacing = 0, float padding = 0, Alignment align = Alignment.TopLeft) where T : Line
    {
        (line.Spacing, line.Padding, line.Align) = (spacing, new Insets(padding, padding, padding, padding), align);
        // Returned so that a case can go on to set one more property in the same expression.
        return line;
    }

    /// <summary>
    /// With the spacing fixed at 10, the cells of 100 in the cases above follow each other at steps
    /// of 110.
    /// </summary>
    private static Grid Set(Grid grid, int columns = 0, Alignment align = Alignment.TopLeft)
    {
        (grid.Spacing, grid.Align) = (new Vector2(10), align);
        // With 0 columns the constraint is left alone and the width decides: 3 * 100 + 2 * 10 =
        // 320 just holds three.
        if (columns > 0) (grid.Constraint, grid.ConstraintCount) = (GridConstraint.FixedColumnCount, columns);
        return grid;
    }

    /// <summary>A child of that size; <see cref="Fill"/> as content files mean it.</summary>
    public sealed record Child(float Width, float Height)
    {
        /// <summary>
        /// Counts only along an axis that fills; a fixed size ignores it.
        /// </summary>
        public float Margin { get; init; }

        /// <summary>
        /// A wished width. Any value from 0 up adds a LayoutElement, so 0 is a wish too and only a
        /// negative number means none.
        /// </summary>
        public float Wants { get; init; } = -1;

        public int Letters { get; init; }

        public SceneObject Make(SceneObject parent)
        {
            var child = new SceneObject("child", parent);
            var rectangle = child.Rectangle!;
            // An axis that fills is anchored to both edges of the parent, a fixed one to its
            // middle. Groups therefore have to replace these anchors, which Place() checks.
            rectangle.AnchorMin = new Vector2(Width == Fill ? 0 : 0.5f, Height == Fill ? 0 : 0.5f);
            rectangle.AnchorMax = new Vector2(Width == Fill ? 1 : 0.5f, Height == Fill ? 1 : 0.5f);
            // Between spread anchors this is the difference from the parent's size: with a margin
            // of 20 in a parent of 300, -40 gives 260. With both anchors in one place it is the
            // size itself.
            rectangle.SizeDelta = new Vector2(Width == Fill ? -2 * Margin : Width, Height == Fill ? -2 * Margin : Height);
            if (Wants >= 0) child.Add<LayoutElement>().PreferredWidth = Wants;
            if (Letters > 0) child.Add<Words>().Letters = Letters;
            return child;
        }
    }

    /// <summary>Text that wraps: letters ten units wide, lines 50 high.</summary>
    private sealed class Words : Component, ILayoutElement
    {
        private int _letters;

        /// <summary>
        /// Counts the questions for both axes together, so one layout may raise it by more than
        /// one.
        /// </summary>
        public int TimesAsked { get; private set; }

        public int Letters
        {
            set
            {
                _letters = value;
                // Without the mark the next step would keep the sizes worked out for the old
                // number of letters.
                Layout.Mark(Rectangle);
            }
        }

        public LayoutSize GetLayoutSize(int axis)
        {
            TimesAsked++;
            // The width is that of all letters on one line. The height depends on the width the
            // rectangle has at that moment, so widths must be settled first: 40 letters in 300
            // make 400 / 300, rounded up to two lines, 100 high. The lower limit of 10 keeps a
            // rectangle without width from causing a division by zero.
            var size = axis == 0 ? _letters * 10 : MathF.Ceiling(_letters * 10 / Math.Max(Rectangle.Size.X, 10)) * 50;
            return new LayoutSize(-1, size, -1);
        }
    }

    /// <summary>A part that needs to know how long its content is while it is laid out itself, as a scroll view does.</summary>
    private sealed class View : Component, ILayoutController
    {
        public float SeenHeight { get; private set; }

        public void SetLayoutHorizontal()
        {
            var content = Object.Children[0].Rectangle!;
            // The size is only right after this call, as the content's own fitter sets it. It
            // needs a first child to be there.
            Layout.Rebuild(content);
            SeenHeight = content.Size.Y;
        }

        public void SetLayoutVertical() { }
    }

    /// <summary>
    /// The function is called anew in each phase, so the trace holds the value of that moment and
    /// not the one from when the listener was made.
    /// </summary>
    private sealed class Listener(Func<float> look) : ILayoutListener
    {
        public List<string> Trace { get; } = [];

        public void Rebuild(LayoutPhase phase) => Trace.Add($"{phase} {look()}");
    }
}
