using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Something that has its place in the barn's grid: the view of a card or a recipe.</summary>
public interface ICardsContainerView
{
    /// <summary>Whether the player has the card.</summary>
    bool IsPurchased { get; }

    /// <summary>Is moved to the card's place in the grid.</summary>
    Component CardViewRoot { get; }

    /// <summary>The card's group in the barn: larger groups come first.</summary>
    int CardsContainerSortGroup { get; }

    /// <summary>The order of a card within its group in the barn: larger numbers come first.</summary>
    int CardsContainerSortPriority { get; }

    /// <summary>Orders cards that are alike by the alphabet.</summary>
    string CardsContainerSortTieBreaker { get; }
}

/// <summary>Shows a card of the barn, in the grid, by itself or as a reward.</summary>
public sealed class BarnCardView : BoundView<BarnCardView, BarnCardEntity, BarnCardViewExt>, ICardsContainerView
{
    private const int RarityPriority = 100000;
    private const int UpgradablePriority = 10000;
    private const int EnoughCopiesPriority = 1000;

    public bool IsPurchased => Entity.SaveData.IsPurchased.Value;

    public Component CardViewRoot => this;

    public int CardsContainerSortGroup => 0;

    public int CardsContainerSortPriority => Entity.Progression.CurrentLevel + Entity.Reward.Rarity.Priority * RarityPriority
        + (Entity.UpgradeAvailable.Value ? UpgradablePriority : 0) + (Entity.CanUpgradeByProgress ? EnoughCopiesPriority : 0);

    public string CardsContainerSortTieBreaker => Entity.Reward.FileName;
}

/// <summary>A part of a card's view that shows one thing about the card.</summary>
public abstract class BarnCardViewExt : OwnedPart<BarnCardView>
{
    public BarnCardView View => Owner;

    /// <summary>The shown card; none while the view is empty.</summary>
    protected BarnCardEntity Card => Owner.Entity;
}
