/*
 * Checks how controls of a screen come in and go, and how a screen's content shrinks for a banner.
 * Every test gets its own world with the home screen open, and puts its controls or its fitter
 * below that screen. The timing tests step a number of frames and then ask which controls count as
 * shown, so their expected values depend on how delays, durations and waiting add up. The banner
 * test works without steps, as the content follows the banner's events directly.
 */
using Farmstead.Offers;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Offers;

/// <summary>Controls that come in one after another, and the room that a screen leaves for adverts.</summary>
[Collection(RunningGame.Name)]
public sealed class ArrivalTests : IDisposable
{
    private readonly ScreensWorld _world = new();
    private readonly SceneObject _home;

    /// <summary>
    /// xUnit builds a new instance for each test, so the world and its home screen are fresh every
    /// time, and Dispose ends them after it.
    /// </summary>
    public ArrivalTests() => _home = _world.Screens.ShowScreen<HomeScreen>()!.Object;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ControlsComeInWhenThoseBeforeThemAreThere()
    {
        var absent = Make("absent", 0);
        // An inactive control never gets to be shown, so the last one must not wait for it
        // although it is in its list.
        absent.IsActive = false;
        var first = Make("first", 0.2f);
        var second = Make("second", 0.1f);
        var last = Make("last", 0.1f, absent, first, second);
        last.With("additionalShowDelay", 0.2f);
        // The list is the reverse of the order expected, so that the order can come only from
        // durations and waiting, not from the place in the list.
        ScreenControlElementBase[] all = [last, second, first, absent];
        var controls = _home.Add<ScreenControlElements>().With("elements", all.ToList());

        controls.Show();
        Assert.Equal("", Shown(0));
        // The numbers fit frames of 0.1: second needs one frame and first two. The last one's
        // delay of 0.2 runs while it waits for them, and its own 0.1 makes it the third.
        Assert.Equal("second", Shown(1));
        Assert.Equal("first second", Shown(1));
        Assert.Equal("first second last", Shown(1));

        // The last control has nobody to wait for, and takes its time.
        last.Hide();
        last.TryShow();
        // Nothing is left to wait for, but delay and duration still count: 0.2 + 0.1 is three
        // frames, so after two it is not there yet.
        Assert.Equal("first second", Shown(2));
        Assert.Equal("first second last", Shown(1));

        // A control that hides on its way in is gone for good.
        last.TryShow();
        // The hiding comes while the last control is still in its delay. Five frames are more than
        // it needed, so a show that was not called off would be seen.
        controls.Hide();
        Assert.Equal("", Shown(5));

        // The names come in a fixed order, whichever control arrived earlier. Zero frames look at
        // the state right after a call.
        string Shown(int frames)
        {
            _world.Game.Step(frames);
            return string.Join(' ', new[] { absent, first, second, last }.Where(element => element.IsShowed).Select(element => element.Name));
        }
    }

    /// <summary>An animated control goes by real time, and a change of mind counts from its own moment.</summary>
    [Fact]
    public void AnAnimatedControlComesAndGoesWithItsDelays()
    {
        var control = new SceneObject("control", _home).Add<AnimatedScreenControlElement>()
            .With("animator", _home.Add<Animator>()).With("showDelay", 0.25f).With("hideStartDelay", 0.15f).With("hideDuration", 0.25f);
        control.TryShow();
        // The delay of 0.25 is not over after two frames and is over after the third.
        Assert.Equal("off on", Look(2, 1));
        control.Hide();
        // The delay of 0.15 and the duration of 0.25 follow each other, so the control still
        // counts as shown after four frames and is gone after the fifth.
        Assert.Equal("on off", Look(4, 1));
        control.TryShow();
        control.Hide();
        // The hiding takes back the show that was asked for just before. Eight frames are well
        // beyond the delay of 0.25, so it would have appeared by then.
        Assert.Equal("off off", Look(4, 4));
        // Its screen comes back before it has gone, and it has to wait for another one.
        var first = Make("first", 0.8f);
        control.With("waitElements", new List<ScreenControlElementBase> { first });
        control.Hide();
        first.TryShow();
        control.TryShow();
        // The other control needs 0.8, about eight frames, and the delay of 0.25 comes after it,
        // about three more. Without the waiting this one would be back within the first six.
        Assert.Equal("off on", Look(6, 6));

        string Look(int first, int then) => $"{Shown(first)} {Shown(then)}";

        string Shown(int frames)
        {
            _world.Game.Step(frames);
            return control.IsShowed ? "on" : "off";
        }
    }

    [Theory]
    [InlineData(CommonBannerHeightLocation.Bottom, 0.0625f, 1)]
    [InlineData(CommonBannerHeightLocation.Top, 0, 0.9375f)]
    [InlineData(CommonBannerHeightLocation.Center, 0, 1)]
    public void AScreenLeavesRoomForABanner(CommonBannerHeightLocation place, float bottom, float top)
    {
        // The height makes the anchors easy to follow: a banner of 150 on 2400 is 0.0625 of the
        // screen. At the bottom the lower anchor rises to that, at the top the upper one falls to
        // 1 - 0.0625 = 0.9375, and in the centre no room is left free.
        _world.Game.Host.Screen.Fit(new Vector2(1080, 2400));
        IScreenComponent fitter = new SceneObject("content", _home).Add<AutoResizeRectUiController>();
        fitter.Create();
        fitter.Show();
        BannerShowInfo.Current.HeightLocation = place;
        BannerShowInfo.Current.Show(150);
        var rectangle = ((Component)fitter).Rectangle;
        Assert.Equal((new Vector2(0, bottom), new Vector2(1, top)), (rectangle.AnchorMin, rectangle.AnchorMax));
        BannerShowInfo.Current.Hide();
        // Hiding the banner has to give the whole area back, at once and without a step.
        Assert.Equal((Vector2.Zero, Vector2.One), (rectangle.AnchorMin, rectangle.AnchorMax));
    }

    /// <summary>
    /// The control is active and not yet shown. The awaited ones may be left out, which gives an
    /// empty list and no waiting.
    /// </summary>
    private TweenScaleScreenControlElement Make(string name, float duration, params ScreenControlElementBase[] awaited) =>
        new SceneObject(name, _home).Add<TweenScaleScreenControlElement>()
            .With("showDuration", duration).With("waitElements", awaited.ToList());
}
