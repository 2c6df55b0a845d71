/*
 * Checks what the back key does, from closing the top popup to ending the game. Each test sets up
 * screens in its own ScreensWorld, sends the key through Press and reads the manager's state or
 * HasAskedToQuit. Popups, full screen, a listening button and a screen's extension each use up the
 * press; with none of them it brings up a warning toast, and a second press in time ends the game.
 * The time between presses decides the result, so the tests step the frames themselves.
 */
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

[Collection(RunningGame.Name)]
public sealed class BackKeyTests : IDisposable
{
    private readonly ScreensWorld _world = new();

    private ScreensManager Screens => _world.Screens;

    private bool HasAskedToQuit => _world.Game.Host.Application.QuitWasAsked;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void EscapeClosesWhatLiesOnTop()
    {
        Screens.ShowScreen<HomeScreen>();
        var first = Screens.ShowPopup<FirstPopup>()!;
        Screens.ShowPopup<SecondPopup>();
        // Nobody has seen the window yet.
        Press();
        Assert.Equal(2, Screens.ShowedPopupsCount);
        // After half a second the popups take the key; the press right after they opened changed
        // nothing. The next press fails for another reason, the block.
        _world.Game.Step(5, 0.1);
        Screens.BlockUi("ad");
        Press();
        Assert.True(Screens.IsPopupShowed<SecondPopup>());
        Screens.UnBlockUi("ad");

        var hasHeard = false;
        // The listener sits on the lower popup, so it stays silent while the next press closes
        // SecondPopup and fires on the one after.
        first.OnClosedViaButton += () => hasHeard = true;
        Press();
        Assert.Equal((1, false), (Screens.ShowedPopupsCount, hasHeard));
        Press();
        Assert.Equal((0, true, false), (Screens.ShowedPopupsCount, hasHeard, HasAskedToQuit));
        // Many presses in a row were only meant for the windows, but the player is told what the next one does.
        for (var press = 0; press < 4; press++)
        {
            // The presses come 0.64 seconds apart, 0.6 here and 0.04 inside Press, which is too
            // quick for one of them to confirm the warning.
            _world.Game.Step(10, 0.06);
            Press();
        }
        Assert.Equal((true, false), (Screens.IsPopupShowed<ToastPopup>(), HasAskedToQuit));
    }

    [Fact]
    public void EscapeLeadsOutOfTheFullScreenBeforeTheGameEnds()
    {
        var application = _world.Game.Host.Application;
        Screens.ShowScreen<HomeScreen>();
        // The request to leave is granted at once here, so the first press ends full screen. The
        // second finds nothing left to leave and still must not quit.
        application.AskForFullScreen = application.SetFullScreen;
        application.SetFullScreen(true);
        for (var press = 0; press < 2; press++)
        {
            Press();
            Assert.False(application.IsFullScreen);
        }
        Assert.False(HasAskedToQuit);

        // Where the system keeps the game in full screen, the presses after the first lead to its end.
        application.AskForFullScreen = static _ => { };
        application.SetFullScreen(true);
        for (var press = 0; press < 3; press++)
        {
            // Checked before each press, so the quit can come only from the third one. The second
            // before it gives the warning time to be read.
            Assert.False(HasAskedToQuit);
            _world.Game.Step(10, 0.1);
            Press();
        }
        Assert.True(HasAskedToQuit);
    }

    /// <summary>One button hears the key while it is there, the other while its screen is shown.</summary>
    [Fact]
    public void TheBackKeyPressesAButtonThatAsksForIt()
    {
        var home = Screens.ShowScreen<HomeScreen>()!.Object;
        var pressed = new List<string>();
        // Both buttons are on the home screen from the start, but only the first may answer until
        // Show is called on the second.
        var (there, shown) = (Listen<AutoNativeBackUiComponent>("there"), Listen<AutoNativeBackUiScreenComponent>("shown"));
        Press();
        shown.Show();
        there.Object.Active = false;
        Press();
        shown.Hide();
        Assert.Equal(["there", "shown"], pressed);
        Assert.False(HasAskedToQuit);

        T Listen<T>(string name) where T : BackKeyButton, new()
        {
            var button = Hand.MakeArea(name, home, new Vector2(10));
            button.Add<Button>().Clicked += () => pressed.Add(name);
            return button.Add<T>();
        }
    }

    [Fact]
    public void TheBackKeyLeadsFromAScreenToAnotherStateOfTheGame()
    {
        new SceneObject("states").Add<GameStateManager>().CreateInitializeEntity();
        Screens.ShowScreen<HomeScreen>()!.CanvasExts.AddExt(new ChangeGameState_CanvasVisualExt().With("state", GameState.Menu));
        Press();
        Assert.Equal((GameState.Menu, false), (GameStateManager.Instance.GameState, HasAskedToQuit));
    }

    [Theory]
    [InlineData(0.5, false, false)]
    [InlineData(1.2, false, true)]
    [InlineData(1.2, true, false)]
    [InlineData(2.5, false, false)]
    public void WithNothingToCloseAPressEndsTheGameWhileTheWarningCanBeRead(double pause, bool playsOn, bool ends)
    {
        Screens.ShowScreen<HomeScreen>();
        // The warning does not wait for other news.
        ToastManager.Instance.ShowToast(new TextualToastInfo { Text = "corn", DelayToHide = 9 });
        Press();
        Assert.Equal("Press back again to exit", Screens.GetScreen<ToastPopup>()!.Object.GetBelow<Text>()[0].Value);
        // Playing on withdraws the warning: after the same 1.2 seconds the next press quits
        // without this click and does not quit with it.
        if (playsOn) _world.Game.Host.Input.Press(PointerButton.Left, true);
        // Ten frames share the pause. With 0.5 seconds the second press comes too soon, with 2.5
        // too late, and only 1.2 lets it count.
        _world.Game.Step(10, pause / 10);
        Press();
        Assert.Equal(ends, HasAskedToQuit);
    }

    /// <summary>Holds the key a little too long, so that the system repeats it.</summary>
    private void Press()
    {
        // Three frames with the key down have to act as one press, or a single call could close
        // two popups. The release afterwards lets the next call start a new press.
        for (var i = 0; i < 3; i++)
        {
            _world.Game.Host.Input.Press(Key.Back, true);
            _world.Game.Step(1, 0.01);
        }
        _world.Game.Host.Input.Press(Key.Back, false);
        _world.Game.Step(1, 0.01);
    }
}
