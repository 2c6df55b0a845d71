using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Which features have opened, by the names of their doors.</summary>
[SaveName("FeatureDoorsSaveData")]
public sealed class FeatureDoorsSaveData : StovanicSaveData
{
    [StovanicSave] public List<string> Opened { get; set; } = [];
}

/// <summary>Opens features when their moment has come, one after another, and remembers it.</summary>
public sealed class FeatureDoorsManager : Singleton<FeatureDoorsManager>, IConditionController
{
    private FeatureDoorsSaveData _save = null!;
    private FeatureDoorsConfig _config = null!;
    private double _lastOpening = double.NegativeInfinity;

    /// <summary>Has just opened, and the player has still to be told what it is good for.</summary>
    private FeatureDoor? _newest;

    private TextualToastInfo? _news;
    private bool _wasCalm;

    /// <summary>The player looks at the level, and nothing lies above it.</summary>
    private static ChangeableValue<bool> IsCalm => LocalGameManager.Instance.GameSequential.CanLaunch;

    public event Action? OnConditionRefresh;

    /// <summary>A feature opens while the player looks on.</summary>
    public event Action<FeatureDoor>? OnOpened;

    /// <summary>The feature that opens next; none when all are open.</summary>
    public FeatureDoor? Next => _config.Doors.FirstOrDefault(door => !IsOpen(door));

    public override void Initialize()
    {
        base.Initialize();
        _save = StovanicSave.Instance.GetData<FeatureDoorsSaveData>()!;
        _config = GameConfigsProvider.Instance.GetConfig<FeatureDoorsConfig>() ?? new FeatureDoorsConfig();
        this.EverySecond(Refresh);
        this.Hear(ScreensManager.Instance.NestingIndex, TakeNewsBack);
    }

    public bool IsOpen(FeatureDoor door) => _save.Opened.Contains(door.Name);

    public void Open(FeatureDoor door)
    {
        if (IsOpen(door)) return;
        _save.Opened.Add(door.Name);
        OnOpened?.Invoke(door);
        OnConditionRefresh?.Invoke();
    }

    /// <summary>Opens at once all whose moment has come.</summary>
    public void OpenAll()
    {
        foreach (var door in _config.Doors)
            if (door.CanOpen) Open(door);
    }

    private void Refresh()
    {
        if (_newest is { } newest) TellNews(newest);
        OpenNext(isSeen: IsCalm.Value && _wasCalm);
        _wasCalm = IsCalm.Value;
    }

    /// <summary>A second after the feast: the lesson that may come with it says the same.</summary>
    private void TellNews(FeatureDoor door)
    {
        var isTaught = CommonTutorialManager.Instance.IsTutorialInProgress.Value;
        if (!isTaught && !IsCalm.Value) return;
        _newest = null;
        if (isTaught || door.News.Length == 0) return;
        _news = new TextualToastInfo { Text = door.News, DelayToHide = 4 };
        ToastManager.Instance.ShowToast(_news);
    }

    private void TakeNewsBack()
    {
        if (_news is not null) ToastManager.Instance.TakeBack(_news);
        _news = null;
    }

    /// <summary>One at a time, so that each has its feast; also those whose moment came in another order.</summary>
    /// <param name="isSeen">No window is open or has just been: else the feast would be missed.</param>
    private void OpenNext(bool isSeen)
    {
        for (var i = 0; i < _config.Doors.Count; i++)
        {
            var door = _config.Doors[i];
            if (IsOpen(door) || !(isSeen || door.OpensUnseen)) continue;
            if (Clock.UnscaledTime - _lastOpening < door.Rest || !door.CanOpen) continue;
            (_lastOpening, _newest) = (Clock.UnscaledTime, door);
            Open(door);
            return;
        }
    }
}
