namespace Farmstead.Cafe;

/// <summary>Knows the areas to which nobody steps aside: there stalls and other things hide people, or there is water.</summary>
internal sealed class CrowdCovers
{
    /// <summary>How much farther behind a stall people may step than their way leads.</summary>
    private const float Shoulder = 0.2f;

    private readonly List<Area> _stalls;
    private readonly List<Area> _all;

    public CrowdCovers(IEnumerable<Area> stalls, IEnumerable<Area> others)
    {
        _stalls = [.. stalls];
        _all = [.. _stalls, .. others];
    }

    public bool IsHidden(Vector2 feet)
    {
        foreach (var cover in _all)
            if (cover.Contains(feet)) return true;
        return false;
    }

    /// <summary>
    /// Whether a person who steps aside would be hidden by something that does not hide them where they stand, step into water,
    /// or go farther behind a stall.
    /// </summary>
    public bool IsHiddenAside(Vector2 from, Vector2 aside)
    {
        foreach (var cover in _all)
            if (cover.Contains(aside) && !cover.Contains(from)) return true;
        foreach (var stall in _stalls)
            if (stall.Contains(aside) && Math.Abs(aside.X - stall.Center.X) < Math.Abs(from.X - stall.Center.X) - Shoulder) return true;
        return false;
    }
}
