namespace Farmstead.Configs;

/// <summary>How the program runs.</summary>
public sealed class CommonGameConfig : ConfigAsset
{
    /// <summary>Whether several fingers can press at the same time.</summary>
    [Authored] public bool MultiTouchEnabled { get; private set; }

    /// <summary>Frames a second at most; 0 takes as many as the display shows.</summary>
    [Authored] public int TargetFrameRate { get; private set; } = 60;

    /// <summary>How often the display is drawn for each frame; 0 does not wait for it, and may tear the picture.</summary>
    [Authored] public int VSyncCount { get; private set; } = 1;
}
