namespace Farmstead.Engine;

/// <summary>Picks a value from 0 to 1: its object is the track, which a press or a drag anywhere moves the handle along.</summary>
public sealed class Slider : Pressable, IDragPrepare, IDrag
{
    [Authored] private float _value;
    [Authored] private Rectangle? _handle;
    [Authored] private Rectangle? _fill;

    public event Action<float>? Changed;

    /// <summary>0 to 1. A new value is reported at once, also when code sets it.</summary>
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

    private protected override Rectangle? Answering => _handle;

    public void OnDragPrepare(PointerRecord pointer)
    {
        pointer.UsesDragThreshold = false;
        OnDrag(pointer);
    }

    public void OnDrag(PointerRecord pointer)
    {
        if (pointer.Button == PointerButton.Left && CanBePressed) Value = Track.ShareOf(this, 0, pointer);
    }

    protected internal override void OnCreated()
    {
        Show();
        base.OnCreated();
    }

    private void Show()
    {
        if (_handle is not null) Track.Place(_handle, 0, _value, _value);
        if (_fill is not null) Track.Place(_fill, 0, 0, _value);
    }
}
