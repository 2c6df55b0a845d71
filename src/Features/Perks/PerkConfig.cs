using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Saving;

namespace Farmstead.Perks;

public enum PerkState
{
    /// <summary>A talent that Robin has still to learn.</summary>
    None = 0,
    Owned = 1,
}

/// <summary>How the cloth is cut on which a talent lies: each place that shows one has a shape of its own.</summary>
public enum PerkCloth
{
    Patch,
    Strip,
    Block,
    Top,
}

/// <summary>What is saved of how far Robin is with a talent.</summary>
/// <param name="Level">The talent's level, counted from 0; players read it counted from 1.</param>
[Authored]
public record struct PerkSaveInfo(PerkState State, int Level);

/// <summary>What is saved of Robin's talents, by their ids.</summary>
[SaveName("PerksSaveData")]
public sealed class PerksSaveData : StovanicSaveData
{
    [StovanicSave] public Dictionary<string, PerkSaveInfo> Perks { get; private set; } = [];
}

/// <summary>A talent of Robin's: learned once, then practised level by level, it goes along to every place.</summary>
public sealed class PerkConfig : ConfigAsset, ISelfChecking
{
    /// <summary>The talent's name in saves.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    /// <summary>The talent's name in the statistics.</summary>
    [Authored] public string AnalyticsName { get; private set; } = "";

    [Authored(Text = true)] public new string Name { get; private set; } = "";

    /// <summary>What the talent is good for.</summary>
    [Authored(Text = true)] public string Description { get; private set; } = "";

    /// <summary>The words before the talent's value.</summary>
    [Authored(Text = true)] public string ValueDescription { get; private set; } = "";

    [Authored] public Sprite? Sprite { get; private set; }

    /// <summary>The talent's picture for wide windows: twice as large, with lines as fine as elsewhere.</summary>
    [Authored] public Sprite? LargeSprite { get; private set; }

    /// <summary>The cloth that the talent's picture is sewn on, in the list.</summary>
    [Authored] public Sprite? Patch { get; private set; }

    /// <summary>The talent's piece of cloth as a strip, where the player looks at it closely.</summary>
    [Authored] public Sprite? Strip { get; private set; }

    /// <summary>The talent's block of the quilt that wide windows show.</summary>
    [Authored] public Sprite? Block { get; private set; }

    /// <summary>The upper part of the card on which a wide window shows it large.</summary>
    [Authored] public Sprite? Top { get; private set; }

    /// <summary>What learning the talent costs.</summary>
    [Authored] public CommonSpendInfo BuySpendInfo { get; private set; } = new();

    /// <summary>The currency that practising the talent is paid with.</summary>
    [Authored] public CommonSpendInfo UpgradeInfo { get; private set; } = new();

    /// <summary>What practising it costs on each level. The last key of the curve stands at the highest level.</summary>
    [Authored] public Curve UpgradePrice { get; private set; } = new();

    /// <summary>What each level adds to the numbers of the economy.</summary>
    [Authored(Rising = true)] public Curve ValueCurve { get; private set; } = new();

    /// <summary>The numbers of the economy that the talent adds to.</summary>
    [Authored(Needed = true)] public List<ItemProfitConfig> LinkProfits { get; private set; } = [];

    /// <summary>How the talent's value is written.</summary>
    [Authored] public ValueConvertImpl ValueConvert { get; private set; } = new PercentValueConvertImpl();

    /// <summary>Whether a new player has it, and on which level.</summary>
    [Authored] public PerkSaveInfo DefaultSaveInfo { get; private set; }

    public IEnumerable<string> FindMistakes()
    {
        if (UpgradePrice.Keys is [.., var dearest] && ValueCurve.Keys is [.., var best] && dearest.Time != best.Time)
            yield return $"The \"valueCurve\" ends at level {best.Time}, but the \"upgradePrice\" at {dearest.Time}.";
    }

    public Sprite? FindCloth(PerkCloth cut) => cut switch
    {
        PerkCloth.Strip => Strip,
        PerkCloth.Block => Block,
        PerkCloth.Top => Top,
        _ => Patch,
    };
}

/// <summary>All talents, in the order in which they are shown.</summary>
public sealed class PerksContainer : ConfigAsset, ISelfChecking
{
    [Authored(Needed = true)] public List<PerkConfig> Perks { get; private set; } = [];

    public IEnumerable<string> FindMistakes() =>
        from perk in Perks.Skip(1)
        where perk.BuySpendInfo.Value <= 0
        select $"{perk.AssetPath} costs nothing: only the first talent is a present.";
}
