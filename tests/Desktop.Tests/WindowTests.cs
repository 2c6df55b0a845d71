/*
 * Plays the game through a window as its player would: mouse, touch and window events go in, and
 * the tests look at pixels, open windows, sounds or the clock. Most tests build a PlayedWindow,
 * send it input, let time pass with Step and then compare, since much of what an event causes
 * shows only after a frame. A few do without it and try GameWindow, AppIcon and WindowPlace on a
 * folder of files. Clock, Screen, Application and ScreensManager are static, so a test reads them
 * while its own window lives.
 */
using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Ui;
using SDL;

namespace Farmstead.Desktop.Tests;

/// <summary>
/// xUnit runs classes of one collection one after another, which the static state of the game
/// needs.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class WindowTests
{
    [Theory]
    [InlineData(540, 960)]
    [InlineData(1280, 720)]
    [InlineData(400, 900)]
    public void AButtonAnswersTheMouseAndOpensItsWindow(int width, int height)
    {
        // The three shapes are upright, wide and narrow, so that the way from the button's place
        // on the canvas to a point in the window is tried for each.
        using var window = new PlayedWindow(width, height);
        var settings = Scenes.Find("settings")!.Rectangle!;
        // Only the inner half of the button is looked at, so that nothing behind it can pass for an answer.
        var corner = settings.PointToWorld(new Vector3(settings.Area.Min + settings.Size / 4, 0));
        // A button of 100 by 80 gives an area of 50 by 40 that begins 25 and 20 inside its corner.
        var area = new Area(new Vector2(corner.X, corner.Y), settings.Size / 2);
        var middle = Screen.ToWindow(area.Center);

        // The mouse first goes to a corner, so that the resting picture shows the button without a
        // pointer on it.
        window.MoveTo(new Vector2(5, 5));
        var resting = window.Look(area);
        window.MoveTo(middle);
        window.Press(middle, isDown: true);
        var pressed = window.Look(area);
        // The window opens on release: while the button is held down, nothing may be open yet.
        Assert.Equal(0, ScreensManager.Instance.ShowedPopupsCount);
        window.Press(middle, isDown: false);

        Assert.NotEqual(resting, pressed);
        Assert.Equal(1, ScreensManager.Instance.ShowedPopupsCount);
    }

    /// <summary>Some window managers pass a short click on twice, but a quick double click is two.</summary>
    [Theory]
    [InlineData(0.001, 1)]
    [InlineData(0.04, 2)]
    public void AShortClickCountsOnce(double pause, int clicks)
    {
        using var window = new PlayedWindow();
        var pressed = 0;
        var time = Clock.UnscaledTime;
        for (var i = 0; i < 2; i++)
            foreach (var isDown in new[] { true, false })
            {
                // The times told with the events decide, not the steps, which are equal in both
                // cases. With a pause of 0.001 the second press comes 1 ms after the release and
                // is dropped, so one step finds the button held. With 0.04 it counts, and two
                // steps do.
                PlayedWindow.Report(new Vector2(200, 400), isDown, time += isDown ? pause : 0.005);
                window.Game.Step(0.01);
                if (window.Game.Host.Input.IsHeld(PointerButton.Left)) pressed++;
            }
        Assert.Equal(clicks, pressed);
    }

    /// <summary>A press far beside the farm reaches neither the farm nor the money, but it closes an open window.</summary>
    [Fact]
    public void APressFarBesideTheFarmClosesTheOpenWindow()
    {
        using var window = new PlayedWindow(1280, 720);
        var settings = Scenes.Find("settings")!.Rectangle!;
        Press(Screen.ToWindow(settings.PointToWorld(new Vector3(settings.Area.Center, 0)).ToVector2()));
        Assert.Equal(1, ScreensManager.Instance.ShowedPopupsCount);
        // A second goes by between the two clicks, so that they are far from being taken for one.
        window.Game.Step(1);
        Press(new Vector2(40, 400));
        Assert.Equal(0, ScreensManager.Instance.ShowedPopupsCount);

        void Press(Vector2 point)
        {
            window.MoveTo(point);
            window.Press(point, isDown: true);
            window.Press(point, isDown: false);
        }
    }

    [Fact]
    public void MinimisingPausesAndClosingSavesBeforeTheEnd()
    {
        var heard = new List<string>();
        using (var window = new PlayedWindow())
        {
            // The listeners are added once the window stands, so that nothing from its start gets
            // into the list.
            Application.Paused += paused => heard.Add(paused ? "pause" : "resume");
            Application.Quitting += () => heard.Add("quit");
            window.Send(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
            window.Send(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
            var frame = Clock.Frame;
            window.Send(SDL_EventType.SDL_EVENT_WINDOW_EXPOSED);
            // A minimised game draws no frame even when the system asks for one; the restored one
            // draws at once.
            Assert.Equal(frame, Clock.Frame);
            window.Send(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
            Assert.Equal(frame + 1, Clock.Frame);
        }
        // Losing the focus leaves no entry. The last two come from disposing the window, which is
        // why the list is declared outside and compared after the block.
        Assert.Equal(["pause", "resume", "pause", "quit"], heard);
    }

    [Fact]
    public void AGameThatTravelsNoticesTheNewTimeZone()
    {
        // Windows does not take its time zone from there.
        if (OperatingSystem.IsWindows()) return;
        using var window = new PlayedWindow();
        var home = Environment.GetEnvironmentVariable("TZ");
        try
        {
            foreach (var (zone, hours) in new[] { ("Asia/Tokyo", 9), ("Asia/Kolkata", 5.5) })
            {
                Environment.SetEnvironmentVariable("TZ", zone);
                // Two steps of a minute give the clock time to look at the zone again.
                for (var i = 0; i < 2; i++) window.Game.Step(60);
                var noon = new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Unspecified);
                // The difference is the zone's offset: noon in Tokyo is 3:00 in universal time,
                // which gives 9, and noon in Kolkata is 6:30, which gives 5.5.
                Assert.Equal(hours, (noon - Clock.ToUniversal(noon)).TotalHours);
            }
        }
        finally
        {
            // If the variable was not set, home is null, and setting null removes it again. The
            // cache has to go too, or later tests would go on with the last zone.
            Environment.SetEnvironmentVariable("TZ", home);
            TimeZoneInfo.ClearCachedData();
        }
    }

    [Fact]
    public unsafe void TheGameGoesOnWhileItsWindowIsBeingResized()
    {
        using var window = new PlayedWindow();
        var frame = Clock.Frame;
        var pulled = new SDL_Event { window = new SDL_WindowEvent { type = SDL_EventType.SDL_EVENT_WINDOW_EXPOSED, data1 = 1 } };
        // SDL marks such an event with data1 = 1 while a window is being pulled. No Step follows,
        // so the new frame has to be drawn while the event is being pushed.
        SDL3.SDL_PushEvent(&pulled);
        Assert.Equal(frame + 1, Clock.Frame);
    }

    [Fact]
    public void AWindowDoesWithoutAnIconAndAPlaceOfItsOwn()
    {
        using var folder = new TestFolder();
        // The tag is not closed, so this is no valid picture, and reading the icon has to give
        // null instead of throwing.
        folder.Write("Art/Ui/Shop.svg", "<svg>");
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        // Somebody else's file: it can neither be read nor written.
        using (new FileStream(folder.PathOf("window"), FileMode.Create, FileAccess.Write, FileShare.None))
        using (new GameWindow(folder.Path)) Assert.Null(AppIcon.Read(folder.Path));
    }

    [Theory]
    [InlineData("10 -20 540 960 Maximized", true)]
    [InlineData("0 0 540 96", false)]
    [InlineData("0 0 0 960 Normal", false)]
    [InlineData("0 0 99999 99999 Normal", false)]
    public void AKeptPlaceCountsOnlyIfAWindowCanHaveIt(string kept, bool isSensible)
    {
        using var folder = new TestFolder();
        File.WriteAllText(folder.PathOf("window"), kept);
        // A negative corner is fine, as on a second screen. A line without a state, a width of 0
        // or a size beyond any screen gives null.
        Assert.Equal(isSensible ? new WindowPlace(10, -20, 540, 960, WindowState.Maximized) : null, WindowPlace.Read(folder.Path));
    }

    /// <summary>
    /// While the system helps with typing, it takes keys for itself, and shows its keyboard to whoever has none.
    /// </summary>
    [Fact]
    public void TheSystemHelpsWithTypingOnlyWhileSomebodyTypes()
    {
        using var window = new PlayedWindow();
        Assert.False(window.Game.Window.TakesText);
        var field = new SceneObject("field", Canvas.Create("canvas").Object).Add<InputField>();
        field.OnSelect();
        // The window follows the field during a frame, so a step is needed before looking.
        window.Game.Step(0.1);
        Assert.True(window.Game.Window.TakesText);
        field.OnDeselect();
        window.Game.Step(0.1);
        Assert.False(window.Game.Window.TakesText);
    }

    /// <summary>A trackpad reports its fingers besides the mouse that they move.</summary>
    [Fact]
    public unsafe void OnlyFingersOnTheScreenTouchTheGame()
    {
        using var window = new PlayedWindow();
        foreach (var (device, x) in new[] { (SDL3.SDL_MOUSE_TOUCHID, 0.1f), ((SDL_TouchID)7, 0.5f) })
        {
            var finger = new SDL_TouchFingerEvent { type = SDL_EventType.SDL_EVENT_FINGER_DOWN, touchID = device, fingerID = (SDL_FingerID)device, x = x, y = 0.25f };
            var touched = new SDL_Event { tfinger = finger };
            SDL3.SDL_PushEvent(&touched);
        }
        var touches = new List<Vector2>();
        // The touches are gathered inside the frame, just before it is drawn.
        window.Game.Host.Drawing.BeforeDrawing += () => touches.AddRange(Input.Touches.Select(touch => touch.Position));
        window.Game.Step(0.1);
        // SDL counts y from the top and the game from the bottom, so 0.25 becomes 0.75: on a
        // screen of 540 by 960 the touch is at (270, 720). A finger at x = 0.1 would show that the
        // mouse's device got through.
        Assert.Equal([Screen.Size * new Vector2(0.5f, 0.75f)], touches);
    }

    [Theory]
    [InlineData("dummy")]
    [InlineData("none at all")]
    public void ASoundEndsOnTimeWithAndWithoutADevice(string device)
    {
        using var window = new PlayedWindow(sound: device);
        var coin = AudioUtils.Play(Content.Load<AudioSystemUnit>("Sounds/Coin"))!;
        Assert.True(coin.IsPlaying);
        // Twenty steps of 0.1 are two seconds of game time, in which the coin has to end even if
        // no device plays it.
        for (var i = 0; i < 20; i++) window.Game.Step(0.1);
        Assert.True(coin.IsFree);
    }

    [Fact]
    public void AGraphicsInterfaceDrawsWhatMemoryDraws()
    {
        using var window = new PlayedWindow();
        var canvas = Canvas.Create("canvas").Object;
        foreach (var (name, angle, alpha) in new[] { ("Gem", 0, 1f), ("Key", 30, 1f), ("Coin", 200, 0.4f) })
        {
            var picture = new SceneObject(name, canvas);
            picture.Rectangle!.SetSize(new Vector2(700, 700));
            picture.Transform.LocalAngles = new Vector3(0, 0, angle);
            var image = picture.Add<Image>();
            image.Sprite = window.Game.Host.Drawing.Pictures.Get("Art/Currencies/" + name);
            image.Color = new Color(1, 1, 1, alpha);
        }
        var person = new SceneObject("person", canvas);
        person.Transform.LocalScale = new Vector3(4, 4, 1);
        var figure = person.Add<Skeleton>();
        figure.Rig = Content.Load<Rig>("Rigs/Villager");
        figure.Color = Color.White.WithAlpha(0.5f);
        // The step fills the drawing list, which both renderers then draw.
        window.Game.Step(0.1);
        // A new graphics device has to get everything again.
        window.Send(SDL_EventType.SDL_EVENT_RENDER_DEVICE_LOST);

        using var memory = new SkiaRenderer();
        var expected = memory.Render(window.Game.Host.Drawing.List, 540, 960).GetPixelSpan();
        var drawn = window.Look(new Area(Vector2.Zero, Screen.Size));
        var difference = 0.0;
        for (var i = 0; i < drawn.Length; i++) difference += Math.Abs(drawn[i] - expected[i]);
        // The mean difference counts, not the single pixel: 1000 values may differ by 500 in all.
        // Edges may thus be smoothed a little differently, while a missing picture would go far
        // beyond that.
        Assert.InRange(difference / drawn.Length, 0, 0.5);
    }
}
