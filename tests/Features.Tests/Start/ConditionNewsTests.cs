/*
 * Checks that a ConditionsContainer turns from false to true by itself when the thing it waits for
 * happens. Each row of Conditions holds a name, a way to make the condition and an act that
 * fulfils it. WhoWaitsIsTold starts a game, makes the condition, sees that it does not hold yet,
 * performs the act and looks again without a step of time between.
 */
using Farmstead.Cards;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Offers;

namespace Farmstead.Features.Tests.Start;

/// <summary>Whoever waits for a condition hears of it when it begins to hold, without asking again and again.</summary>
[Collection(RunningGame.Name)]
public sealed class ConditionNewsTests
{
    private static LevelProvider Road => LevelsManager.Instance.MainProvider;

    /// <summary>What is waited for, and what makes it true.</summary>
    public static TheoryData<string, Func<CommonConditionBase>, Action> Conditions => new()
    {
        {
            "a stall of level 3", () => new StationHasReachedLevelCondition().With("reachLevel", 2), () =>
            {
                // The condition counts from zero: a reachLevel of 2 is the third level, and three
                // upgrades lead there.
                for (var i = 0; i < 3; i++) Player.Level.StationsController.StationByIndex(0).Upgrade(default);
            }
        },
        { "a first run", () => new BattlesCountCondition().With("config", Road.Config).With("minValue", 1), () => Road.FinishLevel(isWin: true) },
        { "the end of a level", () => new LevelStartedCondition().With("isRevert", true), () => Road.FinishLevel(isWin: true) },
        { "a card", () => new HasAnyBarnCardCondition(), () => Card.CollectValue(1, MoneyGame.Change) },
        {
            "a card of level 2", () => new BarnCardMinLevelCondition().With("card", Card).With("minLevel", 1), () =>
            {
                // Here too the level counts from zero, so a minLevel of 1 means level 2. Cards are
                // collected first, so that there is one to upgrade.
                Card.CollectValue(100, MoneyGame.Change);
                BarnCardsManager.Instance.GetEntity(Card).UpgradeCardForce();
            }
        },
        { "no more letters", () => new AdsDisabledCondition(), () => new NoAdsReward().CollectValue(1, MoneyGame.Change) },
    };

    private static BarnCardsReward Card => Content.Load<BarnCardsReward>("Barn/Cards/Goat")!;

    [Theory, MemberData(nameof(Conditions))]
    public void WhoWaitsIsTold(string awaited, Func<CommonConditionBase> make, Action act)
    {
        // The rows hold functions and not finished conditions, because a condition may only be
        // made once the game and its managers are running.
        using var game = new StartedGame();
        var waiting = new ConditionsContainer([make()]);
        // If it were true already, the check after the act would prove nothing. The name is
        // compared along with it only so that a failure tells which condition was meant.
        Assert.Equal((awaited, false), (awaited, waiting.IsSuccess.Value));
        act();
        Assert.Equal((awaited, true), (awaited, waiting.IsSuccess.Value));
    }
}
