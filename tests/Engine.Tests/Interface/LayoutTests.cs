namespace Farmstead.Engine.Tests.Interface;

[Collection(RunningGame.Name)]
public sealed class LayoutTests : IDisposable
{
    private static readonly Vector2 TopLeft = new(0, 1);

    private readonly TestHost _game = new();
    private readonly SceneObject _canvas = new("canvas", EngineHost.Current.Scenes.Active, onCanvas: true);

    public LayoutTests()
    {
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
    };

    private const float Fill = -1;

    [Theory, MemberData(nameof(Groups))]
    public void AGroupPlacesItsChildren(string rule, Action<SceneObject> makeGroup, Vector2 size, Child[] children, float[][] expected)
    {
        var group = new SceneObject(rule, _canvas);
        group.Rectangle!.SetSize(size);
        makeGroup(group);
        foreach (var child in children) child.Make(group);
        _game.Step();
        Assert.Equal(expected, group.Children.Select(Place));
    }

    private static float[] Place(SceneObject child)
    {
        var rectangle = child.Rectangle!;
        Assert.Equal((TopLeft, TopLeft), (rectangle.AnchorMin, rectangle.AnchorMax));
        return [rectangle.OffsetMin.X, -rectangle.OffsetMax.Y, rectangle.Size.X, rectangle.Size.Y];
    }

    private static T Set<T>(T line, float spacing = 0, float padding = 0, Alignment align = Alignment.TopLeft) where T : Line
    {
        (line.Spacing, line.Padding, line.Align) = (spacing, new Insets(padding, padding, padding, padding), align);
        return line;
    }

    private static Grid Set(Grid grid, int columns = 0, Alignment align = Alignment.TopLeft)
    {
        (grid.Spacing, grid.Align) = (new Vector2(10), align);
        if (columns > 0) (grid.Constraint, grid.ConstraintCount) = (GridConstraint.FixedColumnCount, columns);
        return grid;
    }

    /// <summary>A child of that size; <see cref="Fill"/> as content files mean it.</summary>
    public sealed record Child(float Width, float Height)
    {
        public float Margin { get; init; }

        public float Wants { get; init; } = -1;

        public void Make(SceneObject parent)
        {
            var child = new SceneObject("child", parent);
            var rectangle = child.Rectangle!;
            rectangle.AnchorMin = new Vector2(Width == Fill ? 0 : 0.5f, Height == Fill ? 0 : 0.5f);
            rectangle.AnchorMax = new Vector2(Width == Fill ? 1 : 0.5f, Height == Fill ? 1 : 0.5f);
            rectangle.SizeDelta = new Vector2(Width == Fill ? -2 * Margin : Width, Height == Fill ? -2 * Margin : Height);
            if (Wants >= 0) child.Add<LayoutElement>().PreferredWidth = Wants;
        }
    }
}
