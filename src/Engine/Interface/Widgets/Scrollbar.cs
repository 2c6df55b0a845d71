namespace Farmstead.Engine;

/// <summary>Shows which part of something long is seen, and moves it: its object is the track, the handle the part.</summary>
public sealed class Scrollbar : Pressable, IDragPrepare, IDrag
{
    [Authored] private bool _vertical = true;
    [Authored] private float _value;
    [Authored] private float _size = 0.2f;
    [Authored] private Rectangle? _handle;

    /// <summary>Where on the handle it was taken, as a share of the track.</summary>
    private float _grip;

    public event Action<float>? Changed;

    /// <summary>0 at the left or lower end, 1 at the other one.</summary>
    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (value == _value) return;
            _value = value;
            Show();
            Listeners.Tell(Changed, listener => listener(value), this);
        }
    }

    /// <summary>The length of the handle as a share of the track.</summary>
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

    private float Start => _value * (1 - _size);

    private protected override Rectangle? Answering => _handle;

    public void OnDragPrepare(PointerRecord pointer)
    {
        pointer.UsesDragThreshold = false;
        _grip = Track.ShareOf(this, Axis, pointer) - Start;
        // Beside the handle the track was pressed: the handle's middle comes there.
        if (_grip < 0 || _grip > _size) _grip = _size / 2;
        OnDrag(pointer);
    }

    public void OnDrag(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left || !CanBePressed || _size >= 1) return;
        Value = (Track.ShareOf(this, Axis, pointer) - _grip) / (1 - _size);
    }

    protected internal override void OnCreated()
    {
        Show();
        base.OnCreated();
    }

    private void Show()
    {
        if (_handle is not null) Track.Place(_handle, Axis, Start, Start + _size);
    }
}
