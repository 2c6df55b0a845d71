using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>An item of a grid that brings its own look.</summary>
public interface IOptimizedGridLayoutData
{
    /// <summary>
    /// The templates of the views that can show this item, by the identifier of the scrolling grid that it is in.
    /// </summary>
    IReadOnlyDictionary<string, Component> OptimizedLayoutPrefabs { get; }
}

/// <summary>
/// A grid for very long lists in a scroll view: it has views only for the rows that can be seen and uses them again for others.
/// Its owner fills and clears them.
/// </summary>
public class OptimizedGridLayout<TView, TData> : Component
    where TView : Component
    where TData : class
{
    /// <summary>Tells this grid of the interface from other grids that show the same items.</summary>
    [Authored] public string GridId { get; private set; } = "";

    [Authored(Least = 1)] private Vector2 _cellSize = new(100);
    [Authored] private Vector2 _spacing = new(10);
    [Authored(Signed = true)] private int _paddingTop = 10;
    [Authored(Signed = true)] private int _paddingBottom = 10;
    [Authored(Signed = true)] private int _paddingLeft = 10;
    [Authored(Signed = true)] private int _paddingRight = 10;

    /// <summary>Whether the cells of a scrolled grid share its whole width.</summary>
    [Authored] private bool _childForceExpandWidth;

    /// <summary>Makes the cells of a scrolled grid as high as the view around it.</summary>
    [Authored] private bool _childForceExpandHeight;

    /// <summary>How the columns of a grid are aligned when they do not fill its width.</summary>
    [Authored] private Alignment _childAlignment = Alignment.Center;

    /// <summary>The template that shows items of the grid which bring no look of their own.</summary>
    [Authored] private TView _basicView = null!;

    [Authored] private Rectangle _content = null!;
    [Authored] private CustomScrollRect _scrollRect = null!;

    private readonly List<TData> _targetItems = [];
    private readonly List<ActiveElement> _activeElements = [];
    private readonly List<ActiveElement> _leaving = [];
    private Action<ActiveElement>? _initializeEvent;
    private Action<ActiveElement>? _disposeEvent;
    private int _columnCount = 1;
    private float _viewportHeight;
    private float _actualCellWidth;
    private float _actualCellHeight;
    private float _startOffsetX;

    /// <summary>The views of those items in the grid that can be seen now.</summary>
    public IReadOnlyList<ActiveElement> ActiveElements => _activeElements;

    public IReadOnlyList<TData> TargetItems => _targetItems;

    private float RowPitch => _actualCellHeight + _spacing.Y;

    /// <summary>Makes the scrolling grid ready for the items that it will get next.</summary>
    /// <param name="initializeEvent">Fills a view that was just put into its place.</param>
    /// <param name="disposeEvent">Clears a view before others use it.</param>
    public void Initialize(Action<ActiveElement> initializeEvent, Action<ActiveElement> disposeEvent)
    {
        (_initializeEvent, _disposeEvent) = (initializeEvent, disposeEvent);
        _scrollRect.OnValueChanged += OnScroll;
        CalculateGrid();
    }

    public void Dispose()
    {
        ClearItems();
        _scrollRect.OnValueChanged -= OnScroll;
        (_initializeEvent, _disposeEvent) = (null, null);
    }

    public void AddItem(TData item)
    {
        _targetItems.Add(item);
        Refresh();
    }

    public void AddItems(IReadOnlyList<TData> items)
    {
        _targetItems.AddRange(items);
        Refresh();
    }

    public void RemoveItem(TData item)
    {
        Forget(item);
        Refresh();
    }

    public void RemoveItems(IReadOnlyList<TData> items)
    {
        foreach (var item in items) Forget(item);
        Refresh();
    }

    public void Sort(Comparison<TData> comparison)
    {
        _targetItems.Sort(comparison);
        UpdateVisibleItems();
    }

    public void ClearItems()
    {
        foreach (var element in _activeElements) Return(element);
        _activeElements.Clear();
        _targetItems.Clear();
    }

    public void Refresh()
    {
        ResizeContent();
        UpdateVisibleItems();
    }

    public bool TryGetActiveElement(TData item, out ActiveElement element)
    {
        element = _activeElements.Find(active => ReferenceEquals(active.Data, item));
        if (element.View is null) element = ActiveElement.None;
        return element.Index >= 0;
    }

    public ActiveElement GetActiveElement(int index)
    {
        foreach (var element in _activeElements)
            if (element.Index == index) return element;
        return ActiveElement.None;
    }

    public bool ContainsInTarget(TData item) => _targetItems.Contains(item);

    protected override void OnSizeChanged()
    {
        if (_initializeEvent is null) return;
        CalculateGrid();
        foreach (var element in _activeElements) Place(element.View, element.Index);
        Refresh();
    }

    private void OnScroll(Vector2 position) => UpdateVisibleItems();

    private void Forget(TData item)
    {
        if (TryGetActiveElement(item, out var element)) Drop(element);
        _targetItems.Remove(item);
    }

    private void Drop(ActiveElement element)
    {
        _activeElements.Remove(element);
        Return(element);
    }

    private void Return(ActiveElement element)
    {
        _disposeEvent?.Invoke(element);
        PoolUtils.ReturnObject(element.View);
    }

    private void CalculateGrid()
    {
        _viewportHeight = _scrollRect.ViewRect.Size.Y;
        var available = _content.Size.X - _paddingLeft - _paddingRight;
        _columnCount = Math.Max((int)((available + _spacing.X) / (_cellSize.X + _spacing.X)), 1);
        _actualCellWidth = _childForceExpandWidth ? (available - _spacing.X * (_columnCount - 1)) / _columnCount : _cellSize.X;
        _actualCellHeight = _childForceExpandHeight ? _viewportHeight : _cellSize.Y;
        var used = _actualCellWidth * _columnCount + _spacing.X * (_columnCount - 1);
        _startOffsetX = _paddingLeft + (available - used) * _childAlignment.ShareBefore(0);
    }

    private void ResizeContent()
    {
        var rows = (_targetItems.Count + _columnCount - 1) / _columnCount;
        _content.SetSize(1, rows * RowPitch - _spacing.Y + _paddingTop + _paddingBottom);
    }

    private void UpdateVisibleItems()
    {
        var firstRow = Math.Max((int)MathF.Floor((_content.AnchoredPosition.Y - _paddingTop) / RowPitch), 0);
        // One more row of the grid than fits is needed, since the first and the last one are seen in part.
        var rows = (int)MathF.Ceiling(_viewportHeight / RowPitch) + 1;
        var first = firstRow * _columnCount;
        var last = Math.Min(_targetItems.Count, (firstRow + rows) * _columnCount) - 1;

        foreach (var element in _activeElements)
            if (element.Index < first || element.Index > last || !ReferenceEquals(element.Data, _targetItems[element.Index]))
                _leaving.Add(element);
        foreach (var element in _leaving) Drop(element);
        _leaving.Clear();
        for (var i = first; i <= last; i++)
            if (GetActiveElement(i).Index < 0) CreateItem(i);
    }

    private void CreateItem(int index)
    {
        var data = _targetItems[index];
        var template = _basicView;
        if (data is IOptimizedGridLayoutData own && own.OptimizedLayoutPrefabs.TryGetValue(GridId, out var prefab))
            template = prefab.Get<TView>() ?? template;
        var view = PoolUtils.GetFromPool(template, _content.Object);
        Place(view, index);
        var element = new ActiveElement(view, index, data);
        _initializeEvent?.Invoke(element);
        _activeElements.Add(element);
    }

    private void Place(TView view, int index)
    {
        var rectangle = view.Rectangle;
        rectangle.AnchorMin = rectangle.AnchorMax = rectangle.Pivot = new Vector2(0, 1);
        rectangle.SetSize(new Vector2(_actualCellWidth, _actualCellHeight));
        rectangle.AnchoredPosition = new Vector2(
            _startOffsetX + (_actualCellWidth + _spacing.X) * (index % _columnCount),
            -_paddingTop - RowPitch * (index / _columnCount));
    }

    /// <summary>An item of a scrolled list and the view that shows it.</summary>
    public readonly record struct ActiveElement(TView View, int Index, TData Data)
    {
        /// <summary>Stands for an item of the scrolling grid that no view shows now.</summary>
        public static readonly ActiveElement None = new(null!, -1, null!);
    }
}
