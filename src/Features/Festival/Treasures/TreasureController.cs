using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>
/// One treasure hunt: whoever finds a treasure gets it and may look for the next one. What the player sees of the hunt waits
/// for the treasures that are still flying to the screen.
/// </summary>
public sealed class TreasureController(FoundTreasuresGameplayLevelExt levelExt) : IFollower, IIngameDirectionController
{
    private const string RewardPurpose = "found_treasures";

    /// <summary>Windows wait for the hunt under this key.</summary>
    private const string Key = "treasure_hunt";

    private readonly List<TreasureInfo> _treasures = [];
    private IngameDirectionHelper? _directionHelper;

    /// <summary>Raised when nothing of the hunt is to be seen any more.</summary>
    public event Action<TreasureController>? OnFinished;

    /// <summary>Raised when the hunt was won or lost.</summary>
    public event Action<TreasureController>? OnCompleted;

    /// <summary>Raised by a find, before <see cref="CurrentInfo"/> changes to the next treasure.</summary>
    public event Action<TreasureController>? OnStartClicked;

    public ChangeableValue<bool> IsFinished { get; } = new();

    /// <summary>Whether all treasures were found.</summary>
    public ChangeableValue<bool> IsSuccess { get; } = new();

    public FoundTreasuresGameplayLevelExt LevelExt => levelExt;

    /// <summary>How many treasures were found.</summary>
    public ChangeableValue<int> StreakIndex { get; } = new();

    /// <summary>How many of the found treasures the player has seen arrive.</summary>
    public ChangeableValue<int> StreakIndexVisual { get; } = new();

    /// <summary>Votes on whether the panel may already count what was found, or waits for treasures that still fly.</summary>
    public AndBoolValuesList CanChangeVisual { get; } = new();

    /// <summary>The treasure that was placed last.</summary>
    public ChangeableValueObject<TreasureInfo> CurrentInfo { get; } = new();

    public IReadOnlyList<TreasureInfo> AllTreasures => _treasures;

    public TimeSpan HelperSpawnDelay => Config.HelperSpawnDelay.Time;

    public IngameDirectionView DirectionHelperPrefab => Config.DirectionHelper;

    public SceneObject? SpawnObjectsRoot => levelExt.LocalLevel.SpawnObjectsRoot;

    public FestivalEntity FestivalEntity => levelExt.EntityExt.Entity;

    public bool CanSpawnDirectionHelper => StreakIndex.Value == 0;

    public IIngameDirectionTarget? DirectionTarget => CurrentInfo.Value?.View;

    private FoundTreasuresMiniGameConfigExt Config => levelExt.ConfigExt;

    public void OnDirectionArrived(IIngameDirectionTarget target) => (target as TreasureElementView)?.Bounce();

    public void Initialize()
    {
        foreach (var streak in Config.StreakInfos) _treasures.Add(CreateTreasure(streak));
        this.Follow(StreakIndex, RefreshVisualIndex);
        this.Hear(CanChangeVisual, RefreshVisualIndex);
        this.Hear(CanChangeVisual, TryFinish);
        this.Hear(IsFinished, TryFinish);
        LetWindowsWait();
        TrySpawnTreasure();
        _directionHelper = new IngameDirectionHelper(this);
        _directionHelper.Initialize();
    }

    public void Update() => CurrentInfo.Value?.Update();

    /// <summary>
    /// Treasures that still fly to the panel may go on voting on what it shows, and whoever shows the end may still ask how the
    /// hunt went.
    /// </summary>
    public void Dispose()
    {
        this.StopFollowing();
        _directionHelper?.Dispose();
        foreach (var treasure in _treasures) treasure.Dispose();
        _treasures.Clear();
    }

    /// <summary>No window comes by itself over a treasure that is soon gone. The first one of the hunt has time.</summary>
    private void LetWindowsWait()
    {
        var shows = LocalGameManager.Instance.GameSequential.IsShowOn;
        this.Follow(StreakIndex, found => shows.SetValue(Key, found > 0));
        this.AtEnd(() => shows.SetValue(Key, false));
    }

    private TreasureInfo CreateTreasure(StreakConfig streak)
    {
        var rewards = Config.RewardsCreator.CreateRewardsList;
        rewards.AddReward(new CommonRewardEntity(Config.Reward.Reward, Config.Reward.Value * streak.RewardMultiplier));
        var treasure = new TreasureInfo(this, streak, rewards, _treasures.Count);
        treasure.OnClickEvent += Find;
        treasure.OnSkipEvent += Lose;
        treasure.OnFinishEvent += Leave;
        treasure.Initialize();
        return treasure;
    }

    private void TrySpawnTreasure()
    {
        if (StreakIndex.Value >= _treasures.Count)
        {
            IsSuccess.Value = true;
            OnCompleted?.Invoke(this);
            IsFinished.Value = true;
            return;
        }
        var treasure = _treasures[StreakIndex.Value];
        var place = StreakIndex.Value == 0 ? levelExt.GetNearestZonePosition() : levelExt.GetRandomSpawnPosition();
        treasure.View = PoolUtils.GetFromPool(Config.TreasurePrefab, place, Quaternion.Identity, SpawnObjectsRoot);
        treasure.View.Initialize(treasure);
        CurrentInfo.Value = treasure;
    }

    private void Find(TreasureInfo treasure)
    {
        OnStartClicked?.Invoke(this);
        var placement = LocalGameManager.Instance.CurrentScreen?.Placement ?? "";
        FestivalEntity.Pay(treasure.Rewards, ResourceChangeInfo.Free(placement, RewardPurpose));
        StreakIndex.Value++;
        TrySpawnTreasure();
    }

    private void Lose(TreasureInfo treasure)
    {
        OnCompleted?.Invoke(this);
        treasure.View?.ProcessHide();
    }

    private void Leave(TreasureInfo treasure)
    {
        treasure.DisposeView();
        if (treasure.IsSkipped) IsFinished.Value = true;
    }

    private void RefreshVisualIndex()
    {
        if (CanChangeVisual.Result) StreakIndexVisual.Value = StreakIndex.Value;
    }

    private void TryFinish()
    {
        if (IsFinished.Value && CanChangeVisual.Result) OnFinished?.Invoke(this);
    }
}
