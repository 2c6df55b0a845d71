using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Writes for how long some help still lasts.</summary>
public abstract class HelpTimeUiElement<T> : Component, IScreenComponent where T : TemporaryProfitService<T>, new()
{
    [Authored] private TextUniversal _timerText = null!;

    /// <summary>How the time is written for which the help lasts.</summary>
    [Authored] private TimeVisualizeInfo _timeVisualize = new();

    private T _service = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create() => _service = Singleton<T>.Instance;

    public void Show() => this.Follow(_service.TimeLeft, Refresh);

    private void Refresh(float timeLeft) =>
        _timerText.SetTime(TimeSpan.FromSeconds(timeLeft), _timeVisualize);
}

/// <summary>Shows how long all stations still work faster.</summary>
public sealed class ProduceSpeedTimeUiElement : HelpTimeUiElement<ProduceSpeedProfitService>;

/// <summary>Writes for how long the star still helps out.</summary>
public sealed class SuperEmployeeTimeUiElement : HelpTimeUiElement<SuperEmployeeProfitService>;
