using System.Collections;
using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Buttons that fold out of one: the ground behind them unrolls, then they grow one after the other.</summary>
public sealed class AnimatedSettingsComponent : Component, IScreenComponent
{
    /// <summary>Holds the buttons that unfold.</summary>
    [Authored] private SceneObject _buttonsRoot = null!;

    /// <summary>The buttons that fold the settings out and in.</summary>
    [Authored] private List<SwitchableUiImage> _settingsButtons = [];

    /// <summary>Buttons that grow one after the other.</summary>
    [Authored] private List<SwitchableUiImage> _animatedShowButtons = [];

    /// <summary>The image that unrolls the ground behind the unfolded buttons, by how far it is filled.</summary>
    [Authored] private Image _backgroundMask = null!;

    [Authored] private Image _background = null!;

    /// <summary>Seconds in which each button grows, and the ground behind them unrolls.</summary>
    [Authored] private float _scalingDuration;

    [Authored] private float _delayBetweenShowButtons;

    /// <summary>Whether the settings are folded out from the beginning.</summary>
    [Authored] private bool _isDefaultOpen;

    [Authored] private Curve _openCurve = new();

    private bool _isOpen;
    private Routine? _opening;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public bool IsOpen
    {
        get => _isOpen;
        set
        {
            _isOpen = value;
            Apply(isAnimated: true);
        }
    }

    public void Create()
    {
        _isOpen = _isDefaultOpen;
        Apply(isAnimated: false);
    }

    public void Show()
    {
        foreach (var button in _settingsButtons) button.Initialize(() => IsOpen = !IsOpen, () => _isOpen);
        // A panel that is closed already has nothing to fold in.
        Apply(isAnimated: _isOpen);
    }

    public void Hide()
    {
        if (_isOpen) IsOpen = false;
    }

    private void Apply(bool isAnimated)
    {
        _opening?.Stop();
        EngineHost.Current.Tweens.Kill(this);
        _background.IsPointerTarget = _backgroundMask.IsPointerTarget = _isOpen;
        if (isAnimated && IsRunning)
        {
            _opening = StartRoutine(Animate());
            return;
        }
        _buttonsRoot.Active = _isOpen;
        _backgroundMask.Amount = _isOpen ? 1 : 0;
        foreach (var button in _animatedShowButtons) button.Transform.LocalScale = new Vector3(_isOpen ? 1 : 0);
    }

    private IEnumerator Animate()
    {
        var target = _isOpen ? 1 : 0;
        _buttonsRoot.Active = true;
        foreach (var button in _animatedShowButtons) button.Transform.LocalScale = new Vector3(1 - target);
        _backgroundMask.FillTo(target, _scalingDuration).WithEase(_openCurve).WithTag(this);
        foreach (var button in _animatedShowButtons)
        {
            button.Transform.ScaleTo(target, _scalingDuration).WithEase(_openCurve).WithTag(this);
            if (_isOpen && !MathUtils.IsEquals(_delayBetweenShowButtons, 0)) yield return Wait.Seconds(_delayBetweenShowButtons);
        }
        if (_isOpen) yield break;
        yield return Wait.Seconds(_scalingDuration);
        _buttonsRoot.Active = false;
    }
}
