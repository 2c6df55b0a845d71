using Farmstead.Cameras;
using Farmstead.Core;
using Farmstead.Offers;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Lets the player move the view up and down by dragging the screen over the level: what is scrolled there is the way of the
/// camera between its borders.
/// </summary>
public sealed class LevelCameraController : LevelController
{
    /// <summary>Plays at the end of the level's launch and shows the player where to begin.</summary>
    [Authored] private DynamicUiElementsSequence? _focusSequence;

    private CustomScrollRect? _scroll;
    private MinMaxFloat _movingBorders;
    private bool _isFocusing;

    /// <summary>The height of the strip of adverts for which the way of the scrolled level was last made.</summary>
    private float _stripHeight;

    /// <summary>Whether the player can move the view of the level.</summary>
    public bool CanDragCamera
    {
        get;
        set
        {
            field = value;
            // While dragging was off, scrolling did not move the level's camera.
            if (value) FitScroll();
        }
    } = true;

    public CameraController CameraController { get; private set; } = null!;

    /// <summary>How much of the screen's lower edge a strip of adverts covers.</summary>
    private static float StripHeight =>
        BannerShowInfo.Current is { IsActive: true, HeightLocation: CommonBannerHeightLocation.Bottom, Height: var height } ? height : 0;

    /// <summary>
    /// Moves the view to the player's first goal. The result can be waited for: it is over when the player sees the goal.
    /// </summary>
    public WaitForComplete FocusCameraRoutine()
    {
        var wait = new WaitForComplete();
        _isFocusing = _focusSequence is not null;
        if (_focusSequence is null) wait.Complete();
        else _focusSequence.AnimateShow(() =>
        {
            _isFocusing = false;
            wait.Complete();
        });
        return wait;
    }

    protected override void PreInitializeImpl()
    {
        CameraController = Main.CameraController ?? throw new InvalidOperationException($"{Main.Name} has no camera.");
        if (LocalGameManager.Instance.CurrentScreen?.ScrollRect is { } scroll)
        {
            _scroll = scroll;
            scroll.OnPositionChangeEvent += OnScrolled;
            this.AtEnd(() => scroll.OnPositionChangeEvent -= OnScrolled);
        }
        this.Hear(CameraController.CameraSize, FitScroll);
        // After a resize, the window shows another part of the level.
        this.HearScreenSize(FitScroll);
        FitScroll();
        _focusSequence?.ForceSetTargetValue(AnimationTargetValueType.Start);
    }

    protected override void RefreshImpl(float deltaTime)
    {
        // The strip of adverts outlives the level, and a listener would keep the level in memory after a restart.
        if (StripHeight != _stripHeight) FitScroll();
    }

    protected override void DisposeImpl()
    {
        _scroll = null;
        _focusSequence?.Close();
    }

    /// <summary>
    /// Makes the scrolled content as much higher than the screen as the camera can move over the level, and scrolls to where
    /// the camera is.
    /// </summary>
    private void FitScroll()
    {
        _stripHeight = StripHeight;
        if (_scroll?.Content is not { } content || CameraController.CurrentCamera is not { } camera) return;
        var borders = Shrink(Main.Setup.CameraMovingOffset, SeenBeyondSize(camera));
        _movingBorders = borders with { Min = borders.Min - SeenBelowStrip(camera) };
        var position = CameraController.Position;
        var low = ScreenHeight(_movingBorders.Min);
        var high = ScreenHeight(_movingBorders.Max);
        content.SizeDelta = content.SizeDelta with { Y = high - low };
        // A level that fits the window has nothing to scroll: the division below would be by zero.
        _scroll.VerticalNormalizedPosition = MathUtils.IsEquals(high, low) ? 0 : (ScreenHeight(position.Y) - low) / (high - low);

        float ScreenHeight(float height) => ComponentUtils.GetScreenPosition(position with { Y = height }, camera).Y;
    }

    private void OnScrolled()
    {
        if ((!CanDragCamera && !_isFocusing) || _scroll is null || CameraController.CurrentCamera is not { } camera) return;
        var position = camera.Transform.Position;
        camera.Transform.Position = position with { Y = _movingBorders.ValueByRatio(_scroll.VerticalNormalizedPosition) };
    }

    /// <summary>How much more of the level, above and below, the screen shows than the camera's size says.</summary>
    private static float SeenBeyondSize(Camera camera) =>
        camera.ScreenToWorld(new Vector2(0, Screen.Size.Y)).Y - camera.Transform.Position.Y - camera.Size;

    /// <summary>How much of the level lies behind a strip of adverts at the lower edge: one can scroll on to see it.</summary>
    private static float SeenBelowStrip(Camera camera) =>
        camera.ScreenToWorld(new Vector2(0, StripHeight)).Y - camera.ScreenToWorld(Vector2.Zero).Y;

    /// <summary>Narrows the borders of the camera's way: a higher screen sees the level's edges sooner.</summary>
    private static MinMaxFloat Shrink(MinMaxFloat borders, float by)
    {
        by = Math.Clamp(by, 0, borders.Size / 2);
        return new MinMaxFloat(borders.Min + by, borders.Max - by);
    }
}
