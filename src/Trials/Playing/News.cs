using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.Configs;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Perks;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>
/// Writes down everything that a player meets for the first time: places, stalls, people, features, clothes, gifts.
/// </summary>
internal sealed class News
{
    private readonly List<(double Time, string What)> _lines = [];
    private readonly HashSet<string> _known = [];

    /// <summary>How often each visitor or event that comes again and again has begun, and whether it goes on.</summary>
    private readonly Dictionary<string, (int Count, bool IsOn)> _visits = [];

    /// <summary>The news about the game in the order in which they came.</summary>
    public IReadOnlyList<(double Time, string What)> Lines => _lines;

    public FirstTimes FirstTimes { get; } = new();

    /// <summary>Looks for something that the player meets for the first time.</summary>
    /// <param name="time">Seconds of play so far.</param>
    /// <param name="place">What the level is called.</param>
    public void Look(double time, Level level, string place)
    {
        foreach (var (what, kind, name) in Around(level, place).Concat(Owned()))
        {
            if (what.Length > 0 && _known.Add(what)) _lines.Add((time, what));
            if (kind.Length > 0) FirstTimes.Add(kind, name);
        }
    }

    private IEnumerable<Thing> Around(Level level, string place)
    {
        yield return new(place, "places", level.LocalImpl?.Name ?? level.Name);
        foreach (var station in level.StationsController.Stations)
            if (station.State != StationState.Foundation)
                yield return new($"{place}: {station.StationConfig.Id}", "stalls", station.StationConfig.Id);
        foreach (var staff in level.Employees)
            if (staff.Count > 0) yield return new(Invariant($"{place}: {staff.Name} {staff.Count}"), "people", staff.Name);
        yield return CountVisit("Madame Truffle", level.VipDirector is { IsActive.Value: true }, "people", "Madame Truffle");
        yield return CountVisit("Mr Penny", level.InvestorDirector is { IsActive.Value: true }, "people", "Mr Penny");
        foreach (var animal in level.AnimalsController.Animals)
            if (animal.LevelSaveData.CollectCount > 0) yield return new($"{animal.AnalyticsName} fed", "people", animal.AnalyticsName);
            else if (animal is { Object.Active: true } && animal.TryGetExt<NewcomerAnimalExt>(out _))
                yield return new("", "people", animal.AnalyticsName);
    }

    private IEnumerable<Thing> Owned()
    {
        foreach (var door in GameConfigsProvider.Instance.GetConfig<FeatureDoorsConfig>()!.Doors)
            if (FeatureDoorsManager.Instance.IsOpen(door)) yield return new($"{door.Name} opens", "features", door.Name);
        if (ChestsHandler.Instance.SaveData.OpenedCount is > 0 and var opened) yield return new(Invariant($"chest {opened}"));
        yield return CountVisit("chest room", ScreensManager.Instance.IsPopupShowed<ExampleChestRoomScreen>());
        if (RegularBattlePass.Instance.CurrentPass.Value is { } season)
            yield return new(Invariant($"{season.Config.Id} season: step {season.Progression.CurrentLevel + 1}"));
        foreach (var talent in PerksManager.Instance.Perks)
            if (talent.IsOwned)
                yield return new(Invariant($"talent {talent.Id} {talent.CurrentLevel.Value + 1}"), "talents", talent.Id);
        foreach (var store in LocalSkinsHandler.Instance.Handlers)
            foreach (var piece in store.PurchasedSkinEntities.Keys) yield return new($"{piece} to wear", "clothes", $"{piece}");
        foreach (var festival in FestivalManager.Instance.Entities)
            yield return CountVisit($"festival {festival.Id}", festival.ActivateExt.IsActive.Value, "features", festival.Id);
        yield return CountVisit("race", RegularCompetitionManager.Instance.IsEntityActive.Value);
        foreach (var card in BarnCardsManager.Instance.Entities.Values)
            if (card.SaveData.IsPurchased.Value)
                yield return new($"card {card.Reward.AnalyticsName}", "cards", card.Reward.AnalyticsName);
        if (MissionsMarathonManager.Instance.Entity.Value is { TasksController.CompleteCount.Value: > 0 and var done } market)
            yield return new(Invariant($"Market Square until {market.SaveData.FinishTime:d MMMM}: task {done}"));
    }

    /// <returns>The visitor or event with the number of its visit; empty while it is not there.</returns>
    private Thing CountVisit(string who, bool isOn, string kind = "", string name = "")
    {
        var (count, wasOn) = _visits.GetValueOrDefault(who);
        if (isOn && !wasOn) count++;
        _visits[who] = (count, isOn);
        return isOn ? new(Invariant($"{who} {count}"), kind, name) : new("");
    }

    /// <summary>Something that the player has or sees.</summary>
    /// <param name="What">The line about it, which changes with each of its steps; empty when it deserves none.</param>
    /// <param name="Kind">What it counts as when it is seen for the first time; empty when it does not count.</param>
    private readonly record struct Thing(string What, string Kind = "", string Name = "");
}
