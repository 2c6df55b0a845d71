using Farmstead.DailyRewards;

namespace Farmstead.Desktop;

/// <summary>Knows what a player does who comes for what is given each day.</summary>
internal static class Gifts
{
    /// <summary>The button of a place where something waits.</summary>
    public static SceneObject? FindButton(Sight sight) => DailyRewardsManager.Instance.HasNotificator.Value ? sight.All<DailyUiButton>().FirstOrDefault()?.Object : null;

    /// <summary>Takes the day, then the chests, then leaves.</summary>
    public static SceneObject Choose(DailyRewardPopup calendar) =>
        calendar.ReadyElement?.Object
        ?? calendar.Object.GetBelow<DailyRewardBarUiElement>().Find(static chest => chest.Entity.State.Value == DailyRewardState.ReadyToCollect)?.CompleteButton.Object
        ?? calendar.CloseButtons[^1].Object;
}
