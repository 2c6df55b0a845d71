using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Teaches to travel on to the next level, when everything in the level is done and the player can pay the way.
/// </summary>
public sealed class MoveToNewLocationTutorialLevelExt : RoadTutorialExt
{
    public const int OpenPopupStep = 0;
    public const int TransferStep = 1;

    private TransferToLevelPopup? _transferPopup;

    public override int StepsCount => TransferStep + 1;

    /// <summary>The lesson does not begin over the window in which the last station was just finished.</summary>
    protected override bool CanActivate => base.CanActivate
        && (IsShown || !ScreensManager.Instance.IsScreenCovered);

    protected override void ClearData()
    {
        base.ClearData();
        _transferPopup = null;
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _transferPopup = Watch<TransferToLevelPopup>();
        this.Hear(_transferPopup.SpendButton, CompleteAndHide);
    }

    protected override void CalculateStep() => SetStep(_transferPopup is { IsActive: true } ? TransferStep : OpenPopupStep);

    protected override void RefreshTutorialInfoImpl()
    {
        if (Step == OpenPopupStep && LocationButton is not null) PointAtWidget(Step, LocationButton);
        if (Step == TransferStep) PointAtWidget(Step, _transferPopup!.SpendButton);
    }
}
