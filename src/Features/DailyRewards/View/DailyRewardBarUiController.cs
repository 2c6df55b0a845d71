using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.DailyRewards;

/// <summary>The bar below the calendar, with its chests where their days are.</summary>
public sealed class DailyRewardBarUiController : Component, IScreenComponent
{
    [Authored] private Image _progressImage = null!;
    [Authored] private TextUniversal _currentText = null!;

    /// <summary>
    /// The text of the calendar's bar, with {0} for the collected days and {1} for those that the next chest wants.
    /// </summary>
    [Authored] private string _currentTextFormat = "{0} / {1}";

    /// <summary>The rectangle that holds the gift calendar's chests; it is as long as the bar on which they stand.</summary>
    [Authored] private Rectangle _elementsRoot = null!;

    [Authored] private DailyRewardBarUiElement _elementPrefab = null!;
    [Authored] private DailyRewardBarUiElement _lastElementPrefab = null!;

    /// <summary>
    /// The animation that plays when the number of the calendar's collected days changes; in its middle the new number appears.
    /// </summary>
    [Authored] private DynamicShowHideUiElementsSequence _changeAnimation = new();

    private readonly List<DailyRewardBarUiElement> _uiElements = [];
    private DailyRewardBarController? _barController;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>The chests on the bar of the gift calendar, in their order.</summary>
    public IReadOnlyList<DailyRewardBarUiElement> UIElements => _uiElements;

    public void Create() => _changeAnimation.Create();

    public void Show()
    {
        if (VisualRoot.ShowData is not DailyRewardPopupShowInfo info) return;
        var bar = _barController = info.Manager.BarController;
        bar.OnEntitiesCreated += CreateElements;
        this.AtEnd(() => bar.OnEntitiesCreated -= CreateElements);
        this.Hear(bar.CurrentIndex, AnimateRefresh);
        Refresh();
        CreateElements();
    }

    public void Hide()
    {
        RemoveElements();
        _barController = null;
        _changeAnimation.Close();
    }

    private void AnimateRefresh() => _changeAnimation.Show(() =>
    {
        Refresh();
        _changeAnimation.Hide();
    });

    private void Refresh()
    {
        if (_barController is not { MaxTarget: > 0 } bar) return;
        _progressImage.Amount = (float)bar.CurrentIndex.Value / bar.MaxTarget;
        _currentText.SetText(_currentTextFormat, bar.CurrentIndex.Value, bar.TargetIndex);
    }

    private void CreateElements()
    {
        RemoveElements();
        var bar = _barController!;
        foreach (var chest in bar.Entities)
        {
            var element = PoolUtils.GetFromPool(
                chest == bar.Entities[^1] ? _lastElementPrefab : _elementPrefab, _elementsRoot.Object);
            element.Root.AnchoredPosition = element.Root.AnchoredPosition with
            {
                X = _elementsRoot.Area.Size.X / bar.MaxTarget * chest.Target,
            };
            element.Initialize(chest, VisualRoot);
            _uiElements.Add(element);
        }
    }

    private void RemoveElements() => PoolUtils.ReturnAll(_uiElements, static element => element.Dispose());
}
