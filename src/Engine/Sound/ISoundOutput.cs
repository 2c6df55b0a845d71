namespace Farmstead.Engine;

/// <summary>The device that the mixed sound goes to.</summary>
public interface ISoundOutput : IDisposable
{
    int SampleRate { get; }

    /// <summary>Whether somebody could be listening to the sound. Until then no sound is computed.</summary>
    bool IsOpen { get; }

    /// <summary>Begins to ask <paramref name="fill"/> for stereo samples, left and right in turn, from any thread.</summary>
    void Start(Action<Span<float>> fill);
}

/// <summary>Stands in for the loudspeaker on a machine without sound: what is played still runs and ends on time.</summary>
public sealed class SilentOutput : ISoundOutput
{
    public int SampleRate => SoundClip.SampleRate;

    public bool IsOpen => false;

    public void Start(Action<Span<float>> fill) { }

    public void Dispose() { }
}
