using Farmstead.Levels;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>Whoever builds a level sees it without playing up to it.</summary>
[Collection(RunningGame.Name)]
public sealed class GoToLevelTests : IDisposable
{
    private readonly TestFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void AnyLevelBeginsAnewAndIsPlayedOnFromThere()
    {
        var last = 0;
        using (var game = new SteppedGame(new Request { Seed = 1 }, _folder.Path))
        {
            game.GoToLevel(2);
            LevelsManager.Instance.GetCurrentLevel<Level>()!.StationsController.StationByIndex(0).Upgrade(default);
            game.GoToLevel(last = LevelsManager.Instance.MainProvider.Config.LevelsCount);
            Assert.Equal((last, 0), Describe());
            game.Player = new AutomaticPlayer();
            game.Wait(60);
            game.Host.Application.Quit();
        }
        using (var game = new SteppedGame(new Request { Seed = 1 }, _folder.Path))
        {
            game.WaitUntilPlayable();
            Assert.Equal((last, 1), Describe());
        }

        static (int Level, int Stations) Describe() =>
            LevelsManager.Instance.GetCurrentLevel<Level>() is { } level ? (level.LevelInfo!.Number, level.StationsController.BuiltCount) : default;
    }
}
