/*
 * Checks when a player is told what a new kind of money is for. A notice comes once, and only
 * while nobody in ToastManager's OtherSpeakers reports talking. Earned money keeps its notice
 * waiting, even over a restart, whereas a direct Explain call is dropped if the moment is bad.
 * Each test starts its own player, lets time pass with Step, and looks at whether a notice is on
 * screen.
 */
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Money;

[Collection(RunningGame.Name)]
public sealed class NewMoneyTests
{
    [Fact]
    public void TheFirstOfEachMoneyComesWithWhatItIsGoodFor()
    {
        using var shopper = Player.Rich();
        ToastManager.Instance.OtherSpeakers.Clear();
        // The speaker added below captures this variable, so changing it later changes what the
        // speaker answers.
        var isOtherSpeaking = true;
        Assert.EndsWith("The settings let you save them up", Earn(), StringComparison.Ordinal);
        shopper.Step(6);
        // The earlier notice is gone by now and the second ticket brings no other, hence the empty
        // text.
        Assert.Equal("", Earn());

        // One thing at a time: while other news is read, or a hand points, nothing is said.
        ToastManager.Instance.OtherSpeakers.Add(() => isOtherSpeaking);
        PremiumMoneyHandler.Instance.AddResource(1, MoneyGame.Change);
        shopper.Step(2);
        Assert.False(ToastManager.IsNoticeShown);
        isOtherSpeaking = false;
        shopper.Step(1.5);
        // The first gem came while another was speaking. Its notice was kept and appears soon
        // after the silence begins.
        Assert.True(ToastManager.IsNoticeShown);

        // Gives one ticket, lets half a second pass and returns the text of the notice, or an
        // empty string when no notice is up.
        string Earn()
        {
            AdSkipHandler.Instance.AddResource(1, MoneyGame.Change);
            shopper.Step(0.5);
            return !ScreensManager.Instance.IsPopupShowed<ToastPopup>() ? ""
                : ScreensManager.Instance.GetScreen<ToastPopup>()!.Object.GetBelow<Text>().Single().Value;
        }
    }

    /// <summary>It comes in the shop, where the next button would take it, and words wait for the farm.</summary>
    [Fact]
    public void NoButtonTakesTheFirstTicketBeforeItIsExplained()
    {
        using var shopper = Player.Rich();
        Doors.OpenAll();
        ToastManager.Instance.OtherSpeakers.Clear();
        LocalGameManager.Instance.ShowShop();
        shopper.Step(2);
        AdSkipHandler.Instance.AddResource(1, MoneyGame.Change);
        shopper.Step(2);
        // Owning a ticket is not enough: until the notice has been given, no button in the shop
        // switches to the ticket state.
        Assert.False(TakesTickets());
        ScreensManager.Instance.CloseAllPopups();
        // Time on the farm with no popup open, in which the notice can be given before the shop is
        // opened again.
        shopper.Step(10);
        LocalGameManager.Instance.ShowShop();
        shopper.Step(2);
        Assert.True(TakesTickets());

        static bool TakesTickets() => ScreensManager.Instance.GetScreen<ShopScreen>()!.Object.GetBelow<MultiStateUiController>()
            .Exists(static button => button.CurrentState is AdSkipMultiButtonStateComponent);
    }

    [Fact]
    public void WhatFoundNoCalmMomentIsExplainedOnceAfterARestart()
    {
        var disk = new MemoryDisk();
        using (var busy = new Player(disk))
        {
            // This speaker is never silent, so the ticket's notice is still owed when the player
            // quits.
            ToastManager.Instance.OtherSpeakers.Add(static () => true);
            AdSkipHandler.Instance.AddResource(1, MoneyGame.Change);
            busy.Step(2);
            busy.Host.Host.Application.Quit();
        }
        foreach (var isNew in new[] { true, false })
        {
            // The second pass restarts from the disk that the first one used, so it also knows
            // that the notice was given there.
            using var player = new Player(disk = disk.Restart());
            var isTold = false;
            // Watches through 20 steps of 0.5 and remembers a notice even if it has vanished by
            // the end.
            for (var i = 0; i < 20; i++, player.Step(0.5)) isTold |= ToastManager.IsNoticeShown;
            Assert.Equal(isNew, isTold);
            player.Host.Host.Application.Quit();
        }
    }

    /// <summary>An explanation that comes later would speak of what is gone: it waits for the next time.</summary>
    [Fact]
    public void WhatIsSeenOnTheFarmIsExplainedOnceAndAtOnce()
    {
        using var shopper = Player.Rich();
        ToastManager.Instance.OtherSpeakers.Clear();
        var isOtherSpeaking = true;
        ToastManager.Instance.OtherSpeakers.Add(() => isOtherSpeaking);
        Assert.False(See());
        shopper.Step(6);
        isOtherSpeaking = false;
        shopper.Step(2);
        // Silence alone does not bring the refused explanation back. The refusal did not use it up
        // either, since the next call succeeds.
        Assert.False(ToastManager.IsNoticeShown);
        Assert.True(See());
        shopper.Step(8);
        Assert.False(See());

        bool See()
        {
            NewMoneyTeller.Instance.Explain("pays_double_first");
            shopper.Step(0.5);
            return ToastManager.IsNoticeShown;
        }
    }

    [Fact]
    public void WhatStaysInSightIsExplainedOnceOthersAreSilent()
    {
        using var player = Player.Rich();
        var isOtherSpeaking = true;
        ToastManager.Instance.OtherSpeakers.Add(() => isOtherSpeaking);
        // Created inactive, so that the explanation is set before the component comes to life.
        var luck = new SceneObject("luck", Player.Level.Object) { Active = false };
        luck.Add<ExplainsItself>().With("explanation", "goal_luck_first");
        luck.Active = true;
        player.Step(10);
        Assert.False(ToastManager.IsNoticeShown);
        isOtherSpeaking = false;
        // The object asked once, by being switched on, and is still explained after the silence
        // begins, unlike a single Explain call.
        player.Step(2);
        Assert.True(ToastManager.IsNoticeShown);
    }
}
