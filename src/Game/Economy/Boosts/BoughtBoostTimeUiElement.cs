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

    private TimeBoosterControllerBase[] _boosts = [];

    /// <summary>The shorter of two boosts, which also counts in the factor of the income, and ends first.</summary>
    private TimeBoosterControllerBase _short = null!;

    private bool _isRunning;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create()
    {
        var boosts = ProfitService.Instance.IncomeBoosterController;
        _boosts = [boosts.SmallBooster, boosts.LargeBooster];
        _short = boosts.InGameBoosterController;
    }

    public void Show()
    {
        _isRunning = false;
        foreach (var boost in _boosts) this.Follow(boost.TimeLeft, Refresh);
        this.Hear(_short.TimeLeft, Refresh);
    }

    private void Refresh()
    {
        var wasRunning = _isRunning;
        _isRunning = _boosts.Any(static boost => boost.TimeLeft.Value > TimeSpan.Zero);
        _switchable.SwitchActivity(_isRunning);
        if (_isRunning) _timerText.SetTime(_boosts.Append(_short).Select(static boost => boost.TimeLeft.Value)
            .Where(static left => left > TimeSpan.Zero).Min(), _timeVisualize);
        else if (wasRunning && ScreensManager.Instance.ShowedPopupsCount == 0) TaskInfoPopup.Tell(_overText);
    }
}
