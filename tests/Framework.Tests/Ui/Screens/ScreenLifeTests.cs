/*
 * Checks the order of events while screens and popups open and close, including requests that
 * arrive before the last one is finished. Listeners and callbacks write words into _trace, which
 * is then compared as a whole, so a missing, doubled or misplaced event fails the test. Where a
 * comparison comes before the next Step, the event has to happen inside the call itself; where it
 * comes after, it may need frames. Widget is a small screen component that reports its creation
 * and showing to the same list.
 */
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

/// <summary>What happens when screens and popups come and go, also when that is asked for in the middle of it.</summary>
[Collection(RunningGame.Name)]
public sealed class ScreenLifeTests : IDisposable
{
    private readonly ScreensWorld _world = new();
    private readonly List<string> _trace = [];

    private ScreensManager Screens => _world.Screens;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void APopupTellsWhatHappensToIt()
    {
        // Reading the property is enough to have the manager in place before the popup sends its
        // events; the value itself is not needed.
        _ = AnalyticsManager.Instance;
        EventEar.Open((_, parameters) => _trace.Add($"{parameters["window_id"]} {parameters["action"]} {parameters["reason"]}"));
        var popup = Screens.GetScreen<FirstPopup>()!;
        popup.OnShownGlobal += () => _trace.Add("shown again");
        popup.OnStartHideGlobal += () => _trace.Add("hides again");
        popup.OnHideGlobal += () => _trace.Add("hidden again");
        for (var i = 0; i < 2; i++)
        {
            // These two listeners and the shown callback are added in each round, the global ones
            // above only once. Since the second round expects each word once as well, a popup has
            // to drop its plain listeners when it is hidden and keep the global ones.
            popup.OnStartHide += () => _trace.Add("hides");
            popup.OnHide += () => _trace.Add("hidden");
            Screens.ShowPopup(popup, new PopupShowInfo { VisualShownCallback = () => _trace.Add("shown"), OpenReason = "gift" });
            _world.Game.Step(3);
            Screens.HidePopup(popup);
            // The dash marks where HidePopup returned: the start of the hide and the close event
            // come before it, and the end of the hide needs the frames after it. The close event
            // repeats the reason given at the opening.
            _trace.Add("-");
            _world.Game.Step(2);
            string[] expected =
            [
                "first_popup open gift", "shown", "shown again", "hides", "hides again", "first_popup close gift", "-", "hidden", "hidden again",
            ];
            Assert.Equal(expected, _trace);
            _trace.Clear();
        }
    }

    [Fact]
    public void APopupThatIsAskedForWhileItDisappearsStays()
    {
        var popup = Screens.ShowPopup<FirstPopup>()!;
        _world.Game.Step(3);
        popup.OnHide += () => _trace.Add("hidden");
        Screens.HidePopup(popup);
        _world.Game.Step(1, 0.05);
        // The popup is still fading here. The new request first ends the running hide, so "hidden"
        // comes before "shown", and both happen inside this call.
        Screens.ShowPopup<FirstPopup>(new PopupShowInfo { VisualShownCallback = () => _trace.Add("shown") });
        Assert.Equal(["hidden", "shown"], _trace);
        // Five more frames give the interrupted hide time to strike late. It must not: the popup
        // stays active, with order 10 and depth 1.
        _world.Game.Step(5);
        Assert.Equal((true, true, 10, 1), (popup.IsActive, popup.ScreenCanvas.Enabled, popup.SortingOrder, Screens.NestingIndex.Value));
        Screens.HidePopup(popup);
        _world.Game.Step(5);
        Assert.Equal((false, false, 0, 0), (popup.IsActive, popup.ScreenCanvas.Enabled, popup.SortingOrder, Screens.NestingIndex.Value));
    }

    [Fact]
    public void TheLastScreenThatWasAskedForStays()
    {
        Screens.CurrentScreen.OnValueChangedEvent += screen => _trace.Add(screen?.Name ?? "none");
        // With this info the screen that is there fades out first, and the new one has to wait for
        // it.
        var gently = new ScreenShowInfo { HideExistedScreenInfo = ScreenBaseHideInfo.Default };
        Screens.ShowScreen<SlowScreen>();
        _world.Game.Step(3);
        Screens.ShowScreen<HomeScreen>(gently);
        Screens.ShowScreen<MarketScreen>(gently);
        // SlowScreen is still going, so neither of the two requests has changed the current screen
        // yet.
        Assert.Equal(["SlowScreen"], _trace);
        _world.Game.Step(3);
        // Both requests are carried out in turn, with "none" between two screens, and HomeScreen
        // gives way as soon as it has come.
        Assert.Equal(["SlowScreen", "none", "HomeScreen", "none", "MarketScreen"], _trace);
        Assert.Equal((false, true), (Screens.GetScreen<HomeScreen>()!.IsActive, Screens.GetScreen<MarketScreen>()!.IsActive));

        _trace.Clear();
        // Asking for the screen that is already there hides it and shows it again, within this one
        // call.
        Screens.ShowScreen<MarketScreen>(new ScreenShowInfo { VisualShownCallback = () => _trace.Add("shown") });
        Assert.Equal(["none", "MarketScreen", "shown"], _trace);
        Assert.Equal(0, Screens.GetScreen<MarketScreen>()!.NestingIndex);

        _trace.Clear();
        // HomeScreen is not shown, so the callback runs at once and the current screen does not
        // change; otherwise "none" would be in the trace.
        Screens.HideScreen(Screens.GetScreen<HomeScreen>(), () => _trace.Add("was not there"));
        Assert.Equal(["was not there"], _trace);
    }

    [Fact]
    public void ABrokenWindowStillOpensAndCloses()
    {
        var popup = Screens.GetScreen<FirstPopup>()!;
        // The throwing listener comes first on purpose. The second one must still run and the
        // error must be logged once, so listeners cannot simply be called as one chain.
        popup.OnShown += () => throw new InvalidOperationException("spilled the milk");
        popup.OnShown += () => _trace.Add("shown");
        Screens.ShowPopup(popup);
        Assert.Single(_world.Game.TakeErrors());
        Assert.Equal(["shown"], _trace);
        Screens.HidePopup(popup);
        _world.Game.Step(2);
        Assert.False(popup.IsActive);
    }

    /// <summary>One widget may ask another at its first showing, also when both come later than the window.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void AllWidgetsAreMadeBeforeOneIsShown(bool areLate)
    {
        var popup = Screens.GetScreen<FirstPopup>()!;
        if (areLate) Screens.ShowPopup(popup);
        var home = new SceneObject("home", popup.Object);
        // Trace has to be set before AddRoot or ShowPopup, since a widget writes to a list of its
        // own until then.
        for (var i = 0; i < 2; i++) new SceneObject("widget", home).Add<Widget>().Trace = _trace;
        // With areLate the popup is already open, so this call has to create and show the widgets
        // itself, and it still creates both before it shows one.
        popup.ComponentCaller!.AddRoot(home);
        if (!areLate) Screens.ShowPopup(popup);
        Assert.Equal(["made", "made", "shown", "shown"], _trace);
    }

    [Fact]
    public void BlocksEndWhenAllWhoAskedForThemAreDone()
    {
        var blocker = Screens.GetScreen<UiBlocker>()!;
        Screens.BlockUi("ad");
        // Two keys now hold the block. The blocker is a visual of its own that adds nothing to the
        // nesting depth.
        Screens.BlockUi(ScreensManager.DefaultKey);
        Assert.Equal((true, 0), (blocker.IsActive, Screens.NestingIndex.Value));
        Screens.ShowPopup<FirstPopup>();
        Assert.Equal(blocker, Screens.TopVisual());
        Screens.CloseAllPopupsForce();
        // The one popup still counted is the blocker. Closing by force has ended the default key's
        // block but not the one for "ad", so releasing "ad" alone is enough below.
        Assert.Equal((1, true), (Screens.ShowedPopupsCount, blocker.IsActive));
        Screens.UnBlockUi("ad");
        Assert.False(blocker.IsActive);

        Screens.ShowPopup<FirstPopup>();
        Screens.BlockUi(ScreensManager.DefaultKey);
        // Here the hide leaves the default key's block standing; CloseAllPopups then removes it
        // together with SecondPopup.
        Screens.HidePopup<FirstPopup>(new ScreenBaseHideInfo { ShouldUnBlockUiOnHide = false });
        Assert.True(Screens.IsUiBlocked);
        Screens.ShowPopup<SecondPopup>();
        Screens.CloseAllPopups();
        Assert.Equal((false, 0), (Screens.IsUiBlocked, Screens.ShowedPopupsCount));
    }

    private sealed class Widget : Component, IScreenComponent
    {
        public List<string> Trace { get; set; } = [];

        public ICanvasVisual VisualRoot { get; set; } = null!;

        public void Create() => Trace.Add("made");

        public void Show() => Trace.Add("shown");

        public void Hide() { }
    }
}
