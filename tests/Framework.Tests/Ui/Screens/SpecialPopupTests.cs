/*
 * Checks popups with rules of their own: transitions that cover the screen, a controller that
 * keeps a single popup open, and toasts that queue up. The transition and toast tests step frame
 * by frame, since they are about when something appears and for how long. The controller test
 * mostly checks right after each call, so CurrentPopup has to be correct without waiting for a
 * frame. Screens gives access to the same manager that the controller and the toasts work with.
 */
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

[Collection(RunningGame.Name)]
public sealed class SpecialPopupTests : IDisposable
{
    private readonly ScreensWorld _world = new();
    private readonly List<string> _trace = [];

    private ScreensManager Screens => _world.Screens;

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(typeof(TransitionPopup), true, 2)]
    [InlineData(typeof(TransitionPopup), false, 0)]
    [InlineData(typeof(TransitionPopupBlack), true, 0)]
    public void ATransitionSaysOnceThatItCoversTheScreen(Type type, bool withAnimation, int frames)
    {
        var covers = 0;
        var info = new CommonTransitionPopupShowInfo { ShouldShowWithAnimation = withAnimation, ShowCallback = () => covers++ };
        var transition = Screens.ShowPopup<DynamicTransitionPopup>(type, info)!;
        for (var i = 0; i < frames; i++)
        {
            // With 2 frames the check runs before the first and the second step, so the cover may
            // be reported only in the third. With 0 the first step is enough.
            Assert.Equal((0, false), (covers, transition.IsShowed));
            _world.Game.Step();
        }
        _world.Game.Step();
        Assert.Equal((1, true, true), (covers, transition.IsShowed, Screens.IsUiBlocked));

        transition.ClosePopup();
        // While the transition is still fading the block has to hold, and once it is gone the
        // block has to be gone too. Either state is fine here, but not a mix.
        Assert.Equal(transition.IsActive, Screens.IsUiBlocked);
        _world.Game.Step(3);
        Assert.Equal((1, false, 0), (covers, Screens.IsUiBlocked, Screens.ShowedPopupsCount));
    }

    [Fact]
    public void AFeatureKeepsOnePopupOpen()
    {
        var controller = new CommonPopupController();
        controller.ShowPopup<FirstPopup>();
        controller.ShowPopup<SecondPopup>();
        Assert.Equal((false, true), (Screens.GetScreen<FirstPopup>()!.IsActive, controller.CurrentPopup is SecondPopup));
        // The popup is closed directly and not through the controller, which must notice it and
        // forget the popup.
        controller.CurrentPopup!.ClosePopup();
        Assert.Null(controller.CurrentPopup);
        controller.CloseCurrent(() => _trace.Add("nothing to close"), true);

        // This popup closes itself while it is being shown, so the controller must not hold on to
        // it afterwards. The listener is used up by that, and the next ShowPopup leaves it open.
        Screens.GetScreen<FirstPopup>()!.OnShown += Screens.GetScreen<FirstPopup>()!.ClosePopup;
        controller.ShowPopup<FirstPopup>();
        Assert.Null(controller.CurrentPopup);

        controller.ShowPopup<FirstPopup>();
        // The callback waits for the end of the hide and still sees IsClosing as true; the flag
        // drops only after it. With nothing open, the call above ran its callback at once.
        controller.CloseCurrent(() => _trace.Add($"closed {controller.IsClosing}"), true);
        Assert.True(controller.IsClosing);
        Assert.Equal(["nothing to close"], _trace);
        _world.Game.Step(2);
        Assert.False(controller.IsClosing);
        Assert.Equal(["nothing to close", "closed True"], _trace);
    }

    [Fact]
    public void ToastsComeOneAfterTheOther()
    {
        var (corn, milk) = (new TextualToastInfo { Text = "corn", ExtendedTextInfo = new() { FontSize = 90 } }, new TextualToastInfo { Text = "milk" });
        // The repeated corn and milk are dropped while the same toast is still waiting or shown,
        // so only two texts appear.
        foreach (var toast in new[] { corn, milk, corn, milk }) ToastManager.Instance.ShowToast(toast);
        Screens.BlockUi(ScreensManager.DefaultKey);
        var popup = Screens.GetScreen<ToastPopup>()!;
        // The limit of 50 frames turns a toast that never leaves into a failed check instead of an
        // endless loop.
        for (var i = 0; popup.IsActive && i < 50; i++)
        {
            var seen = string.Join(' ', popup.Object.GetBelow<Text>().Select(t => $"{t.Value} {t.Size}"));
            // Only changes are noted, so a frame without text between the two toasts would show up
            // as an extra entry. The size 34 for milk proves that the 90 of corn does not stay
            // behind.
            if (_trace.Count == 0 || _trace[^1] != seen) _trace.Add(seen);
            _world.Game.Step();
        }
        Assert.Equal(["corn 90", "milk 34"], _trace);
        // The toast's own end must not release the block that was set under the default key.
        Assert.Equal((false, true), (popup.IsActive, Screens.IsUiBlocked));
    }

    /// <summary>The note would lie over the celebration. What the player has read by then does not come again.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(8, 0)]
    public void ANoteThatCanWaitIsShownWhileNoWindowIsOpen(int framesBefore, int notesAfter)
    {
        ToastManager.Instance.ShowToast(new TextualToastInfo { Text = "corn", WaitsForCalm = true });
        var popup = Screens.GetScreen<ToastPopup>()!;
        // With 0 frames the note counts as unread and comes back once after the popup closes;
        // after 8 frames it counts as read and stays away.
        _world.Game.Step(framesBefore);
        Assert.Single(popup.Object.GetBelow<ToastUiElement>());
        Screens.ShowPopup<FirstPopup>();
        _world.Game.Step(30);
        Assert.Empty(popup.Object.GetBelow<ToastUiElement>());
        Screens.HidePopup<FirstPopup>();
        _world.Game.Step();
        Assert.Equal(notesAfter, popup.Object.GetBelow<ToastUiElement>().Count());
        _world.Game.Step(30);
        Assert.False(popup.IsActive);
    }
}
