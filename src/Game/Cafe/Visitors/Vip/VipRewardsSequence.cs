using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>
/// Deals out everything that the critic may bring, in another order each round. What was not possible comes as soon as it is.
/// </summary>
public sealed class VipRewardsSequence
{
    private readonly VipCustomerConfig _config;
    private readonly VipCharacterSaveData _saveData;
    private readonly Queue<VipRewardConfig> _currentSequence = new();

    public VipRewardsSequence(VipCustomerConfig config, VipCharacterSaveData saveData)
    {
        (_config, _saveData) = (config, saveData);
        AddByKeys(TakeAll(saveData.SequenceRewards));
    }

    public VipRewardConfig GetNextRewardConfig()
    {
        if (_currentSequence.Count == 0) Refill();
        // Content should have a reward without conditions. Without it, the critic still must not come with empty hands.
        if (!_currentSequence.TryDequeue(out var next)) return _config.AllRewards[0];
        _saveData.SequenceRewards.Remove(next.Key);
        return next;
    }

    private void Refill()
    {
        _saveData.SequenceRewards.Clear();
        AddByKeys(TakeAll(_saveData.SkipedRewards));
        var all = _config.AllRewards.ToList();
        ListUtills.Shuffle(all);
        foreach (var reward in all) TryAdd(reward);
    }

    private void AddByKeys(List<string> keys)
    {
        foreach (var key in keys)
            if (_config.TryGetConfigByKey(key) is { } reward) TryAdd(reward);
    }

    private void TryAdd(VipRewardConfig reward)
    {
        if (_currentSequence.Contains(reward)) return;
        if (CommonConditionsUtils.IsConditionsSuccess(reward.BonusConditions))
        {
            _saveData.SequenceRewards.Add(reward.Key);
            _currentSequence.Enqueue(reward);
        }
        else if (!_saveData.SkipedRewards.Contains(reward.Key)) _saveData.SkipedRewards.Add(reward.Key);
    }

    private static List<string> TakeAll(List<string> keys)
    {
        List<string> taken = [.. keys];
        keys.Clear();
        return taken;
    }
}
