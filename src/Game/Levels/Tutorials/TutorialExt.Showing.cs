using Farmstead.Core;

namespace Farmstead.Levels;

// From the moment in which it is shown to that in which it is hidden.
public abstract partial class TutorialExt
{
    private CommonTutorialMaskPopup? _popup;
    private bool _isShowAwait;
    private bool _isTutorialShow;

    /// <summary>From 0; -1 while it is at none.</summary>
    public int Step { get; private set; } = -1;

    /// <summary>What it points at may have moved.</summary>
    protected virtual bool CanRefreshTutorial => true;

    public void ShowTutorial()
    {
        Write("ShowTutorial ");
        _isShowAwait = true;
        _manager.TryShowTutorial(_tutorial, ShowProcess);
    }

    public void HideTutorial()
    {
        Write("HideTutorial ");
        _manager.CancelTutorial(_tutorial);
    }

    /// <summary>Goes to a step. The one before it counts as done.</summary>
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
        _manager.TrySendCompleteStepEvent(this, step);
    }

    /// <summary>Points at the step's thing where it is now.</summary>
    public void RefreshTutorialInfo()
    {
        RefreshTutorialInfoImpl();
        ApplyStepInfo();
    }

    public void ApplyStepInfo() =>
        _popup?.RefreshStepInfo(_tutorial.UiInfos.IsIndexCorrect(Step) ? _tutorial.UiInfos[Step] : _tutorial.EmptyInfo);

    /// <summary>Lets the player see the tutorial, or not; it goes on either way.</summary>
    public void SwitchPopupAvailable(bool isAvailable)
    {
        if (_popup is not null) _popup.Rect.LocalScale = isAvailable ? Vector3.One : Vector3.Zero;
    }

    /// <summary>Begins to watch what the player does; what it follows from now on ends with the hint.</summary>
    protected virtual void SubscribeShowed()
    {
        _manager.OnTutorialCanceled += OnCanceled;
        CommonConditionsUtils.AddListener(_tutorial.InitCompleteConditions, RefreshCompleteConditions);
    }

    protected virtual void UnsubscribeShowed()
    {
        this.StopFollowing();
        _manager.OnTutorialCanceled -= OnCanceled;
        CommonConditionsUtils.RemoveListener(_tutorial.InitCompleteConditions, RefreshCompleteConditions);
        CommonConditionsUtils.RemoveListener(_tutorial.ShowingConditions, RefreshShowingConditions);
    }

    /// <summary>Works out the step from how things stand, and goes there.</summary>
    protected virtual void CalculateStep() { }

    protected virtual void SetStepImpl() { }

    /// <summary>Every frame while it is shown.</summary>
    protected virtual void RefreshShowedTutorial(float deltaTime) { }

    /// <summary>Writes into the step where its thing is now.</summary>
    protected virtual void RefreshTutorialInfoImpl() { }

    /// <summary>It has just appeared.</summary>
    protected virtual void ShowTutorialFinish()
    {
        SubscribeShowed();
        _isTutorialShow = true;
        CommonConditionsUtils.AddListener(_tutorial.ShowingConditions, RefreshShowingConditions);
        RefreshShowingConditions();
        CalculateStep();
    }

    /// <summary>Writes where a step points.</summary>
    protected void PointAt(int step, Vector3 place)
    {
        if (_tutorial.UiInfos.IsIndexCorrect(step)) _tutorial.UiInfos[step].Position = place;
    }

    private void ShowProcess(ShowTutorialResult request)
    {
        Write("ShowProcess ");
        _isShowAwait = false;
        _popup = request.Popup;
        ShowTutorialFinish();
    }

    private void RefreshShowingConditions() =>
        SwitchPopupAvailable(CommonConditionsUtils.IsConditionsSuccess(_tutorial.ShowingConditions));

    private void OnCanceled(CommonTutorialConfig config)
    {
        if (config == _tutorial) DisposeShowed();
    }

    private void DisposeShowed()
    {
        IsTutorialActivated = false;
        Step = -1;
        _isTutorialShow = false;
        _popup = null;
        UnsubscribeShowed();
    }
}
