using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>The picture that the map of a location shows beneath its road. It has widgets of its own.</summary>
public sealed class LocationMapBackground : Component, ICanvasVisual, IPlacement
{
    /// <summary>The rectangle that holds the pieces of the map's road.</summary>
    [Authored] public Rectangle SplinesRoot { get; private set; } = null!;

    /// <summary>Draws the moving things on the map's picture above the picture.</summary>
    [Authored] private FloatingSortingComponent? _sortingComponent;

    [Authored] private ScreenComponentCaller _caller = new();

    public CanvasVisualAnalyticsData CanvasAnalyticsData => default;

    public Component CanvasBehaviour => this;

    public ScreenComponentCaller? ComponentCaller => _caller;

    public string Placement { get; set; } = "";

    /// <param name="canvas">The canvas of the popup that shows the map.</param>
    public void Initialize(Canvas canvas)
    {
        _sortingComponent?.RootCanvas = canvas;
        Rectangle.AnchoredPosition = Vector2.Zero;
        _caller.Root ??= Object;
        _caller.Show(this);
    }

    public void Dispose() => _caller.Hide();
}
