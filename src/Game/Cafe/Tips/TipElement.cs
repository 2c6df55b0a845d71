using System.Collections;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.States;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>What guests have left at one place. A tap lets all of it fly to its counters, one kind after the other.</summary>
public sealed class TipElement : Component, IClickComponent, IFollower
{
    public const string Purpose = "tips";

    private const string FlightKey = "tips";

    /// <summary>How a guest's tip looks on the counter, for each kind of reward.</summary>
    [Authored] private CustomSwitcherObjectContainer<StateInfo, RewardSO> _rewardStates = new();

    /// <summary>
    /// The order of the tip's rewards, of which the first kind is shown. Left out, they keep to the order of the game.
    /// </summary>
    [Authored] private RewardSortContainer? _rewardsSorter;

    /// <summary>Shows how much the tip is.</summary>
    [Authored] private RewardSpawner _rewardSpawner = null!;

    /// <summary>Tells the tip's amount whenever it has grown. Left out, the amount is always told.</summary>
    [Authored] private DynamicUiElementsSequence? _growAnimation;

    /// <summary>Game seconds between two kinds of rewards that fly to the player from a tip.</summary>
    [Authored] private float _collectDelayBetween = 0.25f;

    /// <summary>
    /// A player who taps a tip twice means its coins, not what is behind them: the tip covers that for so many seconds more.
    /// </summary>
    [Authored] private float _secondsAfterTap = 0.5f;

    /// <summary>
    /// The hand that points at the tip, as long as the player is asked for tips and has never taken one. After the first place
    /// everybody knows.
    /// </summary>
    [Authored] private SceneObject? _hint;

    /// <summary>
    /// Holds the coins, which lie behind whoever stands before them. What is told of them stays in front, and takes the taps.
    /// </summary>
    [Authored] private SortingGroup _pile = null!;

    private bool _isCreated;
    private bool _isCollecting;

    /// <summary>Raised when the player takes the tip.</summary>
    public event Action<TipElement>? OnClicked;

    /// <summary>Raised when the whole tip is on its way to the player.</summary>
    public event Action<TipElement>? OnFinished;

    /// <summary>
    /// The rewards in the guests' tip. Their amounts are final: they do not grow with the level like those of other lists.
    /// </summary>
    public CommonRewardsList Rewards { get; private set; } = null!;

    /// <summary>Whether one of the guests has left a larger tip than usual.</summary>
    public ChangeableValue<bool> IsXReward { get; } = new();

    /// <summary>The reward that the guest's tip on the counter shows.</summary>
    public ChangeableValueObject<CommonRewardEntity> CurrentReward { get; } = new();

    public ChangeableValueObject<StateInfo> CurrentStateInfo { get; } = new();

    public ChangeableValueObject<RewardInfo> CurrentRewardInfo { get; } = new();

    /// <summary>The level in which a guest's tip lies; none while the tip's object waits to be used again.</summary>
    public Level? LocalLevel { get; private set; }

    /// <summary>The canvas on which the rewards in a guest's tip are shown.</summary>
    public ICanvasVisual? Visual { get; private set; }

    public bool TakesTaps => !_isCollecting;

    private IEnumerable<RewardInfo> Looks =>
        _rewardStates.Infos.SelectMany(static info => (IEnumerable<RewardInfo>)[info.Value.DefaultInfo, info.Value.XInfo]);

    /// <param name="foot">How high in the level the thing stands on which the tip lies.</param>
    public void Initialize(Level level, ICanvasVisual visual, float foot)
    {
        if (!_isCreated) Create();
        (LocalLevel, Visual) = (level, visual);
        _pile.Lift = Transform.Position.Y - foot;
        Rewards.Initialize();
        FollowLooks();
        this.EverySecond(RefreshHint);
        RefreshHint();
    }

    public void AddReward(CommonRewardEntity reward, bool isX)
    {
        Rewards.MergeReward(reward);
        if (!IsXReward.Value) IsXReward.Value = isX;
        Rewards.SortByContainer(_rewardsSorter);
        CurrentReward.Value = Rewards.FirstReward;
        _growAnimation?.RepeatShow();
    }

    public void ProcessInputClick()
    {
        if (!TakesTaps || LocalLevel is null) return;
        _isCollecting = true;
        RefreshHint();
        StartRoutine(Collect(LocalLevel));
    }

    public void Dispose()
    {
        StopRoutines();
        _isCollecting = false;
        Rewards.ClearAllRewards();
        Rewards.Dispose();
        CurrentReward.Value = null;
        CurrentStateInfo.Value = null;
        IsXReward.Value = false;
        this.StopFollowing();
        _rewardSpawner.DeSpawn();
        _growAnimation?.Close();
        (LocalLevel, Visual) = (null, null);
    }

    /// <summary>One hand at a time: a parcel that waits has its own.</summary>
    private void RefreshHint() => _hint?.Active = !_isCollecting && !CommonTutorialManager.Instance.IsTutorialInProgress.Value
        && LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value == 0
        && LocalLevel!.QuestsController.CurrentQuest.Value is { Config.Impl: TipsQuestImpl, RealProgress.Value: 0 }
        && LocalLevel.Object.GetBelow<TipsPoint>().Find(static point => point.CurrentElement is not null)?.CurrentElement == this
        && LocalLevel.Object.GetBelow<ContentBox>().TrueForAll(static parcel => !parcel.Object.ActiveInHierarchy);

    private static void StopIdle(RewardInfo? look)
    {
        look?.IdleSequence?.Close();
        look?.IdleSequence?.ForceSetTargetValue(AnimationTargetValueType.Start);
    }

    private void Create()
    {
        _isCreated = true;
        Rewards = LocalUtils.CreateLocalRewards();
        Rewards.Exts.RemoveExt(Rewards.Exts.GetExt<LevelRewardListExt>());
        foreach (var sequence in Looks.Select(static look => look.IdleSequence)) sequence?.Create();
        _growAnimation?.Create();
    }

    private IEnumerator Collect(Level level)
    {
        var change = ResourceChangeInfo.Free(LocalGameManager.Instance.Placement, Purpose);
        CurrentRewardInfo.Value?.ClickEffect?.Spawn();
        CurrentRewardInfo.Value?.ClickImpact.Impact();
        level.QuestsController.AddProgress<TipsQuestImpl>(1);
        TasksManager.Instance.AddProgress<CollectTipTaskImpl>(1);
        OnClicked?.Invoke(this);
        for (var i = 0; i < Rewards.Count; i++)
        {
            if (i > 0) yield return Wait.Seconds(_collectDelayBetween);
            var look = FindLook(_rewardStates.GetValue(Rewards[i].Reward));
            level.SaveData.AddTips(Rewards[i].Reward.Id, -Rewards[i].Value);
            if (look?.Gain is { } gain) level.OrdersController.PaidSums.ShowGift(gain, level, Transform.Position, Rewards[i]);
            Rewards[i].TryPlayAnimation(
                new RewardAnimationInfo(RewardCollectType.Immediate, change), CurrencyAnimationSpawnInfo.Default with
            {
                SpawnPosition = Transform.Position,
                IsGamePosition = true,
                ControllerKey = FlightKey,
                OverridenSpawnCount = look?.CurrencyFlyCount ?? 0,
            });
        }
        Rewards.ClearAllRewards();
        CurrentReward.Value = null;
        CurrentStateInfo.Value = null;
        yield return Wait.Seconds(_secondsAfterTap);
        OnFinished?.Invoke(this);
    }

    private void FollowLooks()
    {
        this.Hear(CurrentReward.OnOldValueRemovedEvent, HideReward);
        this.Hear(CurrentReward, ShowReward);
        this.Hear(CurrentStateInfo, RefreshLook);
        this.Hear(IsXReward, RefreshLook);
        this.Hear(CurrentRewardInfo.OnOldValueRemovedEvent, StopIdle);
        this.Hear(CurrentRewardInfo, ShowLook);
    }

    private RewardInfo? FindLook(StateInfo? state) =>
        state is null ? null : IsXReward.Value && state.HasXInfo ? state.XInfo : state.DefaultInfo;

    private void HideReward(CommonRewardEntity? reward)
    {
        if (reward is not null) _rewardSpawner.DeSpawn(reward);
    }

    private void ShowReward(CommonRewardEntity? reward)
    {
        if (reward is null) return;
        _rewardSpawner.Spawn(reward, Visual!);
        CurrentStateInfo.Value = _rewardStates.ApplyState(reward.Reward);
    }

    private void RefreshLook() => CurrentRewardInfo.Value = FindLook(CurrentStateInfo.Value);

    private void ShowLook(RewardInfo? look)
    {
        foreach (var other in Looks) other.RewardSwitcher?.SwitchActivity(false);
        if (look is null) return;
        _rewardSpawner.ApplyInfoTag(look.RewardTag);
        look.RewardSwitcher?.SwitchActivity(true);
        look.IdleSequence?.AnimateShow();
    }

    /// <summary>How one kind of reward lies on the counter.</summary>
    public sealed class StateInfo : StateSwitchableInfo
    {
        [Authored] public RewardInfo DefaultInfo { get; private set; } = new();

        /// <summary>Whether the tip looks different when it is more than usual.</summary>
        [Authored] public bool HasXInfo { get; private set; }

        [Authored] public RewardInfo XInfo { get; private set; } = new();
    }

    [Authored]
    public sealed class RewardInfo
    {
        /// <summary>The switch that is on while the guest's tip has this look.</summary>
        public SwitchableUiElementBase? RewardSwitcher { get; set; }

        /// <summary>The animation that moves the guests' tip until the player takes it.</summary>
        public DynamicUiElementsSequence? IdleSequence { get; set; }

        public EffectSpawner? ClickEffect { get; set; }

        public GameImpactInfo ClickImpact { get; set; } = new();

        /// <summary>
        /// The number that rises where the player takes the tip. Left out, only the counter tells what has come.
        /// </summary>
        public CollectOrderInfo? Gain { get; set; }

        /// <summary>How many pieces of the tip fly to the counter; 0 leaves it to the amount.</summary>
        public int CurrencyFlyCount { get; set; }

        /// <summary>How the amount of the tip is shown.</summary>
        public string RewardTag { get; set; } = "";
    }
}
