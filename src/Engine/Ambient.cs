namespace Farmstead.Engine;

/// <summary>The services of the running host under short names, so that any class can write <c>Clock.Delta</c>.</summary>
public static class Ambient
{
    /// <summary>The clock of the game: frame time, real time, the calendar and delays.</summary>
    public static FrameClock Clock => EngineHost.Current.Clock;

    /// <summary>The one source of random numbers; tests seed it.</summary>
    public static RandomSource Chance => EngineHost.Current.Chance;

    /// <summary>Finds config assets, templates, pictures and sounds by path.</summary>
    public static ContentStore Content => EngineHost.Current.Content;

    /// <summary>The loaded scenes and the objects that survive them.</summary>
    public static SceneSet Scenes => EngineHost.Current.Scenes;

    /// <summary>Translations and the current language.</summary>
    public static TextStore Texts => EngineHost.Current.Texts;

    /// <summary>Small settings that outlive the program, written at once.</summary>
    public static PreferenceStore Preferences => EngineHost.Current.Preferences;

    /// <summary>The disk with the player's data folder.</summary>
    public static IDisk Disk => EngineHost.Current.Disk;

    /// <summary>Writes to the disk without keeping a frame waiting.</summary>
    public static DiskQueue DiskWork => EngineHost.Current.DiskWork;

    /// <summary>Reads and writes in places that may never answer, such as a network drive.</summary>
    public static DiskQueue DistantWork => EngineHost.Current.DistantWork;

    /// <summary>Every collider of the level, for taps and triggers.</summary>
    public static ColliderSet Colliders => EngineHost.Current.Colliders;

    /// <summary>The virtual screen: its size in units and the safe area.</summary>
    public static ScreenMetrics Screen => EngineHost.Current.Screen;

    /// <summary>Lays out rows, columns and whatever fits its content: now, or before the next picture.</summary>
    public static LayoutQueue Layout => EngineHost.Current.Layout;

    /// <summary>Pointer, wheel and keys as they stand in this frame.</summary>
    public static InputState Input => EngineHost.Current.Input;

    /// <summary>The mixer of everything that sounds.</summary>
    public static SoundMixer Audio => EngineHost.Current.Audio;

    /// <summary>Tells whether the game is paused, has the focus, or quits.</summary>
    public static ApplicationState Application => EngineHost.Current.Application;

    /// <summary>The machine, and what it can do for the game.</summary>
    public static IPlatform Platform => EngineHost.Current.Platform;
}
