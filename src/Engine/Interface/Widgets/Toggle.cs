namespace Farmstead.Engine;

/// <summary>A switch that a click turns over. It shows one object while on, and another one while off.</summary>
public sealed class Toggle : Pressable, IPointerClick
{
    [Authored] private bool _isOn;
    [Authored] private SceneObject? _shownWhenOn;
    [Authored] private SceneObject? _shownWhenOff;

    /// <summary>Raised only when a switch on the screen is really turned over, by the player or by code.</summary>
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value) return;
            _isOn = value;
            Show();
            Listeners.Tell(Changed, value, this);
        }
    }

    public void OnPointerClick(PointerRecord pointer)
    {
        if (pointer.Button == PointerButton.Left && CanBePressed) IsOn = !IsOn;
    }

    protected internal override void OnCreated()
    {
        Show();
        base.OnCreated();
    }

    private void Show()
    {
        if (_shownWhenOn is not null) _shownWhenOn.Active = _isOn;
        if (_shownWhenOff is not null) _shownWhenOff.Active = !_isOn;
    }
}
