/*
 * Logs one line per pointer callback, and finds plain moves by comparing positions in each update
 * between enter and exit.
 */
namespace Farmstead.Ui;

/// <summary>Writes to the log what the pointer does with its object, for somebody who looks for a press that got lost.</summary>
public sealed class UiListenerLogger : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IDrag
{
    /// <summary>
    /// Kept from enter to exit so that OnUpdate can read its position anew; null stops the move
    /// lines.
    /// </summary>
    private PointerRecord? _inside;
    /// <summary>
    /// Also set on entering, so that arriving does not itself count as a move.
    /// </summary>
    private Vector2 _lastPosition;

    public void OnPointerEnter(PointerRecord pointer)
    {
        (_inside, _lastPosition) = (pointer, pointer.Position);
        Log.Info("====OnPointerEnter");
    }

    public void OnPointerExit(PointerRecord pointer)
    {
        _inside = null;
        Log.Info("====OnPointerExit");
    }

    public void OnPointerDown(PointerRecord pointer) => Log.Info("====OnPointerDown");

    public void OnPointerUp(PointerRecord pointer) => Log.Info("====OnPointerUp");

    public void OnPointerClick(PointerRecord pointer) => Log.Info("====OnPointerClick");

    public void OnDrag(PointerRecord pointer) => Log.Info("====OnDrag");

    protected override void OnUpdate()
    {
        // A resting pointer logs nothing, and several moves between two updates give one line.
        if (_inside is null || _inside.Position == _lastPosition) return;
        _lastPosition = _inside.Position;
        Log.Info("====OnPointerMove");
    }
}
