using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>Changes something on the screen while the player touches it, and changes it back some time later.</summary>
public abstract class InputFollower : Component, IScreenComponent
{
    [Authored(Own = true)] private CommonInputReader _inputReader = null!;

    /// <summary>Whether the thing that follows the pointer is on before the first touch.</summary>
    [Authored] private bool _shouldShowOnDefault;

    private Routine? _timer;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>Seconds of game time from the end of the touch until the change back; with 0 there is none.</summary>
    protected abstract float Delay { get; }

    public virtual void Show()
    {
        _inputReader.OnPointerDownEvent += OnPointerDown;
        _inputReader.OnPointerUpEvent += OnPointerUp;
        _inputReader.Initialize();
        if (!_inputReader.IsPressed) ShowDefault(_shouldShowOnDefault);
    }

    public virtual void Hide()
    {
        _inputReader.OnPointerDownEvent -= OnPointerDown;
        _inputReader.OnPointerUpEvent -= OnPointerUp;
        _inputReader.Dispose();
        _timer?.Stop();
    }

    protected abstract void ShowDefault(bool isActive);

    protected abstract void ShowTouched();

    protected abstract void ShowLeft();

    private void OnPointerDown(Vector2 position)
    {
        _timer?.Stop();
        ShowTouched();
    }

    private void OnPointerUp()
    {
        _timer?.Stop();
        if (Delay > 0) _timer = DelayManager.Instance.ExecuteInTime(Delay, ShowLeft);
    }
}

/// <summary>Takes an element away while the player touches the screen.</summary>
public sealed class SwitchableByInputUiElement : InputFollower
{
    [Authored(Own = true)] private SwitchableUiElementBase _switcher = null!;

    /// <summary>Seconds of game time until the element returns; with 0 it stays away.</summary>
    [Authored] private float _delayToShow;

    protected override float Delay => _delayToShow;

    public void SwitchActivity(bool isActive) => _switcher.SwitchActivity(isActive);

    protected override void ShowDefault(bool isActive) => SwitchActivity(isActive);

    protected override void ShowTouched() => SwitchActivity(false);

    protected override void ShowLeft() => SwitchActivity(true);
}

/// <summary>Changes a part of the interface in one of several ways.</summary>
public sealed class ComplexSwitchableByInputUiElement : InputFollower
{
    /// <summary>Seconds of game time until the element changes back; with 0 it never does.</summary>
    [Authored] private float _delayToChange;

    /// <summary>Off while the player touches the screen, and on otherwise.</summary>
    [Authored] private bool _inverse;

    [Authored] private ComplexSwitchableByInputImpl _impl = null!;

    protected override float Delay => _delayToChange;

    public override void Show()
    {
        _impl.Show();
        base.Show();
    }

    public override void Hide()
    {
        base.Hide();
        _impl.StopAll();
        _impl.Hide();
    }

    public void SwitchActivity(bool isActive, bool isAnimate) => _impl.SwitchActivity(isActive, isAnimate);

    protected override void ShowDefault(bool isActive) => SwitchActivity(isActive, isAnimate: false);

    protected override void ShowTouched() => SwitchActivity(!_inverse, isAnimate: true);

    protected override void ShowLeft() => SwitchActivity(_inverse, isAnimate: true);
}

/// <summary>How something is switched while the player touches the screen.</summary>
public abstract class ComplexSwitchableByInputImpl
{
    public void SwitchActivity(bool isActive, bool isAnimate)
    {
        StopAll();
        Refresh(isActive, isAnimate);
    }

    public virtual void Show() { }

    public virtual void Hide() { }

    /// <summary>Leaves the change as far as it has come.</summary>
    public virtual void StopAll() { }

    protected abstract void Refresh(bool isActive, bool isAnimate);
}

/// <summary>Colours a picture.</summary>
public sealed class ImageColorComplexSwitchableByInputImpl : ComplexSwitchableByInputImpl
{
    [Authored] private float _showDuration;
    [Authored] private float _hideDuration;
    [Authored] private Image _image = null!;
    [Authored] private Color _activeColor = Color.White;
    [Authored] private Color _disabledColor = Color.White;

    private Tween? _tween;

    public override void StopAll() => _tween?.Kill();

    protected override void Refresh(bool isActive, bool isAnimate)
    {
        var color = isActive ? _activeColor : _disabledColor;
        if (isAnimate) _tween = _image.ColorTo(color, isActive ? _showDuration : _hideDuration);
        else _image.Color = color;
    }
}

/// <summary>Switches a part that has a look for on and one for off.</summary>
public sealed class SwitcherComplexSwitchableByInputImpl : ComplexSwitchableByInputImpl
{
    [Authored] private SwitchableUiElementBase _switchable = null!;

    protected override void Refresh(bool isActive, bool isAnimate) => _switchable.SwitchActivity(isActive);
}
