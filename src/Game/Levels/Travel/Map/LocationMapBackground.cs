using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>What the map of a location shows beneath its road. It has widgets of its own.</summary>
public sealed class LocationMapBackground : Component, ICanvasVisual, IPlacement
{
    /// <summary>Holds the pieces of the road.</summary>
    [Authored] private Rectangle _splinesRoot = null!;

    /// <summary>Lifts what moves in the picture above it.</summary>
    [Authored] private FloatingSortingComponent? _sortingComponent;

    [Authored] private ScreenComponentCaller _caller = new();

    public Rectangle SplinesRoot => _splinesRoot;

    public CanvasVisualAnalyticsData CanvasAnalyticsData => default;

    public Component CanvasBehaviour => this;

    public ScreenComponentCaller? ComponentCaller => _caller;

    public string Placement { get; set; } = "";

    /// <param name="canvas">The popup's.</param>
    public void Initialize(Canvas canvas)
    {
        _sortingComponent?.RootCanvas = canvas;
        Rectangle.AnchoredPosition = Vector2.Zero;
        _caller.Root ??= Object;
        _caller.Show(this);
    }

    public void Dispose() => _caller.Hide();
}
