using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Levels;

/// <summary>Lets the player start the boost of the main screen for the first time, which costs nothing.</summary>
public sealed class IngameBoosterTutorialExt : LocalTutorialExt
{
    private InGameBoosterView? _boosterButton;

    /// <summary>A player who has started the boost without this lesson has learned it: the next time costs an advert.</summary>
    protected override bool CanActivate => base.CanActivate && IsFree(MainScreen?.IngameBoostButton);

    protected override void ClearData()
    {
        base.ClearData();
        _boosterButton = null;
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _boosterButton = MainScreen?.IngameBoostButton;
        if (_boosterButton is not { InGameBooster: var boost }) return;
        boost.OnPurchased += CompleteAndHide;
        this.AtEnd(() => boost.OnPurchased -= CompleteAndHide);
    }

    protected override void CalculateStep()
    {
        if (IsFree(_boosterButton)) SetStep(0);
        else CompleteAndHide();
    }

    protected override void RefreshTutorialInfoImpl()
    {
        if (_boosterButton is not null) PointAtWidget(0, _boosterButton);
    }

    private static bool IsFree(InGameBoosterView? button) =>
        button is { InGameBooster.CurrentEntity.Value.Type: EntityType.Free };
}
