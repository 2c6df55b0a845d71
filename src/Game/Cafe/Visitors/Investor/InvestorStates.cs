/*
 * Scripts the investor's stay as states: he appears, walks to his idle point, waits for the
 * player's decision, then leaves in one of three ways. The states share the character, its
 * InvestorImpl and the level's InvestorDirector, which supplies durations and target points.
 * CanEntry and CanExit gate the changes: timed states open their exit when time runs out or is
 * stopped, while the waiting state opens it once InvestorImpl.State holds a skip or a
 * confirmation. The decision states then admit only their own value and can be left immediately.
 */
namespace Farmstead.Cafe;

/// <summary>The figure does something for some seconds, or until somebody ends it.</summary>
public abstract class TimerCharacterState : CharacterStateBase
{
    private float _timer;

    public override bool CanEntry => true;

    protected abstract float Duration { get; }

    /// <summary>
    /// Subscribed for the life of the state object, not per entry, so Dispose has to undo exactly
    /// this subscription.
    /// </summary>
    public override void Initialize() => Character.OnTimerStopEvent += StopTimer;

    public override void StateEntry()
    {
        base.StateEntry();
        _timer = Duration;
    }

    /// <summary>
    /// Counts down only while CanExit is false, so FinishTimer runs once per countdown. With a
    /// Duration of 1 and steps of 0.4 the timer goes 0.6, 0.2, -0.2 and ends on the third update; a
    /// Duration of 0 ends on the first update, not on entry.
    /// </summary>
    public override void UpdateState(float deltaTime)
    {
        if (CanExit) return;
        _timer -= deltaTime;
        if (_timer > 0) return;
        // Set before FinishTimer, so an override already runs with the exit open.
        CanExit = true;
        FinishTimer();
    }

    public override void Dispose() => Character.OnTimerStopEvent -= StopTimer;

    /// <summary>Called when the time has run out; ends the state.</summary>
    protected virtual void FinishTimer() { }

    /// <summary>
    /// Opens the exit without calling FinishTimer; the next update then returns early, so work
    /// placed in FinishTimer is skipped when the timer is stopped from outside.
    /// </summary>
    private void StopTimer() => CanExit = true;
}

/// <summary>The investor makes his entrance.</summary>
public sealed class AppearInvestorStateLink : CharacterStateLink<AppearInvestorState>;

public sealed class AppearInvestorState : TimerCharacterState
{
    private static readonly int EnterTrigger = Animator.IdOf("InvestorEnter");

    /// <summary>
    /// Read on each entry; the level and its InvestorDirector must exist by then.
    /// </summary>
    protected override float Duration => Character.Level!.InvestorDirector!.InvestorConfig.AppearDuration;

    public override void StateEntry()
    {
        base.StateEntry();
        Character.AnimatorController.SetTrigger(EnterTrigger);
    }
}

/// <summary>The investor goes to his place.</summary>
public sealed class MoveToIdleInvestorStateLink : CharacterStateLink<MoveToIdleInvestorState>;

public sealed class MoveToIdleInvestorState : MoveCharacterStateBase
{
    public override void StateEntry()
    {
        base.StateEntry();
        MoveTo(Character.Level!.InvestorDirector!.IdlePoint);
    }
}

/// <summary>The investor waits for the player.</summary>
public sealed class IdleInvestorStateLink : CharacterStateLink<IdleInvestorState>;

public sealed class IdleInvestorState : CharacterStateBase
{
    /// <summary>
    /// Kept from entry so that Dispose cleans up on the same director; null means there is nothing
    /// to remove.
    /// </summary>
    private InvestorDirector? _director;

    public override bool CanEntry => true;

    /// <summary>
    /// Computed from the player's decision instead of being set. Clicked alone keeps him here, and
    /// so does an Impl that is not an InvestorImpl.
    /// </summary>
    public override bool CanExit =>
        Character.Impl is InvestorImpl { State: IdleCharacterState.ClickedSkip or IdleCharacterState.ClickedConfirm };

    public override void StateEntry()
    {
        base.StateEntry();
        _director = Character.Level!.InvestorDirector!;
        _director.StartIdle();
        _director.CreateWoc();
    }

    public override void Dispose()
    {
        _director?.RemoveWoc(Character);
        _director = null;
    }
}

/// <summary>
/// The player has made up their mind about the investor in a certain way. Another state follows at once.
/// </summary>
public abstract class DecidedInvestorState(IdleCharacterState decision) : CharacterStateBase
{
    /// <summary>
    /// Compares the live state with the constructor's value, so at most one of the three decisions
    /// can be entered at a time.
    /// </summary>
    public override bool CanEntry => Character.Impl is InvestorImpl investor && investor.State == decision;

    public override void StateEntry()
    {
        base.StateEntry();
        CanExit = true;
    }
}

/// <summary>The player asks the investor.</summary>
public sealed class ClickInvestorStateLink : CharacterStateLink<ClickInvestorState>;

public sealed class ClickInvestorState() : DecidedInvestorState(IdleCharacterState.Clicked);

public sealed class ConfirmInvestorStateLink : CharacterStateLink<ConfirmInvestorState>;

public sealed class ConfirmInvestorState() : DecidedInvestorState(IdleCharacterState.ClickedConfirm)
{
    public override void StateEntry()
    {
        base.StateEntry();
        // Asks for the next state within the entry itself; the base call must come first because
        // it sets CanExit.
        Controller.TryChangeState();
    }
}

public sealed class SkipInvestorStateLink : CharacterStateLink<SkipInvestorState>;

public sealed class SkipInvestorState() : DecidedInvestorState(IdleCharacterState.ClickedSkip);

/// <summary>The investor has made a deal and disappears on the spot.</summary>
public sealed class HideInvestorStateLink : CharacterStateLink<HideInvestorState>;

public sealed class HideInvestorState : TimerCharacterState
{
    private static readonly int ExitTrigger = Animator.IdOf("InvestorExit");

    protected override float Duration => Character.Level!.InvestorDirector!.InvestorConfig.HideDuration;

    public override void StateEntry()
    {
        base.StateEntry();
        Character.MovingController.Stop();
        Character.AnimatorController.SetTrigger(ExitTrigger);
        (Character.Impl as InvestorImpl)?.DisableInput();
    }

    /// <summary>
    /// Reached only when HideDuration runs out, which leaves the exit animation that long before
    /// AnimateKill.
    /// </summary>
    protected override void FinishTimer() => (Character.Impl as InvestorImpl)?.AnimateKill();
}

/// <summary>The investor is gone at once, without a goodbye.</summary>
public sealed class ForceHideInvestorStateLink : CharacterStateLink<ForceHideInvestorState>;

/// <summary>
/// Unlike the timed hiding, kills the character during entry, with no trigger or delay.
/// </summary>
public sealed class ForceHideInvestorState : CharacterStateBase
{
    public override bool CanEntry => true;

    public override void StateEntry()
    {
        base.StateEntry();
        (Character.Impl as InvestorImpl)?.DisableInput();
        Character.Kill();
    }
}

/// <summary>The investor was sent away and walks out.</summary>
public sealed class MoveToHideInvestorStateLink : CharacterStateLink<MoveToHideInvestorState>;

public sealed class MoveToHideInvestorState : MoveCharacterStateBase
{
    public override void StateEntry()
    {
        base.StateEntry();
        (Character.Impl as InvestorImpl)?.DisableInput();
        // Only starts the walk to the despawn point; nothing in this class removes him on arrival.
        MoveTo(Character.Level!.InvestorDirector!.DespawnPoint);
    }
}
