using Farmstead.Core;
using Farmstead.Effects;

namespace Farmstead.DebugMenu;

/// <summary>Which cheat codes can be typed, and what each does.</summary>
public sealed class CheatsConfig : ConfigAsset, ISelfChecking
{
    /// <summary>Tells the statistics of each cheat.</summary>
    [Authored] public bool HasAnalytics { get; private set; } = true;

    /// <summary>The impact that is felt and heard when a cheat code was right.</summary>
    [Authored] public GameImpactInfo ActivateImpact { get; private set; } = new();

    [Authored] public List<CheatInfo> Cheats { get; private set; } = [];

    /// <summary>The window in which cheat codes are typed.</summary>
    [Authored, ResourceLink(typeof(CheatInputPopup))] public ResourceAssetLink CheatPopup { get; private set; } = new();

    public IEnumerable<string> FindMistakes()
    {
        foreach (var same in Cheats.GroupBy(static cheat => cheat.Key, StringComparer.OrdinalIgnoreCase)
            .Where(static same => same.Count() > 1))
            yield return $"{same.Count()} cheats have the code \"{same.Key}\".";
    }
}

[Authored]
public sealed class CheatInfo
{
    /// <summary>What the statistics call the cheat.</summary>
    public string AnalyticsKey { get; set; } = "";

    /// <summary>The cheat's code as it is typed, in letters of any size.</summary>
    [Guid] public string Key { get; set; } = "";

    public CheatImpl CheatConfig { get; set; } = null!;
}

/// <summary>What a cheat code does.</summary>
public abstract class CheatImpl
{
    public abstract void ActivateCheat();
}
