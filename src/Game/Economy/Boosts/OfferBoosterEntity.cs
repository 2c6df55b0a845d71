using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;

namespace Farmstead.Economy;

/// <summary>The offer that stands where the boost was when there are no adverts left.</summary>
public sealed class OfferBoosterEntity(InGameBoosterController controller)
    : InGameBoosterEntity(controller), INotificationEntity, IOfferEntity, IRestEntity
{
    public override EntityType Type => EntityType.Offer;

    public ChangeableValue<bool> IsNotification { get; } = new();

    public ChangeableValue<TimeSpan> RestTime => InGameController.LimitedEntity.LockTimer;

    private OfferConfig? Offer => InGameController.InGameConfig.Offer;

    public override void ProcessPurchase(ResourceChangeInfo changeInfo) { }

    public void ShowOffer()
    {
        IsNotification.Value = false;
        Offer?.OfferEntity.ShowPopup();
    }

    /// <summary>The offer opens when the player presses the button, and never by itself.</summary>
    protected override void ActivateImpl() => IsNotification.Value = true;
}
