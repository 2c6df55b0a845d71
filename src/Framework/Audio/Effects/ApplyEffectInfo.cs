namespace Farmstead.Audio;

/// <summary>How fast and by which curve an effect on the sound comes or goes.</summary>
[Authored]
public sealed class AudioEffectPlaySetup
{
    /// <summary>How long the effect takes to come or go; with 0 that happens at once.</summary>
    public float Duration { get; set; }

    /// <summary>The share of the way by the share of the time.</summary>
    public Curve? Curve { get; set; } = new();
}

/// <summary>A number of the sound mixer, such as a volume, that an effect changes for a while.</summary>
[Authored]
public sealed class EffectParameter : ISelfChecking
{
    public AudioParameter Parameter { get; set; } = new();

    /// <summary>How the effect comes; left out, it is there at once.</summary>
    public AudioEffectPlaySetup? ApplyInfo { get; set; }

    /// <summary>How the effect ends; left out, it stops at once.</summary>
    public AudioEffectPlaySetup? ResetInfo { get; set; }

    public IEnumerable<string> FindMistakes()
    {
        var name = Parameter.ParameterName;
        if (Parameter.Mixer?.TryGet(name, out var usual) == true && usual == Parameter.Range.Min)
            yield return $"The range of {name} must not begin at its usual value {usual}, or the effect changes nothing.";
    }
}

/// <summary>One feature's wish to change a number of the sound mixer.</summary>
public readonly record struct ApplyEffectInfo
{
    /// <param name="setup">How the effect on the sound gets to its value; with none, as when forced, it jumps.</param>
    public ApplyEffectInfo(EffectParameter effect, AudioEffectPlaySetup? setup, bool isForce)
    {
        ParameterInfo = effect.Parameter;
        Target = effect.Parameter.Value;
        if (isForce || setup is null) return;
        Duration = setup.Duration;
        Curve = setup.Curve;
    }

    public ApplyEffectInfo(EffectParameter effect, bool isApply, bool isForce)
        : this(effect, isApply ? effect.ApplyInfo : effect.ResetInfo, isForce) { }

    public AudioParameter ParameterInfo { get; }

    public string Parameter => ParameterInfo.ParameterName;

    public float Target { get; init; }

    public float Duration { get; }

    public Curve? Curve { get; }

    /// <summary>
    /// Called when the value has finished its change; a newer change with the same key silences the call.
    /// </summary>
    public Action? Callback { get; init; }
}
