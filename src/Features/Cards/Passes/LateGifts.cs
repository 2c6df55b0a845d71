using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Brings the player what they have reached in seasons that are over, and not collected.</summary>
internal sealed class LateGifts(RegularBattlePassConfig config, List<RestingSeasonSaveData> seasons)
{
    private static readonly ResourceChangeInfo Payout = ResourceChangeInfo.Free("", "season_end_rewards");

    /// <summary>The window that hands over the gifts of a season; none while it is closed.</summary>
    private PopupBase? _popup;

    /// <summary>Whether the player looks at the farm, and nothing else is going on there.</summary>
    private static bool IsCalm => Level.Current is { LaunchController.IsComplete: true }
        && LocalGameManager.Instance.GameSequential is { CanLaunch.Value: true, IsPlayerBusy.Result: false }
        // A window that is just being shown does not hold the queue up yet.
        && !ScreensManager.Instance.IsScreenCovered;

    /// <summary>The season that ended first of those whose gifts the player does not have yet.</summary>
    private RestingSeasonSaveData? Next => seasons.Find(static season => !season.IsPaid);

    /// <summary>The gifts left from the season that ended first; none while they lie in an open window already.</summary>
    public IReadOnlyList<CommonRewardEntity> Look() => Next is not { } season || _popup is not null ? [] : FindGifts(season);

    /// <summary>Called when the player has the gifts.</summary>
    public void Forget() => Close(Next!);

    /// <summary>Hands over the late gifts of one season, if there are any and nothing stands in the way.</summary>
    public void TryShow()
    {
        if (Next is not { } season || !IsCalm) return;
        var gifts = FindGifts(season);
        if (gifts.Count == 0)
        {
            season.IsPaid = true;
            return;
        }
        _popup = ScreensManager.Instance.ShowPopup<ListTovraRewardPopup>(new ListTovraRewardPopupShowInfo
        {
            Rewards = gifts,
            Words = config.LateGiftsWords,
            RewardChangeInfo = Payout,
            // The season is closed together with its gifts: a game that ends in between must not pay twice.
            StartCollectCallback = () => Close(season),
        });
        _popup?.OnHide += () => _popup = null;
    }

    /// <summary>The late gifts of a season at their present worth, each kind once.</summary>
    private IReadOnlyList<CommonRewardEntity> FindGifts(RestingSeasonSaveData season)
    {
        var gifts = new CommonRewardsList();
        Open(season, pass =>
        {
            foreach (var gift in pass.UncollectedRewards) gifts.MergeReward(gift);
        });
        return gifts.Rewards;
    }

    /// <summary>Notes at each gift that the player has it: the season may go on, if only the clock was wrong.</summary>
    private void Close(RestingSeasonSaveData season)
    {
        season.IsPaid = true;
        Open(season, static pass =>
        {
            foreach (var step in pass.Lines.SelectMany(static line => line.Elements))
                if (step.IsNotification) step.Close();
        });
    }

    private void Open(RestingSeasonSaveData season, Action<BattlePass> action)
    {
        // The season that ended may no longer be in the content.
        if (config.RegularBattlePasses.Find(info => info.Config.Id == season.PassId) is not { } known) return;
        var pass = new BattlePass(known.Config, season.BattlePass);
        action(pass);
        pass.Dispose();
    }
}
