namespace Farmstead.Ui;

/// <summary>
/// Turns touches, mouse and keys into events for the interface. A handler of a press may pass it through to what lies beneath
/// (<see cref="OverridePressResult"/>), and every release can be heard (<see cref="OnMouseRelease"/>).
/// </summary>
public sealed partial class CustomStandaloneInputModule : PointerInputModule
{
    private static readonly PerHost<Shared> State = new();

    [Authored] private string _horizontalAxis = "Horizontal";
    [Authored] private string _verticalAxis = "Vertical";
    [Authored] private string _submitButton = "Submit";
    [Authored] private string _cancelButton = "Cancel";
    [Authored] private float _inputActionsPerSecond = 10;
    [Authored] private float _repeatDelay = 0.5f;
    [Authored] private bool _forceModuleActive;

    private Vector2 _lastMousePosition;
    private Vector2 _mousePosition;

    /// <summary>The record of the last press or release.</summary>
    private PointerRecord? _inputPointerEvent;

    /// <summary>Raised after every release of a finger or mouse button, also when nothing was pressed.</summary>
    public static event Action? OnMouseRelease
    {
        add => State.Value.ReleaseListeners += value;
        remove => State.Value.ReleaseListeners -= value;
    }

    /// <summary>
    /// A handler of a press sets this to what lies beneath itself: the same press is then handled once more, for that object.
    /// </summary>
    public static PointerHit OverridePressResult
    {
        get => State.Value.OverridePressResult;
        set => State.Value.OverridePressResult = value;
    }

    /// <summary>Lets the module become the active one without any input.</summary>
    public bool AllowActivationOnMobileDevice
    {
        get => _forceModuleActive;
        set => _forceModuleActive = value;
    }

    /// <summary>What the mouse rests on.</summary>
    public SceneObject? CurrentFocused { get; private set; }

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
        base.ActivateModule();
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
        // Another window has the pointer now and will hear of its release.
        if (_inputPointerEvent is { } pointer)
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
                Release(pointer);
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
        CurrentFocused = left.Hit.Object;
        ProcessButton(left);
        ProcessMove(left);
        ProcessDrag(left);
        ProcessButton(GetRecord(PointerButton.Right));
        ProcessDrag(GetRecord(PointerButton.Right));
        ProcessButton(GetRecord(PointerButton.Middle));
        ProcessDrag(GetRecord(PointerButton.Middle));
        if (left.ScrollDelta != default)
            EventDispatch.SendUp(left.Hit.Object, left, static (IScroll handler, PointerRecord p) => handler.OnScroll(p));
    }

    private void ProcessButton(PointerRecord pointer)
    {
        if (Input.WentDown(pointer.Button)) Press(pointer);
        if (Input.WentUp(pointer.Button)) Release(pointer);
    }

    private sealed class Shared
    {
        public Action? ReleaseListeners { get; set; }

        public PointerHit OverridePressResult { get; set; }
    }
}
