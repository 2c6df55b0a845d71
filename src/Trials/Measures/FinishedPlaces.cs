using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>Locations for measurements, in which everything is built and bought, with everybody who can come.</summary>
internal static class FinishedPlaces
{
    /// <summary>
    /// The frozen lake in the thaw. No place is fuller: guests come on foot and in several cars, and more people work there
    /// than elsewhere.
    /// </summary>
    private const string Valley = "valley3thaw";

    /// <summary>
    /// The frames before the speed of the game is measured: two minutes, in which guests and cars of each kind have come.
    /// </summary>
    private const int WarmUpFrames = 7200;

    private const int FramesBetweenLooks = 60;

    public static void PrintValley(Request request, string dataFolder)
    {
        using var game = new SteppedGame(request, dataFolder);
        game.WaitUntilPlayable();
        var level = Open(game, LevelsManager.Instance.MainProvider.Config.LevelInfoByName(Valley).Level!.Number);
        var most = 0;
        for (var i = 0; i < WarmUpFrames; i++)
        {
            Step();
            // Guests come and go, so a single look may find a calm moment.
            if (i % FramesBetweenLooks == 0) most = Math.Max(most, BusyLevel.CountPeople(level));
        }
        Bench.Print("people and cars in the busy valley", most, "", 20, isLeast: true);
        Bench.PrintFrames("busy valley", Step);

        void Step() => game.Step(Bench.FrameSeconds, draw: true);
    }

    /// <summary>Measures whether a player who comes back finds everything as light as at first.</summary>
    public static void PrintRound(Request request, string dataFolder)
    {
        using var game = new SteppedGame(request, dataFolder);
        var first = Visit(2);
        for (var number = 3; number <= LevelsManager.Instance.MainProvider.Config.LevelsCount; number++) Visit(number);
        Bench.Print("memory in the second place after all others", (Visit(2) - first) / 1e6, "MB", 5);

        long Visit(int number)
        {
            Open(game, number);
            game.Wait(60);
            ScreensManager.Instance.CloseAllPopups();
            for (var i = 0; i < 60; i++) game.Step(Bench.FrameSeconds, draw: true);
            return GC.GetTotalMemory(forceFullCollection: true);
        }
    }

    private static Level Open(SteppedGame game, int number)
    {
        const int SecondsOfGifts = 30;
        game.GoToLevel(number);
        var level = Level.Current!;
        level.LocalProvider?.TutorialController?.DisposeTutorial();
        level.Complete();
        for (var i = 0; i < SecondsOfGifts; i++)
        {
            game.Wait(1);
            foreach (var box in level.Object.GetBelow<ContentBox>()) box.ProcessInputClick();
            ScreensManager.Instance.CloseAllPopups();
        }
        return level;
    }
}
