using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.Offers;
using Farmstead.Rewards;

namespace Farmstead.Desktop;

/// <summary>Collects missions that are done, and the gifts of the passes.</summary>
internal static class Gathering
{
    public static bool IsWorthAVisit => RegularBattlePass.Instance.IsNotification.Value || LevelBattlePass.Instance.IsNotification.Value;

    /// <summary>What can be taken here, else the tab where something waits, else the way out. None while the road is still being shown.</summary>
    public static SceneObject? Choose(BattlePassPopup popup)
    {
        if (popup.Object.GetBelow<MissionsUiElement>().FirstOrDefault(static row => row.Entity?.TaskState == TaskState.ReadyToCollect) is { } mission) return mission.CollectButton.Object;
        if (popup.Object.GetBelow<RewardView>().FirstOrDefault(static gift => gift.GetExt<PassLineRewardUiExt>() is { CanTake: true }) is { } found) return found.Object;
        if (popup.Sections.CurrentSection.Value is PassSectionBase { IsCatchingUp: true }) return null;
        return (popup.Sections.Sections.OfType<LocalSectionBase>().FirstOrDefault(static tab => tab.SectionNotification.Value)?.SelectSectionButton?.Object) ?? popup.CloseButtons[^1].Object;
    }
}
