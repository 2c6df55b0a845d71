using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>What the timer of a visitor runs towards: the next visit or the end of this one.</summary>
public enum IdleCharTimerType
{
    /// <summary>No timer runs for the visitor.</summary>
    None = 0,

    /// <summary>The timer runs until the visitor comes again.</summary>
    Activate = 1,

    /// <summary>The timer runs until the visitor stops waiting for the player.</summary>
    Active = 2,
}

/// <summary>What the player has decided about a visitor.</summary>
public enum IdleCharacterState
{
    None = 0,

    /// <summary>The player reads the offer.</summary>
    Clicked = 1,

    ClickedSkip = 2,
    ClickedConfirm = 3,
}

/// <summary>What the main screen can show of a visitor, such as the investor.</summary>
public interface IIdleCharacterController
{
    LocalTimer Timer { get; }

    /// <summary>Whether somebody is there and the player has not decided.</summary>
    ChangeableValue<bool> IsActive { get; }

    ChangeableValueObject<Character> Character { get; }

    /// <summary>Whether the visitor speaks to the player; only one does at a time.</summary>
    bool IsSpeaking { get; }

    /// <summary>The button was pressed.</summary>
    void UiClick();
}

/// <summary>What is saved of a visitor who comes again.</summary>
public abstract class IdleCharacterSaveData : StovanicSaveData
{
    [StovanicSave] public DateTime NextEntryDate { get; set; }

    /// <summary>Whether the visitor waited for the player when the level or the game was left: then the next visit comes soon.</summary>
    [StovanicSave] public bool IsWaiting { get; set; }
}

/// <summary>
/// Lets a visitor come from time to time, who then waits for the player. The date of the next visit outlives the level and the
/// game.
/// </summary>
public abstract class SpecialIdleCharacterDirector<T> : SpecialCharacterDirector<T>, IIdleCharacterController
    where T : CharacterImpl
{
    /// <summary>Seconds until the next visit of somebody who was there already.</summary>
    private const float SoonAgain = 5;

    private readonly ChangeableValue<bool> _isArriving = new();
    private IdleCharTimerType _timerType;
    private IdleCharacterSaveData _idleSaveData = null!;

    public virtual LocalTimer Timer { get; } = new();

    public virtual ChangeableValue<bool> IsActive { get; } = new();

    public bool IsSpeaking => IsActive.Value && !IsSilent;

    /// <summary>
    /// Whether another visitor speaks: this one then says nothing, its time stands still, and it takes a seat.
    /// </summary>
    public bool IsSilent { get; private set; }

    protected abstract IdleCharacterSaveData SaveDataImpl { get; }

    /// <summary>Whether the visitor has reached its place and told what it offers.</summary>
    protected abstract bool HasOffered { get; }

    /// <summary>The longest time until the next visit, in seconds, whatever the clock says.</summary>
    protected abstract float LongestAbsence { get; }

    /// <summary>
    /// Whether the time stands still, since the player cannot attend to anybody. No visitor leaves behind the back of a player who
    /// reads something else.
    /// </summary>
    private bool IsPatient =>
        CommonTutorialManager.Instance.IsPlayerHeld || (IsActive.Value && ScreensManager.Instance.IsScreenCovered);

    public abstract void UiClick();

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        LetNewsWait();
        _idleSaveData = SaveDataImpl;
        Timer.OnFinished += OnTimerFinished;
        this.AtEnd(() => Timer.OnFinished -= OnTimerFinished);
        this.Hear(IsActive, isActive => _idleSaveData.IsWaiting = isActive);
    }

    protected override void DisposeImpl()
    {
        var wasWaiting = IsActive.Value;
        base.DisposeImpl();
        _idleSaveData.IsWaiting = wasWaiting;
    }

    protected override void RefreshImpl(float deltaTime)
    {
        if (_timerType != IdleCharTimerType.None && !IsPatient) Timer.Refresh(deltaTime);
        _isArriving.Value = IsSpeaking && !HasOffered;
        if (!IsSilent || Level.HasOtherSpeaker(this)) return;
        IsSilent = false;
        if (!IsActive.Value) return;
        Character.Value?.Exts.GetExt<SitCharacterExtension>()?.GetUp();
        StartTurn();
    }

    protected override void PreInitializeCharacterImpl(Character character) => IsSilent = Level.HasOtherSpeaker(this);

    protected override void DisposeCharacterImpl(Character character) => IsSilent = false;

    /// <summary>For whoever has to wait for a turn to speak.</summary>
    protected bool TrySit()
    {
        if (IsSilent) Character.Value?.Exts.GetExt<SitCharacterExtension>()?.Sit();
        return IsSilent;
    }

    /// <summary>Says now what the visit is for, since the other visitor has gone.</summary>
    protected abstract void StartTurn();

    /// <summary>Goes on with the wait from an earlier level or game, or begins the first one.</summary>
    protected void StartFirstTimer(float firstDuration)
    {
        var left = (_idleSaveData.NextEntryDate - CommonDateManager.Instance.NowWithOffset).TotalSeconds;
        StartTimer(IdleCharTimerType.Activate,
            _idleSaveData.IsWaiting ? SoonAgain : left > 0 ? (float)Math.Min(left, LongestAbsence) : firstDuration);
    }

    protected void StartTimer(IdleCharTimerType type, float seconds)
    {
        Timer.SetTimerValue(seconds);
        _timerType = type;
        if (type == IdleCharTimerType.Activate)
            _idleSaveData.NextEntryDate = CommonDateManager.Instance.NowWithOffset.AddSeconds(seconds);
    }

    /// <summary>Lets a countdown go on that was stopped.</summary>
    protected void ResumeTimer(IdleCharTimerType type) => _timerType = type;

    /// <param name="isCompleted">Whether the time has run out; if not, the clock is only stopped.</param>
    protected void ProcessTimerFinish(bool isCompleted)
    {
        var type = _timerType;
        _timerType = IdleCharTimerType.None;
        if (isCompleted) ProcessTimerFinishImpl(type);
    }

    protected abstract void ProcessTimerFinishImpl(IdleCharTimerType type);

    /// <summary>The player should see who comes. A visitor who waits for a turn to speak holds nothing up.</summary>
    private void LetNewsWait()
    {
        var busy = LocalGameManager.Instance.GameSequential.IsPlayerBusy;
        this.Follow(_isArriving, isArriving => busy.SetValue(Object.Name, isArriving));
        this.AtEnd(() => busy.SetValue(Object.Name, false));
    }

    private void OnTimerFinished() => ProcessTimerFinish(isCompleted: true);
}
