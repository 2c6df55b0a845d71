namespace Farmstead.Engine;

/// <summary>What one finger or mouse button does: the same object from press to release.</summary>
public sealed class PointerRecord
{
    public required int Id { get; init; }

    public PointerButton Button { get; init; }

    public Vector2 Position { get; set; }

    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    public Vector2 ScrollDelta { get; set; }

    public int ClickCount { get; set; }

    /// <summary>Unscaled time of the last click.</summary>
    public double ClickTime { get; set; }

    /// <summary>False once a drag has begun.</summary>
    public bool MayClick { get; set; }

    public bool IsDragging { get; set; }

    public bool UsesDragThreshold { get; set; }

    /// <summary>What lies under the pointer now.</summary>
    public PointerHit Hit { get; set; }

    /// <summary>What lay under it when it was pressed.</summary>
    public PointerHit PressHit { get; set; }

    public SceneObject? Entered { get; set; }

    public SceneObject? Pressed { get; set; }

    /// <summary>What was touched, whoever then took the press.</summary>
    public SceneObject? RawPressed { get; set; }

    public SceneObject? LastPressed { get; set; }

    public SceneObject? Clicked { get; set; }

    public SceneObject? Dragged { get; set; }
}

/// <summary>An object under a point, and the raycaster that found it. The default value is "nothing".</summary>
public readonly record struct PointerHit(SceneObject? Object, Raycaster? Raycaster);

public interface IPointerEnter { void OnPointerEnter(PointerRecord pointer); }

public interface IPointerExit { void OnPointerExit(PointerRecord pointer); }

public interface IPointerDown { void OnPointerDown(PointerRecord pointer); }

/// <summary>Goes to whoever got the press, wherever the pointer is by then.</summary>
public interface IPointerUp { void OnPointerUp(PointerRecord pointer); }

public interface IPointerClick { void OnPointerClick(PointerRecord pointer); }

/// <summary>The press may become a drag.</summary>
public interface IDragPrepare { void OnDragPrepare(PointerRecord pointer); }

public interface IDragStart { void OnDragStart(PointerRecord pointer); }

public interface IDrag { void OnDrag(PointerRecord pointer); }

public interface IDragEnd { void OnDragEnd(PointerRecord pointer); }

public interface IDrop { void OnDrop(PointerRecord pointer); }

public interface IScroll { void OnScroll(PointerRecord pointer); }
