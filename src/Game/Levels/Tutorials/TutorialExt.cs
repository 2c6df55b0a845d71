using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>What tutorials are told about a level when it begins.</summary>
public abstract class TutorialExtData;

/// <summary>
/// A tutorial that teaches one thing: waits until its time has come, asks to be shown, and points at the next thing to press
/// until the player has done it.
/// </summary>
public abstract class TutorialExt : ShownTutorial
{
    /// <summary>Whether the player has still to learn it.</summary>
    private bool _isTutorial;

    private bool _isActivateConditionSuccess;

    private bool _wasAtPlace;

    /// <summary>Whether the player was there before it was time for the lesson.</summary>
    private bool _cameEarly;

    /// <summary>How often the player has pressed beside the hand: once may be a slip.</summary>
    private int _pressesBeside;

    /// <summary>Raised when the tutorial's time has come.</summary>
    public event Action? OnActivated;

    public bool IsCompleted => !_isTutorial;

    public bool IsTutorialActivated { get; private set; }

    /// <summary>Ends when the tutorial no longer waits for its turn.</summary>
    protected FollowPhase Available { get; } = new();

    /// <summary>Whether everything is there that the tutorial waits for.</summary>
    protected virtual bool CanActivate => _isActivateConditionSuccess;

    /// <summary>
    /// Whether the player is in the window that it is about. Whoever leaves that knows it, also without having been led there.
    /// </summary>
    protected virtual bool IsAtPlace => false;

    /// <summary>Whether the next step lies elsewhere, so that a player who goes there does not leave the lesson.</summary>
    protected virtual bool LeadsOut => false;

    /// <summary>
    /// Whether the lesson gives a present that the player would not get without it, and so waits for a player who leaves once.
    /// </summary>
    protected virtual bool HasPresent => false;

    /// <summary>Whether the tutorial asks to be shown as soon as its time has come.</summary>
    protected virtual bool IsShowOnActivate => true;

    public void PreInitialize(TutorialExtData data)
    {
        ApplyData(data);
        _isTutorial = Manager.GetTutorialAvailable(Tutorial);
        if (!_isTutorial) return;
        if (Tutorial.CanInitComplete) RefreshCompleteConditions();
        if (_isTutorial) PreInitializeActiveTutorial();
    }

    /// <summary>Called when the level runs, and whatever greets the player is over.</summary>
    public void Initialize()
    {
        if (!_isTutorial)
        {
            IsTutorialActivated = true;
            InitializeCompletedTutorial();
            return;
        }
        InitializeActiveTutorial();
        (IsTutorialActivated, _wasAtPlace) = (false, false);
        SubscribeAvailable();
        TryActivateTutorial();
    }

    /// <summary>Called in every frame while the level runs.</summary>
    public void Refresh(float deltaTime)
    {
        if (_isTutorial) NoticePlace();
        if (_isTutorial)
        {
            if (!IsTutorialActivated) TryActivateTutorial();
            // The lesson's reason has gone before the player saw it.
            if (IsTutorialActivated && IsAwaited && IsShowOnActivate && !CanActivate)
            {
                DeactivateTutorial();
                HideTutorial();
            }
        }
        if (!IsShown || !CanRefreshTutorial) return;
        RefreshShowedTutorial(deltaTime);
        RefreshTutorialInfo();
    }

    /// <summary>What is not learned yet may begin again in the next level.</summary>
    public void Dispose()
    {
        if (_isTutorial) DisposeAvailableTutorial();
        if (IsShown) DisposeShowed();
        HideTutorial();
        ClearData();
    }

    public void TryActivateTutorial()
    {
        if (IsTutorialActivated || !CanActivate) return;
        IsTutorialActivated = true;
        ActivateTutorial();
        Write("TryActivateTutorial Finish ");
    }

    /// <summary>The lesson is learned, and its last step was done.</summary>
    public void CompleteAndHide()
    {
        Write("CompleteAndHide ");
        CompleteStep(Step);
        CompleteTutorial(shouldHide: true);
    }

    /// <summary>The lesson is learned, but stays to be seen until it is hidden.</summary>
    public void CompleteSilent() => CompleteTutorial(shouldHide: false);

    public void CompleteTutorial(bool shouldHide)
    {
        Write("CompleteTutorial ");
        _isTutorial = false;
        Manager.CompleteTutorial(Tutorial, shouldHide);
    }

    /// <summary>Takes from the level what is needed.</summary>
    protected abstract void ApplyData(TutorialExtData data);

    /// <summary>Lets go of the level and of what was pointed at.</summary>
    protected abstract void ClearData();

    /// <summary>Called when a level begins in which there is still something to learn.</summary>
    protected virtual void PreInitializeActiveTutorial() { }

    protected virtual void InitializeActiveTutorial() { }

    protected virtual void InitializeCompletedTutorial() { }

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _pressesBeside = 0;
        if (ScreensManager.Instance.Exts.GetExt<AndroidBack_ScreenManagerExt>() is not { } back) return;
        back.OnBackButtonDown += OnBack;
        this.AtEnd(() => back.OnBackButtonDown -= OnBack);
    }

    protected override void OnPressedBeside()
    {
        if (++_pressesBeside > 1) PutAside();
    }

    /// <summary>Begins to watch for the moment to start.</summary>
    protected virtual void SubscribeAvailable()
    {
        Manager.OnTutorialCompleted += OnCompleted;
        Available.AtEnd(() => Manager.OnTutorialCompleted -= OnCompleted);
        Available.Follow(Tutorial.ActivateConditions, RefreshActivateConditions);
    }

    protected virtual void UnsubscribeAvailable() => Available.StopFollowing();

    protected virtual void ActivateTutorial()
    {
        if (IsShowOnActivate) ShowTutorial();
        OnActivated?.Invoke();
    }

    protected virtual void DeactivateTutorial()
    {
        Write("DeactivateTutorial ");
        IsTutorialActivated = false;
    }

    /// <summary>The lesson was learned while it was shown.</summary>
    protected virtual void ProcessComplete() { }

    protected void DisposeAvailableTutorial()
    {
        _isTutorial = false;
        UnsubscribeAvailable();
    }

    private void OnBack()
    {
        // When a window lies over the tutorial, the back key was meant for that window.
        if (IsInFront && PutAside()) ScreensManager.Instance.Exts.GetExt<AndroidBack_ScreenManagerExt>()!.IsBackIntercept = true;
    }

    /// <summary>
    /// Called when the player presses the back key, or twice beside the hand. A tutorial with a present is only hidden at
    /// first, and comes once more.
    /// </summary>
    /// <returns>
    /// False where the tutorial stays: in a window, which is closed instead, and as long as nothing else can be done.
    /// </returns>
    private bool PutAside()
    {
        if (_wasAtPlace || Tutorial.IsOpening || Tutorial.Type != CommonTutorialType.Default) return false;
        if (HasPresent && Manager.TryLeaveForLater(Tutorial)) HideTutorial();
        else CompleteTutorial(shouldHide: true);
        return true;
    }

    private void NoticePlace()
    {
        var isAtPlace = IsAtPlace;
        var (hasCome, hasLeft) = (isAtPlace && !_wasAtPlace, _wasAtPlace && !isAtPlace);
        _wasAtPlace = isAtPlace;
        if (hasCome)
        {
            _cameEarly = !IsTutorialActivated;
            if (Tutorial.Door is { } door) FeatureDoorsManager.Instance.Know(door);
            if (HasPresent && IsAwaited) Manager.ShowAtPlace(Tutorial);
        }
        if (!hasLeft || LeadsOut) return;
        // Whoever has looked around there by themselves is not led back, whatever present waits.
        if (_cameEarly || !HasPresent || (IsShown && !Manager.TryLeaveForLater(Tutorial))) CompleteTutorial(shouldHide: true);
    }

    private void RefreshActivateConditions() =>
        _isActivateConditionSuccess = CommonConditionsUtils.IsConditionsSuccess(Tutorial.ActivateConditions);

    private protected override void RefreshCompleteConditions()
    {
        if (CommonConditionsUtils.IsConditionsSuccess(Tutorial.InitCompleteConditions)) CompleteAndHide();
    }

    private protected override void DisposeShowed()
    {
        IsTutorialActivated = false;
        base.DisposeShowed();
    }

    private void OnCompleted(CommonTutorialConfig config)
    {
        if (config != Tutorial) return;
        Write("InstanceOnOnTutorialCompleted ");
        DisposeAvailableTutorial();
        if (IsShown) ProcessComplete();
    }
}
