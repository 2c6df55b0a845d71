using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Turns the pointer's presses into taps on what stands in the level, and shows the resting mouse what can be tapped. Whoever
/// drags the view taps nothing.
/// </summary>
public sealed class LevelClickListener : LevelController
{
    /// <summary>Seconds after which a press is held rather than tapped.</summary>
    public const float DurationForHold = 0.5f;

    /// <summary>The way of the pointer up to which a press is a tap, in units of the screen.</summary>
    public const float ClickOffset = 50;

    /// <summary>Seconds between two looks at what lies under the resting mouse.</summary>
    private const float LookPause = 0.1f;

    /// <summary>The layers of the level's things that can be tapped; left out, all.</summary>
    [Authored(Words = typeof(LayerNames))] private List<string> _clickMask = [];

    private readonly List<BoxCollider> _under = [];
    private int _mask;
    private bool _isDown;
    private bool _isValid;
    private bool _isMeant;
    private bool _isHoldStarted;
    private Vector2 _lastPoint;
    private float _clickDistance;
    private double _clickTime;
    private LevelLocation? _ground;
    private Transform? _swollen;
    private double _nextLook;

    /// <summary>Raised when the player holds or drags the level, with the point of the screen.</summary>
    public event Action<Vector2>? InputPointerHoldStart;

    public bool IsHold => _clickDistance > ClickOffset;

    /// <summary>Forgets the press, which was meant for something else: nothing in the level is tapped when it ends.</summary>
    public void DropClick() => _isValid = false;

    protected override void CreateImpl()
    {
        _ground = Main.Object.GetBelow<LevelLocation>().FirstOrDefault();
        _mask = _clickMask.Count == 0 ? ~0 : _clickMask.Sum(static name => 1 << Layers.Find(name));
    }

    protected override void DisposeImpl() => SwellUnderMouse(null);

    protected override void RefreshImpl(float deltaTime)
    {
        // A short tap goes down and up within one frame.
        if (Input.IsHeld(PointerButton.Left) || Input.WentDown(PointerButton.Left)) Hold(Input.Position);
        if (Input.Touches.Any(static touch => touch.WasCancelled)) DropClick();
        if (_isDown && !Input.IsHeld(PointerButton.Left)) Release();
        if (_isDown || !Input.HasMouse || Clock.UnscaledTime < _nextLook) return;
        _nextLook = Clock.UnscaledTime + LookPause;
        var target = PointerHits.IsOverInterface(Input.Position, out _) ? null : FindTarget(Input.Position);
        SwellUnderMouse(target is { TakesTaps: true } ? target.Answering : null);
    }

    private void SwellUnderMouse(Transform? thing)
    {
        if (thing == _swollen) return;
        // The mouse may come back to a thing that still shrinks: the later of two tweens counts.
        if (_swollen.Exists()) PressResponse.Swell(_swollen, 1);
        if (thing is not null) PressResponse.Swell(thing, PressResponse.Resting);
        _swollen = thing;
    }

    private void Hold(Vector2 point)
    {
        if (!_isDown)
        {
            _isDown = true;
            _lastPoint = point;
            if (PointerHits.IsOverInterface(point, out _)) return;
            _clickTime = Clock.Time;
            _isValid = true;
            var target = FindTarget(point);
            _isMeant = target is null || DoublePress.IsMeantFor(target, point);
        }
        if (_isValid && !_isHoldStarted && (Clock.Time - _clickTime >= DurationForHold || IsHold))
        {
            _isHoldStarted = true;
            InputPointerHoldStart?.Invoke(point);
        }
        _clickDistance += Vector2.Distance(_lastPoint, point);
        _lastPoint = point;
    }

    private static bool IsStation(IClickComponent? thing) => thing is StationContainer or StationPlate;

    private void Release()
    {
        var isClick = _isValid && _isMeant && !IsHold;
        (_isDown, _isValid, _isHoldStarted, _clickDistance, _clickTime) = (false, false, false, 0, 0);
        if (!isClick || PointerHits.IsOverInterface(_lastPoint, out _)) return;
        var target = FindTarget(_lastPoint);
        // The offer to build a station goes, but keeps no tap from what lies beside it.
        if (!IsStation(target)) Main.LevelPopupController.CloseCurrent(null, true);
        target?.ProcessInputClick();
    }

    /// <summary>
    /// Finds the thing that answers a tap. In the shade of a station's popup only other stations do, which open theirs instead:
    /// elsewhere a tap means the ground.
    /// </summary>
    private IClickComponent? FindTarget(Vector2 point)
    {
        var target = FindThing(point);
        return !Main.LevelPopupController.IsShading || IsStation(target) ? target : _ground;
    }

    /// <summary>
    /// Finds the thing that is tapped at a point: only what the player sees on top, also when it does not answer. People let
    /// a tap through to what is urgent.
    /// </summary>
    private IClickComponent? FindThing(Vector2 point)
    {
        if (Main.CameraController?.CurrentCamera is not { } camera) return null;
        var place = camera.ScreenToWorld(point);
        var seen = Colliders.FindTopmost(place, _mask)?.Get<IClickComponent>();
        if (seen is not (CharacterComponent or TapsFigureBelow)) return seen;
        _under.Clear();
        Colliders.FindAt(place, _mask, _under);
        return _under.Find(static thing => thing.Get<IClickComponent>() is { IsUrgent: true })?.Get<IClickComponent>() ?? seen;
    }
}
