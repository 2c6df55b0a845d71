using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>
/// An ordinary list of a hundred rows that scrolls up and down by itself. Each row has a picture, two texts and a button.
/// </summary>
internal static class LongList
{
    private const int Rows = 100;

    /// <summary>The frames before a measurement: enough for the scrolling list to have shown every row.</summary>
    private const int WarmUpFrames = 1800;

    /// <summary>Measures what a frame costs while there is nothing on the screen but a scrolling list.</summary>
    public static void Print(Request request, string dataFolder)
    {
        using var host = new EngineHost(new HostSettings { ContentFolder = request.ContentFolder, DataFolder = dataFolder });
        host.Screen.Fit(new Vector2(1080, 1920));
        Create(Canvas.Create("screen").Object);
        for (var i = 0; i < WarmUpFrames; i++) Step();
        Bench.PrintFrames("scrolling list", Step);

        void Step() => host.Step(Bench.FrameSeconds, draw: true);
    }

    private static void Create(SceneObject canvas)
    {
        var view = Add("list", canvas, Vector2.Zero, new Vector2(900, 1200));
        view.Add<Clip>();
        var content = Add("content", view, Vector2.Zero, new Vector2(900, 0)).Rectangle!;
        content.AnchorMin = content.AnchorMax = content.Pivot = new Vector2(0.5f, 1);
        content.Object.Add<Column>().Spacing = 16;
        content.Object.Add<ContentFitter>();
        for (var i = 0; i < Rows; i++) AddRow(content.Object, i);

        var scroll = view.Add<CustomScrollRect>();
        scroll.Content = content;
        scroll.Horizontal = false;
        view.Add<SelfScrolling>();
    }

    private static void AddRow(SceneObject content, int number)
    {
        var row = Add($"row {number}", content, Vector2.Zero, new Vector2(860, 170));
        AddImage(row, "Art/Ui/Row");
        AddImage(Add("picture", row, new Vector2(-340, 0), new Vector2(120, 120)), "Art/Products/Milk");
        Add("title", row, new Vector2(-60, 35), new Vector2(400, 60)).Add<Text>().Value = $"Row {number}";
        Add("description", row, new Vector2(-60, -35), new Vector2(400, 50)).Add<Text>().Value = "Milk earns twice as much";
        var button = Add("button", row, new Vector2(290, 0), new Vector2(240, 100));
        AddImage(button, "Art/Ui/ButtonGreen");
        button.Add<Button>();
    }

    private static void AddImage(SceneObject target, string picture) =>
        target.Add<Image>().Sprite = Content.Load<Sprite>(picture);

    private static SceneObject Add(string name, SceneObject parent, Vector2 place, Vector2 size)
    {
        var added = new SceneObject(name, parent);
        added.Rectangle!.AnchoredPosition = place;
        added.Rectangle.SetSize(size);
        return added;
    }
}
