using Farmstead.Levels;
using Farmstead.Tasks;

namespace Farmstead.Festival;

/// <summary>A goal about a festival building.</summary>
public abstract class FestivalBuildingQuestImpl : QuestImpl
{
    [Authored] public FestivalBuildingConfig Building { get; private set; } = null!;

    public override string Key => Building.Id;

    public override bool IsComplete => Building is not null;
}

/// <summary>
/// A goal that wants the stations to have as many levels together as a festival building takes; whoever has finished the
/// building has all of them.
/// </summary>
public sealed class FestivalBuildingUpgradeQuestImpl : FestivalBuildingQuestImpl
{
    public override double? FindProgress(Level level) =>
        level.FestivalBuilding is { } festival && festival.GetBuilding(Building) is { } building
            ? building.IsMax ? double.MaxValue : festival.SaveData.CollectedAmount.Value
            : null;

    public override bool IsLong => true;

    public override double FindNextPrice(Level level) => PriceOfAnyStation(level);
}

/// <summary>Shows the festival building that a goal is about and says what makes it grow.</summary>
public sealed class FestivalBuildingFocusQuestAction : QuestAction
{
    public override void Interact(Level level, LevelQuestEntity? quest)
    {
        if (quest?.Config.Impl is FestivalBuildingQuestImpl impl) Focus(level, impl.Building);
    }

    internal static void Focus(Level level, FestivalBuildingConfig config)
    {
        if (level.FestivalBuilding?.GetBuilding(config) is { } building)
            LocalGameManager.Instance.CurrentScreen?.Visit(building.Transform.Position, building.Explain);
    }
}

/// <summary>A task for the player about one of the festival's buildings; the building's id is also the task's key.</summary>
public abstract class FestivalBuildingTaskImpl : TaskImpl
{
    [Authored] public FestivalBuildingConfig Building { get; private set; } = null!;

    public override string Key => Building.Id;
}

/// <summary>A task that wants a number of steps of the festival building.</summary>
public sealed class FestivalBuildingUpgradeTaskImpl : FestivalBuildingTaskImpl;

/// <summary>Shows the festival building that the mission is about.</summary>
public sealed class FestivalBuildingFocusTaskAction : TaskAction
{
    public override void Interact(TaskConfig task)
    {
        if (task.Impl is FestivalBuildingTaskImpl impl && Level.Current is { } level)
            FestivalBuildingFocusQuestAction.Focus(level, impl.Building);
    }
}
