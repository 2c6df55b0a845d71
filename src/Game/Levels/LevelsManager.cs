using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Start;

namespace Farmstead.Levels;

/// <summary>Keeps the progress of every sequence of levels, by the key of its provider.</summary>
[SaveName("LevelsSaveDataMain")]
public sealed class LevelsSaveDataMain : StovanicSaveData
{
    public const string DefaultLevelKey = "default";

    [StovanicSave] public Dictionary<string, LevelProviderSave> Datas { get; private set; } = [];
}

/// <summary>
/// Leads to the level that is played. There is a provider for each sequence of levels; one of them is active and has the level.
/// </summary>
public sealed class LevelsManager : Singleton<LevelsManager>, IConditionController, IAnalyticsGlobalExt
{
    private readonly Dictionary<string, LevelProvider> _providers = [];

    /// <summary>Raised when a level has been made for the player.</summary>
    public event Action<CommonLevel?>? OnLevelCreated;

    /// <summary>Raised when the player's level is about to go.</summary>
    public event Action<CommonLevel>? OnLevelDisposed;

    public event Action? OnConditionRefresh;

    /// <summary>The object that runs the game's own levels, and knows how far the player is.</summary>
    public LevelProvider MainProvider { get; private set; } = null!;

    /// <summary>The object that runs the level which is played now.</summary>
    public LevelProvider Provider { get; private set; } = null!;

    /// <summary>Whether the player is on the farm's own road, and not on a trip such as to the Market Square.</summary>
    public bool IsOnFarm => Provider == MainProvider;

    public ChangeableValueObject<LevelProvider> ProviderListener { get; } = new();

    public override void Initialize()
    {
        var saves = StovanicSave.Instance;
        saves.OnStartSavingEvent += TryExitSave;
        this.AtEnd(() => saves.OnStartSavingEvent -= TryExitSave);
        AnalyticsManager.Instance.RegisterGlobalExt(this);
    }

    /// <summary>The provider of a sequence of levels, made at the first request. It is not active yet.</summary>
    public LevelProvider ProviderByConfig(CommonLocationsSettings settings)
    {
        if (_providers.TryGetValue(settings.ProviderKey, out var provider)) return provider;
        provider = settings.ProviderCreator.CreateProvider;
        provider.Setup(settings, GetProviderSave(settings.ProviderKey));
        return _providers[settings.ProviderKey] = provider;
    }

    /// <summary>
    /// Makes a provider of levels the active one. The level of the provider before goes; the caller creates the next.
    /// </summary>
    public void SetupProvider(LevelProvider provider)
    {
        if (provider == Provider) return;
        if (Provider is not null)
        {
            Provider.Dispose();
            Provider.OnDataRefreshed -= InvokeRefreshCondition;
            Provider.OnLevelCreated -= TellLevelCreated;
            Provider.OnLevelDisposed -= TellLevelDisposed;
        }
        Provider = provider;
        ProviderListener.Value = provider;
        provider.Initialize();
        provider.OnDataRefreshed += InvokeRefreshCondition;
        provider.OnLevelCreated += TellLevelCreated;
        provider.OnLevelDisposed += TellLevelDisposed;
    }

    public void SetupMainProvider() => SetupProvider(MainProvider);

    public T? GetCurrentLevel<T>() where T : CommonLevel => Provider.GetCurrentLevel<T>();

    public T? GetProvider<T>() where T : LevelProvider => Provider as T;

    public void InvokeRefreshCondition() => OnConditionRefresh?.Invoke();

    public void FillGlobalParameters(Dictionary<string, object> source) => Provider.FillCurrentLevelParameters(source);

    // The settings of the levels are read later than Initialize, since parts of the level provider may already ask for this
    // manager.
    protected override void PostInitialize()
    {
        var settings = GameConfigsProvider.Instance.GetConfig<CommonLocationsSettings>()
            ?? throw new InvalidOperationException("The catalog of configs names no CommonLocationsSettings.");
        MainProvider = ProviderByConfig(settings);
        SetupProvider(MainProvider);
    }

    private static LevelProviderSave GetProviderSave(string key)
    {
        var saves = StovanicSave.Instance.GetData<LevelsSaveDataMain>()!.Datas;
        if (!saves.TryGetValue(key, out var save)) saves[key] = save = CreateProviderSave(key);
        return save;
    }

    private static LevelProviderSave CreateProviderSave(string key)
    {
        var old = StovanicSave.Instance.GetData<CommonStatisticsManagerData>()!;
        return key == LevelsSaveDataMain.DefaultLevelKey && old.LevelsProgress is not null
            ? new LevelProviderSave(old, StovanicSave.Instance.GetData<CommonLevelsManagerSaveData>()!)
            : new LevelProviderSave();
    }

    private void TryExitSave() => Provider.TryExitSave();

    private void TellLevelCreated(CommonLevel? level) => OnLevelCreated?.Invoke(level);

    private void TellLevelDisposed(CommonLevel level) => OnLevelDisposed?.Invoke(level);
}
