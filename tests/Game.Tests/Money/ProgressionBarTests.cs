/*
 * Tests the progress bar that shows a level and how far it is filled, over an experience value
 * with fixed level starts. Changing the value starts an animation of two pictures, one running
 * ahead of the other, and the level text changes as the bar passes each border. Watch steps the
 * game until the animation ends and reports what was seen. Other tests cover a bar out of sight,
 * the text extensions, and a bar that gets its experience from the window it stands in.
 */
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Money;

/// <summary>A bar over experience whose levels begin at 0, 10, 20 and 40.</summary>
[Collection(RunningGame.Name)]
public sealed class ProgressionBarTests : IDisposable
{
    /// <summary>
    /// Field initializers run in the order they are written, so the host exists before the canvas
    /// is created.
    /// </summary>
    private readonly TestHost _game = new();
    private readonly SceneObject _canvas = Canvas.Create("canvas").Object;
    /// <summary>
    /// The value 5 lies halfway through the first level, from 0 to 10, which is the 0.5 the tests
    /// start from.
    /// </summary>
    private readonly CommonProgressionController _experience =
        new(new ResultValueListConfigImpl().With("values", new List<float> { 0, 10, 20, 40 })) { CurrentValue = 5 };

    private readonly Image _bar;
    private readonly Image _preview;
    private readonly TextUniversal _level;
    private readonly CommonProgressionUiControllerBase _view;

    public ProgressionBarTests()
    {
        (_bar, _preview) = (new SceneObject("bar", _canvas).Add<Image>(), new SceneObject("preview", _canvas).Add<Image>());
        _canvas.Add<Text>();
        _level = _canvas.Add<TextUniversal>();
        _view = _canvas.Add<CommonProgressionUiControllerBase>().With("changeFillDuration", 1f)
            .With("currentFillBar", _bar).With("fallingFillBar", _preview).With("currentLevelText", _level);
        _view.Initialize(_experience, null!);
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(30, "Level 1, Level 2, Level 3", 0.5f)]
    [InlineData(60, "Level 1, Level 2, Level 3, Level Max", 1)]
    [InlineData(8, "Level 1", 0.8f)]
    public void ItPassesEveryLevelOnItsWayThereAndBack(float value, string levels, float fill)
    {
        Assert.Equal(("Level 1", 0.5f), (_level.Text, _bar.Amount));
        // 30 lies in the third level, from 20 to 40, so the fill is (30 - 20) / 20 = 0.5. 60 is
        // past the last start and fills the bar under "Level Max".
        _experience.CurrentValue = value;
        Assert.Equal((levels, fill), Watch(_preview, _bar));
        _experience.CurrentValue = 5;
        // Going down, the pictures swap parts: the bar falls first and the preview follows,
        // through the same levels in reverse.
        Assert.Equal((string.Join(", ", levels.Split(", ").Reverse()), 0.5f), Watch(_bar, _preview));
    }

    [Fact]
    public void NobodyWaitsForABarThatIsNotSeen()
    {
        _canvas.Active = false;
        _experience.CurrentValue = 15;
        // The bar jumps to its end without animating. Since 15 fills half of its level just as 5
        // did, it is the level index, counted from 0, that shows the move.
        Assert.Equal((false, 0.5f, 1), (_view.IsAnimated, _bar.Amount, _view.CurrentVisualLevel.Value));
    }

    /// <summary>Levels begin at 0, 10, 20 and 40.</summary>
    [Theory]
    [InlineData(25, "5/20", "25/40", "5/20", "to level 4")]
    [InlineData(40, "0/0", "40/40", "20/20", "to level 5")]
    public void ItsTextsCountTheWholeWayOrTheLevelAlone(float value, string next, string whole, string level, string after)
    {
        var texts = Enumerable.Range(0, 4).Select(i => new SceneObject($"text {i}", _canvas)).Select(text =>
        {
            text.Add<Text>();
            // ToList below matters: a lazy query would create new objects at each reading, and the
            // texts compared would not be those given to the bar.
            return text.Add<TextUniversal>();
        }).ToList();
        var bar = new SceneObject("texts", _canvas).Add<CommonProgressionUiControllerBase>().With("exts", new List<CommonProgressionUiExt>
        {
            new ExpNextExpProgressionUiExt().With("rangeText", texts[0]),
            new ExpRangeCommonProgressionUiExt().With("rangeText", texts[1]),
            new ExpRangeCommonProgressionUiExt().With("rangeText", texts[2]).With("rangeType", ExpRangeCommonProgressionUiExt.RangeType.CurrentLevelRange),
            new NextLevelTextProgressionUiExt().With("nextLevelText", texts[3]).With("nextLevelTextFormat", "to level {0}"),
        });
        _experience.CurrentValue = value;
        bar.Initialize(_experience, null!);
        // 25 is 5 into a level 20 long, and 25 of 40 overall. At 40 nothing is left to gain, so
        // the next step reads 0/0, while the level's own range stays full at 20/20.
        Assert.Equal([next, whole, level, after], texts.Select(static text => text.Text));
    }

    /// <summary>The window shows it also when it was opened for something else before, or for nothing.</summary>
    [Fact]
    public void AWindowShowsTheExperienceForWhichItWasOpened()
    {
        var window = new SceneObject("window", _canvas);
        var fill = new SceneObject("fill", window).Add<Image>();
        var bar = window.Add<CommonProgressionUiScreenComponent>().With("currentFillBar", fill);
        var seen = new List<float>();
        // A window opened without a request keeps the fill it had, 0.5. The last request has its
        // own controller at 12, which is (12 - 10) / 10 = 0.2.
        foreach (var request in new CanvasVisualShowInfo?[] { new Request(_experience), null, new Request(new(_experience.Settings) { CurrentValue = 12 }) })
        {
            // The root is changed while the bar is hidden, because showing it is what takes up the
            // new request.
            bar.VisualRoot = new Window(request);
            bar.Show();
            seen.Add(MathF.Round(fill.Amount, 2));
            bar.Hide();
        }
        Assert.Equal([0.5f, 0.5f, 0.2f], seen);
    }

    /// <summary>The levels that a bar shows on the way, and where it ends. One of its two pictures is always ahead.</summary>
    private (string, float) Watch(Image ahead, Image behind)
    {
        var seen = new List<string> { _level.Text };
        // On the way up the preview leads and must not be lower than the bar; on the way down the
        // leader must not be higher.
        var isRising = ahead == _preview;
        while (_view.IsAnimated)
        {
            _game.Step(1, 0.02);
            // Only a change of text is added, so a level that lasts many steps appears once.
            if (seen[^1] != _level.Text) seen.Add(_level.Text);
            Assert.True(isRising ? ahead.Amount >= behind.Amount : ahead.Amount <= behind.Amount, $"{ahead.Amount} {behind.Amount}");
        }
        return (string.Join(", ", seen), MathF.Round(_bar.Amount, 4));
    }

    /// <summary>
    /// Carries a controller to the bar through the window's show data.
    /// </summary>
    private sealed class Request(CommonProgressionController controller) : CanvasVisualShowInfo, IProgressionScreenShowInfo
    {
        public CommonProgressionController ProgressionController => controller;
    }

    /// <summary>
    /// A bare window for the test: only ShowData has content, and it may be null.
    /// </summary>
    private sealed class Window(CanvasVisualShowInfo? request) : ICanvasVisual
    {
        public CanvasVisualAnalyticsData CanvasAnalyticsData => default;

        public Component CanvasBehaviour => null!;

        public CanvasVisualShowInfo? ShowData => request;
    }
}
