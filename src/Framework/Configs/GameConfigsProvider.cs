using Farmstead.Services;

namespace Farmstead.Configs;

/// <summary>Whoever names a class here gets the config of that class, so that the catalog has to hold one.</summary>
[AttributeUsage(AttributeTargets.GenericParameter)]
public sealed class FoundInCatalogAttribute : Attribute;

/// <summary>A list of config assets that is registered as a whole.</summary>
public sealed class GameConfigsCatalog : ConfigAsset, ISelfChecking
{
    [Authored] private List<ConfigAsset> _configs = [];

    public IReadOnlyList<ConfigAsset> Configs => _configs;

    public IEnumerable<string> FindMistakes()
    {
        var asked = EngineHost.Current.Assemblies.SelectMany(CodeRequests.FindMarked<FoundInCatalogAttribute>)
            .Select(static found => found.Class).Distinct();
        foreach (var type in asked)
            if (!_configs.Exists(config => config.GetType() == type))
                yield return $"The game looks here for a {type.Name} and finds none.";
    }
}

/// <summary>Finds config assets by their class, and among several of a class by a part of their name.</summary>
[NeedsAsset(DefaultCatalogResourcePath)]
public sealed class GameConfigsProvider : Singleton<GameConfigsProvider>
{
    public const string DefaultCatalogResourcePath = "_ConfigsCatalog";

    // A list beside the map: the order in which classes came first is the order of Configs.
    private readonly List<List<ConfigAsset>> _lists = [];
    private readonly Dictionary<Type, List<ConfigAsset>> _configsDictionary = [];

    public IEnumerable<ConfigAsset> Configs => _lists.SelectMany(l => l);

    public override void Initialize()
    {
        base.Initialize();
        if (Content.Load<GameConfigsCatalog>(DefaultCatalogResourcePath) is { } catalog) RegisterConfigs(catalog.Configs, false);
    }

    public void RegisterConfigs(IReadOnlyList<ConfigAsset> configs, bool clearBeforeRegister)
    {
        if (clearBeforeRegister)
        {
            _lists.Clear();
            _configsDictionary.Clear();
        }
        foreach (var config in configs)
        {
            if (!_configsDictionary.TryGetValue(config.GetType(), out var list))
                _lists.Add(_configsDictionary[config.GetType()] = list = []);
            if (!list.Contains(config)) list.Add(config);
        }
    }

    /// <summary>The config of exactly this class; of several the first whose name contains the key, else the first.</summary>
    public T? GetConfig<[FoundInCatalog] T>(string key = "") where T : ConfigAsset
    {
        if (!_configsDictionary.TryGetValue(typeof(T), out var list))
        {
            Log.Error($"Config not found {typeof(T).FullName}");
            return null;
        }
        return (T)(list.Find(c => c.Name.Contains(key, StringComparison.Ordinal)) ?? list[0]);
    }

    /// <summary>The config whose name contains the key, and no other one; an empty one when it is missing.</summary>
    public T GetOwnConfig<T>(string key) where T : ConfigAsset, new()
    {
        if (_configsDictionary.GetValueOrDefault(typeof(T))?.Find(c => c.Name.Contains(key, StringComparison.Ordinal)) is T found)
            return found;
        Log.Error($"No {typeof(T).Name} has \"{key}\" in its name.");
        return new T { Name = key };
    }
}

/// <summary>Registers configs as soon as its object exists.</summary>
public sealed class GameConfigsInstaller : Component
{
    [Authored] private GameConfigsCatalog? _catalog;
    [Authored] private List<ConfigAsset> _configs = [];
    [Authored] private bool _replaceRegisteredConfigs;

    protected override void OnCreated()
    {
        if (_catalog is not null) GameConfigsProvider.Instance.RegisterConfigs(_catalog.Configs, _replaceRegisteredConfigs);
        if (_configs.Count > 0) GameConfigsProvider.Instance.RegisterConfigs(_configs, false);
    }
}

/// <summary>How the program runs.</summary>
public sealed class CommonGameConfig : ConfigAsset
{
    /// <summary>Whether several fingers can press at the same time.</summary>
    [Authored] public bool MultiTouchEnabled { get; private set; }

    /// <summary>Frames a second at most; 0 takes as many as the display shows.</summary>
    [Authored] public int TargetFrameRate { get; private set; } = 60;

    /// <summary>How often the display is drawn for each frame; 0 does not wait for it, and may tear the picture.</summary>
    [Authored] public int VSyncCount { get; private set; } = 1;
}
