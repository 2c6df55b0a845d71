using System.Diagnostics.CodeAnalysis;
using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>When a reward's view hides its signs for "not yet collected".</summary>
public enum CollectSwitchType
{
    None = 0,
    Before = 1,
    After = 2,
}

/// <summary>Shows one reward: its picture, what lies behind it, the amount, and whatever its extensions add.</summary>
public sealed class RewardView : Component
{
    /// <summary>Where the reward's amount is written.</summary>
    [Authored] private TextUniversal? _rewardText;

    [Authored] private Image? _rewardImage;

    /// <summary>Whether the picture is large enough here to show a pile for a large amount.</summary>
    [Authored] private bool _showsPiles;

    /// <summary>Lies behind the picture.</summary>
    [Authored] private ImageUniversal? _padImage;

    /// <summary>What switches the coloured pad behind the reward's picture; left out, the pad itself is switched.</summary>
    [Authored] private SwitchableUiElementBase? _padImageSwitcher;

    /// <summary>What the view shows until the reward is collected.</summary>
    [Authored] private ObjectsSwitcher _collectSwitcher = new();

    [Authored] private CollectSwitchType _collectSwitch = CollectSwitchType.After;

    /// <summary>Plays as the reward comes and goes.</summary>
    [Authored] public DynamicShowHideUiElementsSequence Sequence { get; private set; } = new();

    /// <summary>Seconds until the sound of its appearance.</summary>
    [Authored] private float _spawnSoundDelay;

    [Authored] private AudioSystemUnit? _spawnSound;

    /// <summary>How the amount is rounded: the reward itself is, so that it brings what is shown.</summary>
    [Authored] public ValueRoundType ValueRoundType { get; private set; } = ValueRoundType.None;

    /// <summary>Several owners change the view's place, size and activity.</summary>
    [Authored(Own = true)] public ComplexTransform? ComplexRoot { get; private set; }

    /// <summary>Views that build on this one can add theirs in the further lists.</summary>
    [Authored] private List<RewardUiExt> _exts = [];
    [Authored] private List<RewardUiExt> _exts1 = [];
    [Authored] private List<RewardUiExt> _exts2 = [];
    [Authored] private List<RewardUiExt> _exts3 = [];

    private Vector2 _baseSize;
    private string _overrideInfoTag = "";
    private Routine? _delay;
    private Action? _showCallback;
    private bool _isCreated;

    /// <summary>Counts how often the view has shown a reward, which tells one from the next.</summary>
    private int _showing;

    /// <summary>Raised each time that the player has fully got what is shown here.</summary>
    public event Action<RewardView>? OnCollected;

    public Rectangle Root => Rectangle;

    /// <summary>The place from which the reward flies.</summary>
    public Transform ImageTransform => _rewardImage?.Transform ?? Transform;

    public Sprite? Sprite => _rewardImage?.Sprite;

    /// <summary>The reward that the view shows; none before it shows anything.</summary>
    public CommonRewardEntity RewardEntity { get; private set; } = null!;

    public RewardSO Reward => RewardEntity.Reward;

    public RewardUiInfo UIInfo { get; private set; } = null!;

    /// <summary>Whether the reward has appeared.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>Where the reward is being collected and what for, for the statistics.</summary>
    public ResourceChangeInfo ChangeInfo { get; private set; }

    /// <summary>The window around it; none before the view shows anything and after that.</summary>
    public ICanvasVisual VisualRoot { get; private set; } = null!;

    public ExtController<RewardUiExt> CurrentExts { get; private set; } = null!;

    /// <summary>
    /// The look of the same reward in another place of the interface; without a tag, the look that it has here.
    /// </summary>
    public RewardUiInfo UIInfoByOverrideTag(string tag) => tag.Length == 0 ? UIInfo : Reward.UiInfo(tag);

    public T? GetExt<T>() where T : class
    {
        TryCreate();
        return CurrentExts.GetExt<T>();
    }

    public bool TryGetExt<T>([NotNullWhen(true)] out T? result) where T : class => (result = GetExt<T>()) is not null;

    public void TryCreate()
    {
        if (_isCreated) return;
        _isCreated = true;
        _baseSize = Root.Size;
        Sequence.Create();
        Sequence.ForceShow();
        CurrentExts = ExtController.Of<RewardUiExt, RewardView>(this);
        foreach (var exts in (ReadOnlySpan<List<RewardUiExt>>)[_exts, _exts1, _exts2, _exts3]) CurrentExts.AddExts(exts);
        CurrentExts.Create();
    }

    /// <summary>Takes the place of what was shown before.</summary>
    /// <param name="info">How; left out, as the reward looks in general.</param>
    public void Initialize(CommonRewardEntity entity, ICanvasVisual visualRoot, RewardUiInfo? info)
    {
        TryCreate();
        if (CurrentExts.IsInitialized) Dispose();
        (RewardEntity, VisualRoot) = (entity, visualRoot);
        UIInfo = _overrideInfoTag.Length > 0 ? entity.UiInfo(_overrideInfoTag) : info ?? entity.UiInfo(null);
        entity.OnValueChanged += Refresh;
        Refresh();
        _collectSwitcher.SwitchActivity(true);
        IsComplete = false;
        foreach (var ext in CurrentExts.Exts) ext.PreInitialize();
        if (_spawnSound is not null)
            _delay = DelayManager.Instance.ExecuteInTime(_spawnSoundDelay, () => AudioUtils.Play(_spawnSound));
        CurrentExts.Initialize();
    }

    public void Dispose()
    {
        if (CurrentExts is not { IsInitialized: true }) return;
        _showing++;
        CurrentExts.Dispose();
        _delay?.Stop();
        Sequence.Close();
        RewardEntity.OnValueChanged -= Refresh;
        _showCallback = null;
        _overrideInfoTag = "";
        // A reward's view that rests in its pool must not keep a whole level alive.
        VisualRoot = null!;
    }

    /// <summary>Takes the look from another place of the interface, until the view is given back.</summary>
    public void ApplyUiInfoTag(string infoTag)
    {
        TryCreate();
        _overrideInfoTag = infoTag;
        if (!CurrentExts.IsInitialized) return;
        UIInfo = RewardEntity.UiInfo(infoTag);
        Refresh();
    }

    public void Refresh()
    {
        RefreshText();
        if (_rewardImage is not null && UIInfo.Selects(RewardUiInfoSelection.MainSprite))
            _rewardImage.Sprite = _showsPiles ? UIInfo.SpriteFor(RewardEntity.Value) : UIInfo.Sprite;
        RefreshPad();
        Root.SetSize(UIInfo.Selects(RewardUiInfoSelection.Size) ? UIInfo.Size : _baseSize);
        foreach (var ext in CurrentExts.Exts) ext.Refresh();
        Layout.Mark(Root);
    }

    public void AnimateShow(float delay = 0, Action? showCallback = null)
    {
        TryCreate();
        _showCallback = showCallback + (() => IsComplete = true);
        if (!Sequence.IsValid)
        {
            FinishShow();
            return;
        }
        Sequence.ShowAnimation!.SequenceInfo.CommonDelay = delay;
        Sequence.Show(FinishShow);
    }

    /// <summary>Jumps to the end of the appearance.</summary>
    public void CompleteShow()
    {
        TryCreate();
        Sequence.Close();
        Sequence.ForceShow();
        FinishShow();
    }

    public void AnimateHide()
    {
        TryCreate();
        Sequence.Hide();
    }

    /// <summary>Lets the reward fly to its counter, from where its picture is.</summary>
    public void TryPlayAnimation(RewardAnimationInfo animationInfo, CurrencyAnimationSpawnInfo spawnInfo)
    {
        TryCreate();
        var start = ImageTransform.Position;
        if (spawnInfo.IsAnchoredPosition && spawnInfo.SpawnType != CurrencyAnimationSpawnType.Default)
            start = new Vector3(ComponentUtils.GetScreenPosition(start), 0);
        spawnInfo.SpawnPosition = start;
        RewardEntity.TryPlayAnimation(animationInfo, spawnInfo);
    }

    /// <summary>As <see cref="TryPlayAnimation"/>; the task ends when everything has landed.</summary>
    public Task TryPlayAnimationTask(RewardAnimationInfo animationInfo, CurrencyAnimationSpawnInfo spawnInfo)
    {
        var landed = new Signal<bool>();
        spawnInfo.AnimationCallback += () => landed.Set(true);
        TryPlayAnimation(animationInfo, spawnInfo);
        return landed.Task;
    }

    /// <param name="shouldCollectReward">False when somebody else gives the reward to the player.</param>
    public void Collect(ResourceChangeInfo changeInfo, bool shouldCollectReward)
    {
        StartCollect(changeInfo);
        foreach (var ext in CurrentExts.Exts) ext.Collect().Forget();
        if (shouldCollectReward) RewardEntity.Collect(ChangeInfo);
        FinishCollect();
    }

    /// <summary>Is over when all extensions have done their part.</summary>
    public async Task CollectAwait(ResourceChangeInfo changeInfo, bool shouldCollectReward)
    {
        StartCollect(changeInfo);
        var showing = _showing;
        var parts = CurrentExts.Exts.Select(static ext => ext.Collect()).ToArray();
        if (shouldCollectReward) RewardEntity.Collect(ChangeInfo);
        await Task.WhenAll(parts);
        // The reward's view may have gone through its pool meanwhile, and show another reward.
        if (showing == _showing) FinishCollect();
    }

    /// <summary>Writes the amount as the reward's look wants it.</summary>
    internal void WriteAmount(TextUniversal text, ValueRoundType roundType)
    {
        var amount = RewardEntity.Value;
        if (amount > 0 && roundType != ValueRoundType.None) RewardEntity.Value = MathUtils.Round(amount, roundType);
        if (UIInfo.Selects(RewardUiInfoSelection.TextFormat)) text.SetText(UIInfo.TextFormat, RewardEntity.ValueText);
        else text.SetText(RewardEntity.ValueText, true);
    }

    private void RefreshText()
    {
        if (_rewardText is not null) WriteAmount(_rewardText, ValueRoundType);
    }

    private void RefreshPad()
    {
        if (_padImage is null) return;
        if (_padImageSwitcher is not null) _padImageSwitcher.SwitchActivity(UIInfo.HasPad);
        else _padImage.Object.Active = UIInfo.HasPad;
        if (!UIInfo.HasPad) return;
        if (UIInfo.Selects(RewardUiInfoSelection.PadSprite)) _padImage.SetSprite(UIInfo.PadSprite);
        if (UIInfo.Selects(RewardUiInfoSelection.PadColor)) _padImage.SetColor(UIInfo.PadColor);
    }

    private void FinishShow()
    {
        foreach (var ext in CurrentExts.Exts) ext.FinishShow();
        var callback = _showCallback;
        _showCallback = null;
        callback?.Invoke();
    }

    private void StartCollect(ResourceChangeInfo changeInfo)
    {
        TryCreate();
        if (_collectSwitch == CollectSwitchType.Before) _collectSwitcher.SwitchActivity(false);
        ChangeInfo = changeInfo;
    }

    private void FinishCollect()
    {
        if (_collectSwitch == CollectSwitchType.After) _collectSwitcher.SwitchActivity(false);
        ChangeInfo = default;
        OnCollected?.Invoke(this);
    }
}
