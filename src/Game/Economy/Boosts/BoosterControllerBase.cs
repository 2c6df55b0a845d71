using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>One boost of the income: whether it runs, and how much it brings.</summary>
public abstract class BoosterControllerBase(IncomeBoosterController controller)
{
    /// <summary>The boost began or ended, or brings something else.</summary>
    public event Action<BoosterControllerBase>? OnRefreshed;

    public IncomeBoosterController Controller { get; } = controller;

    public ChangeableValue<float> Multiplier { get; } = new();

    /// <summary>The name under which the boost is listed among the additions to the income.</summary>
    public abstract string Key { get; }

    public abstract ChangeableValue<bool> IsActive { get; }

    /// <summary>When the boost ends, or has ended.</summary>
    public abstract DateTime FinishTime { get; }

    public void Initialize()
    {
        IsActive.OnValueChangedEvent += _ => OnRefreshed?.Invoke(this);
        Multiplier.OnValueChangedEvent += _ => OnRefreshed?.Invoke(this);
        InitializeImpl();
    }

    /// <summary>Called every second, to look at the boost's time.</summary>
    public virtual void RefreshTimer() { }

    protected virtual void InitializeImpl() { }
}
