namespace Farmstead.Engine;

/// <summary>Takes the mixed sound: 16-bit or float frames, asked for by the sound thread of the platform.</summary>
public interface ISoundOutput : IDisposable
{
    int SampleRate { get; }

    /// <summary>Begins to ask <paramref name="fill"/> for stereo samples, from any thread.</summary>
    void Start(Action<Span<float>> fill);
}

/// <summary>A machine without sound: voices still run and end on time.</summary>
public sealed class SilentOutput : ISoundOutput
{
    public int SampleRate => 48000;

    public void Start(Action<Span<float>> fill) { }

    public void Dispose() { }
}

/// <summary>Groups, voices and their way to the loudspeaker. All changes of one frame reach the sound thread together.</summary>
public sealed class SoundMixer : IDisposable
{
    internal SoundMixer(ISoundOutput output) { }

    internal void Step() { }

    public void Dispose() { }
}
