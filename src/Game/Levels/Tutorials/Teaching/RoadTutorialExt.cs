using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// A lesson that points at the way to the next level, as long as the player can pay it and no finished goal has a gift for
/// them.
/// </summary>
public abstract class RoadTutorialExt : LocalTutorialExt
{
    /// <summary>The button to other levels; none while the screen is not shown.</summary>
    protected ButtonBase? LocationButton { get; private set; }

    protected override bool CanActivate => base.CanActivate && Level is { ChangeLocationReady.Value: true }
        && Level.QuestsController.CurrentQuest.Value is not { State.Value: LevelQuestState.ReadyToCollect };

    protected override void ClearData()
    {
        base.ClearData();
        LocationButton = null;
    }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        LocationButton = MainScreen?.GetExt<LocationButtonLevelScreenExt>()?.LocationButton;
    }

    protected override void RefreshShowedTutorial(float deltaTime)
    {
        if (!CanActivate) HideTutorial();
    }
}
