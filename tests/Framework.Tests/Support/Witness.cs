/*
 * Turns pointer and drag events into lines of text, the object's name followed by what happened,
 * so that a test can compare a whole course of events with a list. Trace can be replaced, so
 * several witnesses can write into one list and show the order between objects.
 */
namespace Farmstead.Tests;

/// <summary>Writes down every pointer event that its object gets.</summary>
internal class Witness : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick
{
    public List<string> Trace { get; set; } = [];

    public Action? OnDown { get; set; }

    public void OnPointerEnter(PointerRecord pointer) => Write("enter");

    public void OnPointerExit(PointerRecord pointer) => Write("exit");

    public void OnPointerDown(PointerRecord pointer)
    {
        // Written before OnDown runs, so that whatever the callback sets off stands after "down"
        // in the trace.
        Write("down");
        OnDown?.Invoke();
    }

    public void OnPointerUp(PointerRecord pointer) => Write("up");

    public void OnPointerClick(PointerRecord pointer) => Write($"click {pointer.ClickCount}");

    protected void Write(string happened) => Trace.Add($"{Name} {happened}");
}

/// <summary>As <see cref="Witness"/>, for something that is dragged.</summary>
internal sealed class DragWitness : Component, IDragStart, IDrag, IDragEnd, IDrop, IScroll
{
    public List<string> Trace { get; set; } = [];

    public void OnDragStart(PointerRecord pointer) => Trace.Add($"{Name} start");

    /// <summary>
    /// Only the vertical movement is kept: a Delta of (3, 5) is written as "drag 5".
    /// </summary>
    public void OnDrag(PointerRecord pointer) => Trace.Add($"{Name} drag {pointer.Delta.Y}");

    public void OnDragEnd(PointerRecord pointer) => Trace.Add($"{Name} end");

    public void OnDrop(PointerRecord pointer) => Trace.Add($"{Name} drop");

    public void OnScroll(PointerRecord pointer) => Trace.Add($"{Name} scroll {pointer.ScrollDelta.Y}");
}
