using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>A mark on the screen that stays over something in the level while the view moves.</summary>
public class TransformWocView : Component, IFollower
{
    /// <summary>The part of the mark that lies over the marked thing.</summary>
    [Authored] private Rectangle _targetPoint = null!;

    /// <summary>
    /// The share of the way to its thing that the mark makes up in a second; with a high number it sits tight.
    /// </summary>
    [Authored] private float _positionLerpFactor = 12;

    /// <summary>How many pixels the mark keeps from the edge of its part of the screen.</summary>
    [Authored] private float _borderSize;

    /// <summary>The clock by which the mark follows its thing.</summary>
    [Authored] private TimeUpdateType _timeUpdateType = TimeUpdateType.Default;

    /// <summary>The moment of each frame in which it does so.</summary>
    [Authored] private EngineUpdateType _updateType = EngineUpdateType.Late;

    [Authored] private List<WocViewExt> _wocExts1 = [];

    /// <summary>The mark's own buttons, texts and other widgets.</summary>
    [Authored] private ScreenComponentCaller _caller = new();

    private ExtController<WocViewExt>? _wocExts;
    private Rectangle _area = null!;
    private Rectangle _sight = null!;
    private bool _isOutdated;

    public IWocTarget? Target { get; private set; }

    /// <summary>Where the marked thing counts as seen.</summary>
    public Area SightBounds { get; private set; }

    /// <summary>Where the mark may lie.</summary>
    public Area PositionBounds { get; private set; }

    /// <param name="area">Where the mark may lie.</param>
    /// <param name="sight">Where a marked thing counts as seen.</param>
    public void Initialize(IWocTarget target, Rectangle area, Rectangle sight, ICanvasVisual visualRoot)
    {
        _caller.ShowFor(this, Object, visualRoot);
        if (_wocExts is null)
        {
            _wocExts = ExtController.Of<WocViewExt, TransformWocView>(this);
            _wocExts.AddExts(_wocExts1);
            _wocExts.Create();
        }
        (Target, _area, _sight) = (target, area, sight);
        Measure();
        this.HearScreenSize(MeasureLater);
        _wocExts.Initialize();
        InitializeImpl();
        SetPosition(1);
        MainGameBehaviour.Instance.AddUpdater(_updateType, Refresh);
        this.AtEnd(() => MainGameBehaviour.Instance.RemoveUpdater(_updateType, Refresh));
    }

    public void Dispose()
    {
        this.StopFollowing();
        _wocExts?.Dispose();
        Target = null;
    }

    /// <param name="factor">The share of the way to its new place on the screen that the mark goes; 1 is all of it.</param>
    public void SetPosition(float factor)
    {
        if (Target is null) return;
        var source = ComponentUtils.GetScreenPosition(Target.WorldObjectPosition);
        var result = source;
        for (var i = 0; i < _wocExts!.Count; i++) result = _wocExts[i].RefreshPosition(source, result);
        _targetPoint.Position = Vector3.Lerp(_targetPoint.Position, new Vector3(result, 0), Math.Clamp(factor, 0, 1));
    }

    public Area CopyWithSizeOffset(Area area)
    {
        var border = new Vector2(_borderSize);
        return new Area(area.Min + border, Vector2.Max(area.Size - 2 * border, Vector2.Zero));
    }

    protected virtual void InitializeImpl() { }

    private void Refresh()
    {
        if (_isOutdated) Measure();
        SetPosition(_positionLerpFactor * TimeUtils.DeltaTime(_timeUpdateType));
    }

    /// <summary>At the end of the frame the window has its new shape.</summary>
    private void MeasureLater() => DelayManager.Instance.ExecuteInOneFrame(() => _isOutdated = true);

    private void Measure()
    {
        _isOutdated = false;
        SightBounds = ComponentUtils.GetRectBounds(_sight);
        PositionBounds = CopyWithSizeOffset(ComponentUtils.GetRectBounds(_area));
    }
}

/// <summary>A part of a mark, which has a say in where it lies, or shows more of it.</summary>
public abstract class WocViewExt : OwnedPart<TransformWocView>
{
    public TransformWocView View => Owner;

    /// <param name="source">Where the thing is on the screen, or beyond it.</param>
    /// <param name="result">Where the mark would lie so far.</param>
    /// <returns>Where the marker lies.</returns>
    public abstract Vector2 RefreshPosition(Vector2 source, Vector2 result);
}

/// <summary>The area in which a mark has to stay.</summary>
public enum ClampType
{
    None = 0,

    /// <summary>The mark may stand anywhere on the screen.</summary>
    Screen = 1,

    /// <summary>The part of the screen that is kept for marks of its kind.</summary>
    Rect = 2,
}

/// <summary>Keeps the mark within the screen, or within a part of it.</summary>
public sealed class ClampingViewExt : WocViewExt
{
    [Authored] private ClampType _clampType = ClampType.Screen;

    public override Vector2 RefreshPosition(Vector2 source, Vector2 result) => _clampType switch
    {
        ClampType.Screen => Keep(result, View.CopyWithSizeOffset(new Area(Vector2.Zero, EngineHost.Current.Screen.Size))),
        ClampType.Rect => Keep(result, View.PositionBounds),
        _ => result,
    };

    private static Vector2 Keep(Vector2 point, Area area) => Vector2.Clamp(point, area.Min, area.Max);
}

/// <summary>Shows a part of the mark only while its thing is out of sight.</summary>
public sealed class OffscreenWocViewExt : WocViewExt
{
    [Authored] private SwitchableUiElementBase _offscreenSwitcher = null!;

    /// <summary>Plays when the part that points beyond the screen comes and goes.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _offscreenShowHideAnimation = new();

    /// <summary>Moves the mark as long as it is there.</summary>
    [Authored] private DynamicUiElementsSequence? _offscreenIdleAnimation;

    public ChangeableValue<bool> IsOffscreen { get; } = new();

    public override Vector2 RefreshPosition(Vector2 source, Vector2 result)
    {
        // Near the edge of the screen the thing is still seen: the mark would only cover it and take its taps.
        IsOffscreen.Value = !View.SightBounds.Contains(source);
        return result;
    }

    protected override void CreateImpl()
    {
        _offscreenShowHideAnimation.Create();
        _offscreenIdleAnimation?.Create();
    }

    protected override void InitializeImpl()
    {
        IsOffscreen.Value = false;
        _offscreenSwitcher.SwitchActivity(false);
        this.Hear(IsOffscreen, Switch);
    }

    protected override void DisposeImpl()
    {
        _offscreenShowHideAnimation.Close();
        _offscreenIdleAnimation?.Close();
    }

    private void Switch(bool isOffscreen)
    {
        if (isOffscreen)
        {
            _offscreenSwitcher.SwitchActivity(true);
            _offscreenShowHideAnimation.Show(() => _offscreenIdleAnimation?.AnimateShow());
            // The arrow appears right at the edge of the screen and does not slide there.
            View.SetPosition(1);
            return;
        }
        _offscreenIdleAnimation?.Close();
        if (_offscreenShowHideAnimation.IsValid) _offscreenShowHideAnimation.Hide(() => _offscreenSwitcher.SwitchActivity(false));
        else _offscreenSwitcher.SwitchActivity(false);
    }
}

/// <summary>Turns the mark's arrow to where its thing is.</summary>
public sealed class ArrowWocViewExt : WocViewExt
{
    /// <summary>Not turned, the arrow points to the right.</summary>
    [Authored] private Rectangle _arrowPoint = null!;

    public override Vector2 RefreshPosition(Vector2 source, Vector2 result)
    {
        var way = source - result;
        _arrowPoint.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X));
        return result;
    }
}
