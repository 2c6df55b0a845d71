using Farmstead.Life;

namespace Farmstead.Audio;

/// <summary>A sound with a place in the level: the nearer it is to the middle of the view, the louder.</summary>
public sealed class Sound3dSfxSource : Component
{
    /// <summary>Names that part of the volume that depends on how far away the sound is.</summary>
    [Authored] private string _key = "Distance";

    [Authored] private AudioSystemUnit? _sound;

    /// <summary>The volume by how near the sound is: 0 at the collider's edge, 1 in its middle.</summary>
    [Authored] private Curve _volumeCurve = new();

    /// <summary>The sound's place and how far it is heard. Nothing collides with it.</summary>
    [Authored(Own = true)] private BoxCollider _sourceCollider = null!;

    [Authored] private PlayType _playType;

    /// <summary>What happens to the sound when its component is switched off.</summary>
    [Authored] private DisableType _disableType = DisableType.ForgetUnit;

    private AudioSystemUnit? _currentAudioUnit;
    private AudioSystemSource? _unit;
    private int _playIndex;
    private float _size;

    public enum PlayType
    {
        /// <summary>Each request starts the sound anew, even while it is still heard.</summary>
        Default = 0,

        /// <summary>A sound that plays already simply goes on.</summary>
        PlayExisted = 1,
    }

    public enum DisableType
    {
        /// <summary>The sound plays on at the volume that it has.</summary>
        None = 0,

        /// <summary>The sound plays on, and its volume no longer follows its distance.</summary>
        ForgetUnit = 1,

        Stop = 2,
    }

    /// <summary>How loud the sound is at its distance, from 0 to 1.</summary>
    public float Volume { get; private set; }

    public bool IsPlaying => IsDriving && _unit!.IsPlaying;

    // The sound may have ended, and its source may play for somebody else by now.
    private bool IsDriving => _unit.Exists() && _unit.PlayIndex == _playIndex && !_unit.IsFree;

    /// <summary>Sets what the source plays from now on.</summary>
    public void SetSounds(AudioSystemUnit? sound) => _currentAudioUnit = sound;

    public void Play() => Play(_currentAudioUnit);

    public void Play(AudioSystemUnit? sound)
    {
        if (sound is null) return;
        Stop();
        var manager = AudioSystemManager.Instance;
        _unit = _playType == PlayType.PlayExisted ? manager.PlayExisted(sound) : manager.Play(sound);
        _playIndex = _unit?.PlayIndex ?? 0;
        RefreshVolume();
    }

    public void Stop()
    {
        // A sound that is stopped keeps the volume for its distance: without it, a distant sound would fade out from full
        // volume.
        if (IsDriving && AudioSystemManager.IsCreated) AudioSystemManager.Instance.Stop(_unit);
        ForgetPreviousUnit();
    }

    /// <summary>What plays goes on, and its volume no longer follows its distance.</summary>
    public void ForgetPreviousUnit() => _unit = null;

    protected override void OnCreated()
    {
        _currentAudioUnit ??= _sound;
        _size = _sourceCollider.WorldBounds.Size.X / 2;
        _sourceCollider.Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (IsDriving) RefreshVolume();
        else ForgetPreviousUnit();
    }

    protected override void OnDisabled()
    {
        if (_disableType == DisableType.ForgetUnit) ForgetPreviousUnit();
        if (_disableType == DisableType.Stop) Stop();
    }

    protected override void OnDestroyed() => Stop();

    private void RefreshVolume()
    {
        if (GameContainer.Instance.PlayableGameCenterPoint is not { } center) return;
        // Depth only orders the pictures and is no part of a sound's distance.
        var away = center.Position - _sourceCollider.Transform.Position;
        var nearness = 1 - new Vector2(away.X, away.Y).Length() / _size;
        Volume = nearness > 0 ? _volumeCurve.Evaluate(nearness) : 0;
        if (IsDriving) _unit!.Volumes.SetValue(_key, Volume);
    }
}
