using Farmstead.Core;
using Farmstead.Outside;

namespace Farmstead.Levels;

/// <summary>Tells the statistics each time that the stations have come a good step further.</summary>
public sealed class EventStationsProgressLevelExt : LocalLevelExt
{
    /// <summary>The name of the event that tells the statistics of the stations' progress.</summary>
    [Authored] private string _analyticsKey = AnalyticsKeys.StationsProgressStatus;

    /// <summary>The share of the stations' progress, in percent, after which the statistics are told again.</summary>
    [Authored] private float _stepProgress = 10;

    private float _lastStep;

    protected override void PostInitializeImpl()
    {
        _lastStep = 0;
        // The stations' progress from an earlier visit is not reported again.
        TryReach(LocalLevel.SaveData.FullProgression.Value);
        this.Hear(LocalLevel.SaveData.FullProgression, OnProgress);
    }

    private bool TryReach(float progress)
    {
        var percent = progress * 100;
        var step = percent - percent % _stepProgress;
        if (step <= _lastStep) return false;
        _lastStep = step;
        return true;
    }

    private void OnProgress(float progress)
    {
        if (!TryReach(progress)) return;
        AnalyticsManager.Instance.SendEvent(
            _analyticsKey, new Dictionary<string, object> { [AnalyticsKeys.StationsProgressStatus] = _lastStep });
    }
}
