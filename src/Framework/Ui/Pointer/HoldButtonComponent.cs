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

    /// <summary>The finger that holds the button; none while nobody does.</summary>
    private PointerRecord? _holder;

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
    public void Release() => (_holder, _clickCount) = (null, 0);

    /// <summary>The finger may be lifted from the held button while that is switched off and does not hear of it.</summary>
    protected override void OnDisabled() => Release();

    protected override void OnPointerDown(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left) return;
        (_holder, HasClicked, _holdTime, _holdCoolDownTime) = (pointer, false, 0, _timeToClick);
    }

    protected override void OnPointerUp() => Release();

    protected override void OnLateUpdate()
    {
        if (_holder is null) return;
        _holdTime += Clock.Delta;
        if (_holdTime < _holdCoolDownTime - Tolerance) return;
        // Lifting the finger is no further click.
        _holder.MayClick = false;
        _holdCoolDownTime = _holdTime + _holdCooldownCurve.Evaluate(_clickCount++);
        (_button ??= Get<Button>())?.Click();
        HasClicked = true;
    }
}
