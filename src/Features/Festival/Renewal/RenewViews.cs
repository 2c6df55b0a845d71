/*
 * Shows the offer to prolong festivals and takes the purchase. RenewPopup hands its controller to
 * RenewView, whose part spawns one RenewPurchaseView for each of the controller's purchase
 * entities. A press on a purchase's button collects that entity's rewards and closes the popup.
 * When an entity has a changing price, a further part follows it and refreshes the button.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

public sealed class RenewPopupShowInfo : PopupShowInfo
{
    public required RenewController RenewController { get; init; }
}

/// <summary>The window that offers to make festivals longer.</summary>
public sealed class RenewPopup : PopupBase
{
    [Authored] private RenewView _renewView = null!;

    /// <summary>Shows the festivals that run.</summary>
    [Authored] private FestivalMainView _festivalMainView = null!;

    protected override void ShowImpl()
    {
        // With any other show data nothing is bound, and the popup does not listen for the last
        // festival's end.
        if (ShowData is not RenewPopupShowInfo { RenewController: var controller }) return;
        _renewView.ShowFor(this, controller, this);
        _festivalMainView.ShowFor(this, controller.Manager, this);
        // Without a running festival, there is nothing left to be made longer.
        this.Hear(controller.Manager.ActiveCount, count =>
        {
            if (count == 0) ClosePopup();
        });
    }
}

/// <summary>Shows the ways to make festivals longer.</summary>
public sealed class RenewView : BoundView<RenewView, RenewController, RenewViewExt>;

public abstract class RenewViewExt : OwnedPart<RenewView>
{
    public RenewView View => Owner;
}

/// <summary>Shows each way to make festivals longer as its config says.</summary>
public sealed class SpawnPurchasesRenewViewExt : RenewViewExt
{
    [Authored] private Rectangle _rewardsRoot = null!;

    private readonly List<RenewPurchaseView> _views = [];

    protected override void InitializeImpl()
    {
        // Each purchase brings its own prefab, so the ways can look different and carry different
        // parts.
        foreach (var purchase in View.Entity.Entities)
            _views.Spawn(purchase.Config.ViewPrefab, _rewardsRoot.Object, purchase, View.CanvasVisual);
    }

    protected override void DisposeImpl() => _views.Release();
}

/// <summary>One way to make festivals longer, with its button.</summary>
public sealed class RenewPurchaseView : BoundView<RenewPurchaseView, RenewPurchaseEntity, RenewPurchaseViewExt>
{
    [Authored] public MultiStateUiController PurchaseButton { get; private set; } = null!;
    [Authored] private RewardSpawner _rewardSpawner = null!;
    [Authored] private ScreenComponentCaller _caller = new();

    public override void Initialize(RenewPurchaseEntity entity, ICanvasVisual canvasVisual)
    {
        _caller.ShowFor(this, Object, canvasVisual);
        this.Hear(PurchaseButton, Collect);
        _rewardSpawner.Spawn(entity.Rewards, canvasVisual);
        // Without an UnlockInfo the button keeps the state it already has.
        entity.Config.RewardsMultiState.UnlockInfo?.FullInitState(PurchaseButton);
        base.Initialize(entity, canvasVisual);
    }

    public override void Dispose()
    {
        // Takes things down in the reverse order of Initialize, where the base class comes last.
        base.Dispose();
        _rewardSpawner.DeSpawn();
    }

    /// <summary>
    /// Reads the state from the config again, so a new price shows only if it was written there
    /// before this call. ChangePricePurchaseEntityExt keeps that order.
    /// </summary>
    public void RefreshPurchaseButton() => Entity.Config.RewardsMultiState.UnlockInfo?.FullInitState(PurchaseButton);

    private void Collect()
    {
        // The rewards are given before the popup closes, with the button's own ChangeInfo as the
        // record of the change. Where the view stands on something other than a popup, the cast
        // gives null and nothing is closed.
        Entity.Collect(PurchaseButton.ChangeInfo);
        (CanvasVisual as PopupBase)?.ClosePopup();
    }
}

public abstract class RenewPurchaseViewExt : OwnedPart<RenewPurchaseView>
{
    public RenewPurchaseView View => Owner;
}

/// <summary>Shows a price for longer festivals that changes.</summary>
public sealed class ChangePricePurchaseViewExt : RenewPurchaseViewExt
{
    protected override void InitializeImpl()
    {
        // A purchase without the changing price has no such part, so its button stays as
        // RenewPurchaseView set it.
        if (View.Entity.Exts.GetExt<ChangePricePurchaseEntityExt>() is { } price)
            this.Follow(price.CurrentPrice, View.RefreshPurchaseButton);
    }
}
