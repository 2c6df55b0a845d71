using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Tells whoever has pressed the button of a stall a few times that it can be held.</summary>
public sealed class HoldUpgradeTutorialExt : LocalTutorialExt
{
    /// <summary>
    /// The level of a stall from which on the lesson about holding its button may come, as the player reads it.
    /// </summary>
    [Authored] private int _fromLevel = 5;

    /// <summary>
    /// For how many levels of a stall the player must have the money before the lesson about holding the button comes: for one
    /// level, that is of no use.
    /// </summary>
    [Authored] private int _minLevels = 3;

    private LevelStationUpgradePopup? _popup;

    protected override bool CanActivate =>
        base.CanActivate && !CommonTutorialManager.Instance.IsTutorialInProgress.Value && FindPopup() is { } popup
        && popup.Info!.Station.CurrentLevel.Value + 1 >= _fromLevel && CanPay(popup, _minLevels);

    protected override void ClearData()
    {
        base.ClearData();
        _popup = null;
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _popup = FindPopup();
        this.Hear(_popup?.SpendButton, OnBought);
    }

    protected override void CalculateStep() => SetStep(0);

    protected override void RefreshShowedTutorial(float deltaTime)
    {
        if (_popup is not { Info: not null } popup || !CanPay(popup, 1)) CompleteAndHide();
    }

    protected override void RefreshTutorialInfoImpl()
    {
        if (_popup is not null) PointAtWidget(0, _popup.SpendButton);
    }

    private static LevelStationUpgradePopup? FindPopup() =>
        ScreensManager.Instance.GetExistedScreen(
            nameof(LevelStationUpgradePopup)) is LevelStationUpgradePopup { Info: not null } popup
            ? popup
            : null;

    private static bool CanPay(LevelStationUpgradePopup popup, int levels) =>
        popup.Info!.Station is var station && !station.IsMax.Value
            && station.SpendSettings.CanSpendValue(station.Price.Value * levels);

    /// <summary>Ends the lesson if the button was held: a tap buys when the finger has left the button.</summary>
    private void OnBought()
    {
        if (Input.IsHeld(PointerButton.Left)) CompleteAndHide();
    }
}
