using System.Diagnostics;

namespace Farmstead.Desktop.Tests;

public sealed class PlayTests
{
    /// <summary>A system that shuts down sends such a signal. Windows closes the window instead.</summary>
    [Fact]
    public async Task ASignalEndsTheRunningProgramInOrder()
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
        var rest = program.StandardError.ReadToEndAsync();
        Assert.Contains("Drawing with", await program.StandardOutput.ReadLineAsync(), StringComparison.Ordinal);
        using (var signal = Process.Start("kill", ["-TERM", $"{program.Id}"])) await signal.WaitForExitAsync();
        await program.WaitForExitAsync();

        Assert.Equal(0, program.ExitCode);
        Assert.DoesNotContain(" ERR ", await rest, StringComparison.Ordinal);
        Assert.True(File.Exists(folder.PathOf("window")));
    }
}
