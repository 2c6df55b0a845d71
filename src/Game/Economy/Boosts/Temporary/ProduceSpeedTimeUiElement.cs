/*
 * Keeps a text in step with the seconds left in the shared service; Create must come before Show,
 * which starts the updates that Hide ends.
 */
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Writes for how long all stations still work faster.</summary>
public sealed class ProduceSpeedTimeUiElement : Component, IScreenComponent
{
    [Authored] private TextUniversal _timerText = null!;

    /// <summary>How the time is written.</summary>
    [Authored] private TimeVisualizeInfo _timeVisualize = new();

    private ProduceSpeedProfitService _service = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create() => _service = ProduceSpeedProfitService.Instance;

    public void Show()
    {
        _service.TimeLeft.OnValueChangedEvent += Refresh;
        // Fills the text at once, without waiting for the next change.
        Refresh(_service.TimeLeft.Value);
    }

    /// <summary>
    /// Otherwise the long-lived service would keep calling this element, twice per change after
    /// another Show.
    /// </summary>
    public void Hide() => _service.TimeLeft.OnValueChangedEvent -= Refresh;

    private void Refresh(float timeLeft) =>
        _timerText.SetText(TimeSpanUtils.TimeToString(TimeSpan.FromSeconds(timeLeft), _timeVisualize), false);
}
