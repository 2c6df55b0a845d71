using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Effects;
using Farmstead.Rewards;

namespace Farmstead.Cafe;

/// <summary>A guest who comes on foot.</summary>
public sealed class DefaultCustomerImpl : CustomerImpl
{
    /// <summary>What the guest shows after waiting too long; left out, the guest is patient.</summary>
    [Authored] public CharacterReactionConfig? AngryReaction { get; private set; }

    /// <summary>What the guest shows after getting everything.</summary>
    [Authored] private CharacterReactionConfig? _finishReaction;

    /// <summary>The number that rises above the counter with every item that the guest pays.</summary>
    [Authored] private CollectOrderInfo? _collectOrderPrefab;

    /// <summary>Plays when the guest's order is written down.</summary>
    [Authored] private GameImpactInfo _showOrderImpact = new();

    /// <summary>What is felt and heard when the guest pays.</summary>
    [Authored] private GameImpactInfo _collectOrderImpact = new();

    /// <summary>The guest's goods are made as soon as the order is written down.</summary>
    [Authored] private bool _shouldAwaitCookAfterServe = true;

    /// <summary>Whether the guest walks as fast as the player's talents let guests walk.</summary>
    [Authored] private bool _hasPerkSpeed;

    /// <summary>Extensions that give a guest further behaviour, such as helping at the festival building.</summary>
    [Authored] private List<DefaultCustomerExt> _exts = [];

    public CustomerInfoController? CustomerInfo { get; private set; }

    public bool TryGetExt<E>([NotNullWhen(true)] out E? ext) where E : class => _exts.TryGetTElement(out ext);

    public override void PreFinishOrder()
    {
        CustomerInfo?.FinishOrder();
        base.PreFinishOrder();
    }

    public override void ShowOrder()
    {
        base.ShowOrder();
        _showOrderImpact.Impact();
    }

    public override void ShowVisualOrder() => CustomerInfo?.ShowOrder(OrderExt?.OrderData.Value);

    public override void PlayFinish()
    {
        if (_finishReaction is not null) CustomerInfo?.ShowFinishReaction(_finishReaction);
        foreach (var ext in _exts) ext.PlayFinish();
    }

    public override void PlayCollect(CommonRewardEntity reward, double multiplier, Sprite? sprite)
    {
        CustomerInfo?.EndReaction();
        ShowPaid(reward, multiplier, sprite);
        _collectOrderImpact.Impact();
        foreach (var ext in _exts) ext.PlayCollect(reward);
    }

    protected override void CreateImpl()
    {
        base.CreateImpl();
        CustomerInfo = Character.InfoController.Impl as CustomerInfoController;
    }

    protected override void InitialCreateImpl()
    {
        base.InitialCreateImpl();
        if (_hasPerkSpeed) Character.MovingController.SpeedProfits.Add(ProfitService.Instance.CustomerSpeed);
    }

    protected override void InitializeImpl()
    {
        foreach (var ext in _exts) ext.Initialize(this);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        foreach (var ext in _exts) ext.Dispose();
    }

    protected override void FinishServeImpl()
    {
        var order = OrderExt!.OrderData.Value!;
        order.State = OrderState.FinishTake;
        if (_shouldAwaitCookAfterServe) order.State = OrderState.AwaitTakeCook;
    }

    private void ShowPaid(CommonRewardEntity reward, double multiplier, Sprite? sprite)
    {
        if (_collectOrderPrefab is null) return;
        var level = Character.Level!;
        // Who sits in a car has no place at the counter.
        var place = (Point?.PaidPoint ?? Point?.ServePoint)?.Position ?? Character.CenterPoint.Position;
        level.OrdersController.PaidSums.Show(
            _collectOrderPrefab, level.CanvasUiSpawnObjectsRoot?.Object, place, reward, sprite, isBoost: multiplier > 1);
    }
}

/// <summary>Something more about a guest: a critic, somebody who visits the festival.</summary>
public abstract class DefaultCustomerExt : ControllerBase<DefaultCustomerImpl>
{
    public DefaultCustomerImpl Customer => Main;

    public virtual void PlayFinish() { }

    public virtual void PlayCollect(CommonRewardEntity reward) { }
}
