using Farmstead.Cafe;
using Farmstead.Economy;

namespace Farmstead.Skins;

/// <summary>A piece of Robin's clothing: how it looks on the figure, and what it brings while it is worn.</summary>
public sealed class CharacterSkinInfo : SkinInfo, IRendererSkinInfo
{
    /// <summary>
    /// The name of the skin on the figure's rig that shows the piece of clothing; left out, the piece changes nothing there.
    /// </summary>
    [Authored(Skins = true)] public string ItemSkinName { get; private set; } = "";

    [Authored] public List<UpgradableItemProfitInfo> ProfitInfos { get; private set; } = [];

    /// <summary>The set of clothes to which the piece belongs.</summary>
    [Authored] public ItemSetConfig? Set { get; private set; }

    /// <summary>The rarity; left out, that of the piece's set.</summary>
    [Authored] public ItemRarityConfig? OverrideRarity { get; private set; }

    /// <summary>The object that is put onto the figure.</summary>
    [Authored] public SceneObject? SkinObject { get; private set; }

    /// <summary>Further objects of the piece that are put onto the figure.</summary>
    [Authored] public List<ObjectSkinElement> SkinElements { get; private set; } = [];

    /// <summary>How parts of the figure are drawn while it wears the piece of clothing.</summary>
    [Authored] public List<RendererSkinElement> RendererElements { get; private set; } = [];

    IReadOnlyList<RendererSkinElement> IRendererSkinInfo.RendererSkinElements => RendererElements;

    [Authored] public bool CanDropFromChest { get; private set; } = true;

    /// <summary>The blueprint that uses this piece of clothing up to make a better one.</summary>
    public BlueprintReward? BlueprintReward { get; set; }

    public ItemRarityConfig? Rarity => OverrideRarity ?? Set?.Rarity;

    /// <summary>
    /// What the piece of clothing adds on a level to a number of the economy; false, and 0, when it adds nothing.
    /// </summary>
    public bool GetProfitInfo(ItemProfitConfig config, int level, out float value)
    {
        var info = Rarity?.IncomeProfit is { } income && income.Config == config
            ? income
            : ProfitInfos.Find(p => p.Config == config);
        value = info?.ValueCurveByLevel.Evaluate(level) ?? 0;
        return info is not null;
    }
}
