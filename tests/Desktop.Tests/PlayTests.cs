/*
 * Starts the whole program off-screen, sends it a real signal and checks that it leaves as it
 * should: exit code 0, no error in its output and the window's place written to the data folder.
 */
using System.Diagnostics;

namespace Farmstead.Desktop.Tests;

public sealed class PlayTests
{
    /// <summary>
    /// A system that shuts down sends the first signal, whoever presses Ctrl+C the second. Windows closes the window instead.
    /// </summary>
    [Theory, InlineData("TERM"), InlineData("INT")]
    public async Task ASignalEndsTheRunningProgramInOrder(string name)
    {
        if (OperatingSystem.IsWindows()) return;
        using var folder = new TestFolder();
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Farmstead.dll"), "--data", folder.Path])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { ["SDL_VIDEO_DRIVER"] = "offscreen" },
        };
        using var program = Process.Start(start)!;
        // Read alongside, so that a full error pipe cannot hold the program up.
        var rest = program.StandardError.ReadToEndAsync();
        // The first line of output shows that the program is under way; only then is the signal
        // sent.
        Assert.Contains("Drawing with", await program.StandardOutput.ReadLineAsync(), StringComparison.Ordinal);
        using (var signal = Process.Start("kill", [$"-{name}", $"{program.Id}"])) await signal.WaitForExitAsync();
        // A program that ignores the signal is killed after a minute, and its exit code then fails
        // the test instead of leaving it hanging.
        if (!program.WaitForExit(TimeSpan.FromMinutes(1))) program.Kill();

        Assert.Equal(0, program.ExitCode);
        Assert.DoesNotContain(" ERR ", await rest, StringComparison.Ordinal);
        Assert.True(File.Exists(folder.PathOf("window")));
    }
}
