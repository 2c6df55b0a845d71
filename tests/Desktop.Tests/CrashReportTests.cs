/*
 * Brings a seeded game to a known level with a known window open, writes a crash report and reads
 * it back line by line.
 */
using Farmstead.Settings;
using Farmstead.Ui;
using Serilog.Events;

namespace Farmstead.Desktop.Tests;

[Collection(RunningGame.Name)]
public sealed class CrashReportTests
{
    [Fact]
    public void ItTellsWhereThePlayerWas()
    {
        using var folder = new TestFolder();
        using var log = new GameLog(folder.Path, LogEventLevel.Fatal);
        using var game = new SteppedGame(new Request { Seed = 1 }, folder.Path);
        game.GoToLevel(3);
        // Whatever the level opened by itself would also stand in the list of open screens.
        ScreensManager.Instance.CloseAllPopupsForce(ScreenBaseHideInfo.Force);
        ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
        var report = File.ReadAllLines(CrashReport.Write(log, new InvalidOperationException("The cow flew away.")));
        // On an array this looks for a whole line, not for a part of one.
        Assert.Contains("Level: meadow3", report);
        Assert.Contains("Open, from the top: CommonSettingsPopup, GameScreen", report);
    }
}
