/*
 * Ends a played game in each way a system or player may, opens it again on the same folder and
 * compares a description of both. Ask brings the end about, and Describe joins two settings to the
 * line from Belongings. A second test leaves a brand-new game with the back key alone.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Farmstead.Audio;
using Farmstead.Start;
using SDL;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>The real game in its window, played for a minute, closed and opened again.</summary>
[Collection(RunningGame.Name)]
public sealed class ClosingTests : IDisposable
{
    private readonly TestFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    /// <summary>
    /// The parameter is an object because the ways are of two types: window events and a signal.
    /// </summary>
    [Theory]
    [InlineData(SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED)]
    [InlineData(SDL_EventType.SDL_EVENT_QUIT)]
    [InlineData(SDL_EventType.SDL_EVENT_TERMINATING)]
    [InlineData(PosixSignal.SIGTERM)]
    public void WhicheverWayTheProgramEndsEverythingIsThereTheNextTime(object way)
    {
        // Windows sends no signal: it closes the game's window instead.
        if (way is PosixSignal && OperatingSystem.IsWindows()) return;
        string left;
        // The first window must be disposed before the next one opens the same folder. Its
        // disposal also fails the test if an error was logged.
        using (var window = new PlayedWindow(folder: _folder.Path))
        {
            var player = new AutomaticPlayer();
            for (var time = 0.0; time < 60; time += 0.05)
            {
                player.Play();
                window.Game.Step(0.05, isDrawn: false);
            }
            // Changed just before the end, so it is up to the closing to keep them.
            StatisticsManager.Instance.SaveData.PlayerName.Value = "Hazel";
            AudioSystemManager.Instance.Entities[0].Volume.Value = 0.4f;
            Ask(way);
            // Step returns false once the game is over. A signal arrives in its own time, so the
            // game is stepped for up to ten seconds.
            Assert.True(SpinWait.SpinUntil(() => !window.Game.Step(0.001, isDrawn: false), TimeSpan.FromSeconds(10)));
            left = Describe();
        }
        using var next = new PlayedWindow(folder: _folder.Path);
        Assert.Equal(left, Describe());
        // Two descriptions could also agree because both lost the changes; this rules that out.
        Assert.Contains("Hazel 0.4", left, StringComparison.Ordinal);
    }

    /// <summary>Escape pressed twice at the very first question. A fault would be told in a window of its own.</summary>
    [Fact]
    public void ANewcomerWhoLeavesAtOnceIsToldOfNoFault()
    {
        var request = new Request { ContentFolder = TestHost.GameContent, New = true, Seed = 1 };
        using var game = new SteppedGame(request, _folder.Path);
        game.Wait(3);
        for (var press = 0; press < 2; press++)
        {
            // Checked before each press, so the first press alone must not ask to quit.
            Assert.False(game.Host.Application.QuitWasAsked);
            game.Host.Input.Press(Key.Back, down: true);
            // A step between down and up lets the game see the key held.
            game.Step();
            game.Host.Input.Press(Key.Back, down: false);
            game.Wait(1.2);
        }
        Assert.True(game.Host.Application.QuitWasAsked);
    }

    private static unsafe void Ask(object way)
    {
        if (way is SDL_EventType type)
        {
            var happened = new SDL_Event { type = (uint)type };
            SDL3.SDL_PushEvent(&happened);
        }
        else
        {
            // The game runs inside the test process, so that process gets the signal. Cutting
            // three letters turns SIGTERM into TERM, as kill expects it.
            using var signal = Process.Start("kill", [$"-{way.ToString()![3..]}", $"{Environment.ProcessId}"]);
            signal.WaitForExit();
        }
    }

    /// <summary>
    /// Invariant, so that the volume reads 0.4 and not 0,4 under another culture.
    /// </summary>
    private static string Describe() => FormattableString.Invariant(
        $"{StatisticsManager.Instance.SaveData.PlayerName.Value} {AudioSystemManager.Instance.Entities[0].Volume.Value}, {Belongings.Describe()}");
}
