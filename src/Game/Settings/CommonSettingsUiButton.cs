using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Settings;

/// <summary>The button that opens the settings.</summary>
public sealed class CommonSettingsUiButton : ButtonBase
{
    [Authored] private CommonSettingsUiButtonImplBase _impl = new CommonSettingsUiButtonPopupImpl();

    /// <summary>When a screen appears, the settings button is shown after the list that it folds out.</summary>
    public override float Order => 10;

    /// <summary>The list of settings that the button folds out, if there is one.</summary>
    public CommonSettingsUiController? Controller { get; private set; }

    public void SetController(CommonSettingsUiController controller) => Controller = controller;

    public override void Create() => _impl.Create(this);

    public override void Show()
    {
        base.Show();
        _impl.Show();
    }

    public override void Hide()
    {
        base.Hide();
        _impl.Hide();
    }

    protected override void Click() => _impl.Click();
}

/// <summary>What the button of the settings does.</summary>
public abstract class CommonSettingsUiButtonImplBase
{
    protected CommonSettingsUiButton Button { get; private set; } = null!;

    public virtual void Show() { }

    public virtual void Hide() { }

    public virtual void Create(CommonSettingsUiButton button) => Button = button;

    public abstract void Click();
}

/// <summary>Lets the settings button open a window.</summary>
public sealed class CommonSettingsUiButtonPopupImpl : CommonSettingsUiButtonImplBase
{
    [Authored, ResourceLink(typeof(PopupBase))] private ResourceAssetLink _popup = new();

    public override void Click() => ScreensManager.Instance.ShowPopup<PopupBase>(_popup);
}

/// <summary>Lets the settings button fold the list of settings out and in.</summary>
public sealed class CommonSettingsUiButtonAnimationImpl : CommonSettingsUiButtonImplBase
{
    /// <summary>The objects that show whether the list of settings is out.</summary>
    [Authored] private SwitchableUiElementBase? _openSwitchable;

    [Authored] private DynamicShowHideUiElementsSequence _animation = new();

    public bool IsOpen { get; private set; }

    public override void Create(CommonSettingsUiButton button)
    {
        base.Create(button);
        _animation.Create();
    }

    public override void Show() => ForceClose();

    public override void Hide()
    {
        ForceClose();
        _animation.Close();
    }

    public override void Click()
    {
        Switch(!IsOpen);
        if (IsOpen)
        {
            _animation.Show();
            Button.Controller?.AnimateShow();
        }
        else
        {
            _animation.Hide();
            Button.Controller?.AnimateHide();
        }
    }

    private void ForceClose()
    {
        Switch(false);
        _animation.ForceHide();
    }

    private void Switch(bool isOpen)
    {
        IsOpen = isOpen;
        _openSwitchable?.SwitchActivity(isOpen);
    }
}
