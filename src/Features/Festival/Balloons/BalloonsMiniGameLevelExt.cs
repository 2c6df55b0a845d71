using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>One balloon on its way up.</summary>
public sealed class BalloonInfo(
    BalloonView prefab, float speed, BalloonsMiniGameConfigExt configExt, BalloonWaveRewardContext waveContext)
{
    /// <summary>Raised when the balloon is tapped, with the place of the tap.</summary>
    public event Action<BalloonInfo, Vector3>? OnClicked;

    /// <summary>Raised when the player has seen the balloon burst.</summary>
    public event Action<BalloonInfo>? OnFinished;

    /// <summary>What the balloon has paid; none before it was tapped, and when nothing was left for it.</summary>
    public CommonRewardEntity? SourceReward { get; private set; }

    public CommonRewardsList? Rewards { get; private set; }

    public BalloonRewardConfig? RewardConfig { get; private set; }

    public BalloonView BallonPrefab => prefab;

    /// <summary>How far the balloon is from the left edge to the right one, 0 to 1.</summary>
    public ChangeableValue<float> HorizontalProgress { get; } = new();

    /// <summary>How far the balloon is on its way up, from 0 to 1.</summary>
    public ChangeableValue<float> VerticalProgress { get; } = new();

    public float Speed => speed;

    public BalloonsMiniGameConfigExt ConfigExt => configExt;

    public BalloonWaveRewardContext WaveContext => waveContext;

    /// <summary>Whether the balloon was tapped, which it can be once.</summary>
    public bool IsPopped { get; private set; }

    public void AssignReward(CommonRewardsList rewards, CommonRewardEntity sourceReward, BalloonRewardConfig rewardConfig) =>
        (Rewards, SourceReward, RewardConfig) = (rewards, sourceReward, rewardConfig);

    public void InvokeClicked(Vector3 position)
    {
        if (IsPopped) return;
        IsPopped = true;
        OnClicked?.Invoke(this, position);
    }

    public void InvokeFinished() => OnFinished?.Invoke(this);
}

/// <summary>Lets balloons rise during a festival, and pays for those that are tapped.</summary>
public sealed class BalloonsMiniGameLevelExt(BalloonsMiniGameEntityExt entityExt) : LocalLevelExt
{
    private const string Purpose = "top_up_balloons";

    private readonly List<BalloonInfo> _balloons = [];
    private readonly BalloonRewards _rewards = new(entityExt.ConfigExt, entityExt.SaveData);
    private readonly ClockCountdown _nextWave = new();

    public event Action<BalloonInfo>? OnBalloonSpawned;

    public event Action<BalloonInfo>? OnBalloonHidden;

    public IReadOnlyList<BalloonInfo> Balloons => _balloons;

    private BalloonsMiniGameConfigExt Config => entityExt.ConfigExt;

    private MinMaxFloat Lane => LocalLevel.Exts.GetExt<FestivalLevelExt>()?.BalloonLane ?? MinMaxFloat.Progress;

    public override void StartLevel() => _nextWave.Start(FirstDelay(), SpawnWave);

    public override void Update()
    {
        _nextWave.Update();
        for (var i = _balloons.Count - 1; i >= 0; i--) Rise(_balloons[i]);
    }

    public override void PreFinishLevel() => Stop();

    protected override void DisposeImpl() => Stop();

    private void Stop()
    {
        _nextWave.Stop();
        while (_balloons.Count > 0) Hide(_balloons[^1]);
    }

    private float FirstDelay()
    {
        if (!entityExt.SaveData.HasSpawnedTutorialWave) return Config.TutorialSpawnDelay.RandomValue;
        if (entityExt.SaveData.HasFirstSpawnDelayRolled) return Config.SpawnDelay.RandomValue;
        entityExt.SaveData.HasFirstSpawnDelayRolled = true;
        return Config.FirstSpawnDelay.RandomValue;
    }

    private void SpawnWave()
    {
        _nextWave.Start(Config.SpawnDelay.RandomValue, SpawnWave);
        var wave = new BalloonWaveRewardContext(_rewards.Packs);
        var count = WaveSize();
        for (var i = 0; i < count; i++)
        {
            var balloon =
                new BalloonInfo(Config.BalloonPrefabs.GetRandomElement()!, Config.MovingSpeed.RandomValue, Config, wave);
            // The balloons of a wave fly side by side: none hides another.
            balloon.HorizontalProgress.Value = count == 1 ? Lane.RandomValue : (i + Chance.Value) / count;
            balloon.OnClicked += Collect;
            balloon.OnFinished += Hide;
            _balloons.Add(balloon);
            OnBalloonSpawned?.Invoke(balloon);
        }
    }

    private int WaveSize()
    {
        if (entityExt.SaveData.HasSpawnedTutorialWave || Config.TutorialSpawnCount <= 0) return Config.SpawnCount.RandomValue;
        entityExt.SaveData.HasSpawnedTutorialWave = true;
        return Config.TutorialSpawnCount;
    }

    private void Rise(BalloonInfo balloon)
    {
        balloon.VerticalProgress.Value += balloon.Speed * Clock.Delta;
        if (balloon.VerticalProgress.Value >= 1) Hide(balloon);
    }

    private void Collect(BalloonInfo balloon, Vector3 position)
    {
        if (_rewards.Draw(balloon.WaveContext) is not { } drawn) return;
        var rewards = drawn.RewardsCreator.CreateRewardsList;
        var reward = new CommonRewardEntity(drawn.Reward, drawn.RewardAmount.RandomValue);
        rewards.AddReward(reward);
        rewards.Initialize();
        balloon.AssignReward(rewards, reward, drawn);
        entityExt.Entity.Pay(
            rewards, ResourceChangeInfo.Free(LocalGameManager.Instance.CurrentScreen?.Placement ?? "", Purpose));
    }

    private void Hide(BalloonInfo balloon)
    {
        if (!_balloons.Remove(balloon)) return;
        balloon.Rewards?.Dispose();
        OnBalloonHidden?.Invoke(balloon);
    }
}
