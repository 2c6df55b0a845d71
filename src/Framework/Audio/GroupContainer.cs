using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Audio;

/// <summary>The reasons why a sound that was to be played was heard or not.</summary>
public enum AudioPlayResult
{
    None = 0,
    Success = 1,

    /// <summary>The sound's group is silenced: the sound waits or was left out.</summary>
    DisableGroup = 2,

    /// <summary>The sound was not played: there is none, it has no clips, or it belongs to no group of the mixer.</summary>
    EmptyUnit = 3,
}

/// <summary>Plays the sounds of one mixer group, as long as nobody silences the group.</summary>
public sealed class GroupContainer
{
    private readonly List<int> _blockKeys = [];
    private readonly List<AudioSystemUnit> _pitchUnits = [];
    private readonly AudioPool _pool;

    public GroupContainer(AudioSystemManager manager, MixerGroup group, GroupContainer? parent)
    {
        Manager = manager;
        Group = group;
        Index = parent is null ? 0 : parent.Index + 1;
        Path = $"{parent?.Path}{group.Name}/";
        parent?.ChildGroups.Add(group, this);
        _pool = new AudioPool(this);
    }

    /// <summary>Raised after every play of a sound in this group.</summary>
    public event Action<AudioSystemSource>? OnPlayEvent;

    public AudioSystemManager Manager { get; }

    public MixerGroup Group { get; }

    /// <summary>How many groups of the sound mixer are above this one.</summary>
    public int Index { get; }

    /// <summary>The names of the mixer groups from the master down, each followed by "/".</summary>
    public string Path { get; }

    /// <summary>The mixer groups directly below this one.</summary>
    public Dictionary<MixerGroup, GroupContainer> ChildGroups { get; } = [];

    public AudioActivity LastAudioActivity { get; private set; } = AudioActivity.Default;

    public bool IsAudioEnabled => _blockKeys.Count == 0;

    /// <summary>All sound sources of the mixer group, also those that play nothing now.</summary>
    public IReadOnlyList<AudioSystemSource> Sources => _pool.Sources;

    public AudioGroupCreateInfo? CreateInfo => Manager.Config.GroupCreateInfo(Group);

    public AudioSystemSource? Play(AudioSystemUnit? unit, out AudioPlayResult result)
    {
        result = AudioPlayResult.EmptyUnit;
        if (unit is null || unit.Clips.Count == 0) return null;
        result = IsAudioEnabled ? AudioPlayResult.Success : AudioPlayResult.DisableGroup;
        if (!IsAudioEnabled && unit.DisabledPlayType == DisabledGroupPlayType.Skip) return null;
        if (Manager.Config.HasDebug) Log.Info($"====PLAY AUDIO: {unit.Name}");
        if (unit.HasPitch && !_pitchUnits.Contains(unit))
        {
            unit.ResetPitch();
            _pitchUnits.Add(unit);
        }
        var source = GetPlaySource(unit);
        source.Setup(unit);
        source.ApplyActivity(LastAudioActivity);
        OnPlayEvent?.Invoke(source);
        return source;
    }

    /// <summary>
    /// Finds the sound source that plays a sound already or waits to go on with it; if there is none, plays the sound anew.
    /// </summary>
    public AudioSystemSource? PlayExisted(AudioSystemUnit? unit, out AudioPlayResult result)
    {
        result = AudioPlayResult.Success;
        return TryGetExisted(unit, out var source) ? source : Play(unit, out result);
    }

    public bool TryGetExisted(AudioSystemUnit? unit, [NotNullWhen(true)] out AudioSystemSource? source)
    {
        source = null;
        return unit is not null && _pool.TryGetUnit(unit, out source);
    }

    /// <summary>
    /// The source for a new play of a sound. A sound without end begins anew where it already plays; every other sound takes a
    /// free source. A source that is fading out may do so to its end: it would click.
    /// </summary>
    public AudioSystemSource GetPlaySource(AudioSystemUnit unit)
    {
        if (unit.IsLoop)
            foreach (var source in _pool.Sources)
                if (source.IsCorrect(unit) && !source.IsStopping) return source;
        return _pool.FreeSource;
    }

    /// <summary>Stops every source of the mixer group that plays a certain sound.</summary>
    public void Stop(AudioSystemUnit? unit)
    {
        if (unit is null) return;
        if (Manager.Config.HasDebug) Log.Info($"====STOP AUDIO: {unit.Name}");
        foreach (var source in _pool.Sources)
            if (source.IsCorrect(unit)) source.Disable();
    }

    /// <summary>Silences this mixer group with everything below it, or lets it go.</summary>
    public void SwitchActiveMixerGroup(AudioActivity activity)
    {
        if (activity.SwitchType == GroupSwitchType.None) return;
        if (Manager.Config.HasDebug)
            Log.Info($"SwitchActiveMixerGroup {Path} {activity.Source} {activity.IsActive} {activity.SwitchType}");
        LastAudioActivity = activity;
        activity.ApplyTo(_blockKeys);
        foreach (var source in _pool.Sources)
            if (source.IsSourceAvailable) source.ApplyActivity(activity);
        foreach (var child in ChildGroups.Values) child.SwitchActiveMixerGroup(activity);
    }

    internal void DestroyFreeSources() => _pool.DestroyFree();

    /// <summary>Lets the pitches of sounds that were played in quick succession come down again.</summary>
    internal void Update(float deltaTime)
    {
        for (var i = _pitchUnits.Count - 1; i >= 0; i--)
        {
            var unit = _pitchUnits[i];
            unit.PitchValue -= unit.PitchDicreasePerSecondValue * deltaTime;
            if (unit.PitchValue <= unit.PitchStartValue) _pitchUnits.RemoveAt(i);
        }
    }
}
