using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Rewards;

namespace Farmstead.Levels;

/// <summary>What a goal asks for. Features report progress by these kinds, and only to goals of exactly that kind.</summary>
public abstract class QuestImpl
{
    /// <summary>The key of what the goal is about, where a kind of goal can be about several things.</summary>
    public abstract string Key { get; }

    /// <summary>The name of what the goal is about, for its title.</summary>
    public virtual string NameText => "";

    /// <summary>Whether what the goal is about exists: a mistake in a content file can leave a gap.</summary>
    public virtual bool IsComplete => true;

    /// <summary>
    /// What the player had already done for the goal before its turn, if nobody will report that any more; else none.
    /// </summary>
    public virtual double? FindProgress(Level level) => null;

    /// <summary>How much of what the goal asks for the level can ever give; without end for most goals.</summary>
    public virtual double FindMost(Level level) => double.PositiveInfinity;

    /// <summary>The station that the player has to build before the goal can begin; none where nothing is missing.</summary>
    public virtual StationContainer? FindMissingStation(Level level) => null;

    /// <summary>
    /// Whether the goal is far away, though there is always something to do for it: it goes before no other goal.
    /// </summary>
    public virtual bool IsLong => false;

    /// <summary>
    /// What the next thing costs that brings the player nearer to the goal; 0 where nothing has to be bought.
    /// </summary>
    public virtual double FindNextPrice(Level level) => 0;

    /// <summary>What it costs to reach the whole goal. For most goals that is taken to be the price of the next step.</summary>
    /// <param name="target">How much is asked for.</param>
    public virtual double FindWholePrice(Level level, double target) => FindNextPrice(level);

    /// <summary>What the cheapest next step of all stations costs; 0 when all are at their best.</summary>
    protected static double PriceOfAnyStation(Level level) =>
        level.StationsController.NotMaxStations.Select(static station => station.DebugPrice).DefaultIfEmpty().Min();

    /// <summary>How many upgrades of a kind the level sells.</summary>
    protected static int CountUpgrades(Level level, Func<LevelBoosterInfo, bool> isMeant) =>
        level.BoostersController.BoosterInfos.Count(upgrade => upgrade.Config?.UpgradeImpl is not null && isMeant(upgrade));

    /// <summary>The price of the cheapest upgrade of a kind that the player has not bought; 0 when all are bought.</summary>
    protected static double PriceOfUpgrade(Level level, Predicate<LevelBoosterInfo> isMeant)
    {
        var price = double.PositiveInfinity;
        foreach (var upgrade in level.BoostersController.BoosterInfos)
            if (!upgrade.IsPurchased.Value && isMeant(upgrade)) price = Math.Min(price, upgrade.ResultPrice.Value);
        return double.IsFinite(price) ? price : 0;
    }
}

/// <summary>
/// A goal that is not about one certain thing, such as a station: whatever the player reaches it with counts.
/// </summary>
public abstract class GeneralQuestImpl : QuestImpl
{
    public sealed override string Key => "";
}

/// <summary>A goal to which any station brings the player nearer.</summary>
public abstract class AnyStationQuestImpl : GeneralQuestImpl
{
    public override bool IsLong => true;

    public override double FindNextPrice(Level level) => PriceOfAnyStation(level);
}

/// <summary>A goal of so many stations that are built.</summary>
public sealed class BuyNStationsQuestImpl : GeneralQuestImpl
{
    public override double FindMost(Level level) => level.StationsController.Stations.Count;

    public override double FindNextPrice(Level level) => level.StationsController.Stations
        .Where(static station => station.State == StationState.Foundation).Select(static station => station.BuildPrice)
        .DefaultIfEmpty().Min();
}

/// <summary>A goal that nothing the player does brings nearer: it stays until the level ends.</summary>
public sealed class DummyQuestImpl : GeneralQuestImpl;

/// <summary>A goal that asks for so many more guests than the level had at first.</summary>
public sealed class InviteCustomersQuestImpl : GeneralQuestImpl
{
    public override double FindNextPrice(Level level) =>
        PriceOfUpgrade(level, static upgrade => upgrade.ImplData is AddCustomerUpgradeData);
}

/// <summary>A goal that asks how far all stations together are, from 0 to 1.</summary>
public sealed class LevelProgressQuestImpl : AnyStationQuestImpl
{
    public override double FindMost(Level level) => 1;
}

/// <summary>A goal that asks for so many guests who got all that they ordered.</summary>
public sealed class ServeCustomersQuestImpl : GeneralQuestImpl;

/// <summary>A goal of so many guests of one kind who got all that they ordered.</summary>
public sealed class ServeKindOfCustomersQuestImpl : QuestImpl
{
    /// <summary>The name of that kind in the statistics.</summary>
    [Authored] private string _container = null!;

    public override string Key => _container;

    public override double FindMost(Level level) =>
        level.Object.GetBelow<ISpecificContainer>().Exists(kind => kind.AnalyticsId == _container) ? base.FindMost(level) : 0;
}

/// <summary>A goal that asks the player to pick up so many tips.</summary>
public sealed class TipsQuestImpl : GeneralQuestImpl;

/// <summary>A goal that asks the player to feed animals so often.</summary>
public sealed class FeedAnimalsQuestImpl : GeneralQuestImpl;

/// <summary>A goal about an animal, or something else in the level that answers like one.</summary>
public abstract class AnimalQuestImpl : QuestImpl
{
    /// <summary>The animal's name in the statistics.</summary>
    [Authored] private string _animal = null!;

    public override string Key => _animal;

    public override double FindMost(Level level) =>
        level.Object.GetBelow<Animal>().Exists(animal => animal.AnalyticsName == _animal) ? base.FindMost(level) : 0;
}

/// <summary>A goal to find an animal and to tap it so often.</summary>
public sealed class FindAnimalQuestImpl : AnimalQuestImpl;

/// <summary>A goal of something that the level waits for and the player pays.</summary>
public sealed class AwaitedAnimalQuestImpl : AnimalQuestImpl
{
    public override double FindNextPrice(Level level) => Find(level)?.Price ?? 0;

    public AwaitedAnimalExt? Find(Level level) =>
        level.AnimalsController.Animals.FirstOrDefault(animal => animal.AnalyticsName == Key)?.GetExt<AwaitedAnimalExt>();
}

/// <summary>A goal that asks for so many of the lights that come on in the level as its stations rise.</summary>
public sealed class LightsQuestImpl : AnyStationQuestImpl;

/// <summary>A goal that asks for a number of stations at their highest level.</summary>
public sealed class UpgradeStationsOnMaxQuestImpl : AnyStationQuestImpl
{
    public override double FindMost(Level level) => level.StationsController.Stations.Count;
}

/// <summary>A goal that asks the player to earn so much money.</summary>
public sealed class AddCurrencyQuestImpl : QuestImpl
{
    /// <summary>The kind of money that the goal asks for.</summary>
    [Authored] private RewardSO _reward = null!;

    public override string Key => _reward.RewardType;

    public override bool IsComplete => _reward is not null;
}

/// <summary>The words by which a goal says whom of the staff it is about: all, the waiters or the chefs.</summary>
public static class QuestsCharacterKeys
{
    public const string Empty = "";
    public const string All = "All";
    public const string Waiters = "Waiters";
    public const string Chefs = "Chefs";
}

/// <summary>A goal about the staff, of all kinds or of one.</summary>
public abstract class EmployeeQuestImpl : QuestImpl
{
    /// <summary>All, Waiters or Chefs.</summary>
    [Authored(Words = typeof(QuestsCharacterKeys))] private string _type = QuestsCharacterKeys.Empty;

    public override string Key => _type;
}

/// <summary>A goal of so many people who work in the level.</summary>
public sealed class HireNEmployeeQuestImpl : EmployeeQuestImpl
{
    public override double FindMost(Level level)
    {
        if (level.QuestsController.ContainerOf(Key) is not EmployeeContainer staff) return double.PositiveInfinity;
        var hired = level.BoostersController.BoosterInfos.Select(static upgrade => upgrade.ImplData).OfType<AddEmployeeUpgradeData>();
        return staff.DefaultCount + hired.Where(data => data.Container == staff).Sum(static data => data.Count);
    }

    public override double FindNextPrice(Level level) => PriceOfUpgrade(level, upgrade =>
        upgrade.ImplData is AddEmployeeUpgradeData { Container: { } staff }
        && level.QuestsController.ContainerOf(Key) is var meant && (meant is null || meant == staff));
}

/// <summary>A goal that asks how often the staff were made faster.</summary>
public sealed class EmployeeSpeedUpQuestImpl : EmployeeQuestImpl
{
    public override double FindNextPrice(Level level) =>
        PriceOfUpgrade(level, static upgrade => upgrade.ImplData is SpeedCharactersUpgradeData);
}

/// <summary>A goal of somebody special who works in the level.</summary>
public sealed class HireSpecEmployeeQuestImpl : QuestImpl
{
    [Authored] private EmployeeConfig _config = null!;

    public override string Key => _config.Key;

    public override string NameText => _config.QuestsName;

    public override bool IsComplete => _config is not null;

    public override double FindNextPrice(Level level) => PriceOfUpgrade(level, upgrade => upgrade.AnalyticsId == Key);
}

/// <summary>A goal about one station.</summary>
public abstract class StationQuestImpl : QuestImpl
{
    [Authored] public StationConfig Station { get; private set; } = null!;

    public override string Key => Station.Id;

    public override string NameText => Station.Name;

    public override bool IsComplete => Station is not null;

    public sealed override double FindMost(Level level) =>
        level.StationsController.GetStation(Station) is { } station ? FindMost(level, station) : 0;

    public override StationContainer? FindMissingStation(Level level) =>
        level.StationsController.GetStation(Station) is { State: StationState.Foundation } plot ? plot : null;

    /// <summary>The price of the next step to the goal. The goal's station has to be there first.</summary>
    public override double FindNextPrice(Level level) => level.StationsController.GetStation(Station) is not { } station ? 0
        : station.State == StationState.Foundation ? station.BuildPrice : FindNextPrice(level, station);

    /// <summary>How much of what the goal asks for its station can ever give.</summary>
    protected virtual double FindMost(Level level, StationContainer station) => double.PositiveInfinity;

    /// <summary>What the next step to the goal costs once its station is built.</summary>
    protected virtual double FindNextPrice(Level level, StationContainer station) => 0;
}

/// <summary>A goal for which a station has to be raised.</summary>
public abstract class StationLevelsQuestImpl : StationQuestImpl
{
    protected override double FindNextPrice(Level level, StationContainer station) => station.IsMax.Value ? 0 : station.Price.Value;
}

/// <summary>A goal that asks a station to sell so many pieces of its goods.</summary>
public sealed class SellOrderQuestImpl : StationQuestImpl;

/// <summary>A goal of a station that is built.</summary>
public sealed class StationBuyQuestImpl : StationQuestImpl
{
    public override StationContainer? FindMissingStation(Level level) => null;

    protected override double FindMost(Level level, StationContainer station) => 1;
}

/// <summary>A goal of so many upgrades that make a station earn more.</summary>
public sealed class StationIncomeIncreaseQuestImpl : StationQuestImpl
{
    protected override double FindMost(Level level, StationContainer station) =>
        CountUpgrades(level, upgrade => upgrade.ImplData is AddStationIncomeUpgradeData && upgrade.AnalyticsId == Key);

    protected override double FindNextPrice(Level level, StationContainer station) => PriceOfUpgrade(level, upgrade =>
        upgrade.ImplData is AddStationIncomeUpgradeData && upgrade.AnalyticsId == Key);
}

/// <summary>A goal to raise a station to a certain level, which the player can read on the station.</summary>
public sealed class StationReachLevelQuestImpl : StationLevelsQuestImpl
{
    protected override double FindMost(Level level, StationContainer station) => station.LevelStationConfig.MaxLevel + 1;

    /// <summary>
    /// The goal costs all levels up to the wanted one: a single level of a station is cheap, but it may be one of eighty.
    /// </summary>
    public override double FindWholePrice(Level level, double target) =>
        level.StationsController.GetStation(Station)?.FindPriceUpTo((int)target - 1) ?? 0;
}

/// <summary>A goal of so many upgrades that make a station faster.</summary>
public sealed class StationSpeedUpQuestImpl : StationQuestImpl
{
    protected override double FindMost(Level level, StationContainer station) =>
        CountUpgrades(level, upgrade => upgrade.ImplData is ReduceStationCookingTimeUpgradeData && upgrade.AnalyticsId == Key);

    protected override double FindNextPrice(Level level, StationContainer station) => PriceOfUpgrade(level, upgrade =>
        upgrade.ImplData is ReduceStationCookingTimeUpgradeData && upgrade.AnalyticsId == Key);
}

/// <summary>
/// A goal that asks the player to raise a station so often. A station that cannot get any better counts as done.
/// </summary>
public sealed class StationUpgradeQuestImpl : StationLevelsQuestImpl
{
    public override double? FindProgress(Level level) =>
        level.StationsController.GetStation(Station) is { IsMax.Value: true } ? double.MaxValue : null;
}
