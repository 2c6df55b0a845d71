namespace Farmstead.Engine;

/// <summary>A group of sounds with a common volume, below another group or the master.</summary>
public sealed class MixerGroup : ConfigAsset
{
    [Authored] private List<string> _volumes = [];
    [Authored] private string _lowPass = "";

    /// <summary>
    /// Effects on all sounds of this group, each with the beginning of the names that its settings have among the mixer's
    /// numbers: with "MusicEcho", "MusicEchoWetMix" says how loud the echo is.
    /// </summary>
    [Authored] private Dictionary<GroupEffectKind, string> _effects = [];

    [Authored] public MixerGroup? Parent { get; private set; }

    /// <summary>
    /// The numbers of the mixer that turn this group of sounds up and down, in decibels. Each has an owner of its own, and they
    /// add up.
    /// </summary>
    public IReadOnlyList<string> VolumeParameters => _volumes;

    /// <summary>The number of the mixer that holds the highest frequency to be heard, in hertz; empty for none.</summary>
    public string LowPassParameter => _lowPass;

    public IReadOnlyDictionary<GroupEffectKind, string> Effects => _effects;

    /// <summary>The names of the sound groups from the master down, each followed by "/".</summary>
    public string Path => $"{Parent?.Path}{Name}/";
}

/// <summary>The mixer: the tree of sound groups and the numbers that the game may change in it.</summary>
public sealed class Mixer : ConfigAsset, ISelfChecking
{
    /// <summary>A sound that is quieter than this counts as silence.</summary>
    public const float SilentDecibels = -80;

    [Authored] private List<MixerGroup> _groups = [];
    [Authored(Signed = true)] private Dictionary<string, float> _parameters = [];
    private readonly Dictionary<string, float> _written = [];

    /// <summary>All groups of the sound mixer, parents before their children.</summary>
    public IReadOnlyList<MixerGroup> Groups => _groups;

    /// <summary>
    /// Finds the groups of the sound mixer with a name: the group itself and all groups below it; a path that ends in "/" gives
    /// the groups below it without itself. Parents come first.
    /// </summary>
    public List<MixerGroup> FindGroups(string path)
    {
        var below = path.EndsWith('/');
        var wanted = below ? path : path + "/";
        return [.. _groups
            .Where(g => below ? g.Path.StartsWith(wanted, StringComparison.Ordinal) && g.Path != wanted
                : ("/" + g.Path).Contains("/" + wanted, StringComparison.Ordinal))
            .OrderBy(g => g.Path.Count(c => c == '/'))];
    }

    /// <summary>
    /// The number that the game has set, else the authored one; false when the mixer has none of that name.
    /// </summary>
    public bool TryGet(string parameter, out float value) =>
        _written.TryGetValue(parameter, out value) || _parameters.TryGetValue(parameter, out value);

    /// <summary>What is wrong with the name of a number; none when the mixer has it.</summary>
    public string? Lacks(string parameter) => _parameters.ContainsKey(parameter) ? null
        : $"The mixer has no number \"{parameter}\".{Nearest.Hint(parameter, _parameters.Keys)}";

    /// <summary>Sets a number; false when the mixer has none of that name.</summary>
    public bool Set(string parameter, float value)
    {
        if (!_parameters.ContainsKey(parameter)) return false;
        _written[parameter] = value;
        return true;
    }

    /// <summary>Takes back a change: the number from the content files counts again.</summary>
    public void Clear(string parameter) => _written.Remove(parameter);

    public IEnumerable<string> FindMistakes()
    {
        foreach (var group in _groups)
        {
            if (group.Parent is { } parent && !_groups.Contains(parent))
                yield return $"{group.Name} lies below {parent.Name}, which is no group of this mixer.";
            foreach (var name in group.VolumeParameters.Append(group.LowPassParameter))
                if (name.Length > 0 && !_parameters.ContainsKey(name))
                    yield return $"{group.Name} follows the number \"{name}\", which this mixer does not have.";
            foreach (var (kind, prefix) in group.Effects)
            {
                var known = GroupEffect.Create(kind, prefix, SoundClip.SampleRate).Numbers;
                foreach (var name in _parameters.Keys)
                    if (name.StartsWith(prefix, StringComparison.Ordinal) && !known.Contains(name))
                        yield return $"{kind} of {group.Name} has no setting \"{name}\".{Nearest.Hint(name, known)}";
            }
        }
    }

    /// <summary>How loud a group of sounds is heard, all groups above it counted in, as a factor.</summary>
    internal float Gain(MixerGroup? group)
    {
        float decibels = 0;
        for (; group is not null; group = group.Parent)
            for (var i = 0; i < group.VolumeParameters.Count; i++)
                if (TryGet(group.VolumeParameters[i], out var own)) decibels += Math.Max(own, SilentDecibels);
        return decibels <= SilentDecibels ? 0 : MathF.Pow(10, decibels / 20);
    }

    /// <summary>
    /// The highest frequency to be heard of a group of sounds: the lowest limit of the group and those above it, in hertz; 0
    /// for none.
    /// </summary>
    internal float LowPass(MixerGroup? group)
    {
        float lowest = 0;
        for (; group is not null; group = group.Parent)
            if (TryGet(group.LowPassParameter, out var own) && own > 0 && (lowest == 0 || own < lowest)) lowest = own;
        return lowest;
    }
}
