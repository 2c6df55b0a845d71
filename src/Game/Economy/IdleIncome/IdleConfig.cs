using Farmstead.Core;
using Farmstead.Effects;

namespace Farmstead.Economy;

/// <summary>
/// A row of income cards whose prices rise by the same amount with each level. One of them earns while the game is closed.
/// </summary>
public sealed class IdleConfig : ConfigAsset
{
    /// <summary>All income cards. Each says itself where it stands among the others.</summary>
    [Authored] public List<IdleCardConfig> IdleCardConfigs { get; private set; } = [];

    [Authored] public GameImpactInfo LevelUpImpact { get; private set; } = new();

    [Authored] public GameImpactInfo FailLevelUpImpact { get; private set; } = new();

    [Authored(Text = true)] public string LevelFormatText { get; private set; } = "Level {0}";

    /// <summary>Seconds between two offers to raise a card for an advert, without money.</summary>
    [Authored] public float TimeBetweenFreeCards { get; private set; } = 30;

    /// <summary>Offers what was earned while the game was closed.</summary>
    [Authored, ResourceLink(typeof(IdlePopUp))] public ResourceAssetLink IncomePopup { get; private set; } = new();

    /// <summary>Extensions that add further rules to the income cards.</summary>
    [Authored] public List<IdleConfigExt> Exts { get; private set; } = [];

    public IdleCardConfig? GetIdleConfig(string kind) => IdleCardConfigs.Find(card => card.IdleType == kind);

    /// <summary>The level of a kind of card; none if there is no such card.</summary>
    public IdleLevelInfo? GetIdleLevelInfo(string kind, int level) =>
        GetIdleConfig(kind) is { } card ? new IdleLevelInfo(card.Modificator(level), card.NextPrice(level)) : null;
}

/// <summary>What a card brings on a level, and what the next one costs.</summary>
public readonly record struct IdleLevelInfo(float Modificator, int Price);

/// <summary>A card that the player raises level by level: what it costs and what it brings.</summary>
[Authored]
public sealed class IdleCardConfig
{
    /// <summary>The card's name in the save; "Moneys" earns while the game is closed.</summary>
    public string IdleType { get; set; } = "";

    public Sprite? CardIcon { get; set; }

    public Sprite? DisabledCardIcon { get; set; }

    [Authored(Text = true)] public string Name { get; set; } = "";

    /// <summary>The card's place among the others, counted from 0.</summary>
    public int PositionIndex { get; set; }

    /// <summary>Flies up when the player has raised it.</summary>
    public ParticleSystem? EffectUpgradeUi { get; set; }

    /// <summary>The price of the first level.</summary>
    public int StartPrice { get; set; }

    /// <summary>How much more each further level costs.</summary>
    public int PriceChangeValue { get; set; }

    /// <summary>What the card brings before the player has bought its first level.</summary>
    public float StartModificator { get; set; }

    /// <summary>What each level adds to what the card brings.</summary>
    public float ModificatorChangeValue { get; set; }

    /// <summary>How many levels there are, the one before the first included.</summary>
    public int MaxLevel { get; set; }

    public float Modificator(int level) => StartModificator + ModificatorChangeValue * level;

    /// <summary>What raising the card costs on a level.</summary>
    public int NextPrice(int level) => StartPrice + PriceChangeValue * level;

    public bool IsMaxLevel(int level) => level + 1 >= MaxLevel;
}
