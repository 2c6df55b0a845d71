using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;

namespace Farmstead.Economy;

/// <summary>What an income card raises.</summary>
public enum IdleProgressionType
{
    None = 0,
    PassiveIncome = 1,
    IngameIncome = 2,
    Force = 3,
    Speed = 4,
    NewElement = 5,
    AddMoney = 6,
    Capacity = 7,
    Health = 8,
}

/// <summary>Says for which cards an advert can pay.</summary>
public enum IdleProgressionAdDistributionType
{
    None = 0,
    LastUpgraded = 1,
    AllAvailable = 2,
}

/// <summary>A deck of income cards, each of which raises one thing.</summary>
public sealed class IdleProgressionConfig : ConfigAsset
{
    /// <summary>The cards of the deck, in the order in which they are shown.</summary>
    [Authored] public List<IdleProgressionConfigInfoBase> Configs { get; private set; } = [];

    /// <summary>How the card of the passive income pays for the time away.</summary>
    [Authored] public OfflineRewardConfig? OfflineConfig { get; private set; }

    [Authored(Text = true)] public string MaxLevelText { get; private set; } = "MAX";

    [Authored(Text = true)] public string PriceFormat { get; private set; } = "{0}";

    [Authored(Text = true)] public string ZeroPriceFormat { get; private set; } = "FREE";

    /// <summary>What a card shows as its price when an advert pays for it.</summary>
    [Authored(Text = true)] public string AdLevelText { get; private set; } = "FREE";

    /// <summary>Whether the shown level also counts those that the player had before a reset.</summary>
    [Authored] public bool ShowRealLevelNumber { get; private set; } = true;

    [Authored(Text = true)] public string LevelFormatText { get; private set; } = "LEVEL {0}";

    /// <summary>Seconds between two cards that an advert pays for.</summary>
    [Authored] public float TimeBetweenFreeCards { get; private set; } = 30;

    /// <summary>How often a card must be paid with money before an advert can pay for it again.</summary>
    [Authored] public int LevelCountBetweenFreeCards { get; private set; }

    /// <summary>How many digits short prices have; below 0 all that matter.</summary>
    [Authored] public int PriceAmountNumbers { get; private set; } = -1;

    /// <summary>By what a reset multiplies the prices, by the number of finished levels.</summary>
    [Authored] public Curve PriceMultiplier { get; private set; } = new(new CurveKey(0, 1));

    [Authored] public IdleProgressionAdDistributionType AdDistributionType { get; private set; } =
        IdleProgressionAdDistributionType.LastUpgraded;

    /// <summary>By what a reset multiplies the prices after so many finished levels.</summary>
    public float PriceMultiplierForIndex(int index) => PriceMultiplier.Evaluate(index);
}

/// <summary>One income card: what it is about, and how it grows.</summary>
public sealed class IdleProgressionConfigInfoBase : ConfigAsset
{
    /// <summary>What the statistics call a purchase of the card.</summary>
    [Authored] public string AnalyticsName { get; private set; } = "";

    [Authored(Text = true)] public string Header { get; private set; } = "";

    /// <summary>The card's kind: there is one card of each.</summary>
    [Authored] public IdleProgressionType Type { get; private set; }

    [Authored] public SpendSettingsBase SpendSettings { get; private set; } = null!;

    /// <summary>A second currency in which the same price is paid as well. An advert never takes its place.</summary>
    [Authored] public SpendSettingsBase? SpendSettingsWithoutAdSpending { get; private set; }

    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];

    /// <summary>Whether there is always a further level.</summary>
    [Authored] public bool IsInfinityProgression { get; private set; }

    /// <summary>The card's prices by level. The end of the curve is the last level.</summary>
    [Authored] public Curve PriceCurve { get; private set; } = new();

    /// <summary>Whether prices are written short, such as 2.1K for 2104.</summary>
    [Authored] public bool ShouldSimplifyPrice { get; private set; } = true;

    [Authored] public bool CanUseAdOnNotEnoughCurrency { get; private set; } = true;

    /// <summary>What the card brings on each level.</summary>
    [Authored] public Curve ValueCurve { get; private set; } = new();

    /// <summary>Whether what the card brings is written short, such as 2.1K for 2104.</summary>
    [Authored] public bool ShouldSimplifyValue { get; private set; } = true;

    /// <summary>Whether the number is rounded up where it is written in full.</summary>
    [Authored] public bool ShouldRoundToIntValue { get; private set; } = true;

    [Authored(Text = true)] public string ValueTextFormat { get; private set; } = "{0}";

    /// <summary>The level to which a reset leads back.</summary>
    [Authored] public int ResetLevel { get; private set; }

    [Authored] public Sprite? ActiveSprite { get; private set; }

    [Authored] public Sprite? DisabledSprite { get; private set; }

    [Authored] public Sprite? BackgroundSprite { get; private set; }

    [Authored] public Sprite? DisabledBackgroundSprite { get; private set; }

    /// <summary>The card's own row in the list, in place of the usual one.</summary>
    [Authored] public IdleProgressionUiElement? UiPrefab { get; private set; }

    /// <summary>Plays when the player has bought the next level.</summary>
    [Authored] public ParticleSystem? EffectUpgradeUi { get; private set; }

    /// <summary>Whether the card looks closed also while an advert can pay for it.</summary>
    [Authored] public bool IsLockedByAd { get; private set; }

    /// <summary>How many levels the card may be ahead of others.</summary>
    [Authored] public List<IdleRestrictDiffInfo> RestrictInfos { get; private set; } = [];

    [Authored] public GameImpactInfo UpgradeImpact { get; private set; } = new();

    [Authored] public GameImpactInfo FailUpgradeImpact { get; private set; } = new();

    public bool IsMaxLevel(int level) => !IsInfinityProgression && level >= (int)PriceCurve.End;
}

/// <summary>The card has to wait while it is so many levels ahead of another one.</summary>
[Authored]
public sealed class IdleRestrictDiffInfo
{
    public IdleProgressionType WithType { get; set; }

    public int LevelDiff { get; set; }

    /// <summary>Below this level the card need not wait.</summary>
    public int MinLevel { get; set; } = -1;
}
