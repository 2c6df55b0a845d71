using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.DailyRewards;

public sealed class DailyRewardPopupShowInfo : PopupShowInfo
{
    public required DailyRewardsManager Manager { get; init; }
}

/// <summary>The window with the calendar of gifts and all its days.</summary>
public sealed class DailyRewardPopup : PopupBase
{
    /// <summary>The grid for all days of the calendar but the last one, in two rows.</summary>
    [Authored] private Grid _elementsRoot = null!;

    /// <summary>The place for the last day of the calendar, which has one of its own.</summary>
    [Authored] private SceneObject _lastElementRoot = null!;

    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    /// <summary>The text below the calendar's days, with {0} for the time until the next day can be collected.</summary>
    [Authored(Text = true)] private string _timerFormat = "{0}";

    /// <summary>The button that takes the gift of the day that waits.</summary>
    [Authored] private Button _collectButton = null!;

    /// <summary>What is shown while a day of the calendar waits.</summary>
    [Authored] private SwitchableUiElementBase _collectSwitcher = null!;

    private readonly List<DailyRewardUiElement> _uiElements = [];
    private DailyRewardPopupShowInfo? _showInfo;
    private Vector2? _roomForDays;

    /// <summary>The days in the calendar's window, in their order.</summary>
    public IReadOnlyList<DailyRewardUiElement> UIElements => _uiElements;

    /// <summary>The day of the calendar that can be collected now.</summary>
    public DailyRewardUiElement? ReadyElement =>
        _uiElements.Find(static day => day.Entity.State.Value == DailyRewardState.ReadyToCollect);

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowData is not DailyRewardPopupShowInfo info) return;
        _showInfo = info;
        CreateElements();
        this.Follow(info.Manager.Timer, left => _timerText.SetTime(_timerFormat, left + info.Manager.DaysAhead, _timerInfo));
        this.Hear(_collectButton, () => ReadyElement?.Collect());
        var days = info.Manager.MainController;
        days.OnEntitiesCreated += CreateElements;
        days.OnEntitiesStateRefreshed += RefreshButton;
        this.AtEnd(() =>
        {
            days.OnEntitiesCreated -= CreateElements;
            days.OnEntitiesStateRefreshed -= RefreshButton;
        });
        RefreshButton();
    }

    protected override void HideFinishImpl()
    {
        base.HideFinishImpl();
        RemoveElements();
        _showInfo = null;
    }

    private void CreateElements()
    {
        RemoveElements();
        var days = _showInfo!.Manager.MainController.Entities;
        MakeRoom(days.Count - 1);
        foreach (var day in days)
        {
            var element = PoolUtils.GetFromPool(day.UiElement, day == days[^1] ? _lastElementRoot : _elementsRoot.Object);
            element.Object.MoveToFront();
            element.Initialize(day, this);
            _uiElements.Add(element);
        }
    }

    /// <summary>Makes the days smaller in a gift calendar that has more of them.</summary>
    private void MakeRoom(int days)
    {
        _roomForDays ??= _elementsRoot.Rectangle.Size;
        var columns = (days + 1) / 2;
        var needed = columns * (_elementsRoot.CellSize.X + _elementsRoot.Spacing.X) - _elementsRoot.Spacing.X;
        var scale = Math.Min(1, _roomForDays.Value.X / needed);
        _elementsRoot.Rectangle.SetSize(_roomForDays.Value / scale);
        _elementsRoot.Transform.LocalScale = new Vector3(scale, scale, 1);
    }

    private void RemoveElements() => PoolUtils.ReturnAll(_uiElements, static element => element.Dispose());

    private void RefreshButton() => _collectSwitcher.SwitchActivity(ReadyElement is not null);
}
