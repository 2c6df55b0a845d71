/*
 * Works out the grid's cell metrics and keeps views only for the rows near the viewport.
 * CalculateGrid must run first, since ResizeContent, UpdateVisibleItems and Place all read the
 * fields it sets. UpdateVisibleItems then drops views that no longer match their item and has
 * CreateItem take pooled ones for uncovered indices.
 */
using Farmstead.Core;

namespace Farmstead.Ui;

// Where the cells are, and which of them have a view.
public partial class OptimizedGridLayout<TView, TData>
{
    private int _columnCount = 1;
    private float _viewportHeight;
    private float _actualCellWidth;
    private float _actualCellHeight;
    private float _startOffsetX;

    private float RowPitch => _actualCellHeight + _spacing.Y;

    private void CalculateGrid()
    {
        _viewportHeight = _scrollRect.ViewRect.Size.Y;
        var available = _content.Size.X - _paddingLeft - _paddingRight;
        // Adding one spacing offsets the gap that the last column lacks: 430 available, cells of
        // 100 and spacing 10 give 440 / 110 = 4. The minimum of 1 keeps later divisions by the
        // count valid.
        _columnCount = Math.Max((int)((available + _spacing.X) / (_cellSize.X + _spacing.X)), 1);
        _actualCellWidth = _childForceExpandWidth ? (available - _spacing.X * (_columnCount - 1)) / _columnCount : _cellSize.X;
        _actualCellHeight = _childForceExpandHeight ? _viewportHeight : _cellSize.Y;
        var used = _actualCellWidth * _columnCount + _spacing.X * (_columnCount - 1);
        _startOffsetX = _paddingLeft + (available - used) * _childAlignment.ShareBefore(0);
    }

    private void ResizeContent()
    {
        // Rounds up, so 7 items in 3 columns take 9 / 3 = 3 rows.
        var rows = (_targetItems.Count + _columnCount - 1) / _columnCount;
        _content.SetSize(1, rows * RowPitch - _spacing.Y + _paddingTop + _paddingBottom);
    }

    private void UpdateVisibleItems()
    {
        var firstRow = Math.Max((int)MathF.Floor((_content.AnchoredPosition.Y - _paddingTop) / RowPitch), 0);
        // One more than fit, since the first and the last one are seen in part.
        var rows = (int)MathF.Ceiling(_viewportHeight / RowPitch) + 1;
        var first = firstRow * _columnCount;
        var last = Math.Min(_targetItems.Count, (firstRow + rows) * _columnCount) - 1;

        // The range checks come first, so the index is valid in the list; the reference check
        // catches items moved by sorting or removal. Drop changes _activeElements, hence the
        // separate list.
        foreach (var element in _activeElements)
            if (element.Index < first || element.Index > last || !ReferenceEquals(element.Data, _targetItems[element.Index])) _leaving.Add(element);
        foreach (var element in _leaving) Drop(element);
        _leaving.Clear();
        for (var i = first; i <= last; i++)
            if (GetActiveElement(i).Index < 0) CreateItem(i);
    }

    private void CreateItem(int index)
    {
        var data = _targetItems[index];
        var template = _basicView;
        if (data is IOptimizedGridLayoutData own && own.OptimizedLayoutPrefabs.TryGetValue(_gridId, out var prefab))
            template = prefab.Get<TView>() ?? template;
        var view = PoolUtils.GetFromPool(template, _content.Object);
        Place(view, index);
        var element = new ActiveElement(view, index, data);
        // Runs after placement but before the element is listed, so GetActiveElement does not find
        // it during this call.
        _initializeEvent?.Invoke(element);
        _activeElements.Add(element);
    }

    private void Place(TView view, int index)
    {
        var rectangle = view.Rectangle;
        rectangle.AnchorMin = rectangle.AnchorMax = rectangle.Pivot = new Vector2(0, 1);
        rectangle.SetSize(new Vector2(_actualCellWidth, _actualCellHeight));
        // Y is negative because rows run down from the top-left anchor; with 4 columns, index 7
        // lands in column 3, row 1.
        rectangle.AnchoredPosition = new Vector2(
            _startOffsetX + (_actualCellWidth + _spacing.X) * (index % _columnCount),
            -_paddingTop - RowPitch * (index / _columnCount));
    }
}
