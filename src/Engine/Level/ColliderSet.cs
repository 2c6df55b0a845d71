namespace Farmstead.Engine;

/// <summary>Every collider that is switched on.</summary>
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
    /// Of these colliders, the one whose object is drawn last: what a player who taps there means. Only what is drawn right above
    /// or below the point counts: a sign at the other end of a stall takes no tap from whoever walks before this one. What somebody
    /// carries high overhead does not count either, for it covers nobody. And what can itself be tapped speaks only for itself: the
    /// sign above a stall does not bring the stall before a thing that lies at its foot.
    /// </summary>
    public BoxCollider? FindTopmost(Vector2 worldPoint, int layerMask)
    {
        _under.Clear();
        FindAt(worldPoint, layerMask, _under);
        var entries = EngineHost.Current.Drawing.Order.Entries;
        for (var i = entries.Length - 1; i >= 0 && _under.Count > 1; i--)
        {
            var bounds = entries[i].Drawable.WorldBounds;
            if (worldPoint.X < bounds.Min.X || worldPoint.X > bounds.Max.X) continue;
            var drawn = entries[i].Object;
            while (drawn is not null && drawn.Get<BoxCollider>() is not { Enabled: true }) drawn = drawn.Parent;
            if (_under.Find(c => c.Object == drawn) is { } found && bounds.Overlaps(found.WorldBounds)) return found;
        }
        return _under.Count > 0 ? _under[^1] : null;
    }

    internal void Add(BoxCollider collider)
    {
        _colliders.Add(collider);
        if (collider.IsTrigger) _triggers.Add(collider);
    }

    /// <summary>A collider that is switched off leaves its triggers at once.</summary>
    internal void Remove(BoxCollider collider)
    {
        _colliders.Remove(collider);
        foreach (var trigger in _triggers.ToArray())
            if (trigger.Inside.Remove(collider)) Tell(trigger, collider, entered: false);
        if (!_triggers.Remove(collider)) return;
        foreach (var left in collider.Inside) Tell(collider, left, entered: false);
        collider.Inside.Clear();
    }

    /// <summary>Compares where everybody is now with who was inside before.</summary>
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
