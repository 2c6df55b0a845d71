/*
 * Plays levels through a provider over an in-memory disk and checks the order of levels, the
 * reported events, and how extensions and screen parts keep up. A test plays some seconds,
 * finishes the level as won or lost, then reads the events, the save or the recorded lines.
 * Handing the restarted disk to a second PlayedLevels carries progress into a new run.
 * DiaryExt.Fault and DiaryExt.Lines are static, so tests share them; xUnit runs the tests of one
 * collection one after another.
 */
using Farmstead.Levels;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class LevelProviderTests
{
    [Fact]
    public void WinningLeadsThroughTheLevelsAndOnToTheNextPlace()
    {
        using var game = new PlayedLevels(new MemoryDisk());
        // The index runs on to 3 while the name comes round to pond again, so both are checked
        // together.
        string[] levels = ["pond", "mill", "bay", "pond"];
        foreach (var (level, index) in levels.Select((l, i) => (l, i)))
        {
            game.Play(seconds: 3);
            Assert.Equal((level, index), (game.Level.Name, game.Level.LevelIndex));
            game.Provider.FinishLevel(isWin: true);
        }
        Assert.Equal(["start pond, 1", "win pond, 3 s", "start mill, 1", "win mill, 3 s"], game.Events[..4]);
        var save = game.Provider.Save;
        Assert.Equal((4, 4, 2), (save.CompletedLevelsCount.Value, save.BattlesCount.Value, save.CompletedLocationCount));
        Assert.True(game.Provider.IsLevelComplete("pond"));
    }

    /// <summary>The log tells of it once, not in every frame.</summary>
    [Theory]
    [InlineData("create")]
    [InlineData("initialize")]
    [InlineData("update")]
    [InlineData("dispose")]
    public void AFeatureThatFailsCostsNobodyTheLevel(string step)
    {
        using var game = new PlayedLevels(new MemoryDisk());
        DiaryExt.Fault = step;
        game.Play(seconds: 3);
        game.Provider.FinishLevel(isWin: true);
        // The dispose case meets its fault only when the level goes, so this has to come before
        // the errors are counted.
        game.Provider.DestroyCurrentLevel();
        Assert.Contains(step, Assert.Single(game.TakeErrors()), StringComparison.Ordinal);
        Assert.Equal(["start pond, 1", "win pond, 3 s"], game.Events);
    }

    [Fact]
    public void NorDoesOneThatJoinsLater()
    {
        using var game = new PlayedLevels(new MemoryDisk());
        game.Play(seconds: 3);
        // Set once the level is running, so the fault strikes the extension that joins late and
        // has to catch up with the start.
        DiaryExt.Fault = "start";
        game.Level.Exts.AddExt(new DiaryExt());
        Assert.Contains("start", Assert.Single(game.TakeErrors()), StringComparison.Ordinal);
    }

    [Fact]
    public void ALostLevelComesAgain()
    {
        using var game = new PlayedLevels(new MemoryDisk());
        game.Play(seconds: 2);
        game.Provider.FinishLevel(isWin: false);
        // The loss has already settled this attempt, so the win leaves no event and the next play
        // starts pond as attempt 2.
        game.Provider.FinishLevel(isWin: true);
        game.Play(seconds: 1);
        Assert.Equal(["start pond, 1", "lose pond, 2 s", "start pond, 2"], game.Events);
    }

    [Fact]
    public void ALevelThatWasLeftIsReportedOnceAndItsTimeCounts()
    {
        var disk = new MemoryDisk();
        var left = new PlayedLevels(disk);
        left.Play(seconds: 5);
        left.Close();

        using var game = new PlayedLevels(disk.Restart());
        game.Create();
        Assert.Equal(["leave pond, 5 s"], game.Events);
        Assert.Equal(5, game.Level.LevelProgress.AttemptsTime);
        game.Create();
        Assert.DoesNotContain("leave", game.Events[^1]);
    }

    /// <summary>The level may go before the screen does, which asks for the next one when it is shown again.</summary>
    [Fact]
    public void ThingsOfAScreenFollowHowFarTheLevelIs()
    {
        using var game = new PlayedLevels(new MemoryDisk());
        var screen = new SceneObject("screen");
        var sign = new SceneObject("sign", screen);
        sign.Add<LevelStateSwitchableUiElement>().With("activeStates", new List<CommonLevelState> { CommonLevelState.Started });
        var switcher = screen.Add<LevelStateSwitchableController>();
        switcher.Create();
        var seen = new List<bool>();
        for (var level = 0; level < 2; level++)
        {
            game.Play(seconds: 1);
            seen.Add(sign.Active);
            switcher.Show();
            seen.Add(sign.Active);
            game.Provider.FinishLevel(isWin: true);
            seen.Add(sign.Active);
        }
        // Each round adds three entries: after the start, after Show and after the win. The second
        // start yields false, and only Show turns the sign on again.
        Assert.Equal([true, true, false, false, true, false], seen);
    }

    [Fact]
    public void AnExtensionThatComesLateCatchesUp()
    {
        using var game = new PlayedLevels(new MemoryDisk());
        game.Play(seconds: 1);
        string[] steps = ["pond create", "pond set up", "pond initialize", "pond post", "pond start"];
        Assert.Equal(steps, DiaryExt.Lines);

        DiaryExt.Lines.Clear();
        game.Level.Exts.AddExt(new DiaryExt());
        Assert.Equal(steps, DiaryExt.Lines);

        game.Provider.FinishLevel(isWin: true);
        // Cleared after the win, so that end lines of extensions already there do not count. The
        // newcomer goes through all five steps and then the end, while the disabled one adds no
        // line.
        DiaryExt.Lines.Clear();
        game.Level.Exts.AddExt(new DiaryExt());
        game.Level.Exts.AddExt(new DiaryExt().With("isDisabled", true));
        Assert.Equal([.. steps, "pond end"], DiaryExt.Lines);
    }
}
