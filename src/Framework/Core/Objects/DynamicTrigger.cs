namespace Farmstead.Core;

/// <summary>A component that hears when its object has come into a <see cref="DynamicTrigger"/> and has left it.</summary>
public interface IDynamicTriggerListener
{
    void OnDynamicTriggerEnter(BoxCollider other);

    void OnDynamicTriggerExit(BoxCollider other);
}

/// <summary>
/// An area that tells whoever is in it. Switched off, it counts as left, and as entered again once it is back: each listener
/// hears of as many comings as goings.
/// </summary>
public sealed class DynamicTrigger : Component, ITriggerListener
{
    [Authored(Own = true)] private BoxCollider _collider = null!;

    private readonly List<IDynamicTriggerListener> _intersectingListeners = [];
    private bool _isTracking;

    public void OnTriggerEntered(BoxCollider other)
    {
        if (other.Get<IDynamicTriggerListener>() is not { } listener) return;
        _intersectingListeners.Add(listener);
        if (_isTracking) listener.OnDynamicTriggerEnter(_collider);
    }

    public void OnTriggerLeft(BoxCollider other)
    {
        if (other.Get<IDynamicTriggerListener>() is { } listener && _intersectingListeners.Remove(listener) && _isTracking)
            listener.OnDynamicTriggerExit(_collider);
    }

    public void SetActivity(bool isActive) => _collider.Enabled = Enabled = isActive;

    public void DestroySelfAndCollider()
    {
        _collider.Destroy();
        Destroy();
    }

    protected override void OnEnabled() => SwitchTracking(true);

    protected override void OnDisabled() => SwitchTracking(false);

    private void SwitchTracking(bool isTracking)
    {
        if (_isTracking == isTracking) return;
        _isTracking = isTracking;
        _intersectingListeners.RemoveAll(static listener => !listener.Exists());
        foreach (var listener in _intersectingListeners.ToArray())
        {
            if (isTracking) listener.OnDynamicTriggerEnter(_collider);
            else listener.OnDynamicTriggerExit(_collider);
        }
    }
}
