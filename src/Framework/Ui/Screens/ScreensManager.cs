using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>
/// Owns the interface: makes each screen and popup when it is first asked for, shows one screen at a time and popups above it,
/// and can keep the player's hands off everything. Nothing waits here: what must come one after the other is queued by whoever
/// shows it.
/// </summary>
[NeedsAsset("Prefabs/ScreensManager")]
public sealed class ScreensManager : SingletonComponent<ScreensManager>, ICanvasVisual, IPlacement
{
    /// <summary>The key under which presses on the screen are blocked until the next window has gone.</summary>
    public const string DefaultKey = "screens_manager";

    /// <summary>Shows the counters that screens and popups share.</summary>
    [Authored] private CommonUniversalScreen? _universalScreenPrefab;

    /// <summary>A cover over everything while the interface is blocked, which takes every press.</summary>
    [Authored] private UiBlocker? _uiBlockerPrefab;

    /// <summary>The distance of two sorting groups in the drawing order.</summary>
    [Authored] private int _groupSortingStep = 1000;

    /// <summary>The distance of two popups of one group in the drawing order.</summary>
    [Authored] public int InGroupSortingStep { get; private set; } = 10;

    /// <summary>All screens and popups, each named like its class.</summary>
    [Authored] private List<ResourceAssetLink> _screensAssets = [];

    /// <summary>The parent of new screens and popups; left out, the object of this manager.</summary>
    [Authored] private SceneObject? _screensTransform;

    /// <summary>The canvas of all screens; left out, the one on this same object.</summary>
    [Authored] private Canvas? _mainCanvas;

    /// <summary>The group of all screens; left out, the one on this same object.</summary>
    [Authored] private CanvasGroup? _mainCanvasGroup;

    /// <summary>The event system, which brings the pointer and the keys.</summary>
    [Authored] public EventSystem? EventSystem { get; private set; }

    /// <summary>The part that the game cuts from the area of the screen that the system leaves free.</summary>
    [Authored] private SafeAreaData _safeAreaData;

    /// <summary>An extension that adds behaviour to the whole interface.</summary>
    [Authored] private List<ScreenManagerExt> _exts = [];

    /// <summary>
    /// Votes by key on blocking the interface: features that wait for something keep the player's hands off everything.
    /// </summary>
    private readonly OrBoolValuesList _isUiBlocked = new();

    /// <summary>Popups that are just disappearing.</summary>
    private readonly List<PopupBase> _leavingPopups = [];
    private UiBlocker? _uiBlocker;
    private SharedCounters? _sharedCounters;
    private Area _seen;
    private bool _isUiActive = true;
    private int _popupsNesting;

    public event Action<bool>? OnUiActivityChanged;

    /// <summary>Raised when the game's screen has got another size.</summary>
    public event Action? OnScreenRefresh;

    /// <summary>A screen or popup was shown or hidden.</summary>
    public event Action? OnAnyShowHide;

    public Canvas MainCanvas =>
        _mainCanvas ??= Get<Canvas>() ?? throw new InvalidOperationException($"{Object.Path} needs a canvas.");

    public CanvasGroup? MainCanvasGroup => _mainCanvasGroup ??= Get<CanvasGroup>();

    public ExtController<ScreenManagerExt> Exts { get; private set; } = null!;

    public ScreensManagerNestingListener NestingListener { get; private set; } = null!;

    public ScreensManagerPopupsListener PopupsListener { get; private set; } = null!;

    public ScreensManagerScreenListener ScreenListener { get; private set; } = null!;

    public string Placement { get; set; } = DefaultKey;

    public CanvasVisualAnalyticsData CanvasAnalyticsData { get; } = new(DefaultKey, DefaultKey);

    public Component CanvasBehaviour => this;

    /// <summary>Whether the interface is seen at all. Presses reach it either way.</summary>
    public bool IsUiActive
    {
        get => _isUiActive;
        set
        {
            _isUiActive = value;
            if (MainCanvasGroup is not null) MainCanvasGroup.Alpha = value ? 1 : 0;
            OnUiActivityChanged?.Invoke(value);
        }
    }

    public bool IsUiBlocked => _isUiBlocked.Result;

    /// <summary>The current screen; none before the first one, and for a moment between two.</summary>
    public ChangeableValueObject<ScreenBase> CurrentScreen { get; } = new();

    /// <summary>
    /// How deep the player is in windows: 0 while nothing lies above the screen, and the game may go on with its next step.
    /// </summary>
    public ChangeableValue<int> NestingIndex { get; } = new();

    /// <summary>Whether a popup hides what the screen has to say. Popups beside which the game goes on do so, too.</summary>
    public bool IsScreenCovered => ShowedPopups.Exists(static popup => popup.CoversScreen);

    public ChangeableValue<int> UniversalScreenOrder { get; } = new();

    internal ScreensLibrary Library { get; private set; } = null!;

    /// <summary>The shown popups, the oldest first.</summary>
    internal List<PopupBase> ShowedPopups { get; } = [];

    public override void Initialize()
    {
        NestingListener = new ScreensManagerNestingListener(this);
        ScreenListener = new ScreensManagerScreenListener(this);
        PopupsListener = new ScreensManagerPopupsListener();
        Library = new ScreensLibrary(this, _screensAssets, _screensTransform ?? Object);
        // The extensions of the whole interface are made first, since parts of the screen with the shared counters look for
        // them.
        Exts = ExtController.Of<ScreenManagerExt, ScreensManager>(this);
        Exts.AddExts(_exts);
        if (_universalScreenPrefab is not null) _sharedCounters = new SharedCounters(this, _universalScreenPrefab);
        if (_uiBlockerPrefab is not null) _uiBlocker = SetupPrefab(_uiBlockerPrefab);
        Exts.Create();
        Exts.Initialize();
        RecalculateScreen();
    }

    /// <summary>Lets the interface hear the mouse, fingers and keys, or makes it deaf to them.</summary>
    public void SetActiveEventSystem(bool isActive)
    {
        if (EventSystem is not null) EventSystem.Object.Active = isActive;
    }

    /// <summary>The part of the screen that the system leaves free, less what the game wants to stay clear of.</summary>
    public Area SafeArea(Vector2 screenSize) =>
        ComponentUtils.ApplyOffsets(Screen.SafeArea, screenSize, _safeAreaData.TopOffset, _safeAreaData.BottomOffset);

    public void RecalculateScreen()
    {
        _seen = Screen.Seen;
        OnScreenRefresh?.Invoke();
    }

    public void BlockUi(string blockName)
    {
        _isUiBlocked.SetValue(blockName, true);
        RefreshBlocker();
    }

    /// <summary>
    /// Blocks presses for a moment in which something else takes the place of what was pressed: a second press must not hit it.
    /// </summary>
    public void BlockUiFor(string blockName, float seconds = 0.6f)
    {
        BlockUi(blockName);
        DelayManager.Instance.ExecuteInTimeUnscaled(seconds, () => UnBlockUi(blockName));
    }

    public void UnBlockUi(string blockName)
    {
        _isUiBlocked.RemoveValue(blockName);
        RefreshBlocker();
    }

    public T? GetUniversalScreen<T>() where T : class => _sharedCounters?.Screen as T;

    /// <summary>Makes a screen or popup from its template and leaves it hidden.</summary>
    public T SetupPrefab<T>(T screenPrefab) where T : CanvasVisualBase => Library.Make(screenPrefab);

    /// <summary>Makes a screen the current one. If it is that already, it disappears and appears anew.</summary>
    public T ShowScreen<T>(T screen, ScreenShowInfo? data = null) where T : ScreenBase
    {
        if (screen.Object.IsTemplate) screen = SetupPrefab(screen);
        data ??= new ScreenShowInfo();
        var isCurrent = CurrentScreen.Value == screen;
        HideCurrentScreen(() => MakeCurrent(screen, data), isCurrent ? ScreenBaseHideInfo.Force : data.HideExistedScreenInfo);
        return screen;
    }

    public void HideCurrentScreen(Action? callback = null, ScreenBaseHideInfo? data = null) =>
        HideScreen(CurrentScreen.Value, callback, data);

    public void HideScreen(ScreenBase? screen, ScreenBaseHideInfo? data = null) => HideScreen(screen, null, data);

    /// <summary>Hides a screen and calls back when it has disappeared; at once if it is not there.</summary>
    public void HideScreen(ScreenBase? screen, Action? callback, ScreenBaseHideInfo? data = null)
    {
        if (screen is not { IsActive: true })
        {
            if (screen is not null && CurrentScreen.Value == screen) CurrentScreen.Value = null;
            callback?.Invoke();
            return;
        }
        data ??= ScreenBaseHideInfo.Default;
        screen.OnHide += () =>
        {
            if (CurrentScreen.Value == screen) CurrentScreen.Value = null;
            callback?.Invoke();
            RefreshUniversalOrder();
        };
        // The old screen gives up its place and its block of the interface before it begins to hide. The next screen may
        // appear during the hide, and what that one sets and blocks must stay.
        screen.NestingIndex = -1;
        if (data.ShouldUnBlockUiOnHide) UnBlockUi(DefaultKey);
        screen.HideScreen(data);
        OnAnyShowHide?.Invoke();
    }

    /// <summary>
    /// Shows a popup, or the one made from a template, above the others. One that is shown already only comes forward.
    /// </summary>
    public T ShowPopup<T>(T popup, PopupShowInfo? data = null) where T : PopupBase
    {
        popup = this.GetScreen(popup)!;
        data ??= new PopupShowInfo();
        // A popup that is just disappearing has to be gone before it gets its new place. Others would be seen through it.
        popup.CompleteHide();
        if (popup.ShouldChangeNesting)
            foreach (var old in _leavingPopups.ToArray()) old.CompleteHide();
        var isShown = ShowedPopups.Contains(popup);
        popup.Object.MoveToFront();
        if (isShown) return popup;

        popup.SortingOrder = this.GetPopupSortingIndex(popup);
        ShowedPopups.Add(popup);
        popup.OnShown += data.VisualShownCallback;
        popup.Show(data);
        // The popup may have closed itself while it was being shown.
        if (!ShowedPopups.Contains(popup)) return popup;
        if (popup.ShouldChangeNesting) _popupsNesting++;
        SetNesting(popup, NestingIndex.Value + (popup.ShouldChangeNesting ? 1 : 0));
        RefreshUniversalOrder();
        OnAnyShowHide?.Invoke();
        PopupsListener.Refresh();
        return popup;
    }

    public void HidePopup(PopupBase popup, ScreenBaseHideInfo? data = null)
    {
        if (!ShowedPopups.Remove(popup)) return;
        data ??= ScreenBaseHideInfo.Default;
        var wasCounted = popup.NestingIndex >= 0;
        popup.NestingIndex = -1;
        if (popup is { ShouldChangeNesting: true, IsActive: true })
        {
            _leavingPopups.Add(popup);
            popup.OnHide += () => _leavingPopups.Remove(popup);
        }
        // Whoever hears that a popup is hidden may show it again at once; then it counts as newly opened.
        popup.HideScreen(data);
        // The popup that takes the place of this one may be there already: then nobody waits for this one to leave.
        if (ShowedPopups.Exists(other => other.ShouldChangeNesting && other.SortingOrder > popup.SortingOrder))
            popup.CompleteHide();
        if (popup.ShouldChangeNesting && wasCounted)
        {
            _popupsNesting--;
            NestingIndex.Value--;
        }
        OnAnyShowHide?.Invoke();
        if (data.ShouldUnBlockUiOnHide) UnBlockUi(DefaultKey);
        RefreshUniversalOrder();
        PopupsListener.Refresh();
    }

    /// <summary>Hides all popups that may be skipped, the newest first.</summary>
    public void CloseAllPopups(ScreenBaseHideInfo? data = null) => CloseAll(data, static popup => popup.IsSkippable);

    public void CloseAllPopupsForce(ScreenBaseHideInfo? data = null) => CloseAll(data, static _ => true);

    /// <summary>The place in the drawing order for the first popup of a group.</summary>
    public int CalculateSortingIndex(int defaultIndex) => InGroupSortingStep + defaultIndex * _groupSortingStep;

    /// <summary>Puts the counters that all windows share above the topmost window that wants them, or away.</summary>
    public void RefreshUniversalOrder() => _sharedCounters?.Refresh();

    protected override void OnUpdate()
    {
        if (_seen != Screen.Seen) RecalculateScreen();
        CoveredPopups.Refresh(ShowedPopups);
    }

    protected override void DestroyImpl() => Exts.Dispose();

    private void RefreshBlocker()
    {
        if (_uiBlocker is null) return;
        if (!IsUiBlocked) HidePopup(_uiBlocker);
        else if (!ShowedPopups.Contains(_uiBlocker)) ShowPopup(_uiBlocker);
    }

    private void MakeCurrent(ScreenBase screen, ScreenShowInfo data)
    {
        // Several screens may have been asked for while the old one disappeared: the last one stays.
        if (CurrentScreen.Value is { } other)
        {
            HideScreen(other, () => MakeCurrent(screen, data), ScreenBaseHideInfo.Force);
            return;
        }
        CurrentScreen.Value = screen;
        screen.OnShown += data.VisualShownCallback;
        screen.Show(data);
        SetNesting(screen, screen.DesiredNestingIndex + _popupsNesting);
        RefreshUniversalOrder();
        OnAnyShowHide?.Invoke();
    }

    private void CloseAll(ScreenBaseHideInfo? data, Predicate<PopupBase> isMeant)
    {
        for (var i = ShowedPopups.Count - 1; i >= 0; i--)
            if (i < ShowedPopups.Count && isMeant(ShowedPopups[i])) HidePopup(ShowedPopups[i], data);
        RefreshBlocker();
    }

    private void SetNesting(CanvasVisualBase visual, int nesting)
    {
        visual.NestingIndex = nesting;
        NestingIndex.Value = nesting;
    }
}

/// <summary>Room that is kept free at the upper and lower edge of a screen whose edges are not all free.</summary>
[Authored(Signed = true)]
public readonly record struct SafeAreaData(float TopOffset, float BottomOffset);
