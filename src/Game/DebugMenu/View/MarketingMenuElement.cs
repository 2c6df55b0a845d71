namespace Farmstead.DebugMenu;

/// <summary>The small button of the debug menu. It can be dragged to where it is not in the way.</summary>
public sealed class MarketingMenuElement : Component, IDragStart, IDrag, IDragEnd
{
    /// <summary>The canvas group that fades the debug menu's small button.</summary>
    [Authored(Own = true)] private CanvasGroup _canvasGroup = null!;

    [Authored(Own = true)] private Button _button = null!;

    public event Action? OnClicked;

    /// <summary>Hides the debug menu's button, which can still be pressed and dragged.</summary>
    public void SwitchVisibility(bool isVisible) => _canvasGroup.Alpha = isVisible ? 1 : 0;

    public void SwitchActivity(bool isActive) => Object.Active = isActive;

    public void OnDragStart(PointerRecord pointer) => _button.Interactable = false;

    public void OnDrag(PointerRecord pointer) => Transform.Position = new Vector3(pointer.Position, 0);

    public void OnDragEnd(PointerRecord pointer) => _button.Interactable = true;

    protected override void OnCreated() => _button.Clicked += () => OnClicked?.Invoke();
}
