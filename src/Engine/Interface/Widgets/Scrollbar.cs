namespace Farmstead.Engine;

/// <summary>
/// Shows which part of something long is seen, and moves it: the object of the scrollbar is the track, the handle the part.
/// </summary>
public sealed class Scrollbar : Track, IDragPrepare, IDrag
{
    [Authored] private bool _vertical = true;
    [Authored] private float _size = 0.2f;

    /// <summary>The place where the scrollbar's handle was taken, as a share of the track.</summary>
    private float _grip;

    /// <summary>The length of the scrollbar's handle as a share of the track.</summary>
    public float Size
    {
        get => _size;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (value == _size) return;
            _size = value;
            Show();
        }
    }

    private int Axis => _vertical ? 1 : 0;

    private float Start => Value * (1 - _size);

    public void OnDragPrepare(PointerRecord pointer)
    {
        pointer.UsesDragThreshold = false;
        _grip = ShareOf(pointer, Axis) - Start;
        // A press on the scrollbar's track beside the handle brings the handle's middle there.
        if (_grip < 0 || _grip > _size) _grip = _size / 2;
        OnDrag(pointer);
    }

    public void OnDrag(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left || !CanBePressed || _size >= 1) return;
        Value = (ShareOf(pointer, Axis) - _grip) / (1 - _size);
    }

    private protected override void Show() => Place(_handle, Axis, Start, Start + _size);
}
