using System.Diagnostics;

namespace Farmstead.Trials;

/// <summary>Lets the busy level run for ten of its minutes without a window.</summary>
internal static class LongRunMeasures
{
    private const double StepSeconds = 1 / 20.0;
    private const double HalfMinutes = 5;

    public static void Print(Request request, string dataFolder)
    {
        using var game = new SteppedGame(request, dataFolder);
        game.WaitUntilPlayable();
        var level = BusyLevel.Open(seconds => game.Step(seconds));
        var start = Stopwatch.GetTimestamp();
        var middle = RunHalf(game);
        var end = RunHalf(game);
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        // All other measures of the game's speed mean nothing in a level where nobody does anything, so people are counted
        // first.
        Bench.Print("people in the busy level", level.People, "", 40, isLeast: true);
        Bench.Print("guests whom they serve in ten minutes", level.GuestsServed, "", 500, isLeast: true);
        Bench.Print("speed without a window", 2 * HalfMinutes * 60 / seconds, "times", 100, isLeast: true);
        Bench.Print("memory that minute 10 holds above minute 5", (end - middle) / 1e6, "MB", 1);
    }

    private static long RunHalf(SteppedGame game)
    {
        for (var time = 0.0; time < HalfMinutes * 60; time += StepSeconds) game.Step(StepSeconds);
        return GC.GetTotalMemory(forceFullCollection: true);
    }
}
