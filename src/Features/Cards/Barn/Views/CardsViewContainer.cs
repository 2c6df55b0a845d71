using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>
/// The barn's grid of all cards and recipes: first those that the player has, and of them those that can be made better. While
/// one looks, only what is found or used up changes the order: what is made better stays under the pointer.
/// </summary>
[Authored]
public sealed class CardsViewContainer
{
    /// <summary>Seconds in which the grid of cards scrolls by itself.</summary>
    private const float ScrollTime = 0.35f;

    [Authored] private SceneObject _cardsRoot = null!;
    [Authored] private BarnCardView _cardPrefab = null!;
    [Authored] private BarnBlueprintView _blueprintView = null!;

    private readonly FollowPhase _shown = new();
    private readonly List<BarnCardView> _cards = [];
    private readonly List<BarnBlueprintView> _blueprints = [];

    /// <summary>The views of all cards, in the order in which they are seen.</summary>
    private readonly List<ICardsContainerView> _cardViews = [];

    private bool _isSortingRefreshRequested;
    private Tween? _scrolling;

    [Authored] public CustomScrollRect Scroll { get; private set; } = null!;

    /// <summary>
    /// The first card that the player has, if possible one that can be made better at once; none while there is none.
    /// </summary>
    public BarnCardView? OwnedCardView => (BarnCardView?)(
        _cardViews.Find(static view => view is BarnCardView { IsPurchased: true, Entity.UpgradeAvailable.Value: true })
        ?? _cardViews.Find(static view => view is BarnCardView { IsPurchased: true }));

    public IReadOnlyList<ICardsContainerView> CardViews => _cardViews;

    public void Initialize(BarnCardsManager manager, ICanvasVisual visual)
    {
        foreach (var card in manager.Entities.Values)
        {
            _cardViews.Add(_cards.Spawn(_cardPrefab, _cardsRoot, card, visual));
            _shown.Hear(card.SaveData.IsPurchased, RequestRefreshSorting);
        }
        foreach (var blueprint in manager.Blueprints.Values)
        {
            _cardViews.Add(_blueprints.Spawn(_blueprintView, _cardsRoot, blueprint, visual));
            _shown.Hear(blueprint.Save.Count, RequestRefreshSorting);
        }
        EngineHost.Current.Drawing.BeforeDrawing += SortWhenAsked;
        _shown.AtEnd(() => EngineHost.Current.Drawing.BeforeDrawing -= SortWhenAsked);
        RefreshSorting();
    }

    public void Dispose()
    {
        _scrolling?.Kill();
        _shown.StopFollowing();
        _cards.Release();
        _blueprints.Release();
        _cardViews.Clear();
    }

    /// <summary>Sorts the cards once before the next frame is drawn, however much changes until then.</summary>
    public void RequestRefreshSorting() => _isSortingRefreshRequested = true;

    public void RefreshSorting()
    {
        _isSortingRefreshRequested = false;
        _cardViews.Sort(Compare);
        for (var i = 0; i < _cardViews.Count; i++) _cardViews[i].CardViewRoot.Object.SiblingIndex = i;
    }

    /// <summary>Scrolls the grid to the first card that matches, unless such a card is seen already.</summary>
    public void BringIntoView(Predicate<BarnCardEntity> match)
    {
        var views = _cardViews.OfType<BarnCardView>().Where(view => match(view.Entity)).ToList();
        if (views.Count == 0 || views.Exists(IsSeen)) return;
        var hidden = Scroll.ViewRect.Area.Max.Y - PlaceInView(views[0]).Max.Y;
        var place = Scroll.GetNormalizeFromLocal(Scroll.Content!.LocalPosition.Y + hidden, CustomScrollRect.AxisY);
        Scroll.StopMovement();
        _scrolling?.Kill();
        _scrolling = Tween.To(
            () => Scroll.VerticalNormalizedPosition, Scroll.SetVerticalNormalizedPosition, Math.Clamp(place, 0, 1), ScrollTime)
            .InRealTime();
    }

    private bool IsSeen(BarnCardView view)
    {
        var (place, window) = (PlaceInView(view), Scroll.ViewRect.Area);
        return place.Center.Y > window.Min.Y && place.Center.Y < window.Max.Y;
    }

    private Area PlaceInView(BarnCardView view) =>
        view.Rectangle.Area.Transform(view.Rectangle.LocalToWorld * Scroll.ViewRect.WorldToLocal);

    private static int Compare(ICardsContainerView x, ICardsContainerView y)
    {
        var order = y.IsPurchased.CompareTo(x.IsPurchased);
        if (order == 0) order = y.CardsContainerSortGroup.CompareTo(x.CardsContainerSortGroup);
        if (order == 0) order = y.CardsContainerSortPriority.CompareTo(x.CardsContainerSortPriority);
        return order != 0
            ? order
            : string.Compare(x.CardsContainerSortTieBreaker, y.CardsContainerSortTieBreaker, StringComparison.InvariantCulture);
    }

    private void SortWhenAsked()
    {
        if (_isSortingRefreshRequested) RefreshSorting();
    }
}
