/*
 * Plays a player's hand on a home screen with popups over it, and checks which button a click
 * reaches. The constructor makes the ground button count its clicks and open FirstPopup, so the
 * tests need only two spots: Middle, which hits a popup's close button or the bare ground, and
 * Beside, which hits the ground but no close button. Results are read from _groundClicks and from
 * Shown. The frames stepped between clicks are part of each case, since popups refuse clicks for a
 * while after they open or while they close.
 */
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

/// <summary>
/// A player's clicks on a screen that is a button all over, and opens the first window; each window has a close button in the
/// middle.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class ScreenClickTests : IDisposable
{
    private static readonly Vector2 Middle = new(540, 960);
    private static readonly Vector2 Beside = new(100, 300);

    private readonly ScreensWorld _world = new();
    private int _groundClicks;

    public ScreenClickTests()
    {
        var home = Screens.ShowScreen<HomeScreen>()!;
        home.Object.Find("ground")!.Get<Button>()!.Clicked += () =>
        {
            _groundClicks++;
            Screens.ShowPopup<FirstPopup>();
        };
        _world.Game.Step();
    }

    private ScreensManager Screens => _world.Screens;

    /// <summary>
    /// The property has the same name as its type, which C# allows: Hand.Click uses this instance,
    /// while Hand.MakeArea is a static call on the type.
    /// </summary>
    private Hand Hand => _world.Hand;

    /// <summary>
    /// Names the open visuals from the top down, so "FirstPopup HomeScreen" means the popup lies
    /// over the screen.
    /// </summary>
    private string Shown => string.Join(' ', Screens.AllVisualsIEnumeratorFromTop().Select(v => v.Name));

    public void Dispose() => _world.Dispose();

    [Fact]
    public void WindowsOpenStackAndClose()
    {
        Hand.Click(Middle);
        _world.Game.Step(2);
        Assert.Equal("FirstPopup HomeScreen", Shown);
        Screens.ShowPopup<SecondPopup>();
        // This popup was opened by code and not by a click, so it needs more frames before it
        // takes a press than the first one did.
        _world.Game.Step(6);
        // A click next to the close button is swallowed by the popup: it closes nothing, and the
        // ground count is still 1 at the end.
        Hand.Click(Beside);
        _world.Game.Step(5);
        Hand.Click(Middle);
        _world.Game.Step(2);
        Assert.Equal("FirstPopup HomeScreen", Shown);
        Hand.Click(Middle);
        _world.Game.Step(2);
        Assert.Equal(("HomeScreen", 1), (Shown, _groundClicks));
        Hand.Click(Beside);
        Assert.Equal(2, _groundClicks);
    }

    /// <summary>The press was meant for what lay there before, and does not reach that either.</summary>
    [Fact]
    public void AWindowThatNobodyAskedForTakesNoPressAtFirst()
    {
        Screens.ShowPopup<FirstPopup>();
        _world.Game.Step(2);
        Hand.Click(Middle);
        Assert.Equal((0, "FirstPopup HomeScreen"), (_groundClicks, Shown));
        _world.Game.Step(4);
        Hand.Click(Middle);
        Assert.Equal("HomeScreen", Shown);
    }

    /// <summary>The pressed button shrinks, and brings a small one on it, or the one below it, under the hand.</summary>
    [Theory]
    [InlineData(55, "panel")]
    [InlineData(49, "small")]
    public void APressedButtonIsClickedEvenIfAnotherOneComesUnderTheHand(float distance, string expected)
    {
        var clicked = new List<string>();
        var small = Make("small", Make("panel", Screens.GetExistedScreen(nameof(HomeScreen))!.Object, 800), 100);
        // The panel reaches from -400 to 400 and the small button from -390 to -290. A hand 55
        // from the small one's middle is at -285, on the panel; if the panel shrinks by 2 percent,
        // that edge moves to -284.2 and lies under the hand. At 49 the hand is one unit inside the
        // small button, whose own shrinking uncovers the panel.
        small.Rectangle!.AnchoredPosition = new Vector2(-340, 0);
        _world.Game.Step();
        var beside = Hand.MiddleOf(small) + new Vector2(distance, 0);
        Hand.Press(beside);
        _world.Game.Step(2);
        Hand.Release(beside);
        Assert.Equal([expected], clicked);

        SceneObject Make(string name, SceneObject parent, float size)
        {
            var made = Hand.MakeArea(name, parent, new Vector2(size));
            made.Add<Button>().Clicked += () => clicked.Add(name);
            return made;
        }
    }

    [Theory]
    [InlineData(0.01, 0)]
    [InlineData(0.04, 0)]
    [InlineData(0.01, 0.26)]
    public void ASecondClickDoesNotGoThroughAClosingWindow(double frame, double pause)
    {
        Screens.ShowPopup<FirstPopup>();
        _world.Game.Step(6);
        for (var i = 0; i < 2; i++)
        {
            // The first round closes the popup and the second falls into its closing. Short and
            // long frames, and a pause of 0.26 seconds, must all keep the second click from the
            // ground.
            Hand.Press(Middle, frame);
            Hand.Release(Middle, frame);
            _world.Game.Step(1, pause);
        }
        Assert.Equal(0, _groundClicks);
        _world.Game.Step(3);
        Hand.Click(Middle);
        Assert.Equal((1, "FirstPopup HomeScreen"), (_groundClicks, Shown));
    }

    /// <summary>A gift waits for a moment, so that a double press does not take it unseen.</summary>
    [Fact]
    public void WhoeverOpensAGiftMayCloseItAtOnce()
    {
        // This handler runs after the one from the constructor, so one click on the ground opens
        // FirstPopup and then GiftPopup on top of it.
        Screens.GetCurrentScreen<HomeScreen>()!.Object.Find("ground")!.Get<Button>()!.Clicked += () => Screens.ShowPopup<GiftPopup>();
        Hand.Click(Middle);
        _world.Game.Step(2);
        // A second click on the same spot looks like a double press and is refused, while the back
        // key right after it closes the gift.
        Hand.Click(Middle);
        Assert.StartsWith("GiftPopup", Shown);
        _world.Game.Host.Input.Press(Key.Back, down: true);
        _world.Game.Step();
        Assert.Equal("FirstPopup HomeScreen", Shown);
        Screens.CloseAllPopups();
        _world.Game.Step(5);

        // Opened from Beside, the gift can be closed in the Middle without a wait, because the
        // hand had to move there on purpose.
        Hand.Click(Beside);
        Assert.StartsWith("GiftPopup", Shown);
        Hand.Click(Middle);
        Assert.Equal("FirstPopup HomeScreen", Shown);
    }

    [Fact]
    public void APressThatAWindowCoversIsNoClick()
    {
        var input = _world.Game.Host.Input;
        // Two fingers go down on the ground before the popup exists. Lifting them must neither
        // click the ground nor, for the one in the middle, the close button that has come under
        // it.
        input.Touch(1, Beside, down: true);
        input.Touch(2, Middle, down: true);
        _world.Game.Step();
        Screens.ShowPopup<FirstPopup>();
        _world.Game.Step();
        input.Touch(1, Beside, down: false);
        input.Touch(2, Middle, down: false);
        _world.Game.Step(3);
        Assert.Equal((0, "FirstPopup HomeScreen"), (_groundClicks, Shown));
    }

    [Fact]
    public void ABlockKeepsThePlayersHandsOffEverything()
    {
        Screens.ShowPopup<FirstPopup>();
        _world.Game.Step(3);
        Screens.BlockUi("ad");
        // Clicks made during the block are lost, not kept for later: after UnBlockUi the popup is
        // still open until a new click.
        Hand.Click(Middle);
        Hand.Click(Beside);
        Screens.UnBlockUi("ad");
        Assert.Equal((0, "FirstPopup HomeScreen"), (_groundClicks, Shown));
        Hand.Click(Middle);
        Assert.Equal("HomeScreen", Shown);
    }

    [Fact]
    public void AWindowFitsAScreenThatChangesItsSize()
    {
        var refreshes = 0;
        Screens.OnScreenRefresh += () => refreshes++;
        var popup = Screens.ShowPopup<FirstPopup>()!;
        Screens.ShowPopup<SecondPopup>();
        // SecondPopup is hidden again before the size changes, so the last check shows that a
        // popup which missed the change still opens in the new size.
        Screens.HidePopup<SecondPopup>();
        // The width stays 1080 units, so the scale is 1080 / 500 = 2.16 and the height becomes
        // 1050 * 2.16 = 2268, with the middle at 1134. One change may raise only one refresh,
        // however many frames follow.
        _world.Game.Host.Screen.Fit(new Vector2(500, 1050));
        _world.Game.Step(6);
        Assert.Equal((new Vector2(1080, 2268), 1), (popup.Rect.Size, refreshes));
        Hand.Click(new Vector2(540, 1134 + 90));
        Assert.Equal("HomeScreen", Shown);
        Assert.Equal(popup.Rect.Size, Screens.ShowPopup<SecondPopup>()!.Rect.Size);
    }
}
