namespace Farmstead.Engine;

/// <summary>What a dressed figure shows: a part for each slot, and a picture of every part in its colours.</summary>
internal sealed class RigLook(Rig rig, int[] slots, IReadOnlyDictionary<string, Color> colors)
{
    private Sprite?[] _pictures = [];

    /// <summary>
    /// The picture part in each slot of an animated figure while no animation puts another one there; -1 is none.
    /// </summary>
    public int[] Slots { get; } = slots;

    public IReadOnlyDictionary<string, Color> Colors { get; } = colors;

    /// <summary>How the figure's shape differs from the drawing, in the order of the joints.</summary>
    public required JointBuild[] Build { get; init; }

    public Sprite? Picture(int part)
    {
        if (part < _pictures.Length && _pictures[part] is { } known) return known;
        if (part >= _pictures.Length) Array.Resize(ref _pictures, Math.Max(part + 1, 2 * _pictures.Length));
        return _pictures[part] = rig.Cut(part, Colors);
    }
}
