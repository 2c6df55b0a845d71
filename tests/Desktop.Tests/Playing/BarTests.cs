/*
 * Checks the measures of the pace in two ways. A Bar must survive being printed and read again,
 * since several games pass their results on as text, and other lines must not be taken for one.
 * The last test plays a few minutes, stays away for a night and counts what the return asks of the
 * player.
 */
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Desktop.Tests;

[Collection(RunningGame.Name)]
public sealed class BarTests
{
    /// <summary>
    /// A value within its range, one above it, one below it, and one without an upper end.
    /// </summary>
    public static readonly TheoryData<double, double, double> Bars = new()
    {
        { 12.5, 0, 40 },
        { 61, 0, 60 },
        { 0, 0.5, 1 },
        { 1234567, 0, double.PositiveInfinity },
    };

    [Theory]
    [MemberData(nameof(Bars))]
    public void SeveralGamesReadWhatEachOfThemPrints(double value, double least, double most)
    {
        var bar = new Bar("longest time, in minutes: 2 to 4", value, "of games", least, most);

        // The label itself has a comma, a colon and numbers, which must not be mistaken for the
        // measure.
        Assert.Equal(bar, Bar.Read(bar.ToString()));
    }

    [Theory]
    [InlineData("  1:59:47  Mr Penny 21")]
    [InlineData("       Mr Penny brought 21 gems")]
    [InlineData("-      second station: not reached")]
    public void OtherLinesAreNoMeasures(string line) => Assert.Null(Bar.Read(line));

    /// <summary>A night pays something to look forward to, and few presses lead to it.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    public void WhoComesBackInTheMorningSoonPlaysOn(int place)
    {
        using var folder = new TestFolder();
        using var game = new SteppedGame(new Request { Seed = 1 }, folder.Path, new SteppedTime(Pace.FirstMorning));
        game.GoToLevel(place);
        game.Player = new AutomaticPlayer();
        game.Wait(180);
        // A window that was left open would come back after the greeting, and be counted with it.
        ScreensManager.Instance.CloseAllPopups(ScreenBaseHideInfo.Force);
        game.Leave(TimeSpan.FromHours(8));
        // A new player starts with no presses counted, so only the morning's greetings are
        // measured.
        var player = game.Player = new AutomaticPlayer();
        // At most 60 seconds in steps of 0.05, ending as soon as the greetings are over.
        for (var second = 0.0; second < 60 && !player.Greetings.AreOver; second += 0.05) game.Step(0.05);

        Assert.Contains(Level.Current!.StationsController.Stations, static station => station.CanPayNext);
        // No press at all fails too: the night must have brought something to greet the player
        // with.
        Assert.InRange(player.Greetings.Presses, 1, 10);
    }
}
