using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Economy;

/// <summary>
/// What the player gets for a complete grade of a station. Other features may add to it for as long as they want.
/// </summary>
internal sealed class StationRewards
{
    private readonly List<CommonRewardEntity> _additional = [];

    /// <summary>Adds a reward that the player gets for completing the station's current grade, and each later one.</summary>
    public void Add(CommonRewardEntity reward, StationGrade? grade)
    {
        _additional.Add(reward);
        grade?.AddReward(reward);
    }

    public void Remove(CommonRewardEntity reward, StationGrade? grade)
    {
        _additional.Remove(reward);
        grade?.RemoveReward(reward);
    }

    /// <summary>
    /// Called when a station begins a new grade: what other features add to the grade's rewards comes together with them.
    /// </summary>
    public void Begin(StationGrade grade) => grade.AddReward(_additional);

    public void Clear() => _additional.Clear();

    /// <summary>Gives the player what the station's grade has promised.</summary>
    public static void Pay(StationGrade grade, StationUpgradeInfo info, StationFeedback feedback)
    {
        var change = ResourceChangeInfo.Free(LocalGameManager.Instance.Placement, StationContainer.Purpose);
        var gems = ProfitService.Instance.StationGemsChance.ChanceCheck ? MultiplyGems(grade) : -1;
        if (info.WithAnimation) Play(grade, info, change);
        else grade.Rewards.CollectAll(change);
        var positions = info.RewardsPositions is { Count: > 0 } ? info.RewardsPositions : null;
        if (gems < 0) feedback.NewGrade();
        else feedback.NewGradeWithLuck(positions?.GetElementSafeByIndex(gems, takeNearest: true));
    }

    /// <summary>
    /// Multiplies a grade's gems by luck. Returns the place of the last reward that was multiplied; -1 for none.
    /// </summary>
    private static int MultiplyGems(StationGrade grade)
    {
        var last = -1;
        for (var i = 0; i < grade.Rewards.Count; i++)
        {
            if (grade.Rewards[i].Reward.RewardType != RewardTypes.Premium) continue;
            grade.Rewards[i].Value *= ProfitService.Instance.Config.StationGetRewardMultiplier;
            last = i;
        }
        return last;
    }

    private static void Play(StationGrade grade, StationUpgradeInfo info, ResourceChangeInfo change)
    {
        for (var i = 0; i < grade.Rewards.Count; i++)
        {
            var flight = info.RewardsPositions is { Count: > 0 } positions
                ? new CurrencyAnimationSpawnInfo(positions.GetElementSafeByIndex(i, takeNearest: true), null)
                : CurrencyAnimationSpawnInfo.Default;
            grade.Rewards[i].TryPlayAnimation(new RewardAnimationInfo(RewardCollectType.Immediate, change), flight);
        }
    }
}
