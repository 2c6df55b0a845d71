using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Shows beside the festival building how far it is.</summary>
public abstract class FestivalBuildingProgressBase : ComponentControllerBase<FestivalBuildingEntity>
{
    private Tween? _addProgressTween;
    private float _currentValue;

    protected FestivalBuildingEntityStage? CurrentStage { get; private set; }

    /// <summary>Called when the player builds the next step.</summary>
    public virtual void Upgrade() { }

    public virtual void SetStage(FestivalBuildingEntityStage stage)
    {
        CurrentStage = stage;
        _currentValue = Main.CurrentAmount;
        ApplyValueImpl(_currentValue);
    }

    public virtual void ApplyInfo(FestivalBuildingEntityStageInfo info) { }

    public virtual void DisposeCurrentStage()
    {
        StopAnimateChange();
        CurrentStage = null;
    }

    public void AnimateChange(float amount, float duration)
    {
        StopAnimateChange();
        _addProgressTween = Tween.To(() => _currentValue, Apply, amount, duration).WithEase(Ease.OutQuad);
    }

    protected override void DisposeImpl() => StopAnimateChange();

    protected abstract void ApplyValueImpl(float amount);

    private void Apply(float amount) => ApplyValueImpl(_currentValue = amount);

    private void StopAnimateChange()
    {
        _addProgressTween?.Kill();
        _addProgressTween = null;
    }
}

/// <summary>A bubble with the bar of the present step and what the next one pays.</summary>
public sealed class FestivalBuildingBubbleProgress : FestivalBuildingProgressBase, ICanvasVisual, IPlacement
{
    public const string Purpose = "festival_building";

    /// <summary>How the statistics call the place of the bubble.</summary>
    [Authored] private string _analyticsPlacement = "festival_building";

    [Authored] private Image _progressImage = null!;

    /// <summary>Shows the reward for the next step.</summary>
    [Authored] private RewardSpawner _rewardSpawner = null!;

    /// <summary>What is shown while the player can build that step.</summary>
    [Authored] private SwitchableUiElementBase? _upgradeSwitchable;

    /// <summary>Says at which step the building is, with {0} and {1} for how many.</summary>
    [Authored] private TextUniversal? _stepText;

    [Authored(Text = true)] private string _stepFormat = "{0}/{1}";

    [Authored] private ScreenComponentCaller _componentCaller = new();

    /// <summary>Moves the bubble again and again.</summary>
    [Authored] private DynamicUiElementsSequence? _idleSequence;

    private RewardView? _rewardElement;

    public CanvasVisualAnalyticsData CanvasAnalyticsData => new(_analyticsPlacement, AnalyticsKeys.Ui.ClickOpenReason);

    public Component CanvasBehaviour => this;

    public ScreenComponentCaller? ComponentCaller => _componentCaller;

    public string Placement
    {
        get => _analyticsPlacement;
        set { }
    }

    public override void SetStage(FestivalBuildingEntityStage stage)
    {
        base.SetStage(stage);
        // The finished building has nothing left to pay.
        if (stage.Reward is { } reward) _rewardElement = _rewardSpawner.Spawn(new CommonRewardEntity(reward), this);
    }

    public override void ApplyInfo(FestivalBuildingEntityStageInfo info)
    {
        Transform.LocalPosition = info.Setup.BubblePosition;
        _stepText?.SetText(_stepFormat, Main.StepNumber, Main.StepCount);
    }

    public override void DisposeCurrentStage()
    {
        base.DisposeCurrentStage();
        if (_rewardElement is not { } reward) return;
        _rewardElement = null;
        _rewardSpawner.DeSpawn(reward);
    }

    public override void Upgrade() =>
        _rewardElement?.Collect(
            ResourceChangeInfo.Free(LocalGameManager.Instance.Placement, Purpose), shouldCollectReward: true);

    protected override void OnCreated() => _idleSequence?.Create();

    protected override void InitializeImpl()
    {
        _componentCaller.ShowFor(this, Object, this);
        // The bubble is hidden until the building can be upgraded. To hide it again would show it for a moment.
        if (_upgradeSwitchable is not null) this.Hear(Main.CanUpgrade, _upgradeSwitchable.SwitchActivity);
        _idleSequence?.AnimateShow();
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _idleSequence?.Close();
    }

    protected override void ApplyValueImpl(float amount) => _progressImage.Amount = Math.Clamp(CurrentStage!.Ratio(amount), 0, 1);
}

/// <summary>A mark that builds the next step when it is tapped. It comes when the present step is full.</summary>
public sealed class FestivalBuildingUpgradeProgress : FestivalBuildingProgressBase
{
    [Authored] private DynamicShowHideUiElementsSequence _upgradeSequence = new();

    /// <summary>The part of the building site that can be tapped.</summary>
    [Authored] private CommonClickableGameElement _upgradeButton = null!;

    /// <summary>Moves the mark again and again.</summary>
    [Authored] private DynamicUiElementsSequence? _idleSequence;

    protected override void OnCreated()
    {
        _upgradeSequence.Create();
        _idleSequence?.Create();
    }

    protected override void InitializeImpl()
    {
        if (Main.CanUpgrade.Value) _upgradeSequence.ForceShow();
        else _upgradeSequence.ForceHide();
        this.Hear(Main.CanUpgrade, Switch);
        _upgradeButton.OnComplete += OnTapped;
        this.AtEnd(() => _upgradeButton.OnComplete -= OnTapped);
        _idleSequence?.AnimateShow();
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _idleSequence?.Close();
        _upgradeSequence.Close();
    }

    protected override void ApplyValueImpl(float amount) { }

    private void OnTapped()
    {
        if (Main.CanUpgrade.Value) Main.Upgrade();
        else Main.Explain();
    }

    private void Switch(bool canUpgrade)
    {
        if (canUpgrade) _upgradeSequence.Show();
        else _upgradeSequence.Hide();
    }
}
