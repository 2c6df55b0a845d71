using Farmstead.Core;

namespace Farmstead.Festival;

/// <summary>What the balloons of one festival can still pay.</summary>
public sealed class BalloonRewards
{
    private readonly BalloonsMiniGameConfigExt _config;
    private readonly BalloonsMiniGameSaveData _save;
    private readonly List<PackInfo> _packs;

    public BalloonRewards(BalloonsMiniGameConfigExt config, BalloonsMiniGameSaveData save)
    {
        (_config, _save) = (config, save);
        _packs = [.. config.Rewards.Infos.Select(static (pack, i) => new PackInfo(pack, i))];
        for (var i = 0; i < Math.Min(_packs.Count, save.RewardAvailableCounts?.Count ?? 0); i++)
            Apply(_packs[i], save.RewardAvailableCounts![i]);
        RemoveEmptyPacks();
    }

    public IReadOnlyList<PackInfo> Packs => _packs;

    /// <summary>Draws the reward that a balloon pays; none when nothing is left for it.</summary>
    public BalloonRewardConfig? Draw(BalloonWaveRewardContext wave)
    {
        var drawn = DrawTutorial(wave) ?? wave.RandomPack()?.Rewards.RandomInfo()?.RewardConfig;
        RemoveEmptyPacks();
        Save();
        return drawn;
    }

    private static void Apply(PackInfo pack, List<int> counts)
    {
        // The balloons' rewards are gone through from the end of the list, since those that are used up are taken out.
        for (var i = Math.Min(pack.Rewards.Infos.Count, counts.Count) - 1; i >= 0; i--)
        {
            var reward = pack.Rewards.Infos[i];
            reward.AvailableRandomCount = counts[i];
            if (counts[i] == 0) pack.Rewards.RemoveInfo(reward);
        }
    }

    /// <summary>
    /// Draws the reward of a balloon in the lesson: the very first one pays something certain, and the others of its wave
    /// nothing special.
    /// </summary>
    private BalloonRewardConfig? DrawTutorial(BalloonWaveRewardContext wave)
    {
        if (_save.HasClaimedTutorialReward || _config.TutorialReward is not { } reward) return null;
        _save.HasClaimedTutorialReward = true;
        wave.ExcludeTopPacks();
        foreach (var pack in _packs)
        {
            if (pack.Rewards.Infos.FirstOrDefault(info => info.RewardConfig == reward) is not { } info) continue;
            RandomUtils.CheckLimited(pack.Rewards, info);
            break;
        }
        return reward;
    }

    private void RemoveEmptyPacks() => _packs.RemoveAll(static pack => pack.Rewards.Infos.Count == 0);

    private void Save()
    {
        if (_save.RewardAvailableCounts is null) return;
        _save.RewardAvailableCounts = [.. _config.Rewards.Infos.Select(pack => pack.Rewards.Infos.Select(CountLeft).ToList())];
    }

    private int CountLeft(RewardInfo reward)
    {
        if (reward.AvailableRandomCount < 0) return -1;
        foreach (var pack in _packs)
            if (pack.Rewards.Infos.FirstOrDefault(info => info.RewardConfig == reward.RewardConfig) is { } left)
                return left.AvailableRandomCount;
        return 0;
    }
}

/// <summary>What the balloons of one wave may pay: the first pack any number of times, every other one once.</summary>
public sealed class BalloonWaveRewardContext(IReadOnlyList<PackInfo> packs)
{
    private readonly HashSet<PackInfo> _excluded = [];

    public void ExcludeTopPacks() => _excluded.UnionWith(packs.Where(static pack => pack.ConfigPackIndex > 0));

    public PackInfo? RandomPack()
    {
        var left = Chance.Value * packs.Where(pack => !_excluded.Contains(pack)).Sum(static pack => pack.Chance);
        foreach (var pack in packs)
        {
            if (_excluded.Contains(pack) || (left -= pack.Chance) > 0) continue;
            if (pack.ConfigPackIndex > 0) _excluded.Add(pack);
            return pack;
        }
        return null;
    }
}
