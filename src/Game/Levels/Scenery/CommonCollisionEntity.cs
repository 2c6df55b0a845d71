namespace Farmstead.Levels;

/// <summary>Passes on to its owner what enters its collider.</summary>
public sealed class CommonCollisionEntity : Component, ITriggerListener
{
    [Authored] private bool _shouldTrackTrigger = true;
    [Authored(Own = true)] private BoxCollider _collider = null!;

    public event Action<BoxCollider>? OnTriggerEnter;

    public BoxCollider Collider => _collider;

    public void SwitchActivity(bool isActive) => _collider.Enabled = isActive;

    public void OnTriggerEntered(BoxCollider other)
    {
        if (_shouldTrackTrigger) OnTriggerEnter?.Invoke(other);
    }

    public void OnTriggerLeft(BoxCollider other) { }
}
