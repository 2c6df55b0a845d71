using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Draws things just above the canvas that holds them, wherever that canvas lies among the open popups.</summary>
public sealed class FloatingSortingComponent : Component, IScreenComponent
{
    /// <summary>The canvas above which the lifted things are drawn; left out, the nearest one around the object.</summary>
    [Authored] private Canvas? _rootCanvas;

    /// <summary>How many places above its canvas the lifted object lies in the drawing order.</summary>
    [Authored(Signed = true)] private int _offset;

    /// <summary>The objects of the interface that are lifted above the canvas.</summary>
    [Authored] private List<FloatingSortingExt> _exts = [];

    private readonly ExtController<FloatingSortingExt> _controller =
        new(static ext => ext.Create(), static ext => ext.Initialize(), static ext => ext.Dispose());

    private bool _isEmptyCanvas;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public Canvas? RootCanvas
    {
        get => _rootCanvas;
        set => _rootCanvas = value;
    }

    public void Create()
    {
        _controller.AddExts(_exts);
        _isEmptyCanvas = _rootCanvas is null;
        _controller.Create();
    }

    public void Show()
    {
        if (_isEmptyCanvas) _rootCanvas = Object.GetAbove<Canvas>(includeSelf: false);
        _controller.Initialize();
        RefreshSorting();
    }

    public void Hide()
    {
        _controller.Dispose();
        if (_isEmptyCanvas) _rootCanvas = null;
    }

    /// <summary>
    /// Puts the elements that float above their canvas on top again after the canvas has moved in the drawing order.
    /// </summary>
    public void RefreshSorting()
    {
        if (!_rootCanvas.Exists()) return;
        var data = new SortingData(_rootCanvas);
        data.Order += _offset;
        for (var i = 0; i < _controller.Count; i++) _controller[i].ApplySorting(data);
    }
}
