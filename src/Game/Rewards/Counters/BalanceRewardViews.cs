using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

// Other ways for a counter to show how much the player has of a currency.

/// <summary>Shows the player's balance as a row of pips, one for each piece.</summary>
public sealed class CurrencyKeysRewardViewExt : CurrencyHandlerRewardUiExt
{
    [Authored] private SwitchableUiElementBase _elementPrefab = null!;
    [Authored] private SceneObject _createRoot = null!;

    /// <summary>How many keys the row on the counter can show.</summary>
    [Authored] private int _keysCount;

    private readonly List<SwitchableUiElementBase> _createdElements = [];

    protected override void CreateImpl()
    {
        for (var i = 0; i < _keysCount; i++) _createdElements.Add(PoolUtils.GetFromPool(_elementPrefab, _createRoot));
    }

    protected override void RefreshBalanceImpl(double balance, bool isAnimate)
    {
        var count = (int)balance;
        for (var i = 0; i < _createdElements.Count; i++) _createdElements[i].SwitchActivity(i < count);
        if (isAnimate && _createdElements.IsIndexCorrect(count - 1))
            RewardView.GetExt<CollectAnimateRewardViewExt>()?.Bounce(_createdElements[count - 1].Object, "");
    }
}

/// <summary>Plays an animation whenever the player's balance changes.</summary>
public sealed class DynamicBalanceChangeRewardView : CurrencyHandlerRewardUiExt
{
    [Authored] private DynamicUiElementsSequence _changeBalanceAnimation = null!;

    protected override void RefreshBalanceImpl(double balance, bool isAnimate)
    {
        if (isAnimate) _changeBalanceAnimation.AnimateShow();
    }
}

/// <summary>Shows an object while the player has more than a little of a currency.</summary>
public sealed class ZeroBalanceSwitchCurrencyUiExt : CurrencyHandlerRewardUiExt
{
    /// <summary>A player who has less of the currency than this counts as having none.</summary>
    [Authored] private double _minValue = 1;

    [Authored] private SwitchableUiElementBase _hasBalanceSwitch = null!;

    protected override void RefreshBalanceImpl(double balance, bool isAnimate) =>
        _hasBalanceSwitch.SwitchActivity(balance > _minValue);
}

/// <summary>Lets a number rise from the counter with every gain.</summary>
public sealed class SpawnDiffCurrencyRewardView : CurrencyHandlerRewardUiExt
{
    [Authored] private RewardSpawner _spawner = new RewardViewSpawnInfo();

    /// <summary>Whether only what the player gains is seen rising from the counter, and not what is spent.</summary>
    [Authored] private bool _spawnOnlyPositive = true;

    private double _balance;

    protected override void RefreshBalanceImpl(double balance, bool isAnimate)
    {
        var change = balance - _balance;
        _balance = balance;
        if (!isAnimate || change == 0 || (change < 0 && _spawnOnlyPositive)) return;
        var view = _spawner.Spawn(new CommonRewardEntity(RewardView.Reward, change), RewardView.VisualRoot);
        view?.AnimateShow(0, () => _spawner.DeSpawn(view));
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _spawner.DeSpawn();
    }
}
