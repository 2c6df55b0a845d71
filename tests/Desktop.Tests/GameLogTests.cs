/*
 * Makes today's log file a link to a device that refuses every write as if the disk were full. The
 * test passes when neither writing nor closing the log throws.
 */
using Serilog.Events;

namespace Farmstead.Desktop.Tests;

[Collection(RunningGame.Name)]
public sealed class GameLogTests
{
    [Fact]
    public void AFullDiskDoesNotTurnTheEndIntoACrash()
    {
        if (!OperatingSystem.IsLinux()) return;
        using var folder = new TestFolder();
        Directory.CreateDirectory(folder.PathOf("logs"));
        File.CreateSymbolicLink(Path.Combine(folder.Path, "logs", $"farmstead-{TimeProvider.System.GetLocalNow():yyyyMMdd}.log"), "/dev/full");
        using (new GameLog(folder.Path, LogEventLevel.Fatal)) Log.Info("The last line.");
    }
}
