using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.DailyRewards;
using Farmstead.Economy;
using Farmstead.LadderRewards;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>Knows what a player does who comes for the gifts of each day.</summary>
internal static class Gifts
{
    /// <summary>Whether the shop gives something away.</summary>
    public static bool IsShopGenerous =>
        ShopManager.Instance is { CanShowShop: true } shop && shop.ChestSection.Entities.Exts.OfType<CycleRewardSectionEntity>()
        .Any(static gift => gift.CycleRewardEntity.StatesController.CurrentState.Value
            is RewardState { CycleRewardStateData.StateInfo: FreeMultiStateInfo });

    /// <summary>The gifts that wait for a player who comes back.</summary>
    public static IEnumerable<string> Waiting()
    {
        if (ScreensManager.Instance.IsPopupShowed<OfflineRewardPopup>()) yield return "pay";
        if (DailyRewardsManager.Instance.HasNotificator.Value) yield return "calendar";
        if (FeedableCurrencyManager.Instance.HasNotificator.Value) yield return "food";
        if (IsShopGenerous) yield return "shop";
        if (BarnVisit.HasGift) yield return "barn";
        if (LadderRewardsManager.Instance.Entity.Value?.NextStep is { UnlockInfo.CanPurchase: true }) yield return "ladder";
        if (RegularBattlePass.Instance.IsNotification.Value) yield return "season";
        if (LevelBattlePass.Instance.IsNotification.Value) yield return "village pass";
        if (MissionsMarathonManager.Instance.IsNotification.Value) yield return "Market Square";
    }

    /// <summary>The button of a place where a gift waits.</summary>
    public static SceneObject? FindButton(Sight sight) =>
        (DailyRewardsManager.Instance.HasNotificator.Value ? sight.FindButton<DailyUiButton>() : null)
        ?? (RegularBattlePass.Instance.IsNotification.Value || LevelBattlePass.Instance.IsNotification.Value
            ? sight.FindButton<BattlePassButton>() : null)
        ?? (DailyMissionsManager.Instance.IsNotification.Value ? sight.FindButton<DailyMissionsUiButton>() : null)
        ?? (LadderRewardsManager.Instance.Entity.Value?.NextStep is { UnlockInfo.CanPurchase: true }
            ? sight.FindButton<LadderRewardsButton>() : null)
        ?? FindRaceButton(sight);

    public static SceneObject? FindRaceButton(Sight sight) =>
        RegularCompetitionManager.Instance.Entity.Value is { IsNotification.Value: true }
            ? sight.FindButton<RaceUiButton>() : null;

    /// <summary>Takes the gift of the day from the calendar, then the chests, then leaves.</summary>
    public static SceneObject Choose(DailyRewardPopup calendar) =>
        calendar.ReadyElement?.Object
        ?? calendar.Object.GetBelow<DailyRewardBarUiElement>()
            .Find(static chest => chest.Entity.State.Value == DailyRewardState.ReadyToCollect)?.CompleteButton.Object
        ?? calendar.CloseButtons[^1].Object;

    /// <summary>
    /// What the automatic player presses in the window of a pass: a gift that is ready, else the other tab, else the way out.
    /// None while the bar still moves to the new progress.
    /// </summary>
    public static SceneObject? Choose(BattlePassPopup passes) =>
        passes.Object.GetBelow<RewardView>()
            .Find(static gift => gift.GetExt<PassLineRewardUiExt>() is { CanTake: true })?.Object
        ?? (passes.Sections.Sections.OfType<PassSectionBase>().Any(static pass => pass.IsCatchingUp) ? null
            : passes.Sections.Sections.OfType<LocalSectionBase>()
                .FirstOrDefault(static tab => tab.SectionNotification.Value)?.SelectSectionButton?.Object
            ?? passes.CloseButtons[^1].Object);

    /// <summary>Takes what the missions of the day bring, then leaves.</summary>
    public static SceneObject Choose(DailyMissionsPopup missions) =>
        missions.Object.GetBelow<MissionsUiElement>()
            .Find(static row => row.Entity?.TaskState == TaskState.ReadyToCollect)?.CollectButton.Object
        ?? missions.CloseButtons[^1].Object;

    /// <summary>Climbs the ladder of rewards as long as that costs nothing but time, or there are gems enough.</summary>
    public static SceneObject Choose(LadderRewardsPopup ladder) =>
        ladder.AvailableElement?.MultiButton.CurrentState is { } way
        and not SpendMultiButtonStateComponent { CanSpend.Result: false }
        ? way.Object : ladder.CloseButtons[^1].Object;
}
