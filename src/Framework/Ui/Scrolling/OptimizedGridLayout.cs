using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>An item of a grid that brings its own look.</summary>
public interface IOptimizedGridLayoutData
{
    /// <summary>What shows the item, by the identifier of the grid.</summary>
    IReadOnlyDictionary<string, Component> OptimizedLayoutPrefabs { get; }
}

/// <summary>
/// A grid for very long lists in a scroll view: it has views only for the rows that can be seen and uses them again for others.
/// Its owner fills and clears them.
/// </summary>
public partial class OptimizedGridLayout<TView, TData> : Component
    where TView : Component
    where TData : class
{
    /// <summary>Tells this grid from others that show the same items.</summary>
    [Authored] private string _gridId = "";

    [Authored] private Vector2 _cellSize = new(100);
    [Authored] private Vector2 _spacing = new(10);
    [Authored] private int _paddingTop = 10;
    [Authored] private int _paddingBottom = 10;
    [Authored] private int _paddingLeft = 10;
    [Authored] private int _paddingRight = 10;

    /// <summary>Cells share the whole width.</summary>
    [Authored] private bool _childForceExpandWidth;

    /// <summary>Cells are as high as the view.</summary>
    [Authored] private bool _childForceExpandHeight;

    /// <summary>Where the columns stand when they do not fill the width.</summary>
    [Authored] private Alignment _childAlignment = Alignment.Center;

    /// <summary>Shows items that bring no look of their own.</summary>
    [Authored] private TView _basicView = null!;

    [Authored] private Rectangle _content = null!;
    [Authored] private CustomScrollRect _scrollRect = null!;

    private readonly List<TData> _targetItems = [];
    private readonly List<ActiveElement> _activeElements = [];
    private readonly List<ActiveElement> _leaving = [];
    private Action<ActiveElement>? _initializeEvent;
    private Action<ActiveElement>? _disposeEvent;

    public string GridId => _gridId;

    /// <summary>The views that exist now.</summary>
    public IReadOnlyList<ActiveElement> ActiveElements => _activeElements;

    public IReadOnlyList<TData> TargetItems => _targetItems;

    /// <summary>Makes the grid ready for items, which come next.</summary>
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

    /// <summary>An item and the view that shows it.</summary>
    public readonly record struct ActiveElement(TView View, int Index, TData Data)
    {
        /// <summary>Stands for an item that has no view now.</summary>
        public static readonly ActiveElement None = new(null!, -1, null!);
    }
}
