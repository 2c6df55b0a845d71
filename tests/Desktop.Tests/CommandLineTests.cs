/*
 * Runs the built program through dotnet with mistaken arguments, as a player would type them, and
 * looks only at what comes back: the text on standard error and the exit code. Each case pairs one
 * mistake with a piece of the line that must answer it.
 */
using System.Diagnostics;

namespace Farmstead.Desktop.Tests;

public sealed class CommandLineTests
{
    [Theory]
    [InlineData("paint", "There is no command paint: expected play, check, shot, drive, bench, pace, icon.")]
    [InlineData("shot", "expected shot FILE")]
    [InlineData("shot a.gif", "expected a file that ends in .png")]
    [InlineData("shot a.png b.png", "b.png is not understood: expected shot FILE")]
    [InlineData("shot Farmstead.dll/a.png", "expected a file in a folder")]
    [InlineData("shot a.png --size 540", "expected WxH in pixels")]
    [InlineData("shot a.png --after soon", "expected seconds")]
    [InlineData("shot a.png --screen", "--screen needs a value")]
    [InlineData("check --places", "--places is not understood: expected check")]
    [InlineData("pace --seed 3-1", "expected some such as 1,3-5")]
    [InlineData("pace --seed 1,2 --data here", "Several games cannot share one folder")]
    [InlineData("shot a.png --new", "--new needs --after SECONDS")]
    [InlineData("shot a.png --new --level 99", "There is no level 99: expected 1 to ")]
    [InlineData("--content no/such/folder", "There is no folder no/such/folder")]
    [InlineData("--data \"\"", "expected --data DIR")]
    public async Task AMistakeGetsOneLineThatSaysWhatIsExpected(string arguments, string expected)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Farmstead.dll");
        // The arguments go in as one string, so the quotes in the last case reach the program as
        // an empty value after --data.
        using var run = Process.Start(new ProcessStartInfo("dotnet", $"\"{program}\" {arguments}") { RedirectStandardError = true })!;
        // Read to the end before waiting: a program that fills the pipe would otherwise never end.
        var error = await run.StandardError.ReadToEndAsync();
        await run.WaitForExitAsync();

        // Single fails on no line as well as on two, so a stack trace below the message is caught.
        Assert.Contains(expected, Assert.Single(error.Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries)), StringComparison.Ordinal);
        Assert.Equal(2, run.ExitCode);
    }
}
