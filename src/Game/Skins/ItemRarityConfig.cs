using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>How rare a piece of clothing is, and what that brings.</summary>
public sealed class ItemRarityConfig : ConfigAsset, ISelfChecking
{
    /// <summary>How rare the clothes are: the rarer, the higher.</summary>
    [Authored] public int Weight { get; private set; }

    [Authored(Text = true)] public string Text { get; private set; } = "";

    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>What every piece of clothing of this rarity brings, whatever else it does.</summary>
    [Authored] public UpgradableItemProfitInfo? IncomeProfit { get; private set; }

    /// <summary>Whether clothes of this rarity are there to make others better: one button picks them all.</summary>
    [Authored] public bool CanBeAutoUpgrade { get; private set; }

    /// <summary>How the rarity looks, and how fast its pieces of clothing get better.</summary>
    [Authored] public UiInfoSetups Info { get; private set; } = new ComplexUiInfoSetups();

    public IEnumerable<string> FindMistakes()
    {
        var look = new RarityInfo();
        Info.Setup(look, ItemRarityInfoTag.Default);
        if (look.ExpSettings?.Impl.CalculateExpForLvl.Evaluate(0) is not > 0)
            yield return "Clothes need \"expSettings\" in the \"info\" of their rarity, which begin above 0: they say when a piece gets better.";
    }

    /// <summary>How much a piece of clothing of this rarity adds to the income on a level.</summary>
    public float IncomeOf(int level) => IncomeProfit?.ValueCurveByLevel.Evaluate(level) ?? 0;

    public RarityInfo UiInfo(string? tag) => RarityInfoContainer.Instance.GetInfo(AnalyticsName, tag, Info);
}

/// <summary>The places of the interface for which a rarity can have a look of its own.</summary>
public static class ItemRarityInfoTag
{
    public const string Default = "";

    /// <summary>
    /// The tag for the look of the drawings by which clothes are made; what they are worth as material differs, too.
    /// </summary>
    public const string Blueprint = "Blueprint";
    public const string BlueprintExpand = "BlueprintExpand";
    public const string SetHeader = "SetHeader";
    public const string SetBackground = "SetBackground";
}

/// <summary>How a rarity of clothes looks in some place of the interface.</summary>
public sealed class RarityInfo : IUiInfo
{
    [Authored] public string Tag { get; private set; } = "";
    [Authored] public Sprite? Sprite { get; private set; }
    [Authored] private Color? _color;

    /// <summary>How much experience clothes of this rarity need to get better.</summary>
    [Authored] public CommonProgressionConfig? ExpSettings { get; private set; }

    public Color Color => _color ?? Color.Clear;

    public void SetupFromInfo(IUiInfo? sourceInfo)
    {
        if (sourceInfo is not RarityInfo source) return;
        if (Tag.Length == 0) Tag = source.Tag;
        Sprite ??= source.Sprite;
        _color ??= source._color;
        ExpSettings ??= source.ExpSettings;
    }
}

public sealed class RarityInfoContainer : UiInfoContainer<RarityInfo, RarityInfoContainer>;

public sealed class RaritySpecificUiInfoSetups : SpecificUiInfoSetups<RarityInfo>;

public sealed class RarityAdditionalUiInfoSetups : AdditionalUiInfoSetups<RarityInfo>;
