using Farmstead.Configs;
using Farmstead.Rewards;

namespace Farmstead.Levels;

/// <summary>
/// The rewards that the level before this one has promised to a player who goes on, and what is left over from there.
/// </summary>
internal sealed class LevelPromise
{
    private readonly LocalLevelsManagerSave _change;
    private readonly ILevelRewardExt[] _givers = [];

    public LevelPromise(Level level, LocalLevelsManagerSave change)
    {
        _change = change;
        var (previous, _) = level.Provider!.Config.LevelInfoByNumber(level.LevelInfo!.Number - 1);
        if (FindRewards(previous, change) is not { Count: > 0 } rewards) return;
        _givers = [.. level.Exts.Exts.OfType<ILevelRewardExt>()];
        foreach (var giver in _givers) giver.FillRewards(rewards);
        Rewards = rewards.Rewards;
    }

    public IReadOnlyList<CommonRewardEntity> Rewards { get; } = [];

    /// <summary>What a level promises for going on from there, together with what the player takes along.</summary>
    public static CommonRewardsList FindRewards(CommonLevelInfo? level, LocalLevelsManagerSave change)
    {
        if (level?.GetInfoImpl<LocalLevelInfoImpl>() is not { NewLocationRewards: { Count: > 0 } promised })
            return new CommonRewardsList();
        var rewards = new CommonRewardsList(promised);
        if (promised.Find(static reward => reward.Reward is LevelCurrencyReward) is { } coins)
            rewards.MergeReward(new CommonRewardEntity(coins.Reward, Math.Round(coins.Value * change.GiftForLeftCoins)));
        var all = GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>();
        foreach (var (id, amount) in change.LeftGifts)
            if (all?.RewardById(id) is { } gift) rewards.MergeReward(new CommonRewardEntity(gift, amount));
        return rewards;
    }

    /// <summary>Gives the player all that the level before this one has promised.</summary>
    public void Keep()
    {
        _change.ChangeState &= ~LocationChangeState.GetReward;
        _change.LeftGifts.Clear();
        foreach (var giver in _givers) giver.RewardsCollected();
    }
}
