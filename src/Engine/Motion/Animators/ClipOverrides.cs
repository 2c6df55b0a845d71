namespace Farmstead.Engine;

/// <summary>Clips that one animator plays in place of its controller's.</summary>
public sealed class ClipOverrides(AnimatorController controller)
{
    private readonly Dictionary<string, AnimationClip> _clips =
        controller.Clips.DistinctBy(clip => clip.Name).ToDictionary(clip => clip.Name);

    public AnimatorController Controller { get; } = controller;

    /// <summary>The clips that the animator plays now, by the name of the controller's clip.</summary>
    public IReadOnlyDictionary<string, AnimationClip> Clips => _clips;

    /// <summary>
    /// The animation clip that is played in place of the one with this name. A name that the animator's controller does not
    /// play is ignored. A running clip changes when its state is entered again.
    /// </summary>
    public AnimationClip? this[string name]
    {
        get => _clips.GetValueOrDefault(name);
        set
        {
            if (value is not null && _clips.ContainsKey(name)) _clips[name] = value;
        }
    }
}
