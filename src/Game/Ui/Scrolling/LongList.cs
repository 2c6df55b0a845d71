namespace Farmstead.Ui;

/// <summary>
/// An ordinary list of a hundred rows that scrolls up and down by itself, for measuring what a frame of it costs. Each row has
/// a picture, two texts and a button.
/// </summary>
public sealed class LongList : Component
{
    private const int Rows = 100;
    private const float Speed = 2000;

    private CustomScrollRect _scroll = null!;
    private float _direction = 1;

    /// <summary>Puts the list onto a canvas, where it begins to scroll with the next frame.</summary>
    public static LongList Create(SceneObject canvas)
    {
        var view = Add("list", canvas, Vector2.Zero, new Vector2(900, 1200));
        view.Add<Clip>();
        var content = Add("content", view, Vector2.Zero, new Vector2(900, 0)).Rectangle!;
        content.AnchorMin = content.AnchorMax = content.Pivot = new Vector2(0.5f, 1);
        content.Object.Add<Column>().Spacing = 16;
        content.Object.Add<ContentFitter>();
        for (var i = 0; i < Rows; i++) AddRow(content.Object, i);

        var list = view.Add<LongList>();
        list._scroll = view.Add<CustomScrollRect>();
        list._scroll.Content = content;
        list._scroll.Horizontal = false;
        return list;
    }

    protected override void OnUpdate()
    {
        if (_scroll.VerticalNormalizedPosition is <= 0 or >= 1) _direction = _scroll.VerticalNormalizedPosition <= 0 ? -1 : 1;
        _scroll.Velocity = new Vector2(0, Speed * _direction);
    }

    private static void AddRow(SceneObject content, int number)
    {
        var row = Add($"row {number}", content, Vector2.Zero, new Vector2(860, 170));
        row.Add<Image>();
        Add("picture", row, new Vector2(-340, 0), new Vector2(120, 120)).Add<Image>();
        Add("title", row, new Vector2(-60, 35), new Vector2(400, 60)).Add<Text>().Value = $"Row {number}";
        Add("description", row, new Vector2(-60, -35), new Vector2(400, 50)).Add<Text>().Value = "Milk earns twice as much";
        var button = Add("button", row, new Vector2(290, 0), new Vector2(240, 100));
        button.Add<Image>();
        button.Add<Button>();
    }

    private static SceneObject Add(string name, SceneObject parent, Vector2 place, Vector2 size)
    {
        var added = new SceneObject(name, parent);
        added.Rectangle!.AnchoredPosition = place;
        added.Rectangle.SetSize(size);
        return added;
    }
}
