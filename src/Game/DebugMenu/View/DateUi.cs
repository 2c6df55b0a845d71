using System.Globalization;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.DebugMenu;

/// <summary>Shows the game's clock and moves it, from five seconds to a year.</summary>
public sealed class DateUi : UiElementBase
{
    [Authored] private DateUiEntity _seconds = null!;
    [Authored] private DateUiEntity _minutes = null!;
    [Authored] private DateUiEntity _hours = null!;
    [Authored] private DateUiEntity _days = null!;
    [Authored] private DateUiEntity _month = null!;
    [Authored] private DateUiEntity _year = null!;
    [Authored] private Button _clearButton = null!;

    private CommonDateManager _dateManager = null!;

    public void AddTime(TimeSpan span)
    {
        _dateManager.AddDebugTime(span);
        Refresh();
    }

    protected override void OnCreated()
    {
        _dateManager = CommonDateManager.Instance;
        this.EverySecond(Refresh);
        foreach (var row in new[] { _seconds, _minutes, _hours, _days, _month, _year }) row.Initialize(this);
        this.Hear(_clearButton, _dateManager.ClearDebug);
        Refresh();
    }

    private void Refresh()
    {
        var now = _dateManager.LocalNow;
        _seconds.Show(now, "ss", TimeSpan.FromSeconds(5));
        _minutes.Show(now, "mm", TimeSpan.FromMinutes(1));
        _hours.Show(now, "HH", TimeSpan.FromHours(1));
        _days.Show(now, "dd", TimeSpan.FromDays(1));
        _month.Show(now, "MMMM", TimeSpan.FromDays(DateTime.DaysInMonth(now.Year, now.Month)));
        _year.Show(now, "yyyy", TimeSpan.FromDays(DateTime.IsLeapYear(now.Year) ? 366 : 365));
    }
}

/// <summary>One part of the date, such as the month, with a button for a step back and one for a step ahead.</summary>
public sealed class DateUiEntity : Component
{
    [Authored] private Button _add = null!;
    [Authored] private Button _remove = null!;
    [Authored] private TextUniversal _text = null!;

    private TimeSpan _delta;

    public void Initialize(DateUi controller)
    {
        _add.Clicked += () => controller.AddTime(_delta);
        _remove.Clicked += () => controller.AddTime(-_delta);
    }

    /// <param name="step">By how much time a press on the button moves the game's date.</param>
    public void Show(DateTime date, string format, TimeSpan step)
    {
        _delta = step;
        _text.SetText(date.ToString(format, CultureInfo.InvariantCulture), false);
    }
}
