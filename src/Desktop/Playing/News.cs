/*
 * Turns the state of the game, looked at again and again, into a timed list of first encounters.
 * Each Look gathers short texts about the level from Around and about the player's progress from
 * Owned, and keeps those it has not met before. The text itself is the identity: a new number in
 * it makes a new line, while a repeated text is dropped. The known texts live in the instance, so
 * a second instance would report everything again.
 */
using System.Globalization;
using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.Configs;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Perks;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Desktop;

/// <summary>Writes down everything that a player meets for the first time: places, stalls, people, features, clothes, gifts.</summary>
internal sealed class News
{
    private readonly List<(double Time, string What)> _lines = [];
    private readonly HashSet<string> _known = [];
    private bool _isInChestRoom;
    private int _visits;

    /// <summary>In the order in which it came.</summary>
    public IReadOnlyList<(double Time, string What)> Lines => _lines;

    /// <summary>Looks around.</summary>
    /// <param name="time">Seconds of play so far.</param>
    /// <param name="place">What the level is called.</param>
    public void Look(double time, Level level, string place)
    {
        // Owned changes the chest room fields while it is enumerated, so it must be run through
        // just once for each look.
        foreach (var what in Around(level, place).Concat(Owned()))
            if (_known.Add(what)) _lines.Add((time, what));
    }

    private static IEnumerable<string> Around(Level level, string place)
    {
        yield return place;
        foreach (var station in level.StationsController.Stations)
            if (station.State != StationState.Foundation) yield return $"{place}: {station.StationConfig.Id}";
        // The count belongs to the text: going from 1 to 2 gives a new line, and 0 gives none.
        foreach (var staff in level.Employees)
            if (staff.Count > 0) yield return Invariant($"{place}: {staff.Name} {staff.Count}");
        if (level.VipDirector is { IsActive.Value: true }) yield return $"{place}: Madame Truffle";
        if (level.InvestorDirector is { IsActive.Value: true }) yield return $"{place}: Mr Penny";
        // The place is left out of this text, so an animal of the same name fed elsewhere is not
        // news.
        foreach (var animal in level.AnimalsController.Animals)
            if (animal.LevelSaveData.CollectCount > 0) yield return $"{animal.AnalyticsName} fed";
    }

    private IEnumerable<string> Owned()
    {
        foreach (var door in GameConfigsProvider.Instance.GetConfig<FeatureDoorsConfig>()!.Doors)
            if (FeatureDoorsManager.Instance.IsOpen(door)) yield return $"{door.Name} opens";
        if (ChestsHandler.Instance.SaveData.OpenedCount is > 0 and var opened) yield return Invariant($"chest {opened}");
        // The assignment flips the flag at each change, and its result lets only an entry through.
        // Entering flips it to true and yields "chest room 1"; leaving flips it to false and
        // yields nothing; the next entry yields "chest room 2".
        if (ScreensManager.Instance.IsPopupShowed<ExampleChestRoomScreen>() != _isInChestRoom && (_isInChestRoom = !_isInChestRoom)) yield return Invariant($"chest room {++_visits}");
        if (RegularBattlePass.Instance.CurrentPass.Value is { } season) yield return Invariant($"{season.Config.Id} season: step {season.Progression.CurrentLevel + 1}");
        foreach (var talent in PerksManager.Instance.Perks)
            if (talent.IsOwned) yield return Invariant($"talent {talent.Id} {talent.CurrentLevel.Value + 1}");
        foreach (var store in LocalSkinsHandler.Instance.Handlers)
            foreach (var piece in store.PurchasedSkinEntities.Keys) yield return $"{piece} to wear";
        if (MissionsMarathonManager.Instance.Entity.Value is { TasksController.CompleteCount.Value: > 0 and var done } market) yield return Invariant($"Market Square until {market.SaveData.FinishTime:d MMMM}: task {done}");
    }

    /// <summary>
    /// Numbers and month names come out alike under any system language, which keeps the texts
    /// comparable.
    /// </summary>
    private static string Invariant(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
