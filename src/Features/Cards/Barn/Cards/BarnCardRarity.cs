using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>How rare a barn card is, how many copies its levels take, and what they cost.</summary>
public sealed class BarnCardRarity : ConfigAsset, ISelfChecking
{
    /// <summary>The rank of a card's rarity, the rarer the higher: it decides which cards come first.</summary>
    [Authored(Optional = true), Guid] public int Priority { get; private set; }

    /// <summary>The rarity's place in lists that have one thing for each rarity.</summary>
    [Authored(Optional = true), Guid] public int Index { get; private set; }

    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>How many copies have gone into a card at each level, from 0 on.</summary>
    [Authored] public ProgressionConfigImpl CardsCountProgression { get; private set; } = null!;

    /// <summary>The currency that an upgrade of a card is paid with.</summary>
    [Authored] public SpendMultiStateInfo UpgradeInfo { get; private set; } = new();

    /// <summary>What upgrading a card costs on each of its levels.</summary>
    [Authored] public ProgressionConfigImpl UpgradeValueProgression { get; private set; } = null!;

    [Authored] public UiInfoSetups Info { get; private set; } = new BarnRarityComplexInfoSetup();

    public BarnRarityInfo UiInfo(string tag) => UiInfo(AnalyticsName, tag);

    public BarnRarityInfo UiInfo(string id, string tag) => BarnRarityInfoContainer.Instance.GetInfo(id, tag, Info);

    public IEnumerable<string> FindMistakes()
    {
        if (CardsCountProgression.CalculateExpForLvl.Keys[0].Value != 0)
            yield return "\"cardsCountProgression\" has to begin with 0: nobody needs copies for the first level of a card.";
        if (UpgradeInfo.SpendInfo.Settings is null)
            yield return "The price in \"upgradeInfo\" needs \"settings\": nobody could upgrade such cards.";
    }
}

/// <summary>The places in the interface where a rarity of barn cards can have a look of its own.</summary>
public static class BarnRarityInfoTag
{
    public const string BlueprintDefault = "BlueprintDefault";
    public const string BlueprintPopup = "BlueprintPopup";
    public const string CardPopup = "CardPopup";
    public const string Header = "Header";
    public const string ChancePopup = "ChancePopup";
}

/// <summary>
/// How a rarity of barn cards looks in some place of the interface. Whatever is left out comes from its general look.
/// </summary>
public sealed class BarnRarityInfo : IUiInfo
{
    [Authored(Words = typeof(BarnRarityInfoTag))] public string Tag { get; private set; } = "";
    [Authored] private Color? _color;

    /// <summary>The pad behind the card's picture.</summary>
    [Authored] public Sprite? PadSprite { get; private set; }

    [Authored(Text = true, Optional = true)] public string Name { get; private set; } = "";

    public Color Color => _color ?? Color.White;

    public void SetupFromInfo(IUiInfo? sourceInfo)
    {
        if (sourceInfo is not BarnRarityInfo source) return;
        _color ??= source._color;
        PadSprite ??= source.PadSprite;
        if (Name.Length == 0) Name = source.Name;
    }
}

public sealed class BarnRarityInfoContainer : UiInfoContainer<BarnRarityInfo, BarnRarityInfoContainer>;

public sealed class BarnRaritySpecificInfoSetup : SpecificUiInfoSetups<BarnRarityInfo>;

public sealed class BarnRarityAdditionalInfoSetup : AdditionalUiInfoSetups<BarnRarityInfo>;

public sealed class BarnRarityComplexInfoSetup : ComplexUiInfoSetups;
