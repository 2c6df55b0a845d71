/*
 * Takes a small made-up game from its loading scene into its main scene and checks the order of
 * the work, the reported progress, the analytics events and what remains afterwards. The
 * constructor puts the JSON below into a TestContent and takes the host from it; the tests then
 * load scene 0 and step frames until the entry points have come or gone. Chore and Note are
 * created by the class names in that JSON and write into the shared Trace, while analytics events
 * are collected in _events.
 */
using System.Runtime.CompilerServices;
using Farmstead.Life;
using Farmstead.Outside;
using Farmstead.Start;

namespace Farmstead.Game.Tests.Start;

/// <summary>The real way from the loading scene into the main scene, with work of which the test knows how long it takes.</summary>
[Collection(RunningGame.Name)]
public sealed class StartTests : IDisposable
{
    /// <summary>
    /// CowShed waits for Hay, which takes two frames, so it begins last of its three although it is
    /// listed before Hay. Eggs waits for CowShed across the scenes, and that one is done by then.
    /// </summary>
    private const string Work = """
        { "assets": {
            "Barn": { "class": "StartTests.Chore" },
            "CowShed": { "class": "StartTests.Chore", "awaitEntities": [ "@./Barn", "@./Hay" ] },
            "Hay": { "class": "StartTests.Chore", "frames": 2 },
            "Milk": { "class": "StartTests.Chore", "weight": 3 },
            "Eggs": { "class": "StartTests.Chore", "awaitEntities": [ "@./CowShed" ] },
            "Loading": { "class": "GameInitializeSettings", "initializeEntities": [ "@./Barn", "@./CowShed", "@./Hay" ] },
            "Main": { "class": "GameInitializeSettings", "initializeEntities": [ "@./Eggs", "@./Milk" ] },
        } }
        """;

    /// <summary>
    /// Both containers name the same verification. The tests expect a first start to take the
    /// second one, which writes "launch", and a restart to take the first, which writes "again".
    /// The note behind LaunchGameLoadingStep must not turn up in the trace.
    /// </summary>
    private const string LoadingScene = """
        [ { "name": "start", "with": [ { "class": "LoadingGameEntryPoint", "initializeSettings": [ "@Work/Loading" ],
            "loadingContainers": [
                { "verification": "RestartLoadingVerificationImpl", "steps": [ { "class": "StartTests.Note", "text": "again" }, "MainLoadingStep", "LoadGameLoadingStep", "LaunchGameLoadingStep" ] },
                { "verification": "RestartLoadingVerificationImpl", "steps": [ "MainLoadingStep", "LoadGameLoadingStep", { "class": "StartTests.Note", "text": "launch" }, "LaunchGameLoadingStep", { "class": "StartTests.Note", "text": "never" } ] },
            ] } ] } ]
        """;

    private const string MainScene = """[ { "name": "start", "with": [ { "class": "MainGameEntryPoint", "initializeSettings": [ "@Work/Main" ] } ] } ]""";

    private readonly TestContent _content = new();
    private readonly TestHost _game;
    private readonly List<string> _events = [];

    public StartTests()
    {
        _game = _content.With("Work", Work).With("Prefabs/GameContainer", """{ "with": [ "GameContainer" ] }""")
            .With("Scenes/0-Loading.jsonc", LoadingScene).With("Scenes/1-Main.jsonc", MainScene).Game;
        OutsideServices.Current.Analytics.Clear();
        // Opened before a scene is loaded, so no step is missed. An event becomes one string, such
        // as "technical 01_barn True".
        EventEar.Open((name, parameters) => _events.Add($"{name} {parameters["step_name"]} {parameters["first_start"]}"));
    }

    /// <summary>
    /// Static, because Chore and Note are made from the JSON and hold no reference to the running
    /// test.
    /// </summary>
    private static List<string> Trace => Notes.Value;

    private static PerHost<List<string>> Notes { get; } = new();

    public void Dispose() => _content.Dispose();

    [Fact]
    public void TheGameStartsInOrderAndReportsHowFarItIs()
    {
        _game.Host.Scenes.Load(0);
        var progress = new List<float>();
        _game.StepUntil(static () => LoadingGameEntryPoint.IsCreated);
        // The listener hears only of later changes, so the value reached so far is noted by hand
        // first.
        progress.Add(LoadingGameEntryPoint.Instance.CurrentGameLoadProgress);
        LoadingGameEntryPoint.Instance.OnGameLoading += progress.Add;
        _game.StepUntil(static () => !LoadingGameEntryPoint.IsCreated);
        Assert.Equal(["Barn begins", "Hay begins", "CowShed begins", "Eggs begins", "Milk begins", "launch"], Trace);

        // A tenth for the services, a tenth for the scene, the rest for its work: Milk weighs as much as three others.
        Assert.Equal(progress.Order(), progress);
        // The three chores of the loading scene share the first tenth: 0.033, 0.067, 0.1. Eggs is
        // one part of four in the last 0.8, which gives 0.2 + 0.2 = 0.4, and Milk brings the other
        // 0.6.
        Assert.Equal([0.033f, 0.067f, 0.1f, 0.19f, 0.2f, 0.4f, 1f], progress.Select(p => MathF.Round(p, 3)).Distinct());

        _ = AnalyticsManager.Instance;
        Assert.Equal(
            ["technical 01_barn True", "technical 02_hay True", "technical 03_cow_shed True", "technical 01_eggs True", "technical 02_milk True"],
            _events);
        Assert.True(MainGameEntryPoint.Instance.IsLaunched);
        Assert.Equal(["Main"], _game.Host.Scenes.Loaded.Select(s => s.Name));
    }

    [Fact]
    public void ListenersThatFailKeepNobodyOut()
    {
        _game.Host.Scenes.Load(0);
        _game.StepUntil(static () => LoadingGameEntryPoint.IsCreated);
        LoadingGameEntryPoint.Instance.OnGameLoading += _ => throw new InvalidOperationException("bar");
        // The main entry point does not exist yet, so its listener is attached as soon as it is
        // created.
        MainGameEntryPoint.AddCreateListener(static () =>
            MainGameEntryPoint.Instance.OnGameFullLoadedEvent += static () => throw new InvalidOperationException("banner"));
        _game.Step(20);

        Assert.True(MainGameEntryPoint.Instance.IsLaunched);
        Assert.Equal(["Main"], _game.Host.Scenes.Loaded.Select(s => s.Name));
        Assert.Equal(2, _game.TakeErrors().Length);
    }

    /// <summary>The game is played for hours, and the pictures of the loading screen are large.</summary>
    [Fact]
    public void NothingKeepsTheLoadingScene()
    {
        var loading = Start();
        GC.Collect();
        Assert.False(loading.IsAlive);
    }

    [Fact]
    public void ARestartTakesItsOwnWayAndIsNoFirstStart()
    {
        _game.Host.Scenes.Load(0);
        _game.Step(20);
        _ = AnalyticsManager.Instance;
        _ = GameManager.Instance;
        // What the first start left behind is dropped, so that Trace[0] and the events below
        // belong to the restart.
        _game.TakeErrors();
        Trace.Clear();
        _events.Clear();

        _ = GameManager.TryRestartGame();
        _game.Step(20);
        _ = AnalyticsManager.Instance;
        Assert.Equal("again", Trace[0]);
        // Barn goes on counting from the three steps of the first start and gets 04, while Eggs is
        // 01 again.
        Assert.Equal(["technical 04_barn False", "technical 01_eggs False"], _events.Where(e => e.Contains("barn") || e.Contains("eggs")));
        Assert.True(MainGameEntryPoint.Instance.IsLaunched);
    }

    /// <summary>
    /// Not inlined, so that the strong reference to the entry point ends with this method. Inside
    /// the test it could live on in a temporary and keep the object through GC.Collect.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference Start()
    {
        _game.Host.Scenes.Load(0);
        _game.StepUntil(static () => LoadingGameEntryPoint.IsCreated);
        var loading = new WeakReference(LoadingGameEntryPoint.Instance);
        _game.StepUntil(static () => !LoadingGameEntryPoint.IsCreated);
        _game.Step(2);
        return loading;
    }

    private sealed class Chore : GameInitializeEntityBase
    {
        [Authored] private int _frames;

        protected override async Task Load()
        {
            // Written before the first await, so the trace shows when a chore begins, not when it
            // ends. With zero frames the task is complete at once.
            Trace.Add($"{Name} begins");
            for (var i = 0; i < _frames; i++) await Clock.NextFrame();
        }
    }

    private sealed class Note : CommonLoadingStepImpl
    {
        [Authored] private string _text = "";

        public override System.Collections.IEnumerator? ProcessStep()
        {
            Trace.Add(_text);
            return null;
        }
    }
}
