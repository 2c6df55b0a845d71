using Farmstead.Competitions;
using Farmstead.Levels;
using Farmstead.Tasks;

namespace Farmstead.Trials;

/// <summary>Knows what a player does about the Market Square: rides there once a visit, and home again after a while.</summary>
/// <param name="visit">How long the player's visit to the game lasts, in seconds.</param>
internal sealed class MarketTrip(double visit)
{
    /// <summary>Seconds on the Market Square after which the farm calls the player home.</summary>
    private readonly double _stay = Math.Min(300, visit / 6);

    private double? _arrival;

    /// <summary>
    /// Whether the player is on the farm and not on the Market Square, which has its own money and its own time.
    /// </summary>
    public static bool IsOnFarm => LevelsManager.Instance.IsOnFarm;

    private static MarathonEntity? Market => MissionsMarathonManager.Instance.Entity.Value;

    /// <summary>
    /// What the automatic player presses for its trip to the Market Square: the way there, or the tasks when a gift waits. None
    /// while it should go on selling.
    /// </summary>
    public SceneObject? Choose(Sight sight)
    {
        if (!IsOnFarm)
            return Market?.TasksController.IsNotification.Value == true ? sight.All<TasksUiButton>().FirstOrDefault()?.Object : null;
        var isInvited = MissionsMarathonManager.Instance.IsNotification.Value && Market!.State.Value == MarathonEntityState.Active;
        return _arrival is null && isInvited ? sight.FindButton<MarathonUiButton>() : null;
    }

    /// <summary>Finds the way back to the farm, once the player has stayed long enough or has done all tasks.</summary>
    public SceneObject? FindWayHome(Sight sight)
    {
        if (IsOnFarm) return null;
        _arrival ??= Clock.UnscaledTime;
        if (Market is not { TasksController: { IsNotification.Value: false } tasks }) return null;
        return Clock.UnscaledTime - _arrival > _stay || tasks.CompleteCount.Value == tasks.CurrentMissions.Count
            ? sight.FindButton("farm") : null;
    }

    /// <summary>
    /// Finds the button in the Market Square's popup that leads there while it is open, else the one that closes the popup.
    /// </summary>
    public static SceneObject Choose(EntityPopup news) =>
        Market?.State.Value == MarathonEntityState.Active ? news.Object.Find("go")! : news.CloseButtons[^1].Object;

    /// <summary>
    /// Presses where a reward for the Market Square's tasks can be taken, and else where their window closes.
    /// </summary>
    public static SceneObject Choose(TasksPopup tasks) =>
        tasks.Object.GetBelow<MissionsUiElement>()
            .Find(static row => row.Entity?.TaskState == TaskState.ReadyToCollect)?.CollectButton.Object
            ?? tasks.CloseButtons[^1].Object;
}
