/*
 * Proves that the game opens no connection while no address is set, and that a service that never
 * answers holds up the start just for the length of one timeout. The class is itself the listener:
 * .NET reports each socket event to it, and it counts the starts of connections. The same disk
 * serves both games, so the second meets a player who has already answered the first questions.
 */
using System.Diagnostics.Tracing;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Farmstead.Outside;

namespace Farmstead.Game.Tests.Start;

/// <summary>Counts every connection that the process opens, whoever does it.</summary>
[Collection(RunningGame.Name)]
public sealed class ConnectionTests : EventListener
{
    private int _connections;

    [Fact]
    public void NothingIsCalledUntilAnAddressIsSet()
    {
        // The listener hears the whole process from its creation on, so whatever came before this
        // test is set aside.
        _connections = 0;
        var disk = new MemoryDisk();
        using (var game = new NewGame(disk))
        {
            foreach (var name in new[] { "accept", "skip" }) game.WaitFor(name).Get<Button>()!.Click();
            game.WaitForFarm();
            game.Host.Step(3600, 1);
            LocalAuthProvider.Instance.Choose(LocalAuthProvider.Instance.Accounts!.Create("Clover"));
            _ = AuthService.Instance.ProcessLogin(LocalAuthProvider.Instance, withResult: false);
            game.Host.Step(30);
            game.WaitForFarm();
        }
        Assert.Equal(0, _connections);

        // Port 0 lets the system choose a free one, which is known only after Start; the settings
        // are therefore written below it. The system completes the connection although nobody here
        // accepts it.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        disk.Replace(ServiceSettings.File, Encoding.UTF8.GetBytes(
            $$"""{ "consent": { "privacy": "https://example.org/privacy", "regions": "http://{{server.LocalEndpoint}}" } }"""));
        using var next = new NewGame(disk);
        next.Host.Step(10);
        // The game's time stands still until the thread that calls has done so.
        Assert.True(SpinWait.SpinUntil(() => _connections > 0, TimeSpan.FromSeconds(20)));
        next.WaitForFarm();
        // The service never answers.
        Assert.InRange(Clock.RealTime, SmallWeb.RequestTimeoutSeconds, SmallWeb.RequestTimeoutSeconds + 3);
    }

    protected override void OnEventSourceCreated(EventSource eventSource)
    {
        // The base class calls this for sources that exist already, from its own constructor, and
        // for those created later. Nothing set in a constructor here could be relied on.
        if (eventSource.Name == "System.Net.Sockets") EnableEvents(eventSource, EventLevel.Informational);
    }

    protected override void OnEventWritten(EventWrittenEventArgs eventData)
    {
        // Events arrive on whichever thread connects, so a plain increment could lose some.
        if (eventData.EventName == "ConnectStart") Interlocked.Increment(ref _connections);
    }
}
