using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Audio;

/// <summary>Changes to the mixer that features ask for and take back.</summary>
public sealed partial class AudioSystemManager
{
    private readonly Dictionary<string, AudioEffect> _effects = [];

    public void ApplyEffect(AudioEffectsConfig? config, bool isForce)
    {
        foreach (var effect in config?.Effects ?? []) effect.Apply(isForce);
    }

    public void ResetEffect(AudioEffectsConfig? config, bool isForce)
    {
        foreach (var effect in config?.Effects ?? []) effect.Reset(isForce);
    }

    public void ApplyEffect(EffectParameter effect, bool isForce, Action? callback) =>
        ApplyEffect(new ApplyEffectInfo(effect, isApply: true, isForce) { Callback = callback });

    public void ResetEffect(EffectParameter effect, bool isForce, Action? callback)
    {
        var info = new ApplyEffectInfo(effect, isApply: false, isForce) { Callback = callback };
        ApplyEffect(TryGetAudioEffect(effect.Parameter, out var changed) ? info with { Target = changed.DefaultValue } : info);
    }

    /// <summary>Without a number to change, the callback runs at once.</summary>
    public void ApplyEffect(ApplyEffectInfo info)
    {
        if (TryGetAudioEffect(info.ParameterInfo, out var effect)) effect.SetEffect(info);
        else info.Callback?.Invoke();
    }

    /// <summary>What joins all wishes for a number; false when the parameter names none.</summary>
    public bool TryGetAudioEffect(AudioParameter parameter, [NotNullWhen(true)] out AudioEffect? effect)
    {
        effect = null;
        if (!parameter.IsParameterCorrect || Mixer is null) return false;
        if (_effects.TryGetValue(parameter.ParameterName, out effect)) return true;
        Mixer.TryGet(parameter.ParameterName, out var defaultValue);
        _effects.Add(parameter.ParameterName, effect = new AudioEffect(parameter, Mixer, defaultValue));
        return true;
    }

    /// <summary>Gives all numbers their authored values.</summary>
    public void ResetAllEffects()
    {
        foreach (var name in _effects.Keys) Mixer?.Clear(name);
    }

    // The mixer outlives a restart, and the next manager takes its numbers for the usual ones.
    protected override void DestroyImpl()
    {
        ResetAllEffects();
        base.DestroyImpl();
    }
}
