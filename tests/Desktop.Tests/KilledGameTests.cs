using System.Diagnostics;
using System.Globalization;
using Farmstead.Outside;
using Farmstead.Saving;
using Xunit.Runner.InProc.SystemConsole;

namespace Farmstead.Desktop.Tests;

/// <summary>Kills real games that save all the time, on the real disk.</summary>
public sealed class KilledGameTests : IDisposable
{
    private const int Kills = 20;

    private readonly TestFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void NothingThatWasSavedIsLost()
    {
        var saved = 0;
        var chance = new Random(1);
        for (var kill = 0; kill < Kills; kill++)
        {
            using var game = Start();
            // The first games are killed before they have even loaded.
            for (var line = 0; line < kill / 5; line++) saved = Read(game, saved)!.Value;
            Thread.SpinWait(chance.Next(1_000_000));
            game.Kill();
            while (Read(game, saved) is { } last) saved = last;
            game.WaitForExit();
        }
        Assert.NotEqual(0, saved);
    }

    private static int? Read(Process game, int saved)
    {
        if (game.StandardOutput.ReadLine() is not { } line) return null;
        var count = int.Parse(line, CultureInfo.InvariantCulture);
        Assert.InRange(count, saved, int.MaxValue);
        return count;
    }

    private Process Start()
    {
        var start = new ProcessStartInfo("dotnet", [typeof(KilledGame).Assembly.Location, KilledGame.Word, _folder.Path]) { RedirectStandardOutput = true };
        return Process.Start(start)!;
    }
}

/// <summary>A record of what was paid, with receipts so long that the disk is always at work.</summary>
[SaveName("KilledGame.Purse")]
internal sealed class Purse : StovanicSaveData
{
    [StovanicSave] public int Money { get; set; } = 100;

    [StovanicSave] public string Receipts { get; set; } = "";
}

/// <summary>A record of what was bought.</summary>
[SaveName("KilledGame.Barn")]
internal sealed class Barn : StovanicSaveData
{
    [StovanicSave] public int Stations { get; set; }
}

/// <summary>The game that is killed: it buys and buys, and tells how much is safely saved.</summary>
internal static class KilledGame
{
    /// <summary>Started with this word and a folder, the test program is the game; with anything else it tests.</summary>
    public const string Word = "play";

    private static Task<int> Main(string[] arguments)
    {
        if (arguments is not [Word, var folder]) return ConsoleRunner.Run(arguments);
        Play(folder);
        return Task.FromResult(0);
    }

    private static void Play(string folder)
    {
        Log.ErrorReported += error => throw new InvalidOperationException(error);
        using var host = new EngineHost(new HostSettings
        {
            ContentFolder = folder,
            DataFolder = folder,
            Assemblies = [typeof(Purse).Assembly],
        });
        AuthService.Instance.LoadingAwait().Wait();
        StovanicSave.Instance.LoadingAwait().Wait();
        var (purse, barn) = (StovanicSave.Instance.GetData<Purse>()!, StovanicSave.Instance.GetData<Barn>()!);
        // The test that should kill the game may have gone.
        for (var i = 0; i < 1000; i++)
        {
            var isWhole = purse.Money + barn.Stations == 100;
            Console.WriteLine(isWhole ? barn.Stations : -1);
            purse.Money--;
            purse.Receipts = new string((char)('a' + barn.Stations % 26), 1_000_000);
            barn.Stations++;
            StovanicSave.Instance.SaveAll(SaveType.FileSystem);
            DiskWork.Idle.Wait();
        }
    }
}
