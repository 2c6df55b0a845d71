namespace Farmstead.Ui;

/// <summary>An animation that plays by itself: once, again and again, or there and back.</summary>
[Authored]
public sealed class DynamicAutoplayInfo
{
    [Authored] public DynamicShowHideUiElementsSequence Sequence { get; private set; } = new();

    /// <summary>Whether the animation starts again at its end.</summary>
    [Authored] private bool _isLoop;

    /// <summary>Whether the animation plays backwards once it has reached its end.</summary>
    [Authored] private bool _isPingPong;

    public void Create() => Sequence.Create();

    public void StartAnimate()
    {
        // An animation without anything to play would end at once, and start again without end.
        if (Sequence.IsValid) Sequence.Show(FinishAnimate);
    }

    public void FinishAnimate()
    {
        if (_isPingPong) Sequence.Hide(_isLoop ? StartAnimate : null);
        else if (_isLoop) StartAnimate();
    }

    public void Close() => Sequence.Close();
}

/// <summary>
/// Plays an animation whenever a bar's progress is set, however large it is; a new progress during the play starts no other.
/// </summary>
public sealed class DynamicProgressUiElement : ProgressUiElementBase
{
    [Authored] private DynamicAutoplayInfo _autoplayInfo = new();

    public override void Create() => _autoplayInfo.Create();

    public override void Hide() => _autoplayInfo.Close();

    public override void ApplyProgress(float progress)
    {
        if (!_autoplayInfo.Sequence.IsAnimating) _autoplayInfo.StartAnimate();
    }
}

/// <summary>Plays an animation for as long as its screen is shown.</summary>
public sealed class DynamicAutoPlayScreen : Component, IScreenComponent
{
    [Authored] private DynamicAutoplayInfo _autoplayInfo = new();

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create() => _autoplayInfo.Create();

    public void Show() => _autoplayInfo.StartAnimate();

    public void Hide() => _autoplayInfo.Close();
}
