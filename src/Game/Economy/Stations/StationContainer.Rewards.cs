/*
 * Keeps a list of extra rewards that join a grade's own, and pays a grade out. While the handler
 * is attached, each change of the current grade passes the whole list to the new one. PayGrade may
 * first multiply the premium rewards, then collects them at once or with animation, and ends with
 * one of two impacts.
 */
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;

namespace Farmstead.Economy;

// What the player gets for a complete grade. Others may add to it for as long as they want.
public sealed partial class StationContainer
{
    private readonly List<CommonRewardEntity> _additionalRewards = [];

    /// <summary>Is paid with every grade from now on.</summary>
    public void AddAdditionalReward(CommonRewardEntity reward)
    {
        _additionalRewards.Add(reward);
        // The handler only runs when the grade changes, so the grade already under way gets the
        // reward here.
        CurrentGrade.Value?.AddReward(reward);
    }

    public void RemoveAdditionalReward(CommonRewardEntity reward)
    {
        _additionalRewards.Remove(reward);
        CurrentGrade.Value?.RemoveReward(reward);
    }

    private void FollowRewards() => CurrentGrade.OnValueChangedEvent += AddAdditionalRewards;

    private void LeaveRewards()
    {
        CurrentGrade.OnValueChangedEvent -= AddAdditionalRewards;
        _additionalRewards.Clear();
    }

    private void AddAdditionalRewards(StationGrade? grade) => grade!.AddReward(_additionalRewards);

    private void PayGrade(StationGrade grade, StationUpgradeInfo info)
    {
        var change = new ResourceChangeInfo(LocalGameManager.Instance.CurrentScreen?.VisualAnalyticsId ?? "", Purpose, "free");
        // Must come before the payout, since the multiplied values are written into the grade's
        // own rewards, which both branches below pay from.
        var gems = ProfitService.Instance.StationGemsChance.ChanceCheck ? MultiplyGems(grade) : -1;
        if (info.WithAnimation) PlayRewards(grade, info, change);
        else grade.Rewards.CollectAll(change);
        // Covers both a failed chance and a grade without premium rewards.
        if (gems < 0)
        {
            _gradeImpact.Impact();
            return;
        }
        // Rewards and positions share an index: with premium rewards at 0 and 2, gems is 2, so the
        // number appears where reward 2 takes off. Without positions only the impact plays.
        if (info.RewardsPositions is { Count: > 0 } positions) ShowExtraGems(positions.GetElementSafeByIndex(gems, takeNearest: true));
        _gradeMultiplyImpact.Impact();
    }

    /// <summary>The place of the last reward that was multiplied; -1 for none.</summary>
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

    private static void PlayRewards(StationGrade grade, StationUpgradeInfo info, ResourceChangeInfo change)
    {
        for (var i = 0; i < grade.Rewards.Count; i++)
        {
            // With fewer positions than rewards, the surplus rewards start from the nearest
            // position there is.
            var flight = info.RewardsPositions is { Count: > 0 } positions
                ? new CurrencyAnimationSpawnInfo(positions.GetElementSafeByIndex(i, takeNearest: true), null)
                : CurrencyAnimationSpawnInfo.Default;
            grade.Rewards[i].TryPlayAnimation(new RewardAnimationInfo(RewardCollectType.Immediate, change), flight);
        }
    }

    private void ShowExtraGems(Vector3 position)
    {
        if (_extraGemsRewardAnimation is null) return;
        var text = string.Format(
            StringUtils.EnglishCulture, Texts.Get(_extraGemsRewardTextFormat), ProfitService.Instance.Config.StationGetRewardMultiplier);
        LocalUtils.PlayLocalAnimatedNumber(_extraGemsRewardAnimation, position).SetResultText(text);
    }
}
