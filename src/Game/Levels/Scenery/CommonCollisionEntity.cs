namespace Farmstead.Levels;

/// <summary>Tells the owner of a collider what enters it, and how hard it strikes.</summary>
public sealed class CommonCollisionEntity : Component, ITriggerListener
{
    private readonly List<(BoxCollider Other, Vector3 Place)> _touching = [];

    /// <summary>Whether its owner is told what enters.</summary>
    [Authored] private bool _shouldTrackTrigger = true;

    /// <summary>Whether its owner is told how hard things strike.</summary>
    [Authored] private bool _shouldTrackCollision = true;

    [Authored(Own = true)] public BoxCollider Collider { get; private set; } = null!;

    public event Action<BoxCollider>? OnTriggerEnter;

    /// <summary>
    /// Tells in each frame how fast something moves that touches the collider, in units of the level in a second.
    /// </summary>
    public event Action<BoxCollider, float>? OnCollision;

    public void SwitchActivity(bool isActive) => Collider.Enabled = isActive;

    public void OnTriggerEntered(BoxCollider other)
    {
        if (_shouldTrackCollision) _touching.Add((other, PlaceOf(other)));
        if (_shouldTrackTrigger) OnTriggerEnter?.Invoke(other);
    }

    public void OnTriggerLeft(BoxCollider other) => _touching.RemoveAll(touch => touch.Other == other);

    protected override void OnUpdate()
    {
        // The list of touching things can get shorter on the way: what breaks at a blow touches nothing any more.
        for (var i = _touching.Count - 1; i >= 0 && i < _touching.Count; i--)
        {
            var (other, before) = _touching[i];
            var now = PlaceOf(other);
            _touching[i] = (other, now);
            if (Clock.Delta > 0) OnCollision?.Invoke(other, Vector3.Distance(before, now) / Clock.Delta);
        }
    }

    /// <summary>
    /// Where another collider is as seen from this one: two that move along together do not strike each other.
    /// </summary>
    private Vector3 PlaceOf(BoxCollider other) => other.Transform.Position - Transform.Position;
}
