namespace Farmstead.Engine;

/// <summary>
/// Shows the part of the interface below its object. The topmost canvas covers the virtual screen; one below it is a part that
/// can be switched off or lifted above the others.
/// </summary>
[NeedsRectangle]
public sealed class Canvas : SortingScope
{
    [Authored] private bool? _overridesSorting;

    /// <summary>
    /// Whether the canvas stands in the level, moves with it and is seen through its camera: labels, bubbles, bars above the
    /// stalls.
    /// </summary>
    [Authored] public bool InLevel { get; private set; }

    /// <summary>
    /// Whether a canvas below another one is sorted by its own layer and order. Left out, it is as soon as the layer or the
    /// order is not 0.
    /// </summary>
    public bool OverridesSorting
    {
        get => _overridesSorting ?? (SortingLayer != 0 || SortingOrder != 0);
        set => Change(ref _overridesSorting, value);
    }

    /// <summary>The topmost canvas around this one, or this one itself.</summary>
    public Canvas Root => Object.GetAbove<Canvas>(includeSelf: false)?.Root ?? this;

    /// <summary>Makes an object with a canvas and a rectangle.</summary>
    public static Canvas Create(string name, SceneObject? parent = null, bool inLevel = false)
    {
        var created = new SceneObject(name, parent is null ? EngineHost.Current.Scenes.Active : parent.Scene, onCanvas: true);
        if (parent is null) created.Scene?.AddRoot(created);
        else parent.AttachChild(created);
        created.Transform.ParentChanged();
        var canvas = new Canvas { InLevel = inLevel };
        created.Attach(canvas);
        Lifecycle.ActivityChanged(created);
        parent?.TellChildrenChanged();
        return canvas;
    }

    protected internal override void OnCreated() => FitToScreen();

    // The screen may have changed its size while this canvas was off.
    protected internal override void OnEnabled() => FitToScreen();

    /// <summary>Lets a topmost canvas of the interface cover the whole virtual screen.</summary>
    internal void FitToScreen()
    {
        if (Transform.Parent is Rectangle) return;
        if (InLevel)
        {
            Rectangle.UnitSize = 1 / ScreenMetrics.UnitsPerLevelUnit;
            return;
        }
        var size = Screen.Size;
        Rectangle.SetSize(size);
        Rectangle.Position = new Vector3(size * Rectangle.Pivot, Rectangle.Position.Z);
    }
}
