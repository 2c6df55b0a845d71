using Serilog.Events;

namespace Farmstead.Desktop.Tests;

[Collection(RunningGame.Name)]
public sealed class GameLogTests
{
    [Fact]
    public void AFullDiskDoesNotTurnTheEndIntoACrash()
    {
        if (!OperatingSystem.IsLinux()) return;
        var folder = Directory.CreateTempSubdirectory("farmstead-test-").FullName;
        Directory.CreateDirectory(Path.Combine(folder, "logs"));
        File.CreateSymbolicLink(Path.Combine(folder, "logs", $"farmstead-{TimeProvider.System.GetLocalNow():yyyyMMdd}.log"), "/dev/full");
        using (new GameLog(folder, LogEventLevel.Fatal)) Log.Info("The last line.");
        Directory.Delete(folder, recursive: true);
    }
}
