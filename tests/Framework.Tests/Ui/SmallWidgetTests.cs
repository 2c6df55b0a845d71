/*
 * Tries out small widgets one by one, each built in the test that needs it on the shared `_area`.
 * The class is itself the platform handed to `TestHost`, so links that a widget opens land in
 * `_trace` and no browser starts. The same list takes the calls of `Secret` and the log lines
 * caught by `Ear`, which lets a test compare a whole order of events at once. Widgets that depend
 * on time advance only through `_game.Step`.
 */
using Farmstead.Core;
using Farmstead.Ui;
using Serilog;
using Serilog.Core;
using Serilog.Events;
using Log = Farmstead.Engine.Log;

namespace Farmstead.Framework.Tests.Ui;

/// <summary>Widgets that stand ready for screens to come.</summary>
[Collection(RunningGame.Name)]
public sealed class SmallWidgetTests : IDisposable, IPlatform
{
    private readonly TestHost _game;
    private readonly List<string> _trace = [];
    private readonly Hand _hand;
    private readonly SceneObject _area;

    public SmallWidgetTests()
    {
        // Field initializers run before this body, so `_trace` exists by the time the host
        // receives this object as its platform.
        _game = new TestHost(platform: this);
        _hand = new Hand(_game);
        _area = Hand.MakeArea("area", Hand.MakeCanvas(), new Vector2(220, 100));
    }

    string IPlatform.DeviceId => "none";

    string IPlatform.Locale => "en";

    int IPlatform.MemoryMegabytes => 8192;

    public void Dispose() => _game.Dispose();

    /// <summary>A button does its work also when somebody who wanted to hear of the press fails.</summary>
    [Fact]
    public void AButtonOpensItsPageAndAListSaysWhatWasChosen()
    {
        var button = _area.Add<Button>();
        var page = _area.Add<OpenUrlButton>().With("url", new UrlConfig().With("link", new MultiPlatformStringInfo("https://farm.example/", "")));
        // The failing listener runs before the page is opened. Its exception must end up as one
        // logged error and must not keep the link from opening.
        page.OnPreClickEvent += static () => throw new InvalidOperationException("dropped the eggs");
        page.Show();
        button.Click();
        Assert.Equal(["https://farm.example/"], _trace);
        Assert.Single(_game.TakeErrors());
        var list = Hand.MakeArea("list", _area, new Vector2(10)).Add<Dropdown>();
        var choice = list.Object.Add<DropdownUniversal>().With("plainDropdown", list);
        choice.AddOptions(["milk", "eggs"]);
        list.Value = 1;
        Assert.Equal("eggs", choice.ValueText);
    }

    [Fact]
    public void AGestureTakesQuickPressesAndItsScreen()
    {
        var button = _area.Add<Button>();
        var gesture = _area.Add<OpenTestView>().With("clickButton", button).With("targetClickCount", 2)
            .With("exts", new List<OpenTestViewExt> { new Secret(_trace) });
        gesture.Create();
        gesture.Show();
        button.Click();
        // The pause is too long for the two clicks around it to belong together, so the second
        // starts a new count. The third follows at once and completes the pair that the gesture
        // asks for.
        _game.Step(8);
        button.Click();
        Assert.Equal(["create", "show"], _trace);
        button.Click();
        gesture.Hide();
        Assert.Equal(["create", "show", "secret", "hide"], _trace);
    }

    /// <summary>The dot is also there when the player has seen it the last time.</summary>
    [Fact]
    public void ADotIsThereEachTimeThatItsScreenIsShown()
    {
        var dot = new SceneObject("dot", _area);
        // `ObjectsSwitcher` turns the dot on and off with the indicator's state, so the test reads
        // that state from `dot.Active`.
        var indicator = _area.Add<IndicatorComponent>().With("indicatorSwitcher", new ObjectsSwitcher { EnabledObjects = [dot] });
        var (screen, again) = (_area.Add<IndicatorComponentScreenElement>(), _area.Add<AutoPlayIndicatorComponent>());
        for (var i = 0; i < 2; i++)
        {
            screen.Show();
            Assert.False(dot.Active);
            again.Show();
            Assert.True(dot.Active);
            // This marks the dot as seen. The second round proves that `again` brings it back all
            // the same.
            indicator.IsNotification.Value = false;
            screen.Hide();
        }
    }

    [Fact]
    public void SomethingSlidesAgainAndAgain()
    {
        var target = Hand.MakeArea("target", _area, new Vector2(10));
        var slide = _area.Add<PingPongUiElement>().With("target", target.Rectangle).With("rootRect", _area.Rectangle).With("sizeOffset", 20f);
        slide.StartMoving();
        _game.Step(5);
        Assert.Equal(0.5f, slide.Progress, 0.01f);
        _game.Step(7);
        // Twelve frames amount to 1.2 rounds. The slide starts over from the beginning and so
        // stands at 0.2; had it turned round at the end, it would be at 0.8.
        Assert.Equal(0.2f, slide.Progress, 0.01f);
        slide.StopMoving();
        _game.Step(3);
        Assert.Equal(0.2f, slide.Progress, 0.01f);
    }

    [Fact]
    public void AnAnimationPlaysThereAndBackWhileItsScreenIsShown()
    {
        _area.Add<DynamicUiElement>().With("animationsSettings", new List<UiTweenSettings> { new ScaleUiTweenSettings { Duration = 0.3f } });
        var sequence = new DynamicShowHideUiElementsSequence().With("showAnimation", _area.Add<DynamicUiElementsSequence>());
        // Both flags are needed: one plays the animation backwards after its end, the other keeps
        // it from stopping after that.
        var info = new DynamicAutoplayInfo().With("sequence", sequence).With("isLoop", true).With("isPingPong", true);
        var player = _area.Add<DynamicAutoPlayScreen>().With("autoplayInfo", info);
        player.Create();
        player.Show();
        var turns = 0;
        for (var (i, last, isGrowing) = (0, 0f, true); i < 30; i++)
        {
            _game.Step();
            var scale = _area.Transform.LocalScale.X;
            // A turn is a change between growing and shrinking. Frames in which the scale stands
            // still are passed over, as they would otherwise look like shrinking.
            if (scale != last && scale > last != isGrowing) (turns, isGrowing) = (turns + 1, !isGrowing);
            last = scale;
        }
        Assert.InRange(turns, 6, 10);
        player.Hide();
        // Hiding stops the animation where it is, so the scale is compared with its value at that
        // moment and not with 0 or 1.
        var left = _area.Transform.LocalScale;
        _game.Step(5);
        Assert.Equal(left, _area.Transform.LocalScale);
    }

    [Fact]
    public void ButtonsFoldOutOfOneAndGrowOneByOne()
    {
        var root = new SceneObject("buttons", _area);
        var buttons = new[] { "music", "effects" }.Select(name => Hand.MakeArea(name, root, new Vector2(50)).Add<SwitchableUiImage>()).ToList();
        var ground = Hand.MakeArea("ground", _area, new Vector2(50)).Get<Image>()!;
        // The first button needs 0.2 s to grow and the second waits 0.3 s, so there is a moment
        // when one is full and the other has not begun.
        var panel = _area.Add<AnimatedSettingsComponent>().With("buttonsRoot", root).With("animatedShowButtons", buttons)
            .With("backgroundMask", ground).With("background", ground).With("scalingDuration", 0.2f).With("delayBetweenShowButtons", 0.3f);
        panel.Create();
        Assert.Equal("False 0 0", Look(0));
        panel.IsOpen = true;
        Assert.Equal("True 1 0", Look(3));
        Assert.Equal("True 1 1", Look(4));
        panel.IsOpen = false;
        // Closing has to shrink the buttons and also switch their root off, which the first word
        // shows.
        Assert.Equal("False 0 0", Look(4));
        panel.Hide();
        Assert.Equal("False 0 0", Look(0));

        // Steps so many frames, then puts the root's state and the buttons' scales into one line,
        // such as "True 1 0" for an open panel with only its first button grown. With 0 it looks
        // without letting time pass.
        string Look(int frames)
        {
            _game.Step(frames);
            return $"{root.Active} {string.Join(' ', buttons.Select(static button => button.Transform.LocalScale.X))}";
        }
    }

    [Fact]
    public void ProgressIsWrittenAndColoured()
    {
        _area.Add<Text>();
        var written = new SceneObject("words", _area);
        written.Add<Text>();
        var words = written.Add<TextUniversal>();
        ProgressUiElementBase[] parts =
        [
            written.Add<TextProgressUiElement>().With("progressText", words),
            _area.Add<ColorProgressUiElement>().With("graphics", _area.Get<Image>()).With("gradient", new Gradient(Color.Black, Color.White)),
        ];
        // The group passes one value on to its parts: the text writes 0.5 as a percentage, while
        // the colour takes the middle between black and white, so its red is 0.5.
        _area.Add<GroupProgressUiElement>().With("progress", parts.ToList()).ApplyProgress(0.5f);
        Assert.Equal(("50%", 0.5f), (words.Text, _area.Get<Image>()!.Color.R));
    }

    [Fact]
    public void ABarRunsOutWithItsTime()
    {
        var words = new SceneObject("words", _area);
        words.Add<Text>();
        var left = new ChangeableValue<TimeSpan> { Value = TimeSpan.FromMinutes(2) };
        _area.Add<FillTimerUiComponent>().With("fillImage", _area.Get<Image>()!).With("timerText", words.Add<TextUniversal>())
            .With("timerInfo", new TimeVisualizeInfo().With("isCommonFormat", true)).Initialize(TimeSpan.FromMinutes(2), left);
        // Changing the value is enough to redraw, without a frame in between: 30 of 120 seconds
        // fill a quarter of the bar.
        left.Value = TimeSpan.FromSeconds(30);
        Assert.Equal((0.25f, "0:30"), (_area.Get<Image>()!.Amount, words.Get<TextUniversal>()!.Text));
    }

    /// <summary>
    /// The screen is 1080 × 1920 and the border 60. From (−40, 5000) x is raised to 60 and y
    /// lowered to 1920 − 60 = 1860; without clamping the position passes through unchanged, however
    /// far outside it is.
    /// </summary>
    [Theory]
    [InlineData(ClampType.None, -40, 5000)]
    [InlineData(ClampType.Screen, 60, 1860)]
    public void AMarkStaysWhereItMayBe(ClampType type, float x, float y)
    {
        var clamping = new ClampingViewExt().With("clampType", type);
        clamping.Create(new SceneObject("mark").Add<TransformWocView>().With("borderSize", 60f));
        Assert.Equal(new Vector2(x, y), clamping.RefreshPosition(default, new Vector2(-40, 5000)));
    }

    /// <summary>The log helps whoever looks for a press that got lost.</summary>
    [Fact]
    public void ThePointersWayIsLogged()
    {
        _area.Add<UiListenerLogger>();
        var middle = Hand.MiddleOf(_area);
        using var log = new LoggerConfiguration().WriteTo.Sink(new Ear(_trace)).CreateLogger();
        // The engine's log is static and outlives this test, so it is pointed at the ear only for
        // the pointer's way and at nothing afterwards.
        Log.WriteTo(log);
        _hand.MoveTo(middle);
        _hand.MoveTo(middle + Vector2.One);
        _game.Step();
        // The pointer already rests on this spot, so the click adds no second "Move" to the trace.
        _hand.Click(middle + Vector2.One);
        Log.WriteTo(Logger.None);
        Assert.Equal("Enter Move Down Up Click", string.Join(' ', _trace.Select(static line => line.Replace("====OnPointer", ""))));
    }

    void IPlatform.CopyToClipboard(string text) { }

    /// <summary>
    /// `AbsoluteUri` gives the normalized form, in which a bare host ends with a slash; expected
    /// links have to be written the same way.
    /// </summary>
    void IPlatform.OpenLink(Uri link) => _trace.Add(link.AbsoluteUri);

    private sealed class Ear(List<string> trace) : ILogEventSink
    {
        public void Emit(LogEvent logEvent) => trace.Add(logEvent.RenderMessage());
    }

    private sealed class Secret(List<string> trace) : OpenTestViewExt
    {
        public override void ProcessDebug() => trace.Add("secret");

        protected override void CreateImpl() => trace.Add("create");

        protected override void InitializeImpl() => trace.Add("show");

        protected override void DisposeImpl() => trace.Add("hide");
    }
}
