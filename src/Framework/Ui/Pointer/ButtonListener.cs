namespace Farmstead.Ui;

/// <summary>Lets others hear when the widget is pressed, released and clicked.</summary>
public class ButtonListener : Component, IPointerDown, IPointerUp, IPointerClick
{
    /// <summary>The picture or text that is pressed; left out, the one on this same object.</summary>
    [Authored] private Graphic? _graphic;

    private bool _shouldInit = true;

    public event Action<PointerRecord>? EventPointerDown;

    /// <summary>
    /// Raised when the button is released, and also when the game loses the focus: nothing stays pressed in the background.
    /// </summary>
    public event Action? EventPointerUp;

    public event Action? EventPointerClick;

    /// <summary>How much smaller than its picture the area of a button was made that can be touched.</summary>
    public Insets StartRaycastPaddings { get; private set; }

    /// <summary>How much smaller than the picture the area is that can be touched, both sides together.</summary>
    public Vector2 StartSizeOffset { get; private set; }

    public Graphic? GetGraphics()
    {
        if (!_shouldInit) return _graphic;
        _shouldInit = false;
        _graphic ??= Get<Graphic>();
        if (_graphic is null)
        {
            Log.Error($"NO graphics on button listener! REMOVE IT! {Name}");
            return null;
        }
        var insets = StartRaycastPaddings = _graphic.HitInsets;
        StartSizeOffset = new Vector2(insets.Left + insets.Right, insets.Bottom + insets.Top);
        return _graphic;
    }

    public virtual void OnPointerDown(PointerRecord pointer) => EventPointerDown?.Invoke(pointer);

    public virtual void OnPointerUp(PointerRecord pointer) => EventPointerUp?.Invoke();

    public virtual void OnPointerClick(PointerRecord pointer) => EventPointerClick?.Invoke();

    protected override void OnCreated() => GetGraphics();

    protected override void OnEnabled() => Application.FocusChanged += OnFocusChanged;

    protected override void OnDisabled() => Application.FocusChanged -= OnFocusChanged;

    private void OnFocusChanged(bool hasFocus)
    {
        if (!hasFocus) EventPointerUp?.Invoke();
    }
}
