namespace Farmstead.Engine;

/// <summary>
/// Keeps a record for each finger and mouse button, finds what lies under them, and sends enter, exit and drags. What a press
/// or a release does is up to the derived class.
/// </summary>
public abstract class PointerInputModule : InputModule
{
    /// <summary>The units that one notch of the mouse wheel scrolls.</summary>
    private const float UnitsPerNotch = 120;

    private readonly Dictionary<int, PointerRecord> _records = [];

    /// <summary>What is known of each finger and mouse button.</summary>
    protected IEnumerable<PointerRecord> Records => _records.Values;

    /// <summary>Lets go of every pointer: what is pressed or dragged must not wait for a release that nobody reports.</summary>
    public override void DeactivateModule()
    {
        foreach (var record in _records.Values)
        {
            Cancel(record);
            MoveInto(record, null);
        }
        _records.Clear();
    }

    /// <summary>Ends a pointer's press or drag without a click.</summary>
    protected static void Cancel(PointerRecord pointer)
    {
        pointer.WasCancelled = true;
        ReleasePress(pointer);
        if (pointer.IsDragging)
            EventDispatch.Send(pointer.Dragged, pointer, static (IDragEnd handler, PointerRecord p) => handler.OnDragEnd(p));
        pointer.IsDragging = false;
        pointer.Dragged = null;
        pointer.MayClick = false;
    }

    /// <summary>The record of one of the three mouse buttons; made when it is first asked for.</summary>
    protected PointerRecord GetRecord(PointerButton button) => GetRecord(-1 - (int)button, button);

    /// <summary>The record of what one finger does on the touch screen, brought up to date with its latest touch.</summary>
    protected PointerRecord ReadTouch(in TouchPoint touch)
    {
        var record = GetRecord(touch.Finger, PointerButton.Left);
        if (touch.WentDown) record.Position = touch.Position;
        Update(record, touch.Position, default, PointerHits.Find(touch.Position));
        return record;
    }

    /// <summary>Brings the records of all mouse buttons up to date.</summary>
    protected void ReadMouse()
    {
        var hit = PointerHits.Find(Input.Position);
        var scroll = Input.Wheel * UnitsPerNotch;
        Update(GetRecord(PointerButton.Left), Input.Position, scroll, hit);
        Update(GetRecord(PointerButton.Right), Input.Position, scroll, hit);
        Update(GetRecord(PointerButton.Middle), Input.Position, scroll, hit);
    }

    protected void RemoveRecord(PointerRecord pointer) => _records.Remove(pointer.Id);

    /// <summary>Tells objects that the pointer has left or entered them since the last frame.</summary>
    protected void ProcessMove(PointerRecord pointer) => MoveInto(pointer, pointer.Hit.Object);

    /// <summary>
    /// Tells all objects that the pointer has left them, and <paramref name="target"/> and all objects above it that the
    /// pointer has come.
    /// </summary>
    protected void MoveInto(PointerRecord pointer, SceneObject? target)
    {
        if (pointer.Entered == target && (target is null || target.Exists())) return;
        pointer.Entered = target;
        for (var i = 0; i < pointer.Hovered.Count; i++)
        {
            var left = pointer.Hovered[i];
            if (target is not null && (left == target || target.IsBelow(left))) continue;
            pointer.Hovered.RemoveAt(i--);
            EventDispatch.Send(left, pointer, static (IPointerExit handler, PointerRecord p) => handler.OnPointerExit(p));
        }
        for (var entered = target; entered is not null; entered = entered.Parent)
        {
            if (pointer.Hovered.Contains(entered)) continue;
            pointer.Hovered.Add(entered);
            EventDispatch.Send(entered, pointer, static (IPointerEnter handler, PointerRecord p) => handler.OnPointerEnter(p));
        }
    }

    /// <summary>
    /// Starts the drag of a pressed pointer that has moved far enough, which ends its click, and goes on with it.
    /// </summary>
    protected void ProcessDrag(PointerRecord pointer)
    {
        if (pointer.Delta == default || !pointer.Dragged.Exists()) return;
        if (!pointer.IsDragging)
        {
            var moved = Vector2.Distance(pointer.PressPosition, pointer.Position);
            if (pointer.UsesDragThreshold && moved < EventSystem.DragThreshold) return;
            EventDispatch.Send(pointer.Dragged, pointer, static (IDragStart handler, PointerRecord p) => handler.OnDragStart(p));
            pointer.IsDragging = true;
            pointer.MayClick = false;
            if (pointer.Pressed != pointer.Dragged) ReleasePress(pointer);
        }
        EventDispatch.Send(pointer.Dragged, pointer, static (IDrag handler, PointerRecord p) => handler.OnDrag(p));
    }

    private static void ReleasePress(PointerRecord pointer)
    {
        EventDispatch.Send(pointer.Pressed, pointer, static (IPointerUp handler, PointerRecord p) => handler.OnPointerUp(p));
        pointer.Pressed = null;
        pointer.RawPressed = null;
    }

    private static void Update(PointerRecord record, Vector2 position, Vector2 scroll, PointerHit hit)
    {
        record.Delta = position - record.Position;
        record.Position = position;
        record.ScrollDelta = scroll;
        record.Hit = hit;
    }

    private PointerRecord GetRecord(int id, PointerButton button)
    {
        if (_records.TryGetValue(id, out var known)) return known;
        var record = new PointerRecord { Id = id, Button = button };
        _records.Add(id, record);
        return record;
    }
}
