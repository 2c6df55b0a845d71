namespace Farmstead.Engine;

/// <summary>Pause, resume, focus and quit, as the system or the game asks for them.</summary>
public sealed class ApplicationState
{
    private readonly SoundMixer _audio;

    internal ApplicationState(SoundMixer audio) => _audio = audio;

    /// <summary>Raised with true when the game goes to the background, and saves, and with false when it is back.</summary>
    public event Action<bool>? Paused;

    public event Action<bool>? FocusChanged;

    /// <summary>Raised when the game ends: after the last pause, before anything is torn down.</summary>
    public event Action? Quitting;

    public event Action? MemoryIsLow;

    /// <summary>Raised with true when the window begins to fill the player's screen, and with false when it is a window again.</summary>
    public event Action<bool>? FullScreenChanged;

    /// <summary>While the game is paused, no frame runs.</summary>
    public bool IsPaused { get; private set; }

    /// <summary>Whether the window has the focus; true until the system reports the loss.</summary>
    public bool HasFocus { get; private set; } = true;

    public bool IsQuitting { get; private set; }

    public bool IsFullScreen { get; private set; }

    /// <summary>Lets the window fill the player's screen, or be a window again; none where the game has no window.</summary>
    public Action<bool>? AskForFullScreen { get; set; }

    /// <summary>Frames a second that the game wants at most; 0 takes as many as the display shows.</summary>
    public int TargetFrameRate { get; set; }

    /// <summary>How many refreshes of the display each frame waits for; with 0 no frame waits for the display.</summary>
    public int VSyncCount { get; set; } = 1;

    /// <summary>Whether code has asked the program to end, which it does after the frame.</summary>
    public bool QuitWasAsked { get; private set; }

    /// <summary>Whether the program ends since the game cannot start, and not because the player leaves.</summary>
    public bool HasGivenUp { get; private set; }

    public void AskToQuit() => QuitWasAsked = true;

    /// <summary>Ends the program after the frame, since the game cannot start; the log tells why.</summary>
    public void GiveUp()
    {
        HasGivenUp = true;
        AskToQuit();
    }

    /// <summary>Stops or goes on with the frames, as the window does when it is minimised.</summary>
    public void SetPaused(bool paused)
    {
        if (IsPaused == paused) return;
        IsPaused = paused;
        _audio.IsPaused = paused;
        RaisePause(paused);
    }

    /// <summary>Tells only the listeners of a pause, as a full-window advertisement does; frames go on.</summary>
    public void RaisePause(bool paused) => Listeners.Tell(Paused, paused, "Pause");

    public void SetFocus(bool focus)
    {
        if (HasFocus == focus) return;
        HasFocus = focus;
        Listeners.Tell(FocusChanged, focus, "Change of focus");
    }

    public void SetFullScreen(bool isFull)
    {
        if (IsFullScreen == isFull) return;
        IsFullScreen = isFull;
        Listeners.Tell(FullScreenChanged, isFull, "Change of full screen");
    }

    public void ReportLowMemory() => Listeners.Tell(MemoryIsLow, "Low memory");

    /// <summary>Ends the game: first tells of a pause, then of the end. The caller ends the host afterwards.</summary>
    public void Quit()
    {
        if (IsQuitting) return;
        if (!IsPaused) RaisePause(true);
        IsQuitting = true;
        Listeners.Tell(Quitting, "Quit");
    }
}
