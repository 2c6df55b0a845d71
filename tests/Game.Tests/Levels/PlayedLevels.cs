using Farmstead.Levels;
using Farmstead.Outside;

namespace Farmstead.Game.Tests.Levels;

/// <summary>Writes down what happens to it, with the level's name.</summary>
internal sealed class DiaryExt : CommonLevelExt
{
    public static List<string> Lines { get; } = [];

    /// <summary>What it fails at.</summary>
    public static string Fault { get; set; } = "";

    public override void Update() => TryFail("update");

    public override void StartLevel() => Write("start");

    public override void PreFinishLevel() => Write("end");

    protected override void CreateImpl() => Write("create");

    protected override void FinishSetupImpl() => Write("set up");

    protected override void InitializeImpl() => Write("initialize");

    protected override void PostInitializeImpl() => Write("post");

    protected override void DisposeImpl() => Write("dispose");

    private void Write(string happened)
    {
        Lines.Add($"{Level.Name} {happened}");
        TryFail(happened);
    }

    private static void TryFail(string step)
    {
        if (step == Fault) throw new InvalidOperationException(step);
    }
}

/// <summary>
/// A game with a place of two levels and another of one, whose levels do nothing. It reports its events and keeps what it saves
/// on a disk that the next game may take over.
/// </summary>
internal sealed class PlayedLevels : IDisposable
{
    private readonly TestContent _content;

    public PlayedLevels(IDisk disk)
    {
        DiaryExt.Lines.Clear();
        DiaryExt.Fault = "";
        _content = new TestContent(disk);
        foreach (var name in (string[])["Pond", "Mill", "Bay"])
            _content.With($"Levels/{name}", """{ "with": [ { "class": "CommonLevel", "extensions": ["DiaryExt"] } ] }""");
        _content.With("Order", """
            { "class": "CommonLocationsSettings", "locationInfos": [
                { "levelInfos": [ { "levelPrefabAsset": "@Levels/Pond" }, { "levelPrefabAsset": "@Levels/Mill" } ] },
                { "levelInfos": [ { "levelPrefabAsset": "@Levels/Bay" } ] } ] }
            """);
        _content.With("_ConfigsCatalog", """{ "class": "GameConfigsCatalog", "configs": ["@Order"] }""");
        var game = _content.Game;
        OutsideServices.Current.Analytics.Clear();
        EventEar.Open((name, parameters) =>
        {
            if (name == "level_start") Events.Add($"start {parameters["level_name"]}, {parameters["level_start_num"]}");
            if (name == "level_finish") Events.Add($"{parameters["result"]} {parameters["level_name"]}, {parameters["time"]} s");
        });
        game.LoadSaves();
    }

    /// <summary>Each event about levels with its most telling parameters.</summary>
    public List<string> Events { get; } = [];

    public LevelProvider Provider => LevelsManager.Instance.Provider;

    public CommonLevel Level => Provider.CurrentLevel!;

    public IReadOnlyList<string> TakeErrors() => _content.Game.TakeErrors();

    public void Create() => _content.Game.Wait(Provider.CreateLevelAsync());

    public void Play(int seconds)
    {
        Create();
        Provider.StartLevel();
        _content.Game.Step(4 * seconds + 1, 0.25);
    }

    public void Dispose() => _content.Dispose();

    /// <summary>Closes the game as its window does.</summary>
    public void Close()
    {
        _content.Game.Host.Application.Quit();
        Dispose();
    }
}
