namespace Farmstead.Engine;

/// <summary>
/// A movement that an animator plays. Without tracks it stands for the rig's animation of its name; with tracks it moves places
/// of the object tree, below the animator. One that only has a name is written as that name.
/// </summary>
public sealed class AnimationClip : ConfigAsset, ITimeline, ILoaded, IPlainValue
{
    /// <summary>The length of the clip in seconds; left out, the last key's time.</summary>
    [Authored] public float Length { get; private set; }

    /// <summary>Whether the animation starts again at its end.</summary>
    [Authored] public bool Loop { get; private set; }

    /// <summary>Words that a clip sends to the components beside the animator, each at its time.</summary>
    [Authored] private List<ClipEvent> _events = [];

    /// <summary>
    /// The values that a clip moves, by place ("panel/rect.scale", "lid.turn", "glow/CanvasGroup.alpha"): rows of a time and
    /// one to four numbers.
    /// </summary>
    [Authored(Signed = true)] private Dictionary<string, List<float[]>> _tracks = [];

    public AnimationClip() { }

    /// <summary>Makes a clip that stands for the animation of that name in the figure's rig.</summary>
    public AnimationClip(string name) => Name = name;

    public IReadOnlyList<ClipEvent> Events => _events;

    internal IReadOnlyDictionary<string, List<float[]>> Tracks => _tracks;

    public void OnLoaded()
    {
        if (Length <= 0) Length = _tracks.Values.Select(keys => keys.Count == 0 ? 0 : keys[^1][0]).DefaultIfEmpty().Max();
    }

    public bool TryRead(object value)
    {
        Name = value as string ?? "";
        return Name.Length > 0;
    }
}
