/*
 * Lets SmallWeb talk to a plain TcpListener on the loopback address and checks which answers it
 * accepts, which addresses it refuses and when it gives up. Answer serves one canned reply per
 * connection in the background, while Get steps the game until the request is done. Time for the
 * request is game time, so a test chooses with delta whether it passes at all.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Farmstead.Outside;

namespace Farmstead.Framework.Tests.Outside;

/// <summary>A real server on this machine that answers whatever the test wants.</summary>
[Collection(RunningGame.Name)]
public sealed class SmallWebTests : IDisposable
{
    private readonly TestHost _game = new();
    /// <summary>
    /// Port 0 lets the system pick a free one; Address reads the real number, which exists only
    /// after Start.
    /// </summary>
    private readonly TcpListener _server = new(IPAddress.Loopback, 0);

    public SmallWebTests() => _server.Start();

    private Uri Address => new($"http://127.0.0.1:{((IPEndPoint)_server.LocalEndpoint).Port}/");

    public void Dispose()
    {
        _server.Dispose();
        _game.Dispose();
    }

    [Theory]
    [InlineData("200 OK\r\n", 3, true)]
    [InlineData("200 OK\r\n", SmallWeb.LongestAnswer, true)]
    [InlineData("200 OK\r\n", SmallWeb.LongestAnswer + 1, false)]
    [InlineData("404 Not Found\r\n", 3, false)]
    [InlineData("302 Found\r\nLocation: http://elsewhere.example/\r\n", 0, false)]
    [InlineData("302 Found\r\nLocation: /\r\n", 0, false)]
    public void OnlyShortAnswersFromSafeAddressesCount(string head, int length, bool isSuccess)
    {
        // Not awaited, since it serves until the listener stops.
        var answering = Answer(head, length);
        var answer = Get(Address, 0);
        Assert.Equal((isSuccess, isSuccess ? length : 0), (answer.IsSuccess, answer.IsSuccess ? answer.Text.Length : 0));
        // Stopping makes the pending accept throw, which Answer catches. Any other kind of
        // exception would show as a fault below.
        _server.Stop();
        Assert.False(answering.IsFaulted);
    }

    [Theory]
    [InlineData("http://example.com/")]
    [InlineData("ftp://127.0.0.1/")]
    public void OthersAreNotAsked(string address) => Assert.Equal("The address is not safe.", Get(new Uri(address), 0).Error);

    [Fact]
    public void AServerThatNeverAnswersCostsSevenSeconds()
    {
        // Nobody calls Answer here: the system takes the connection, but no reply follows. Each
        // step adds half a second of game time.
        Assert.Equal("timeout", Get(Address, 0.5).Error);
        Assert.True(Clock.RealTime > SmallWeb.RequestTimeoutSeconds);
    }

    private WebAnswer Get(Uri address, double delta)
    {
        var asking = new SmallWeb().Get(address);
        // Waits at most 60,000 rounds of about a millisecond, so a request that hangs fails the
        // test and does not block it for ever.
        for (var frames = 0; !asking.IsCompleted && frames < 60_000; frames++)
        {
            // The game's clock stops when its patience must be over: how long a busy machine then needs does not count.
            _game.Step(1, Clock.RealTime < SmallWeb.RequestTimeoutSeconds + 1 ? delta : 0);
            // Gives the network real time, even when the game's clock stands still.
            asking.Wait(1);
        }
        Assert.True(asking.IsCompleted);
        return asking.Result;
    }

    private async Task Answer(string head, int length)
    {
        try
        {
            while (true)
            {
                using var client = await _server.AcceptSocketAsync().ConfigureAwait(false);
                // The request is read once and not looked at: the reply is the same for each path.
                await client.ReceiveAsync(new byte[4096]).ConfigureAwait(false);
                // The head brings its own line ends, so a case can add headers such as Location
                // before the length.
                var text = string.Create(CultureInfo.InvariantCulture, $"HTTP/1.1 {head}Content-Length: {length}\r\nConnection: close\r\n\r\n{new string('x', length)}");
                await client.SendAsync(Encoding.ASCII.GetBytes(text)).ConfigureAwait(false);
                client.Shutdown(SocketShutdown.Both);
            }
        }
        catch (Exception end) when (end is SocketException or ObjectDisposedException)
        {
            // The test is over, or the game has hung up.
        }
    }
}
