/*
 * Loads the first scene of the game's own content on the given disk and lets tests wait for what
 * they need instead of counting frames. WaitFor and WaitForFarm step the host until an object is
 * active or the farm is launched.
 */
using Farmstead.Start;

namespace Farmstead.Game.Tests.Start;

/// <summary>The real game from its first frame on, as a new player sees it.</summary>
internal sealed class NewGame : IDisposable
{
    public NewGame(IDisk disk)
    {
        Host = new TestHost(TestHost.GameContent, disk);
        Hand = new Hand(Host, bringsEvents: false);
        GuidsFile.Write(disk, Host.Host.Content);
        Host.Host.Scenes.Load(0);
    }

    public TestHost Host { get; }

    public Hand Hand { get; }

    public void Dispose() => Host.Dispose();

    /// <summary>Waits until something of that name can be pressed.</summary>
    public SceneObject WaitFor(string name)
    {
        // Gives up after 100 frames without a match, and the exception names what was missing.
        for (var i = 0; i < 100; i++)
        {
            if (Find(name) is { } found)
            {
                Host.Step(5);
                return found;
            }
            Host.Step();
        }
        throw new InvalidOperationException($"There is no {name}.");
    }

    public void WaitForFarm()
    {
        // IsCreated is asked before Instance is used, as the farm's entry point does not exist
        // from the first frame.
        for (var i = 0; i < 200 && !(MainGameEntryPoint.IsCreated && MainGameEntryPoint.Instance.IsLaunched); i++) Host.Step();
        Assert.True(MainGameEntryPoint.Instance.IsLaunched);
    }

    private static SceneObject? Find(string name) =>
        Scenes.Loaded.SelectMany(static scene => scene.Roots).Select(root => root.Find(name)).FirstOrDefault(static found => found is { ActiveInHierarchy: true });
}
