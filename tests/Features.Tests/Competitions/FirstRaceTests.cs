/*
 * Follows the tutorial FirstRace to the race lesson, and from the lesson's button to the race
 * progress screen.
 */
using Farmstead.Competitions;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Competitions;

[Collection(RunningGame.Name)]
public sealed class FirstRaceTests
{
    [Fact]
    public void TheHandLeadsToTheFirstRaceAndTheLessonToTheLake()
    {
        using var player = new Player();
        Doors.Open("Race");
        player.Learn("FirstRace", place: "meadow3", steps: 2);
        // Checked before the button is pressed: the two steps alone must leave the race at stage 0
        // and no hint behind.
        Assert.Equal((0, null), (RegularCompetitionManager.Instance.Entity.Value!.CurrentStage, Newcomer.Hint));
        var lesson = ScreensManager.Instance.GetExistedScreen("RaceLesson")!;
        player.Press(lesson.Object.Find("go")!, 1);
        Assert.True(ScreensManager.Instance.GetExistedScreen("RaceProgress")!.IsActive);
    }
}
