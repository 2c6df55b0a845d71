using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.Economy;

/// <summary>Adds time to a boost for an advert.</summary>
public abstract class AdBoosterEntity(InGameBoosterController controller)
    : InGameBoosterEntity(controller), INotificationEntity, IProgressEntity, IAddTimeEntity
{
    public ChangeableValue<bool> IsNotification { get; } = new();

    public ChangeableValue<float> EntityProgress { get; } = new();

    public ChangeableValue<TimeSpan> RealDuration { get; } = new();

    public ChangeableValue<TimeSpan> MaxDuration { get; } = new();

    /// <summary>How many activations fill the boost's bar.</summary>
    public abstract int MaxActivationCount { get; }

    /// <summary>The time that one advert adds before the player's things make it longer.</summary>
    public abstract TimeSpan ActivateDuration { get; }

    public override void ProcessPurchase(ResourceChangeInfo changeInfo) => InGameController.PurchaseSuccess(RealDuration.Value);

    protected override void InitializeImpl()
    {
        InGameController.TimeLeft.OnValueChangedEvent += _ => RefreshProgress();
        InGameController.IsActive.OnValueChangedEvent += OnActiveChanged;
        InGameController.Controller.ProfitService.DurationRewardsMult.OnVoidRefreshed += RefreshDuration;
        OnActiveChanged(InGameController.IsActive.Value);
        RefreshDuration();
    }

    private void RefreshDuration()
    {
        RealDuration.Value = ActivateDuration * InGameController.Controller.ProfitService.DurationRewardsMult.Value;
        MaxDuration.Value = RealDuration.Value * MaxActivationCount;
        RefreshProgress();
    }

    private void RefreshProgress() => EntityProgress.Value =
        MaxDuration.Value > TimeSpan.Zero ? (float)(InGameController.TimeLeft.Value / MaxDuration.Value) : 0;

    private void OnActiveChanged(bool isActive) => IsNotification.Value = !isActive;
}

/// <summary>A boost for adverts that can be watched one after the other, up to a limit of the time that is left.</summary>
public abstract class StackableAdInGameBoosterEntity(InGameBoosterController controller) : AdBoosterEntity(controller)
{
    /// <summary>The time until the boost has room for all that one more advert adds; zero while it has.</summary>
    public ChangeableValue<TimeSpan> TimeToRoom { get; } = new();

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        InGameController.OnPurchased += Limit;
        InGameController.TimeLeft.OnValueChangedEvent += _ => RefreshRoom();
        MaxDuration.OnValueChangedEvent += _ => RefreshRoom();
    }

    private void RefreshRoom()
    {
        var missing = InGameController.TimeLeft.Value + RealDuration.Value - MaxDuration.Value;
        TimeToRoom.Value = missing > TimeSpan.Zero ? missing : TimeSpan.Zero;
    }

    /// <summary>Keeps the boost's time within its limit, whichever way it came.</summary>
    private void Limit()
    {
        var latest = InGameController.Controller.NowDate + MaxDuration.Value;
        if (InGameController.SaveData.FinishTime > latest) InGameController.SaveData.FinishTime = latest;
    }
}

/// <summary>How players who own the lasting boost add time to the boost of the main screen: with adverts.</summary>
public sealed class PremiumAdInGameBoosterEntity(InGameBoosterController controller) : StackableAdInGameBoosterEntity(controller)
{
    public override EntityType Type => EntityType.Premium;

    public override int MaxActivationCount => InGameController.InGameConfig.MaxActivateCountPremium;

    public override TimeSpan ActivateDuration => InGameController.InGameConfig.DurationPremium.Time;
}
