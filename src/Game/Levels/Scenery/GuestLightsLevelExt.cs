using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Levels;

/// <summary>
/// Lets each guest who got everything light one of the level's lights. When all are lit, it brings luck, and the next guest
/// begins anew.
/// </summary>
public sealed class GuestLightsLevelExt : LocalLevelExt
{
    private const string Purpose = "guest_lights";

    /// <summary>The lights for the guests, in the order in which they appear.</summary>
    [Authored] private List<SceneObject> _lights = [];

    /// <summary>What the player gets when all lights are lit.</summary>
    [Authored] private RewardSO _coins = null!;

    /// <summary>The number that rises with the gift for all lights.</summary>
    [Authored] private CollectOrderInfo _gain = null!;

    /// <summary>How many seconds of the level's income the gift for all lights is worth.</summary>
    [Authored] private float _seconds = 10;

    /// <summary>Appears when all the guests' lights are lit, around the place from which the coins for them come.</summary>
    [Authored] private EffectSpawner _joy = null!;

    /// <summary>Felt and heard when all lights are lit.</summary>
    [Authored] private GameImpactInfo _joyImpact = new();

    /// <summary>Tells the player once what the lights are worth.</summary>
    [Authored(Text = true)] private string _explanation = "";

    private int _count;

    public override void StartLevel()
    {
        LocalLevel.OrdersController.OnOrderComplete += LightNext;
        this.AtEnd(() => LocalLevel.OrdersController.OnOrderComplete -= LightNext);
        Show();
    }

    private void LightNext(OrderData order)
    {
        _count = _count % _lights.Count + 1;
        Show();
        NewMoneyTeller.Instance.Explain(_explanation);
        if (_count == _lights.Count) Celebrate();
    }

    private void Show()
    {
        for (var i = 0; i < _lights.Count; i++) _lights[i].Active = i < _count;
    }

    private void Celebrate()
    {
        _joyImpact.Impact();
        _joy.Spawn();
        LocalLevel.CheerAll();
        var coins = new CommonRewardEntity(_coins, Math.Round(LocalLevel.Earnings.InMinute / 60 * _seconds));
        LocalLevel.OrdersController.PaidSums.ShowGift(_gain, LocalLevel, _joy.Transform.Position, coins);
        coins.TryPlayAnimation(
            new RewardAnimationInfo(
                RewardCollectType.Immediate, ResourceChangeInfo.Free(LocalGameManager.Instance.Placement, Purpose)),
            CurrencyAnimationSpawnInfo.Default with { SpawnPosition = _joy.Transform.Position, IsGamePosition = true });
    }
}
