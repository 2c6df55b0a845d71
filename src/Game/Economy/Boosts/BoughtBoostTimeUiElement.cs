using Farmstead.Core;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// Writes, while a boost from the shop runs, for how long guests still pay double for it, and tells the player when it is over.
/// The boost of the main screen has a clock of its own.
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

    private bool _isRunning;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create()
    {
        var boosts = ProfitService.Instance.IncomeBoosterController;
        _bought = [boosts.SmallBooster.TimeLeft, boosts.LargeBooster.TimeLeft, boosts.ForeverBooster.TrialLeft];
    }

    public void Show()
    {
        _isRunning = false;
        foreach (var left in _bought) this.Follow(left, Refresh);
    }

    private void Refresh()
    {
        var wasRunning = _isRunning;
        var longest = _bought.Max(static left => left.Value);
        _isRunning = longest > TimeSpan.Zero;
        _switchable.SwitchActivity(_isRunning);
        if (_isRunning) _timerText.SetTime(longest, _timeVisualize);
        else if (wasRunning && ScreensManager.Instance.ShowedPopupsCount == 0) TaskInfoPopup.Tell(_overText);
    }
}
