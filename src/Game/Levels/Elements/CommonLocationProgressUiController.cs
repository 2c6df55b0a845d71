using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Shows how far the player has come in the current location: a mark for each level, from this location to the next.
/// </summary>
public sealed class CommonLocationProgressUiController : Component, IScreenComponent
{
    /// <summary>The sign of the current location, before the marks of its levels.</summary>
    [Authored] private CommonLocationUiSideElement? _currentLocationElement;

    /// <summary>The sign of the next location, behind the marks of the current one's levels.</summary>
    [Authored] private CommonLocationUiSideElement? _nextLocationElement;

    [Authored] private CommonLocationProgressUiElementBase _progressElement = null!;

    /// <summary>The rectangle that holds the marks of all levels in a location's row.</summary>
    [Authored] private Rectangle _elementsRoot = null!;

    /// <summary>The ground under the marks, which reaches from the first level to the last.</summary>
    [Authored] private Rectangle _background = null!;

    [Authored] private CustomContentSizeFitter? _backgroundFitter;

    /// <summary>The number of levels from which on all marks in the location's row become smaller.</summary>
    [Authored] private int _maxNormalElementsCount = 5;

    /// <summary>The share of its size that each mark of a level loses for each further level in the row.</summary>
    [Authored] private float _downScalePerElement;

    /// <summary>How much wider the ground becomes with each further level.</summary>
    [Authored(Signed = true)] private float _fitterAddPerElement;

    /// <summary>How much wider the ground is than the marks.</summary>
    [Authored(Signed = true)] private float _additionalWidth;

    private readonly List<CommonLocationProgressUiElementBase> _elements = [];
    private CommonLocationUiSideElement? _current;
    private CommonLocationUiSideElement? _next;
    private float _defaultContentSize;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create()
    {
        if (_backgroundFitter is not null) _defaultContentSize = _backgroundFitter.HorizontalPadding;
        _current = _currentLocationElement?.Instantiate(_elementsRoot.Object);
        _next = _nextLocationElement?.Instantiate(_elementsRoot.Object);
    }

    public void Show()
    {
        var settings = LevelsManager.Instance.Provider.Config;
        if (settings.CurrentLocation is not { } location) return;
        var levels = location.LevelInfos;
        while (_elements.Count < levels.Count) _elements.Add(_progressElement.Instantiate(_elementsRoot.Object));
        for (var i = 0; i < _elements.Count; i++)
        {
            _elements[i].Object.Active = i < levels.Count;
            if (i < levels.Count) _elements[i].Initialize(levels[i], i);
        }
        Scale(Math.Max(levels.Count - _maxNormalElementsCount, 0));

        _current?.Initialize(location);
        if (settings.NextLocation is { } next) _next?.Initialize(next);
        _next?.Object.MoveToFront();
        Layout.Rebuild(_elementsRoot);
        DelayManager.Instance.ExecuteInOneFrame(SizeBackground);
    }

    private void Scale(int extra)
    {
        _backgroundFitter?.HorizontalPadding = _defaultContentSize + _fitterAddPerElement * extra;
        foreach (var child in _elementsRoot.Object.Children)
            child.Transform.LocalScale = new Vector3(1 - _downScalePerElement * extra);
    }

    private void SizeBackground()
    {
        var start = _current?.Rect.AnchoredPosition.X ?? 0;
        var end = _next?.Rect.AnchoredPosition.X ?? 0;
        if (_next is null) end = _elementsRoot.Size.X - start;
        if (_current is null) start = _elementsRoot.Size.X - end;
        _background.SetSize(_background.Size with { X = end - start + _additionalWidth });
    }
}
