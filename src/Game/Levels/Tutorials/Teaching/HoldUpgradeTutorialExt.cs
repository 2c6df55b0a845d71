using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Tells whoever has pressed the button of a stall many times in a row that it can be held.</summary>
public sealed class HoldUpgradeTutorialExt : LocalTutorialExt
{
    /// <summary>At which press in a row, on the same stall, the lesson about holding its button comes.</summary>
    [Authored] private int _presses = 10;

    /// <summary>
    /// For how many levels of a stall the player must have the money before the lesson about holding the button comes: for one
    /// level, that is of no use.
    /// </summary>
    [Authored] private int _minLevels = 2;

    private LevelStationUpgradePopup? _popup;
    private StationContainer? _pressed;
    private int _pressesInARow;

    protected override bool CanActivate =>
        base.CanActivate && !CommonTutorialManager.Instance.IsTutorialInProgress.Value && FindPopup() is { } popup
        && popup.Info!.Station == _pressed && _pressesInARow >= _presses && CanPay(popup, _minLevels);

    protected override void ClearData()
    {
        base.ClearData();
        (_popup, _pressed, _pressesInARow) = (null, null, 0);
    }

    protected override void SubscribeAvailable()
    {
        base.SubscribeAvailable();
        foreach (var station in Level!.StationsController.Stations)
        {
            station.OnStationUpgrade += CountPress;
            Available.AtEnd(() => station.OnStationUpgrade -= CountPress);
        }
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

    /// <summary>Whoever holds the button has no need of the lesson yet.</summary>
    private void CountPress(StationContainer station)
    {
        _pressesInARow = Input.IsHeld(PointerButton.Left) ? 0 : station == _pressed ? _pressesInARow + 1 : 1;
        _pressed = station;
    }

    /// <summary>Ends the lesson if the button was held: a tap buys when the finger has left the button.</summary>
    private void OnBought()
    {
        if (Input.IsHeld(PointerButton.Left)) CompleteAndHide();
    }
}
