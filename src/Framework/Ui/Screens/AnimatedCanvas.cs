using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// What is seen of a window: a canvas of its own with a place in the drawing order, companions that stand by it, and the way in
/// which it appears and disappears.
/// </summary>
public abstract class AnimatedCanvas : Component
{
    /// <summary>The key under which the objects beside a canvas are switched on and off together with it.</summary>
    public const string CanvasMainKey = "canvs_visual_root";

    /// <summary>The canvas that is shown and hidden; left out, the one on this same object.</summary>
    [Authored] private Canvas? _screenCanvas;

    /// <summary>What finds the widget below the pointer; left out, the one on this same object.</summary>
    [Authored] private Raycaster? _raycaster;

    /// <summary>Plays when the canvas appears and disappears.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showHideAnimation = new();

    /// <summary>Objects that are on while the screen or popup is shown, and others that are on while it is hidden.</summary>
    [Authored] private ObjectsSwitcher _showObjectsSwitcher = new();

    /// <summary>Objects outside a screen or popup that are there while it is shown, if nobody else objects.</summary>
    [Authored] private List<ComplexTransform> _enabledWithCanvasObjects = [];

    /// <summary>
    /// Lets the pointer through as soon as the canvas begins to hide. Off, presses are swallowed until it has disappeared, so
    /// that the second click on its close button does not hit what lies beneath.
    /// </summary>
    [Authored] private bool _shouldTurnOffRaycasterBeforeAnimating;

    /// <summary>Whether the canvas disappears at once, whatever is asked for.</summary>
    [Authored] private bool _shouldAlwaysHideWithoutAnimation;

    /// <summary>Whether the window wants the money counters that all screens share to be seen above it.</summary>
    [Authored] private bool _hasUniversalScreen;

    /// <summary>How far the shared counters lie above the window in the drawing order.</summary>
    [Authored(Signed = true)] public int UniversalScreenOffset { get; private set; } = 1;

    /// <summary>The window's group in the drawing order: a higher one lies above all visuals of the lower ones.</summary>
    [Authored(Signed = true)] public int DefaultSortingIndex { get; private set; }

    public Canvas ScreenCanvas => _screenCanvas ??= Get<Canvas>()
        ?? throw new InvalidOperationException($"{Object.Path} is shown and hidden by its canvas, but has none.");

    public Rectangle Rect { get; private set; } = null!;

    public bool HasUniversalScreen
    {
        get => _hasUniversalScreen;
        protected set => _hasUniversalScreen = value;
    }

    public int SortingOrder
    {
        get => ScreenCanvas.SortingOrder;
        set => ScreenCanvas.SortingOrder = value;
    }

    private protected bool HasAnimation => _showHideAnimation.IsValid;

    /// <summary>Sets whether the mouse and fingers reach what lies on the canvas.</summary>
    public void SwitchInput(bool isActive)
    {
        if (_raycaster is not null) _raycaster.Enabled = isActive;
    }

    /// <summary>
    /// Shows or hides the whole screen or popup at once, without an animation and without telling its widgets.
    /// </summary>
    public void SwitchActivityCompletely(bool isActive)
    {
        SwitchInput(isActive);
        if (isActive) _showHideAnimation.ForceShow();
        else _showHideAnimation.Close();
        SwitchVisibility(isActive);
    }

    /// <summary>Shows or hides everything that is seen of a screen or popup.</summary>
    protected virtual void SwitchVisibility(bool isActive)
    {
        ScreenCanvas.Enabled = isActive;
        GuiUtils.Switch(_enabledWithCanvasObjects, isActive, CanvasMainKey);
        _showObjectsSwitcher.SwitchActivity(isActive);
    }

    private protected void FindRectangle()
    {
        Rect = Rectangle;
        _raycaster ??= Get<Raycaster>();
    }

    private protected void CreateAnimation()
    {
        _showHideAnimation.Create();
        Unfold();
    }

    /// <summary>Lets the canvas's widgets measure themselves as they will stand in the end.</summary>
    private protected void JumpToEnd() => _showHideAnimation.ShowAnimation!.ForceSetTargetValue(AnimationTargetValueType.Target);

    /// <param name="callback">Called when the canvas has appeared; never without an animation.</param>
    private protected void Appear(bool isAnimated, Action callback)
    {
        SwitchInput(true);
        if (isAnimated && HasAnimation) _showHideAnimation.Show(callback);
        else _showHideAnimation.ForceShow();
    }

    private protected void Disappear(bool isAnimated, Action callback)
    {
        if (_shouldTurnOffRaycasterBeforeAnimating) SwitchInput(false);
        if (isAnimated && HasAnimation && !_shouldAlwaysHideWithoutAnimation) _showHideAnimation.Hide(callback);
        else callback();
    }

    private protected void StopAnimation() => _showHideAnimation.Close();

    /// <summary>Lets the screen fill its parent again: designers fold screens away while they work on others.</summary>
    private void Unfold()
    {
        if (!MathUtils.IsEquals(Rect.LocalScale.X, 0) || !MathUtils.IsEquals(Rect.Pivot.X, 0)) return;
        Rect.LocalScale = Vector3.One;
        Rect.Pivot = new Vector2(0.5f);
        (Rect.AnchorMin, Rect.AnchorMax) = (Vector2.Zero, Vector2.One);
    }
}
