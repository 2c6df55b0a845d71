using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Levels;

namespace Farmstead.Trials;

/// <summary>The café on its busiest day, with all festivals at once.</summary>
internal static class FestivalDay
{
    /// <summary>
    /// The frames before the speed of the game is measured: two minutes, in which everything that festivals bring has come.
    /// </summary>
    private const int WarmUpFrames = 7200;

    /// <summary>
    /// Measures a day of festivals. It changes which café is the first one, so nothing else is measured after it.
    /// </summary>
    public static void Print(Request request, string dataFolder)
    {
        using var game = new SteppedGame(request, dataFolder);
        // Festivals are celebrated only in the café where the player lives, so the busy café takes its place.
        Content.Load<CommonLocationsSettings>("Levels/Locations")!.LocationInfos[0].LevelInfos[0].LevelPrefabAsset =
            Content.Load<CommonLocationsSettings>(BusyLevel.Locations)!.LocationInfos[0].LevelInfos[0].LevelPrefabAsset;
        game.GoToLevel(1);
        var level = Level.Current!;
        level.LocalProvider?.TutorialController?.DisposeTutorial();
        foreach (var station in level.StationsController.Stations)
            for (var i = 0; i < BusyLevel.StationLevel; i++) station.Upgrade(default);
        foreach (var box in level.Object.GetBelow<ContentBox>()) box.ProcessInputClick();
        foreach (var festival in FestivalManager.Instance.Entities) festival.ActivateExt.AddTime(TimeSpan.FromHours(1));
        for (var i = 0; i < WarmUpFrames; i++) Step();
        Bench.PrintFrames("four festivals", Step);

        void Step() => game.Step(Bench.FrameSeconds, draw: true);
    }
}
