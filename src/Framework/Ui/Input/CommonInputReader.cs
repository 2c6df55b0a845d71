using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Ui;

/// <summary>One step of the player's drag with a finger or the mouse.</summary>
/// <param name="MousePosition">Where the pointer is.</param>
/// <param name="FrameDelta">The direction of <paramref name="RealDelta"/>.</param>
/// <param name="RealDelta">How far the pointer is ahead of its smoothed place.</param>
/// <param name="Direction">The direction of <paramref name="FullOffset"/>.</param>
/// <param name="FullOffset">The whole way since the press.</param>
/// <param name="Magnitude">The length of <paramref name="FullOffset"/>.</param>
public readonly record struct NewInputInfo(
    Vector2 MousePosition, Vector2 FrameDelta, Vector2 RealDelta, Vector2 Direction, Vector2 FullOffset, float Magnitude);

/// <summary>Makes an even stream of drag steps of the presses that a <see cref="ButtonPointerListener"/> reports.</summary>
public sealed class CommonInputReader : Component
{
    /// <summary>The key under which the player's presses are reported.</summary>
    [Authored] private string _downEventKey = "";

    /// <summary>The key under which it is reported that the player lets go of the finger or the mouse button.</summary>
    [Authored] private string _upEventKey = "";

    /// <summary>The share of the way to the pointer that the smoothed place of a drag makes up for in a second.</summary>
    [Authored] private float _coefficientOfConvergence = 0.625f;

    /// <summary>Whether listeners also hear of dragging; if not, only of presses and releases.</summary>
    [Authored] private bool _shouldCalculateDragging = true;

    /// <summary>The first finger that is lifted ends the drag; off, the next one takes over.</summary>
    [Authored] private bool _useOnlyOneTap = true;

    /// <summary>The moment in a frame in which the player's presses and drags are followed.</summary>
    [Authored] private EngineUpdateType _updateType = EngineUpdateType.Fixed;

    private bool _isInitialized;
    private InputReaderState _currentState;

    /// <summary>
    /// The press of the mouse or a finger that was still going on when the reader of the player's input was disposed.
    /// </summary>
    private InputReaderState _savedState;

    public event Action<NewInputInfo>? OnDrag;

    public event Action? OnPointerUpEvent;

    /// <summary>Raised when the pointer goes down, with the place on the screen.</summary>
    public event Action<Vector2>? OnPointerDownEvent;

    public bool IsPressed => _currentState.Pointer is not null;

    public Vector2 PointerPosition => _currentState.Pointer?.Position ?? default;

    /// <summary>Begins to listen to the pointer, and goes on with a press that has lasted since the last time.</summary>
    public void Initialize()
    {
        if (_isInitialized) return;
        _isInitialized = true;
        ButtonPointerListener.OnDown += OnDown;
        ButtonPointerListener.OnUp += OnUp;
        MainGameBehaviour.Instance.AddUpdater(_updateType, TryUpdate);
        // The finger may have been lifted from the screen while nobody listened to it.
        if (_savedState.Pointer is not { RawPressed: not null }) return;
        _currentState = _savedState;
        OnPointerDownEvent?.Invoke(_currentState.SourceInputPosition);
    }

    public void Dispose()
    {
        if (!_isInitialized) return;
        _isInitialized = false;
        ButtonPointerListener.OnDown -= OnDown;
        ButtonPointerListener.OnUp -= OnUp;
        MainGameBehaviour.Instance.RemoveUpdater(_updateType, TryUpdate);
        _savedState = _currentState;
        OnPointerUp();
    }

    /// <summary>Ends the drag when the pointer is let go.</summary>
    public void OnPointerUp()
    {
        if (!IsPressed) return;
        _currentState = default;
        OnPointerUpEvent?.Invoke();
    }

    private void OnDown(string key, ButtonPointerListener listener)
    {
        if (key.Length == 0 || key != _downEventKey || listener.PointersCounts != 1 || (_useOnlyOneTap && IsPressed)) return;
        Follow(listener.LastPointer);
    }

    private void OnUp(string key, ButtonPointerListener listener)
    {
        if (key.Length == 0 || key != _upEventKey || !IsPressed) return;
        var isOver = _useOnlyOneTap || listener.PointersCounts == 0;
        if (!isOver && listener.ProcessPointer != _currentState.Pointer) return;
        OnPointerUp();
        if (!isOver) Follow(listener.LastPointer);
    }

    private void Follow(PointerRecord pointer)
    {
        _currentState = new InputReaderState(pointer, pointer.Position, pointer.Position);
        OnPointerDownEvent?.Invoke(pointer.Position);
    }

    private void TryUpdate()
    {
        if (!_shouldCalculateDragging || _currentState.Pointer is not { Position: var position }) return;
        var ahead = position - _currentState.PrevPointerPosition;
        var way = position - _currentState.SourceInputPosition;
        _currentState.PrevPointerPosition += ahead * Math.Clamp(_coefficientOfConvergence * Clock.Delta, 0, 1);
        OnDrag?.Invoke(new NewInputInfo(position, ahead.Direction(), ahead, way.Direction(), way, way.Length()));
    }

    /// <param name="Pointer">None while nothing is pressed.</param>
    /// <param name="SourceInputPosition">Where the pointer was pressed.</param>
    /// <param name="PrevPointerPosition">The smoothed place.</param>
    private record struct InputReaderState(PointerRecord? Pointer, Vector2 SourceInputPosition, Vector2 PrevPointerPosition);
}
