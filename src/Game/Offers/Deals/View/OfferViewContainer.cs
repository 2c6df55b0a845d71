using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A place of a screen that shows one offer at a time, for as long as it can be had.</summary>
public sealed class OfferViewContainer : Component, IScreenComponent
{
    /// <summary>On while there is an offer.</summary>
    [Authored] private SwitchableUiElementBase? _hasOfferSwitcher;

    /// <summary>The panel around the offer, which fits itself to it.</summary>
    [Authored] private CustomContentSizeFitter? _sizeFitter;

    /// <summary>Plays all the time, with an offer or without.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _idleAnimation = new();

    /// <summary>Plays when an offer comes.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showAnimation = new();

    /// <summary>Whether the offer is taken away when it can no longer be had.</summary>
    [Authored] private bool _shouldCheckAvailable = true;

    /// <summary>Extensions that choose which offer is shown here.</summary>
    [Authored] private List<ContainerExt> _exts1 = [];

    /// <summary>Extensions that fit each offer's view to this place.</summary>
    [Authored] private List<ContainerExt> _exts2 = [];

    private readonly FollowPhase _offerTime = new();
    private readonly ExtController<ContainerExt> _exts;

    public OfferViewContainer() =>
        _exts = ExtController.Of<ContainerExt, OfferViewContainer>(this);

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public ChangeableValueObject<OfferView> CurrentOffer { get; } = new();

    public void Create()
    {
        _idleAnimation.Create();
        _showAnimation.Create();
        _exts.AddExts(_exts1);
        _exts.AddExts(_exts2);
        _exts.Create();
    }

    public void Show()
    {
        _hasOfferSwitcher?.SwitchActivity(false);
        _idleAnimation.Show();
        _exts.Initialize();
    }

    /// <summary>Takes the offer's view away. The place itself stays as it is: it goes with its window.</summary>
    public void Hide()
    {
        DisposeView();
        _exts.Dispose();
        _idleAnimation.Close();
    }

    /// <summary>Fits an offer's view to this place, before it begins to show anything.</summary>
    public void Prepare(OfferView view)
    {
        foreach (var ext in _exts.Exts) ext.CreateEntity(view);
    }

    public void SetView(OfferView view)
    {
        CurrentOffer.Value = view;
        _hasOfferSwitcher?.SwitchActivity(true);
        _sizeFitter?.ForceRefresh();
        _showAnimation.Show();
        if (_shouldCheckAvailable) _offerTime.Follow(view.OfferEntity.CanShow, Check);
    }

    public void TryDisposeView()
    {
        _hasOfferSwitcher?.SwitchActivity(false);
        _sizeFitter?.ForceRefresh();
        DisposeView();
    }

    private void DisposeView()
    {
        if (CurrentOffer.Value is null) return;
        _offerTime.StopFollowing();
        _showAnimation.Close();
        CurrentOffer.Value = null;
    }

    private void Check(bool canShow)
    {
        if (canShow || CurrentOffer.Value is not { OfferEntity: var offer }) return;
        TryDisposeView();
        foreach (var ext in _exts.Exts) ext.FinishEntity(offer);
    }
}

/// <summary>Adds something to a place on the screen that shows offers.</summary>
public abstract class ContainerExt : OwnedPart<OfferViewContainer>
{
    public OfferViewContainer Container => Owner;

    /// <summary>Called when an offer has got its view, which shows nothing yet.</summary>
    public virtual void CreateEntity(OfferView view) { }

    /// <summary>Called when the offer that was shown can no longer be had.</summary>
    public virtual void FinishEntity(OfferEntity offer) { }
}

/// <summary>An extension of a place for offers that chooses an offer and makes its view.</summary>
public abstract class SpawnExt : ContainerExt, ISelfChecking
{
    /// <summary>The look that offers have here, one of <see cref="CustomViewTag"/>.</summary>
    [Authored(Words = typeof(CustomViewTag))] private string _viewTag = CustomViewTag.Popup;

    [Authored] private SceneObject _spawnRoot = null!;

    private OfferView? _view;

    /// <summary>All offers that may ever be shown here, as far as that is known before the game runs.</summary>
    protected virtual IEnumerable<OfferConfig> Choice => [];

    public IEnumerable<string> FindMistakes() => Choice.SelectMany(offer => offer.FindMissing(_viewTag));

    public OfferView? SpawnView(OfferEntity offer)
    {
        if (offer.CreateViewPrefab(_spawnRoot, _viewTag) is not { } view) return null;
        _view = view;
        Container.Prepare(view);
        Container.VisualRoot.ComponentCaller!.AddRoot(view.Object);
        Container.SetView(view);
        return view;
    }

    protected override void InitializeImpl() => this.Hear(Container.CurrentOffer, Clear);

    protected override void DisposeImpl() => Clear();

    private void Clear()
    {
        if (_view is null || Container.CurrentOffer.Value == _view) return;
        Container.VisualRoot.ComponentCaller!.RemoveRoot(_view.Object);
        _view.Despawn();
        _view = null;
    }
}

/// <summary>Shows one certain offer, whenever it can be had.</summary>
public sealed class SpecificSpawnExt : SpawnExt
{
    [Authored] private OfferConfig _offerConfig = null!;

    protected override IEnumerable<OfferConfig> Choice => [_offerConfig];

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        var offer = _offerConfig.OfferEntity;
        this.Follow(offer.CanShow, canShow =>
        {
            if (canShow && Container.CurrentOffer.Value is null) SpawnView(offer);
        });
    }
}

/// <summary>Shows one offer of a list, and the next one when that offer is over.</summary>
public class SpawnFromListExt : SpawnExt
{
    [Authored] private OffersListContainer _offersContainer = null!;

    /// <summary>The conditions that must all hold for an offer to come here; elsewhere it can be had all the same.</summary>
    [Authored] private List<CommonConditionBase> _localConditions = [];

    /// <summary>Whether the next offer follows here once the present one is over; otherwise the place stays empty.</summary>
    [Authored] private bool _shouldRespawnAfterPurchase = true;

    /// <summary>Whether this place has had its offer, and gets no other until it is shown again.</summary>
    private bool _isUsedUp;

    protected override IEnumerable<OfferConfig> Choice => _offersContainer.Offers;

    public override void FinishEntity(OfferEntity offer) => TrySpawn();

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        _isUsedUp = false;
        foreach (var offer in _offersContainer.Offers) this.Hear(offer.OfferEntity.CanShow, TrySpawn);
        this.Hear(_localConditions, TrySpawn);
        TrySpawn();
        this.EverySecond(SpawnInTime);
    }

    protected virtual OfferEntity? Choose() => _offersContainer.Container.TryGetAvailableOffer(out var offer) ? offer : null;

    private void TrySpawn()
    {
        if (_isUsedUp || Container.CurrentOffer.Value is not null
            || !CommonConditionsUtils.IsConditionsSuccess(_localConditions) || Choose() is not { } offer) return;
        _isUsedUp = !_shouldRespawnAfterPurchase;
        SpawnView(offer);
    }

    /// <summary>Shows the next offer when its time comes before the player's eyes.</summary>
    private void SpawnInTime()
    {
        if (Container.CurrentOffer.Value is not null) return;
        TrySpawn();
        // What lay here moves on: a press meant for it must not buy the new offer.
        if (Container.CurrentOffer.Value is not null) Container.Object.Parent?.RestFor();
    }
}

/// <summary>Shows the offer of a list whose time has begun; without one, lets the time of the next offer begin.</summary>
public sealed class CycleListExt : SpawnFromListExt
{
    protected override OfferEntity? Choose()
    {
        var offer = Choice.Select(static config => config.OfferEntity).FirstOrDefault(IsOn)
            // The small offer that lay beside a larger one takes its place once that one is taken.
            ?? Choice.Select(FindSmaller).FirstOrDefault(static smaller => smaller is not null && IsOn(smaller))
            ?? base.Choose();
        Begin(offer);
        Begin(offer is null ? null : FindSmaller(offer.Config));
        return offer;
    }

    private static OfferEntity? FindSmaller(OfferConfig config) => config.GetExt<AdditionalOfferConfigExt>()?.AdditionalOffer.OfferEntity;

    private static bool IsOn(OfferEntity offer) => offer.CanShow.Value && offer.Exts.GetExt<CycleStateEntityExt>() is { IsActive: true };

    private static void Begin(OfferEntity? offer) => offer?.Exts.GetExt<CycleStateEntityExt>()?.StartShowOffer();
}

/// <summary>Shows the offer that its window was opened for.</summary>
public sealed class PopupSpawnExt : SpawnExt
{
    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        if (Container.VisualRoot.ShowData is CommonOfferPopupShowInfo info) SpawnView(info.Offer);
    }
}

/// <summary>Shows the view of an offer that stands in the window already, with an offer of its own.</summary>
public sealed class ExistedViewContainerExt : ContainerExt
{
    [Authored] private OfferView _view = null!;

    protected override void InitializeImpl()
    {
        Container.Prepare(_view);
        Container.SetView(_view);
    }
}
