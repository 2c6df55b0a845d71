using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>A boost that runs for a time, which every purchase makes longer.</summary>
public abstract class TimeBoosterControllerBase(IncomeBoosterController controller, TimeBoosterConfig config)
    : BoosterControllerBase(controller)
{
    /// <summary>Raised when time was added to the boost, though nobody has looked at the clock yet.</summary>
    public event Action? OnPurchased;

    public TimeBoosterConfig TimeConfig { get; } = config;

    public TimeBoosterSaveData SaveData { get; } = config.Impl?.SaveData
        ?? throw new InvalidOperationException($"{config.Name} needs an \"impl\", which says where its time is kept.");

    public override ChangeableValue<bool> IsActive { get; } = new();

    public override DateTime FinishTime => SaveData.FinishTime;

    public ChangeableValue<TimeSpan> TimeLeft { get; } = new();

    public void PurchaseSuccess(TimeSpan duration)
    {
        FollowClock();
        SaveData.FinishTime = MathUtils.DateTimeMax(SaveData.FinishTime, Controller.NowDate) + duration;
        OnPurchased?.Invoke();
        Refresh();
    }

    /// <summary>Looks at the clock to see how long the boost still runs.</summary>
    public void Refresh()
    {
        FollowClock();
        var left = SaveData.FinishTime - Controller.NowDate;
        TimeLeft.Value = left > TimeSpan.Zero ? left : TimeSpan.Zero;
        IsActive.Value = left > TimeSpan.Zero;
    }

    public void RefreshValue()
    {
        Multiplier.Value = TimeConfig.Value;
        RefreshValueImpl();
    }

    public override void RefreshTimer()
    {
        if (IsActive.Value) Refresh();
    }

    protected override void InitializeImpl()
    {
        RefreshValue();
        Refresh();
    }

    /// <summary>Changes what the boost brings.</summary>
    protected virtual void RefreshValueImpl() { }

    private void FollowClock() =>
        (SaveData.FinishTime, SaveData.SeenTime) = Controller.FollowClock(SaveData.FinishTime, SaveData.SeenTime);
}

/// <summary>A boost that the shop sells, always for the same time.</summary>
public abstract class SimpleTimeBoosterController(IncomeBoosterController controller, SimpleTimeBoosterConfig config)
    : TimeBoosterControllerBase(controller, config)
{
    public SimpleTimeBoosterConfig SimpleConfig { get; } = config;

    public void PurchaseSimple() => PurchaseSuccess(SimpleConfig.Duration.Time);
}

public sealed class LargeTimeBoosterController(IncomeBoosterController controller, SimpleTimeBoosterConfig config)
    : SimpleTimeBoosterController(controller, config)
{
    public override string Key => "large";
}

public sealed class SmallBoosterController(IncomeBoosterController controller, SimpleTimeBoosterConfig config)
    : SimpleTimeBoosterController(controller, config)
{
    public override string Key => "small";
}
