using System.Reflection;

namespace Farmstead.Engine;

/// <summary>
/// The settings that a host needs before its first frame. The defaults serve tests: silent, without a window.
/// </summary>
public sealed record HostSettings
{
    /// <summary>The folder with Resources, Art, Sounds, Texts and Scenes.</summary>
    public required string ContentFolder { get; init; }

    /// <summary>The folder with the player's files.</summary>
    public required string DataFolder { get; init; }

    /// <summary>A folder for rasterised pictures, which makes every start but the first one faster. None keeps nothing.</summary>
    public string? PictureCache { get; init; }

    /// <summary>Replaces the data folder, for tests that let the machine stop at a bad moment.</summary>
    public IDisk? Disk { get; init; }

    /// <summary>Assemblies where content files may find their classes, besides the engine.</summary>
    public IReadOnlyList<Assembly> Assemblies { get; init; } = [];

    public IPlatform Platform { get; init; } = new NoPlatform();

    public ISoundOutput SoundOutput { get; init; } = new SilentOutput();

    /// <summary>The clock behind the game's calendar and timers.</summary>
    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>The seed of all random numbers: the same seed gives the same game.</summary>
    public int? Seed { get; init; }
}
