namespace Farmstead.Configs;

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

/// <summary>
/// Marks a type parameter: whoever names a class there gets the config of that class, so that the catalog has to hold one.
/// </summary>
[AttributeUsage(AttributeTargets.GenericParameter)]
public sealed class FoundInCatalogAttribute : Attribute;
