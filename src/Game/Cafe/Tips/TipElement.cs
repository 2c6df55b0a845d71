using System.Collections;
using Farmstead.Competitions;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>What guests have left at one place. A tap lets all of it fly to its counters, one kind after the other.</summary>
public sealed partial class TipElement : Component, IClickComponent, IFollower
{
    public const string Purpose = "tips";

    private const string FlightKey = "Game";

    /// <summary>How each kind of reward lies there.</summary>
    [Authored] private CustomSwitcherObjectContainer<StateInfo, RewardSO> _rewardStates = new();

    /// <summary>Of several kinds the first one is shown. Left out, they keep to the order of the game.</summary>
    [Authored] private RewardSortContainer? _rewardsSorter;

    /// <summary>Shows how much it is.</summary>
    [Authored] private RewardSpawner _rewardSpawner = null!;

    /// <summary>Game seconds between two kinds.</summary>
    [Authored] private float _collectDelayBetween = 0.25f;

    private bool _isCreated;
    private bool _isCollecting;

    /// <summary>The player takes it.</summary>
    public event Action<TipElement>? OnClicked;

    /// <summary>Everything is on its way.</summary>
    public event Action<TipElement>? OnFinished;

    /// <summary>Their amounts are final: they do not grow with the level like those of other lists.</summary>
    public CommonRewardsList Rewards { get; private set; } = null!;

    /// <summary>One of the guests has left more than usual.</summary>
    public ChangeableValue<bool> IsXReward { get; } = new();

    /// <summary>The one that is shown.</summary>
    public ChangeableValueObject<CommonRewardEntity> CurrentReward { get; } = new();

    public ChangeableValueObject<StateInfo> CurrentStateInfo { get; } = new();

    public ChangeableValueObject<RewardInfo> CurrentRewardInfo { get; } = new();

    /// <summary>None between two lives.</summary>
    public Level? LocalLevel { get; private set; }

    /// <summary>Bears the views of the rewards.</summary>
    public ICanvasVisual? Visual { get; private set; }

    public void Initialize(Level level, ICanvasVisual visual)
    {
        if (!_isCreated) Create();
        (LocalLevel, Visual) = (level, visual);
        Rewards.Initialize();
        FollowLooks();
    }

    public void AddReward(CommonRewardEntity reward, bool isX)
    {
        Rewards.MergeReward(reward);
        if (!IsXReward.Value) IsXReward.Value = isX;
        Rewards.SortByContainer(_rewardsSorter);
        CurrentReward.Value = Rewards.FirstReward;
    }

    public void ProcessInputClick()
    {
        if (_isCollecting || LocalLevel is null) return;
        _isCollecting = true;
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
        LeaveLooks();
        _rewardSpawner.DeSpawn();
        (LocalLevel, Visual) = (null, null);
    }

    private void Create()
    {
        _isCreated = true;
        Rewards = LocalUtils.CreateLocalRewards();
        Rewards.Exts.RemoveExt(Rewards.Exts.GetExt<LevelRewardListExt>());
        foreach (var sequence in Looks.Select(static look => look.IdleSequence)) sequence?.Create();
    }

    private IEnumerator Collect(Level level)
    {
        var change = new ResourceChangeInfo(LocalGameManager.Instance.CurrentScreen?.VisualAnalyticsId ?? "", Purpose, "free");
        CurrentRewardInfo.Value?.ClickEffect?.Spawn();
        CurrentRewardInfo.Value?.ClickImpact.Impact();
        level.QuestsController.AddProgress<TipsQuestImpl>(1);
        TasksManager.Instance.AddProgress<CollectTipTaskImpl>(1);
        OnClicked?.Invoke(this);
        for (var i = 0; i < Rewards.Count; i++)
        {
            if (i > 0) yield return Wait.Seconds(_collectDelayBetween);
            Rewards[i].TryPlayAnimation(new RewardAnimationInfo(RewardCollectType.Immediate, change), CurrencyAnimationSpawnInfo.Default with
            {
                SpawnPosition = Transform.Position,
                IsGamePosition = true,
                ControllerKey = FlightKey,
                OverridenSpawnCount = FindLook(_rewardStates.GetValue(Rewards[i].Reward))?.CurrencyFlyCount ?? 0,
            });
        }
        Rewards.ClearAllRewards();
        OnFinished?.Invoke(this);
    }
}
