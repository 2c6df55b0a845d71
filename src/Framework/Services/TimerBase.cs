using Farmstead.Core;

namespace Farmstead.Services;

/// <summary>A timer that counts up by itself and says when it is done.</summary>
public interface ITimer
{
    event Action? OnComplete;

    event Action<float>? OnTick;

    void Start();

    void Pause();

    void Resume();

    void Stop();
}

/// <summary>
/// A timer that counts to its end value. Completion listeners are told once and forgotten; tick listeners stay.
/// </summary>
public abstract class TimerBase(float endValue) : ITimer, ICustomUpdate
{
    public event Action? OnComplete;

    public event Action<float>? OnTick;

    public float EndValue { get; } = endValue;

    public float CurrentValue { get; private set; }

    public bool IsRunning { get; private set; }

    public virtual void Start() => Reset(shouldRun: true);

    public void Pause() => IsRunning = false;

    public void Resume() => IsRunning = true;

    public virtual void Stop() => Reset(shouldRun: false);

    public void SwitchRunningState(bool isActive) => IsRunning = isActive;

    public void Reset(bool shouldRun)
    {
        CurrentValue = 0;
        IsRunning = shouldRun;
    }

    /// <summary>Ends the timer now, with a last tick.</summary>
    public void Complete() => Tick(EndValue);

    public void Clear()
    {
        Stop();
        OnComplete = null;
        OnTick = null;
    }

    public void CustomUpdate(float deltaTime)
    {
        if (IsRunning) Tick(deltaTime);
    }

    private void Tick(float delta)
    {
        CurrentValue = Math.Min(CurrentValue + delta, EndValue);
        var isOver = CurrentValue >= EndValue;
        Listeners.Tell(OnTick, delta, this);
        if (!isOver) return;
        Stop();
        Listeners.Tell(OnComplete, this);
        OnComplete = null;
    }
}

/// <summary>A timer that runs on game time.</summary>
public sealed class Timer(float endValue) : TimerBase(endValue)
{
    public override void Start()
    {
        // Starts the timer; one that runs already begins anew, at its usual speed.
        Stop();
        base.Start();
        CustomUpdater.Instance.Register(this);
    }

    public override void Stop()
    {
        base.Stop();
        CustomUpdater.Instance.Unregister(this);
    }
}

/// <summary>A timer that runs on real time.</summary>
public sealed class UnscaledTimer(float endValue) : TimerBase(endValue)
{
    public override void Start()
    {
        // A timer that runs begins anew, at its usual speed.
        Stop();
        base.Start();
        CustomUpdater.Instance.RegisterUnscaled(this);
    }

    public override void Stop()
    {
        base.Stop();
        CustomUpdater.Instance.UnregisterUnscaled(this);
    }
}

/// <summary>
/// A timer that counts down, by the time that its owner gives it. At zero it says so each time until it is set again.
/// </summary>
public sealed class LocalTimer
{
    public event Action? OnFinished;

    /// <summary>The seconds that are left on the timer.</summary>
    public ChangeableValue<float> Value { get; } = new();

    public float StartValue { get; private set; }

    /// <summary>The share of the timer's time that is left.</summary>
    public float Ratio => Value.Value / StartValue;

    public void SetTimerValue(float value) => Value.Value = StartValue = value;

    public void Refresh(float delta)
    {
        Value.Value -= delta;
        if (Value.Value <= 0) OnFinished?.Invoke();
    }
}
