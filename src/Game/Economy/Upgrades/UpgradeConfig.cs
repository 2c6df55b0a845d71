namespace Farmstead.Economy;

/// <summary>Something that the player can buy once on a level. What it costs and how strong it is stands in the level.</summary>
public sealed class UpgradeConfig : ConfigAsset, ICheckedAmongAll
{
    /// <summary>
    /// Names of the upgrade, of which a level shows one. Upgrades of the same config on a level get different ones, and so do
    /// levels.
    /// </summary>
    [Authored(Text = true, Optional = true, Distinct = true)] public List<string> Titles { get; private set; } = [];

    /// <summary>
    /// Whether the names are to be read one after the other, such as "a third chair" and "a fourth chair": then each level begins
    /// with the first one.
    /// </summary>
    [Authored] public bool AreTitlesInOrder { get; private set; }

    /// <summary>What the upgrade does, in words that are chosen in the same way as its name.</summary>
    [Authored(Text = true, Optional = true)] public List<string> Descriptions { get; private set; } = [];

    [Authored(Needed = true)] public Sprite? Sprite { get; private set; }

    /// <summary>The upgrade's picture while it is offered as a bargain.</summary>
    [Authored] public Sprite? SpecialSprite { get; private set; }

    /// <summary>Whether the row of the upgrade in the list shows how much the upgrade adds.</summary>
    [Authored] public bool ShouldShowValueInUi { get; private set; }

    /// <summary>What the upgrade does.</summary>
    [Authored] public UpgradeImpl UpgradeImpl { get; private set; } = null!;

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all) =>
        FindSharedDescriptions(all).Concat(FindOtherStation(all));

    private IEnumerable<string> FindSharedDescriptions(IReadOnlyList<ConfigAsset> all) =>
        from other in all.OfType<UpgradeConfig>().TakeWhile(other => other != this)
        where (other.UpgradeImpl.AnalyticsCategory, other.UpgradeImpl.AnalyticsId)
            != (UpgradeImpl.AnalyticsCategory, UpgradeImpl.AnalyticsId)
        from text in Descriptions.Intersect(other.Descriptions)
        select $"{other.AssetPath} does something else and has the same description \"{text}\".";

    /// <summary>A file that holds one kind of station holds the upgrades of that station.</summary>
    private IEnumerable<string> FindOtherStation(IReadOnlyList<ConfigAsset> all)
    {
        var file = AssetPath[..(AssetPath.LastIndexOf('/') + 1)];
        if (file.Length == 0) yield break;
        var beside = all.OfType<StationConfig>().Where(station => station.AssetPath.StartsWith(file, StringComparison.Ordinal));
        if (beside.ToList() is [var station] && station.Id != UpgradeImpl.AnalyticsId)
            yield return $"This upgrade of {station.Id} is for {UpgradeImpl.AnalyticsId}.";
    }
}
