namespace Farmstead.Cafe;

/// <summary>Shows by a bar how far a figure's work is. The work is over when the bar is full.</summary>
public sealed class ShowProgressCharacterExtension : CharacterExtension
{
    [Authored] private CharacterProgressInfo _progressInfo = null!;

    private readonly Action _completeProgress;
    private Action? _progressCallback;
    private Vector2 _defaultPosition;

    public ShowProgressCharacterExtension() => _completeProgress = CompleteProgress;

    /// <summary>Where the progress bar is, seen from the figure.</summary>
    public Vector2 Position
    {
        get => _progressInfo.Root.AnchoredPosition;
        set => _progressInfo.Root.AnchoredPosition = value;
    }

    /// <param name="callback">Runs when the time that the figure needs for its work is over.</param>
    public void ShowProgress(float duration, Action callback)
    {
        _progressCallback = callback;
        _progressInfo.SwitchActivity(true);
        _progressInfo.IdleOnTime(duration, _completeProgress);
    }

    /// <summary>Ends the figure's running work at once, as if its time were over.</summary>
    public void ForceCompleteProgress() => _progressInfo.ForceFinishIdle();

    protected override void CreateImpl() => _defaultPosition = Position;

    protected override void InitialCreateImpl() => Position = _defaultPosition;

    protected override void InitializeImpl()
    {
        _progressInfo.Initialize();
        _progressInfo.SwitchActivity(false);
    }

    protected override void DisposeImpl()
    {
        _progressCallback = null;
        _progressInfo.Hide(null, isForce: true);
        _progressInfo.Dispose();
    }

    private void CompleteProgress()
    {
        var callback = _progressCallback;
        _progressCallback = null;
        callback?.Invoke();
        _progressInfo.SwitchActivity(false);
    }
}
