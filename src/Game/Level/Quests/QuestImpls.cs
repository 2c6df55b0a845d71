namespace Farmstead.Levels;

/// <summary>What a goal asks for. Features report progress by these kinds.</summary>
public abstract class QuestImpl;

public sealed class AddCurrencyQuestImpl : QuestImpl;

public sealed class BuyNStationsQuestImpl : QuestImpl;

public sealed class DummyQuestImpl : QuestImpl;

/// <summary>Something about the staff, of all kinds or of one.</summary>
public abstract class EmployeeQuestImpl : QuestImpl;

public sealed class HireNEmployeeQuestImpl : EmployeeQuestImpl;

public sealed class EmployeeSpeedUpQuestImpl : EmployeeQuestImpl;

public sealed class HireSpecEmployeeQuestImpl : QuestImpl;

public sealed class InviteCustomersQuestImpl : QuestImpl;

public sealed class LevelProgressQuestImpl : QuestImpl;

public sealed class ServeCustomersQuestImpl : QuestImpl;

public sealed class TipsQuestImpl : QuestImpl;

public sealed class UpgradeStationsOnMaxQuestImpl : QuestImpl;

public abstract class FestivalBuildingQuestImpl : QuestImpl;

public sealed class FestivalBuildingUpgradeQuestImpl : FestivalBuildingQuestImpl;

/// <summary>Something about one station, whose id is the key.</summary>
public abstract class StationQuestImpl : QuestImpl;

public sealed class SellOrderQuestImpl : StationQuestImpl;

public sealed class StationBuyQuestImpl : StationQuestImpl;

public sealed class StationIncomeIncreaseQuestImpl : StationQuestImpl;

public sealed class StationReachLevelQuestImpl : StationQuestImpl;

public sealed class StationSpeedUpQuestImpl : StationQuestImpl;

public sealed class StationUpgradeQuestImpl : StationQuestImpl;
