namespace Farmstead.Ui;

/// <summary>
/// Turns touches, mouse and keys into events for the interface. A handler of a press may pass it through to what lies beneath
/// (<see cref="OverridePressResult"/>), and every release can be heard (<see cref="OnMouseRelease"/>).
/// </summary>
public sealed class CustomStandaloneInputModule : PointerInputModule
{
    /// <summary>Real seconds within which two clicks count as a double click.</summary>
    private const float DoubleClickTime = 0.3f;

    /// <summary>How far a stick or another axis of a controller must be pushed to count.</summary>
    private const float DeadZone = 0.6f;

    /// <summary>
    /// Seconds by which times may differ, since frame times add up with tiny errors; they must not cost a whole frame.
    /// </summary>
    private const float Tolerance = 1e-5f;

    private static readonly PerHost<Shared> State = new();

    [Authored] private string _horizontalAxis = "Horizontal";
    [Authored] private string _verticalAxis = "Vertical";
    [Authored] private string _submitButton = "Submit";
    [Authored] private string _cancelButton = "Cancel";
    [Authored] private float _inputActionsPerSecond = 10;
    [Authored] private float _repeatDelay = 0.5f;

    /// <summary>Whether this reader of mouse and keys is the active one also without any input.</summary>
    [Authored] private bool _forceModuleActive;

    private readonly KeyEvent _keys = new();
    private Vector2 _lastMousePosition;
    private Vector2 _mousePosition;

    /// <summary>What is known of the last press or release of the mouse or a finger.</summary>
    private PointerRecord? _inputPointerEvent;

    private double _prevActionTime = double.NegativeInfinity;
    private Vector2 _lastMoveVector;
    private int _consecutiveMoveCount;

    /// <summary>Raised after every release of a finger or mouse button, also when nothing was pressed.</summary>
    public static event Action? OnMouseRelease
    {
        add => State.Value.ReleaseListeners += value;
        remove => State.Value.ReleaseListeners -= value;
    }

    /// <summary>
    /// An object that handles a press can write here what lies beneath it: that object then gets the same press, too.
    /// </summary>
    public static PointerHit OverridePressResult
    {
        get => State.Value.OverridePressResult;
        set => State.Value.OverridePressResult = value;
    }

    private static bool HasFocus => Application.HasFocus;

    /// <summary>Drops every listener of <see cref="OnMouseRelease"/>.</summary>
    public static void GameRestart() => State.Value.ReleaseListeners = null;

    public override void Process()
    {
        if (!HasFocus) return;
        var used = SendUpdateSelected();
        if (!ProcessTouches() && Input.HasMouse) ProcessMouse();
        if (EventSystem.SendsNavigation && !used && !SendMove()) SendSubmitAndCancel();
    }

    public override bool ShouldActivateModule() => base.ShouldActivateModule()
        && (_forceModuleActive
            || Input.WentDown(_submitButton)
            || Input.WentDown(_cancelButton)
            || Input.Axis(_horizontalAxis) != 0
            || Input.Axis(_verticalAxis) != 0
            || _mousePosition != _lastMousePosition
            || Input.WentDown(PointerButton.Left)
            || Input.Touches.Count > 0);

    public override void DeactivateModule()
    {
        base.DeactivateModule();
        EventSystem.Select(null);
    }

    public override void ActivateModule()
    {
        if (!HasFocus) return;
        _mousePosition = _lastMousePosition = Input.Position;
        EventSystem.Select(EventSystem.Selected ?? EventSystem.FirstSelected);
    }

    public override void UpdateModule()
    {
        if (HasFocus)
        {
            _lastMousePosition = _mousePosition;
            _mousePosition = Input.Position;
            return;
        }
        // Another window has the pointer now and will hear of its releases.
        if (_inputPointerEvent is null) return;
        foreach (var pointer in Records.ToArray())
        {
            pointer.Delta = default;
            if (pointer.IsDragging) Release(pointer);
            else Cancel(pointer);
        }
        _inputPointerEvent = null;
    }

    private bool ProcessTouches()
    {
        for (var i = 0; i < Input.Touches.Count; i++)
        {
            var touch = Input.Touches[i];
            var pointer = ReadTouch(touch);
            if (touch.WentDown) Press(pointer);
            if (touch.WentUp)
            {
                if (touch.WasCancelled) TakeBack(pointer);
                else Release(pointer);
                RemoveRecord(pointer);
                continue;
            }
            ProcessMove(pointer);
            ProcessDrag(pointer);
        }
        return Input.Touches.Count > 0;
    }

    private void ProcessMouse()
    {
        ReadMouse();
        var left = GetRecord(PointerButton.Left);
        ProcessButton(left);
        var under = FindUnderListeners(left.Hit.Object, left.Position);
        MoveInto(left, under);
        ProcessDrag(left);
        ProcessButton(GetRecord(PointerButton.Right));
        ProcessDrag(GetRecord(PointerButton.Right));
        ProcessButton(GetRecord(PointerButton.Middle));
        ProcessDrag(GetRecord(PointerButton.Middle));
        if (left.ScrollDelta == default) return;
        if (under != left.Hit.Object) Scroll(left.Hit.Object);
        Scroll(under);

        void Scroll(SceneObject? target) =>
            EventDispatch.SendUp(target, left, static (IScroll handler, PointerRecord p) => handler.OnScroll(p));
    }

    /// <summary>What the player sees at a point where something was found: that may be an unseen listener for presses.</summary>
    internal static SceneObject? FindUnderListeners(SceneObject? found, Vector2 point)
    {
        while (found.Exists() && found.Get<PenetrationButtonListener>() is { IsRunning: true })
            found = PointerHits.FindBelow(found.Get<Graphic>()!, point).Object;
        return found;
    }

    private void ProcessButton(PointerRecord pointer)
    {
        if (Input.WentDown(pointer.Button)) Press(pointer);
        if (Input.WentUp(pointer.Button)) Release(pointer);
    }

    private void Press(PointerRecord pointer)
    {
        if (pointer.Hit.Object is { } thing && thing.GetAbove<CanvasVisualBase>()?.Answers(thing, pointer.Position) == false)
            pointer.Hit = default;
        var pressed = SendDown(pointer);
        while (OverridePressResult.Object.Exists())
        {
            pointer.Hit = OverridePressResult;
            OverridePressResult = default;
            pressed = SendDown(pointer);
        }

        var touched = pointer.Hit.Object;
        var clicked = EventDispatch.FindHandler<IPointerClick>(touched);
        pressed ??= clicked;
        // What only listens to presses lies over the level, which itself asks whether a press was meant for it.
        if (clicked is { Layer: not Layers.IgnoreRaycast } && !DoublePress.IsMeantFor(clicked, pointer.Position)) clicked = null;
        var now = Clock.UnscaledTime;
        var isRepeated = pressed == pointer.LastPressed && now - pointer.ClickTime < DoubleClickTime;
        pointer.ClickCount = isRepeated ? pointer.ClickCount + 1 : 1;
        pointer.ClickTime = now;
        pointer.Pressed = pressed;
        pointer.RawPressed = touched;
        pointer.Clicked = clicked;
        pointer.Dragged = EventDispatch.FindHandler<IDrag>(touched);
        EventDispatch.Send(pointer.Dragged, pointer, static (IDragPrepare handler, PointerRecord p) => handler.OnDragPrepare(p));
        _inputPointerEvent = pointer;
    }

    /// <summary>Begins the press on what lies under the pointer, and gives the object that took it.</summary>
    private SceneObject? SendDown(PointerRecord pointer)
    {
        var touched = pointer.Hit.Object;
        pointer.MayClick = true;
        pointer.WasCancelled = false;
        pointer.Delta = default;
        pointer.IsDragging = false;
        pointer.UsesDragThreshold = true;
        pointer.PressPosition = pointer.Position;
        pointer.PressHit = pointer.Hit;
        if (EventDispatch.FindHandler<ISelect>(touched) != EventSystem.Selected) EventSystem.Select(null);
        if (pointer.IsTouch) MoveInto(pointer, touched);
        if (Clock.UnscaledTime - pointer.ClickTime > DoubleClickTime) pointer.ClickCount = 0;
        return EventDispatch.SendUp(touched, pointer, static (IPointerDown handler, PointerRecord p) => handler.OnPointerDown(p));
    }

    private void Release(PointerRecord pointer)
    {
        // A flick that began and ended within a slow frame is a drag, not a click on what it ended on.
        ProcessDrag(pointer);
        var under = pointer.Hit.Object;
        EventDispatch.Send(pointer.Pressed, pointer, static (IPointerUp handler, PointerRecord p) => handler.OnPointerUp(p));
        if (pointer.MayClick && pointer.Clicked.Exists() && IsStillUnder(pointer, pointer.Clicked))
            EventDispatch.Send(
                pointer.Clicked, pointer, static (IPointerClick handler, PointerRecord p) => handler.OnPointerClick(p));
        if (pointer.IsDragging)
            EventDispatch.SendUp(under, pointer, static (IDrop handler, PointerRecord p) => handler.OnDrop(p));

        pointer.MayClick = false;
        pointer.Pressed = null;
        pointer.RawPressed = null;
        pointer.Clicked = null;
        if (pointer.IsDragging)
            EventDispatch.Send(pointer.Dragged, pointer, static (IDragEnd handler, PointerRecord p) => handler.OnDragEnd(p));
        pointer.IsDragging = false;
        pointer.Dragged = null;

        if (pointer.IsTouch) MoveInto(pointer, null);
        else if (pointer.Entered != under)
        {
            MoveInto(pointer, null);
            MoveInto(pointer, under);
        }
        _inputPointerEvent = pointer;
        State.Value.ReleaseListeners?.Invoke();
    }

    /// <summary>
    /// Whether the pointer still lies on what it pressed. A pressed button shrinks, so that a smaller one on it, or the one that it lies
    /// on, may come under a hand that rests.
    /// </summary>
    private bool IsStillUnder(PointerRecord pointer, SceneObject clicked)
    {
        var under = pointer.Hit.Object;
        var next = EventDispatch.FindHandler<IPointerClick>(under);
        return next == clicked || (under is not null && (under.IsBelow(clicked) || (next is not null && clicked.IsBelow(next)))
            && Vector2.Distance(pointer.PressPosition, pointer.Position) < EventSystem.DragThreshold);
    }

    private void TakeBack(PointerRecord pointer)
    {
        Cancel(pointer);
        MoveInto(pointer, null);
        State.Value.ReleaseListeners?.Invoke();
    }

    private bool SendUpdateSelected()
    {
        _keys.Clear();
        EventDispatch.Send(
            EventSystem.Selected, _keys, static (IUpdateSelected handler, KeyEvent keys) => handler.OnUpdateSelected(keys));
        return _keys.IsUsed;
    }

    /// <summary>
    /// Moves the selection by the arrow keys: a held key moves it once, again after the repeat delay, and from then on at an
    /// even pace.
    /// </summary>
    private bool SendMove()
    {
        var movement = new Vector2(Input.Axis(_horizontalAxis), Input.Axis(_verticalAxis));
        if (movement == default)
        {
            _consecutiveMoveCount = 0;
            return false;
        }
        var isSimilar = Vector2.Dot(movement, _lastMoveVector) > 0;
        var pause = isSimilar && _consecutiveMoveCount == 1 ? _repeatDelay : 1 / _inputActionsPerSecond;
        if (Clock.UnscaledTime - _prevActionTime < pause - Tolerance) return false;

        _keys.Clear();
        _keys.Direction = FindDirection(movement, DeadZone);
        if (_keys.Direction == default)
        {
            _consecutiveMoveCount = 0;
            return false;
        }
        EventDispatch.Send(EventSystem.Selected, _keys, static (IMove handler, KeyEvent keys) => handler.OnMove(keys));
        _consecutiveMoveCount = isSimilar ? _consecutiveMoveCount + 1 : 1;
        _prevActionTime = Clock.UnscaledTime;
        _lastMoveVector = movement;
        return _keys.IsUsed;
    }

    private void SendSubmitAndCancel()
    {
        _keys.Clear();
        if (Input.WentDown(_submitButton))
            EventDispatch.Send(EventSystem.Selected, _keys, static (ISubmit handler, KeyEvent keys) => handler.OnSubmit(keys));
        if (Input.WentDown(_cancelButton))
            EventDispatch.Send(EventSystem.Selected, _keys, static (ICancel handler, KeyEvent keys) => handler.OnCancel(keys));
    }

    private sealed class Shared
    {
        public Action? ReleaseListeners { get; set; }

        public PointerHit OverridePressResult { get; set; }
    }
}
