using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>A pack of cards. It is opened as soon as the player gets it, or waits in the barn.</summary>
public sealed class CardPackReward : CustomizableRewardSO<CardPackHandler, CardPackReward>
{
    [Authored] public CardPackRewardUnpackImpl UnpackImpl { get; private set; } = null!;

    [Authored] public List<CardPackRewardConfigExt> Exts { get; private set; } = [];

    public override string RewardType => RewardTypes.BarnCard;

    public override CardPackHandler Handler => CardPackHandler.Instance;

    public override bool CanCollect => BarnCardsManager.IsStarted && BarnCardsManager.Instance.IsOpen;

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => Exts.TryGetTElement(out ext);

    protected override IEnumerable<RewardSO> FindContents(IReadOnlyList<ConfigAsset> all) => UnpackImpl.FindContents(all);

    protected override CardPackReward DataForAdd(double value) => this;

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo)
    {
        for (var i = MathUtils.RoundToInt(value); i > 0; i--) Handler.AddResource(this, changeInfo);
    }

    /// <summary>Does nothing: the pack is open already, and cannot be taken back.</summary>
    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) { }
}

/// <summary>A further property of some packs.</summary>
public abstract class CardPackRewardConfigExt;

/// <summary>The pack opens without being pressed.</summary>
public sealed class AutoOpenPackConfigExt : CardPackRewardConfigExt;

/// <summary>Lets a pack of cards look different from others, also when it is opened together with them.</summary>
public sealed class OwnLookPackConfigExt : CardPackRewardConfigExt
{
    [Authored(Needed = true), ResourceLink(typeof(RewardChestUiController))] private ResourceAssetLink _opening = new();

    public RewardChestUiController Opening => _opening.GetLoadedAssetAs<RewardChestUiController>()!;
}

/// <summary>Decides what is in a pack.</summary>
public abstract class CardPackRewardUnpackImpl
{
    /// <summary>The cards of the pack, drawn anew each time; none when there is nothing to draw.</summary>
    public abstract CommonRewardEntity? Unpack { get; }

    /// <summary>What else than cards can be in such a pack.</summary>
    public virtual IEnumerable<RewardSO> FindContents(IReadOnlyList<ConfigAsset> all) => [];
}

/// <summary>Copies of a card or recipe, whose rarity is drawn first.</summary>
public sealed class RandomUnpackImpl : CardPackRewardUnpackImpl, ISelfChecking
{
    [Authored] public RandomData<RandomCardPackData> RandomData { get; private set; } = new();

    public override CommonRewardEntity? Unpack =>
        RandomData.RandomInfo() is { } info && BarnCardsManager.Instance.GetRewardByRarity(info.Rarity) is { } reward
            ? new CommonRewardEntity(reward, DrawCount((reward as BarnCardsReward)?.Rarity ?? info.Rarity))
            : null;

    public IEnumerable<string> FindMistakes()
    {
        var sum = RandomData.RecalculateSum();
        foreach (var info in RandomData.Infos)
            if (Math.Abs(info.Chance / sum * 100 - info.ChancePercent) is var off && off > 1)
                yield return $"{info.Rarity.Name} is drawn in {info.Chance / sum:P0}, but players read {info.ChancePercent}% in \"chancePercent\".";
    }

    /// <summary>A new card may be of another rarity than the drawn one, even of one that the pack does not name.</summary>
    private int DrawCount(BarnCardRarity rarity) =>
        RandomData.Infos.FirstOrDefault(info => info.Rarity == rarity) is { Count: var count } ? Chance.Range(count.Min, count.Max + 1) : 1;
}

/// <summary>A pack that holds the same reward each time.</summary>
public sealed class SpecificCardPackRewardUnpackImpl : CardPackRewardUnpackImpl
{
    [Authored] private CommonRewardEntity _reward = null!;

    public override CommonRewardEntity Unpack => new(_reward);

    public override IEnumerable<RewardSO> FindContents(IReadOnlyList<ConfigAsset> all) => [_reward.Reward];
}

/// <summary>What such packs hold on the level that they have just now.</summary>
public sealed class UpgradablePackUnpackImpl : CardPackRewardUnpackImpl
{
    public override CommonRewardEntity? Unpack => BarnCardsManager.Instance.UpgradablePack.CurrentPack.Value?.UnpackImpl.Unpack;

    public override IEnumerable<RewardSO> FindContents(IReadOnlyList<ConfigAsset> all) =>
        all.OfType<UpgradableCardPackConfig>().SelectMany(static growth => growth.Upgrades);
}

/// <summary>A draw of a number of copies of a card of one rarity.</summary>
public sealed class RandomCardPackData : RandomDataInfo
{
    /// <summary>How many cards, both ends included.</summary>
    [Authored(Needed = true)] public MinMaxInt Count { get; private set; } = new(1, 1);

    [Authored] public BarnCardRarity Rarity { get; private set; } = null!;
}
