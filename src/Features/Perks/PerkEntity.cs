using Farmstead.Core;

namespace Farmstead.Perks;

/// <summary>One of Robin's talents as it is now. Whoever lets the talent grow has taken the price before.</summary>
public sealed class PerkEntity : IFollower
{
    public PerkEntity(PerkConfig config, PerkSaveInfo saved)
    {
        Config = config;
        MaxLvl = (int)config.UpgradePrice.End;
        this.Follow(CurrentLevel, level => IsMax.Value = level >= MaxLvl);
        State.Value = saved.State;
        CurrentLevel.Value = saved.Level;
    }

    public event Action<PerkEntity>? OnBought;

    public event Action<PerkEntity>? OnUpgraded;

    /// <summary>Raised when the talent was learned or practised, after the event for either of these.</summary>
    public event Action<PerkEntity>? OnRefreshed;

    public string Id => Config.Id;

    public PerkConfig Config { get; }

    public int MaxLvl { get; }

    /// <summary>The talent's level, counted from 0.</summary>
    public ChangeableValue<int> CurrentLevel { get; } = new();

    public ChangeableValue<bool> IsMax { get; } = new();

    public ChangeableValue<PerkState> State { get; } = new();

    public bool IsOwned => State.Value == PerkState.Owned;

    /// <summary>The price of the next level.</summary>
    public float Price => Config.UpgradePrice.Evaluate(CurrentLevel.Value);

    /// <summary>What the next step costs: to learn the talent, or to practise it.</summary>
    public double NextPrice => IsOwned ? Price : Config.BuySpendInfo.Value;

    public float Value => ValueFromLevel(CurrentLevel.Value);

    public float ValueFromLevel(int level) => Config.ValueCurve.Evaluate(level);

    public void Buy()
    {
        State.Value = PerkState.Owned;
        OnBought?.Invoke(this);
        OnRefreshed?.Invoke(this);
    }

    public void Upgrade()
    {
        CurrentLevel.Value++;
        OnUpgraded?.Invoke(this);
        OnRefreshed?.Invoke(this);
    }
}
