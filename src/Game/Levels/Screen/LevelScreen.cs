using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Offers;
using Farmstead.Settings;
using Farmstead.Skins;
using Farmstead.Start;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>The screen over a running level: dragging it moves the view, and the features' buttons lie around the edge.</summary>
public sealed class LevelScreen : ScreenBase, ILevelScreen
{
    /// <summary>The shares of the screen that the buttons take below and above the level.</summary>
    private const float BottomShare = 0.1f, TopShare = 0.15f;

    /// <summary>What moves the view of the level when it is dragged.</summary>
    [Authored] public CustomScrollRect ScrollRect { get; private set; } = null!;

    /// <summary>The point that is put where the view is to scroll to. It is anchored to the middle of the screen.</summary>
    [Authored] private Rectangle _scrollFocusPoint = null!;

    /// <summary>The view gets to a place in 1 / speed seconds.</summary>
    [Authored] private float _scrollFocusSpeed = 2;

    /// <summary>Hears every touch of the screen.</summary>
    [Authored] private ButtonListener? _anyUiListener;

    [Authored(Needed = true)] public BoosterButton? BoosterButton { get; private set; }

    [Authored] public InGameBoosterView? IngameBoostButton { get; private set; }

    [Authored] public OpenShopButton? ShopButton { get; private set; }

    [Authored] public CommonSettingsUiButton? SettingsButton { get; private set; }

    [Authored] public OpenInventoryButton? InventoryButton { get; private set; }

    [Authored] private List<LevelScreenExt> _exts = [];

    private LevelScreenShowInfo? _showInfo;
    private Routine? _focus;

    /// <summary>Raised when the pointer goes down anywhere on the screen.</summary>
    public event Action? OnAnyUiDownEvent;

    /// <summary>What the open window of a station was shown with, another one each time; none while none is open.</summary>
    private CanvasVisualShowInfo? StationWindow => _showInfo?.Level.LevelPopupController.CurrentPopup?.ShowData;

    /// <summary>Whether a place of the level is seen without any scrolling.</summary>
    public static bool IsInView(Vector3 position) =>
        ComponentUtils.GetScreenPosition(position).Y / Screen.Size.Y is > BottomShare and < 1 - TopShare;

    public override void Create()
    {
        base.Create();
        foreach (var ext in _exts) ext.Create(this);
    }

    public T? GetExt<T>() where T : class => _exts.GetTElement<T>();

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => (ext = GetExt<T>()) is not null;

    /// <summary>Calls back when the view is there; never if the player moves it meanwhile.</summary>
    public void FocusAtGamePoint(Vector3 position, Action? callback = null) =>
        FocusAtGamePoint(position, _scrollFocusSpeed, callback);

    public void FocusAtGamePoint(Vector3 position, float speed, Action? callback = null)
    {
        Mark(position);
        var focus = StartRoutine(Focus(speed, callback));
        // A view that is there already may be on its way back by now.
        if (!focus.IsDone) _focus = focus;
    }

    /// <summary>
    /// Shows what happens at a place and takes the view back some seconds later, unless the player has moved it or opened a
    /// station's window meanwhile. The view stays where it is when the place is in sight anyway.
    /// </summary>
    /// <param name="speed">The view gets there in 1 / speed seconds; left out, as fast as elsewhere.</param>
    public void Visit(Vector3 place, Action? callback, float seconds = 3, float? speed = null)
    {
        if (IsInView(place))
        {
            callback?.Invoke();
            return;
        }
        var (before, window) = (ScrollRect.NormalizedPosition, StationWindow);
        FocusAtGamePoint(place, speed ?? _scrollFocusSpeed, () =>
        {
            callback?.Invoke();
            _focus ??= StartRoutine(Return(before, seconds, window));
        });
    }

    /// <summary>Moves the view at once, without gliding there.</summary>
    public void FocusAtGamePointForce(Vector3 position)
    {
        Mark(position);
        ScrollViewFocusFunctions.FocusOnItem(ScrollRect, _scrollFocusPoint);
    }

    public void StopFocus()
    {
        _focus?.Stop();
        _focus = null;
    }

    protected override void ShowImpl()
    {
        if (ShowData is LevelScreenShowInfo info)
        {
            _showInfo = info;
            ScrollRect.OnBeginDragEvent += StopFocus;
            this.AtEnd(() => ScrollRect.OnBeginDragEvent -= StopFocus);
            if (_anyUiListener is not null)
            {
                _anyUiListener.EventPointerDown += OnAnyUiDown;
                this.AtEnd(() => _anyUiListener.EventPointerDown -= OnAnyUiDown);
            }
        }
        foreach (var ext in _exts) ext.Initialize();
    }

    protected override void HideImpl()
    {
        foreach (var ext in _exts) ext.Dispose();
        StopFocus();
        if (_showInfo is not { } info) return;
        info.Level.LevelPopupController.CloseCurrent(null, false);
        TaskInfoPopup.FallSilent();
        _showInfo = null;
    }

    private void OnAnyUiDown(PointerRecord pointer) => OnAnyUiDownEvent?.Invoke();

    private IEnumerator Focus(float speed, Action? callback)
    {
        yield return ScrollViewFocusFunctions.FocusOnItemCoroutine(ScrollRect, _scrollFocusPoint, speed);
        _focus = null;
        callback?.Invoke();
    }

    /// <param name="known">The station's window that was open before the view left.</param>
    private IEnumerator Return(Vector2 before, float seconds, CanvasVisualShowInfo? known)
    {
        var start = Clock.Time + seconds;
        var way = ScrollViewFocusFunctions.LerpToScrollPositionCoroutine(ScrollRect, before, _scrollFocusSpeed);
        // A window moves with its station: a new one would slide from under the finger.
        while ((StationWindow is not { } window || window == known) && (Clock.Time < start || way.MoveNext())) yield return null;
        _focus = null;
    }

    /// <summary>Puts the point there, and lets it scroll along with the level.</summary>
    private void Mark(Vector3 position)
    {
        StopFocus();
        _scrollFocusPoint.Object.SetParent(ScrollRect.Object, keepWorldPose: false);
        _scrollFocusPoint.AnchoredPosition = ComponentUtils.GetScreenPosition(position) - Screen.Size / 2;
        _scrollFocusPoint.Object.SetParent(ScrollRect.Content!.Object);
    }
}
