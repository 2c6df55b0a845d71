using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.DailyRewards;

/// <summary>
/// The bar of the calendar, with its chests where their days are. Upright it is a ladder with a rung for each day, which
/// somebody climbs.
/// </summary>
public sealed class DailyRewardBarUiController : Component, IScreenComponent
{
    private const float ClimbSeconds = 0.6f;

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

    [Authored] private bool _isUpright;

    /// <summary>The mark of a day on the calendar's bar; it is switched on when the day was collected.</summary>
    [Authored] private SwitchableUiElementBase? _dayPrefab;

    /// <summary>Who stands on the calendar's bar where the collected days end.</summary>
    [Authored] private Rectangle? _climber;

    /// <summary>Plays when the number of the calendar's collected days changes; in its middle the new number appears.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _changeAnimation = new();

    private readonly List<DailyRewardBarUiElement> _uiElements = [];
    private readonly List<SwitchableUiElementBase> _days = [];
    private DailyRewardBarController? _barController;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>The views of the chests below the calendar, in their order.</summary>
    public IReadOnlyList<DailyRewardBarUiElement> UIElements => _uiElements;

    public void Create() => _changeAnimation.Create();

    public void Show()
    {
        if (VisualRoot.ShowData is not DailyRewardPopupShowInfo info) return;
        var bar = _barController = info.Manager.BarController;
        bar.OnEntitiesCreated += CreateElements;
        this.AtEnd(() => bar.OnEntitiesCreated -= CreateElements);
        this.Hear(bar.CurrentIndex, AnimateRefresh);
        CreateElements();
        Refresh();
    }

    public void Hide()
    {
        RemoveElements();
        _barController = null;
        _changeAnimation.Close();
    }

    protected override void OnFormChanged()
    {
        if (_barController is null) return;
        CreateElements();
        Refresh();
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
        for (var i = 0; i < _days.Count; i++) _days[i].SwitchActivity(i < bar.CurrentIndex.Value);
        _climber?.MoveAnchoredTo(PlaceOf(bar.CurrentIndex.Value), ClimbSeconds).WithEase(Ease.OutQuad);
    }

    /// <summary>Finds the place on the bar where so many days of the calendar end.</summary>
    private Vector2 PlaceOf(int days)
    {
        var share = _elementsRoot.Area.Size * days / _barController!.MaxTarget;
        return _isUpright ? new Vector2(0, share.Y) : new Vector2(share.X, 0);
    }

    private void CreateElements()
    {
        RemoveElements();
        var bar = _barController!;
        for (var day = 1; _dayPrefab is not null && day <= bar.MaxTarget; day++)
        {
            var mark = PoolUtils.GetFromPool(_dayPrefab, _elementsRoot.Object);
            mark.Rectangle.AnchoredPosition = PlaceOf(day);
            mark.SwitchActivity(day <= bar.CurrentIndex.Value);
            _days.Add(mark);
        }
        foreach (var chest in bar.Entities)
        {
            var element = PoolUtils.GetFromPool(
                chest == bar.Entities[^1] ? _lastElementPrefab : _elementPrefab, _elementsRoot.Object);
            element.Root.AnchoredPosition = PlaceOf(chest.Target);
            element.Initialize(chest, VisualRoot);
            _uiElements.Add(element);
        }
    }

    private void RemoveElements()
    {
        PoolUtils.ReturnAll(_days);
        PoolUtils.ReturnAll(_uiElements, static element => element.Dispose());
    }
}
