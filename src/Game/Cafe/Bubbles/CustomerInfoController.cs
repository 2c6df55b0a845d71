namespace Farmstead.Cafe;

/// <summary>A guest shows what it wants, and how it feels.</summary>
public sealed class CustomerInfoController : CharacterInfoImpl
{
    /// <summary>The speech bubble that shows what a guest has ordered.</summary>
    [Authored] private CustomerOrderView _orderPrefab = null!;

    private OrderData? _currentOrder;
    private CharacterReactionConfig? _nextReactionConfig;

    public void ShowOrder(OrderData? order)
    {
        if (order is null || _currentOrder is not null) return;
        _currentOrder = order;
        Controller.ShowInfo(_orderPrefab).Setup(order);
    }

    public void FinishOrder()
    {
        _currentOrder = null;
        if (Controller.CurrentInfo is CustomerOrderView) Controller.HideCurrentForce();
    }

    /// <summary>Shows a reaction in place of the order; any other bubble is more important.</summary>
    public void ShowFinishReaction(CharacterReactionConfig config)
    {
        if (Controller.CurrentInfo is not (null or CustomerOrderView)) return;
        Controller.HideCurrentForce();
        ShowReaction(config);
    }

    public void ShowReaction(CharacterReactionConfig config)
    {
        _nextReactionConfig = config;
        if (Controller.CurrentInfo is null) FinishShowReaction();
        else Controller.HideCurrentAnimated(FinishShowReaction);
    }

    /// <summary>Ends a guest's cross reaction, since something has arrived.</summary>
    public void EndReaction()
    {
        ClearNextReaction();
        if (Controller.CurrentInfo is ReactionCharacterInfo) Controller.HideCurrentForce();
    }

    public void ClearNextReaction() => _nextReactionConfig = null;

    /// <summary>A guest who still waits shows again what for.</summary>
    public override void InfoCleared()
    {
        if (!IsFullInitialized || _nextReactionConfig is not null || _currentOrder is not { } order) return;
        _currentOrder = null;
        ShowOrder(order);
    }

    protected override void DisposeImpl()
    {
        _currentOrder = null;
        _nextReactionConfig = null;
    }

    private void FinishShowReaction()
    {
        if (_nextReactionConfig is not { } config) return;
        var info = Controller.ShowInfo(config.InfoPrefab);
        info.Setup(config);
        info.IdleOnTime(config.Duration, EndInTime);
        _nextReactionConfig = null;
    }

    /// <summary>The reaction's time is over. One that leaves for the next reaction goes on its way already.</summary>
    private void EndInTime()
    {
        if (_nextReactionConfig is null) Controller.HideCurrentAnimatedSilent();
    }
}
