namespace Farmstead.Core;

/// <summary>Tells all of the game when its widget is pressed and released, under names that the widget is given.</summary>
public sealed class ButtonPointerListener : Component, IPointerDown, IPointerUp
{
    private static readonly PerHost<Events> Heard = new();

    private readonly List<PointerRecord> _pointers = [];

    [Authored] private string _downKey = "";
    [Authored] private string _upKey = "";
    private CurrentControlType _currentControlType;

    /// <summary>
    /// Whether the present press on a button came through the interface or straight from the mouse or finger.
    /// </summary>
    public enum CurrentControlType
    {
        None = 0,
        Ui = 1,
        Input = 2,
    }

    /// <summary>Whether a press was a click or a drag, for tools that watch the input.</summary>
    public enum DebugPointerType
    {
        None = 0,
        Click = 1,
        Drag = 2,
    }

    public static event Action<string, ButtonPointerListener>? OnDown
    {
        add => Heard.Value.Down += value;
        remove => Heard.Value.Down -= value;
    }

    public static event Action<string, ButtonPointerListener>? OnUp
    {
        add => Heard.Value.Up += value;
        remove => Heard.Value.Up -= value;
    }

    /// <summary>The finger or mouse whose press or release is being reported; none outside the two events.</summary>
    public PointerRecord? ProcessPointer { get; private set; }

    public int PointersCounts => _pointers.Count;

    public PointerRecord LastPointer => _pointers[^1];

    public bool IsDragging { get; private set; }

    /// <summary>Forgets all listeners to pressed elements when the game restarts.</summary>
    public static void GameRestart() => (Heard.Value.Down, Heard.Value.Up) = (null, null);

    public void OnPointerDown(PointerRecord pointer) => ProcessPointerDown(pointer, CurrentControlType.Ui);

    public void OnPointerUp(PointerRecord pointer) => ProcessPointerUp(pointer, CurrentControlType.Ui);

    public void ProcessPointerDown(PointerRecord pointer, CurrentControlType channel)
    {
        if (_currentControlType != CurrentControlType.None && _currentControlType != channel) return;
        _currentControlType = channel;
        var known = _pointers.FindIndex(p => p.Id == pointer.Id);
        if (known >= 0) _pointers[known] = pointer;
        else _pointers.Add(pointer);
        IsDragging = true;
        ProcessPointer = pointer;
        Listeners.Tell(Heard.Value.Down, this, static (listener, self) => listener(self._downKey, self), this);
        ProcessPointer = null;
    }

    public void ProcessPointerUp(PointerRecord pointer, CurrentControlType channel)
    {
        if (_currentControlType != channel) return;
        _pointers.Remove(pointer);
        Release(pointer);
    }

    /// <summary>Ends the press as if the last finger had been lifted: a hidden screen keeps no element pressed.</summary>
    public void ForcePointerUp()
    {
        if (_pointers.Count == 0) return;
        var last = LastPointer;
        _pointers.Clear();
        Release(last);
    }

    private void Release(PointerRecord pointer)
    {
        if (_pointers.Count == 0)
        {
            IsDragging = false;
            _currentControlType = CurrentControlType.None;
        }
        ProcessPointer = pointer;
        Listeners.Tell(Heard.Value.Up, this, static (listener, self) => listener(self._upKey, self), this);
        ProcessPointer = null;
    }

    private sealed class Events
    {
        public Action<string, ButtonPointerListener>? Down { get; set; }

        public Action<string, ButtonPointerListener>? Up { get; set; }
    }
}
