using Farmstead.Competitions;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Competitions;

[Collection(RunningGame.Name)]
public sealed class FirstRaceTests
{
    [Fact]
    public void TheHandLeadsToTheFirstRaceAndTheLessonToTheLake()
    {
        using var journey = new Journey();
        Doors.Open("Race");
        journey.Learn("FirstRace", levelIndex: 2, steps: 2);
        Assert.Equal((0, null), (RegularCompetitionManager.Instance.Entity.Value!.CurrentStage, Newcomer.Hint));
        var lesson = ScreensManager.Instance.GetExistedScreen("RaceLesson")!;
        new Hand(journey.Host, bringsEvents: false).Click(lesson.Object.Find("go")!);
        journey.Step(1);
        Assert.True(ScreensManager.Instance.GetExistedScreen("RaceProgress")!.IsActive);
    }
}
