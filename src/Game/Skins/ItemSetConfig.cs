using Farmstead.Economy;

namespace Farmstead.Skins;

/// <summary>Pieces that bring more when they are worn together.</summary>
public sealed class ItemSetConfig : ConfigAsset
{
    /// <summary>What so many worn pieces bring. Each step comes on top of those before.</summary>
    [Authored] public List<ItemKitConfigProfit> Profits { get; private set; } = [];

    /// <summary>Of all pieces that name none of their own.</summary>
    [Authored] public ItemRarityConfig? Rarity { get; private set; }
}

[Authored]
public sealed class ItemKitConfigProfit
{
    public int ItemsCount { get; set; }

    public ItemProfitInfo ProfitInfo { get; set; }
}

/// <summary>What all worn sets add to one channel.</summary>
public sealed class SetProfitInfo(ItemProfitConfig profit)
{
    public ItemProfitConfig Profit { get; } = profit;

    public float Value { get; set; }
}
