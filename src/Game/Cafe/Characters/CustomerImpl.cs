using Farmstead.Economy;
using Farmstead.Outside;
using Farmstead.Rewards;

namespace Farmstead.Cafe;

/// <summary>A guest, who wants to buy something.</summary>
public abstract class CustomerImpl : CharacterImpl
{
    /// <summary>Whether joy is shown by itself when the order is complete.</summary>
    [Authored] private bool _shouldPlayFinishAuto = true;

    /// <summary>Whether double is paid now and then.</summary>
    [Authored] public bool CanMultiplyOrderReward { get; private set; } = true;

    /// <summary>May be left on the counter.</summary>
    [Authored] private CommonRewardEntity? _tipsReward;

    /// <summary>Whether there is a tip every time.</summary>
    [Authored] public bool AlwaysSpawnTips { get; private set; }

    /// <summary>Raised when the whole order is paid.</summary>
    public event Action? OnFinishOrder;

    public OrderCharacterExtension? OrderExt { get; private set; }

    /// <summary>How the statistics call the payments.</summary>
    public string OrderCollectType { get; set; } = "";

    /// <summary>Whether everything is paid that was ordered on this visit.</summary>
    public bool IsOrderFinished { get; private set; }

    /// <summary>The place at the counter.</summary>
    public CustomerCounterPoint? Point { get; private set; }

    /// <summary>Takes a place at the counter, or none, and gives back the one before.</summary>
    public void SetPoint(CustomerCounterPoint? point)
    {
        Point?.SetGetFree(true);
        Point = point;
        Point?.SetGetFree(false);
    }

    /// <summary>Takes a place at the counter and goes there in the same moment.</summary>
    public void ApplyCounterPoint(CustomerCounterPoint? point)
    {
        SetPoint(point);
        Character.StateController.TryChangeState();
    }

    public virtual void ShowOrder() => ShowVisualOrder();

    public virtual void ShowVisualOrder() { }

    /// <summary>The order was written down.</summary>
    public void FinishServe()
    {
        if (OrderExt is { HasOrder: true }) FinishServeImpl();
    }

    /// <summary>The order has come to its end.</summary>
    public void CompleteOrder()
    {
        CompleteImpl();
        if (_shouldPlayFinishAuto) PlayFinish();
    }

    /// <summary>Everything is paid, but the order is not closed yet: the moment for a tip.</summary>
    public virtual void PreFinishOrder() => LeaveTips();

    public virtual void FinishOrder()
    {
        IsOrderFinished = true;
        OnFinishOrder?.Invoke();
    }

    public virtual void PlayFinish() { }

    /// <summary>Shows what one item has brought when it is paid.</summary>
    /// <param name="multiplier">Above 1, more than usual.</param>
    public virtual void PlayCollect(CommonRewardEntity reward, double multiplier, Sprite? sprite) { }

    /// <summary>Turns to the side that the place at the counter asks for.</summary>
    public void RotateForPoint()
    {
        var side = Point?.RotationType switch { CounterRotationType.Left => -1, CounterRotationType.Right => 1, _ => 0 };
        if (side != 0) Character.MovingController.Rotate(Character.CenterPoint.Position + new Vector3(side, 0, 0));
    }

    protected override void CreateImpl() => OrderExt = Character.Exts.GetExt<OrderCharacterExtension>();

    protected override void InitialCreateImpl()
    {
        OrderCollectType = AnalyticsKeys.PurchaseType.Free;
        IsOrderFinished = false;
    }

    protected override void DisposeImpl()
    {
        // Figures that are put away for later use would otherwise keep a level in memory that has ended.
        Point = null;
    }

    protected virtual void FinishServeImpl() { }

    protected virtual void CompleteImpl() { }

    private void LeaveTips()
    {
        var profits = ProfitService.Instance;
        if (_tipsReward?.Reward is null || !profits.TrySpawnTips(this)) return;
        var tip = new CommonRewardEntity(_tipsReward);
        var isDouble = false;
        if (tip.Reward is LevelCurrencyReward)
        {
            var stations = Character.Level!.StationsController.BuiltCount;
            isDouble = profits.TipsDoubleChance.ChanceCheck;
            var value = profits.CurrentIncome.Value / profits.TipsConfig.CoefficientCurve.Evaluate(stations)
                * (isDouble ? profits.Config.TipsProfitMultiplier : 1) * profits.TipsValue.Value;
            // Tips are whole coins: nobody leaves a part of one.
            tip.Value = Math.Max(Math.Round(value), 1);
        }
        Point!.TipsPoint!.AddTips(tip, isDouble);
    }
}
