using System.Collections;
using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// Makes a carousel of a list: the item nearest to the middle is the current one, and after a drag the list comes to rest on it.
/// </summary>
public sealed class ScrollContentController : Component, IScreenComponent
{
    [Authored(Own = true)] private CustomScrollRect _scroll = null!;

    /// <summary>Which item is in the middle when the screen opens.</summary>
    [Authored] private int _defaultFocusIndex;

    /// <summary>How fast the list comes to rest on an item: that takes 1 / speed seconds.</summary>
    [Authored] private float _focusSpeed = 1;

    /// <summary>Seconds between the end of a drag and the move to the nearest item.</summary>
    [Authored] private float _delayBeforeFocus;

    /// <summary>The speed, in units a second, up to which it moves to the nearest item; a faster list glides on first.</summary>
    [Authored] private float _maxVelocityForFocus = 200;

    /// <summary>So near to its ends, as shares of the way, the list stays where the player left it.</summary>
    [Authored] private Vector2 _focuserNormalizeBorders = new(0, 1);

    [Authored] private bool _shouldChangeScale;

    /// <summary>The size of an item over its distance from the middle of the view.</summary>
    [Authored] private Curve _scaleDispersion = new();

    private readonly List<IScrollChild> _children = [];
    private int _currentElementIndex = -1;
    private Routine? _focusCoroutine;

    /// <summary>Raised with the item that has become the current one.</summary>
    public event Action<IScrollChild>? EventCurrentIndexChanged;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public IReadOnlyList<IScrollChild> Children => _children;

    /// <summary>The item in the middle at first, in place of the usual one, from 0 on.</summary>
    public int CustomDefaultFocusIndex { get; set; } = -1;

    /// <summary>The index of the current element; -1 when there is none.</summary>
    public int CurrentElementIndex
    {
        get => _currentElementIndex;
        set
        {
            if (_currentElementIndex == value) return;
            if (_children.IsIndexCorrect(_currentElementIndex)) _children[_currentElementIndex].ScrollUnFocus();
            _currentElementIndex = value;
            if (value < 0) return;
            _children[value].ScrollFocus();
            EventCurrentIndexChanged?.Invoke(_children[value]);
        }
    }

    public void Show()
    {
        _scroll.OnBeginDragEvent += StopFocus;
        _scroll.OnEndDragEvent += StartFocus;
        _scroll.OnValueChanged += OnScrolled;
        FullRefresh();
    }

    public void Hide()
    {
        StopFocus();
        _scroll.OnBeginDragEvent -= StopFocus;
        _scroll.OnEndDragEvent -= StartFocus;
        _scroll.OnValueChanged -= OnScrolled;
    }

    /// <summary>Takes in other items, after the content was rebuilt.</summary>
    public void FullRefresh()
    {
        RecalculateChildren();
        Layout.Rebuild(_scroll.Content!);
        _scroll.Rebuild(LayoutPhase.Before);
        _scroll.Rebuild(LayoutPhase.After);
        FocusOnIndex(CustomDefaultFocusIndex >= 0 ? CustomDefaultFocusIndex : _defaultFocusIndex);
        RefreshScroll();
    }

    public void RecalculateChildren()
    {
        _children.Clear();
        Object.GetBelow(_children);
        foreach (var child in _children) child.ScrollUnFocus();
        _currentElementIndex = -1;
    }

    /// <summary>Shows the item with this number at once; a number that no item has does nothing.</summary>
    public void FocusOnIndex(int index)
    {
        if (_children.IsIndexCorrect(index)) ScrollViewFocusFunctions.FocusOnItem(_scroll, _children[index].Rect);
    }

    /// <summary>Ends the move to the nearest item and leaves the list where it is.</summary>
    public void StopFocus()
    {
        _focusCoroutine?.Stop();
        _focusCoroutine = null;
    }

    private void OnScrolled(Vector2 position) => RefreshScroll();

    /// <summary>Finds out anew which item is the current one.</summary>
    private void RefreshScroll()
    {
        var current = _scroll.NormalizedPosition;
        var nearest = -1;
        var smallest = float.MaxValue;
        for (var i = 0; i < _children.Count; i++)
        {
            var rect = _children[i].Rect;
            var distance = Vector2.Distance(ScrollViewFocusFunctions.CalculateFocusedScrollPosition(_scroll, rect), current);
            if (distance < smallest) (nearest, smallest) = (i, distance);
            if (_shouldChangeScale)
                rect.LocalScale = new Vector3(
                    _scaleDispersion.Evaluate(Vector3.Distance(rect.Position, _scroll.Transform.Position)));
        }
        CurrentElementIndex = nearest;
    }

    private void StartFocus() => _focusCoroutine ??= StartRoutine(FocusWhenSlow());

    private IEnumerator FocusWhenSlow()
    {
        if (_scroll.HorizontalNormalizedPosition is > 0 and < 1) yield return Wait.Seconds(_delayBeforeFocus);
        var position = _scroll.HorizontalNormalizedPosition;
        if (position < _focuserNormalizeBorders.X || position > _focuserNormalizeBorders.Y) yield break;
        while (_scroll.Velocity.Length() > _maxVelocityForFocus) yield return null;
        if (_currentElementIndex >= 0)
            yield return ScrollViewFocusFunctions.FocusOnItemCoroutine(
                _scroll, _children[_currentElementIndex].Rect, _focusSpeed);
    }
}
