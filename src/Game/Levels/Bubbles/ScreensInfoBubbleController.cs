using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Shows bubbles over all screens and popups, one at a time. A touch anywhere lets the bubble go; some go by themselves.
/// </summary>
public sealed class ScreensInfoBubbleController : ScreenManagerExt, ICanvasVisual, IPlacement
{
    public const string Key = "screen_bubbles";

    [Authored] private SceneObject _spawnRoot = null!;

    /// <summary>
    /// The listener that lies over the whole screen while there is a bubble, and hears the touch that ends the bubble.
    /// </summary>
    [Authored] private PenetrationButtonListener _closeListener = null!;

    private readonly List<UniversalInfoBubble> _currentBubbles = [];
    private UniversalInfoBubble? _currentBubble;
    private Tween? _stay;

    /// <summary>The widget that the bubble speaks of; none for anything else.</summary>
    private Rectangle? _widget;

    /// <summary>The window with the thing that the bubble speaks of; none for a thing on the main screen.</summary>
    private PopupBase? _window;

    /// <summary>The widget whose bubble the present press has let go, until that press is released.</summary>
    private Rectangle? _answered;

    public string Placement { get; set; } = "";

    public CanvasVisualAnalyticsData CanvasAnalyticsData => Manager.CanvasAnalyticsData;

    public Component CanvasBehaviour => Manager.CanvasBehaviour;

    /// <summary>Shows a bubble that says something about a widget.</summary>
    public void ShowText(UniversalInfoBubble template, Rectangle widget, string text)
    {
        var seen = ComponentUtils.GetRectBounds(widget);
        var bubble = ShowBubble(template, seen.Center - Screen.Size / 2, seen.Size);
        (_widget, _window) = (widget, widget.Object.GetAbove<PopupBase>());
        bubble.Exts.GetExt<TextualUniversalInfoBubbleExt>()?.Text.SetText(text, true);
    }

    /// <summary>Finds the words about a widget while a bubble from that template shows them.</summary>
    public TextUniversal? FindText(UniversalInfoBubble template, Rectangle widget) =>
        _widget == widget && _currentBubble is { } bubble && bubble.SourcePrefab == template
            ? bubble.Exts.GetExt<TextualUniversalInfoBubbleExt>()?.Text
            : null;

    /// <summary>Answers a press on a widget with words about it, and the next press by letting them go.</summary>
    /// <param name="beside">What the words must not cover: the widget itself, or what it lies on.</param>
    public void SwitchText(UniversalInfoBubble template, Rectangle widget, Rectangle beside, string text)
    {
        if (_answered == widget) return;
        ShowText(template, beside, text);
        _widget = widget;
    }

    /// <param name="position">The middle of the thing that the bubble is about, seen from the middle of the screen.</param>
    /// <param name="size">How large that is.</param>
    public UniversalInfoBubble ShowBubble(UniversalInfoBubble template, Vector2 position, Vector2 size)
    {
        TryHideCurrent();
        var bubble = _currentBubble = PoolUtils.GetFromPool(template, _spawnRoot);
        bubble.Root.AnchoredPosition = bubble.FindPlace(position, size);
        bubble.OnHidden += RemoveBubble;
        _currentBubbles.Add(bubble);
        _closeListener.Object.Active = true;
        _closeListener.Object.MoveToFront();
        bubble.Initialize(template, this);
        if (bubble.SecondsToStay > 0) _stay = Tween.Wait(bubble.SecondsToStay, TryHideCurrent).InRealTime();
        return bubble;
    }

    /// <summary>Shows a bubble about a widget, unless one from the same template is still to be seen.</summary>
    public UniversalInfoBubble? TryShowNotExistedBubble(UniversalInfoBubble template, Vector2 position, Vector2 size) =>
        _currentBubbles.Exists(bubble => bubble.SourcePrefab == template) ? null : ShowBubble(template, position, size);

    /// <summary>Lets the bubble about a widget go, when what it says is no longer true.</summary>
    public void TryHideText(Rectangle widget)
    {
        if (_widget == widget) TryHideCurrent();
    }

    public void TryHideCurrent()
    {
        if (_currentBubble is not { } bubble) return;
        (_currentBubble, _widget, _window) = (null, null, null);
        _stay?.Kill();
        _closeListener.Object.Active = false;
        bubble.Hide();
    }

    protected override void CreateImpl() => Placement = Key;

    protected override void InitializeImpl()
    {
        _closeListener.Object.Active = false;
        _closeListener.EventPointerDown += OnTouched;
        this.AtEnd(() => _closeListener.EventPointerDown -= OnTouched);
        // What the bubble speaks of may scroll away from under it.
        _closeListener.EventScroll += TryHideCurrent;
        this.AtEnd(() => _closeListener.EventScroll -= TryHideCurrent);
        CustomStandaloneInputModule.OnMouseRelease += OnReleased;
        this.AtEnd(() => CustomStandaloneInputModule.OnMouseRelease -= OnReleased);
        // After a resize, the widget that the bubble explains lies elsewhere.
        this.HearScreenSize(TryHideCurrent);
        // The widget that the bubble explains may have closed, or be covered. Short notices neither close nor cover it.
        this.Hear(Manager.NestingIndex, TryHideCurrent);
        this.Hear(Manager.CurrentScreen, TryHideCurrent);
        this.HearWindows(LeaveWithWindow);
    }

    protected override void DisposeImpl()
    {
        while (_currentBubbles.Count > 0) RemoveBubble(_currentBubbles[^1]);
        _currentBubble = null;
        _stay?.Kill();
    }

    /// <summary>
    /// The windows of stalls lie over the main screen without leaving it, and take their words along all the same.
    /// </summary>
    private void LeaveWithWindow()
    {
        if (_window is { NestingIndex: < 0 }) TryHideCurrent();
    }

    private void OnTouched(PointerRecord pointer)
    {
        _answered = _widget;
        TryHideCurrent();
    }

    private void OnReleased() => _answered = null;

    private void RemoveBubble(UniversalInfoBubble bubble)
    {
        bubble.OnHidden -= RemoveBubble;
        _currentBubbles.Remove(bubble);
        bubble.Dispose();
        PoolUtils.ReturnObject(bubble);
    }
}
