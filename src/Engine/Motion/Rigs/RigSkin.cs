namespace Farmstead.Engine;

/// <summary>
/// A skin, which a figure wears: parts for some slots, and colours for the whole figure. Skins can be put together, also at run
/// time.
/// </summary>
public sealed class RigSkin
{
    private readonly List<RigSkin> _added = [];

    public string Name { get; set; } = "";

    /// <summary>The skins of the rig that this skin builds on; later ones win.</summary>
    [Authored] public List<string> From { get; private set; } = [];

    /// <summary>
    /// The part of the drawing that the skin puts into each slot: every key that is none of the skin's other ones.
    /// </summary>
    [Authored(Rest = true)] public Dictionary<string, string> Parts { get; private set; } = [];

    /// <summary>The colours of the skin, which replace the drawing's colours of the same names.</summary>
    [Authored] public Dictionary<string, Color> Colors { get; private set; } = [];

    /// <summary>Puts another skin on top of this one.</summary>
    public void Add(RigSkin other) => _added.Add(other);

    public void Clear()
    {
        _added.Clear();
        From.Clear();
        Parts.Clear();
        Colors.Clear();
    }

    /// <summary>Notes all parts of the figure's drawing that the skin brings, from the bottom to the top.</summary>
    internal void Collect(Rig rig, Dictionary<string, string> parts, Dictionary<string, Color> colors, int depth = 0)
    {
        if (depth > 8) throw new InvalidOperationException($"The skin {Name} of {rig.Name} builds on itself.");
        foreach (var name in From)
            if (rig.Skins.TryGetValue(name, out var skin)) skin.Collect(rig, parts, colors, depth + 1);
        foreach (var (slot, part) in Parts) parts[slot] = part;
        foreach (var (color, value) in Colors) colors[color] = value;
        foreach (var skin in _added) skin.Collect(rig, parts, colors, depth + 1);
    }
}
