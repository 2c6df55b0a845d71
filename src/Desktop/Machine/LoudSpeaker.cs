using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Farmstead.Desktop;

/// <summary>The machine's sound device, which follows the player from loudspeaker to headphones by itself.</summary>
internal sealed unsafe class LoudSpeaker : ISoundOutput
{
    private readonly float[] _samples = GC.AllocateArray<float>(4096, pinned: true);
    private readonly GCHandle _self;
    private readonly SDL_AudioStream* _stream;
    private Action<Span<float>>? _fill;

    private LoudSpeaker()
    {
        _self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SampleRate };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &OnSamplesWanted, GCHandle.ToIntPtr(_self));
    }

    public int SampleRate => SoundClip.SampleRate;

    /// <summary>Silence, where the machine has no sound device.</summary>
    public static ISoundOutput Open()
    {
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            var speaker = new LoudSpeaker();
            if (speaker._stream != null) return speaker;
            speaker.Dispose();
        }
        Log.Warning($"There is no sound device, so the game plays silently. {SDL_GetError()}");
        return new SilentOutput();
    }

    public void Start(Action<Span<float>> fill)
    {
        _fill = fill;
        SDL_ResumeAudioStreamDevice(_stream);
    }

    public void Dispose()
    {
        // Returns once the device asks for nothing more.
        if (_stream != null) SDL_DestroyAudioStream(_stream);
        _self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnSamplesWanted(nint self, SDL_AudioStream* stream, int wanted, int total)
    {
        if (GCHandle.FromIntPtr(self).Target is LoudSpeaker speaker) speaker.Give(stream, wanted / sizeof(float));
    }

    private void Give(SDL_AudioStream* stream, int wanted)
    {
        // The device's own thread would end the whole program with an exception.
        try
        {
            while (wanted > 0)
            {
                var part = _samples.AsSpan(0, Math.Min(wanted, _samples.Length));
                _fill?.Invoke(part);
                fixed (float* samples = part) SDL_PutAudioStreamData(stream, (nint)samples, part.Length * sizeof(float));
                wanted -= part.Length;
            }
        }
        catch (Exception exception)
        {
            _fill = null;
            Log.Error(exception, "Mixing sound, which is silent from now on");
        }
    }
}
