using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

public sealed class ProduceSpeedPopupShowInfo : PopupShowInfo
{
    public required ProduceSpeedProfitService Service { get; init; }
}

/// <summary>A popup that tells for a moment that all stations work faster, and for how long.</summary>
public sealed class ProduceSpeedProfitPopup : PopupBase
{
    [Authored] private TextUniversal _timerText = null!;

    /// <summary>Runs out with the time for which stations work faster.</summary>
    [Authored] private Image _progressImage = null!;

    /// <summary>How the time for which stations work faster is written.</summary>
    [Authored] private TimeVisualizeInfo _timeVisualize = new();

    /// <summary>Seconds after which the popup closes by itself.</summary>
    [Authored] private float _delayToHide = 5;

    private ProduceSpeedProfitService? _service;
    private Routine? _scheduledHide;

    protected override void ShowImpl()
    {
        if (ShowData is not ProduceSpeedPopupShowInfo info) return;
        _service = info.Service;
        this.Follow(_service.TimeLeft, Refresh);
        _scheduledHide?.Stop();
        _scheduledHide = DelayManager.Instance.ExecuteInTime(_delayToHide, ClosePopup);
        this.HearWindows(MakeWay);
    }

    protected override void HideImpl()
    {
        _service = null;
        _scheduledHide?.Stop();
        _scheduledHide = null;
    }

    /// <summary>Makes way for a window that opens, also for that of a stall: the words would hide its title.</summary>
    private void MakeWay()
    {
        if (ScreensManager.IsScreenCovered) ClosePopup();
    }

    private void Refresh(float timeLeft)
    {
        _timerText.SetTime(TimeSpan.FromSeconds(timeLeft), _timeVisualize);
        _progressImage.Amount = _service!.FullDuration > 0 ? timeLeft / _service.FullDuration : 0;
    }
}
