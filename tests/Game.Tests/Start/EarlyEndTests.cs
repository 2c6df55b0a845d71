using Farmstead.Money;
using Farmstead.Start;

namespace Farmstead.Game.Tests.Start;

/// <summary>An impatient player closes the window while the game still starts, each time a few frames later.</summary>
[Collection(RunningGame.Name)]
public sealed class EarlyEndTests
{
    [Fact]
    public void AGameThatIsClosedWhileItStartsLosesNothing()
    {
        var disk = new MemoryDisk();
        using (var game = new StartedGame(disk: disk))
        {
            CoinsCurrencyHandler.Instance.SetResource(123, ResourceChangeInfo.EmptyCollect);
            game.Host.Host.Application.Quit();
        }
        var frames = 1;
        for (var isPlayable = false; !isPlayable; frames++)
        {
            using var game = new TestHost(TestHost.GameContent, disk);
            game.Host.Scenes.Load(0);
            game.Step(frames);
            isPlayable = MainGameEntryPoint.IsCreated && MainGameEntryPoint.Instance.IsLaunched;
            if (isPlayable) Assert.Equal(123, CoinsCurrencyHandler.Instance.Balance);
            game.Host.Application.Quit();
        }
        Assert.InRange(frames, 6, 100);
    }

    /// <summary>A developer opens the main scene by itself: it brings what it needs, and nobody complains.</summary>
    [Fact]
    public void TheMainSceneCanBeOpenedByItself()
    {
        using var game = new TestHost(TestHost.GameContent, new MemoryDisk());
        GuidsFile.Write(game.Host.Disk, game.Host.Content);
        game.Host.Scenes.Load(1);
        game.Step(100);
        Assert.True(MainGameEntryPoint.Instance.IsLaunched);
    }
}
