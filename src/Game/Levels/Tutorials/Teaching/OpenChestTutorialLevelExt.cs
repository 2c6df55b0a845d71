using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Levels;

/// <summary>Teaches to open a chest: at once when it is shown already, else by way of the main screen.</summary>
public sealed class OpenChestTutorialLevelExt : LocalTutorialExt
{
    public const int SelectStep = 0;
    public const int OpenStep = 1;

    private ChestTovraRewardPopup? _chestPopup;

    public override int StepsCount => OpenStep + 1;

    protected override bool IsAtPlace => IsShown && IsOpen(nameof(ChestTovraRewardPopup));

    protected override bool HasPresent => true;

    protected override void ClearData()
    {
        base.ClearData();
        _chestPopup = null;
    }

    /// <summary>A player who opens a chest alone has learned it as well.</summary>
    protected override void SubscribeAvailable()
    {
        base.SubscribeAvailable();
        var chests = ChestsHandler.Instance;
        chests.OnChestOpened += CompleteAndHide;
        Available.AtEnd(() => chests.OnChestOpened -= CompleteAndHide);
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _chestPopup = Watch<ChestTovraRewardPopup>();
    }

    protected override void CalculateStep() => SetStep(_chestPopup!.IsActive ? OpenStep : SelectStep);

    protected override void RefreshTutorialInfoImpl()
    {
        if (Step == SelectStep && MainScreen?.GetExt<ChestCounterLevelScreenExt>() is { } chests)
            PointAtWidget(Step, chests.ChestCounter.OpenChestButton);
        if (Step == OpenStep) PointInto(_chestPopup);
    }
}
