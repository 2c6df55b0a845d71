using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// The root of everything that opens and closes: it has a canvas of its own, animates its coming and going, and takes its widgets
/// and extensions along. Hidden, its objects live on: only its canvas is off.
/// </summary>
public abstract partial class CanvasVisualBase : Component, ICanvasVisual, IPlacement, IFollower
{
    /// <summary>The key under which companions are switched.</summary>
    public const string CanvasMainKey = "canvs_visual_root";

    /// <summary>Reports every opening and closing to the statistics.</summary>
    [Authored] private bool _canSendAnalytics = true;

    /// <summary>The window's name in the statistics; left out, made from the object's name.</summary>
    [Authored] private string _analyticsId = "";

    /// <summary>Left out, the one on the own object.</summary>
    [Authored] private Canvas? _screenCanvas;

    /// <summary>Lets the pointer reach the canvas; left out, the one on the own object.</summary>
    [Authored] private Raycaster? _raycaster;

    /// <summary>Finds and drives the widgets.</summary>
    [Authored] private ScreenComponentCaller _componentCaller = new();

    /// <summary>How it appears and disappears.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showHideAnimation = new();

    /// <summary>Objects that are there while it is shown, and others that are there while it is not.</summary>
    [Authored] private ObjectsSwitcher _showObjectsSwitcher = new();

    /// <summary>Companions that are there while it is shown, if nobody else objects.</summary>
    [Authored] private List<ComplexTransform> _enabledWithCanvasObjects = [];

    /// <summary>Let go of their pointers when it is hidden.</summary>
    [Authored] private List<ButtonPointerListener> _pointerListeners = [];

    /// <summary>Further behaviour.</summary>
    [Authored] private List<CanvasVisualExt> _canvasVisualExts = [];

    /// <summary>
    /// Lets the pointer through as soon as the hide begins. Off, presses are swallowed until it has disappeared, so that the
    /// second click on its close button does not hit what lies beneath.
    /// </summary>
    [Authored] private bool _shouldTurnOffRaycasterBeforeAnimating;

    /// <summary>Disappears at once, whatever is asked for.</summary>
    [Authored] private bool _shouldAlwaysHideWithoutAnimation;

    /// <summary>Wants the counters that all screens share above itself.</summary>
    [Authored] private bool _hasUniversalScreen;

    /// <summary>How far the shared counters lie above it in the drawing order.</summary>
    [Authored] private int _universalScreenOffset = 1;

    /// <summary>Its group in the drawing order: a higher one lies above all visuals of the lower ones.</summary>
    [Authored] private int _defaultSortingIndex;

    private string? _visualAnalyticsId;

    /// <summary>Raised once at the end of a show, then forgotten.</summary>
    public event Action? OnShown;

    /// <summary>Raised at the end of every show.</summary>
    public event Action? OnShownGlobal;

    /// <summary>Raised once when a hide begins, then forgotten.</summary>
    public event Action? OnStartHide;

    /// <summary>Raised when every hide begins.</summary>
    public event Action? OnStartHideGlobal;

    /// <summary>Raised once when it has disappeared, then forgotten.</summary>
    public event Action? OnHide;

    /// <summary>Raised whenever it has disappeared.</summary>
    public event Action? OnHideGlobal;

    public bool CanSendAnalytics
    {
        get => _canSendAnalytics;
        set => _canSendAnalytics = value;
    }

    public Canvas ScreenCanvas => _screenCanvas ??= Get<Canvas>()
        ?? throw new InvalidOperationException($"{Object.Path} is shown and hidden by its canvas, but has none.");

    public bool HasUniversalScreen
    {
        get => _hasUniversalScreen;
        protected set => _hasUniversalScreen = value;
    }

    public int UniversalScreenOffset => _universalScreenOffset;

    public int DefaultSortingIndex => _defaultSortingIndex;

    public int SortingOrder
    {
        get => ScreenCanvas.SortingOrder;
        set => ScreenCanvas.SortingOrder = value;
    }

    public ExtController<CanvasVisualExt> CanvasExts { get; private set; } = null!;

    /// <summary>Shown, or still disappearing.</summary>
    public bool IsActive { get; private set; }

    public Rectangle Rect { get; private set; } = null!;

    /// <summary>How many windows lay on the screen when it was shown; -1 while it is hidden.</summary>
    public int NestingIndex { get; internal set; } = -1;

    public ScreensManager ScreensManager { get; internal set; } = null!;

    public virtual CanvasVisualShowInfo? ShowData { get; private set; }

    /// <summary>The request of the last hide.</summary>
    public ScreenBaseHideInfo? HideData { get; private set; }

    public virtual CanvasVisualAnalyticsData CanvasAnalyticsData { get; private set; }

    public virtual Component CanvasBehaviour => this;

    public virtual ScreenComponentCaller? ComponentCaller => _componentCaller;

    public string VisualAnalyticsId =>
        _visualAnalyticsId ??= _analyticsId.Length > 0 ? _analyticsId : StringUtils.ToSnakeCase(Name);

    public virtual string Placement
    {
        get => VisualAnalyticsId;
        set { }
    }

    /// <summary>A show plays an animation rather than just being there.</summary>
    protected bool IsShowAnimated => ShowData is { ShouldShowWithAnimation: true } && _showHideAnimation.IsValid;

    /// <summary>Once, before it is first shown.</summary>
    public virtual void Create()
    {
        Rect = Rectangle;
        _raycaster ??= Get<Raycaster>();
        _componentCaller.Root ??= Object;
        CanvasExts = new ExtController<CanvasVisualExt>(
            ext => Guard(() => ext.Create(this)), ext => Guard(ext.Initialize), ext => Guard(ext.Dispose));
        CanvasExts.AddExts(_canvasVisualExts);
        _componentCaller.CheckState(ScreenComponentCaller.State.ChildRequest, this);
        CanvasExts.Create();
        _showHideAnimation.Create();
        Unfold();
        SwitchVisibility(false);
    }

    /// <summary>Lets the pointer reach the canvas, or not.</summary>
    public void SwitchInput(bool isActive)
    {
        if (_raycaster is not null) _raycaster.Enabled = isActive;
    }

    /// <summary>Switches everything that is seen.</summary>
    protected virtual void SwitchVisibility(bool isActive)
    {
        ScreenCanvas.Enabled = isActive;
        GuiUtils.Switch(_enabledWithCanvasObjects, isActive, CanvasMainKey);
        _showObjectsSwitcher.SwitchActivity(isActive);
    }

    /// <summary>Designers fold screens away while they work on others: such a one fills its parent again.</summary>
    private void Unfold()
    {
        if (!MathUtils.IsEquals(Rect.LocalScale.X, 0) || !MathUtils.IsEquals(Rect.Pivot.X, 0)) return;
        Rect.LocalScale = Vector3.One;
        Rect.Pivot = new Vector2(0.5f);
        (Rect.AnchorMin, Rect.AnchorMax) = (Vector2.Zero, Vector2.One);
    }
}
