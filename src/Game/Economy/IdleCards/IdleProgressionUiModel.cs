using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>Whether an income card can be bought.</summary>
public enum IdleProgressionCardState
{
    None = 0,
    Unlocked = 1,

    /// <summary>The player cannot pay for the income card now, but perhaps with an advert.</summary>
    Locked = 2,

    /// <summary>The income card has no further level.</summary>
    LockedMax = 3,

    /// <summary>The income card is raised for an advert.</summary>
    ADS = 4,

    /// <summary>The player cannot pay the card now, and not with an advert either.</summary>
    LockedWithoutAdSpending = 5,
}

/// <summary>The words on an income card, with a value in them.</summary>
public readonly record struct IdleCardText(string Format, string Value = "");

/// <summary>A card that can be raised again and again, as players see it.</summary>
public sealed class IdleProgressionUiModel(string header, Sprite? icon, Sprite? disabledIcon, Action<IdleProgressionUiModel> buy)
{
    /// <summary>Raised when the player has bought a further level of the income card.</summary>
    public ActionsContainer SuccessUpgradeEvent { get; } = new();

    /// <summary>What else an income card wants of the row of the list in which it is shown.</summary>
    public IdleProgressionConfigInfoBase? Look { get; init; }

    /// <summary>Flies up from the row of the income card when the player has raised it.</summary>
    public ParticleSystem? EffectUpgradeUi { get; init; }

    public string Header { get; } = header;

    public Sprite? Icon { get; } = icon;

    public Sprite? DisabledIcon { get; } = disabledIcon;

    public IdleProgressionCardState State { get; set; }

    public double Price { get; set; }

    public IdleCardText LevelText { get; set; }

    public IdleCardText ValueText { get; set; }

    public IdleCardText PriceText { get; set; }

    /// <summary>Buys the next level of the income card, if it can be paid.</summary>
    public void TryBuyCard() => buy(this);
}

/// <summary>A feature with income cards, whose levels the player can buy.</summary>
public interface IIdleProgressionManager
{
    /// <summary>Raised when the income cards look different.</summary>
    ActionsContainer OnRefreshEvent { get; }

    IReadOnlyList<IdleProgressionUiModel> Models { get; }

    void Refresh();
}

/// <summary>Part of the request for a screen that shows income cards: says which cards those are.</summary>
public interface IIdleProgressionUiShowInfo
{
    IIdleProgressionManager ProgressionManager { get; }
}
