using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Brings the player what they have reached in seasons that are over, and not collected.</summary>
internal sealed class LateGifts(RegularBattlePassConfig config, List<EndedSeasonSaveData> seasons)
{
    private static readonly ResourceChangeInfo Payout = ResourceChangeInfo.Free("", "season_end_rewards");

    /// <summary>The window that hands over the gifts of a season; none while it is closed.</summary>
    private PopupBase? _popup;

    /// <summary>Whether the player looks at the farm, and nothing else is going on there.</summary>
    private static bool IsCalm => Level.Current is { LaunchController.IsComplete: true }
        && LocalGameManager.Instance.GameSequential is { CanLaunch.Value: true, IsPlayerBusy.Result: false }
        // A window that is just being shown does not hold the queue up yet.
        && !ScreensManager.Instance.IsScreenCovered;

    /// <summary>The gifts left from the season that ended first; none while they lie in an open window already.</summary>
    public IReadOnlyList<CommonRewardEntity> Look() => seasons.Count == 0 || _popup is not null ? [] : FindGifts(seasons[0]);

    /// <summary>Called when the player has the gifts.</summary>
    public void Forget() => seasons.RemoveAt(0);

    /// <summary>Hands over the late gifts of one season, if there are any and nothing stands in the way.</summary>
    public void TryShow()
    {
        if (seasons.Count == 0 || !IsCalm) return;
        var season = seasons[0];
        var gifts = FindGifts(season);
        if (gifts.Count == 0)
        {
            seasons.Remove(season);
            return;
        }
        _popup = ScreensManager.Instance.ShowPopup<ListTovraRewardPopup>(new ListTovraRewardPopupShowInfo
        {
            Rewards = gifts,
            Words = config.LateGiftsWords,
            RewardChangeInfo = Payout,
            // The season is closed together with its gifts: a game that ends in between must not pay twice.
            StartCollectCallback = () => seasons.Remove(season),
        });
        _popup?.OnHide += () => _popup = null;
    }

    /// <summary>The late gifts of a season at their present worth, each kind once.</summary>
    private IReadOnlyList<CommonRewardEntity> FindGifts(EndedSeasonSaveData season)
    {
        // The season that ended may no longer be in the content.
        if (config.RegularBattlePasses.Find(info => info.Config.Id == season.PassId) is not { } known) return [];
        var pass = new BattlePass(known.Config, season.BattlePass);
        var gifts = new CommonRewardsList();
        foreach (var gift in pass.UncollectedRewards) gifts.MergeReward(gift);
        pass.Dispose();
        return gifts.Rewards;
    }
}
