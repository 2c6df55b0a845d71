namespace Farmstead.Engine;

/// <summary>
/// The way of a group's sounds through its effects. As long as none of them changes anything, the sounds go past it. All of it
/// happens under the lock of the sound thread.
/// </summary>
internal sealed class SoundBus(SoundBus? parent, IReadOnlyList<GroupEffect> effects)
{
    private float[] _samples = [];
    private int _length;

    public bool IsHeard { get; private set; }

    /// <summary>
    /// Makes the ways of all groups, parents before their children. A group without effects goes the way of its parent.
    /// </summary>
    public static Dictionary<MixerGroup, SoundBus> Create(Mixer mixer, int rate)
    {
        var buses = new Dictionary<MixerGroup, SoundBus>();
        foreach (var group in mixer.Groups.OrderBy(static group => group.Path.Count(static letter => letter == '/')))
        {
            var parent = group.Parent is null ? null : buses.GetValueOrDefault(group.Parent);
            if (group.Effects.Count > 0)
                buses[group] = new SoundBus(
                    parent, [.. group.Effects.Select(effect => GroupEffect.Create(effect.Key, effect.Value, rate))]);
            else if (parent is not null) buses[group] = parent;
        }
        return buses;
    }

    public void Follow(Mixer mixer)
    {
        IsHeard = false;
        for (var i = 0; i < effects.Count; i++)
        {
            effects[i].Follow(mixer);
            IsHeard |= effects[i].IsHeard;
        }
    }

    public void Open(int length)
    {
        if (_samples.Length < length) _samples = new float[length];
        _length = length;
        _samples.AsSpan(0, length).Clear();
    }

    /// <summary>Where the group's sounds are mixed: here, on the way of a parent, or with all others.</summary>
    public Span<float> Target(Span<float> stereo) =>
        IsHeard ? _samples.AsSpan(0, _length) : parent is null ? stereo : parent.Target(stereo);

    /// <summary>Changes what was mixed here and hands it on.</summary>
    public void Close(Span<float> stereo)
    {
        var samples = _samples.AsSpan(0, _length);
        for (var i = 0; i < effects.Count; i++)
            if (effects[i].IsHeard) effects[i].Change(samples);
        var target = parent is null ? stereo : parent.Target(stereo);
        for (var i = 0; i < samples.Length; i++) target[i] += samples[i];
    }
}
