using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Services;

namespace Farmstead.Economy;

/// <summary>
/// A way to add time to the boost: a few adverts, then a rest. A new start of the game fills up what was used only in part.
/// </summary>
public sealed class LimitedAdInGameBoosterEntity(InGameBoosterController controller) : AdBoosterEntity(controller)
{
    private readonly CommonDateManager _dateManager = CommonDateManager.Instance;

    public override EntityType Type => EntityType.Limited;

    public override int MaxActivationCount => MaxWatchCount;

    public override TimeSpan ActivateDuration => InGameController.InGameConfig.DurationLimited.Time;

    public int MaxWatchCount => InGameController.InGameConfig.MaxActivateCountLimited;

    public InGameBoosterSaveData SaveData => InGameController.InGameSaveData;

    /// <summary>The time that is left until there are adverts for the boost again.</summary>
    public ChangeableValue<TimeSpan> LockTimer { get; } = new();

    public ChangeableValue<bool> IsCooldown { get; } = new();

    public override void ProcessPurchase(ResourceChangeInfo changeInfo)
    {
        base.ProcessPurchase(changeInfo);
        SaveData.LimitedLeft.Value--;
        if (SaveData.LimitedLeft.Value <= 0)
            SaveData.LimitedLockFinishDate.Value = _dateManager.Now + InGameController.InGameConfig.ResetTimeLimited.Time;
    }

    /// <summary>Called every second, to look at the time until the next adverts for the boost.</summary>
    public void RefreshTimer()
    {
        if (IsCooldown.Value) RefreshLockTimer();
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        SaveData.LimitedLockFinishDate.OnValueChangedEvent += _ => RefreshLockTimer();
        SaveData.LimitedLeft.OnValueChangedEvent += _ => RefreshCooldown();
        LockTimer.OnValueChangedEvent += _ => RefreshCooldown();
        IsCooldown.OnValueChangedEvent += OnCooldownChanged;
        RefreshLockTimer();
        RefreshCooldown();
    }

    private void RefreshLockTimer()
    {
        var end = _dateManager.LimitWait(
            SaveData.LimitedLockFinishDate.Value, InGameController.InGameConfig.ResetTimeLimited.Time);
        SaveData.LimitedLockFinishDate.Value = end;
        LockTimer.Value = end > _dateManager.Now ? end - _dateManager.Now : TimeSpan.Zero;
    }

    private void RefreshCooldown() =>
        IsCooldown.Value = SaveData.LimitedLeft.Value != MaxWatchCount && LockTimer.Value > TimeSpan.Zero;

    private void OnCooldownChanged(bool isCooldown)
    {
        if (isCooldown) return;
        LockTimer.Value = TimeSpan.Zero;
        SaveData.LimitedLockFinishDate.Value = DateTime.MinValue;
        SaveData.LimitedLeft.Value = MaxWatchCount;
    }
}
