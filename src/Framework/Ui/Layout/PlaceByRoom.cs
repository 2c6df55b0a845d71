using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Moves something out of the way, to another place for windows that show more than the screen.</summary>
public sealed class PlaceByRoom : Component, IScreenComponent
{
    /// <summary>
    /// The places for the thing that moves out of the way, from the least room to the most: the last one that the window has
    /// room for counts.
    /// </summary>
    [Authored] private List<RoomyPlace> _places = [];

    private RoomyPlace _usual;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create() => _usual = new RoomyPlace(0, Rectangle.AnchoredPosition, Rectangle.Pivot);

    public void Show()
    {
        var screens = ScreensManager.Instance;
        screens.OnScreenRefresh += Refresh;
        this.AtEnd(() => screens.OnScreenRefresh -= Refresh);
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

/// <summary>The place of a thing when the window shows so many units beside the screen.</summary>
[Authored]
public readonly record struct RoomyPlace(float Room, Vector2 Offset, Vector2 Pivot);
