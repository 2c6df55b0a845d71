/*
 * Turns the start and the end of a press into events for scene objects. Press sends the down event
 * through SendDown, repeats that for whatever a handler puts in OverridePressResult, and then
 * stores in the pointer's record who is to get the up, click and drag events. Release needs that
 * same record: it sends the closing events to the stored objects, clears them, and tells the
 * release listeners last.
 */
namespace Farmstead.Ui;

// What a press and a release do, the same for fingers and mouse buttons.
public sealed partial class CustomStandaloneInputModule
{
    /// <summary>Real seconds between two clicks that belong together.</summary>
    private const float DoubleClickTime = 0.3f;

    private void Press(PointerRecord pointer)
    {
        var pressed = SendDown(pointer);
        // Cleared before the next SendDown, so the loop goes on only if a handler sets it anew.
        // Only the last result is kept: an object that passed the press on has had its down event,
        // but is not stored for the up event.
        while (OverridePressResult.Object.Exists())
        {
            pointer.Hit = OverridePressResult;
            OverridePressResult = default;
            pressed = SendDown(pointer);
        }

        var touched = pointer.Hit.Object;
        var clicked = EventDispatch.FindHandler<IPointerClick>(touched);
        pressed ??= clicked;
        var now = Clock.UnscaledTime;
        // Presses on one object at 10.0 and 10.2 seconds count 1 and 2; another at 10.6 starts
        // again at 1, since 0.4 is not below 0.3.
        var isRepeated = pressed == pointer.LastPressed && now - pointer.ClickTime < DoubleClickTime;
        pointer.ClickCount = isRepeated ? pointer.ClickCount + 1 : 1;
        pointer.ClickTime = now;
        pointer.Pressed = pressed;
        pointer.RawPressed = touched;
        pointer.Clicked = clicked;
        pointer.Dragged = EventDispatch.FindHandler<IDrag>(touched);
        EventDispatch.Send(pointer.Dragged, pointer, static (IDragPrepare handler, PointerRecord p) => handler.OnDragPrepare(p));
        _inputPointerEvent = pointer;
    }

    /// <summary>Begins the press on what lies under the pointer, and gives the object that took it.</summary>
    private SceneObject? SendDown(PointerRecord pointer)
    {
        var touched = pointer.Hit.Object;
        pointer.MayClick = true;
        pointer.Delta = default;
        pointer.IsDragging = false;
        pointer.UsesDragThreshold = true;
        pointer.PressPosition = pointer.Position;
        pointer.PressHit = pointer.Hit;
        if (EventDispatch.FindHandler<ISelect>(touched) != EventSystem.Selected) EventSystem.Select(null);
        if (pointer.IsTouch) MoveInto(pointer, touched);
        // ClickTime is still that of the previous press, so down handlers see the count before
        // this press, or 0 after a longer pause.
        if (Clock.UnscaledTime - pointer.ClickTime > DoubleClickTime) pointer.ClickCount = 0;
        return EventDispatch.SendUp(touched, pointer, static (IPointerDown handler, PointerRecord p) => handler.OnPointerDown(p));
    }

    private void Release(PointerRecord pointer)
    {
        // A flick that began and ended within a slow frame is a drag, not a click on what it ended on.
        ProcessDrag(pointer);
        var under = pointer.Hit.Object;
        EventDispatch.Send(pointer.Pressed, pointer, static (IPointerUp handler, PointerRecord p) => handler.OnPointerUp(p));
        if (pointer.MayClick && pointer.Clicked.Exists() && EventDispatch.FindHandler<IPointerClick>(under) == pointer.Clicked)
            EventDispatch.Send(pointer.Clicked, pointer, static (IPointerClick handler, PointerRecord p) => handler.OnPointerClick(p));
        if (pointer.IsDragging) EventDispatch.SendUp(under, pointer, static (IDrop handler, PointerRecord p) => handler.OnDrop(p));

        // Cleared only after up, click and drop, whose handlers can still read them; IsDragging
        // and Dragged stay until the drag's end is sent.
        pointer.MayClick = false;
        pointer.Pressed = null;
        pointer.RawPressed = null;
        pointer.Clicked = null;
        if (pointer.IsDragging) EventDispatch.Send(pointer.Dragged, pointer, static (IDragEnd handler, PointerRecord p) => handler.OnDragEnd(p));
        pointer.IsDragging = false;
        pointer.Dragged = null;

        if (pointer.IsTouch) MoveInto(pointer, null);
        else if (pointer.Entered != under)
        {
            MoveInto(pointer, null);
            MoveInto(pointer, under);
        }
        _inputPointerEvent = pointer;
        State.Value.ReleaseListeners?.Invoke();
    }
}
