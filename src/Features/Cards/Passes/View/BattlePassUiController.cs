using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Shows a pass: a road with its steps, the gifts beside them, and how far the player has come.</summary>
public sealed class BattlePassUiController : Component, IFollower
{
    private const RefreshProgressType Shown = RefreshProgressType.Visual | RefreshProgressType.Ratio;

    /// <summary>The rows of gifts, for as many lines as the pass has.</summary>
    [Authored] private List<PassLineView> _lines = [];

    [Authored] private PassRoadView _road = null!;
    [Authored] private Image _ground = null!;

    /// <summary>
    /// The text of the pass's step, with {0} for the step that is reached and {1} for the number of all steps.
    /// </summary>
    [Authored(Text = true)] private string _currentLevelFormat = "{0} / {1}";

    [Authored] private TextUniversal? _currentLevelText;
    [Authored] private string _progressTextFormat = "{0} / {1}";
    [Authored] private TextUniversal? _progressText;

    /// <summary>Fills on the way to the next step of the pass.</summary>
    [Authored] private Image? _progressImage;

    [Authored] private Button _takeAllButton = null!;

    /// <summary>
    /// What is shown while a gift of the pass, perhaps out of sight, can be taken.
    /// </summary>
    [Authored] private SwitchableUiElementBase _takeAllSwitcher = null!;

    /// <summary>Another pass, which may lie open beside this one: whoever takes all gifts takes its gifts as well.</summary>
    [Authored] private BattlePassUiController? _beside;

    /// <summary>Raised when a gift of the pass can be taken, or no longer.</summary>
    private event Action? OnGiftsChange;

    public int LinesCount => _lines.Count;

    public BattlePass? CurrentPass { get; private set; }

    /// <summary>The first gift of the pass that can be taken now.</summary>
    public RewardView? ReadyGift => _lines.Select(static line => line.ReadyGift).FirstOrDefault(static gift => gift is not null);

    private bool HasGift => CurrentPass is { } pass && Gifts(pass).Any(static gift => gift.State.Value == LineElementState.ReadyCollect);

    /// <summary>Shows a pass in place of another one; with none the window closes.</summary>
    public void SetPass(BattlePass? pass, ICanvasVisual visualRoot)
    {
        if (CurrentPass is { } old)
        {
            this.StopFollowing();
            old.SwitchRefresh(Shown, false);
            foreach (var line in _lines) line.Dispose();
            _road.Dispose();
        }
        CurrentPass = pass;
        if (pass is null)
        {
            OnGiftsChange?.Invoke();
            return;
        }
        if (pass.Config.Ground is { } ground) _ground.Sprite = ground;
        for (var i = 0; i < _lines.Count && i < pass.Lines.Count; i++) _lines[i].Initialize(pass.Lines[i], visualRoot);
        _road.Initialize(pass.LevelsCount, StepToShow(pass));
        this.Follow(pass.SaveData.VisualProgress, Refresh);
        this.Hear(_takeAllButton, () => ChestsHandler.Instance.AllShow.ShowGifts(TakeAll));
        foreach (var gift in Gifts(pass)) this.Hear(gift.State, RefreshTakeAll);
        if (_beside is { } other)
        {
            other.OnGiftsChange += RefreshTakeAll;
            this.AtEnd(() => other.OnGiftsChange -= RefreshTakeAll);
        }
        RefreshTakeAll();
        pass.SwitchRefresh(Shown, true);
    }

    /// <summary>The pass's first step with a gift that waits; without one the step that comes next.</summary>
    private static int StepToShow(BattlePass pass)
    {
        var next = pass.Progression.LevelForValue(pass.SaveData.VisualProgress.Value) + 1;
        var gifts = pass.Lines.Where(static line => line.IsActive.Value).SelectMany(static line => line.Elements);
        return gifts.Where(static gift => gift.IsNotification).Select(static gift => gift.Index).Append(next).Min();
    }

    private static IEnumerable<PassLineElementReward> Gifts(BattlePass pass) =>
        pass.Lines.SelectMany(static line => line.Elements).SelectMany(static element => element.Rewards);

    private void TakeAll()
    {
        foreach (var line in _lines) line.TakeAll();
        _beside?.TakeAll();
    }

    private void RefreshTakeAll()
    {
        _takeAllSwitcher.SwitchActivity(HasGift || _beside is { HasGift: true });
        OnGiftsChange?.Invoke();
    }

    private void Refresh(float progress)
    {
        var steps = CurrentPass!.Progression;
        var level = steps.LevelForValue(progress);
        var (start, end) = steps.MinMaxForLevel(steps.IsMaxValue(progress) ? steps.MaxLevel - 1 : level);
        _road.Go(level, steps.IsMaxValue(progress) ? 0 : steps.RatioForValue(progress));
        _currentLevelText?.SetText(_currentLevelFormat, level + 1, CurrentPass.LevelsCount);
        _progressText?.SetText(
            _progressTextFormat, (int)MathF.Round(Math.Min(progress, end) - start), (int)MathF.Round(end - start));
        _progressImage?.Amount = (Math.Min(progress, end) - start) / (end - start);
    }
}
