using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Cafe;

/// <summary>A kind of animal that is fed: its food, how long that lasts, and what the animal gives for it.</summary>
public sealed class FeedableAnimalConfig : ConfigAsset, ISelfChecking
{
    /// <summary>The food whose store keeps its pot.</summary>
    [Authored(Distinct = true)] private RewardSO _pot = null!;

    /// <summary>The picture on the animal's bowl.</summary>
    [Authored] public Sprite Bowl { get; private set; } = null!;

    /// <summary>One portion as it comes from the pot.</summary>
    [Authored] public CommonRewardEntity CookReward { get; private set; } = null!;

    /// <summary>How long one portion cooks.</summary>
    [Authored(Needed = true)] public TimeInfo CookDuration { get; private set; }

    /// <summary>How long the animal is full after a meal.</summary>
    [Authored(Needed = true)] public TimeInfo FeedDuration { get; private set; }

    /// <summary>
    /// What the player gets for feeding it. An amount of money is multiplied by what the stalls bring for one piece each.
    /// </summary>
    [Authored] public CommonRewardEntity FeedReward { get; private set; } = null!;

    /// <summary>How much the animal eats.</summary>
    [Authored] public CommonSpendInfo FeedSpendInfo { get; private set; } = new();

    /// <summary>While these conditions hold, the animal gets hungry and its food is cooked.</summary>
    [Authored] public List<CommonConditionBase> CookConditions { get; private set; } = [];

    /// <summary>The conditions for the animal's food to be given as a reward as well.</summary>
    [Authored] public List<CommonConditionBase> RewardConditions { get; private set; } = [];

    /// <summary>The pot for the animal's food, always that of the running game.</summary>
    public IFeedableCurrencyHandler Handler => (IFeedableCurrencyHandler)_pot.BaseHandler!;

    /// <summary>The store from which it eats.</summary>
    public ICurrencyHandler Food => (ICurrencyHandler)FeedSpendInfo.Settings!.Implementation;

    public IEnumerable<string> FindMistakes()
    {
        if (FeedSpendInfo.Settings is null) yield return "\"feedSpendInfo\" names no food in its \"settings\": without it the game does not start.";
    }

    /// <summary>What feeding it brings now.</summary>
    public CommonRewardEntity CreateFeedReward()
    {
        var reward = LocalUtils.CreateLocalReward(FeedReward);
        if (reward.Reward is LevelCurrencyReward)
            reward.Value = Math.Round(reward.Value * ProfitService.Instance.GiftIncome.Value);
        return reward;
    }
}

/// <summary>Marks a currency as food for animals.</summary>
public sealed class FeedableCurrencyDataExt : CurrencyDataExt
{
    /// <summary>Who eats this food.</summary>
    [Authored] public FeedableAnimalConfig Config { get; private set; } = null!;
}
