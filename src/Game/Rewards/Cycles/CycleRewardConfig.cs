using Farmstead.Core;
using Farmstead.States;

namespace Farmstead.Rewards;

/// <summary>
/// Rewards that the player can take again and again: for nothing, for an advert or for a price, with waits in between.
/// </summary>
public sealed class CycleRewardConfig : ConfigAsset
{
    /// <summary>The cycle's name in saves.</summary>
    [Authored] public string Id { get; private set; } = "";

    /// <summary>The round, from its first state on.</summary>
    [Authored] public StateContainer StateContainer { get; private set; } = null!;

    /// <summary>What the cycle gives, and what else belongs to it.</summary>
    [Authored] public List<InfoExt> InfoExts { get; private set; } = [];
}

/// <summary>Adds something to a cycle.</summary>
public abstract class InfoExt;

/// <summary>A config that has its part in the running cycle.</summary>
public interface ICreatableInfoExt
{
    EntityExt CreateEntityExt { get; }
}

/// <summary>How the cycle looks in some place.</summary>
public sealed class ViewInfoExt : InfoExt
{
    /// <summary>The place; see <see cref="ViewTag"/>.</summary>
    [Authored(Words = typeof(ViewTag))] public string Tag { get; private set; } = ViewTag.Default;

    [Authored] public ResourceAssetLink ViewPrefab { get; private set; } = new();
}

/// <summary>The places that show cycles.</summary>
public static class ViewTag
{
    public const string Default = "Default";
    public const string Banner = "Banner";
}
