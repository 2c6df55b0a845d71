/*
 * Plays a game on an in-memory disk, spoils what it saves, and starts another game from that disk
 * to see that a level is still initialized. The first test rewrites the saved JSON from outside:
 * FindValues walks a record to its scalars and FindExtremes picks the replacements by the look of
 * the text. The theory lets Damage change the live records just before the game quits, so that the
 * next start reads them back. The last test breaks a record while the second game is being
 * created. In all of them the first game has to be quit and disposed before the next one starts.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Farmstead.Competitions;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Skins;
using Farmstead.Start;

namespace Farmstead.Features.Tests.Start;

/// <summary>Records that can be read and make no sense must not keep anybody from playing.</summary>
[Collection(RunningGame.Name)]
public sealed class SavedValuesTests
{
    /// <summary>Finds all that is saved by itself. What only does harm while it runs has to be begun in <see cref="Play"/>.</summary>
    [Fact]
    public void TheFarmIsThereWhateverAValueHasBecome()
    {
        // Play comes before the frames are stepped, so that boosts, festival and race are already
        // running in them and leave their times in the records.
        var disk = new MemoryDisk();
        using (var game = new StartedGame(disk: disk))
        {
            Play();
            game.Host.Step(20);
            game.Host.Host.Application.Quit();
        }
        // The journal is neither damaged nor copied, so the next start has only the records to go
        // by.
        var names = disk.List().Where(static name => name.EndsWith(StovanicSaveInfo.FileExt, StringComparison.Ordinal) && name != StovanicSaveInfo.JournalName).ToList();
        // To try each value alone would take hours. Each start has another thirtieth of all extremes.
        for (var start = 0; start < 30; start++)
        {
            // The turn starts at the number of the start and runs on through all files. Start 0
            // replaces at extremes 0, 30, 60, start 1 at 29, 59, and start 29 at 1, 31. The order
            // is the same each time because the records are read anew from the same disk, so
            // thirty starts try each extreme once.
            var (damaged, turn) = (new MemoryDisk(), start);
            foreach (var name in names)
            {
                var record = JsonNode.Parse(BinarySaveFormat.Read(disk.Read(name)!))!;
                // The list is complete before anything is replaced, as a JSON tree must not change
                // while it is enumerated. No value has more than four extremes, so one start
                // replaces it at most once. The extremes are strings, so a number too becomes a
                // quoted JSON string, the form in which NaN and Infinity fit into JSON.
                foreach (var value in FindValues(record).ToList())
                    foreach (var extreme in FindExtremes(value))
                        if (turn++ % 30 == 0) value.ReplaceWith(extreme);
                damaged.Write(name, BinarySaveFormat.Write(record.ToJsonString()));
            }
            using var next = new StartedGame(disk: damaged);
            next.Host.Step(20);
            // The message is built even when the level is there, so the errors of the damaged
            // start are taken in either case.
            Assert.True(Level.Current is { IsInitialized: true }, string.Join('\n', next.Host.TakeErrors()));
        }
    }

    /// <summary>
    /// The assertions below run for all names, though a damage may concern just one of them or
    /// none. For those without an assertion of their own, such as the guests of honour, the test is
    /// that the level comes up.
    /// </summary>
    [Theory]
    [InlineData("clothes")]
    [InlineData("missions")]
    [InlineData("clock")]
    [InlineData("endless help")]
    [InlineData("help without times")]
    [InlineData("festival")]
    [InlineData("guests of honour")]
    [InlineData("race without a stage")]
    [InlineData("race without an end")]
    [InlineData("first visit")]
    [InlineData("sales")]
    [InlineData("boosts")]
    public void TheGameStartsAndHasMendedThem(string what)
    {
        var disk = new MemoryDisk();
        using (var game = new StartedGame(disk: disk))
        {
            game.Host.Step(20);
            Damage(what);
            game.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        next.Host.Step(20);
        Assert.True(Level.Current is { IsInitialized: true });
        Assert.NotNull(BodySkinHandler.Instance.UsedLocal);
        Assert.All(DailyMissionsManager.Instance.CurrentMissions, static mission => Assert.True(mission.Target > 0));
        // The first visit was moved 40 days ahead and must not lie after the present of the game.
        Assert.True(StovanicSave.Instance.GetData<SessionManagerSaveData>()!.FirstTime <= CommonDateManager.Instance.Now);
        Assert.InRange(Level.Current.Earnings.InMinute, 0, 1000);
        // The two clocks may differ by a year at most, which leaves no room for the offsets set
        // under "clock".
        Assert.InRange(CommonDateManager.Instance.Now - Clock.UtcNow, -TimeSpan.FromDays(366), TimeSpan.FromDays(366));
        Assert.InRange(ProfitService.Instance.IncomeBoosterController.SmallBooster.TimeLeft.Value, TimeSpan.Zero, TimeSpan.FromDays(366));
    }

    /// <summary>A fault that nobody has thought of yet costs the feature until the next start, not the farm.</summary>
    [Fact]
    public void TheFarmIsPlayedWithoutAFeatureThatCannotStart()
    {
        // The first game only leaves ordinary records. The damage is done by a listener during the
        // creation of the second game, so it meets a record that was loaded in good order.
        var disk = new MemoryDisk();
        using (var game = new StartedGame(disk: disk)) game.Host.Host.Application.Quit();
        using var next = new StartedGame(static () => GameManager.AddCreateListener(DamageRace), disk.Restart());
        next.Host.Step(20);
        Assert.True(Level.Current is { IsInitialized: true });
        Assert.Contains(next.Host.TakeErrors(), static error => error.Contains("cannot start", StringComparison.Ordinal));

        // The exclamation mark only quiets the compiler. FinishDate really is null at run time,
        // and whoever reads its Value throws.
        static void DamageRace() => StovanicSave.Instance.GetData<RegularCompetitionSaveData>()!.EntitySave!.FinishDate = null!;
    }

    /// <summary>
    /// Sets going what has an end or a count of its own, so that the records hold running times and
    /// not just defaults. It needs a level with at least one station and an existing race, and
    /// throws otherwise.
    /// </summary>
    private static void Play()
    {
        Level.Current!.StationsController.Stations[0].Upgrade(default);
        var boosts = ProfitService.Instance.IncomeBoosterController;
        boosts.SmallBooster.PurchaseSimple();
        boosts.LargeBooster.PurchaseSimple();
        boosts.InGameBoosterController.PurchaseSuccess(TimeSpan.FromMinutes(9));
        MoneyGame.Reward("BoostTrial").Collect(MoneyGame.Change);
        ProduceSpeedProfitService.Instance.ActivateForTime(600);
        SuperEmployeeProfitService.Instance.AddActiveTime(600);
        FestivalManager.Instance.GetEntity("balloons").ActivateExt.AddTime(TimeSpan.FromMinutes(9));
        // The race has to enter a stage before a competition can be launched in it.
        var race = RegularCompetitionManager.Instance.Entity.Value!;
        race.GoNextStage();
        race.LaunchCompetition();
    }

    /// <summary>
    /// Yields the scalars of a JSON tree, depth first and lazily. A JSON null is a null node here
    /// and yields nothing: { "a": 1, "b": [2, null] } gives 1 and 2.
    /// </summary>
    private static IEnumerable<JsonValue> FindValues(JsonNode? node) => node switch
    {
        JsonValue value => [value],
        JsonArray list => list.SelectMany(FindValues),
        JsonObject members => members.SelectMany(static member => FindValues(member.Value)),
        _ => [],
    };

    /// <summary>
    /// Tells the kind of a value from its JSON text, where only strings begin with a quote. A
    /// number without a point or exponent counts as whole, so 5 gets the limits of int and 0.5 gets
    /// NaN, Infinity, -1 and 1E300. Time spans are tried before dates because "10:30:00" can be
    /// read as both. Switches have no extremes, and other texts become empty or very long.
    /// </summary>
    private static string[] FindExtremes(JsonValue value) => value.ToJsonString() switch
    {
        "true" or "false" => [],
        var number when number[0] != '"' => number.IndexOfAny(['.', 'E']) < 0 ? ["2147483647", "-2147483648"] : ["NaN", "Infinity", "-1", "1E300"],
        _ when TimeSpan.TryParse((string?)value, CultureInfo.InvariantCulture, out _) => [$"{TimeSpan.MinValue}", $"{TimeSpan.MaxValue}"],
        _ when DateTime.TryParse((string?)value, CultureInfo.InvariantCulture, out _) => [$"{DateTime.MinValue:O}", $"{DateTime.MaxValue:O}"],
        _ => ["", new string('x', 100_000)],
    };

    /// <summary>
    /// Changes the records of the running game, so it must be called before the game quits. The
    /// names have to match those of the theory: there is no default case, and an unknown name would
    /// damage nothing.
    /// </summary>
    private static void Damage(string what)
    {
        var saves = StovanicSave.Instance;
        var help = saves.GetData<SuperEmployeeSaveData>()!;
        switch (what)
        {
            case "clothes":
                // A piece of clothing is worn whose list of purchases is empty.
                var body = saves.GetData<BodySkinSaveData>()!;
                body.PurchasedSkinsData["tailcoat"] = [];
                body.UsedSkin = "tailcoat";
                break;
            case "missions":
                foreach (var mission in saves.GetData<DailyMissionsSaveData>()!.MissionInfos) mission.MissionsInfos[^1].Target = 0;
                break;
            case "clock":
                // Three million days from any date of this century lead past DateTime.MaxValue,
                // although both offsets together, 2.4 million days, would still fit.
                var clock = saves.GetData<CommonDateSaveData>()!;
                (clock.HasOffset, clock.Offset) = (true, TimeSpan.FromDays(3_000_000));
                (clock.IsDebug, clock.DebugOffset) = (true, TimeSpan.FromDays(-600_000));
                break;
            case "endless help":
                (help.IsHeld, help.FinishDate) = (true, DateTime.MaxValue);
                break;
            // The help is held, begins tomorrow and has ended long ago.
            case "help without times":
                (help.IsHeld, help.ActivateDate, help.FinishDate) = (true, Clock.UtcNow.AddDays(1), DateTime.MinValue);
                break;
            case "guests of honour":
                // This is close to int.MaxValue: about 147 million more would overflow an int.
                foreach (var guests in saves.GetData<FestivalSaveData>()!.SpawnVipMiniGameSaves.Values) guests.OwedGifts = 2_000_000_000;
                break;
            case "race without a stage":
                // The race is over at once, without having been sent to a stage here.
                saves.GetData<RegularCompetitionSaveData>()!.EntitySave!.FinishDate.Value = Clock.UtcNow;
                break;
            case "race without an end":
                // LastCompetition is read without a null check below, so a competition is launched
                // first.
                var race = RegularCompetitionManager.Instance.Entity.Value!;
                race.GoNextStage();
                race.LaunchCompetition();
                race.SaveData.LastCompetition!.ProgressDate = DateTime.MaxValue;
                break;
            case "first visit":
                saves.GetData<SessionManagerSaveData>()!.FirstTime = Clock.UtcNow.AddDays(40);
                break;
            case "sales":
                var stall = Level.Current!.StationsController.Stations[0];
                stall.Upgrade(default);
                stall.SaveData.SoldInMinute = 1e300;
                break;
            case "boosts":
                // The large boost ends 31 days after DateTime.MinValue, so taking a longer span
                // from that date would underflow, and it was last seen at the very end of time.
                saves.GetData<SmallTimeBoosterSaveData>()!.FinishTime = DateTime.MaxValue;
                (saves.GetData<LargeTimeBoosterSaveData>()!.FinishTime, saves.GetData<LargeTimeBoosterSaveData>()!.SeenTime) = (new DateTime(1, 2, 1), DateTime.MaxValue);
                break;
            case "festival":
                foreach (var festival in saves.GetData<FestivalSaveData>()!.ActivitySaves.Values)
                    festival.StartTime.Value = Clock.UtcNow.AddDays(1);
                break;
        }
    }
}
