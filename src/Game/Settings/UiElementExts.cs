using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Settings;

/// <summary>A widget that changes or shows a setting.</summary>
public abstract class UiElementExt : IFollower
{
    public CommonSettingsUiElement UiElement { get; private set; } = null!;

    public virtual void Create(CommonSettingsUiElement element) => UiElement = element;

    public virtual void Show() { }

    public virtual void Hide() { }
}

/// <summary>A part of a setting's row that does nothing unless the setting has the data which this part needs.</summary>
public abstract class DataUiElementExt<T> : UiElementExt where T : class
{
    private bool _isValid;

    public T Data { get; private set; } = null!;

    public override void Create(CommonSettingsUiElement element)
    {
        base.Create(element);
        Data = (element.Config!.Ext as T)!;
        _isValid = Data is not null;
    }

    public sealed override void Show()
    {
        if (_isValid) ShowWithData();
    }

    public sealed override void Hide()
    {
        this.StopFollowing();
        if (_isValid) HideWithData();
    }

    protected abstract void ShowWithData();

    protected virtual void HideWithData() { }
}

/// <summary>Does the setting's work when the widget is clicked.</summary>
public sealed class ClickableUiElementExt : DataUiElementExt<IClickableCommonSettingsExt>
{
    [Authored] private Button _button = null!;

    protected override void ShowWithData() => this.Hear(_button, Click);

    private void Click()
    {
        var name = UiElement.Config!.AnalyticsName;
        if (name.Length > 0) CanvasVisualUtils.SendAction(UiElement.Controller!.VisualRoot, name);
        Data.Action();
    }
}

/// <summary>Shows whether the setting is on.</summary>
public sealed class SwitcherUiElementExt : DataUiElementExt<IStateCommonSettingsExt<bool>>
{
    [Authored] private SwitchableUiElementBase _switchable = null!;

    /// <summary>The animation on the setting's way from off to on; back to off it plays backwards.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _changeStateSequence = new();

    public override void Create(CommonSettingsUiElement element)
    {
        base.Create(element);
        _changeStateSequence.Create();
    }

    protected override void ShowWithData()
    {
        var state = Data.StateController;
        state.OnStateChangedEvent += OnStateChanged;
        this.AtEnd(() => state.OnStateChangedEvent -= OnStateChanged);
        Switch();
        if (state.StateValue) _changeStateSequence.ForceShow();
        else _changeStateSequence.ForceHide();
    }

    protected override void HideWithData() => _changeStateSequence.Close();

    private void OnStateChanged(bool isOn)
    {
        if (isOn) _changeStateSequence.Show(Switch);
        else _changeStateSequence.Hide(Switch);
    }

    private void Switch() => _switchable.SwitchActivity(Data.StateController.StateValue);
}

/// <summary>A slider that sets the amount of a setting. While the setting is off the slider stands at 0.</summary>
public sealed class SliderUiElementExt : DataUiElementExt<ISliderCommonSettingsExt>
{
    [Authored] private Slider _slider = null!;

    /// <summary>Shows roughly how large the setting's amount is.</summary>
    [Authored] private Image? _infoImage;

    /// <summary>The pictures that show the setting's amount, in the order of the amounts.</summary>
    [Authored] private List<ValueInfo> _infos = [];

    private SwitcherUiElementExt? _switcherExt;
    private bool _canApplyNewValue = true;

    public override void Create(CommonSettingsUiElement element)
    {
        base.Create(element);
        element.TryGetExt(out _switcherExt);
    }

    protected override void ShowWithData()
    {
        _slider.Changed += Write;
        this.AtEnd(() => _slider.Changed -= Write);
        this.Follow(Data.SliderValue, Refresh);
        if (_switcherExt?.Data is not { StateController: var state }) return;
        state.OnStateChangedEvent += OnStateChanged;
        this.AtEnd(() => state.OnStateChangedEvent -= OnStateChanged);
    }

    private void OnStateChanged(bool isOn) => Refresh(isOn ? Data.SliderValue.Value : 0);

    private void Refresh(float value)
    {
        _canApplyNewValue = false;
        _slider.Value = value;
        _canApplyNewValue = true;
        if (_infoImage is not null && _infos.FindLast(info => info.Value <= value) is { } found) _infoImage.Sprite = found.Sprite;
    }

    private void Write(float value)
    {
        if (_canApplyNewValue) Data.SliderValue.Value = value;
    }

    /// <summary>Shows the setting's amount from a certain one on.</summary>
    [Authored]
    public sealed class ValueInfo
    {
        public float Value { get; set; }

        public Sprite? Sprite { get; set; }
    }
}
