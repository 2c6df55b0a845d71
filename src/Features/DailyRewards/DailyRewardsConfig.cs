using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.DailyRewards;

/// <summary>The calendar of daily gifts, and the chests that wait for whoever comes often.</summary>
public sealed class DailyRewardsConfig : ConfigAsset, ISelfChecking
{
    /// <summary>The days of the calendar, in their order. After the last one the calendar begins anew.</summary>
    [Authored(Needed = true)] public List<DailyRewardInfo> RewardInfos { get; private set; } = [];

    /// <summary>The chests on the bar below the calendar, in the order of their targets.</summary>
    [Authored] public List<BarRewardInfo> BarRewards { get; private set; } = [];

    /// <summary>How many collected days of the calendar fill the bar of chests.</summary>
    public int MaxBarTarget => BarRewards.Count == 0 ? 0 : BarRewards.Max(static chest => chest.Target);

    public IEnumerable<string> FindMistakes()
    {
        for (var i = 1; i < BarRewards.Count; i++)
            if (BarRewards[i].Target < BarRewards[i - 1].Target)
                yield return $"\"barRewards\" stand in the order of their \"target\", but {BarRewards[i].Target} comes after {BarRewards[i - 1].Target}.";
    }
}

/// <summary>One day of the calendar.</summary>
[Authored]
public sealed class DailyRewardInfo
{
    /// <summary>The alternative rewards of the calendar's day. One is drawn each time that the calendar begins.</summary>
    [Authored(Needed = true)] public List<DayRewardsInfo> RewardsList { get; set; } = [];

    /// <summary>Shows the day in the calendar.</summary>
    [Authored(Needed = true), ResourceLink(typeof(DailyRewardUiElement))]
    public ResourceAssetLink UiElement { get; set; } = new();
}

/// <summary>What a day or a chest of the calendar may bring.</summary>
[Authored]
public sealed class DayRewardsInfo : CommonRewardsListInfo
{
    /// <summary>While these conditions hold, this reward goes before alternative rewards without conditions.</summary>
    public List<CommonConditionBase> Conditions { get; set; } = [];
}

/// <summary>A chest of the calendar for whoever has collected a number of days.</summary>
[Authored]
public sealed class BarRewardInfo
{
    [Authored(Needed = true, Distinct = true)] public int Target { get; set; }

    public Sprite Sprite { get; set; } = null!;

    /// <summary>The picture of the calendar's chest when it has been opened.</summary>
    public Sprite DisabledSprite { get; set; } = null!;

    /// <summary>The alternative rewards of the calendar's chest. One is drawn each time that the bar begins.</summary>
    [Authored(Needed = true)] public List<DayRewardsInfo> RewardsList { get; set; } = [];

    /// <summary>The calendar's chest as it is seen when it is opened.</summary>
    [Authored(Needed = true), ResourceLink(typeof(RewardChestUiController))]
    public ResourceAssetLink UiChestPrefab { get; set; } = new();
}
