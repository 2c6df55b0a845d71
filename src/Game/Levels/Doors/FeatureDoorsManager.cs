using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Levels;

/// <summary>
/// Which features have opened, and which of them the player knows, by the names of the files that say when they open.
/// </summary>
[SaveName("FeatureDoorsSaveData")]
public sealed class FeatureDoorsSaveData : StovanicSaveData
{
    [StovanicSave] public List<string> Opened { get; set; } = [];

    [StovanicSave] public List<string> Known { get; set; } = [];
}

/// <summary>Opens features when their moment has come, one after another, and remembers it.</summary>
public sealed class FeatureDoorsManager : Singleton<FeatureDoorsManager>, IConditionController
{
    private FeatureDoorsSaveData _save = null!;
    private FeatureDoorsConfig _config = null!;
    private double _lastOpening = double.NegativeInfinity;

    /// <summary>The feature that has opened last, while the player has not seen it yet.</summary>
    private FeatureDoor? _newest;

    public event Action? OnConditionRefresh;

    public event Action<FeatureDoor>? OnOpened;

    /// <summary>
    /// Raised when a feature has opened and no window lies over the level any more, so that the player sees it.
    /// </summary>
    public event Action<FeatureDoor>? OnPresented;

    /// <summary>The next feature to open; none when all are open.</summary>
    public FeatureDoor? Next => _config.Doors.FirstOrDefault(door => !IsOpen(door));

    public override void Initialize()
    {
        _save = StovanicSave.Instance.GetData<FeatureDoorsSaveData>()!;
        _config = GameConfigsProvider.Instance.GetConfig<FeatureDoorsConfig>() ?? new FeatureDoorsConfig();
        // The game may have been closed before the player saw it.
        _newest = _config.Doors.FirstOrDefault(door => door.Name == _save.Opened.LastOrDefault() && IsNews(door));
        this.EverySecond(Refresh);
    }

    public bool IsOpen(FeatureDoor door) => _save.Opened.Contains(door.Name);

    /// <summary>Whether the player has neither been told what the feature is good for nor found out.</summary>
    public bool IsNews(FeatureDoor door) => door.News.Length > 0 && !_save.Known.Contains(door.Name);

    /// <summary>Notes that the player knows what the feature is good for.</summary>
    public void Know(FeatureDoor door)
    {
        if (!_save.Known.Contains(door.Name)) _save.Known.Add(door.Name);
    }

    public void Open(FeatureDoor door)
    {
        if (IsOpen(door)) return;
        _save.Opened.Add(door.Name);
        OnOpened?.Invoke(door);
        OnConditionRefresh?.Invoke();
    }

    /// <summary>Opens all whose moment has come.</summary>
    public void OpenAll()
    {
        foreach (var door in _config.Doors)
            if (door.CanOpen) Open(door);
    }

    private void Refresh()
    {
        OpenNext();
        if (_newest is not { } newest || !LocalGameManager.Instance.GameSequential.CanLaunch.Value) return;
        _newest = null;
        OnPresented?.Invoke(newest);
    }

    /// <summary>
    /// Opens one feature at a time, so that each has its feast; also those whose moment came in another order.
    /// </summary>
    private void OpenNext()
    {
        for (var i = 0; i < _config.Doors.Count; i++)
        {
            var door = _config.Doors[i];
            if (IsOpen(door) || !door.CanOpen || MustRest(door, i)) continue;
            (_lastOpening, _newest) = (Clock.UnscaledTime, door);
            Open(door);
            return;
        }
    }

    /// <summary>
    /// Whether a feature has to wait after the one that opened last. Whoever has come as far as the feature after it is not
    /// kept waiting.
    /// </summary>
    private bool MustRest(FeatureDoor door, int place) => Clock.UnscaledTime - _lastOpening < door.Rest
        && !_config.Doors.Skip(place + 1).Any(later => !IsOpen(later) && later.CanOpen);
}
