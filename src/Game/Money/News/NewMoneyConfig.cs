using Farmstead.Rewards;

namespace Farmstead.Money;

/// <summary>The words about money that the player gets for the first time.</summary>
public sealed class NewMoneyConfig : ConfigAsset
{
    /// <summary>All kinds of money that no lesson explains.</summary>
    [Authored] public List<NewMoney> Kinds { get; private set; } = [];
}

[Authored]
public sealed class NewMoney : ISelfChecking
{
    public RewardSO Reward { get; set; } = null!;

    /// <summary>How much money the player has when the words come; 0 for the first of its kind.</summary>
    public double Least { get; set; }

    /// <summary>The words that tell the player what a new kind of money is good for.</summary>
    [Authored(Text = true)] public string Words { get; set; } = "";

    public IEnumerable<string> FindMistakes()
    {
        if (Reward is LevelCurrencyReward && Least <= 0)
            yield return $"Nobody gets a first of {Reward.AssetPath}, which each place has from its start: its words need a \"least\".";
    }
}
