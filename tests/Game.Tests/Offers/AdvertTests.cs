/*
 * Checks what the game does around its own adverts, which are letters shown in a popup: who gets
 * an answer, how long the next one is away, what happens to boosts, saves and other windows
 * meanwhile, and when adverts stay away. A test asks through ShowVideo or ShowInterstitial, steps
 * the game until the letter has opened or ended, and then reads the answers, the popups or the
 * clock. Waiting is played by moving the debug clock, and a later run by starting again on the
 * restarted disk. Apart from the test of a bare save record, a game has to run before the static
 * helpers are used.
 */
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Settings;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Offers;

/// <summary>What adverts answer to whoever has asked for one.</summary>
[Collection(RunningGame.Name)]
public sealed class AdvertTests
{
    private static AdvertisementManager Adverts => AdvertisementManager.Instance;

    private static SmallBoosterController SmallBoost => ProfitService.Instance.IncomeBoosterController.SmallBooster;

    /// <summary>
    /// An empty text means that no toast is shown, so the rows with "" expect silence.
    /// </summary>
    private static string Notice => ScreensManager.Instance.IsPopupShowed<ToastPopup>()
        ? Player.Popup<ToastPopup>().Object.GetBelow<TextUniversal>().First().Text : "";

    [Theory]
    [InlineData(PostcardSupply.Ready, false, true, "")]
    [InlineData(PostcardSupply.Ready, true, false, "")]
    [InlineData(PostcardSupply.Failed, false, false, "")]
    [InlineData(PostcardSupply.NoneReady, false, false, "The next letter is still on its way")]
    public void WhoAsksForOneIsToldOnceWhetherItWasWatched(PostcardSupply supply, bool isClosed, bool expected, string notice)
    {
        using var shopper = Player.Rich();
        ((PostcardAdvertisementSettings)Adverts.Settings).Supply = supply;
        // Answers are gathered as they come, so a request that was answered twice or not at all
        // shows up as a wrong count.
        List<bool> answers = [];
        Adverts.ShowVideo(answers.Add, "test");
        // The second request comes while the first is being dealt with, and is refused with false
        // whatever becomes of the first. As false sorts before true, the check below does not
        // depend on which answer came earlier.
        Adverts.ShowVideo(answers.Add, "test");
        shopper.Step(0.6);
        Assert.Equal(notice, Notice);
        // Closing the letter before it has run its time counts as not watched, although a letter
        // was there.
        if (isClosed) shopper.Press(Player.Popup<AdvertPopup>().Object.Find("close")!);
        shopper.Step(7);
        Assert.Equal([false, expected], answers.Order());
        // The condition asks for at least a minute since the last advert. A watched one was just
        // now, so it fails; after a refused or broken-off one it still holds.
        Assert.Equal(!expected, CommonConditionsUtils.IsConditionsSuccess([new LastVidoeAdShowCondition().With("minTime", new TimeInfo(0, 0, 1, 0))]));
    }

    [Fact]
    public void WhatALetterHasPaidOutlastsASuddenEnd()
    {
        var disk = new MemoryDisk();
        // This block ends without Quit, so the 1000 has to be on the disk already when the advert
        // has paid it.
        using (var shopper = new Player(disk))
        {
            shopper.Step(5);
            Adverts.ShowVideo(static _ => Player.Purse.AddResource(1000, ResourceChangeInfo.EmptyCollect), "test");
            shopper.Step(12);
        }
        using var next = new Player(disk.Restart());
        // A range leaves room for other income, while the lower bound fails if the 1000 was lost.
        Assert.InRange(Player.Purse.Balance, 1000, 2000);
    }

    /// <summary>With this rule a short visit asks which gifts are worth a letter, and no letter is lost by waiting.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(15, true)]
    [InlineData(0, false)]
    public void AfterThreeInARowTheNextLettersHaveToCome(int minutesSetBack, bool hasNetwork)
    {
        using var shopper = Player.Rich();
        List<bool> answers = [];
        // Three letters in a row are granted and the fourth is refused, which is the false in the
        // answers below.
        for (var i = 0; i < 4; i++) Watch();
        // Without a network the notice must still name the waiting time, as that is the reason
        // that counts here.
        NetworkManager.Instance.HasNetwork.Value = hasNetwork;
        Adverts.ShowVideo(null, "test");
        shopper.Step(0.5);
        // The wait is 20 minutes, of which a few seconds have gone by, so 19 minutes and some
        // seconds are left.
        Assert.StartsWith("The next letter comes in 19:", Notice);
        // In the second row the clock goes back 15 minutes and then on 20, only 5 beyond the
        // start. The letter has to be ready all the same, so time that was set back must not
        // lengthen the wait.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(-minutesSetBack));
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(20));
        Watch();
        Assert.Equal([true, true, true, false, true], answers);

        // The step is long enough for a letter to run to its end, so each answer is in before the
        // next request.
        void Watch()
        {
            Adverts.ShowVideo(answers.Add, "test");
            shopper.Step(7);
        }
    }

    [Fact]
    public void AButtonForALetterSaysWhenTheNextOneComes()
    {
        using var shopper = Player.At("meadow3");
        // These three use up the letters that may come in a row, so the button has to show the
        // wait.
        for (var i = 0; i < 3; i++)
        {
            Adverts.ShowVideo(null, "test");
            shopper.Step(7);
        }
        // A ticket would take the letter's place.
        AdSkipHandler.Instance.SetResource(0, ResourceChangeInfo.EmptyCollect);
        shopper.Press("GameScreen", "shop");
        shopper.Step(2);
        // Buttons that are not active are skipped, as their labels need not be up to date.
        var button = Player.Popup<ShopScreen>().Object.GetBelow<AdMultiButtonStateComponent>().First(static button => button.IsActive);
        var words = button.Object.Find("label")!.Get<TextUniversal>()!;
        Assert.StartsWith("19:", words.Text);
        // The shop stays open while the wait ends, so the label has to change by itself from the
        // countdown to "Free".
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(20));
        shopper.Step(2);
        Assert.Equal("Free", words.Text);
    }

    /// <summary>
    /// Its time is taken off the clock, which must not look as if somebody had set the clock back. While the window is minimised
    /// nobody reads.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(20)]
    public void ALetterCostsABoostNoTimeButAnAbsenceDoes(int minutesAway)
    {
        using var shopper = Player.Rich();
        SmallBoost.PurchaseSimple();
        shopper.Step(2);
        // This is measured after a short step, when the boost is already running, so that its
        // start does not blur the difference.
        var before = SmallBoost.TimeLeft.Value;
        Adverts.ShowVideo(null, "test");
        shopper.Step(1);
        var away = TimeSpan.FromMinutes(minutesAway);
        shopper.LeaveFor(away.ToString());
        shopper.Step(6);
        // What is left after taking off the absence is time lost otherwise. 1 + 6 = 7 are stepped,
        // but at most 3.5 seconds may be missing, so the letter's time is not charged, while the
        // 20 minutes away are charged in full.
        Assert.InRange((before - away - SmallBoost.TimeLeft.Value).TotalSeconds, 0, 3.5);
    }

    /// <summary>If the press closed more, whoever waits for the answer would be gone, and the gift with them.</summary>
    [Fact]
    public void APressWhileALetterFadesAwayClosesNothingElse()
    {
        using var shopper = Player.Rich();
        var screens = ScreensManager.Instance;
        screens.ShowPopup<CommonSettingsPopup>();
        shopper.Step(1);
        Adverts.ShowVideo(null, "test");
        // This stops at the very moment the letter no longer counts as shown but may still be
        // fading. A press on back now must not reach the settings below; after another step the
        // same press closes them.
        shopper.Host.StepUntil(() => !screens.IsPopupShowed<AdvertPopup>());
        shopper.PressBack();
        Assert.True(screens.IsPopupShowed<CommonSettingsPopup>());
        shopper.Step(1);
        shopper.PressBack();
        Assert.False(screens.IsPopupShowed<CommonSettingsPopup>());
    }

    [Fact]
    public void EachLetterIsAnotherOneAlsoAfterAStart()
    {
        var disk = new MemoryDisk();
        var titles = new List<string>();
        // All three runs go on from the same save, so what was read before has to be remembered
        // across starts to make the titles differ.
        for (var start = 0; start < 3; start++)
        {
            using (var shopper = Player.Rich(disk))
            {
                Adverts.ShowVideo(null, "test");
                shopper.Step(0.6);
                titles.Add(Player.Popup<AdvertPopup>().Object.Find("name")!.Get<TextUniversal>()!.Text);
                // Quit comes before the disk is restarted, so that the next run knows which letter
                // was shown.
                shopper.Host.Host.Application.Quit();
            }
            disk = disk.Restart();
        }
        Assert.Equal(3, titles.Distinct().Count());
    }

    [Fact]
    public void OnlyTheFirstLetterIsExplainedAlsoToWhoNeverAsksForOne()
    {
        using var shopper = Player.Rich();
        Player.WinAllBefore("shore2");
        foreach (var isFirst in new[] { true, false })
        {
            // The locker and the play time are set anew in each round, so that the second letter
            // comes on the same terms as the first and differs in the explanation alone.
            Adverts.AddAdLocker(0);
            StovanicSave.Instance.GetData<AdvertisementManagerSaveData>()!.PlayTimeSinceInter = 7200;
            Adverts.ShowInterstitial("test");
            shopper.Step(0.6);
            var letter = Player.Popup<AdvertPopup>();
            // Both letters must come. The explanation is there for the first one, although the
            // player never asked for it.
            Assert.Equal((true, isFirst), (letter.IsActive, letter.Object.Find("explanation")!.Active));
            shopper.Step(7);
        }
    }

    /// <summary>The window would promise gems for a letter that does not come.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void ABreakThatWaitsForACalmMomentComesOnlyIfALetterMayStillCome(bool readsMeanwhile)
    {
        using var shopper = Player.Rich();
        Player.WinAllBefore("shore2");
        Adverts.AddAdLocker(0);
        StovanicSave.Instance.GetData<AdvertisementManagerSaveData>()!.PlayTimeSinceInter = 7200;
        // An open window is what makes the moment not calm: the break added below has to wait
        // until it is closed.
        var window = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
        LocalGameManager.Instance.GameSequential.Add(new InterstitialBreakExec(new InterstitialBreakConfig()) { WaitsForCalm = true });
        shopper.Step(1);
        // A letter read now takes the place of the one the break would bring, so the break has to
        // give up rather than announce it.
        if (readsMeanwhile) Adverts.ShowVideo(null, "test");
        shopper.Step(8);
        // With the window gone the break may go on. Only a short step follows, so its popup is
        // caught while it still stands.
        window.ClosePopup();
        shopper.Step(0.8);
        Assert.Equal(!readsMeanwhile, ScreensManager.Instance.IsPopupShowed<InterstitialBreakPopup>());
    }

    [Fact]
    public void WithoutANetworkOneCanTryAgain()
    {
        using var shopper = Player.Rich();
        ((PostcardAdvertisementSettings)Adverts.Settings).Supply = PostcardSupply.NoneReady;
        NetworkManager.Instance.HasNetwork.Value = false;
        Adverts.ShowVideo(null, "test");
        shopper.Step(0.5);
        var popup = Player.Popup<ToastNotificationPopup>();
        // The first press comes with the network still away and must leave the popup open for
        // another try. The second comes with the network back and closes it.
        for (var i = 0; i < 2; i++)
        {
            NetworkManager.Instance.HasNetwork.Value = i > 0;
            Assert.True(popup.IsActive);
            shopper.Press(popup.Object.Find("again")!);
        }
        Assert.False(popup.IsActive);
    }

    [Fact]
    public void WhoHasSwitchedThemOffIsNotInterrupted()
    {
        using var shopper = Player.Rich();
        Adverts.AddAdLocker(0);
        // The banner is asked for twice, and the second call must leave it showing.
        Adverts.ShowBanner();
        shopper.Step(0.2);
        Adverts.ShowBanner();
        Assert.True(BannerShowInfo.Current.IsActive);
        var offer = new SceneObject("offer");
        new SceneObject("place").Add<NoAdsUiComponent>().With("rootObject", offer).Show();
        Assert.True(offer.Active);
        // The reward works at once: no step lies between collecting it and the checks that the
        // offer and the banner are gone.
        new NoAdsReward().CollectValue(1, MoneyGame.Change);
        Assert.False(offer.Active);
        List<bool> answers = [];
        // A caller still gets an answer when adverts are off: false, and without waiting.
        Adverts.ShowInterstitial("test", answers.Add);
        Assert.Equal((false, false), (BannerShowInfo.Current.IsActive, answers.Single()));
        // A letter that the player asks for is still to be had, so switching adverts off costs
        // nobody the gifts.
        Adverts.ShowVideo(answers.Add);
        shopper.Step(7);
        Assert.Equal([false, true], answers);
    }

    [Fact]
    public void AdvertsThatTheFirstVersionSwitchedOffStayOff()
    {
        // PostCreate has to carry the single flag of the older save over to the entry under
        // CommonKey, where the check looks for it.
        var save = new AdvertisementManagerSaveData { IsAdsDisabled = true };
        save.PostCreate();
        Assert.True(save.OtherIsAdsDisabled[AdvertisementManager.CommonKey]);
    }

    /// <summary>The statistics hear of it at the next start, and the boosts have lost no time.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 4)]
    public void AGameThatEndsDuringAnAdvertKeepsEverything(bool isClosed, int seconds)
    {
        var disk = new MemoryDisk();
        DateTime boostEnd;
        TimeSpan now;
        using (var shopper = Player.Rich(disk))
        {
            shopper.Buy("milk", 3);
            SmallBoost.PurchaseSimple();
            // The end is kept as a fixed moment and compared after the restart, so any time taken
            // from or given to the boost would show.
            boostEnd = SmallBoost.SaveData.FinishTime;
            Adverts.ShowVideo(null, "test");
            shopper.Step(3.5);
            // One row ends the run in the middle of the letter without a word, the other minimises
            // the window for a minute and then quits.
            if (isClosed)
            {
                shopper.LeaveFor("0:1:0");
                shopper.Host.Host.Application.Quit();
            }
            // Read last, this includes the minute away. The next game starts from it, so that its
            // clock goes on where this one stopped.
            now = TimeSpan.FromTicks(shopper.Host.Time.GetTimestamp());
        }
        using var next = new StartedGame(disk: disk.Restart(), later: now);
        next.Step(2);
        Assert.Equal(boostEnd, SmallBoost.SaveData.FinishTime);
        var clock = CommonDateManager.Instance;
        // The difference is the time taken off the clock. After a quit 3.5 steps into the letter
        // it rounds to 4 seconds; after the sudden end nothing was taken off, hence 0.
        Assert.Equal(seconds, Math.Round((clock.Now - clock.NowWithOffset).TotalSeconds));
        Assert.Equal(2, Player.Station("milk").CurrentLevel.Value);
    }
}
