namespace Farmstead.Engine;

/// <summary>What one finger or mouse button does: the same record from press to release.</summary>
public sealed class PointerRecord
{
    /// <summary>A finger's number, or a negative one for a mouse button.</summary>
    public required int Id { get; init; }

    public PointerButton Button { get; init; }

    public bool IsTouch => Id >= 0;

    public Vector2 Position { get; set; }

    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    /// <summary>How far the mouse wheel scrolls, in units; up and right are positive.</summary>
    public Vector2 ScrollDelta { get; set; }

    public int ClickCount { get; set; }

    /// <summary>The time of the pointer's last click, whatever the game's speed.</summary>
    public double ClickTime { get; set; }

    /// <summary>Whether the press may still be a click, which ends once a drag has begun.</summary>
    public bool MayClick { get; set; }

    /// <summary>Whether the last press ended without a release, as when the system took the touch for something else.</summary>
    public bool WasCancelled { get; set; }

    public bool IsDragging { get; set; }

    public bool UsesDragThreshold { get; set; }

    /// <summary>The graphic that lies under the pointer now.</summary>
    public PointerHit Hit { get; set; }

    /// <summary>The graphic that lay under the pointer when it was pressed.</summary>
    public PointerHit PressHit { get; set; }

    public SceneObject? Entered { get; set; }

    /// <summary>The object that took the pointer's press.</summary>
    public SceneObject? Pressed
    {
        get;
        set
        {
            if (field == value) return;
            LastPressed = field;
            field = value;
        }
    }

    /// <summary>The object that the pointer touched, whichever object then took the press.</summary>
    public SceneObject? RawPressed { get; set; }

    /// <summary>
    /// The object that took the press before the present one; after the release, the object that took the present press.
    /// </summary>
    public SceneObject? LastPressed { get; private set; }

    public SceneObject? Clicked { get; set; }

    public SceneObject? Dragged { get; set; }

    /// <summary>Every object that was told of the pointer's entering and not yet of its leaving.</summary>
    internal List<SceneObject> Hovered { get; } = [];

    /// <summary>
    /// Where the pointer is within a rectangle of the interface, as the camera sees it that shows the pressed object.
    /// </summary>
    public Vector2 PointIn(Rectangle rectangle) =>
        rectangle.PointFromScreen(Position, (PressHit.Raycaster ?? Hit.Raycaster)?.Camera);
}

/// <summary>An object under a point, and the raycaster that found it. The default value is "nothing".</summary>
public readonly record struct PointerHit(SceneObject? Object, Raycaster? Raycaster);
