namespace Farmstead.Levels;

/// <summary>Checks the ids by which saves know upgrades and goals: they stay for good, so they say what the thing is.</summary>
internal static class SavedId
{
    /// <summary>An id that begins with the name of another thing of the same kind was left from what stood there before.</summary>
    public static IEnumerable<string> FindMistakes(string id, ConfigAsset? config, IReadOnlyList<ConfigAsset> all)
    {
        if (config is null || id.Split('_') is not [[var first, .. var others], ..]) yield break;
        var word = char.ToUpperInvariant(first) + others;
        if (!IsNamed(config) && all.FirstOrDefault(other => other.GetType() == config.GetType() && IsNamed(other)) is { } named)
            yield return $"\"{id}\" sounds like {named.AssetPath}, but it is {config.AssetPath}: what is new gets a new id.";

        bool IsNamed(ConfigAsset asset) => asset.AssetPath.Contains(word, StringComparison.Ordinal);
    }
}
