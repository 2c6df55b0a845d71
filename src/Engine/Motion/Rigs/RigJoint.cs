namespace Farmstead.Engine;

/// <summary>
/// A joint of a figure, with the number of the joint that carries it (-1: none) and its place in the drawing, y up.
/// </summary>
internal readonly record struct RigJoint(string Name, int Parent, Vector2 Place, Vector2 FromParent)
{
    /// <summary>Whether the figure's shadow hangs on the joint: it falls to the same side, wherever the figure turns.</summary>
    public bool IsShadow { get; } = Name == "shadow";

    /// <summary>Sorts joints so that each stands after the one that carries it.</summary>
    public static RigJoint[] Sort(IReadOnlyDictionary<string, RigBone> bones)
    {
        var sorted = new List<RigJoint>(bones.Count);
        var indexes = new Dictionary<string, int>();
        foreach (var name in bones.Keys) Add(name);
        return [.. sorted];

        int Add(string name)
        {
            if (indexes.TryGetValue(name, out var known)) return known;
            if (!bones.TryGetValue(name, out var bone)) return -1;
            indexes[name] = -1; // A circle of joints hangs on nothing.
            var parent = Add(bone.Parent);
            var place = new Vector2(bone.X, -bone.Y);
            sorted.Add(new RigJoint(name, parent, place, parent < 0 ? place : place - sorted[parent].Place));
            return indexes[name] = sorted.Count - 1;
        }
    }
}
