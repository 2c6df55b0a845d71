using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>A tab of the wardrobe that can say that something waits on it.</summary>
public interface INotificationSection
{
    ChangeableValue<bool> SectionNotification { get; }
}

/// <summary>
/// Shows the clothes of one kind that the player has, the worn piece first and then the best, those that can be had here, and
/// the blueprints for them.
/// </summary>
public sealed class ItemsInventorySection : SkinShopSectionBase, INotificationSection
{
    /// <summary>Any piece of the tab's kind of clothing, which tells the kind.</summary>
    [Authored] private RewardSO _defaultReward = null!;

    /// <summary>The template that is copied for each empty place among the clothes.</summary>
    [Authored] private SkinView _emptyItem = null!;

    [Authored] private SceneObject _root = null!;

    /// <summary>
    /// The place for what is worn, where that lies apart. Of each piece of clothing only the best one is seen then, on all others
    /// like it.
    /// </summary>
    [Authored] private SceneObject? _wornRoot;

    /// <summary>How many places in the list of clothes are seen at least.</summary>
    [Authored] private int _minSkinButtons = 10;

    [Authored] private BlueprintInventorySection? _blueprintSection;

    [Authored] public CustomScrollRect ScrollRect { get; private set; } = null!;

    /// <summary>
    /// How fast the list of clothes scrolls after another tab: it gets to its first piece in 1 / speed seconds.
    /// </summary>
    [Authored] private float _scrollSpeedToCurrentItem = 3;

    private static readonly Vector2 Top = new(0, 1);

    private readonly List<SkinView> _emptyButtons = [];

    /// <summary>
    /// The ids of the clothes in the order in which they lay when the player got one of them here. It stays as long as the
    /// window is open: else a further press on the same spot would pay for what has moved there.
    /// </summary>
    private List<string> _keptOrder = [];

    private Routine? _focus;

    public ChangeableValue<bool> SectionNotification { get; } = new();

    public override ISkinHandler SkinHandler => ((ISkinReward)_defaultReward).SkinHandler;

    /// <summary>Whether there is a piece of clothing that the player has not seen yet, or something to do with one.</summary>
    public bool HasNews => Store.CanNotifySection.Value
        || Store.PurchasedSkinEntities.Values.Any(static alike => SkinViews.IsUnseen(alike));

    private IEnumerable<SkinRewardEntity> Pieces => Store.PurchasedSkinEntities.Values.SelectMany(static alike => alike);

    /// <summary>
    /// Piles of clothes, the one that is seen first: pieces alike lie on each other, only those that are equally good where there
    /// is room for that.
    /// </summary>
    private IEnumerable<IReadOnlyList<SkinRewardEntity>> Piles => Pieces
        .Where(piece => !piece.Reward.IsDefault && (_wornRoot is null || !piece.IsUsed))
        .GroupBy(piece => (piece.Id, _wornRoot is null ? Level(piece) : 0))
        .Select(static alike => alike.OrderByDescending(static piece => piece.IsUsed).ThenByDescending(Level).ToList());

    private ICharacterSkinsHandler Store => (ICharacterSkinsHandler)SkinHandler;

    /// <summary>Scrolls to the first piece of clothing, from where another list was left.</summary>
    public void FocusFrom(Vector2 position)
    {
        StopFocusing();
        ScrollRect.NormalizedPosition = position;
        _focus = StartRoutine(
            ScrollViewFocusFunctions.LerpToScrollPositionCoroutine(ScrollRect, Top, _scrollSpeedToCurrentItem));
    }

    /// <summary>The view of a piece of clothing, or of the one that lies on it.</summary>
    public SkinView? FindView(SkinRewardEntity piece) => CreatedButtons.FirstOrDefault(view => view.Entity == piece)
        ?? CreatedButtons.FirstOrDefault(view => view.Entity!.Id == piece.Id && !view.Entity.IsUsed);

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        Store.OnChangeUsedSkin += OnWornChanged;
        Store.OnAddNewSkin += OnPieceCame;
        Store.OnRemoveSkin += OnPiecesChanged;
        Store.OnChangeAnyNew += RefreshNotification;
        ScrollRect.OnBeginDragEvent += StopFocusing;
        this.AtEnd(() =>
        {
            Store.OnChangeUsedSkin -= OnWornChanged;
            Store.OnAddNewSkin -= OnPieceCame;
            Store.OnRemoveSkin -= OnPiecesChanged;
            Store.OnChangeAnyNew -= RefreshNotification;
            ScrollRect.OnBeginDragEvent -= StopFocusing;
        });
        this.Hear(IsActive, RefreshNotification);
        this.Follow(Store.CanNotifySection, RefreshNotification);
        _blueprintSection?.Initialize(VisualRoot);
        ScrollRect.ForceFocus(Top);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        StopFocusing();
        _keptOrder = [];
        _blueprintSection?.Dispose();
    }

    /// <summary>The player has seen which clothes are new.</summary>
    protected override void DisposeSectionImpl()
    {
        foreach (var piece in Pieces.Where(static piece => piece.IsNewSkin.Value)) piece.SetNew(false);
    }

    protected override void InitializeShopButtonsImpl()
    {
        if (_wornRoot is not null && Store.UsedSkinEntity is { } worn) CreateSkinButton(worn, _wornRoot, SkinUiInfoTag.WornItem);
        foreach (var alike in Piles)
            if (CreateSkinButton(alike[0], _root, SkinUiInfoTag.InventoryItem).TryGetExt<CountSkinUiElementExt>(out var pile))
                pile.SetCount(alike.Count);
        // Clothes that the player can still get come last.
        foreach (var reward in SkinHandler.AvailableSkinsRewards.Values.Where(reward => !SkinHandler.HasResource(reward)))
            if (reward.OfferTag is { Length: > 0 } way) CreateSkinButton(reward.SkinEntity(0), _root, way);
        while (CreatedButtons.Count + _emptyButtons.Count < _minSkinButtons)
            _emptyButtons.Add(PoolUtils.GetFromPool(_emptyItem, _root));
    }

    protected override void DisposeAllCreated()
    {
        base.DisposeAllCreated();
        SkinViews.Release(_emptyButtons);
    }

    protected override void RefreshSectionImpl()
    {
        base.RefreshSectionImpl();
        Sort(CompareInPlace);
        _blueprintSection?.RefreshSection();
    }

    private static int Level(SkinRewardEntity piece) => ((IExpReward)piece.Reward).Level(piece);

    private int Compare(SkinRewardEntity one, SkinRewardEntity other) =>
        one.CurrentSkinState.Value != other.CurrentSkinState.Value
            ? other.CurrentSkinState.Value.CompareTo(one.CurrentSkinState.Value)
        : one.CurrentSkinState.Value == SkinState.Locked && PlaceForSale(one.Reward) != PlaceForSale(other.Reward)
            ? PlaceForSale(one.Reward).CompareTo(PlaceForSale(other.Reward))
        : one.Reward.RewardWeight != other.Reward.RewardWeight ? other.Reward.RewardWeight.CompareTo(one.Reward.RewardWeight)
        : string.CompareOrdinal(one.Reward.FileName, other.Reward.FileName);

    /// <summary>
    /// Compares the views of two pieces of clothing: one that was not there yet comes before all that keep their place.
    /// </summary>
    private int CompareInPlace(SkinView one, SkinView other)
    {
        var order = _keptOrder.IndexOf(one.Entity!.Id).CompareTo(_keptOrder.IndexOf(other.Entity!.Id));
        return order != 0 ? order : Compare(one.Entity, other.Entity);
    }

    private void OnPieceCame(SkinRewardEntity piece)
    {
        var wasMissing = CreatedButtons.Any(cell => cell.Entity!.Id == piece.Id)
            && Store.PiecesOf(piece.Id).Count == 1;
        if (wasMissing)
        {
            _keptOrder = [.. CreatedButtons.Select(static cell => cell.Entity!.Id)];
            _root.RestFor();
        }
        OnPiecesChanged(piece);
    }

    private void OnWornChanged(SkinRewardEntity piece) => TryInitializeShopButtons();

    private void OnPiecesChanged(SkinRewardEntity piece) => TryInitializeShopButtons();

    private void RefreshNotification() => SectionNotification.Value = !IsActive.Value && HasNews;

    private void StopFocusing()
    {
        _focus?.Stop();
        _focus = null;
    }
}

/// <summary>Shows the blueprints for one kind of clothing, also those that the player does not have.</summary>
public sealed class BlueprintInventorySection : SkinShopSectionBase
{
    /// <summary>The tab that shows the finished pieces of clothing.</summary>
    [Authored] private ItemsInventorySection _items = null!;

    [Authored] private SceneObject _root = null!;

    public override ISkinHandler SkinHandler => _items.SkinHandler;

    protected override void InitializeShopButtonsImpl()
    {
        foreach (var blueprint in ((ICharacterSkinsHandler)SkinHandler).Blueprints)
            CreateSkinButton(blueprint.Skin, _root, SkinUiInfoTag.InventoryItem);
    }
}

/// <summary>Marks a tab of the wardrobe while something waits on it.</summary>
public sealed class NotificationSelectionExt : SectionSelectionExt
{
    [Authored] private SwitchableUiElementBase _notificationSwitcher = null!;

    protected override void InitializeImpl()
    {
        if (SelectionView.Section is INotificationSection section)
            this.Follow(section.SectionNotification, _notificationSwitcher.SwitchActivity);
    }
}
