/*
 * Spoils one file in a private copy of the game's content and starts the game on it. A mistake in
 * a station, quest or upgrade file may only cost what that file describes, while a file that no
 * game can do without must end the start with a clear message. Errors are collected from the log
 * throughout.
 */
using Farmstead.Levels;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>The real game with a content file that somebody has spoilt.</summary>
[Collection(RunningGame.Name)]
public sealed class DamagedContentTests : IDisposable
{
    private readonly TestFolder _content = new();
    private readonly TestFolder _data = new();
    private readonly List<string> _errors = [];

    public DamagedContentTests() => Log.ErrorReported += _errors.Add;

    public void Dispose()
    {
        // The log outlives the test, so the handler must go, or it would collect errors of later
        // games.
        Log.ErrorReported -= _errors.Add;
        _content.Dispose();
        _data.Dispose();
    }

    [Theory]
    [InlineData("Resources/Stations/Milk.jsonc")]
    [InlineData("Resources/Stations/Eggs.jsonc")]
    [InlineData("Resources/Quests/Farm.jsonc")]
    [InlineData("Resources/Upgrades/People.jsonc")]
    public void AFileWithAMistakeCostsWhatItDescribesAndTheRestIsPlayed(string file)
    {
        using var game = Open(file);
        game.Player = new AutomaticPlayer();
        game.WaitUntilPlayable();
        game.Wait(60);
        Assert.True(Level.Current!.StationsController.BuiltCount > 0);
        // Only mistakes with a place in a file are allowed, such as Milk.jsonc(40,2): error: and
        // so on. Any other error would be damage that spread.
        Assert.All(_errors, error => Assert.Matches(@"\.jsonc\(\d+,\d+\): error: ", error));
        // The check above passes on an empty list, so this one proves that the mistake was
        // reported.
        Assert.NotEmpty(_errors);
    }

    [Theory]
    [InlineData("Resources/_ConfigsCatalog.jsonc", "The game cannot start without its catalog of configs.")]
    [InlineData("Resources/Characters/People.jsonc", "The game cannot start without its level. What is wrong with it stands in the log.")]
    [InlineData("Resources/Levels/Locations.jsonc", "The game ended before it could be played. What is wrong stands in the log.")]
    [InlineData("Scenes/0-Loading.jsonc", "The game cannot start without its first scene.")]
    public void WithoutWhatEveryGameNeedsItEndsInAClearLine(string file, string expected)
    {
        using var game = Open(file);
        // Only the waiting may throw: the game is opened outside the check, so a failure there
        // fails the test.
        Assert.Equal(expected, Assert.Throws<CannotStartException>(game.WaitUntilPlayable).Message);
    }

    private SteppedGame Open(string spoiltFile)
    {
        _content.CopyGameContent();
        // One closing brace too many at the end makes the file invalid, whatever it holds.
        File.AppendAllText(_content.PathOf(spoiltFile), "}");
        return new SteppedGame(new Request { ContentFolder = _content.Path, Seed = 1 }, _data.Path);
    }
}
