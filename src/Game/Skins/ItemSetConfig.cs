using Farmstead.Economy;
using Farmstead.Effects;
using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>A set of clothes, which bring more when they are worn together.</summary>
public sealed class ItemSetConfig : ConfigAsset, ICheckedAmongAll
{
    /// <summary>Names the set in saves.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    [Authored(Text = true)] public string SetName { get; private set; } = "";

    [Authored] public string AnalyticsKey { get; private set; } = "";

    /// <summary>A small picture beside the pieces.</summary>
    [Authored] public Sprite? Icon { get; private set; }

    [Authored] public Sprite? SetImage { get; private set; }

    /// <summary>Heard and felt on the farm when the player has found the last piece.</summary>
    [Authored] public GameImpactInfo WholeImpact { get; private set; } = new();

    /// <summary>What the set raises most, such as the income or the cooking speed.</summary>
    [Authored] public ItemProfitConfig? MainProfit { get; private set; }

    /// <summary>What is added, by how many of the pieces are worn. Each step comes on top of those before.</summary>
    [Authored(Needed = true)] public List<ItemKitConfigProfit> Profits { get; private set; } = [];

    /// <summary>The rarity of all pieces that name none of their own.</summary>
    [Authored] public ItemRarityConfig? Rarity { get; private set; }

    /// <summary>What so many worn pieces add to a number of the economy.</summary>
    public float ProfitOf(ItemProfitConfig channel, int worn) =>
        Profits.Where(step => step.ItemsCount <= worn && step.ProfitInfo.Config == channel)
            .Sum(static step => step.ProfitInfo.Value);

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        var kinds = all.OfType<IItemSkinReward>().Where(piece => piece.CharacterSkinInfo.Set == this)
            .GroupBy(static piece => piece.SkinType).ToList();
        foreach (var kind in kinds.Where(static kind => kind.Count() > 1))
            yield return $"{string.Join(" and ", kind.Cast<RewardSO>().Select(static piece => piece.FileName))} cannot be worn together, and are both in this set.";
        foreach (var step in Profits.Where(step => kinds.Count > 0 && step.ItemsCount > kinds.Count))
            yield return $"\"itemsCount\" is {step.ItemsCount}, but the set has {kinds.Count} pieces to wear at once.";
    }
}

[Authored]
public sealed class ItemKitConfigProfit
{
    [Authored(Needed = true)] public int ItemsCount { get; set; }

    public ItemProfitInfo ProfitInfo { get; set; }
}

/// <summary>What all worn sets add to one number of the economy.</summary>
public sealed class SetProfitInfo(ItemProfitConfig profit)
{
    public ItemProfitConfig Profit { get; } = profit;

    public float Value { get; set; }
}
