using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>
/// A bar that shows how much experience something has, such as a piece of clothing, and runs from level to level.
/// </summary>
public class CommonProgressionUiControllerBase : Component
{
    private const float Accuracy = 0.001f;

    /// <summary>Seconds for a change, however many levels it passes.</summary>
    [Authored] private float _changeFillDuration;

    /// <summary>Seconds until the bar begins to fill.</summary>
    [Authored] private float _changeFillDelay;

    /// <summary>The text of the level that experience has brought: {0} is its number.</summary>
    [Authored(Text = true)] private string _defaultLevelTextFormat = "Level {0}";

    /// <summary>The text for the last level, while it is the current one.</summary>
    [Authored(Text = true)] private string _maxLevelTextFormat = "Level Max";

    /// <summary>The text for the last level, while it is the next one.</summary>
    [Authored(Text = true)] private string _maxNextLevelTextFormat = "Level Max";

    [Authored] private TextUniversal? _currentLevelText;
    [Authored] private TextUniversal? _nextLevelText;
    [Authored] private TextUniversal? _experienceText;

    /// <summary>
    /// The text of the experience: {0} is what there is, {1} what the next level takes; {2} and {3} the same, counted from the
    /// current level.
    /// </summary>
    [Authored(Text = true)] private string _experienceTextFormat = "{0}/{1}";

    [Authored] private Image? _currentFillBar;

    /// <summary>Lies below the first bar: it shows where the experience is going, or what has just been lost.</summary>
    [Authored] private Image? _fallingFillBar;

    /// <summary>On at the last level.</summary>
    [Authored] private SwitchableUiElementBase? _maxLevelSwitcher;

    /// <summary>Whether the bar has to be filled on the last level as well. Otherwise the last level is the end.</summary>
    [Authored] private bool _isFillableMaxLevel;

    [Authored] private List<CommonProgressionUiExt> _exts = [];

    private ExtController<CommonProgressionUiExt>? _extController;
    private CommonProgressionController? _controller;
    private Tween? _change;

    /// <summary>Where the bar is on its way: whole levels, and the share of the next.</summary>
    private float _position;

    public ChangeableValue<int> CurrentVisualLevel { get; } = new();

    /// <summary>The experience that the bar shows, which may still be on its way.</summary>
    public ChangeableValue<float> CurrentValue { get; } = new();

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public bool IsAnimated => _change is not null;

    internal CommonProgressionSetup Setup => _controller!.Settings;

    public void Initialize(CommonProgressionController controller, ICanvasVisual visualRoot)
    {
        VisualRoot = visualRoot;
        SetController(controller);
        _extController!.Initialize();
    }

    public void Dispose()
    {
        _extController?.Dispose();
        SetController(null);
    }

    /// <summary>Shows the experience of another thing from now on.</summary>
    public void SetController(CommonProgressionController? controller)
    {
        _extController ??= CreateExts();
        if (_controller is { } old)
        {
            Stop();
            old.OnProgressChanged -= OnProgressChanged;
            foreach (var ext in _extController.Exts) ext.RemoveOldController(old);
        }
        _controller = controller;
        if (controller is null) return;
        controller.OnProgressChanged += OnProgressChanged;
        RefreshValue(controller.CurrentValue, false);
        foreach (var ext in _extController.Exts) ext.SetNewController(controller);
    }

    public void RefreshValue(float value, bool isAnimated)
    {
        Stop();
        if (!isAnimated || _currentFillBar is null || !Object.ActiveInHierarchy
            || MathUtils.IsEquals(CurrentValue.Value, value, Accuracy))
        {
            Apply(value);
            return;
        }
        _position = PositionOf(CurrentValue.Value);
        var isRising = value > CurrentValue.Value;
        _change = Tween.To(() => _position, position => Pass(position, value, isRising), PositionOf(value), _changeFillDuration)
            .InRealTime().WithDelay(_changeFillDelay).OnComplete(() =>
            {
                _change = null;
                Apply(value);
            });
    }

    private ExtController<CommonProgressionUiExt> CreateExts()
    {
        var exts = ExtController.Of<CommonProgressionUiExt, CommonProgressionUiControllerBase>(this);
        exts.AddExts(_exts);
        exts.Create();
        return exts;
    }

    private void OnProgressChanged(float value) => RefreshValue(value, Enabled);

    private void Stop()
    {
        _change?.Kill();
        _change = null;
    }

    private float PositionOf(float value) =>
        Setup.LevelForValue(value) is var level && level < Setup.MaxLevel ? level + Setup.RatioForValue(value) : level;

    /// <summary>Shows how far the bar has come on the way to its new value.</summary>
    private void Pass(float position, float goal, bool isRising)
    {
        _position = position;
        var level = Math.Min((int)position, Setup.MaxLevel);
        var ratio = level < Setup.MaxLevel ? position - level : 1;
        var end = level == Setup.LevelForValue(goal) ? Setup.RatioForValue(goal) : isRising ? 1 : 0;
        if (_fallingFillBar is null) Fill(ratio, ratio);
        else if (isRising) Fill(ratio, end);
        else Fill(end, ratio);
        Write(level, Setup.MinMaxForLevel(level).ValueByRatio(ratio));
    }

    private void Apply(float value)
    {
        var ratio = Setup.RatioForValue(value);
        Fill(ratio, ratio);
        Write(Setup.LevelForValue(value), value);
    }

    private void Fill(float current, float falling)
    {
        _currentFillBar?.Amount = current;
        _fallingFillBar?.Amount = falling;
    }

    private void Write(int level, float value)
    {
        CurrentValue.Value = value;
        _maxLevelSwitcher?.SwitchActivity(IsMax(level));
        _currentLevelText?.SetText(IsMax(level) ? _maxLevelTextFormat : _defaultLevelTextFormat, level + 1);
        _nextLevelText?.SetText(IsMax(level + 1) ? _maxNextLevelTextFormat : _defaultLevelTextFormat, level + 2);
        var (start, end) = (Setup.ValueForLevel(level), Setup.ValueForLevel(level + 1));
        _experienceText?.SetText(_experienceTextFormat, value, end, value - start, end - start);
        CurrentVisualLevel.Value = level;
        foreach (var ext in _extController!.Exts) ext.RefreshForLevel(level, value);
    }

    private bool IsMax(int level) => _isFillableMaxLevel ? CurrentValue.Value >= Setup.MaxValue : level == Setup.MaxLevel;
}
