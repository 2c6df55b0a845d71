namespace Farmstead.Levels;

/// <summary>A component that tells once when its object is switched off or goes.</summary>
public sealed class NotifyMeWhenDisabledScript : Component
{
    public event Action<NotifyMeWhenDisabledScript>? OnDisableEvent;

    protected override void OnDisabled()
    {
        var listeners = OnDisableEvent;
        OnDisableEvent = null;
        listeners?.Invoke(this);
    }
}
