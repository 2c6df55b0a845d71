using Farmstead.Competitions;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Helps the player with a goal that is not reached yet.</summary>
public abstract class QuestAction
{
    /// <param name="quest">The goal; none when something else than a goal wants the help.</param>
    public abstract void Interact(Level level, LevelQuestEntity? quest);
}

public sealed class DummyQuestAction : QuestAction
{
    public override void Interact(Level level, LevelQuestEntity? quest) { }
}

/// <summary>Shows the station that the goal is about, and opens its popup.</summary>
public sealed class StationFocusQuestAction : QuestAction
{
    public override void Interact(Level level, LevelQuestEntity? quest)
    {
        if (quest?.Config.Impl is not StationQuestImpl impl) return;
        if (level.StationsController.GetStation(impl.Station) is not { } station) return;
        level.LevelPopupController.CloseCurrent(null, false);
        if (LocalGameManager.Instance.CurrentScreen is not { } screen) return;
        // The player would have to scroll back.
        if (LevelScreen.IsInView(station.Transform.Position)) station.ProcessInputClick();
        else screen.FocusAtGamePoint(station.Transform.Position, station.ProcessInputClick);
    }
}

/// <summary>Presses the button of the main screen that opens the upgrades.</summary>
public sealed class OpenUpgradesQuestAction : QuestAction
{
    public override void Interact(Level level, LevelQuestEntity? quest) =>
        LocalGameManager.Instance.CurrentScreen?.BoosterButton?.SimulateButtonClick();
}

/// <summary>Opens the upgrades.</summary>
public sealed class ShowBoostersQuestAction : QuestAction
{
    public override void Interact(Level level, LevelQuestEntity? quest) => LocalGameManager.Instance.ShowBoosters();
}

/// <summary>Says in a few words what to do.</summary>
public sealed class ShowInfoQuestAction : QuestAction
{
    [Authored(Text = true)] private string _info = "";

    public override void Interact(Level level, LevelQuestEntity? quest) => TaskInfoPopup.Tell(_info);
}
