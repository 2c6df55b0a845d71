namespace Farmstead.Audio;

/// <summary>The short way to play sounds. Playing nothing does not wake the sound manager.</summary>
public static class AudioUtils
{
    /// <summary>The quietest volume that is heard: lower volumes count as silence.</summary>
    public const float MinVolumeThreshold = 0.001f;

    public static AudioSystemSource? Play(AudioSystemUnit? unit) => unit is null ? null : AudioSystemManager.Instance.Play(unit);

    public static void Stop(AudioSystemUnit? unit)
    {
        if (unit is not null) AudioSystemManager.Instance.Stop(unit);
    }

    public static void Stop(AudioSystemSource? source)
    {
        if (source is not null) AudioSystemManager.Instance.Stop(source);
    }

    /// <summary>Changes a number of the mixer until <see cref="Reset(EffectParameter, bool, Action?)"/>.</summary>
    public static void Apply(EffectParameter effect, bool isForce, Action? callback) =>
        AudioSystemManager.Instance.ApplyEffect(effect, isForce, callback);

    public static void Reset(EffectParameter effect, bool isForce, Action? callback) =>
        AudioSystemManager.Instance.ResetEffect(effect, isForce, callback);

    public static void Apply(AudioEffectsConfig? config, bool isForce)
    {
        if (config is not null) AudioSystemManager.Instance.ApplyEffect(config, isForce);
    }

    public static void Reset(AudioEffectsConfig? config, bool isForce)
    {
        if (config is not null) AudioSystemManager.Instance.ResetEffect(config, isForce);
    }

    /// <summary>Turns the mixer's decibels into the volume that a slider shows.</summary>
    public static float DecibelsToVolume(float decibels)
    {
        var volume = MathF.Pow(10, decibels / 20);
        return volume <= MinVolumeThreshold ? 0 : volume;
    }

    public static float VolumeToDecibels(float volume) =>
        volume <= MinVolumeThreshold ? Mixer.SilentDecibels : 20 * MathF.Log10(volume);
}
