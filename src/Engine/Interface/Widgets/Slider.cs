namespace Farmstead.Engine;

/// <summary>
/// Picks a value from 0 to 1: the slider's object is the track, which a press or a drag anywhere moves the handle along.
/// </summary>
public sealed class Slider : Track, IDragPrepare, IDrag
{
    /// <summary>The part of a slider that reaches from the left end to the value.</summary>
    [Authored] private Rectangle? _fill;

    public void OnDragPrepare(PointerRecord pointer)
    {
        pointer.UsesDragThreshold = false;
        OnDrag(pointer);
    }

    public void OnDrag(PointerRecord pointer)
    {
        if (pointer.Button == PointerButton.Left && CanBePressed) Value = ShareOf(pointer, 0);
    }

    private protected override void Show()
    {
        Place(_handle, 0, Value, Value);
        Place(_fill, 0, 0, Value);
    }
}
