using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Holds while a screen of this class is the current one.</summary>
public sealed class CurrentScreenCondition : OneCommonConditionBase
{
    [Authored] private Type _screenType = typeof(ScreenBase);

    public override IConditionController ConditionController => ScreensManager.Instance.ScreenListener;

    protected override bool IsSuccessImpl => _screenType.IsInstanceOfType(ScreensManager.Instance.CurrentScreen.Value);
}

/// <summary>Holds while the player is so many windows deep.</summary>
public sealed class NestingIndexCondition : OneCommonConditionBase
{
    [Authored(Signed = true)] private int _targetIndex;

    public override IConditionController ConditionController => ScreensManager.Instance.NestingListener;

    protected override bool IsSuccessImpl => ScreensManager.Instance.NestingIndex.Value == _targetIndex;
}

/// <summary>Holds while no popup is shown.</summary>
public sealed class NoPopupsCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => ScreensManager.Instance.PopupsListener;

    protected override bool IsSuccessImpl => ScreensManager.Instance.ShowedPopupsCount == 0;
}

/// <summary>Holds while a popup of this class is shown.</summary>
public sealed class PopupShowCondition : OneCommonConditionBase
{
    [Authored] private Type _popupType = typeof(PopupBase);

    public override IConditionController ConditionController => ScreensManager.Instance.PopupsListener;

    protected override bool IsSuccessImpl => ScreensManager.Instance.IsPopupShowed(_popupType);
}
