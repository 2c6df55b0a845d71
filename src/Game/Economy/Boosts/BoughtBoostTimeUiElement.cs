using Farmstead.Core;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Writes for how long a boost from the shop still runs, and tells the player when it is over.</summary>
public sealed class BoughtBoostTimeUiElement : Component, IScreenComponent
{
    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timeVisualize = new();

    /// <summary>On while one runs.</summary>
    [Authored] private SwitchableUiElementBase _switchable = null!;

    /// <summary>Said at the end, unless the player is busy with a window.</summary>
    [Authored(Text = true)] private string _overText = "";

    private TimeBoosterControllerBase[] _boosts = [];
    private bool _isRunning;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create()
    {
        var boosts = ProfitService.Instance.IncomeBoosterController;
        _boosts = [boosts.SmallBooster, boosts.LargeBooster];
    }

    public void Show()
    {
        _isRunning = false;
        foreach (var boost in _boosts) this.Follow(boost.TimeLeft, Refresh);
    }

    private void Refresh()
    {
        var left = _boosts.Max(static boost => boost.TimeLeft.Value);
        var wasRunning = _isRunning;
        _isRunning = left > TimeSpan.Zero;
        _switchable.SwitchActivity(_isRunning);
        if (_isRunning) _timerText.SetText(TimeSpanUtils.TimeToString(left, _timeVisualize), false);
        else if (wasRunning && ScreensManager.Instance.ShowedPopupsCount == 0) TaskInfoPopup.Tell(_overText);
    }
}
