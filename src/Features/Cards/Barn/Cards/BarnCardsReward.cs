using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>A card of the barn. The first copy brings it, further ones and barn stamps raise its level.</summary>
public sealed class BarnCardsReward : RewardSO
{
    /// <summary>The most that one card can add to a number of the economy.</summary>
    private const float MostAdded = 2;

    [Authored] public BarnCardRarity Rarity { get; private set; } = null!;

    /// <summary>A line about who or what the card shows.</summary>
    [Authored(Text = true, Distinct = true)] public string Description { get; private set; } = "";

    /// <summary>The numbers of the economy that the card adds to.</summary>
    [Authored(Needed = true)] public List<BarnCardProfitInfo> ProfitInfos { get; private set; } = [];

    public override string RewardType => RewardTypes.BarnCard;

    public override IHandler BaseHandler => BarnCardsManager.Instance;

    private Sprite? Picture
    {
        get
        {
            var look = new RewardUiInfo();
            RewardInfoSetups.Setup(look, "");
            return look.Sprite;
        }
    }

    public override IEnumerable<string> FindMistakes()
    {
        foreach (var mistake in base.FindMistakes()) yield return mistake;
        var best = Rarity.CardsCountProgression.LevelsCount;
        foreach (var info in ProfitInfos)
        {
            if (info.TargetLevel > best)
                yield return $"\"targetLevel\" is {info.TargetLevel}, but a card as rare as this one ends at level {best}.";
            if (info.ValuesProgression.CalculateExpForLvl.Evaluate(best - 1) <= 0)
                yield return $"The card adds nothing to {info.Config.Name} at its best level.";
            if (info.ValuesProgression.CalculateExpForLvl.Evaluate(best - 1) is > MostAdded and var most)
                yield return $"The card adds {most:P0} to {info.Config.Name} at its best level: 0.1 is a tenth.";
        }
    }

    public override IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        foreach (var mistake in base.FindMistakes(all)) yield return mistake;
        if (all.OfType<BarnCardsReward>().TakeWhile(card => card != this).FirstOrDefault(card => Picture == card.Picture) is { } twin)
            yield return $"{twin.FileName} has the same picture: players would take them for one.";
    }

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        BarnCardsManager.Instance.AddCard(new BarnCardCollectData(MathUtils.RoundToInt(value), this), changeInfo);

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        BarnCardsManager.Instance.RemoveCard(new BarnCardCollectData(MathUtils.RoundToInt(value), this), changeInfo);
}

/// <summary>Copies of a card that come or go.</summary>
public readonly record struct BarnCardCollectData(int Count, BarnCardsReward Reward);

/// <summary>What the card adds to a number of the economy.</summary>
[Authored]
public sealed class BarnCardProfitInfo
{
    [Authored(Distinct = true)] public ItemProfitConfig Config { get; set; } = null!;

    /// <summary>What the card adds at each of its levels.</summary>
    public ProgressionConfigImpl ValuesProgression { get; set; } = null!;

    /// <summary>
    /// The level of the card, as players count them, from which on it adds something to the economy; left out, with the first
    /// copy.
    /// </summary>
    public int TargetLevel { get; set; } = -1;
}
