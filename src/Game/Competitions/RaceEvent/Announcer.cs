using Farmstead.Core;

namespace Farmstead.Competitions;

/// <summary>Something that is called out during a race when its moment comes.</summary>
public abstract class AnnouncerData
{
    /// <summary>What is said; one of them each time.</summary>
    [Authored(Text = true)] private List<string> _texts = [];

    public string RandomText => _texts.GetRandomElement() ?? "";
}

/// <summary>The player falls behind.</summary>
public sealed class PlaceDownData : AnnouncerData
{
    /// <summary>It is not said again before.</summary>
    [Authored] public TimeInfo TimeBetweenShows { get; private set; }
}

/// <summary>The player is near the target. The texts have {0} for what is missing.</summary>
public sealed class ReachTargetData : AnnouncerData
{
    /// <summary>It is said when so much is missing.</summary>
    [Authored] public List<int> LeftCount { get; private set; } = [];
}

/// <summary>The player has half of what is needed.</summary>
public sealed class TargetMiddleData : AnnouncerData;
