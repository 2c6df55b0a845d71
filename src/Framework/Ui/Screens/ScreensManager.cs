using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>
/// Owns the interface: makes each screen and popup when it is first asked for, shows one screen at a time and popups above it,
/// and can keep the player's hands off everything.
/// </summary>
[NeedsAsset("Prefabs/ScreensManager")]
public sealed partial class ScreensManager : SingletonComponent<ScreensManager>, ICanvasVisual, IPlacement
{
    /// <summary>The block that ends with the next window that goes.</summary>
    public const string DefaultKey = "screens_manager";

    /// <summary>Shows the counters that screens and popups share.</summary>
    [Authored] private CommonUniversalScreen? _universalScreenPrefab;

    /// <summary>Lies over everything while the interface is blocked, and takes every press.</summary>
    [Authored] private UiBlocker? _uiBlockerPrefab;

    /// <summary>The distance of two sorting groups in the drawing order.</summary>
    [Authored] private int _groupSortingStep = 1000;

    /// <summary>The distance of two popups of one group.</summary>
    [Authored] private int _inGroupSortingStep = 10;

    /// <summary>All screens and popups, each named like its class.</summary>
    [Authored] private List<ResourceAssetLink> _screensAssets = [];

    /// <summary>Where they are made; left out, below the own object.</summary>
    [Authored] private SceneObject? _screensTransform;

    /// <summary>The canvas around everything; left out, the own one.</summary>
    [Authored] private Canvas? _mainCanvas;

    /// <summary>Fades everything; left out, the own one.</summary>
    [Authored] private CanvasGroup? _mainCanvasGroup;

    /// <summary>Brings the pointer and the keys.</summary>
    [Authored] private EventSystem? _eventSystem;

    /// <summary>What is cut from the part of the screen that the system leaves free.</summary>
    [Authored] private SafeAreaData _safeAreaData;

    /// <summary>Further behaviour of the whole interface.</summary>
    [Authored] private List<ScreenManagerExt> _exts = [];

    /// <summary>Features that wait for something keep the player's hands off everything, each under a key of its own.</summary>
    private readonly OrBoolValuesList _isUiBlocked = new();
    private UiBlocker? _uiBlocker;

    private Vector2 _screenSize;
    private bool _isUiActive = true;

    public event Action<bool>? OnUiActivityChanged;

    /// <summary>The screen has another size.</summary>
    public event Action? OnScreenRefresh;

    /// <summary>A screen or popup was shown or hidden.</summary>
    public event Action? OnAnyShowHide;

    public Canvas MainCanvas =>
        _mainCanvas ??= Get<Canvas>() ?? throw new InvalidOperationException($"{Object.Path} needs a canvas.");

    public CanvasGroup? MainCanvasGroup => _mainCanvasGroup ??= Get<CanvasGroup>();

    public EventSystem? EventSystem => _eventSystem;

    public int InGroupSortingStep => _inGroupSortingStep;

    public ExtController<ScreenManagerExt> Exts { get; private set; } = null!;

    public ScreensManagerNestingListener NestingListener { get; private set; } = null!;

    public ScreensManagerPopupsListener PopupsListener { get; private set; } = null!;

    public ScreensManagerScreenListener ScreenListener { get; private set; } = null!;

    public string Placement { get; set; } = DefaultKey;

    public CanvasVisualAnalyticsData CanvasAnalyticsData { get; } = new(DefaultKey, DefaultKey);

    public Component CanvasBehaviour => this;

    public ScreenComponentCaller? ComponentCaller => null;

    public CanvasVisualShowInfo? ShowData => null;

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

    public override void Initialize()
    {
        base.Initialize();
        NestingListener = new ScreensManagerNestingListener(this);
        ScreenListener = new ScreensManagerScreenListener(this);
        PopupsListener = new ScreensManagerPopupsListener();
        // The universal screen's parts look for extensions already.
        Exts = new ExtController<ScreenManagerExt>(
            ext => ext.Create(this), static ext => ext.Initialize(), static ext => ext.Dispose());
        Exts.AddExts(_exts);
        CreateUniversalScreen();
        if (_uiBlockerPrefab is not null) _uiBlocker = SetupPrefab(_uiBlockerPrefab);
        Exts.Create();
        Exts.Initialize();
        RecalculateScreen();
    }

    /// <summary>Lets the pointer and the keys in, or keeps them out.</summary>
    public void SetActiveEventSystem(bool isActive)
    {
        if (_eventSystem is not null) _eventSystem.Object.Active = isActive;
    }

    /// <summary>The part of the screen that the system leaves free, less what the game wants to stay clear of.</summary>
    public Area SafeArea(Vector2 screenSize) =>
        ComponentUtils.ApplyOffsets(Screen.SafeArea, screenSize, _safeAreaData.TopOffset, _safeAreaData.BottomOffset);

    public void RecalculateScreen()
    {
        _screenSize = Screen.Size;
        OnScreenRefresh?.Invoke();
    }

    public void BlockUi(string blockName)
    {
        _isUiBlocked.SetValue(blockName, true);
        RefreshBlocker();
    }

    public void UnBlockUi(string blockName)
    {
        _isUiBlocked.RemoveValue(blockName);
        RefreshBlocker();
    }

    protected override void OnUpdate()
    {
        if (_screenSize != Screen.Size) RecalculateScreen();
    }

    protected override void DestroyImpl()
    {
        Exts.Dispose();
        base.DestroyImpl();
    }

    private void RefreshBlocker()
    {
        if (_uiBlocker is null) return;
        if (!IsUiBlocked) HidePopup(_uiBlocker);
        else if (!_showedPopups.Contains(_uiBlocker)) ShowPopup(_uiBlocker);
    }
}

/// <summary>Room at the upper and lower edge of a screen whose edges are not all free.</summary>
[Authored]
public readonly record struct SafeAreaData(float TopOffset, float BottomOffset);
