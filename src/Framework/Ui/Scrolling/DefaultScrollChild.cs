using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>An item of a carousel, which hears when it becomes the current one.</summary>
public interface IScrollChild
{
    Rectangle Rect { get; }

    void ScrollFocus();

    void ScrollUnFocus();
}

/// <summary>An item of a carousel that looks different while it is the current one.</summary>
public sealed class DefaultScrollChild : Component, IScrollChild
{
    [Authored(Own = true)] private Rectangle? _rect;

    /// <summary>The properties of a carousel's item that change when it becomes the current one.</summary>
    [Authored] private SwitchFocusType _switchFocusType;

    [Authored] private ObjectsSwitcher _gameObjectsSwitcher = new();
    [Authored] private SwitchableUiElementBase? _switchableUiElement;

    /// <summary>The canvas of a carousel's item, which is lifted above its neighbours.</summary>
    [Authored] private Canvas? _canvas;

    public event Action<bool>? OnSwitchFocusEvent;

    [Flags]
    public enum SwitchFocusType
    {
        None = 0,
        CanvasOverrideSorting = 1,
        CanvasSortingOrder = 2,
        GoSwitcher = 4,
        UiElementSwitcher = 8,
    }

    public Rectangle Rect => _rect ?? Rectangle;

    public bool IsFocused { get; private set; }

    public void ScrollFocus() => SwitchFocus(true);

    public void ScrollUnFocus() => SwitchFocus(false);

    /// <summary>Applies the look of a carousel's item again, after something else has changed it.</summary>
    public void RefreshFocused() => SwitchFocus(IsFocused);

    public void SwitchFocus(bool isFocused)
    {
        IsFocused = isFocused;
        if (_canvas.Exists())
        {
            if (_switchFocusType.HasFlag(SwitchFocusType.CanvasOverrideSorting)) _canvas.OverridesSorting = isFocused;
            if (_switchFocusType.HasFlag(SwitchFocusType.CanvasSortingOrder)) _canvas.SortingOrder = isFocused ? 1 : 0;
        }
        if (_switchFocusType.HasFlag(SwitchFocusType.GoSwitcher)) _gameObjectsSwitcher.SwitchActivity(isFocused);
        if (_switchFocusType.HasFlag(SwitchFocusType.UiElementSwitcher)) _switchableUiElement?.SwitchActivity(isFocused);
        OnSwitchFocusEvent?.Invoke(isFocused);
    }
}
