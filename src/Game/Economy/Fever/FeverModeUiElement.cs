using System.Globalization;
using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>What a request to show a screen tells about the fever mode, if the screen has one.</summary>
public interface IFeverModeScreenInfo
{
    FeverModeInfo FeverModeInfo { get; }
}

/// <summary>Shows how full the fever of its screen is, lets the player begin it, and shows how long it lasts.</summary>
public sealed class FeverModeUiElement : Component, IScreenComponent
{
    [Authored] private Image _progressImage = null!;

    /// <summary>On while the fever lasts.</summary>
    [Authored] private SwitchableUiElementBase _activateSwitchable = null!;

    /// <summary>The animations of objects that are shown only during a fever, a special time in the game.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _activateAnimation = new();

    /// <summary>On while the fever can begin.</summary>
    [Authored] private SwitchableUiElementBase _readyActivateSwitchable = null!;

    /// <summary>On when the player cannot begin another one.</summary>
    [Authored] private SwitchableUiElementBase _emptySwitchable = null!;

    [Authored] private Button? _activateButton;

    /// <summary>Shows the time that is left of the fever.</summary>
    [Authored] private List<FeverModeActivationUiImpl> _activationImpls = [];

    private FeverModeInfo _info = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create() => _activateAnimation.Create();

    public void Show()
    {
        if (VisualRoot.ShowData is not IFeverModeScreenInfo { FeverModeInfo: var info }) return;
        _info = info;
        this.Follow(info.OnProgressUpdated, () => _progressImage.Amount = info.RelativeValue);
        this.Hear(info.OnReadyToActivate, Refresh);
        this.Hear(info.OnActivated, Begin);
        this.Hear(info.OnFinished, Finish);
        this.Hear(_activateButton, TryActivate);
        _activateSwitchable.SwitchActivity(info.IsActive);
        if (info.IsActive) _activateAnimation.ForceShow();
        Refresh();
    }

    public void Hide() => _activateAnimation.Close();

    private void TryActivate()
    {
        if (_info.AllowActivation) _info.Activate();
    }

    private void Begin()
    {
        _activateSwitchable.SwitchActivity(true);
        _activateAnimation.Show();
        Refresh();
    }

    private void Finish()
    {
        _activateAnimation.Hide(() => _activateSwitchable.SwitchActivity(false));
        Refresh();
    }

    private void Refresh()
    {
        _readyActivateSwitchable.SwitchActivity(_info.AllowActivation);
        _emptySwitchable.SwitchActivity(_info is { CanActivate: false, IsActive: false });
        if (_info.ActivationTimer is not { } timer) return;
        Action<float> tick = _ => ShowTime(timer);
        timer.OnTick += tick;
        this.AtEnd(() => timer.OnTick -= tick);
        ShowTime(timer);
    }

    private void ShowTime(TimerBase timer)
    {
        foreach (var impl in _activationImpls) impl.Refresh(timer);
    }
}

/// <summary>Shows how much is left of a fever, a special time that the player's deeds have filled up.</summary>
public abstract class FeverModeActivationUiImpl
{
    public abstract void Refresh(TimerBase timer);
}

public sealed class FeverModeActivationUiBar : FeverModeActivationUiImpl
{
    /// <summary>Whether the bar for the time of the fever mode runs empty instead of filling.</summary>
    [Authored] private bool _from1To0 = true;

    [Authored] private Image _barImage = null!;

    public override void Refresh(TimerBase timer)
    {
        var passed = timer.CurrentValue / timer.EndValue;
        _barImage.Amount = _from1To0 ? 1 - passed : passed;
    }
}

public sealed class FeverModeActivationUiTimeLeft : FeverModeActivationUiImpl
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>How the seconds of the fever are written.</summary>
    [Authored] private string _numberFormat = "F2";

    [Authored(Text = true)] private string _textFormat = "{0}";

    public override void Refresh(TimerBase timer) =>
        _text.SetText(_textFormat, (timer.EndValue - timer.CurrentValue).ToString(_numberFormat, CultureInfo.InvariantCulture));
}
