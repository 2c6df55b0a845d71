using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// The side of a tutorial that the player sees: it goes from step to step, and points at the next thing to press.
/// </summary>
public abstract class ShownTutorial : IFollower
{
    [Authored] public CommonTutorialConfig Tutorial { get; private set; } = null!;

    /// <summary>Whether the tutorial's steps are numbered and counted in the statistics.</summary>
    [Authored] public bool IsAnalyticsTutorial { get; private set; } = true;

    private CommonTutorialMaskPopup? _popup;

    /// <summary>The window of the thing to press; none while that is not there.</summary>
    private CanvasVisualBase? _window;

    /// <summary>The thing to press, where that is something on a window.</summary>
    private Rectangle? _target;

    private bool _isShowingConditionSuccess;

    public CommonTutorialController Controller { get; private set; } = null!;

    /// <summary>The number of the first step in the statistics.</summary>
    public int AnalyticsStepIndex { get; private set; }

    /// <summary>The config says for each step how it looks.</summary>
    public virtual int StepsCount => 1;

    /// <summary>The step that the tutorial is at, from 0; -1 while it is at none.</summary>
    public int Step { get; private set; } = -1;

    private protected CommonTutorialManager Manager { get; private set; } = null!;

    /// <summary>Whether the tutorial has asked to be shown, and others are before it.</summary>
    private protected bool IsAwaited { get; private set; }

    private protected bool IsShown { get; private set; }

    /// <summary>Whether the tutorial's popup has been in front of all others for long enough to be noticed.</summary>
    private protected bool IsInFront => _popup is { IsWaiting: false, HasJustReturned: false };

    /// <summary>Whether the tutorial looks again where the hand points, since the thing there may have moved.</summary>
    protected virtual bool CanRefreshTutorial => true;

    public void Create(int startIndex, CommonTutorialController controller)
    {
        (AnalyticsStepIndex, Controller) = (startIndex, controller);
        Manager = CommonTutorialManager.Instance;
    }

    public void ShowTutorial()
    {
        Write("ShowTutorial ");
        IsAwaited = true;
        Manager.TryShowTutorial(Tutorial, ShowProcess);
    }

    public void HideTutorial()
    {
        Write("HideTutorial ");
        Manager.CancelTutorial(Tutorial);
    }

    /// <summary>The step before counts as done.</summary>
    public void SetStep(int step)
    {
        Step = step;
        if (step > 0) CompleteStep(step - 1);
        SetStepImpl();
        RefreshTutorialInfo();
    }

    public void CompleteStep(int step)
    {
        if (Controller.IsDebug) Log.Info($"CompleteStep {step}");
        Manager.TrySendCompleteStepEvent(this, step);
    }

    /// <summary>Lets the hand point at the thing to press, wherever that is now.</summary>
    public void RefreshTutorialInfo()
    {
        (_window, _target) = (null, null);
        RefreshTutorialInfoImpl();
        // In a popup that is scaled to nothing, the hand cannot be put anywhere.
        _popup?.SwitchPopupAvailable(_isShowingConditionSuccess && IsWithinReach(_window));
        ApplyStepInfo();
    }

    public void ApplyStepInfo() =>
        _popup?.RefreshStepInfo(Tutorial.UiInfos.IsIndexCorrect(Step) ? Tutorial.UiInfos[Step] : Tutorial.EmptyInfo, _target);

    /// <summary>Begins to watch what the player does while the hint is shown. All this watching ends with the hint.</summary>
    protected virtual void SubscribeShowed()
    {
        Manager.OnTutorialCanceled += OnCanceled;
        this.AtEnd(() => Manager.OnTutorialCanceled -= OnCanceled);
        this.Hear(Tutorial.InitCompleteConditions, RefreshCompleteConditions);
        if (_popup?.MaskBGImage is not { } cover) return;
        cover.Clicked += OnPressedBeside;
        this.AtEnd(() => cover.Clicked -= OnPressedBeside);
    }

    /// <summary>Called when the player presses something else.</summary>
    protected virtual void OnPressedBeside() { }

    protected virtual void UnsubscribeShowed() => this.StopFollowing();

    /// <summary>Works out the step from how things stand, and goes there.</summary>
    protected virtual void CalculateStep() { }

    protected virtual void SetStepImpl() { }

    /// <summary>Called in every frame while the tutorial is shown.</summary>
    protected virtual void RefreshShowedTutorial(float deltaTime) { }

    /// <summary>
    /// Writes into the step where the thing to press is now. Nothing is seen of the tutorial while there is none.
    /// </summary>
    protected virtual void RefreshTutorialInfoImpl() { }

    /// <summary>Called as soon as the tutorial has appeared.</summary>
    protected virtual void ShowTutorialFinish()
    {
        SubscribeShowed();
        IsShown = true;
        this.Follow(Tutorial.ShowingConditions, RefreshShowingConditions);
        CalculateStep();
    }

    /// <summary>Writes where a step points.</summary>
    protected void PointAt(int step, Vector3 place, CanvasVisualBase? window)
    {
        PointInto(window);
        if (Tutorial.UiInfos.IsIndexCorrect(step)) Tutorial.UiInfos[step].Position = place;
    }

    /// <summary>Writes that a step points at the middle of a widget, beside which nothing can be pressed.</summary>
    protected void PointAt(int step, Rectangle target, CanvasVisualBase? window)
    {
        _target = target;
        PointAt(step, target.PointToWorld(new Vector3(target.Area.Center, 0)), window);
    }

    /// <summary>Says in which window the thing to press lies: the tutorial waits while the player does not get at it.</summary>
    protected void PointInto(CanvasVisualBase? window) => _window = window;

    /// <summary>Whether the player could press something in a window if the tutorial did not lie over it.</summary>
    protected bool IsWithinReach(CanvasVisualBase? window) =>
        window is not null && ScreensManager.Instance.IsWithinReach(window, except: _popup);

    /// <summary>Looks whether the player has learned the lesson meanwhile.</summary>
    private protected abstract void RefreshCompleteConditions();

    private protected virtual void DisposeShowed()
    {
        Step = -1;
        IsShown = false;
        _popup = null;
        UnsubscribeShowed();
    }

    private protected void Write(string happened)
    {
        if (Controller.IsDebug) Log.Info(happened + GetType().Name);
    }

    private void ShowProcess(ShowTutorialResult request)
    {
        Write("ShowProcess ");
        IsAwaited = false;
        _popup = request.Popup;
        ShowTutorialFinish();
    }

    private void RefreshShowingConditions() =>
        _isShowingConditionSuccess = CommonConditionsUtils.IsConditionsSuccess(Tutorial.ShowingConditions);

    private void OnCanceled(CommonTutorialConfig config)
    {
        if (config == Tutorial) DisposeShowed();
    }
}
