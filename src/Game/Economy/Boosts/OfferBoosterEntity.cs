using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;

namespace Farmstead.Economy;

/// <summary>There are no adverts left: an offer stands where the boost was.</summary>
public sealed class OfferBoosterEntity(InGameBoosterController controller)
    : InGameBoosterEntity(controller), INotificationEntity, IOfferEntity
{
    public override EntityType Type => EntityType.Offer;

    public ChangeableValue<bool> IsNotification { get; } = new();

    private OfferConfig? Offer => InGameController.InGameConfig.Offer;

    public override void ProcessPurchase(ResourceChangeInfo changeInfo) { }

    public void ShowOffer()
    {
        IsNotification.Value = false;
        Offer?.OfferEntity.ShowPopup();
    }

    /// <summary>Whoever has just used up the adverts sees the offer as soon as there is time for it.</summary>
    protected override void ActivateImpl()
    {
        base.ActivateImpl();
        var isUsedUp = InGameController.PrevEntity == InGameController.LimitedEntity;
        IsNotification.Value = !isUsedUp;
        if (isUsedUp && Offer is { OfferEntity.CanShow.Value: true } offer)
            LocalGameManager.Instance.GameSequential.Add(new ForceShowOfferSequentialExecutorImpl { Offer = offer });
    }
}
