using Farmstead.Core;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// Writes, while a boost from the shop runs, how long the factor beside it holds, and tells the player when the boost is over.
/// </summary>
public sealed class BoughtBoostTimeUiElement : Component, IScreenComponent
{
    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timeVisualize = new();

    /// <summary>The part of the screen that is switched on while a bought boost runs.</summary>
    [Authored] private SwitchableUiElementBase _switchable = null!;

    /// <summary>What the game says when the boost is over, unless the player is busy with a window.</summary>
    [Authored(Text = true)] private string _overText = "";

    /// <summary>The time left of each boost that the shop sells.</summary>
    private ChangeableValue<TimeSpan>[] _bought = [];

    /// <summary>The time left of the main screen's boost, which also counts in the factor of the income.</summary>
    private ChangeableValue<TimeSpan> _short = null!;

    private bool _isRunning;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create()
    {
        var boosts = ProfitService.Instance.IncomeBoosterController;
        _bought = [boosts.SmallBooster.TimeLeft, boosts.LargeBooster.TimeLeft, boosts.ForeverBooster.TrialLeft];
        _short = boosts.InGameBoosterController.TimeLeft;
    }

    public void Show()
    {
        _isRunning = false;
        foreach (var left in _bought) this.Follow(left, Refresh);
        this.Hear(_short, Refresh);
    }

    private void Refresh()
    {
        var wasRunning = _isRunning;
        _isRunning = _bought.Any(static left => left.Value > TimeSpan.Zero);
        _switchable.SwitchActivity(_isRunning);
        if (_isRunning) _timerText.SetTime(
            _bought.Append(_short).Where(static left => left.Value > TimeSpan.Zero).Min(static left => left.Value), _timeVisualize);
        else if (wasRunning && ScreensManager.Instance.ShowedPopupsCount == 0) TaskInfoPopup.Tell(_overText);
    }
}
