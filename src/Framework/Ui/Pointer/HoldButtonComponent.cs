namespace Farmstead.Ui;

/// <summary>Clicks a button again and again while it is held.</summary>
public sealed class HoldButtonComponent : UiPointerComponentBase
{
    /// <summary>
    /// Seconds by which two times may differ and still count as equal: frame times add up with tiny errors, which must not cost
    /// a whole frame.
    /// </summary>
    private const float Tolerance = 1e-5f;

    /// <summary>The button that is held; left out, the one on this same object.</summary>
    [Authored] private Button? _button;

    /// <summary>Seconds for which a button is held until its first click.</summary>
    [Authored] private float _timeToClick = 0.5f;

    /// <summary>Seconds until a held button clicks again, by the number of its clicks so far.</summary>
    [Authored] private Curve _holdCooldownCurve = new(new CurveKey(0, 0.1f));

    private bool _pointerDown;
    private float _holdTime;
    private float _holdCoolDownTime;
    private int _clickCount;

    /// <summary>Whether the button has clicked by itself since the player began to hold it.</summary>
    public bool HasClicked { get; private set; }

    public override void Hide()
    {
        base.Hide();
        Release();
    }

    /// <summary>Keeps a held button from clicking by itself until the next press.</summary>
    public void Release() => (_pointerDown, _clickCount) = (false, 0);

    /// <summary>Lets a held button click again only after some seconds, and slowly at first.</summary>
    public void Rest(float seconds) => (_holdCoolDownTime, _clickCount) = (_holdTime + seconds, 0);

    /// <summary>The finger may be lifted from the held button while that is switched off and does not hear of it.</summary>
    protected override void OnDisabled() => Release();

    protected override void OnPointerDown(PointerRecord pointer) =>
        (_pointerDown, HasClicked, _holdTime, _holdCoolDownTime) = (true, false, 0, _timeToClick);

    protected override void OnPointerUp() => Release();

    protected override void OnLateUpdate()
    {
        if (!_pointerDown) return;
        _holdTime += Clock.Delta;
        if (_holdTime < _holdCoolDownTime - Tolerance) return;
        // The pause is set before the click, which may ask for a rest.
        _holdCoolDownTime = _holdTime + _holdCooldownCurve.Evaluate(_clickCount++);
        (_button ??= Get<Button>())?.Click();
        HasClicked = true;
    }
}
