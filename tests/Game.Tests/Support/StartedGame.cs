using System.Globalization;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Settings;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Tests;

/// <summary>The real game with all its content, started until the player may play, and the player's hand.</summary>
internal class StartedGame : IDisposable
{
    /// <summary>The list of the assets' ids, as the last game left it.</summary>
    private static byte[]? _guids;

    /// <param name="prepare">Runs before anything starts.</param>
    /// <param name="disk">Holds the player's files; the next game may take it over. Left out, they end with the game.</param>
    /// <param name="contentFolder">Left out, the game's own content.</param>
    /// <param name="later">How far the calendar is ahead of that of a first game.</param>
    /// <param name="zone">Hours by which the machine's own clock is ahead of universal time.</param>
    /// <param name="isBeginner">The player has still to learn what tutorials teach. Others are left alone.</param>
    public StartedGame(
        Action? prepare = null, IDisk? disk = null, string? contentFolder = null, TimeSpan later = default, bool isBeginner = false,
        double zone = 0)
    {
        // The disk is in memory: to make every save last, a real one takes a third of all time.
        Host = new TestHost(contentFolder ?? TestHost.GameContent, disk ?? new MemoryDisk(), zone);
        Hand = new Hand(Host, bringsEvents: false);
        if (!isBeginner) CommonTutorialManager.AddCreateListener(LearnEverything);
        if (!isBeginner) OffersManager.AddCreateListener(SeeEveryOffer);
        WriteGuids();
        Host.Time.Advance(later);
        FirstStart.Pass();
        prepare?.Invoke();
        Host.Host.Scenes.Load(0);
        StepUntilPlayable();
        // The player has served somebody long ago.
        if (!isBeginner) StovanicSave.Instance.GetData<LevelExtensionSaveData>()!.CanShowTopUi.Value = true;
    }

    public TestHost Host { get; }

    public Hand Hand { get; }

    public void Dispose() => Host.Dispose();

    public virtual void Step(double seconds) => Host.Step((int)Math.Round(seconds * 10));

    /// <summary>Steps until a condition holds.</summary>
    public void StepUntil(Func<bool> condition, string what, double seconds = 600)
    {
        for (; !condition(); seconds -= 0.5)
        {
            Assert.True(seconds > 0, $"{Level.Current?.Name}: {what}");
            Step(0.5);
        }
    }

    /// <param name="wait">Seconds to look at what happens.</param>
    public void Press(Vector2 point, double wait = 0.5)
    {
        Hand.Click(point);
        Step(wait);
    }

    public void Press(SceneObject thing, double wait = 0.5) => Press(Hand.MiddleOf(thing), wait);

    public void Press(Vector3 place, double wait = 0.5) => Press(Hand.PointOf(place), wait);

    /// <summary>Presses what has this name on the screen or popup.</summary>
    public void Press(string screen, string name, double wait = 0.5) =>
        Press(ScreensManager.Instance.GetExistedScreen(screen)!.Object.Find(name)!, wait);

    /// <summary>Looks at a window and closes it: news waits for that.</summary>
    public void VisitAWindow()
    {
        ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
        Step(1);
        ScreensManager.Instance.CloseAllPopups();
        Step(0.5);
    }

    public void PressBack(double wait = 1)
    {
        Input.Press(Key.Back, true);
        Step(0.2);
        Input.Press(Key.Back, false);
        Step(wait);
    }

    public void Hold(SceneObject thing, double seconds) => Hold(Hand.MiddleOf(thing), seconds);

    public void Hold(Vector2 point, double seconds)
    {
        Hand.Press(point);
        Step(seconds);
        Hand.Release(point);
    }

    public void GoTo(string level) => GoTo(NumberOf(level));

    /// <summary>Puts the player into a level, counted through all places.</summary>
    public void GoTo(int number)
    {
        var provider = LevelsManager.Instance.MainProvider;
        var (level, location) = provider.Config.LevelInfoByNumber(number);
        (provider.Save.CurrentLocationIndex, provider.Save.CurrentLocationLevelIndex) = (location!.Index, level!.Index);
        var creation = LocalGameManager.Instance.CreateMainLevel(StartLevelType.ReturnInCommon);
        Host.Step(30);
        creation.GetAwaiter().GetResult();
        ScreensManager.Instance.CloseAllPopups();
    }

    /// <summary>Minimises the window for so long. Below zero, somebody sets the clock back meanwhile.</summary>
    public void LeaveFor(string time)
    {
        Host.Host.Application.SetPaused(true);
        CommonDateManager.Instance.AddDebugTime(TimeSpan.Parse(time, CultureInfo.InvariantCulture));
        Host.Host.Application.SetPaused(false);
        Host.Step(5);
    }

    /// <summary>Leaves a game on a memory disk alone for so long: in the background, or closed.</summary>
    /// <returns>The game that goes on afterwards.</returns>
    public StartedGame Pass(TimeSpan time, bool restarts)
    {
        var game = this;
        if (restarts)
        {
            var later = TimeSpan.FromTicks(Host.Time.GetTimestamp()) + time;
            var disk = (MemoryDisk)Host.Host.Disk;
            Host.Host.Application.Quit();
            Dispose();
            game = Restart(disk.Restart(), later);
        }
        else LeaveFor(time.ToString());
        // Whatever watches the clock looks at it every second.
        game.Host.Step(11);
        return game;
    }

    public void StepUntilPlayable()
    {
        for (var i = 0; i < 100; i++)
        {
            Host.Step();
            if (!LoadingGameEntryPoint.IsCreated && MainGameEntryPoint.IsCreated && MainGameEntryPoint.Instance.IsLaunched) return;
        }
        Assert.Fail("The game did not start within ten seconds.");
    }

    /// <summary>The number of a level, which changes when others are put before it.</summary>
    private protected static int NumberOf(string level) =>
        LevelsManager.Instance.MainProvider.Config.LevelInfoByName(level).Level!.Number;

    private protected virtual StartedGame Restart(IDisk disk, TimeSpan later) => new(disk: disk, later: later);

    /// <summary>To make the file anew, each game would have to read all content.</summary>
    private void WriteGuids()
    {
        var (disk, content) = (Host.Host.Disk, Host.Host.Content);
        if (_guids is not null && !disk.Exists(GuidsFile.Name)) disk.Write(GuidsFile.Name, _guids);
        GuidsFile.Write(disk, content);
        _guids = content.Guids;
    }

    /// <summary>Lets every offer be seen: none opens its window by itself any more.</summary>
    private static void SeeEveryOffer()
    {
        var seen = OffersManager.Instance.SaveData;
        foreach (var offer in new[] { "MainScreen", "More" }.SelectMany(static list => Content.Load<OffersListContainer>($"Shop/Offers/{list}")!.Offers))
        {
            seen.LimitedOffers.ExtractValue(offer.Id).CanOnceShow = false;
            seen.FirstShowOnAvailableOffers.ExtractValue(offer.Id).CanOnceShow = false;
        }
    }

    private static void LearnEverything()
    {
        foreach (var tutorial in GameConfigsProvider.Instance.GetConfig<LocalMetaConfig>()?.LevelTutorials?.Exts ?? [])
            CommonTutorialManager.Instance.SetTutorialAvailable(tutorial.Tutorial, false);
    }
}
