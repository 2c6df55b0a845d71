namespace Farmstead.Ui;

/// <summary>A window that lies on the screen and on the popups shown before it.</summary>
public class PopupBase : CanvasVisualBase
{
    /// <summary>The buttons of which any closes the popup.</summary>
    [Authored] private Button[] _closeButtons = [];

    /// <summary>Whether the game waits until it is closed before it shows the next thing.</summary>
    [Authored] public bool ShouldChangeNesting { get; private set; } = true;

    /// <summary>Whether the popup goes as well when all popups are closed at once.</summary>
    [Authored] public bool IsSkippable { get; private set; } = true;

    /// <summary>The gift in it lies where the press was that opened it: a second press is not meant for that.</summary>
    [Authored] private bool _comesUnderHand;

    /// <summary>The window itself. It is out of sight while another one lies over most of it.</summary>
    [Authored] private CanvasGroup? _panel;

    /// <summary>What is darkened around the panel: it comes and goes with that.</summary>
    [Authored] private CanvasGroup? _shade;

    /// <summary>
    /// Seconds in which a popup that nobody asked for takes no press: that was meant for what lay there before.
    /// </summary>
    private const double Surprise = 0.5;

    private int _sourceSorting;
    private double _answersFrom;
    private bool _wasAskedFor;

    /// <summary>Listeners are forgotten at every hide.</summary>
    public event Action? OnClosedViaButton;

    /// <summary>Whether nobody could read a message on the screen below.</summary>
    public virtual bool CoversScreen => ShouldChangeNesting;

    public override IReadOnlyList<Button> CloseButtons => _closeButtons;

    /// <summary>Where the panel lies on the screen.</summary>
    internal Area? PanelArea => _panel is { Rectangle: var panel } ? panel.Area.Transform(panel.LocalToWorld) : null;

    public override void Create()
    {
        base.Create();
        _sourceSorting = SortingOrder;
    }

    /// <summary>Whether a press counts: only after a moment in which the player could see what is shown.</summary>
    public override bool AnswersPresses => Clock.UnscaledTime >= _answersFrom;

    /// <summary>Whether the popup may be closed: whoever has opened it may close it at once.</summary>
    public override bool MayBeClosed => _wasAskedFor || AnswersPresses;

    public void ClosePopup() => ScreensManager.HidePopup(this);

    /// <summary>While the gift in it rests, its close buttons answer, unless they lie where the press was that opened it.</summary>
    internal override bool Answers(SceneObject thing, Vector2 point) => AnswersPresses
        || (MayBeClosed && !DoublePress.IsNear(point) && thing.GetAbove<Button>() is { } button && _closeButtons.Contains(button));

    /// <summary>Lets the popup disappear behind another one, or come back, by a part of its opacity.</summary>
    internal void Fade(float change)
    {
        _panel?.Alpha += change;
        _shade?.Alpha += change;
    }

    /// <summary>Closes the popup for a close button and the back key.</summary>
    public virtual void CloseInteract()
    {
        Guard(CloseButtonClicked);
        Raise(OnClosedViaButton);
        ClosePopup();
    }

    /// <summary>Called before a popup that the player closes goes.</summary>
    protected virtual void CloseButtonClicked() { }

    private protected override void PrepareShow()
    {
        Fade(1);
        _wasAskedFor = Input.WentUp(PointerButton.Left) || Input.WentDown(PointerButton.Left) || Input.Touches.Count > 0;
        _answersFrom = _comesUnderHand || (ShouldChangeNesting && !_wasAskedFor) ? Clock.UnscaledTime + Surprise : 0;
    }

    private protected override void Open()
    {
        foreach (var button in _closeButtons) HearCloseButton(button, CloseInteract);
    }

    private protected override void Close() => OnClosedViaButton = null;

    private protected override void FinishClose() => SortingOrder = _sourceSorting;
}
