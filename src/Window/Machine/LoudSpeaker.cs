using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Farmstead.Window;

/// <summary>
/// The machine's sound device, which follows the player from loudspeaker to headphones by itself. The game starts without it:
/// opening it takes so long that the first picture would be late.
/// </summary>
internal sealed unsafe class LoudSpeaker : ISoundOutput
{
    private const int MillisecondsBetweenLooks = 3000;
    private const int LooksBetweenTries = 10;

    private readonly float[] _samples = GC.AllocateArray<float>(4096, pinned: true);
    private GCHandle _self;
    private SDL_AudioStream* _stream;
    private Action<Span<float>>? _fill;

    /// <summary>How many devices there were when none could play.</summary>
    private int _uselessDevices;

    private long _nextLook;
    private int _looks;

    /// <summary>The latest try to play on a device. It may take long, and no frame should wait for it.</summary>
    private Task _try = Task.CompletedTask;

    public int SampleRate => SoundClip.SampleRate;

    public bool IsOpen => _stream != null;

    public void Start(Action<Span<float>> fill) => _fill = fill;

    /// <summary>Lets the game be heard from now on. Without a sound device it stays silent until there is one.</summary>
    public void Open()
    {
        _self = GCHandle.Alloc(this);
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) && TryOpen()) return;
        Log.Warning($"There is no sound device, so the game plays silently. {SDL_GetError()}");
        _uselessDevices = CountDevices();
    }

    /// <summary>
    /// Looks now and then for a sound device that came after the start of the game, or was busy then; to be called in every frame.
    /// </summary>
    public void LookForDevice()
    {
        if (_stream != null || Environment.TickCount64 < _nextLook || !_try.IsCompleted) return;
        _nextLook = Environment.TickCount64 + MillisecondsBetweenLooks;
        if (IsWorthATry(++_looks, CountDevices() != _uselessDevices)) _try = Task.Run(TryAgain);
    }

    public void Dispose()
    {
        _try.Wait();
        // Closing the sound stream takes until the sound device asks for nothing more.
        if (_stream != null) SDL_DestroyAudioStream(_stream);
        _stream = null;
        if (_self.IsAllocated) _self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>
    /// Whether to try to play after so many looks at the devices. The system may need a moment for a new one, so one try is not
    /// enough; and nothing tells when a device is free that another program has held.
    /// </summary>
    internal static bool IsWorthATry(int looks, bool hasChange) => hasChange || looks % LooksBetweenTries == 0;

    private static int CountDevices()
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        return devices?.Count ?? 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnSamplesWanted(nint self, SDL_AudioStream* stream, int wanted, int total)
    {
        if (GCHandle.FromIntPtr(self).Target is LoudSpeaker speaker) speaker.Give(stream, wanted / sizeof(float));
    }

    private void TryAgain()
    {
        if (TryOpen()) Log.Info("There is a sound device now.");
    }

    private bool TryOpen()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SampleRate };
        _stream = SDL_OpenAudioDeviceStream(
            SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &OnSamplesWanted, GCHandle.ToIntPtr(_self));
        if (_stream != null) SDL_ResumeAudioStreamDevice(_stream);
        return _stream != null;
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
