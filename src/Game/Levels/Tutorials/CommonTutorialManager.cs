using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Start;

namespace Farmstead.Levels;

/// <summary>What the player still has to learn, by the keys of the tutorials.</summary>
[SaveName("CommonTutorialManagerSaveData")]
public sealed class CommonTutorialManagerSaveData : StovanicSaveData
{
    /// <summary>False for good once a tutorial is done.</summary>
    [StovanicSave] public Dictionary<string, bool> CanShowTutorial { get; set; } = [];
}

/// <summary>Knows what the player has learned, and shows one tutorial at a time.</summary>
public sealed partial class CommonTutorialManager : Singleton<CommonTutorialManager>
{
    public const string StepEvent = "tutorial";
    public const string StepNameParam = "step_name";

    private readonly List<CommonTutorialController> _controllers = [];
    private readonly Dictionary<string, TutorialActivateOrCompleteListener> _activateOrCompleteListeners = [];
    private CommonTutorialManagerSaveData _data = null!;
    private AnalyticsSaveData _analyticsSaveData = null!;

    public event Action<CommonTutorialConfig>? OnTutorialStarted;

    /// <summary>It is done for good.</summary>
    public event Action<CommonTutorialConfig>? OnTutorialCompleted;

    /// <summary>It is no longer shown.</summary>
    public event Action<CommonTutorialConfig>? OnTutorialCanceled;

    public ChangeableValue<bool> IsTutorialInProgress { get; } = new();

    public CommonTutorialCompleteListener CompleteListener { get; private set; } = null!;

    public TutorialActivateListener ActivateListener { get; } = new();

    public override void Initialize()
    {
        base.Initialize();
        CompleteListener = new CommonTutorialCompleteListener(this);
        _data = StovanicSave.Instance.GetData<CommonTutorialManagerSaveData>()!;
        _analyticsSaveData = StovanicSave.Instance.GetData<AnalyticsSaveData>()!;
    }

    /// <summary>The player has still to learn it.</summary>
    public bool GetTutorialAvailable(CommonTutorialConfig config) => _data.CanShowTutorial.GetValueOrDefault(config.Key, true);

    public void SetTutorialAvailable(CommonTutorialConfig config, bool isAvailable) =>
        _data.CanShowTutorial[config.Key] = isAvailable;

    /// <summary>Follows one tutorial; made at the first request.</summary>
    public TutorialActivateOrCompleteListener ActivateOrCompleteListener(CommonTutorialConfig config)
    {
        if (!_activateOrCompleteListeners.TryGetValue(config.Key, out var listener))
            _activateOrCompleteListeners[config.Key] = listener = new TutorialActivateOrCompleteListener(config, this);
        return listener;
    }

    public void RegisterController(CommonTutorialController controller)
    {
        _controllers.Add(controller);
        ActivateListener.Refresh();
    }

    public void UnRegisterController(CommonTutorialController controller)
    {
        _controllers.Remove(controller);
        ActivateListener.Refresh();
    }

    /// <summary>The first tutorial of exactly this class.</summary>
    public bool TryGetExt(Type type, [NotNullWhen(true)] out TutorialExt? ext)
    {
        foreach (var controller in _controllers)
            if (controller.TryGetExt(type, out ext)) return true;
        ext = null;
        return false;
    }

    /// <summary>Tells the statistics that a step was done; once for each name, whatever becomes of the tutorial.</summary>
    public void TrySendCompleteStepEvent(TutorialExt ext, int step)
    {
        if (!ext.IsAnalyticsTutorial || !ext.Tutorial.UiInfos.IsIndexCorrect(step)) return;
        var name = ext.Tutorial.UiInfos[step].AnalyticsName;
        if (!_analyticsSaveData.TrySend(name)) return;
        var number = (step + ext.AnalyticsStepIndex).ToString("00", CultureInfo.InvariantCulture);
        var data = new Dictionary<string, object> { [StepNameParam] = $"{number}_{name}" };
        AnalyticsManager.SendWhenActiveEvent(StepEvent, data, AnalyticsType.CustomEvents, forceSend: true);
    }
}
