namespace Farmstead.Ui;

/// <summary>Gives a part of the interface another place in windows that have room beside the game's screen.</summary>
public sealed class PlaceByRoom : Component, IScreenComponent
{
    /// <summary>From the least room to the most: the last place that the window has room for counts.</summary>
    [Authored] private List<RoomyPlace> _places = [];

    private RoomyPlace _usual;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create() => _usual = new RoomyPlace(0, Rectangle.AnchoredPosition, Rectangle.Pivot);

    public void Show()
    {
        this.HearScreenSize(Refresh);
        Refresh();
    }

    private void Refresh()
    {
        var place = _usual;
        foreach (var other in _places)
            if (other.Room <= Screen.Beside) place = other;
        Rectangle.Pivot = place.Pivot;
        Rectangle.AnchoredPosition = place.Offset;
    }
}

/// <summary>A place for a window that shows so many units of scenery beside the game's screen.</summary>
[Authored]
public readonly record struct RoomyPlace(float Room, Vector2 Offset, Vector2 Pivot);
