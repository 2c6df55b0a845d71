using Farmstead.Services;

namespace Farmstead.Configs;

/// <summary>Finds config assets by their class, and among several of a class by a part of their name.</summary>
[NeedsAsset(DefaultCatalogResourcePath)]
public sealed class GameConfigsProvider : Singleton<GameConfigsProvider>
{
    public const string DefaultCatalogResourcePath = "_ConfigsCatalog";

    // The game's configs in lists, one for each class, in the order in which the classes came first; the map beside them only
    // finds a list by its class.
    private readonly List<List<ConfigAsset>> _lists = [];
    private readonly Dictionary<Type, List<ConfigAsset>> _configsDictionary = [];

    public IEnumerable<ConfigAsset> Configs => _lists.SelectMany(l => l);

    public override void Initialize()
    {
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

    /// <summary>
    /// Finds the game's config of exactly this class; of several, the first whose name contains the key, else the first.
    /// </summary>
    public T? GetConfig<[FoundInCatalog] T>(string key = "") where T : ConfigAsset
    {
        if (!_configsDictionary.TryGetValue(typeof(T), out var list))
        {
            Log.Error($"Config not found {typeof(T).FullName}");
            return null;
        }
        return (T)(list.Find(c => c.Name.Contains(key, StringComparison.Ordinal)) ?? list[0]);
    }

    /// <summary>The config whose name contains the key, and no other one; an empty config when it is missing.</summary>
    public T GetOwnConfig<T>(string key) where T : ConfigAsset, new()
    {
        if (_configsDictionary.GetValueOrDefault(typeof(T))?.Find(c => c.Name.Contains(key, StringComparison.Ordinal)) is T found)
            return found;
        Log.Error($"No {typeof(T).Name} has \"{key}\" in its name.");
        return new T { Name = key };
    }
}
