/*
 * Leads a newcomer through the two steps of the first festival lesson and checks balances and the
 * hint after each. A pack gives the tickets, and a click at the hinted place spends them to start
 * the festival.
 */
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Game.Tests.Levels;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Festival;

[Collection(RunningGame.Name)]
public sealed class FestivalTutorialTests
{
    [Fact]
    public void TheHandLeadsToTheFirstFestivalWhichCostsNothing()
    {
        using var journey = new Journey();
        LevelsManager.Instance.Provider.Save.CompletedLevelsCount.Value = 4;
        // Remembered before the lesson, so that the pack can be seen to have cost no gems.
        var gems = PremiumMoneyHandler.Instance.Balance;
        journey.Learn("FirstFestival", levelIndex: 2, steps: 2);
        var balloons = FestivalManager.Instance.GetEntity("balloons");
        Assert.Equal((10, gems, null), (balloons.Exts.GetExt<TicketEntityExt>()!.Handler.Balance, PremiumMoneyHandler.Instance.Balance, Newcomer.Hint));
        ScreensManager.Instance.GetScreen<ChestTovraRewardPopup>(FestivalManager.Instance.Config.TicketPacksPopupAsset)!.ClosePopup();
        journey.Step(1);
        new Hand(journey.Host, bringsEvents: false).Click(Newcomer.Hint!.Value);
        journey.Step(1);
        // The click has used up the tickets: 10 before it, 0 after it.
        Assert.Equal((true, 0, null), (balloons.ActivateExt.IsActive.Value, balloons.Exts.GetExt<TicketEntityExt>()!.Handler.Balance, Newcomer.Hint));
        Assert.Null(TicketPackHandler.Instance.UnpackOverride);
    }
}
