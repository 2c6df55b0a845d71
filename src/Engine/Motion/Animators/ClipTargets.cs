namespace Farmstead.Engine;

/// <summary>What an animation clip moves below one animator, found once for all frames.</summary>
internal sealed class ClipTargets
{
    private readonly List<(List<float[]> Keys, Action<Vector4> Set)> _tracks = [];

    public ClipTargets(AnimationClip clip, SceneObject root)
    {
        foreach (var (place, keys) in clip.Tracks)
        {
            if (keys.Count == 0) continue;
            if (MovablePlace.Find(root, place, keys[0].Length - 1) is { } set) _tracks.Add((keys, set));
            else Log.Error($"{root.Path}: the clip {clip.Name} moves {place}, which is missing or cannot be moved.");
        }
    }

    /// <summary>Puts everything that a clip moves where it is at a time; tracks ease in and out between their keys.</summary>
    public void Apply(float time)
    {
        foreach (var (keys, set) in _tracks) set(Evaluate(keys, time));
    }

    private static Vector4 Evaluate(List<float[]> keys, float time)
    {
        var next = 0;
        while (next < keys.Count && keys[next][0] <= time) next++;
        if (next == 0 || next == keys.Count) return Read(keys[Math.Max(next - 1, 0)]);
        var (from, to) = (keys[next - 1], keys[next]);
        var share = (time - from[0]) / (to[0] - from[0]);
        return Vector4.Lerp(Read(from), Read(to), share * share * (3 - 2 * share));
    }

    private static Vector4 Read(float[] key)
    {
        var value = Vector4.Zero;
        for (var i = 1; i < key.Length && i <= 4; i++) value[i - 1] = key[i];
        return value;
    }
}
