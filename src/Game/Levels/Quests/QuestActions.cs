using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Offers;
using Farmstead.Tasks;

namespace Farmstead.Levels;

/// <summary>Helps the player with a goal that is not reached yet.</summary>
public abstract class QuestAction
{
    /// <param name="quest">The level's goal that the player gets help with; none when the help is not for a goal.</param>
    public abstract void Interact(Level level, LevelQuestEntity? quest);

    /// <summary>Shows a station and what it sells.</summary>
    internal static void Open(Level level, StationContainer station)
    {
        level.LevelPopupController.CloseCurrent(null, false);
        Visit(station.Transform.Position, station.ProcessInputClick);
    }

    /// <summary>Shows a delivery, and opens it if the player was not faster.</summary>
    protected static void Open(ContentBox box) => Visit(box.Transform.Position, () =>
    {
        if (box.IsClosed) box.ProcessInputClick();
    });

    /// <summary>Shows a place of the level that a goal is about, and calls back there.</summary>
    protected static void Visit(Vector3 place, Action callback)
    {
        if (LocalGameManager.Instance.CurrentScreen is not { } screen) return;
        // The camera stays when the place of the goal is in view: the player would have to scroll back.
        if (LevelScreen.IsInView(place)) callback();
        else screen.FocusAtGamePoint(place, callback);
    }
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
        // A station sells nothing before its first delivery is opened.
        if (impl is SellOrderQuestImpl && station is { EntitiesCount: 0, BoxController.Boxes: [var box, ..] }) Open(box);
        else Open(level, station);
    }
}

/// <summary>
/// Leads the player to the station whose next step costs least, or to the next place when all stations here have all steps.
/// </summary>
public sealed class CheapestStationQuestAction : QuestAction
{
    public override void Interact(Level level, LevelQuestEntity? quest)
    {
        var unfinished = level.StationsController.Stations.Where(static station => !station.IsMax.Value);
        if (unfinished.MinBy(static station => station.DebugPrice) is { } cheapest) Open(level, cheapest);
        else new OpenTravelQuestAction().Interact(level, quest);
    }
}

/// <summary>Presses the button of the main screen that opens the upgrades.</summary>
public class OpenUpgradesQuestAction : QuestAction
{
    public override void Interact(Level level, LevelQuestEntity? quest) =>
        LocalGameManager.Instance.CurrentScreen?.BoosterButton?.SimulateButtonClick();
}

/// <summary>Opens the box of somebody who is hired already; where there is no box, opens the upgrades.</summary>
public sealed class HireQuestAction : OpenUpgradesQuestAction
{
    public override void Interact(Level level, LevelQuestEntity? quest)
    {
        var box = quest is null
            ? level.Employees.SelectMany(static staff => staff.BoxController.Boxes).FirstOrDefault()
            : quest.Box.Value;
        if (box is not null) Open(box);
        else base.Interact(level, quest);
    }
}

/// <summary>Opens the window that sells upgrades, to help the player with a goal.</summary>
public sealed class ShowBoostersQuestAction : QuestAction
{
    public override void Interact(Level level, LevelQuestEntity? quest) => LocalGameManager.Instance.ShowBoosters();
}

/// <summary>Presses the button of the main screen that leads to the next place.</summary>
public sealed class OpenTravelQuestAction : QuestAction
{
    public override void Interact(Level level, LevelQuestEntity? quest) =>
        LocalGameManager.Instance.CurrentScreen?.GetExt<LocationButtonLevelScreenExt>()?.LocationButton.SimulateButtonClick();
}

/// <summary>Says in a few words what to do for a goal.</summary>
public sealed class ShowInfoQuestAction : QuestAction
{
    [Authored(Text = true)] private string _info = "";

    public override void Interact(Level level, LevelQuestEntity? quest) => TaskInfoPopup.Tell(_info);
}

/// <summary>Says how many levels of the stations light up the next of the level's lights.</summary>
public sealed class LightsQuestAction : QuestAction
{
    [Authored(Text = true)] private string _info = "";

    public override void Interact(Level level, LevelQuestEntity? quest)
    {
        if (level.Exts.GetExt<ProgressLightsLevelExt>() is { } lights) TaskInfoPopup.Tell(_info, lights.LevelsToNext);
    }
}

/// <summary>Shows the spot where the level waits for something, and says what for.</summary>
public sealed class AwaitedAnimalQuestAction : QuestAction
{
    public override void Interact(Level level, LevelQuestEntity? quest)
    {
        if (quest?.Config.Impl is AwaitedAnimalQuestImpl impl && impl.Find(level) is { } awaited) Visit(awaited.Spot, awaited.Explain);
    }
}

/// <summary>Opens the shop, or says why that is not possible yet.</summary>
public sealed class OpenShopQuestAction : QuestAction
{
    /// <summary>The part of the shop that opens.</summary>
    [Authored] private ShopScreenOpenType _openType;

    [Authored] private ShowInfoQuestAction _closedShopAction = new();

    public override void Interact(Level level, LevelQuestEntity? quest)
    {
        if (ShopManager.Instance.CanShowShop) LocalGameManager.Instance.ShowShop(new ShopScreenShowInfo { OpenType = _openType });
        else _closedShopAction.Interact(level, quest);
    }
}

/// <summary>
/// Feeds the animals of the level one after another, and opens the food shop when there is nothing to feed them with.
/// </summary>
public sealed class FeedableFocusQuestAction : QuestAction
{
    /// <summary>Seconds in which the animal eats before the view goes back.</summary>
    private const float Stay = 8;

    /// <summary>How fast the view moves to the animal: it gets there in 1 / speed seconds.</summary>
    [Authored] private float _focusSpeed = 1;

    /// <summary>The index of the animal to which a goal leads the player next; remembered until the game is closed.</summary>
    private int _index;

    public override void Interact(Level level, LevelQuestEntity? quest) => ShowNext(level, _focusSpeed);

    internal void ShowNext(Level level, float speed)
    {
        if (FindNext(level.AnimalsController.Animals) is not { } animal
            || LocalGameManager.Instance.CurrentScreen is not { } screen)
            return;
        screen.Visit(animal.Transform.Position, animal.ProcessInputClick, Stay, speed);
    }

    private Animal? FindNext(IReadOnlyList<Animal> animals)
    {
        for (var looked = 0; looked < animals.Count; looked++)
        {
            if (_index >= animals.Count) _index = 0;
            var animal = animals[_index++];
            if (animal.Object.ActiveInHierarchy && animal.GetExt<FeedableAnimalExt>() is not null) return animal;
        }
        return animals.Count == 0 ? null : animals[0];
    }
}
