using Farmstead.Consent;
using Farmstead.Economy;
using Farmstead.Game.Tests.Economy;
using Farmstead.Game.Tests.Levels;
using Farmstead.Levels;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Start;

/// <summary>A real first start, from the first frame on.</summary>
[Collection(RunningGame.Name)]
public sealed class StoryTests : IDisposable
{
    private readonly MemoryDisk _disk = new();
    private TestHost _game;

    public StoryTests() => _game = Open();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TwoPressesLeadToTheFarmAndTheHandToTheFirstCoin()
    {
        var hand = new Hand(_game, bringsEvents: false);
        hand.Click(WaitFor("accept"));
        Assert.False(MainGameEntryPoint.IsCreated);
        // The farm stands behind the story, out of sight and out of reach.
        var skip = WaitFor("skip");
        Assert.Equal((true, false), (ScreensManager.Instance.IsUiBlocked, Level.CameraController!.IsRunning));
        hand.Click(skip);
        WaitForFarm();
        Assert.Equal((false, true), (ScreensManager.Instance.IsUiBlocked, Level.CameraController!.IsRunning));
        while (LevelCurrencyHandler.Instance.Balance == 0 && Clock.RealTime < 40)
        {
            if (Newcomer.Hint is { } place) hand.Click(place);
            _game.Step(5);
        }
        Assert.InRange(Clock.RealTime, 5, 40);
    }

    [Fact]
    public void WhoeverHasSeenTheStoryBeginsOnTheFarm()
    {
        new UserConsentContext().SaveTermsPrivacyVersion("1.0");
        // It ends by itself, too.
        WaitFor("skip");
        WaitForFarm();
        Assert.InRange(Clock.RealTime, 8, 15);
        _game.Host.Application.Quit();
        _game.Dispose();
        _game = Open();
        WaitForFarm();
        Assert.InRange(Clock.RealTime, 0, 5);
    }

    private static Level Level => Shopper.Level;

    private static SceneObject? Find(string name) =>
        Scenes.Loaded.SelectMany(static scene => scene.Roots).Select(root => root.Find(name)).FirstOrDefault(static found => found is { ActiveInHierarchy: true });

    private void WaitForFarm()
    {
        for (var i = 0; i < 200 && !(MainGameEntryPoint.IsCreated && MainGameEntryPoint.Instance.IsLaunched); i++) _game.Step();
        Assert.True(MainGameEntryPoint.Instance.IsLaunched);
    }

    private SceneObject WaitFor(string name)
    {
        for (var i = 0; i < 100; i++)
        {
            if (Find(name) is { } found)
            {
                _game.Step(5);
                return found;
            }
            _game.Step();
        }
        throw new InvalidOperationException($"There is no {name}.");
    }

    private TestHost Open()
    {
        var game = new TestHost(TestHost.GameContent, _disk);
        GuidsFile.Write(game.Host.Disk, game.Host.Content);
        game.Host.Scenes.Load(0);
        return game;
    }
}
