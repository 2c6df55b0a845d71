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

    /// <summary>The shape of somebody who is smaller, rounder or taller than the drawing, by joints.</summary>
    [Authored] public Dictionary<string, JointBuild> Build { get; private set; } = [];

    /// <summary>Puts another skin on top of this one.</summary>
    public void Add(RigSkin other) => _added.Add(other);

    public void Clear()
    {
        _added.Clear();
        From.Clear();
        Parts.Clear();
        Colors.Clear();
        Build.Clear();
    }

    /// <summary>Puts all that the skin and those that it builds on bring into one, from the bottom to the top.</summary>
    internal void CopyTo(RigSkin all, Rig rig, int depth = 0)
    {
        if (depth > 8) throw new InvalidOperationException($"The skin {Name} of {rig.Name} builds on itself.");
        foreach (var name in From)
            if (rig.Skins.TryGetValue(name, out var skin)) skin.CopyTo(all, rig, depth + 1);
        foreach (var (slot, part) in Parts) all.Parts[slot] = part;
        foreach (var (color, value) in Colors) all.Colors[color] = value;
        foreach (var (joint, build) in Build) all.Build[joint] = build;
        foreach (var skin in _added) skin.CopyTo(all, rig, depth + 1);
    }
}
