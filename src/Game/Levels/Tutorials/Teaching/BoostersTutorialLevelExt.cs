using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Teaches to buy upgrades with the level's first one, which is free. Until the player has it the view stays where it is.
/// </summary>
public sealed class BoostersTutorialLevelExt : LocalTutorialExt
{
    public const int OpenPopupStep = 0;
    public const int BuyBoostStep = 1;

    private BoostersPopup? _boostersPopup;
    private MultiStateUiController? _button;

    public override int StepsCount => BuyBoostStep + 1;

    protected override void PreInitializeActiveTutorial() => Level!.LocalCameraController.CanDragCamera = false;

    protected override void InitializeCompletedTutorial()
    {
        // The lesson may have counted as done only after the level was prepared for it.
        Level!.LocalCameraController.CanDragCamera = true;
    }

    protected override void ClearData()
    {
        base.ClearData();
        (_boostersPopup, _button) = (null, null);
    }

    protected override void SubscribeAvailable()
    {
        base.SubscribeAvailable();
        Level!.BoostersController.BoosterInfos[0].SetPrice(0);
    }

    protected override void UnsubscribeAvailable()
    {
        base.UnsubscribeAvailable();
        Level!.LocalCameraController.CanDragCamera = true;
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        var (popup, boosters) = (_boostersPopup = Watch<BoostersPopup>(), Level!.BoostersController);
        popup.Scroll.Enabled = false;
        boosters.OnBoosterPurchased += Finish;
        this.AtEnd(() =>
        {
            popup.Scroll.Enabled = true;
            boosters.OnBoosterPurchased -= Finish;
        });
    }

    protected override void CalculateStep()
    {
        _button = null;
        if (Level!.BoostersController.BoosterInfos.Any(static info => info.IsPurchased.Value)) CompleteAndHide();
        else if (!_boostersPopup!.IsActive) SetStep(OpenPopupStep);
        else if (_boostersPopup.Elements[0].MultiButton is { SpendImpl.CanSpend.Result: true } button)
        {
            _button = button;
            _boostersPopup.Scroll.Content!.AnchoredPosition = Vector2.Zero;
            SetStep(BuyBoostStep);
        }
        else CompleteAndHide();
    }

    protected override void RefreshTutorialInfoImpl()
    {
        if (Step == OpenPopupStep && MainScreen?.BoosterButton is { } open) PointAtWidget(Step, open);
        if (Step == BuyBoostStep && _button is not null) PointAtWidget(Step, _button);
    }

    /// <summary>Ends the lesson about upgrades in the level, where the new employee waits.</summary>
    private void Finish()
    {
        var popup = _boostersPopup!;
        CompleteAndHide();
        popup.ClosePopup();
        // A second press would hit the level behind the popup, where a station may stand.
        ScreensManager.Instance.BlockUiFor("first_upgrade");
    }
}
