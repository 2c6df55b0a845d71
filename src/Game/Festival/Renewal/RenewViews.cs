/*
 * Fills the popup in which running festivals are made longer. Showing it hands the controller from
 * the show data to RenewView, whose extension takes one pooled RenewPurchaseView for each entity
 * of that controller. Each purchase view then runs its own extensions, rewards and button, and a
 * successful press collects the entity and closes the popup. Both kinds of view build their
 * extensions once and keep them through Dispose, so every further Initialize only starts them
 * again.
 */
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

public sealed class RenewPopupShowInfo : PopupShowInfo
{
    public required RenewController RenewController { get; init; }
}

/// <summary>Offers to make festivals longer.</summary>
public sealed class RenewPopup : PopupBase
{
    [Authored] private RenewView _renewView = null!;

    /// <summary>Shows the festivals that run.</summary>
    [Authored] private FestivalMainView _festivalMainView = null!;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        // With other show data neither view is initialized. HideImpl disposes them all the same,
        // which does nothing as long as their extensions were never made.
        if (ShowData is not RenewPopupShowInfo { RenewController: var controller }) return;
        _renewView.Initialize(controller, this);
        _festivalMainView.Initialize(controller.Manager, this);
    }

    protected override void HideImpl()
    {
        base.HideImpl();
        _renewView.Dispose();
        _festivalMainView.Dispose();
    }
}

/// <summary>Shows the ways to make festivals longer.</summary>
public sealed class RenewView : Component
{
    [Authored] private List<RenewViewExt> _exts1 = [];
    [Authored] private List<RenewViewExt> _exts2 = [];
    [Authored] private List<RenewViewExt> _exts3 = [];

    private ExtController<RenewViewExt>? _exts;

    public RenewController Controller { get; private set; } = null!;

    public ICanvasVisual CanvasVisual { get; private set; } = null!;

    public void Initialize(RenewController controller, ICanvasVisual canvasVisual)
    {
        (Controller, CanvasVisual) = (controller, canvasVisual);
        // Only the first call builds the extensions, with the three lists joined in order. Later
        // calls skip to Initialize, so the extensions must read Controller anew each time instead
        // of keeping it from Create. The properties are set before this for the same reason.
        if (_exts is null)
        {
            _exts = ExtController.Of<RenewViewExt, RenewView>(this);
            _exts.AddExts([.. _exts1, .. _exts2, .. _exts3]);
            _exts.Create();
        }
        _exts.Initialize();
    }

    public void Dispose() => _exts?.Dispose();
}

public abstract class RenewViewExt : OwnedPart<RenewView>
{
    public RenewView View => Owner;
}

/// <summary>Each way as its config says.</summary>
public sealed class SpawnPurchasesRenewViewExt : RenewViewExt
{
    [Authored] private Rectangle _rewardsRoot = null!;

    private readonly List<RenewPurchaseView> _views = [];

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        foreach (var entity in View.Controller.Entities)
        {
            var view = PoolUtils.GetFromPool(entity.Config.ViewPrefab, _rewardsRoot.Object);
            // Done for each view as it is added, so that the order on screen comes from the order
            // of Entities and not from where the pool left the object.
            view.Object.MoveToFront();
            view.Initialize(entity, View.CanvasVisual);
            _views.Add(view);
        }
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        foreach (var view in _views)
        {
            // Disposed before it goes back, because the view still listens to its button and holds
            // spawned rewards. The next user of the pool must get it without them.
            view.Dispose();
            PoolUtils.ReturnObject(view);
        }
        _views.Clear();
    }
}

/// <summary>One way to make festivals longer, with its button.</summary>
public sealed class RenewPurchaseView : Component
{
    [Authored] private MultiStateUiController _purchaseButton = null!;
    [Authored] private RewardSpawner _rewardSpawner = null!;
    [Authored] private ScreenComponentCaller _caller = new();
    [Authored] private List<RenewPurchaseViewExt> _exts1 = [];
    [Authored] private List<RenewPurchaseViewExt> _exts2 = [];
    [Authored] private List<RenewPurchaseViewExt> _exts3 = [];

    private ExtController<RenewPurchaseViewExt>? _exts;

    public MultiStateUiController PurchaseButton => _purchaseButton;

    public ICanvasVisual CanvasVisual { get; private set; } = null!;

    public RenewPurchaseEntity Entity { get; private set; } = null!;

    public void Initialize(RenewPurchaseEntity entity, ICanvasVisual canvasVisual)
    {
        (Entity, CanvasVisual) = (entity, canvasVisual);
        if (_exts is null)
        {
            _exts = ExtController.Of<RenewPurchaseViewExt, RenewPurchaseView>(this);
            _exts.AddExts([.. _exts1, .. _exts2, .. _exts3]);
            _exts.Create();
            // An authored root is kept; only when there is none does the view's own object serve.
            _caller.Root ??= Object;
        }
        _caller.Show(canvasVisual);
        _purchaseButton.OnSuccessEvent += Collect;
        _rewardSpawner.Spawn(entity.Rewards, canvasVisual);
        // Sets the button for the new entity before the extensions start, since a pooled view may
        // still show the state of the entity it had before.
        RefreshPurchaseButton();
        _exts.Initialize();
    }

    /// <summary>
    /// Undoes Initialize in reverse order: extensions, rewards, button, caller. The handler has to
    /// go, as a view taken from the pool a second time would otherwise hold Collect twice, and one
    /// press would collect the entity two times.
    /// </summary>
    public void Dispose()
    {
        _exts?.Dispose();
        _rewardSpawner.DeSpawn();
        _purchaseButton.OnSuccessEvent -= Collect;
        _caller.Hide();
    }

    /// <summary>
    /// Draws the whole button state from the entity's config. Without an UnlockInfo the button
    /// stays as it is. It is also called by ChangePricePurchaseViewExt when the price moves.
    /// </summary>
    public void RefreshPurchaseButton() => Entity.Config.RewardsMultiState.UnlockInfo?.FullInitState(_purchaseButton);

    private void Collect()
    {
        // Collected before the popup closes, because hiding the popup disposes this view and
        // returns it to the pool. On a canvas that is not a popup, nothing is closed.
        Entity.Collect(_purchaseButton.ChangeInfo);
        (CanvasVisual as PopupBase)?.ClosePopup();
    }
}

public abstract class RenewPurchaseViewExt : OwnedPart<RenewPurchaseView>
{
    public RenewPurchaseView View => Owner;
}

/// <summary>Shows a price that changes.</summary>
public sealed class ChangePricePurchaseViewExt : RenewPurchaseViewExt
{
    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        // An entity without a changing price needs nothing here, as RenewPurchaseView.Initialize
        // has already drawn its button.
        if (View.Entity.Exts.GetExt<ChangePricePurchaseEntityExt>() is { } price) this.Follow(price.CurrentPrice, View.RefreshPurchaseButton);
    }
}
