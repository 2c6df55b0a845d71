using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// The base of every screen and popup that opens and closes. It takes its widgets and extensions along on the way from hidden
/// to shown and back. Hidden, its objects live on: only its canvas is off. A hook or listener that fails is logged and does not
/// leave the player before a window that neither opens nor closes.
/// </summary>
public abstract class CanvasVisualBase : AnimatedCanvas, ICanvasVisual, IPlacement, IFollower
{
    /// <summary>Whether every opening and closing is reported to the statistics.</summary>
    [Authored] private bool _canSendAnalytics = true;

    /// <summary>The window's name in the statistics; left out, made from the object's name.</summary>
    [Authored] private string _analyticsId = "";

    /// <summary>Finds the window's buttons, texts and other widgets, and shows and hides them with it.</summary>
    [Authored] private ScreenComponentCaller _componentCaller = new();

    /// <summary>The buttons' listeners, which forget the fingers on them when the window is hidden.</summary>
    [Authored] private List<ButtonPointerListener> _pointerListeners = [];

    [Authored] private List<CanvasVisualExt> _canvasVisualExts = [];

    /// <summary>Seconds in which the player sees that a window closes.</summary>
    private const double Closing = 0.1;

    private string? _visualAnalyticsId;
    private bool _isCreated;

    /// <summary>Keeps the contents until the hide is over: the window goes as a whole.</summary>
    private FarewellList? _farewell;

    /// <summary>Whether the canvas has begun to hide and not come to the end of that.</summary>
    private bool _isHiding;

    /// <summary>Raised once when the canvas has fully appeared, then forgotten.</summary>
    public event Action? OnShown;

    /// <summary>Raised whenever the canvas has fully appeared.</summary>
    public event Action? OnShownGlobal;

    /// <summary>Raised once when the canvas begins to hide, then forgotten.</summary>
    public event Action? OnStartHide;

    /// <summary>Raised whenever the canvas begins to hide.</summary>
    public event Action? OnStartHideGlobal;

    /// <summary>Raised once when the canvas has disappeared, then forgotten.</summary>
    public event Action? OnHide;

    /// <summary>Raised whenever the canvas has disappeared.</summary>
    public event Action? OnHideGlobal;

    public bool CanSendAnalytics
    {
        get => _canSendAnalytics;
        set => _canSendAnalytics = value;
    }

    public ExtController<CanvasVisualExt> CanvasExts { get; private set; } = null!;

    /// <summary>Whether the canvas is shown, or still disappearing.</summary>
    public bool IsActive { get; private set; }

    /// <summary>How many windows lay on the screen when this one was shown; -1 while it is hidden.</summary>
    public int NestingIndex { get; internal set; } = -1;

    /// <summary>Whether the window answers presses just now; if not, they are swallowed.</summary>
    public virtual bool AnswersPresses => true;

    /// <summary>Whether the back key closes it just now; if not, the key does nothing.</summary>
    public virtual bool MayBeClosed => AnswersPresses;

    /// <summary>The buttons of which any closes the window.</summary>
    public virtual IReadOnlyList<Button> CloseButtons => [];

    public ScreensManager ScreensManager { get; internal set; } = null!;

    public virtual CanvasVisualShowInfo? ShowData { get; private set; }

    /// <summary>The request by which the canvas was last hidden.</summary>
    public ScreenBaseHideInfo? HideData { get; private set; }

    public virtual CanvasVisualAnalyticsData CanvasAnalyticsData { get; private set; }

    public virtual Component CanvasBehaviour => this;

    public virtual ScreenComponentCaller? ComponentCaller => _componentCaller;

    public virtual string VisualAnalyticsId =>
        _visualAnalyticsId ??= _analyticsId.Length > 0 ? _analyticsId : StringUtils.ToSnakeCase(Name);

    public virtual string Placement
    {
        get => VisualAnalyticsId;
        set { }
    }

    /// <summary>Whether the canvas appears with an animation rather than just being there.</summary>
    protected bool IsShowAnimated => ShowData is { ShouldShowWithAnimation: true } && HasAnimation;

    /// <summary>Prepares the canvas once, before it is first shown.</summary>
    public virtual void Create()
    {
        FindRectangle();
        _componentCaller.Root ??= Object;
        CanvasExts = new ExtController<CanvasVisualExt>(
            ext => Guard(() => ext.Create(this)), ext => Guard(ext.Initialize), ext => Guard(ext.Dispose));
        CanvasExts.AddExts(_canvasVisualExts);
        _componentCaller.CheckState(ScreenComponentCaller.State.ChildRequest, this);
        CanvasExts.Create();
        CreateAnimation();
        SwitchVisibility(false);
    }

    /// <summary>
    /// Shows the canvas, unless it is shown already. One that is just disappearing has done so before it appears anew.
    /// </summary>
    public void Show(CanvasVisualShowInfo request)
    {
        CompleteHide();
        SwitchVisibility(true);
        if (!_isCreated)
        {
            _isCreated = true;
            _componentCaller.CheckState(ScreenComponentCaller.State.Created, this);
        }
        if (IsActive) return;

        ShowData = request;
        if (IsShowAnimated) JumpToEnd();
        Guard(PrepareShow);
        Guard(PreShowImpl);
        IsActive = true;
        CanvasExts.Initialize();
        _componentCaller.Show(this);
        Appear(request.ShouldShowWithAnimation, InvokeShowCallback);
        CanvasAnalyticsData = new CanvasVisualAnalyticsData(VisualAnalyticsId, request.OpenReason);
        if (_canSendAnalytics) CanvasVisualUtils.SendOpen(this);
        Guard(Open);
        Guard(ShowImpl);
        Raise(ref OnShown);
        Raise(OnShownGlobal);
    }

    public void Hide() => HideScreen(ScreenBaseHideInfo.Default);

    /// <summary>
    /// Hides the canvas. Asked again while it disappears, it goes on doing so, or is gone at once if that is asked for.
    /// </summary>
    public void HideScreen(ScreenBaseHideInfo request)
    {
        if (!IsActive && !request.IsCreationHide) return;
        if (_isHiding)
        {
            if (!request.ShouldHideWithAnimation) CompleteHide();
            return;
        }
        HideData = request;
        _isHiding = true;
        if (request.ShouldHideWithAnimation) PoolUtils.KeepIn(_farewell ??= new FarewellList(Object), () => BeginHide(request));
        else BeginHide(request);
        // Code that was told that the screen hides may have shown the screen again.
        if (_isHiding) Disappear(request.ShouldHideWithAnimation, FinishHide);
    }

    /// <summary>Ends a hide that is still animated: the window is gone when this returns.</summary>
    public void CompleteHide()
    {
        if (_isHiding) FinishHide();
    }

    /// <summary>Waits until the window has disappeared.</summary>
    public Task UntilHidden()
    {
        var hidden = new Signal<bool>();
        OnHide += () => hidden.Set(true);
        return hidden.Task;
    }

    /// <summary>Whether a press that begins on a thing in the window counts; if not, it is swallowed.</summary>
    internal virtual bool Answers(SceneObject thing, Vector2 point) => AnswersPresses;

    /// <summary>What a kind of window itself does right before <see cref="PreShowImpl"/>.</summary>
    private protected virtual void PrepareShow() { }

    /// <summary>What a kind of window itself does right before <see cref="ShowImpl"/>.</summary>
    private protected virtual void Open() { }

    /// <summary>What a kind of window itself does right before <see cref="HideImpl"/>.</summary>
    private protected virtual void Close() { }

    /// <summary>What a kind of window itself does right before <see cref="HideFinishImpl"/>.</summary>
    private protected virtual void FinishClose() { }

    /// <summary>Called before the widgets are shown.</summary>
    protected virtual void PreShowImpl() { }

    /// <summary>Called when all widgets stand; the animation that shows the canvas has just begun.</summary>
    protected virtual void ShowImpl() { }

    /// <summary>Called when the animation of the show has ended; not called where there is none.</summary>
    protected virtual void InvokeShowCallback() { }

    /// <summary>Called before the widgets are hidden.</summary>
    protected virtual void HideStartImpl() { }

    /// <summary>Called when the widgets are hidden and the animation that hides the canvas is about to begin.</summary>
    protected virtual void HideImpl() { }

    /// <summary>Called when the canvas has disappeared.</summary>
    protected virtual void HideFinishImpl() { }

    /// <summary>
    /// Lets a button close the window. If it is pressed twice, the second press is not meant for the game's screen below. Several
    /// windows may be closed as quickly as one likes.
    /// </summary>
    private protected void HearCloseButton(Button? button, Action close) => this.Hear(button, () =>
    {
        close();
        if (ScreensManager.NestingIndex.Value == 0) DoublePress.ChangeThing(Closing);
    });

    private void BeginHide(ScreenBaseHideInfo request)
    {
        if (!request.IsCreationHide) LeaveWidgets();
        Raise(ref OnStartHide);
        Raise(OnStartHideGlobal);
        if (request.IsCreationHide) return;
        if (_canSendAnalytics) CanvasVisualUtils.SendClose(this);
        Guard(Close);
        Guard(HideImpl);
    }

    private void LeaveWidgets()
    {
        this.StopFollowing();
        Guard(HideStartImpl);
        _componentCaller.Hide();
        CanvasExts.Dispose();
        foreach (var listener in _pointerListeners) listener.ForcePointerUp();
    }

    private void FinishHide()
    {
        SwitchInput(false);
        StopAnimation();
        _farewell?.LetGo();
        Guard(FinishClose);
        Guard(HideFinishImpl);
        ShowData = null;
        _isHiding = false;
        IsActive = false;
        SwitchVisibility(false);
        Raise(ref OnHide);
        Raise(OnHideGlobal);
    }

    /// <summary>Forgets the listeners before they are told: they may want to hear of the next time as well.</summary>
    private void Raise(ref Action? once)
    {
        var listeners = once;
        once = null;
        Raise(listeners);
    }

    private protected void Raise(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners)) Guard(listener);
    }

    private protected void Guard(Action call)
    {
        try
        {
            call();
        }
        catch (Exception exception)
        {
            Log.Error(exception, $"{Object.Path} ({GetType().Name})");
        }
    }
}
