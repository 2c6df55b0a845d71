/*
 * Names kinds of progress as types without members, to be used as type arguments. TasksManager
 * accepts only types derived from TaskImpl in AddProgress and SetProgress, so a wrong kind fails
 * to compile. The abstract bases split the kinds into those that count whatever they are done with
 * and those about one station.
 */
namespace Farmstead.Competitions;

/// <summary>What a mission asks for. Features report progress by these kinds.</summary>
public abstract class TaskImpl;

/// <summary>Whatever it is done with, it counts.</summary>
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

public sealed class CompleteQuestsTaskImpl : DefaultTaskImpl;

/// <summary>
/// Derives straight from TaskImpl, so a test for either of the two abstract groups does not match
/// it.
/// </summary>
public sealed class UpgradeStationsOnMaxTaskImpl : TaskImpl;

/// <summary>Something about one station, whose id is the key.</summary>
public abstract class StationTaskImpl : TaskImpl;

public sealed class StationCookTaskImpl : StationTaskImpl;

/// <summary>
/// No relative of UpgradeAnyStationTaskImpl beyond TaskImpl: a report of one kind is not also one
/// of the other.
/// </summary>
public sealed class UpgradeStationTaskImpl : StationTaskImpl;

public sealed class BuyStationTaskImpl : StationTaskImpl;
