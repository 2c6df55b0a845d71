using Farmstead.Cafe;
using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Ui;

namespace Farmstead.Tasks;

/// <summary>Helps the player with a mission.</summary>
public abstract class TaskAction
{
    public abstract void Interact(TaskConfig task);
}

public sealed class DummyTaskAction : TaskAction
{
    public override void Interact(TaskConfig task) { }
}

/// <summary>Says in a few words what to do.</summary>
public sealed class ShowInfoTaskAction : TaskAction
{
    [Authored(Text = true)] private string _info = "";

    public override void Interact(TaskConfig task) => TaskInfoPopup.Tell(_info);
}

/// <summary>Asks a visitor what they have come for, or says how to meet them.</summary>
public abstract class VisitorTaskAction : TaskAction
{
    [Authored] private ShowInfoTaskAction _absentAction = new();

    /// <summary>The visitor whom the mission is about; none where the level has no such visitor.</summary>
    protected abstract IIdleCharacterController? Visitor { get; }

    public override void Interact(TaskConfig task)
    {
        if (Visitor is { IsSpeaking: true } visitor) visitor.UiClick();
        else _absentAction.Interact(task);
    }
}

public sealed class CriticTaskAction : VisitorTaskAction
{
    protected override IIdleCharacterController? Visitor => Level.Current?.VipDirector;
}

public sealed class InvestorTaskAction : VisitorTaskAction
{
    protected override IIdleCharacterController? Visitor => Level.Current?.InvestorDirector;
}

/// <summary>Opens the shop, or says why that is not possible yet.</summary>
public sealed class OpenShopTaskAction : TaskAction
{
    /// <summary>The part of the shop that opens.</summary>
    [Authored] private ShopScreenOpenType _openType;

    [Authored] private ShowInfoTaskAction _closedShopAction = new();

    public override void Interact(TaskConfig task)
    {
        if (!ShopManager.Instance.CanShowShop) _closedShopAction.Interact(task);
        else if (_openType == ShopScreenOpenType.Chest) LocalGameManager.Instance.ShowChests();
        else LocalGameManager.Instance.ShowShop(new ShopScreenShowInfo { OpenType = _openType });
    }
}

/// <summary>Presses the button of the main screen that opens the upgrades.</summary>
public sealed class OpenUpgradesTaskAction : TaskAction
{
    public override void Interact(TaskConfig task) => LocalGameManager.Instance.CurrentScreen?.BoosterButton?.SimulateThisClick();
}

/// <summary>Opens the window with the upgrades.</summary>
public sealed class ShowBoostersTaskAction : TaskAction
{
    public override void Interact(TaskConfig task) => LocalGameManager.Instance.ShowBoosters();
}

/// <summary>Opens the list of the level's goals.</summary>
public sealed class ShowGoalsTaskAction : TaskAction
{
    public override void Interact(TaskConfig task) => ScreensManager.Instance.ShowPopup<GoalsPopup>();
}

/// <summary>Shows the station that the mission is about, and opens its popup.</summary>
public sealed class StationFocusTaskAction : TaskAction
{
    public override void Interact(TaskConfig task)
    {
        if (task.Impl is not StationTaskImpl impl || Level.Current is not { } level) return;
        if (level.StationsController.GetStation(impl.Station) is { } station) QuestAction.Open(level, station);
    }
}

/// <summary>Helps in the same way as with a goal of the level.</summary>
public abstract class QuestTaskAction(QuestAction help) : TaskAction
{
    public override void Interact(TaskConfig task)
    {
        if (Level.Current is { } level) help.Interact(level, quest: null);
    }
}

/// <summary>Shows an animal to feed, another one each time.</summary>
public sealed class FeedableFocusTaskAction : TaskAction
{
    /// <summary>How fast the view moves to the animal of a mission: it gets there in 1 / speed seconds.</summary>
    [Authored] private float _focusSpeed = 1;

    private readonly FeedableFocusQuestAction _help = new();

    public override void Interact(TaskConfig task)
    {
        if (Level.Current is { } level) _help.ShowNext(level, _focusSpeed);
    }
}

/// <summary>Opens the station whose next step costs least.</summary>
public sealed class CheapestStationTaskAction() : QuestTaskAction(new CheapestStationQuestAction());

/// <summary>Opens the box of somebody who is hired already; where there is no box, opens the upgrades.</summary>
public sealed class HireTaskAction() : QuestTaskAction(new HireQuestAction());
