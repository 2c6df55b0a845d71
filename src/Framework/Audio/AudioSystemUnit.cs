using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Audio;

/// <summary>What a sound does when it is played while its group is silenced.</summary>
public enum DisabledGroupPlayType
{
    /// <summary>The sound waits until the group is heard again: right for music.</summary>
    Default = 0,

    /// <summary>The sound is left out: right for short ones, which would come too late.</summary>
    Skip = 1,
}

/// <summary>A sound of the game as features play it: what is heard, where in the mixer, how loud, and how it ends.</summary>
public sealed class AudioSystemUnit : ConfigAsset, ILoaded, ISelfChecking
{
    private float _pitchValue;

    /// <summary>
    /// The clips, of which one is chosen at each play. A sound without end goes on with another one whenever one has ended.
    /// </summary>
    [Authored(Needed = true)] public List<SoundClip> Clips { get; private set; } = [];

    /// <summary>The group of the mixer whose volume holds for the sound.</summary>
    [Authored] public MixerGroup? MixerGroup { get; private set; }

    /// <summary>Whether the sound plays until it is stopped, and never twice at once.</summary>
    [Authored] public bool IsLoop { get; private set; }

    /// <summary>How loud the sound is; 1 is as loud as recorded.</summary>
    [Authored(Needed = true), AudioRange(0, 1)] public float Volume { get; private set; } = 1;

    /// <summary>Whether the sound fades out when it is stopped.</summary>
    [Authored] public bool IsSaveStop { get; private set; }

    /// <summary>Seconds in which a stopped sound fades.</summary>
    [Authored] public float StopDuration { get; private set; } = 0.2f;

    [Authored] public DisabledGroupPlayType DisabledPlayType { get; private set; } = DisabledGroupPlayType.Skip;

    /// <summary>Whether the sound gets higher at each play in quick succession, and comes down again when it rests.</summary>
    [Authored] public bool HasPitch { get; private set; }

    /// <summary>The lowest pitch. The first play of a quick row is already one step higher.</summary>
    [Authored] public float PitchStartValue { get; private set; }

    [Authored] public float PitchMaxValue { get; private set; } = 4;

    /// <summary>The step up at each play.</summary>
    [Authored] public float PitchIncreaseValue { get; private set; } = 0.5f;

    /// <summary>How far the pitch comes down in a second.</summary>
    [Authored] public float PitchDicreasePerSecondValue { get; private set; } = 1;

    /// <summary>The features that change how the sound plays.</summary>
    [Authored] private List<AudioSystemUnitExt> _exts = [];

    /// <summary>1 is as recorded, 2 an octave up. It is held between the lowest and the highest pitch.</summary>
    public float PitchValue
    {
        get => _pitchValue;
        set => _pitchValue = value < PitchStartValue ? PitchStartValue : Math.Min(value, PitchMaxValue);
    }

    public void ResetPitch() => _pitchValue = Math.Min(PitchStartValue, PitchMaxValue);

    public T? GetExt<T>() where T : AudioSystemUnitExt
    {
        // A plain loop takes no new memory, which counts here: every single coin plays a sound and comes through these lines.
        foreach (var ext in _exts)
            if (ext is T found) return found;
        return null;
    }

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : AudioSystemUnitExt => (ext = GetExt<T>()) is not null;

    /// <summary>A sound that is loaded is about to be played, and the first press should already be heard.</summary>
    public void OnLoaded()
    {
        foreach (var clip in Clips) EngineHost.Current.Audio.Prepare(clip);
    }

    public IEnumerable<string> FindMistakes()
    {
        if (Clips.Count == 0) yield return "A unit needs at least one clip.";
        if (MixerGroup is null) yield return "A unit needs a mixer group, or it is never heard.";
        if (HasPitch && PitchStartValue <= 0) yield return "A pitch that rises must start above 0.";
    }
}

/// <summary>The base of all extensions that features add to a sound.</summary>
public abstract class AudioSystemUnitExt;
