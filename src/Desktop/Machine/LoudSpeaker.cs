using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Farmstead.Desktop;

/// <summary>
/// The machine's sound device, which follows the player from loudspeaker to headphones by itself. The game starts without it:
/// opening it takes so long that the first picture would be late.
/// </summary>
internal sealed unsafe class LoudSpeaker : ISoundOutput
{
    private readonly float[] _samples = GC.AllocateArray<float>(4096, pinned: true);
    private GCHandle _self;
    private SDL_AudioStream* _stream;
    private Action<Span<float>>? _fill;

    public int SampleRate => SoundClip.SampleRate;

    public bool IsOpen => _stream != null;

    public void Start(Action<Span<float>> fill) => _fill = fill;

    /// <summary>Lets the game be heard from now on. On a machine without sound device it stays silent.</summary>
    public void Open()
    {
        _self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SampleRate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            _stream = SDL_OpenAudioDeviceStream(
                SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &OnSamplesWanted, GCHandle.ToIntPtr(_self));
        if (_stream != null) SDL_ResumeAudioStreamDevice(_stream);
        else Log.Warning($"There is no sound device, so the game plays silently. {SDL_GetError()}");
    }

    public void Dispose()
    {
        // Closing the sound stream takes until the sound device asks for nothing more.
        if (_stream != null) SDL_DestroyAudioStream(_stream);
        _stream = null;
        if (_self.IsAllocated) _self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnSamplesWanted(nint self, SDL_AudioStream* stream, int wanted, int total)
    {
        if (GCHandle.FromIntPtr(self).Target is LoudSpeaker speaker) speaker.Give(stream, wanted / sizeof(float));
    }

    private void Give(SDL_AudioStream* stream, int wanted)
    {
        while (wanted > 0)
        {
            var part = _samples.AsSpan(0, Math.Min(wanted, _samples.Length));
            _fill?.Invoke(part);
            fixed (float* samples = part) SDL_PutAudioStreamData(stream, (nint)samples, part.Length * sizeof(float));
            wanted -= part.Length;
        }
    }
}
