using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>A window's request that is about a piece of clothing which is earned step by step.</summary>
public interface IUiProgressSkinInfo
{
    /// <summary>The piece that is being earned; none when there is nothing left to earn.</summary>
    ISkinReward? Reward { get; }
}

/// <summary>The words while a piece of one kind of clothing is earned.</summary>
[Authored]
public sealed class ProgressSkinInfo
{
    /// <summary>The text is shown while the player earns a piece of this kind.</summary>
    [Authored(Words = typeof(SkinTypes))] public string Type { get; set; } = "";

    [Authored(Text = true)] public string Text { get; set; } = "";

    /// <summary>The picture that stands for the kind of clothing.</summary>
    public Sprite? IllustrationSprite { get; set; }

    /// <summary>On while the player earns a piece of this kind.</summary>
    public SwitchableUiElementBase? Switchable { get; set; }
}

/// <summary>How much one step adds to a piece of clothing that is earned; 100 is a whole piece.</summary>
/// <param name="LastShow">So it is up to this showing, counted over the player's life; the last entry holds from then on.</param>
[Authored(Needed = true)]
public readonly record struct ProgressSkinStep(int LastShow, int ProgressForAdd);

/// <summary>
/// Brings the piece of clothing in its screen's request one step nearer whenever the screen is shown, and shows how near it is.
/// It works in every screen or popup whose request is an <see cref="IUiProgressSkinInfo"/>.
/// </summary>
public sealed class OneProgressSkinUiController : Component, IScreenComponent
{
    /// <summary>How much each showing of this screen adds. The first pieces may come sooner.</summary>
    [Authored(Needed = true)] private List<ProgressSkinStep> _steps = [new(0, 20)];

    /// <summary>Shows the outline of the piece, until it is whole.</summary>
    [Authored] private Image _rewardImage = null!;

    [Authored] private ProgressUiElementBase _progress = null!;
    [Authored] private TextUniversal _progressText = null!;

    [Authored] public string ProgressTextFormat { get; private set; } = "{0}%";

    /// <summary>Says which kind of clothing is earned.</summary>
    [Authored] private TextUniversal? _newSkinText;

    /// <summary>Shows which kind of clothing is earned.</summary>
    [Authored] private Image? _illustrationImage;

    [Authored(Needed = true)] private List<ProgressSkinInfo> _infos = [];

    /// <summary>Pays for one more step.</summary>
    [Authored] private MultiStateUiController? _addProgressButton;

    [Authored] private TextUniversal? _addProgressText;

    /// <summary>Stands on the button of a paid step: {0} is what it adds.</summary>
    [Authored(Text = true)] private string _addProgressFormat = "+{0}%";

    /// <summary>How often the player can pay for a step each time that the window is shown; 0 is as often as they like.</summary>
    [Authored] private int _addProgressCount = 1;

    /// <summary>For who would rather have another piece, which is as near then. It can be pressed once.</summary>
    [Authored] private Button? _skipButton;

    /// <summary>What is seen while there is a piece of clothing to earn.</summary>
    [Authored] private SwitchableUiElementBase? _hasRewardSwitcher;

    /// <summary>What is seen when the piece of clothing is whole.</summary>
    [Authored] private ObjectsSwitcher _completedSwitcher = new();

    /// <summary>What is seen while the bar of the piece fills.</summary>
    [Authored] private SwitchableUiElementBase? _fillingSwitcher;

    /// <summary>Plays when the bar has filled and the piece is not yet whole.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _stopFillingAnimation = new();

    /// <summary>Plays when the piece is whole.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _completeAnimation = new();

    /// <summary>The sound and the vibration when a step is done.</summary>
    [Authored] private GameImpactInfo _completeSkinProgressImpact = new();

    /// <summary>Seconds in which the bar fills.</summary>
    [Authored] private float _fillTime = 0.8f;

    /// <summary>
    /// Whether the window's own animation fills the bar for the first step; see <see cref="ProgressSkinUiTweenSettings"/>.
    /// </summary>
    [Authored] private bool _fillsWithWindow;

    private OneProgressSkinHandlerExt? _earned;
    private Tween? _filling;
    private int _addsLeft;
    private int _progressForAdd;

    /// <summary>How full the bar was when it began to fill.</summary>
    private float _start;

    /// <summary>Raised when the bar has filled up to the player's progress.</summary>
    public event Action? OnCompleteFilling;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>What is being earned.</summary>
    public ISkinReward? Reward { get; private set; }

    /// <summary>Whether a whole piece is the player's without a price, also if the window is just closed.</summary>
    public bool IsGift { get; set; } = true;

    /// <summary>Whether the next step makes the piece whole.</summary>
    public bool IsNextFillIsFinal => _earned?.CurrentValue + _progressForAdd >= OneProgressSkinHandlerExt.TargetValue;

    public bool IsFilling { get; private set; }

    public bool IsTargetCompleted => _earned is { IsComplete: true };

    private float End => Math.Min(_earned!.CurrentValue, OneProgressSkinHandlerExt.TargetValue);

    public void Create()
    {
        _stopFillingAnimation.Create();
        _completeAnimation.Create();
    }

    public void Show()
    {
        _stopFillingAnimation.ForceHide();
        _completeAnimation.ForceHide();
        Reward = (VisualRoot.ShowData as IUiProgressSkinInfo)?.Reward;
        _earned = Reward?.SkinHandler.Exts.GetExt<OneProgressSkinHandlerExt>();
        _hasRewardSwitcher?.SwitchActivity(_earned is not null);
        _completedSwitcher.SwitchActivity(false);
        if (_earned is null) return;
        ShowReward();
        _skipButton?.Object.Active = _earned.HasOther;
        var shows = ++StatisticsManager.Instance.SaveData.OpenedGettingSkinsScreenCount;
        _progressForAdd = _steps.Where(step => step.LastShow >= shows).Append(_steps[^1]).First().ProgressForAdd;
        _addProgressText?.SetText(_addProgressFormat, _progressForAdd);
        _addsLeft = _addProgressCount > 0 ? _addProgressCount : int.MaxValue;
        _addProgressButton?.Object.Active = true;
        this.Hear(_addProgressButton, AddOneMore);
        this.Hear(_skipButton, TakeAnother);
        StartFilling();
        if (_fillsWithWindow) Fill(_start);
        else AnimateFilling();
    }

    /// <summary>A player who leaves has earned the piece all the same.</summary>
    public void Hide()
    {
        _filling?.Kill();
        _filling = null;
        IsFilling = false;
        _stopFillingAnimation.Close();
        _completeAnimation.Close();
        if (IsTargetCompleted && IsGift) CollectReward();
        else if (IsTargetCompleted) SkipReward();
        (_earned, Reward) = (null, null);
    }

    /// <summary>
    /// Shows a part of the first step, from 0 to 1; nothing any more once the player has added another step.
    /// </summary>
    public void ShowFirstStep(float share)
    {
        if (_earned is null || _filling is not null) return;
        Fill(float.Lerp(_start, End, share));
        if (share >= 1) CompleteFilling();
    }

    /// <summary>Brings the player one step nearer.</summary>
    public void AddProgress()
    {
        if (_earned is null) return;
        StartFilling();
        AnimateFilling();
    }

    /// <summary>Gives the player the piece, and begins the next one.</summary>
    public void CollectReward()
    {
        Reward!.LockedData.Collect(new ResourceChangeInfo(VisualRoot.FindPlacement()));
        LocalSkinsHandler.Instance.WearIfBetter(Reward);
        _earned!.ResetProgressSkin();
    }

    /// <summary>The player does without the piece, and the next one begins.</summary>
    public void SkipReward() => _earned?.ResetProgressSkin();

    private void ShowReward()
    {
        var info = _infos.Find(info => info.Type == Reward!.SkinType);
        foreach (var kind in _infos) kind.Switchable?.SwitchActivity(kind == info);
        _newSkinText?.SetText(info?.Text ?? "", true);
        _illustrationImage?.Sprite = info?.IllustrationSprite;
        _rewardImage.Sprite = Reward!.InactiveSprite ?? Reward.Sprite;
    }

    private void TakeAnother()
    {
        if (_earned is null || IsFilling) return;
        var progress = _earned.CurrentValue;
        SkipReward();
        _earned.AddProgress(progress);
        Reward = _earned.GetProgressSkin();
        _skipButton!.Object.Active = false;
        ShowReward();
        CompleteFilling();
    }

    private void StartFilling()
    {
        _start = _earned!.CurrentValue;
        _earned.AddProgress(_progressForAdd);
        IsFilling = true;
        _fillingSwitcher?.SwitchActivity(true);
    }

    private void AnimateFilling()
    {
        _filling?.Kill();
        _filling = Tween.To(() => _start, Fill, End, _fillTime).InRealTime().OnComplete(CompleteFilling);
    }

    private void AddOneMore()
    {
        AddProgress();
        if (--_addsLeft <= 0 || IsTargetCompleted) _addProgressButton!.Object.Active = false;
    }

    private void Fill(float value)
    {
        _progress.ApplyProgress(value / OneProgressSkinHandlerExt.TargetValue);
        _progressText.SetText(ProgressTextFormat, MathUtils.RoundToInt(value));
    }

    private void CompleteFilling()
    {
        _completeSkinProgressImpact.Impact();
        if (IsTargetCompleted)
        {
            _rewardImage.Sprite = Reward!.Sprite;
            _addProgressButton?.Object.Active = false;
            _completedSwitcher.SwitchActivity(true);
        }
        IsFilling = false;
        _fillingSwitcher?.SwitchActivity(false);
        (IsTargetCompleted ? _completeAnimation : _stopFillingAnimation).Show();
        OnCompleteFilling?.Invoke();
    }
}
