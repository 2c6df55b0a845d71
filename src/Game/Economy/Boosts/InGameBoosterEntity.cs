using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.Economy;

/// <summary>How time can be added to the boost of the main screen.</summary>
public enum EntityType
{
    None = 0,
    Free = 1,
    Limited = 2,
    Premium = 3,
    Offer = 4,

    /// <summary>The boost lasts so long already that more time would be lost.</summary>
    Full = 5,
}

/// <summary>A boost that asks for the player's attention now and then.</summary>
public interface INotificationEntity
{
    ChangeableValue<bool> IsNotification { get; }
}

/// <summary>A boost that shows how much time is left.</summary>
public interface IProgressEntity
{
    ChangeableValue<float> EntityProgress { get; }
}

/// <summary>Whatever can make a boost last longer.</summary>
public interface IAddTimeEntity
{
    /// <summary>The time that one activation adds to the boost.</summary>
    ChangeableValue<TimeSpan> RealDuration { get; }

    /// <summary>The time of the boost with which its bar is full.</summary>
    ChangeableValue<TimeSpan> MaxDuration { get; }
}

/// <summary>Stands in the boost's window once all ways to make it last longer are used, until the next of them opens.</summary>
public interface IRestEntity
{
    /// <summary>The time until adverts can make the boost longer again.</summary>
    ChangeableValue<TimeSpan> RestTime { get; }
}

/// <summary>Takes an offer for more time, which it can show.</summary>
public interface IOfferEntity
{
    void ShowOffer();
}

/// <summary>One way to add time to the boost of the main screen.</summary>
public abstract class InGameBoosterEntity(InGameBoosterController controller)
{
    public InGameBoosterController InGameController { get; } = controller;

    public abstract EntityType Type { get; }

    /// <summary>Called when the price was paid.</summary>
    public abstract void ProcessPurchase(ResourceChangeInfo changeInfo);

    public void Initialize() => InitializeImpl();

    public void Activate() => ActivateImpl();

    public void Deactivate() => DeactivateImpl();

    protected virtual void InitializeImpl() { }

    /// <summary>Called when this way becomes the open one.</summary>
    protected virtual void ActivateImpl() { }

    protected virtual void DeactivateImpl() { }
}

/// <summary>Costs nothing: the first time is a present.</summary>
public sealed class FreeBoosterEntity(InGameBoosterController controller) : InGameBoosterEntity(controller), INotificationEntity
{
    public override EntityType Type => EntityType.Free;

    public ChangeableValue<bool> IsNotification { get; } = new(true);

    public override void ProcessPurchase(ResourceChangeInfo changeInfo) =>
        InGameController.PurchaseSuccess(InGameController.InGameConfig.FreeDuration.Time);
}

/// <summary>
/// Stands where the lasting boost's adverts were while there is no room for all the time that one of them adds.
/// </summary>
public sealed class FullBoosterEntity(InGameBoosterController controller) : InGameBoosterEntity(controller), IRestEntity
{
    public override EntityType Type => EntityType.Full;

    public ChangeableValue<TimeSpan> RestTime => InGameController.PremiumEntity.TimeToRoom;

    public override void ProcessPurchase(ResourceChangeInfo changeInfo) { }
}
