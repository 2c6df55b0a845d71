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

    /// <summary>
    /// The least width of a day in a calendar that has many of them. Where they would have to be narrower, they become smaller.
    /// </summary>
    [Authored] private float _narrowestDay;

    /// <summary>The place for the next day as a large leaf; left out, the calendar only shows its week.</summary>
    [Authored] private CalendarLeaf? _leaf;

    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    /// <summary>The text below the calendar's days, with {0} for the time until the next day can be collected.</summary>
    [Authored(Text = true)] private string _timerFormat = "{0}";

    /// <summary>Takes the gift of the day that waits.</summary>
    [Authored] private Button _collectButton = null!;

    /// <summary>What is shown while a day of the calendar waits.</summary>
    [Authored] private SwitchableUiElementBase _collectSwitcher = null!;

    private readonly List<DailyRewardUiElement> _uiElements = [];
    private DailyRewardPopupShowInfo? _showInfo;

    /// <summary>The leaf of the calendar that shows a day now; the window may have another form already.</summary>
    private CalendarLeaf? _shownLeaf;
    private (Vector2 All, Vector2 Day)? _room;

    /// <summary>The views of the calendar's days, in their order.</summary>
    public IReadOnlyList<DailyRewardUiElement> UIElements => _uiElements;

    /// <summary>The day of the calendar that can be collected now, where the player sees its gift.</summary>
    public DailyRewardUiElement? ReadyElement => IsReady(_shownLeaf?.Front) ? _shownLeaf!.Front : _uiElements.Find(IsReady);

    protected override void ShowImpl()
    {
        if (ShowData is not DailyRewardPopupShowInfo info) return;
        _showInfo = info;
        CreateElements();
        this.Follow(info.Manager.Timer, left => _timerText.SetTime(_timerFormat, left + info.Manager.DaysAhead, _timerInfo));
        this.Hear(_collectButton, () => ReadyElement?.Collect());
        var days = info.Manager.MainController;
        days.OnEntitiesCreated += CreateElements;
        days.OnEntitiesStateRefreshed += RefreshToday;
        this.AtEnd(() =>
        {
            days.OnEntitiesCreated -= CreateElements;
            days.OnEntitiesStateRefreshed -= RefreshToday;
        });
        RefreshToday();
    }

    protected override void OnFormChanged()
    {
        _room = null;
        if (_showInfo is null) return;
        CreateElements();
        RefreshToday();
    }

    protected override void HideFinishImpl()
    {
        RemoveElements();
        _showInfo = null;
    }

    private static bool IsReady(DailyRewardUiElement? day) => day?.Entity.State.Value == DailyRewardState.ReadyToCollect;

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
        _shownLeaf = _leaf;
        _shownLeaf?.Show(days, this);
    }

    /// <summary>Makes the days narrower, and then smaller, in a gift calendar that has more of them.</summary>
    private void MakeRoom(int days)
    {
        var (all, day) = _room ??= (_elementsRoot.Rectangle.Size, _elementsRoot.CellSize);
        var (columns, gap) = ((days + 1) / 2, _elementsRoot.Spacing.X);
        var width = Math.Clamp((all.X + gap) / columns - gap, Math.Min(_narrowestDay, day.X), day.X);
        var scale = Math.Min(1, all.X / (columns * (width + gap) - gap));
        _elementsRoot.CellSize = day with { X = width };
        _elementsRoot.Rectangle.SetSize(all / scale);
        _elementsRoot.Transform.LocalScale = new Vector3(scale, scale, 1);
    }

    private void RemoveElements()
    {
        _shownLeaf?.Clear();
        PoolUtils.ReturnAll(_uiElements, static element => element.Dispose());
    }

    private void RefreshToday()
    {
        _collectSwitcher.SwitchActivity(ReadyElement is not null);
        _shownLeaf?.TurnIfTaken();
    }
}
