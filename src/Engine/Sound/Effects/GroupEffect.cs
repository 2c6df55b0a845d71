namespace Farmstead.Engine;

/// <summary>The changes to the sound of a whole group that the mixer knows.</summary>
public enum GroupEffectKind
{
    Lowpass,
    Highpass,
    Distortion,
    Compressor,
    Flange,
    Echo,
    Normalize,
    ParamEq,
    PitchShifter,
    Chorus,
    Reverb,
}

/// <summary>One setting of a change to the sound, with its value while the mixer says nothing else.</summary>
internal readonly record struct EffectSetting(string Name, float Usual);

/// <summary>Changes the sound of a whole group, on the sound thread. With its usual settings it changes nothing.</summary>
internal abstract class GroupEffect
{
    private readonly EffectSetting[] _settings;
    private readonly float[] _values;
    private readonly string[] _numbers;

    protected GroupEffect(int rate, string prefix, params EffectSetting[] settings)
    {
        (Rate, _settings) = (rate, settings);
        _values = [.. settings.Select(static setting => setting.Usual)];
        _numbers = [.. settings.Select(setting => prefix + setting.Name)];
    }

    /// <summary>Whether the effect changes anything now.</summary>
    public bool IsHeard { get; private set; }

    /// <summary>The mixer's numbers that this effect follows, where the mixer has them.</summary>
    public IReadOnlyList<string> Numbers => _numbers;

    /// <summary>The samples of a second.</summary>
    protected int Rate { get; }

    /// <summary>Whether the effect would change anything with its present settings.</summary>
    protected abstract bool IsOn { get; }

    public static GroupEffect Create(GroupEffectKind kind, string prefix, int rate) => kind switch
    {
        GroupEffectKind.Lowpass => new CutEffect(rate, prefix, isHighCut: true),
        GroupEffectKind.Highpass => new CutEffect(rate, prefix, isHighCut: false),
        GroupEffectKind.Distortion => new DistortionEffect(rate, prefix),
        GroupEffectKind.Compressor => new CompressorEffect(rate, prefix),
        GroupEffectKind.Flange => new FlangeEffect(rate, prefix),
        GroupEffectKind.Echo => new EchoEffect(rate, prefix),
        GroupEffectKind.Normalize => new NormalizeEffect(rate, prefix),
        GroupEffectKind.ParamEq => new ParamEqEffect(rate, prefix),
        GroupEffectKind.PitchShifter => new PitchShifterEffect(rate, prefix),
        GroupEffectKind.Chorus => new ChorusEffect(rate, prefix),
        _ => new ReverbEffect(rate, prefix),
    };

    public void Follow(Mixer mixer)
    {
        for (var i = 0; i < _numbers.Length; i++)
            _values[i] = mixer.TryGet(_numbers[i], out var value) ? value : _settings[i].Usual;
        var wasHeard = IsHeard;
        IsHeard = IsOn;
        // What was played long ago must not be heard when the effect comes back.
        if (wasHeard && !IsHeard) Forget();
        if (IsHeard) Prepare();
    }

    /// <param name="stereo">Samples of the left and the right side in turn.</param>
    public abstract void Change(Span<float> stereo);

    /// <summary>The present value of a setting, by its place in the list.</summary>
    protected float Value(int index) => _values[index];

    /// <summary>Computes what follows from the settings alone, once for each frame of the game.</summary>
    protected virtual void Prepare() { }

    protected virtual void Forget() { }

    protected static float Factor(float decibels) => MathF.Pow(10, decibels / 20);
}
