/*
 * Plays through the window in which a head piece is earned by percentages, from the first step to
 * wearing, skipping or exchanging it. `Show` asks which piece is next and opens the popup, and
 * that opening already adds a step to the progress in the save data of `Hats`. Tests therefore put
 * progress, counters and window settings in place before they call it. At 100 percent the piece
 * can be taken, and the count then begins again at 0. Tests about quitting share one `MemoryDisk`
 * between two games, the second started from `disk.Restart()`.
 */
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Skins;

/// <summary>Pieces that are earned step by step.</summary>
[Collection(RunningGame.Name)]
public sealed class ProgressSkinTests
{
    private static HeadSkinHandler Hats => HeadSkinHandler.Instance;

    [Fact]
    public void ThreeStepsBringTheFirstPieceAndThenTheNextOneBegins()
    {
        var disk = new MemoryDisk();
        ISkinReward first;
        using (var shopper = Player.Rich(disk))
        {
            first = Show();
            // Nobody presses on while the bar is still filling.
            var more = Player.Popup<ProgressSkinPopup>().Object.Find("more")!.Get<CanvasGroup>()!;
            shopper.Step(0.5);
            Assert.False(more.Interactable);
            shopper.Step(1);
            Assert.True(more.Interactable);
            shopper.Step(2);
            shopper.Press(Player.Popup<ProgressSkinPopup>().Object.Find("close")!);
            // Opening the window again brings the second step for the same piece. The tuple is
            // evaluated from left to right, so ownership is read after that step: 34 + 34 = 68,
            // which is not yet enough.
            Assert.Equal((first, false), (Show(), Hats.HasResource(first)));
            shopper.Step(2);
            // The third step is bought with this ticket instead of by another opening: 68 + 34 =
            // 102, so the piece is whole.
            Player.GiveTickets(1);
            shopper.Step(1);
            shopper.Press(Player.Popup<ProgressSkinPopup>().Object.GetBelow<MultiStateUiController>()[0].CurrentState!.Object);
            shopper.Step(2);
            var take = Player.Popup<ProgressSkinPopup>().Object.Find("take")!;
            Assert.Equal("Put it on", take.Find("label")!.Get<TextUniversal>()!.Text);
            shopper.Press(take);
            // What goes beyond 100 is dropped and not carried over to the next piece.
            Assert.Equal((first, 0), (Hats.UsedSkinEntity!.Reward, Hats.ProgressSaveData.CurrentProgress.Value));
            shopper.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        Assert.Equal(first.Id, Hats.UsedSkinEntity!.Id);
        Assert.True(SkinUtils.TryGetOneProgressSkin(Hats, out var second));
        Assert.NotEqual(first.Id, second.Id);
    }

    [Theory]
    [InlineData(0, 34)]
    [InlineData(2, 34)]
    [InlineData(3, 25)]
    [InlineData(7, 20)]
    [InlineData(90, 20)]
    public void TheFirstPiecesComeSooner(int shownBefore, int step)
    {
        using var game = new StartedGame();
        // The size of the step follows from this counter, so it has to be set before the window
        // opens.
        StatisticsManager.Instance.SaveData.OpenedGettingSkinsScreenCount = shownBefore;
        Show();
        // Read without any `Step` in between: the progress is booked on opening, not when the bar
        // has finished filling.
        Assert.Equal(step, Hats.ProgressSaveData.CurrentProgress.Value);
        Assert.Equal($"+{step}%", Player.Popup<ProgressSkinPopup>().Object.Find("more")!.Find("advert")!.Find("label")!.Get<TextUniversal>()!.Text);
    }

    /// <summary>What came from elsewhere meanwhile makes way for another piece, which takes over the steps.</summary>
    [Fact]
    public void NobodyEarnsWhatTheyHave()
    {
        using var game = new StartedGame();
        Player.WinAllBefore("valley1thaw");
        var earned = Hats.Exts.GetExt<OneProgressSkinHandlerExt>()!;
        earned.AddProgress(60);
        HashSet<string> seen = [];
        // Each round collects the piece on offer, so the next call has to name another one. A
        // repeated piece fails at `seen.Add` instead of looping forever, and null ends the loop
        // when nothing is left to earn.
        while (earned.GetProgressSkin() is { } reward)
        {
            Assert.True(seen.Add(reward.Id));
            reward.LockedData.Collect(ResourceChangeInfo.EmptyCollect);
        }
        Assert.Equal((7, 60), (seen.Count, earned.CurrentValue));
    }

    [Fact]
    public void WhoeverQuitsBeforeAWholePieceFindsItTheNextTime()
    {
        var disk = new MemoryDisk();
        ISkinReward first;
        using (var game = new StartedGame(disk: disk))
        {
            // Together with the 34 that the opening adds this makes 114, so the piece is whole
            // although nobody ever presses "take".
            Hats.Exts.GetExt<OneProgressSkinHandlerExt>()!.AddProgress(80);
            first = Show();
            game.Host.Step(20);
            game.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        Assert.Equal((true, 0), (Hats.HasResource(first), Hats.ProgressSaveData.CurrentProgress.Value));
    }

    /// <summary>A festival can let others be earned; the steps count on.</summary>
    [Fact]
    public void OtherPiecesCanBeEarnedForAWhile()
    {
        using var game = new StartedGame();
        Player.WinAllBefore("valley1thaw");
        var earned = Hats.Exts.GetExt<OneProgressSkinHandlerExt>()!;
        var usual = earned.GetProgressSkin();
        // With the first list empty, the piece has to come from the second one.
        earned.SetupSkinsLists([], [Content.Load<RewardSO>("Clothes/Pieces/Beret")!], "party");
        Assert.Equal(("beret", "party"), (earned.GetProgressSkin()!.Id, earned.CurrentListKey));
        earned.ResetSkinsLists();
        // Either hat is accepted here, so the piece need not be the same one as `usual`.
        Assert.Contains(earned.GetProgressSkin()!.Id, (string[])["witch_hat", "feather_hat"]);
        Assert.NotNull(usual);
    }

    /// <summary>Where a window offers it, a piece that nobody wants makes way for the next one.</summary>
    [Fact]
    public void WhoeverLetsAPieceGoBeginsTheNextOne()
    {
        using var game = new StartedGame();
        Hats.Exts.GetExt<OneProgressSkinHandlerExt>()!.AddProgress(80);
        var first = Show();
        game.Host.Step(20);
        Player.Popup<ProgressSkinPopup>().Object.GetBelow<OneProgressSkinUiController>()[0].SkipReward();
        Player.Popup<ProgressSkinPopup>().ClosePopup();
        // The window does not empty itself before it has gone.
        Assert.Equal(1, Player.Popup<ProgressSkinPopup>().Object.Find("bar")!.Get<CanvasGroup>()!.Alpha);
        game.Host.Step(20);
        Assert.Equal((false, 0), (Hats.HasResource(first), Hats.ProgressSaveData.CurrentProgress.Value));
        // This comes last because `Show` adds a step of its own, after which the progress would no
        // longer be 0.
        Assert.NotEqual(first, Show());
    }

    /// <summary>A piece can also be exchanged when it is the last one of those that come first.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverWouldRatherHaveAnotherPieceGetsThatOneInItsPlace(bool hasWitchHat)
    {
        using var shopper = Player.Rich(new MemoryDisk());
        // Owning this hat beforehand leaves fewer of the pieces that come first, so the exchange
        // has to reach beyond them.
        if (hasWitchHat) Content.Load<RewardSO>("Clothes/Pieces/WitchHat")!.Collect(ResourceChangeInfo.EmptyCollect);
        Hats.Exts.GetExt<OneProgressSkinHandlerExt>()!.AddProgress(80);
        var first = Show();
        shopper.Step(3);
        var popup = Player.Popup<ProgressSkinPopup>().Object;
        var another = popup.Find("another")!;
        shopper.Press(another);
        // The exchange is offered once per window; after it the button is gone.
        Assert.False(another.Active);
        // The controller now holds the new piece, and the whole progress has passed to it: "take"
        // gives the second piece and leaves the first one unowned.
        var second = popup.Get<OneProgressSkinUiController>()!.Reward!;
        Assert.NotEqual(first, second);
        shopper.Press(popup.Find("take")!);
        Assert.Equal((false, true, 0), (Hats.HasResource(first), Hats.HasResource(second), Hats.ProgressSaveData.CurrentProgress.Value));
    }

    [Fact]
    public void NobodyIsAskedWhetherTheyWantAnotherPieceWhenThereIsNone()
    {
        using var game = new StartedGame();
        var last = Show();
        Assert.True(Player.Popup<ProgressSkinPopup>().Object.Find("another")!.Active);
        Player.Popup<ProgressSkinPopup>().ClosePopup();
        game.Host.Step(20);
        // Once the others are owned, only `last` can still be earned. Its own two openings add up
        // to 68, so it stays unowned and is offered again.
        foreach (var piece in Hats.NotPurchasedSkins.Where(piece => piece != (RewardSO)last)) piece.Collect(ResourceChangeInfo.EmptyCollect);
        Assert.Same(last, Show());
        Assert.False(Player.Popup<ProgressSkinPopup>().Object.Find("another")!.Active);
    }

    /// <summary>Seconds until the window is closed, and until the game goes on. Whoever has the piece need not wait.</summary>
    [Theory]
    [InlineData("take", 1, 2)]
    [InlineData("take take", 1, 2)]
    [InlineData("take close", 0, 1)]
    public void TheWindowMayStayAWhileWithTheNewPiece(string presses, double hidden, double over)
    {
        using var shopper = Player.Rich(new MemoryDisk());
        // Both delays are one second and must be set before the window opens. The first holds the
        // window open after "take", the second holds the callback back after it has closed.
        Content.Load<ProgressSkinPopup>("Popups/ProgressSkinPopup")!.With("hideDelay", 1f).With("invokeDelay", 1f);
        Hats.Exts.GetExt<OneProgressSkinHandlerExt>()!.AddProgress(80);
        var (calls, popup) = (0, Player.Popup<ProgressSkinPopup>());
        var first = Show(() => calls++);
        shopper.Step(3);
        // No `Step` stands between the clicks, so the second one arrives while the first is still
        // being dealt with.
        foreach (var button in presses.Split(' ')) shopper.Hand.Click(popup.Object.Find(button)!);
        Assert.True(Hats.HasResource(first));
        var (seen, waited) = (0, 0);
        // Forty steps of a tenth cover four seconds. For "take" the window is seen for about 10 of
        // them and the callback is awaited for about 20, which gives 1 and 2. Rounding forgives a
        // few tenths: 6 to 14 samples still count as one second.
        for (var tenth = 0; tenth < 40; tenth++)
        {
            if (popup.IsActive) seen++;
            if (calls == 0) waited++;
            shopper.Step(0.1);
        }
        // The last value guards against a second press making the game go on twice.
        Assert.Equal((hidden, over, 1), (Math.Round(seen / 10.0), Math.Round(waited / 10.0), calls));
    }

    /// <summary>Tickets pay for steps, as often as the window lets them.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    [InlineData(0, 4)]
    public void StepsAreForSaleUntilThePieceIsWhole(int limit, int bought)
    {
        using var shopper = Player.Rich(new MemoryDisk());
        Content.Load<SceneObject>("Popups/ProgressSkinPopup")!.Get<OneProgressSkinUiController>()!.With("addProgressCount", limit);
        // At this count a step is 20 percent. The opening gives the first 20, so four bought steps
        // reach 100, which is why a limit of 0, meaning none, ends at 4.
        StatisticsManager.Instance.SaveData.OpenedGettingSkinsScreenCount = 90;
        AdSkipHandler.Instance.SetResource(9, ResourceChangeInfo.EmptyCollect);
        Show();
        shopper.Step(3);
        var more = Player.Popup<ProgressSkinPopup>().Object.Find("more")!;
        // The button disappears when the limit is reached or the piece is whole; the bound of 9
        // matches the tickets at hand.
        for (var i = 0; i < 9 && more.Active; i++) shopper.Press(more.Get<MultiStateUiController>()!.CurrentState!.Object, 0.5);
        Assert.Equal(9 - bought, AdSkipHandler.Instance.Balance);
    }

    /// <summary>What the window shows while the bar fills, and after each of two steps, of which the second makes the piece whole.</summary>
    [Fact]
    public void EachStepHasItsLooks()
    {
        using var game = new StartedGame();
        var window = Content.Load<SceneObject>("Popups/ProgressSkinPopup")!;
        var steps = window.Get<OneProgressSkinUiController>()!;
        // The lamps hang in the loaded window before it is shown, so the popup brings them along.
        // Each one lights up when the hook it is tied to is run.
        var lamps = new SceneObject("lamps", window);
        steps.With("fillingSwitcher", Switch("filling")).With("stopFillingAnimation", Grow("stopped")).With("completeAnimation", Grow("whole"));
        // The piece on offer is worn on the head, so only "hat" may light up and "shirt" has to
        // stay dark.
        steps.With("infos", new List<ProgressSkinInfo> { new() { Type = "head", Switchable = Switch("hat") }, new() { Type = "body", Switchable = Switch("shirt") } });
        var dresser = lamps.Add<Dresser>();
        window.Get<TryOnView>()!.With("characterSkinControllers", new List<CharacterSkinControllerBase> { dresser });
        // 40 and the opening's 34 make 74, so the first filling stops short. The step added by
        // hand below leads to 108 and lights "whole" as well.
        Hats.Exts.GetExt<OneProgressSkinHandlerExt>()!.AddProgress(40);
        Show();
        game.Host.Step(7);
        Assert.Equal("filling hat", Look());
        game.Host.Step(20);
        Assert.Equal("hat stopped", Look());
        Player.Popup<ProgressSkinPopup>().Object.Get<OneProgressSkinUiController>()!.AddProgress();
        game.Host.Step(20);
        Assert.Equal("hat stopped whole", Look());
        Assert.NotNull(Player.Popup<ProgressSkinPopup>().Object.GetBelow<Dresser>()[0].Shown);
        Player.Popup<ProgressSkinPopup>().ClosePopup();
        // The clothes tried on are taken off as soon as closing begins, without a `Step`. Inactive
        // objects are included so that the dresser is found even if the window is already hidden.
        Assert.Null(ScreensManager.Instance.GetScreen<ProgressSkinPopup>()!.Object.GetBelow<Dresser>(includeInactive: true)[0].Shown);

        // The switch sits on an object of its own beside the lamp it turns on; the ending of its
        // name lets `Look` leave it out.
        SwitchableUiGoElement Switch(string name) =>
            new SceneObject(name + " switch", lamps).Add<SwitchableUiGoElement>().With("gameObjectsSwitcher", new ObjectsSwitcher { EnabledObjects = [new SceneObject(name, lamps)] });

        // These lamps show themselves by growing, so `Look` has to check their scale and not only
        // whether they are active.
        DynamicShowHideUiElementsSequence Grow(string name)
        {
            var lamp = new SceneObject(name, lamps);
            lamp.Add<DynamicUiElement>().With("animationsSettings", new List<UiTweenSettings> { new ScaleUiTweenSettings { Duration = 0.1f } });
            return new DynamicShowHideUiElementsSequence().With("showAnimation", lamp.Add<DynamicUiElementsSequence>());
        }

        // Names are sorted, so the expected texts are alphabetical and say nothing about which
        // lamp lit up first.
        static string Look() => string.Join(' ', Player.Popup<ProgressSkinPopup>().Object.Find("lamps")!.Children
            .Where(static lamp => lamp.Active && lamp.Transform.LocalScale.X > 0 && !lamp.Name.EndsWith("switch", StringComparison.Ordinal)).Select(static lamp => lamp.Name).Order());
    }

    /// <summary>
    /// Fails if no piece is left to earn. The reward returned is the one chosen before opening,
    /// even if the window exchanges it later.
    /// </summary>
    private static ISkinReward Show(Action? callback = null)
    {
        Assert.True(SkinUtils.TryGetOneProgressSkin(Hats, out var reward));
        ScreensManager.Instance.ShowPopup<ProgressSkinPopup>(new ProgressSkinPopupShowInfo { Reward = reward, FinishCallback = callback });
        return reward;
    }

    /// <summary>
    /// Remembers only the last skin it was given. A null skin and `Dispose` both clear it, so the
    /// test accepts either way of undressing.
    /// </summary>
    private sealed class Dresser : CharacterSkinControllerBase
    {
        public SkinInfo? Shown { get; private set; }

        public override void SetSkin(SkinInfo? skinInfo, bool shouldDisableOther) => Shown = skinInfo;

        public override void Dispose() => Shown = null;
    }
}
