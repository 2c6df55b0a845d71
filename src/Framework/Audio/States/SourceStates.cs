namespace Farmstead.Audio;

/// <summary>The state in which a sound source is ready to play a new sound.</summary>
public sealed class StartSourceState : SourceState
{
    public override bool CanEntry => false;

    protected override void StateEntryImpl() => CanExit = true;
}

public sealed class PlayingSourceState : SourceState
{
    public override bool CanEntry => !Source.IsBlocked;

    protected override void StateEntryImpl()
    {
        if (!Sound.IsPlaying) Sound.Play();
        CanExit = true;
    }
}

/// <summary>The state of a sound that is silenced. Once it may be heard again, it begins anew.</summary>
public sealed class StoppedSourceState : SourceState
{
    public override bool CanEntry => Source is { IsBlocked: true, LastChangeActivity.SwitchType: GroupSwitchType.Full };

    protected override void StateEntryImpl()
    {
        Sound.Stop();
        CanExit = true;
    }
}

/// <summary>The sound is silenced until somebody lets it go; then it goes on where it was.</summary>
public sealed class PauseSourceState : SourceState
{
    public override bool CanEntry => Source is { IsBlocked: true, LastChangeActivity.SwitchType: GroupSwitchType.Temporary };

    protected override void StateEntryImpl()
    {
        Controller.SavePauseTime();
        Sound.Pause();
        CanExit = true;
    }
}

public sealed class ResumeSourceState : SourceState
{
    public override bool CanEntry => !Source.IsBlocked;

    protected override void StateEntryImpl()
    {
        Controller.ApplyPauseTime();
        Sound.Play();
        CanExit = true;
        Controller.TryChangeState();
    }
}

/// <summary>The sound fades out before it is stopped for good.</summary>
public sealed class SmoothDisableSourceState : SourceState
{
    /// <summary>The volume layer of the sound that fades.</summary>
    public const string StoppingVolumeKey = "Stopping";

    public override bool CanEntry => false;

    public bool IsStopping { get; private set; }

    protected override void ResetImpl()
    {
        IsStopping = false;
        Source.Volumes.SetValue(StoppingVolumeKey, 1);
    }

    protected override void StateEntryImpl()
    {
        IsStopping = true;
        Source.ApplyVolume(new ApplyVolumeInfo(StoppingVolumeKey, 0, Source.Unit!.StopDuration, Callback: FinishStop));
    }

    private void FinishStop()
    {
        IsStopping = false;
        CanExit = true;
        Controller.TryChangeState();
    }
}

/// <summary>The sound source is stopped for good, and free for the next sound.</summary>
public sealed class DisableSourceState : SourceState
{
    private SmoothDisableSourceState _smoothDisable = null!;

    public override bool CanEntry => true;

    protected override void CreateImpl() => _smoothDisable = Controller.GetState<SmoothDisableSourceState>()!;

    protected override void StateEntryImpl()
    {
        Sound.Stop();
        _smoothDisable.Reset();
        Source.Release();
    }
}
