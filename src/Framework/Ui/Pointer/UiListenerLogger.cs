namespace Farmstead.Ui;

/// <summary>Writes to the log what the pointer does with its object, for somebody who looks for a press that got lost.</summary>
public sealed class UiListenerLogger : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IDrag
{
    public void OnPointerEnter(PointerRecord pointer) => Log.Info("====OnPointerEnter");

    public void OnPointerExit(PointerRecord pointer) => Log.Info("====OnPointerExit");

    public void OnPointerDown(PointerRecord pointer) => Log.Info("====OnPointerDown");

    public void OnPointerUp(PointerRecord pointer) => Log.Info("====OnPointerUp");

    public void OnPointerClick(PointerRecord pointer) => Log.Info("====OnPointerClick");

    public void OnDrag(PointerRecord pointer) => Log.Info("====OnDrag");
}
