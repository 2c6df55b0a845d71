using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>What the player still has to learn, by the keys of the tutorials.</summary>
[SaveName("CommonTutorialManagerSaveData")]
public sealed class CommonTutorialManagerSaveData : StovanicSaveData
{
    /// <summary>Which tutorials are still to be learned: false for good once one is done.</summary>
    [StovanicSave] public Dictionary<string, bool> CanShowTutorial { get; set; } = [];

    [StovanicSave] public DateTime FirstLesson { get; set; }

    [StovanicSave] public DateTime LastLesson { get; set; }

    /// <summary>The lesson that is shown: whoever closes the game meanwhile goes on with it.</summary>
    [StovanicSave] public string CurrentLesson { get; set; } = "";

    /// <summary>The lessons that the player has left once, with the present that they give.</summary>
    [StovanicSave] public List<string> LeftLessons { get; set; } = [];
}

/// <summary>A tutorial that wants to be shown.</summary>
public sealed class ShowTutorialResult(CommonTutorialConfig config, Action<ShowTutorialResult>? callback)
{
    public CommonTutorialConfig Config => config;

    /// <summary>The popup of the tutorial; none before it is shown.</summary>
    public CommonTutorialMaskPopup? Popup { get; set; }

    /// <summary>A routine can wait here until the player has done with it.</summary>
    public WaitForComplete CompleteWaiter { get; } = new();

    public void TellShown() => callback?.Invoke(this);
}

/// <summary>Knows what the player has learned, and shows one tutorial at a time.</summary>
public sealed class CommonTutorialManager : Singleton<CommonTutorialManager>
{
    public const string StepEvent = "tutorial";
    public const string StepNameParam = "step_name";

    private readonly List<CommonTutorialController> _controllers = [];
    private readonly Dictionary<string, TutorialActivateOrCompleteListener> _activateOrCompleteListeners = [];
    private readonly List<ShowTutorialResult> _awaits = [];
    private CommonTutorialManagerSaveData _data = null!;
    private LessonPlan _plan = null!;
    private AnalyticsSaveData _analyticsSaveData = null!;
    private ShowTutorialResult? _currentTutorial;

    /// <summary>The tutorial whose turn has come, but which has still to be shown.</summary>
    private ShowTutorialResult? _currentAwaitShow;

    public event Action<CommonTutorialConfig>? OnTutorialStarted;

    /// <summary>Raised when a tutorial is done for good.</summary>
    public event Action<CommonTutorialConfig>? OnTutorialCompleted;

    /// <summary>Raised when a tutorial is no longer shown.</summary>
    public event Action<CommonTutorialConfig>? OnTutorialCanceled;

    public ChangeableValue<bool> IsTutorialInProgress { get; } = new();

    /// <summary>
    /// Whether a lesson holds the player, who can do nothing else until it is over: nobody in the level loses patience
    /// meanwhile.
    /// </summary>
    public bool IsPlayerHeld =>
        _currentTutorial is { Config.Type: CommonTutorialType.Default, Popup: not { IsWaiting: true } };

    /// <summary>
    /// The popup that covers the screen for a lesson which stays until it is done; none while there is no such lesson.
    /// </summary>
    public CommonTutorialMaskPopup? LastingCover =>
        _currentTutorial is { Config.IsOpening: true, Popup: { IsPointing: true, IsWaiting: false } cover } ? cover : null;

    public CommonTutorialCompleteListener CompleteListener { get; private set; } = null!;

    /// <summary>Whether a lesson is shown or will be in a moment.</summary>
    public bool IsTeaching => _currentTutorial is not null || _currentAwaitShow is not null;

    public TutorialActivateListener ActivateListener { get; } = new();

    public override void Initialize()
    {
        CompleteListener = new CommonTutorialCompleteListener(this);
        _data = StovanicSave.Instance.GetData<CommonTutorialManagerSaveData>()!;
        _plan = new LessonPlan(_data);
        _analyticsSaveData = StovanicSave.Instance.GetData<AnalyticsSaveData>()!;
        this.EverySecond(ShowNext);
        ToastManager.Instance.OtherSpeakers.Add(() => _currentTutorial is { Popup.PointedPlace: not null });
    }

    /// <summary>Whether the player has still to learn what it teaches.</summary>
    public bool GetTutorialAvailable(CommonTutorialConfig config) => _data.CanShowTutorial.GetValueOrDefault(config.Key, true);

    public void SetTutorialAvailable(CommonTutorialConfig config, bool isAvailable) =>
        _data.CanShowTutorial[config.Key] = isAvailable;

    /// <summary>Lets a lesson with a present come once more to a player who leaves it, be it at another visit.</summary>
    /// <returns>False when the player has left it before.</returns>
    public bool TryLeaveForLater(CommonTutorialConfig config)
    {
        if (_data.LeftLessons.Contains(config.Key)) return false;
        _data.LeftLessons.Add(config.Key);
        return true;
    }

    /// <summary>Hears when a tutorial begins and when it is done; made at the first request.</summary>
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

    /// <summary>The first extension of exactly this class.</summary>
    public bool TryGetExt(Type type, [NotNullWhen(true)] out TutorialExt? ext)
    {
        foreach (var controller in _controllers)
            if (controller.TryGetExt(type, out ext)) return true;
        ext = null;
        return false;
    }

    /// <summary>Tells the statistics once for each step's name, whatever becomes of the tutorial.</summary>
    public void TrySendCompleteStepEvent(ShownTutorial ext, int step)
    {
        if (!ext.IsAnalyticsTutorial || !ext.Tutorial.UiInfos.IsIndexCorrect(step)) return;
        var name = ext.Tutorial.UiInfos[step].AnalyticsName;
        if (!_analyticsSaveData.TrySend(name)) return;
        var number = (step + ext.AnalyticsStepIndex).ToString(AnalyticsKeys.IndexFormat, CultureInfo.InvariantCulture);
        var data = new Dictionary<string, object> { [StepNameParam] = $"{number}_{name}" };
        AnalyticsManager.SendWhenActiveEvent(StepEvent, data, forceSend: true);
    }

    public bool IsCurrent(CommonTutorialConfig config) => _currentTutorial?.Config == config;

    /// <summary>Shows a tutorial now or when its turn comes.</summary>
    /// <param name="callback">Called when the tutorial is shown.</param>
    /// <returns>False when there is nothing left to learn or to show.</returns>
    public bool TryShowTutorial(CommonTutorialConfig config, Action<ShowTutorialResult>? callback = null)
    {
        if (!GetTutorialAvailable(config) || config.UiInfos.Count == 0) return false;
        var request = new ShowTutorialResult(config, callback);
        // A lesson whose time has not come takes no hint away.
        if (!_plan.CanTeach(config))
        {
            _awaits.Add(request);
            return true;
        }
        while (_currentTutorial is { Config.Type: CommonTutorialType.Skippable } current)
            CompleteTutorial(current.Config, shouldHide: true);
        if (_currentTutorial is null && _currentAwaitShow is null)
        {
            ShowTutorial(request);
            return true;
        }
        foreach (var waiting in _awaits.FindAll(static other => other.Config.Type == CommonTutorialType.Skippable))
            CompleteTutorial(waiting.Config, shouldHide: true);
        _awaits.Add(request);
        return true;
    }

    /// <summary>
    /// Begins one that waits when the player has come by themselves to what it is about, and not when they have left.
    /// </summary>
    public void ShowAtPlace(CommonTutorialConfig config)
    {
        if (_currentTutorial is not null) return;
        if (_currentAwaitShow is { } next)
        {
            if (next.Config != config) return;
            config.ShowImpl!.Cancel(next);
            ProcessShowTutorial(next);
        }
        else if (_awaits.Find(request => request.Config == config) is { } waiting)
        {
            _awaits.Remove(waiting);
            ProcessShowTutorial(waiting);
        }
    }

    /// <summary>Shows a tutorial whose time has come.</summary>
    public void ProcessShowTutorial(ShowTutorialResult request)
    {
        _currentAwaitShow = null;
        _currentTutorial = request;
        _plan.Remember(request.Config);
        IsTutorialInProgress.Value = true;
        var showInfo = new CommonTutorialShowInfo { TutorialConfig = request.Config };
        request.Popup = request.Config.Popup.IsEmpty
            ? ScreensManager.Instance.ShowPopup<CommonTutorialMaskPopup>(showInfo)
            : ScreensManager.Instance.ShowPopup<CommonTutorialMaskPopup>(request.Config.Popup, showInfo);
        if (request.Popup is not { IsPointing: true })
        {
            if (request.Popup is { } broken) ScreensManager.Instance.HidePopup(broken, ScreenBaseHideInfo.Force);
            FinishTutorial();
            return;
        }
        request.Popup.OnHide += FinishTutorial;
        OnTutorialStarted?.Invoke(request.Config);
        request.TellShown();
    }

    /// <param name="shouldHide">Whether the tutorial is hidden now; else it stays to be seen until somebody hides it.</param>
    public void CompleteTutorial(CommonTutorialConfig config, bool shouldHide)
    {
        SetTutorialAvailable(config, false);
        OnTutorialCompleted?.Invoke(config);
        if (shouldHide) CancelTutorial(config);
    }

    /// <summary>Hides the lesson, or no longer lets it wait. What is still to be learned may be shown again.</summary>
    public void CancelTutorial(CommonTutorialConfig config)
    {
        _awaits.RemoveAll(request => request.Config == config);
        // The old tutorial is hidden at once: the next one may need the same popup.
        if (_currentTutorial is { Popup: { } popup } current && current.Config == config)
            ScreensManager.Instance.HidePopup(popup, ScreenBaseHideInfo.Force);
        if (_currentAwaitShow is not { } awaited || awaited.Config != config) return;
        _currentAwaitShow = null;
        config.ShowImpl!.Cancel(awaited);
        ShowNext();
    }

    /// <summary>Takes away what is shown or comes next, for a player who has been away: it comes again a little later.</summary>
    public void PutOff()
    {
        if (_currentTutorial is { } current && !LessonPlan.IsFree(current.Config)) CancelTutorial(current.Config);
        if (_currentAwaitShow is not { } next || LessonPlan.IsFree(next.Config)) return;
        _currentAwaitShow = null;
        next.Config.ShowImpl!.Cancel(next);
        _awaits.Insert(0, next);
    }

    private void ShowTutorial(ShowTutorialResult request)
    {
        if (request.Config.ShowImpl is not { } impl)
        {
            ProcessShowTutorial(request);
            return;
        }
        _currentAwaitShow = request;
        impl.Show(request);
    }

    /// <summary>The popup has gone, for whatever reason.</summary>
    private void FinishTutorial()
    {
        var finished = _currentTutorial!;
        _currentTutorial = null;
        IsTutorialInProgress.Value = false;
        _data.CurrentLesson = "";
        finished.CompleteWaiter.Complete();
        OnTutorialCanceled?.Invoke(finished.Config);
        ShowNext();
    }

    private void ShowNext()
    {
        if (_currentAwaitShow is not null || _awaits.Find(request => _plan.CanTeach(request.Config)) is not { } next) return;
        if (_currentTutorial is { } current)
        {
            // The next lesson comes as soon as the hint has gone.
            if (current.Config.Type == CommonTutorialType.Skippable) CompleteTutorial(current.Config, shouldHide: true);
            return;
        }
        _awaits.Remove(next);
        ShowTutorial(next);
    }
}
