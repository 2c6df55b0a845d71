using Farmstead.Core;

namespace Farmstead.Audio;

/// <summary>
/// A fade of one playing sound: which of the volumes that are multiplied for it changes, to what value, and how fast.
/// </summary>
public readonly record struct ApplyVolumeInfo(
    string Key, float Target, float Duration, Curve? Curve = null, Action? Callback = null);

/// <summary>
/// Plays one sound at a time. How loud it is follows from layers that multiply, so that several owners can each turn it down
/// for a reason of their own.
/// </summary>
public sealed class AudioSystemSource : Component
{
    /// <summary>The layer of the sound's own volume.</summary>
    public const string UnitVolumeKey = "Unit";

    private readonly List<int> _blockKeys = [];
    private readonly Dictionary<string, Tween> _volumeTweens = [];
    private Voice _voice = null!;
    private AudioSourceStateController _stateController = null!;
    private SmoothDisableSourceState _smoothDisableState = null!;
    private DisableSourceState _disableState = null!;

    public GroupContainer Group { get; private set; } = null!;

    public AudioSystemUnit? Unit { get; private set; }

    /// <summary>How the sound was last silenced or let go.</summary>
    public AudioActivity LastChangeActivity { get; private set; }

    /// <summary>Whether the sound's group, or somebody else, keeps it from being heard.</summary>
    public bool IsBlocked { get; private set; }

    public FloatValuesList Volumes { get; } = new();

    /// <summary>Grows whenever the source begins another sound: whoever has played one can tell whether it still plays.</summary>
    public int PlayIndex { get; private set; }

    public bool IsPlaying => _voice.IsPlaying;

    /// <summary>Whether the source plays, or waits to go on.</summary>
    public bool IsSourceAvailable => IsPlaying || IsBlocked;

    /// <summary>Whether the sound was stopped for good and is fading out.</summary>
    public bool IsStopping => _smoothDisableState.IsStopping;

    /// <summary>Whether the next sound may take this source.</summary>
    public bool IsFree => !IsSourceAvailable && !IsStopping;

    public void Create(GroupContainer group)
    {
        Group = group;
        _voice = EngineHost.Current.Audio.CreateVoice();
        _stateController = new AudioSourceStateController(this, _voice);
        _smoothDisableState = _stateController.GetState<SmoothDisableSourceState>()!;
        _disableState = _stateController.GetState<DisableSourceState>()!;
        Volumes.OnValueRefreshed += () => _voice.Volume = Volumes.Multiplication;
    }

    /// <summary>Lets the source forget what it did before and play a sound from the beginning.</summary>
    public void Setup(AudioSystemUnit unit)
    {
        PlayIndex++;
        Unit = unit;
        foreach (var tween in _volumeTweens.Values) tween.Kill();
        _volumeTweens.Clear();
        _blockKeys.Clear();
        Volumes.Clear();
        IsBlocked = false;
        if (unit.HasPitch) unit.PitchValue += unit.PitchIncreaseValue;
        _voice.Pitch = unit.TryGetExt<AudioPitchExt>(out var pitch) ? pitch.NextPitch()
            : !unit.HasPitch && MathUtils.IsEquals(unit.PitchValue, 0) ? 1 : unit.PitchValue;
        _voice.Group = unit.MixerGroup;
        _voice.Clip = unit.Clips.Count < 2 ? unit.Clips[0]
            : unit.TryGetExt<AudioProgrammeExt>(out var programme) ? programme.Choose(unit.Clips) : unit.Clips.GetRandomElement();
        Volumes.SetValue(UnitVolumeKey, unit.Volume);
        _voice.Loop = unit.IsLoop;
        _voice.Next = unit is { IsLoop: true, Clips.Count: > 1 } ? ChooseAnother : null;
        _voice.Stop();
        _stateController.Reset();
        _stateController.TryChangeState();
    }

    /// <summary>Silences the source or lets it go, as its group and its own switches want.</summary>
    public void ApplyActivity(AudioActivity activity)
    {
        LastChangeActivity = activity;
        IsBlocked = !Group.IsAudioEnabled || _blockKeys.Count > 0;
        _stateController.TryChangeState();
        if (IsBlocked && IsStopping) _stateController.ChangeState(_disableState);
    }

    /// <summary>Silences this source alone, or lets it go.</summary>
    public void SwitchActivity(AudioActivity activity)
    {
        if (activity.SwitchType == GroupSwitchType.None) return;
        activity.ApplyTo(_blockKeys);
        ApplyActivity(activity);
    }

    public bool IsCorrect(AudioSystemUnit unit) => Unit == unit && !IsFree;

    /// <summary>Stops the sound for good, fading out if it is made to.</summary>
    public void Disable()
    {
        if (Group.Manager.Config.HasDebug) Log.Info($"====Disable AUDIO: {Unit?.Name}");
        if (IsStopping) return;
        _stateController.ChangeState(Unit is { IsSaveStop: true } && !IsBlocked ? _smoothDisableState : _disableState);
    }

    /// <summary>Fades a layer in real time. One that is not there is left alone, and nobody is called back.</summary>
    public void ApplyVolume(ApplyVolumeInfo info)
    {
        var key = info.Key;
        if (!Volumes.TryGetValue(key, out _)) return;
        if (_volumeTweens.TryGetValue(key, out var running)) running.Kill();
        var tween = Tween.To(() => Volumes.GetValue(key), value => Volumes.SetValue(key, value), info.Target, info.Duration)
            .WithEase(info.Curve is null ? Ease.Linear : Ease.Custom, info.Curve).InRealTime().WithTag(this);
        if (info.Callback is { } callback) tween.OnComplete(callback);
        _volumeTweens[key] = tween;
    }

    /// <summary>Frees a source that was stopped for good: nobody needs to let it go any more.</summary>
    internal void Release()
    {
        _blockKeys.Clear();
        IsBlocked = false;
    }

    /// <summary>Nobody wants to hear the same tune twice running.</summary>
    private SoundClip ChooseAnother() => Unit!.TryGetExt<AudioProgrammeExt>(out var programme) ? programme.Choose(Unit.Clips)
        : Unit.Clips.GetRandomElement(_voice.Clip!) ?? _voice.Clip!;

    protected override void OnDestroyed() => _voice?.Stop();
}
