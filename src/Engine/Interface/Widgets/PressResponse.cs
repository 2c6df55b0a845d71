namespace Farmstead.Engine;

/// <summary>
/// Shows that something can be pressed: it grows a little under the resting mouse, shrinks at once when pressed, and springs
/// back. Buttons and other widgets bring their own.
/// </summary>
public sealed class PressResponse : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    /// <summary>How much larger something that can be pressed is under the resting mouse.</summary>
    public const float Resting = 1.03f;

    private const float Pressed = 0.94f;
    private const float Seconds = 0.18f;

    [Authored] private Rectangle? _target;
    private Tween? _tween;
    private bool _isOver;
    private bool _isPressed;

    /// <summary>The rectangle that grows and shrinks to answer the pointer; left out, the object's own.</summary>
    public Rectangle Target
    {
        get => _target ??= Rectangle;
        set => _target = value;
    }

    private float Rest => _isOver && CanRespond ? Resting : 1;

    /// <summary>
    /// A dark cover over the whole screen may close a window when pressed, but does not look like a button and must not shrink.
    /// </summary>
    private bool CanRespond => Target.Size.X < Screen.Size.X && Object.Get<Pressable>() is not { CanBePressed: false };

    /// <summary>Lets something grow or shrink as buttons do, whatever else changes its scale meanwhile.</summary>
    public static Tween Swell(Transform target, float emphasis) =>
        Tween.To(() => target.Emphasis, value => target.Emphasis = value, emphasis, Seconds)
            .WithEase(Ease.OutBack).InRealTime().WithTag(target);

    public void OnPointerEnter(PointerRecord pointer)
    {
        _isOver = !pointer.IsTouch;
        if (!_isPressed) GoTo(Rest);
    }

    public void OnPointerExit(PointerRecord pointer)
    {
        _isOver = false;
        if (!_isPressed) GoTo(1);
    }

    public void OnPointerDown(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left || _isPressed || !CanRespond) return;
        _isPressed = true;
        Application.FocusChanged += OnFocusChanged;
        _tween?.Kill();
        Target.Emphasis = Pressed;
    }

    public void OnPointerUp(PointerRecord pointer) => Release();

    protected internal override void OnDisabled()
    {
        Release();
        _isOver = false;
        _tween?.Kill();
        Target.Emphasis = 1;
    }

    // A button never hears of the release of a pointer that went to another window.
    private void OnFocusChanged(bool hasFocus) => Release();

    private void Release()
    {
        if (!_isPressed) return;
        _isPressed = false;
        Application.FocusChanged -= OnFocusChanged;
        GoTo(Rest);
    }

    private void GoTo(float emphasis)
    {
        _tween?.Kill();
        if (Target.Emphasis == emphasis) return;
        _tween = Swell(Target, emphasis).WithTag(this);
    }
}
