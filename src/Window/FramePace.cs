namespace Farmstead.Window;

/// <summary>
/// How often the game moves and how often it is drawn. A window in the background is drawn less often, while its game goes on
/// at full speed.
/// </summary>
internal sealed class FramePace(double displayRate)
{
    private const double BackgroundSeconds = 1 / 15.0;

    /// <summary>
    /// A frame that takes longer than this does not count: the machine has slept, which the clock of Windows counts and that of
    /// others does not.
    /// </summary>
    private const double LongestFrame = 60;

    private double _lastFrame;
    private double _nextPicture;

    /// <summary>The real seconds that have passed since the frame before; 0 after a long standstill.</summary>
    public double Delta { get; private set; }

    /// <summary>Pictures a second that the display shows, which are the most frames that the game takes.</summary>
    public double DisplayRate { get; set; } = displayRate;

    /// <summary>Begins a frame; answers whether it should be drawn.</summary>
    /// <param name="now">Seconds on any clock.</param>
    public bool Begin(double now, bool hasFocus)
    {
        Delta = now - _lastFrame is >= 0 and < LongestFrame and var passed ? passed : 0;
        _lastFrame = now;
        if (!hasFocus && now < _nextPicture) return false;
        _nextPicture = (hasFocus ? now : Math.Max(_nextPicture, now - BackgroundSeconds)) + BackgroundSeconds;
        return true;
    }

    /// <summary>Seconds to wait until the next frame is due.</summary>
    /// <param name="wantedRate">Frames a second that the game wants at most; 0 leaves it to the display.</param>
    public double Rest(double now, int wantedRate)
    {
        var rate = wantedRate > 0 ? Math.Min(wantedRate, DisplayRate) : DisplayRate;
        // The wait between two frames is a little too short on purpose: where frames also wait for the display, the display
        // sets the pace.
        return Math.Max(0, _lastFrame + 1 / (rate * 1.05) - now);
    }

    /// <summary>Lets the frames go on after the game stood still: the time between counts for no frame.</summary>
    public void Resume(double now) => _lastFrame = now;
}
