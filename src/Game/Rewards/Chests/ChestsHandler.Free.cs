using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Life;
using Farmstead.Services;

namespace Farmstead.Rewards;

// The chest that an advert brings now and then.
public sealed partial class ChestsHandler
{
    /// <summary>There is one to be had.</summary>
    public ChangeableValue<bool> HasFreeChest { get; } = new();

    private static DateTime Now => CommonDateManager.Instance.Now;

    /// <summary>Gives the player the free chest; the next one comes after a while.</summary>
    public void AddAdChest(ResourceChangeInfo changeInfo)
    {
        if (!HasFreeChest.Value || Container.FreeRewardsList.Rewards.GetRandomElement() is not { } reward) return;
        SaveData.AdChestCooldownFinishDate = Now + Container.FreeChestCooldown.Time;
        RefreshFreeChest();
        new CommonRewardEntity(reward).Collect(changeInfo);
    }

    /// <summary>From the moment in which the conditions hold the free chest comes, whatever becomes of them.</summary>
    private void AwaitFreeChest()
    {
        var awaited = new FollowPhase();
        CommonConditionsUtils.AddListener(Container.ShowFreeChestButtonConditions, TryStart);
        awaited.AtEnd(() => CommonConditionsUtils.RemoveListener(Container.ShowFreeChestButtonConditions, TryStart));
        this.AtEnd(awaited.StopFollowing);
        TryStart();

        void TryStart()
        {
            if (!CommonConditionsUtils.IsConditionsSuccess(Container.ShowFreeChestButtonConditions)) return;
            awaited.StopFollowing();
            MainGameBehaviour.Instance.OftenUpdateEvent += RefreshFreeChest;
            this.AtEnd(() => MainGameBehaviour.Instance.OftenUpdateEvent -= RefreshFreeChest);
            RefreshFreeChest();
        }
    }

    private void RefreshFreeChest()
    {
        var end = SaveData.AdChestCooldownFinishDate = CommonDateManager.Instance.LimitWait(SaveData.AdChestCooldownFinishDate, Container.FreeChestCooldown.Time);
        HasFreeChest.Value = Now > end && Container.FreeRewardsList.Rewards.Count > 0;
    }
}
