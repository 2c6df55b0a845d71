namespace Farmstead.Configs;

/// <summary>The config of how the program runs: its frame rate, and whether several fingers can press at once.</summary>
public sealed class CommonGameConfig : ConfigAsset
{
    /// <summary>Whether several fingers can press at the same time.</summary>
    [Authored] public bool MultiTouchEnabled { get; private set; }

    /// <summary>Frames a second that the game takes at most; 0 takes as many as the display shows.</summary>
    [Authored] public int TargetFrameRate { get; private set; } = 60;

    /// <summary>
    /// How many refreshes of the display each frame waits for; with 0 no frame waits, which may tear the picture.
    /// </summary>
    [Authored] public int VSyncCount { get; private set; } = 1;
}
