using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Outside;

namespace Farmstead.Levels;

/// <summary>
/// Makes the levels of one sequence, takes them through their life and remembers how far the player has come. Only the active
/// provider has a level.
/// </summary>
public partial class LevelProvider : IAnalyticsGlobalExt, IFollower
{
    public const string DefaultFinishType = "default";
    public const string DestroyFinishType = "destroy_level";

    private CommonLevel? _level;
    private CommonCreateLevelInfo _currentCreateInfo = CommonCreateLevelInfo.Default;

    /// <summary>A level has started or ended, or one of the counters has changed.</summary>
    public event Action? OnDataRefreshed;

    /// <summary>After every request, with the level that there is then.</summary>
    public event Action<CommonLevel?>? OnLevelCreated;

    public event Action<CommonLevel>? OnLevelDisposed;

    public CommonLevel? CurrentLevel => _level;

    public ChangeableValueObject<CommonLevel> CurrentLevelListener { get; } = new();

    public LevelProviderSave Save { get; private set; } = null!;

    public CommonLocationsSettings Config { get; private set; } = null!;

    /// <summary>Seconds of the last run that has ended.</summary>
    public int CompleteLevelTime { get; private set; }

    public CommonLevelInfo? CurrentLevelInfo { get; private set; }

    public CommonLocationInfo? CurrentLocationInfo { get; private set; }

    /// <summary>The last request.</summary>
    public CommonCreateLevelInfo CurrentCreateLevelInfo => _currentCreateInfo;

    /// <summary>The request that made the current level.</summary>
    public CommonCreateLevelInfo? CreateLevelInfo { get; private set; }

    public ChangeableValue<bool> IsLevelStarted { get; } = new();

    public bool IsReplayLevel => _currentCreateInfo.IsLevelReplay;

    /// <summary>The load of the last template.</summary>
    public Task<CommonLevel?>? LoadLevelTask { get; private set; }

    /// <summary>Once, before anything else.</summary>
    public void Setup(CommonLocationsSettings settings, LevelProviderSave save)
    {
        (Config, Save) = (settings, save);
        AnalyticsManager.Instance.RegisterGlobalExt(this);
    }

    /// <summary>It becomes the active provider.</summary>
    public void Initialize()
    {
        this.Hear(Save.BattlesCount, IntValueChangedEvent);
        this.Hear(Save.CompletedLevelsCount, IntValueChangedEvent);
        ProviderInitializeImpl();
    }

    /// <summary>Another one becomes the active provider.</summary>
    public void Dispose()
    {
        this.StopFollowing();
        DestroyCurrentLevel();
        ProviderDisposeImpl();
    }

    /// <summary>Asks the level to end.</summary>
    public void FinishLevel(bool isWin, string finishType = "") => _level?.FinishLevel(isWin, finishType);

    public T? GetCurrentLevel<T>() where T : CommonLevel => _level as T;

    public bool TryGetCurrentLevel<T>([NotNullWhen(true)] out T? level) where T : CommonLevel =>
        (level = GetCurrentLevel<T>()) is not null;

    /// <summary>Shows the level, or shows nothing of it.</summary>
    public void SwitchCamera(bool isActive)
    {
        if (_level?.CameraController is { } camera) camera.Object.Active = isActive;
    }

    protected virtual void ProviderInitializeImpl() { }

    protected virtual void ProviderDisposeImpl() { }

    /// <summary>Before the level's own set-up.</summary>
    protected virtual void PreSetupLevelImpl() { }

    /// <summary>When the level is created and not yet set up.</summary>
    protected virtual void SetupLevelImpl() { }

    /// <summary>When the level is ready to start.</summary>
    protected virtual void PostInitializeLevel() { }

    /// <summary>The level has ended and nothing has been counted yet.</summary>
    protected virtual void PreLevelFinishImpl(CommonLevelFinishInfo finish) { }

    /// <summary>Everything is counted and saved.</summary>
    protected virtual void PostLevelFinishImpl(CommonLevelFinishInfo finish) { }

    protected virtual void DisposeCurrentLevelImpl() { }

    protected virtual void PostLevelCreated() => OnLevelCreated?.Invoke(_level);

    protected void RefreshData() => OnDataRefreshed?.Invoke();

    private void IntValueChangedEvent(int value) => RefreshData();
}
