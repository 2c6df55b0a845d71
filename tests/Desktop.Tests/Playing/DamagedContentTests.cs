using Farmstead.Levels;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>The real game with a content file that somebody has spoilt.</summary>
[Collection(RunningGame.Name)]
public sealed class DamagedContentTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("farmstead-test-").FullName;
    private readonly List<string> _errors = [];

    public DamagedContentTests() => Log.ErrorReported += _errors.Add;

    public void Dispose()
    {
        Log.ErrorReported -= _errors.Add;
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData("Resources/Stations/Milk.jsonc")]
    [InlineData("Resources/Stations/Eggs.jsonc")]
    [InlineData("Resources/Quests/Raise.jsonc")]
    [InlineData("Resources/Upgrades/People.jsonc")]
    public void AFileWithAMistakeCostsWhatItDescribesAndTheRestIsPlayed(string file)
    {
        using var game = Open(file);
        game.Player = new AutomaticPlayer();
        game.WaitUntilPlayable();
        game.Wait(60);
        Assert.True(LevelsManager.Instance.GetCurrentLevel<Level>()!.StationsController.BuiltCount > 0);
        Assert.All(_errors, error => Assert.Matches(@"\.jsonc\(\d+,\d+\): error: ", error));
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
        Assert.Equal(expected, Assert.Throws<CannotStartException>(game.WaitUntilPlayable).Message);
    }

    private SteppedGame Open(string spoiltFile)
    {
        var content = Path.Combine(_folder, "content");
        foreach (var source in Directory.EnumerateFiles(TestHost.GameContent, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(content, Path.GetRelativePath(TestHost.GameContent, source));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(source, target);
        }
        File.AppendAllText(Path.Combine(content, spoiltFile), "}");
        return new SteppedGame(new Request { ContentFolder = content, Seed = 1 }, Path.Combine(_folder, "data"));
    }
}
