using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Game.Tests.Levels;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Cafe;

[Collection(RunningGame.Name)]
public sealed class FeedingTests
{
    private static FeedableAnimalExt Rooster => Journey.Level!.AnimalsController.Animals.Select(static animal => animal.GetExt<FeedableAnimalExt>()).First(static ext => ext is not null)!;

    /// <summary>By the hand: the pot, the food, the animal.</summary>
    [Fact]
    public void WhoFollowsHintsFeedsTheRooster()
    {
        using var journey = Arrive(isBeginner: true);
        Journey.Level!.StationsController.Stations[0].Upgrade(default);
        journey.Step(1);
        Journey.Level.StationsController.Stations[0].BoxController.OpenAllBoxes();
        var hand = new Hand(journey.Host, bringsEvents: false);
        for (var i = 0; i < 40 && Journey.Level.AnimalsController.FeedAnalyticsData.Length == 0; i++)
        {
            if (Newcomer.Hint is { } hint) hand.Click(hint);
            journey.Step(1);
        }
        Assert.Equal("rooster:1", Journey.Level.AnimalsController.FeedAnalyticsData);
        journey.Step(1);
        Assert.Equal((null, true, true), (Newcomer.Hint, Journey.IsFree, LocalGameManager.Instance.CurrentScreen!.ScrollRect.Enabled));
    }

    /// <summary>In the third level, as a player comes there.</summary>
    private static Journey Arrive(bool isBeginner = false)
    {
        var journey = new Journey();
        LevelsManager.Instance.Provider.Save.CompletedLevelsCount.Value = 2;
        CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstFeeding")!, isBeginner);
        journey.GoTo(levelIndex: 2);
        journey.Step(2);
        return journey;
    }
}
