/*
 * Leads the player from a button on the main screen to the reward that is ready in the daily
 * popup. CalculateStep derives the step from the manager's notification and the popup's state, and
 * the popup's show and hide events run it anew. A collected reward, or none left to collect, ends
 * the lesson.
 */
using Farmstead.DailyRewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Teaches to collect the first day of the calendar.</summary>
public sealed class DailyRewardsTutorialExt : LocalTutorialExt
{
    public const int OpenPopupStep = 0;
    public const int CollectStep = 1;

    private DailyRewardPopup? _dailyPopup;
    private DailyRewardUiElement? _targetUiElement;

    private static DailyUiButton? Button => MainScreen?.Object.GetBelow<DailyUiButton>().FirstOrDefault();

    protected override bool CanActivate => base.CanActivate && Button is not null;

    protected override void ClearData()
    {
        base.ClearData();
        (_dailyPopup, _targetUiElement) = (null, null);
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _dailyPopup = ScreensManager.Instance.GetScreen<DailyRewardPopup>()!;
        _dailyPopup.OnShownGlobal += CalculateStep;
        _dailyPopup.OnHideGlobal += CalculateStep;
        DailyRewardsManager.Instance.MainController.OnCollectEntity += Finish;
    }

    protected override void UnsubscribeShowed()
    {
        base.UnsubscribeShowed();
        // Needs _dailyPopup still set, so this has to run before ClearData empties it.
        _dailyPopup!.OnShownGlobal -= CalculateStep;
        _dailyPopup.OnHideGlobal -= CalculateStep;
        DailyRewardsManager.Instance.MainController.OnCollectEntity -= Finish;
    }

    protected override void CalculateStep()
    {
        base.CalculateStep();
        // Emptied first: if the popup is open without a ready element, the step stays as it was
        // and nothing outdated is pointed at.
        _targetUiElement = null;
        if (!DailyRewardsManager.Instance.MainController.HasNotification) CompleteAndHide();
        else if (!_dailyPopup!.IsActive) SetStep(OpenPopupStep);
        else if ((_targetUiElement = _dailyPopup.ReadyElement) is not null) SetStep(CollectStep);
    }

    protected override void RefreshTutorialInfoImpl()
    {
        base.RefreshTutorialInfoImpl();
        if (Step == OpenPopupStep && Button is { } button) PointAtWidget(Step, button);
        if (Step == CollectStep && _targetUiElement is not null) PointAtWidget(Step, _targetUiElement);
    }

    private void Finish()
    {
        CompleteAndHide();
        // Looks the popup up anew, so closing does not depend on _dailyPopup outlasting
        // CompleteAndHide.
        ScreensManager.Instance.GetScreen<DailyRewardPopup>()?.ClosePopup();
    }
}
