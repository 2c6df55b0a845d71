using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Economy;

/// <summary>
/// A fever mode: its bar fills as the player acts and empties with time. Once full, the mode can be begun and then lasts for a
/// while; what that brings is up to its owner.
/// </summary>
public sealed class FeverModeInfo(FeverModeSettings settings)
{
    public ActionsContainer OnProgressUpdated { get; } = new();

    public ActionsContainer OnReadyToActivate { get; } = new();

    public ActionsContainer OnActivated { get; } = new();

    public ActionsContainer OnFinished { get; } = new();

    /// <summary>Raised when the last fever mode that the player could have has ended.</summary>
    public ActionsContainer OnActivationCountEmptied { get; } = new();

    /// <summary>The timer that runs while the fever lasts.</summary>
    public TimerBase? ActivationTimer { get; private set; }

    public bool IsActive => ActivationTimer is not null;

    /// <summary>The bar of the fever is full, and the player can begin it.</summary>
    public bool AllowActivation { get; private set; }

    public int ActivationCountLeft { get; private set; }

    public bool CanActivate => ActivationCountLeft > 0;

    public float RelativeValue => CurrentValue / settings.MaxValue;

    public float CurrentValue
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, settings.MaxValue);
            var wasReady = AllowActivation;
            AllowActivation = value >= settings.MaxValue;
            if (AllowActivation && !wasReady)
            {
                settings.ReadyActivateImpact.Impact();
                OnReadyToActivate.Invoke();
                if (settings.IsAutoActive) Activate();
            }
            OnProgressUpdated.Invoke();
        }
    }

    private bool CanUpdate => !IsActive && CanActivate && (settings.CanDecreaseOnMax || !AllowActivation);

    public void Initialize() => Initialize(settings.InitializeActivationCount);

    /// <param name="activationCount">How often the player can have the fever, whatever the settings and the save say.</param>
    public void Initialize(int activationCount)
    {
        ActivationCountLeft = activationCount;
        CurrentValue = 0;
    }

    public void Update(float deltaTime) => AddValue(-settings.ValueDecreasePerSecond * deltaTime);

    public void AddValue(float value)
    {
        if (CanUpdate) CurrentValue += value;
    }

    public void AddDefaultValue() => AddValue(settings.DefaultAddValue);

    public void Clear() => AddValue(-CurrentValue);

    /// <summary>Begins the fever that the player's actions have filled. The calling code has checked that it is full.</summary>
    public void Activate()
    {
        AllowActivation = false;
        settings.ActivateImpact.Impact();
        settings.TrySaveActivationCount(--ActivationCountLeft);
        ActivationTimer = settings.DurationUpdateType == TimeUpdateType.Unscaled
            ? new UnscaledTimer(settings.FeverDuration)
            : new Services.Timer(settings.FeverDuration);
        ActivationTimer.OnComplete += Finish;
        ActivationTimer.Start();
        OnActivated.Invoke();
    }

    /// <summary>Ends the fever before its time.</summary>
    public void Disable()
    {
        ActivationTimer?.Clear();
        ActivationTimer = null;
    }

    private void Finish()
    {
        ActivationTimer = null;
        CurrentValue = 0;
        settings.FinishImpact.Impact();
        OnFinished.Invoke();
        if (!CanActivate) OnActivationCountEmptied.Invoke();
    }
}
