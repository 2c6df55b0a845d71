using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Economy;

/// <summary>What a grade brings, as the station's popup tells it.</summary>
public enum ProfitInfoType
{
    None = 0,

    /// <summary>Each piece of the station's goods brings more money.</summary>
    Profit = 1,

    /// <summary>One more cook can work at the station.</summary>
    NewEntity = 2,

    /// <summary>From now on each further level brings more than those before.</summary>
    FasterGrowth = 3,
}

/// <summary>
/// A stretch of a station's levels. Before the first one stands the plot, on which nothing is built yet, and after the last one
/// the station at its best.
/// </summary>
public sealed class StationGrade
{
    /// <summary>The levels at which this grade and the next one begin, as the player counts them.</summary>
    public MinMaxInt LevelRange { get; init; }

    /// <summary>One piece brings so many times as much from this grade on.</summary>
    public float Profit { get; init; } = 2;

    /// <summary>One more cook can work at the station from this grade on.</summary>
    public bool ShouldAddEntity { get; init; }

    /// <summary>Here begin the later levels, each of which raises prices and income further.</summary>
    public bool GrowsFaster { get; init; }

    /// <summary>The grade's place: -1 for the plot, then from 0 through all groups.</summary>
    public int Index { get; init; }

    public bool IsMax { get; init; }

    public bool IsFoundation { get; init; }

    /// <summary>The station cannot be tapped until what the grade brings has arrived.</summary>
    public bool IsBlockClick { get; init; }

    /// <summary>Which of the station's clean-up animations plays; -1 for none.</summary>
    public int GarbageIndex { get; init; } = -1;

    /// <summary>The star that stands for the grade.</summary>
    public StationGradeUiElement? GradeUiElement { get; init; }

    /// <summary>How many grades the group has.</summary>
    public int MaxStarsAmount { get; init; }

    public int Group { get; init; }

    /// <summary>The grade's place in its group, from 0.</summary>
    public int GroupIndex { get; init; }

    /// <summary>The rewards that the content file names.</summary>
    public IReadOnlyList<CommonRewardEntity> OwnRewards { get; init; } = [];

    /// <summary>What the player gets when the grade is complete; known once a station has begun with it.</summary>
    public CommonRewardsList Rewards { get; private set; } = new();

    /// <summary>Whether other features may add to the rewards of the grade.</summary>
    public bool CanHaveAdditionalRewards { get; init; }

    public event Action? OnRewardsChanged;

    public void Initialize()
    {
        Rewards = LocalUtils.CreateLocalRewardsWith(OwnRewards);
        Rewards.Initialize();
    }

    public void AddReward(CommonRewardEntity reward)
    {
        if (!CanHaveAdditionalRewards) return;
        Rewards.AddReward(reward);
        OnRewardsChanged?.Invoke();
    }

    public void AddReward(IReadOnlyList<CommonRewardEntity> rewards)
    {
        if (!CanHaveAdditionalRewards || rewards.Count == 0) return;
        foreach (var reward in rewards) Rewards.AddReward(reward);
        OnRewardsChanged?.Invoke();
    }

    public void RemoveReward(CommonRewardEntity reward)
    {
        if (!CanHaveAdditionalRewards) return;
        Rewards.RemoveReward(reward);
        OnRewardsChanged?.Invoke();
    }

    /// <summary>Calls back for each kind of thing that the grade brings, with how much of it.</summary>
    public void GetProfitInfo(Action<ProfitInfoType, int> callback)
    {
        if (Profit > 1) callback(ProfitInfoType.Profit, (int)Profit);
        if (ShouldAddEntity) callback(ProfitInfoType.NewEntity, 1);
        if (GrowsFaster) callback(ProfitInfoType.FasterGrowth, 1);
    }
}
