using Farmstead.Economy;

namespace Farmstead.Tasks;

/// <summary>What a mission asks for. Features report progress by these kinds.</summary>
public abstract class TaskImpl
{
    /// <summary>The thing that the task is about, for a "{1}" in the mission's text; "{0}" is how much of it.</summary>
    [Authored(Text = true, Optional = true)] private string _name = "";

    /// <summary>
    /// The key of a mission's task: only deeds reported with the same key count for it, and those reported without any.
    /// </summary>
    public virtual string Key => "";

    public virtual string Name => _name;
}

/// <summary>
/// A task that counts each time that something is done, whatever it is done with: any sold order, any served guest.
/// </summary>
public abstract class DefaultTaskImpl : TaskImpl;

public sealed class SellOrderTaskImpl : DefaultTaskImpl;

public sealed class ServeCustomerTaskImpl : DefaultTaskImpl;

public sealed class UpgradeAnyStationTaskImpl : DefaultTaskImpl;

public sealed class BuyAnyStationTaskImpl : DefaultTaskImpl;

public sealed class HireEmployeeTaskImpl : DefaultTaskImpl;

public sealed class HireSuperEmployeeTaskImpl : DefaultTaskImpl;

public sealed class CollectTipTaskImpl : DefaultTaskImpl;

public sealed class OpenChestsTaskImpl : DefaultTaskImpl;

public sealed class BuyAnyBoosterTaskImpl : DefaultTaskImpl;

public sealed class BuyGameBoosterTaskImpl : DefaultTaskImpl;

public sealed class ServeVipTaskImpl : DefaultTaskImpl;

public sealed class InvestorCollectTaskImpl : DefaultTaskImpl;

public sealed class InvestorFullCompleteTaskImpl : DefaultTaskImpl;

public sealed class FeedAnyAnimalTaskImpl : DefaultTaskImpl;

public sealed class StrokeAnimalTaskImpl : DefaultTaskImpl;

public sealed class CompleteQuestsTaskImpl : DefaultTaskImpl;

public sealed class GetGemsTaskImpl : DefaultTaskImpl;

public sealed class WatchAdTaskImpl : DefaultTaskImpl;

/// <summary>A task that is done by starting the game.</summary>
public sealed class LaunchGameTaskImpl : DefaultTaskImpl;

public sealed class UpgradeStationsOnMaxTaskImpl : TaskImpl;

/// <summary>A task about one station, whose id is the key.</summary>
public abstract class StationTaskImpl : TaskImpl
{
    [Authored] public StationConfig Station { get; private set; } = null!;

    public override string Key => Station.Id;

    public override string Name => Station.Name;
}

public sealed class StationCookTaskImpl : StationTaskImpl;

public sealed class UpgradeStationTaskImpl : StationTaskImpl;

public sealed class BuyStationTaskImpl : StationTaskImpl;
