using Farmstead.Money;

namespace Farmstead.Rewards;

/// <summary>Lets a view follow how much the player has of its currency.</summary>
public abstract class CurrencyHandlerRewardUiExt : RewardUiExt
{
    public event Action? OnUpdateBalanceEvent;

    public ICurrencyReward? CurrencyReward { get; private set; }

    public ICurrencyHandler? CurrencyHandler { get; private set; }

    /// <summary>Shows the player's balance as it is, without any animation.</summary>
    public void RefreshBalanceForce()
    {
        if (CurrencyHandler is { } handler) RefreshBalanceImpl(handler.Balance, false);
    }

    protected abstract void RefreshBalanceImpl(double balance, bool isAnimate);

    protected override void InitializeImpl()
    {
        if (RewardView.Reward is not ICurrencyReward reward) return;
        (CurrencyReward, CurrencyHandler) = (reward, reward.CurrencyHandler);
        this.HearBalance(CurrencyHandler, UpdateBalance);
        RefreshBalanceForce();
    }

    protected override void DisposeImpl() => (OnUpdateBalanceEvent, CurrencyHandler, CurrencyReward) = (null, null, null);

    private void UpdateBalance(CurrencyUpdateData data)
    {
        RefreshBalanceImpl(data.newBalance, !data.isForce);
        OnUpdateBalanceEvent?.Invoke();
    }
}

/// <summary>A counter that writes no number itself: it only tells others that the balance has changed.</summary>
public sealed class DummyCurrencyHandlerRewardUiExt : CurrencyHandlerRewardUiExt
{
    protected override void RefreshBalanceImpl(double balance, bool isAnimate) { }
}
