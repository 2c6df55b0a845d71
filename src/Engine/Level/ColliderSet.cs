namespace Farmstead.Engine;

/// <summary>Every collider of the level that is switched on.</summary>
public sealed class ColliderSet
{
    private readonly List<BoxCollider> _colliders = [];
    private readonly List<BoxCollider> _triggers = [];
    private readonly List<BoxCollider> _under = [];

    /// <summary>All colliders of the layers that lie under a point of the level.</summary>
    public void FindAt(Vector2 worldPoint, int layerMask, List<BoxCollider> found)
    {
        foreach (var collider in _colliders)
            if ((layerMask & 1 << collider.Object.Layer) != 0 && collider.Contains(worldPoint)) found.Add(collider);
    }

    /// <summary>
    /// Of the colliders at a point, the one that is drawn before the others: what a player who taps there means.
    /// </summary>
    public BoxCollider? FindTopmost(Vector2 worldPoint, int layerMask)
    {
        _under.Clear();
        FindAt(worldPoint, layerMask, _under);
        if (_under.Count < 2) return _under.FirstOrDefault();
        var (topmost, highest) = (_under[^1], -1);
        foreach (var collider in _under)
            if (FindPlace(collider, worldPoint) is var place && place > highest) (topmost, highest) = (collider, place);
        return topmost;
    }

    /// <summary>
    /// The height of the first collider of the layers that something meets which falls from a point; none when it meets none.
    /// </summary>
    public float? FindGround(Vector2 from, float depth, int layerMask)
    {
        float? highest = null;
        foreach (var collider in _colliders)
        {
            var bounds = collider.WorldBounds;
            if ((layerMask & 1 << collider.Object.Layer) == 0 || from.X < bounds.Min.X || from.X > bounds.Max.X) continue;
            if (bounds.Max.Y <= from.Y && bounds.Max.Y >= from.Y - depth && !(highest > bounds.Max.Y)) highest = bounds.Max.Y;
        }
        return highest;
    }

    internal void Add(BoxCollider collider)
    {
        _colliders.Add(collider);
        if (collider.IsTrigger) _triggers.Add(collider);
    }

    /// <summary>A collider that is switched off leaves the triggers that it was in at once.</summary>
    internal void Remove(BoxCollider collider)
    {
        _colliders.Remove(collider);
        foreach (var trigger in _triggers.ToArray())
            if (trigger.Inside.Remove(collider)) Tell(trigger, collider, entered: false);
        if (!_triggers.Remove(collider)) return;
        foreach (var left in collider.Inside) Tell(collider, left, entered: false);
        collider.Inside.Clear();
    }

    /// <summary>
    /// Tells triggers who has entered or left them: compares where everybody is now with who was inside before.
    /// </summary>
    internal void ReportTriggers()
    {
        for (var t = 0; t < _triggers.Count; t++)
        {
            var trigger = _triggers[t];
            var area = trigger.WorldBounds;
            for (var c = 0; c < _colliders.Count; c++)
            {
                var other = _colliders[c];
                if (other == trigger) continue;
                var isInside = area.Overlaps(other.WorldBounds);
                if (isInside == trigger.Inside.Contains(other)) continue;
                if (isInside) trigger.Inside.Add(other);
                else trigger.Inside.Remove(other);
                Tell(trigger, other, isInside);
            }
        }
    }

    /// <summary>
    /// The place in the drawing order of what a collider shows at a point; -1 for nothing. Where it shows nothing, what it shows
    /// right above or below counts, for small things may be tapped beside their pictures: the rearmost of it, since a sign that
    /// hangs before everything brings nothing else forward. But what somebody carries high overhead covers nobody, and what can
    /// itself be tapped speaks only for itself.
    /// </summary>
    private static int FindPlace(BoxCollider collider, Vector2 point)
    {
        var entries = EngineHost.Current.Drawing.Order.Entries;
        var beside = -1;
        for (var i = entries.Length - 1; i >= 0; i--)
        {
            var bounds = entries[i].Drawable.WorldBounds;
            if (point.X < bounds.Min.X || point.X > bounds.Max.X || !bounds.Overlaps(collider.WorldBounds)) continue;
            if (FindOwner(entries[i].Object) != collider.Object) continue;
            if (bounds.Contains(point)) return i;
            beside = i;
        }
        return beside;
    }

    /// <summary>The object that a tap on something drawn is meant for.</summary>
    private static SceneObject? FindOwner(SceneObject drawn)
    {
        var owner = drawn;
        while (owner is not null && owner.Get<BoxCollider>() is not { Enabled: true }) owner = owner.Parent;
        return owner;
    }

    private static void Tell(BoxCollider trigger, BoxCollider other, bool entered)
    {
        Tell(trigger.Object, other, entered);
        Tell(other.Object, trigger, entered);
    }

    private static void Tell(SceneObject listening, BoxCollider other, bool entered)
    {
        foreach (var component in listening.Components.ToArray())
        {
            if (component is not ITriggerListener || component.IsDestroyed) continue;
            if (entered) Lifecycle.Guard(component, c => ((ITriggerListener)c).OnTriggerEntered(other));
            else Lifecycle.Guard(component, c => ((ITriggerListener)c).OnTriggerLeft(other));
        }
    }
}
