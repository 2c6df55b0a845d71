using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Writes how long the trial of the lasting boost still runs, whatever other boosts run beside it.</summary>
public sealed class TrialTimeUiElement : Component, IScreenComponent
{
    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timeVisualize = new();

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => this.Follow(
        ProfitService.Instance.IncomeBoosterController.ForeverBooster.TrialLeft, left => _timerText.SetTime(left, _timeVisualize));
}
