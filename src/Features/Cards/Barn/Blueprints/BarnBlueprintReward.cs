using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>An old recipe: with copies of some cards it makes a copy of another one.</summary>
public sealed class BarnBlueprintReward : RewardSO
{
    [Authored] public BarnCardRarity Rarity { get; private set; } = null!;

    /// <summary>The card that the recipe makes.</summary>
    [Authored(Distinct = true)] public BarnCardsReward Reward { get; private set; } = null!;

    /// <summary>The cards that the recipe takes.</summary>
    [Authored(Needed = true)] public List<BlueprintMergeData> Merges { get; private set; } = [];

    public override string RewardType => Reward.RewardType;

    public override IHandler BaseHandler => Reward.BaseHandler;

    public override IEnumerable<string> FindMistakes()
    {
        foreach (var mistake in base.FindMistakes()) yield return mistake;
        if (Merges.DistinctBy(static merge => merge.Card).Count() < Merges.Count) yield return "A recipe takes each card once: write its \"count\".";
    }

    public override IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        foreach (var mistake in base.FindMistakes(all)) yield return mistake;
        // Of recipes that lead in a circle, only the last one names it.
        var others = all.OfType<BarnBlueprintReward>().TakeWhile(other => other != this).ToList();
        var needed = Merges.ConvertAll(static merge => merge.Card);
        for (var i = 0; i < needed.Count; i++)
            foreach (var maker in others.Where(other => other.Reward == needed[i]))
                needed.AddRange(maker.Merges.ConvertAll(static merge => merge.Card).Except(needed));
        if (needed.Contains(Reward)) yield return "A recipe cannot take the card that it makes, nor one that is made of it.";
    }

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        BarnCardsManager.Instance.AddBlueprint(new BlueprintCollectData(MathUtils.RoundToInt(value), this), changeInfo);

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        BarnCardsManager.Instance.RemoveBlueprint(new BlueprintCollectData(MathUtils.RoundToInt(value), this), changeInfo);
}

/// <summary>Copies of a card that a recipe takes.</summary>
[Authored(Needed = true)]
public readonly record struct BlueprintMergeData(int Count, BarnCardsReward Card);

/// <summary>How many copies of a recipe the player gets or loses.</summary>
public readonly record struct BlueprintCollectData(int Count, BarnBlueprintReward Reward);
