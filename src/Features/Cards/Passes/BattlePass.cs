using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>
/// The parts of a pass's shown progress that a window can hold back, to let them catch up with the true progress before the
/// player's eyes.
/// </summary>
[Flags]
public enum RefreshProgressType
{
    None = 0,
    Visual = 1,
    Ratio = 2,
}

/// <summary>
/// A pass that the player is on. Its progress opens steps; the gifts at a step can be taken as soon as a window has shown how
/// the way leads up to it.
/// </summary>
public sealed class BattlePass : IFollower
{
    private const float Accuracy = 0.001f;

    private RefreshProgressType _canRefresh;
    private Tween? _visualTween;
    private Tween? _ratioTween;

    /// <param name="saveData">The saved state of the pass; whoever owns the pass moves it on by writing the current progress
    /// there.</param>
    /// <param name="exts">What the owner adds to this pass; it begins and ends with it.</param>
    public BattlePass(BattlePassConfig config, BattlePassSaveData saveData, params IReadOnlyList<BattlePassExt> exts)
    {
        (Config, SaveData) = (config, saveData);
        Progression = new CommonProgressionController(config.Progression);
        Exts = ExtController.Of<BattlePassExt, BattlePass>(this);
        Exts.AddExts(exts);
        Exts.Create();
        for (var i = 0; i < config.Lines.Count; i++)
        {
            var line = new PassLine(this, config.Lines[i], BattlePassSaveData.Entry(saveData.LinesData, i));
            Lines.Add(line);
            this.Hear(line.IsActive, () => CatchUp(line));
            this.Hear(line.IsNotification, RefreshNotification);
        }
        this.Follow(saveData.CurrentProgress, ApplyProgress);
        this.Hear(saveData.RatioProgress, ShowReached);
        Progression.OnCurrentLevelChanged += _ => RefreshRatio();
        Exts.Initialize();
        RefreshNotification();
    }

    public BattlePassConfig Config { get; }

    public BattlePassSaveData SaveData { get; }

    public CommonProgressionController Progression { get; }

    public ExtController<BattlePassExt> Exts { get; }

    public List<PassLine> Lines { get; } = [];

    /// <summary>Whether a gift waits on one of the pass's lines.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>The number of steps in the pass.</summary>
    public int LevelsCount => Progression.MaxLevel + 1;

    /// <summary>The rewards that the player has reached and not taken.</summary>
    public IEnumerable<CommonRewardEntity> UncollectedRewards => Lines
        .SelectMany(static line => line.Elements)
        .Where(static element => element.IsNotification)
        .SelectMany(static element => element.LeftRewards);

    /// <summary>The progress at the last step.</summary>
    public float MaxValue => Progression.MaxValue;

    /// <summary>
    /// The progress up to which a window has shown the pass's way. At a step it is exactly that step's, free of rounding
    /// errors.
    /// </summary>
    private float ReachedValue
    {
        get
        {
            var steps = SaveData.RatioProgress.Value * LevelsCount;
            var step = MathF.Round(steps);
            return MathUtils.IsEquals(steps, step, Accuracy)
                ? Progression.ValueForLevel((int)step) : Progression.ValueForAllRatio(SaveData.RatioProgress.Value, 1);
        }
    }

    /// <summary>Called when a window begins or ends to show the pass.</summary>
    public void SwitchRefresh(RefreshProgressType types, bool canRefresh)
    {
        _canRefresh = canRefresh ? _canRefresh | types : _canRefresh & ~types;
        RefreshVisual();
        RefreshRatio();
    }

    /// <summary>Ends this pass when another one takes its place.</summary>
    public void Dispose()
    {
        Exts.Dispose();
        this.StopFollowing();
        SwitchRefresh(RefreshProgressType.Visual | RefreshProgressType.Ratio, false);
        foreach (var line in Lines) line.Dispose();
    }

    private void ApplyProgress(float progress)
    {
        Progression.CurrentValue = progress;
        foreach (var line in Lines) line.ApplyProgress(progress);
        ShowReached();
        RefreshVisual();
    }

    /// <summary>
    /// Called when the player has just got a line of the pass: the gifts on the way so far can be taken at once.
    /// </summary>
    private void CatchUp(PassLine line)
    {
        line.ApplyProgress(SaveData.CurrentProgress.Value);
        line.ApplyVisualProgress(Math.Max(SaveData.VisualProgress.Value, ReachedValue));
    }

    private void ShowReached()
    {
        foreach (var line in Lines) line.ApplyVisualProgress(ReachedValue);
    }

    private void RefreshVisual()
    {
        _visualTween?.Kill();
        var (shown, now) = (SaveData.VisualProgress, SaveData.CurrentProgress.Value);
        if (_canRefresh.HasFlag(RefreshProgressType.Visual) && !MathUtils.IsEquals(shown.Value, now, Accuracy))
            _visualTween = Fill(shown, now);
    }

    private void RefreshRatio()
    {
        _ratioTween?.Kill();
        if (_canRefresh.HasFlag(RefreshProgressType.Ratio))
            _ratioTween = Fill(SaveData.RatioProgress, (float)Progression.CurrentLevel / LevelsCount);
    }

    private Tween Fill(ChangeableValue<float> shown, float end) =>
        Tween.To(() => shown.Value, value => shown.Value = value, end, Config.VisualFillDuration).InRealTime();

    private void RefreshNotification() => IsNotification.Value = Lines.Exists(static line => line.IsNotification.Value);
}

/// <summary>Adds behaviour to a pass that the player is on.</summary>
public abstract class BattlePassExt : OwnedPart<BattlePass>
{
    public BattlePass Pass => Owner;
}
