using Farmstead.Core;
using Farmstead.Effects;

namespace Farmstead.Levels;

// Each of the classes below does something when an animation reaches a moment that has a name.

/// <summary>Is told when an animation of its object reaches a moment that has a name.</summary>
public abstract class AnimationEventHandler : Component, IAnimationEvents, ISelfChecking
{
    /// <summary>Whether the named moments of an animation have no effect for now.</summary>
    public bool IsLocked { get; set; }

    /// <summary>The names of the moments that it waits for.</summary>
    protected virtual IEnumerable<string> Moments => [];

    public void OnEvent(string eventKey)
    {
        if (!IsLocked) EventHandled(eventKey);
    }

    public IEnumerable<string> FindMistakes()
    {
        // What a figure's animations tell depends on its rig, and one handler serves several.
        if (Object.Get<Skeleton>() is not null || Object.Get<Animator>()?.Controller is not { } controller) yield break;
        foreach (var moment in Moments.Except(controller.Clips.SelectMany(static clip => clip.Events).Select(static word => word.Text)))
            yield return $"No animation of {controller.AssetPath} tells \"{moment}\".";
    }

    protected abstract void EventHandled(string eventKey);
}

/// <summary>Tells several other objects of an animation's moment.</summary>
public sealed class AnimationGroupEventHandler : AnimationEventHandler
{
    [Authored] private List<AnimationEventHandler> _handlers = [];

    protected override void EventHandled(string eventKey)
    {
        foreach (var handler in _handlers) handler.OnEvent(eventKey);
    }
}

/// <summary>Lets an effect appear when the animation asks for it.</summary>
public sealed class AnimationEffectEventHandler : AnimationEventHandler
{
    /// <summary>The effects that appear during an animation, by the names of the moments at which they do.</summary>
    [Authored] private Dictionary<string, EffectSpawner> _effects = [];

    protected override IEnumerable<string> Moments => _effects.Keys;

    protected override void EventHandled(string eventKey) => _effects.GetValueOrDefault(eventKey)?.Spawn();
}

/// <summary>Lets things be heard and felt at a moment of the animation.</summary>
public sealed class AnimationImpactsEventHandler : AnimationEventHandler
{
    /// <summary>The sounds and shakes for the player, by the names of the moments of an animation.</summary>
    [Authored] private Dictionary<string, GameImpactInfo> _impacts = [];

    protected override IEnumerable<string> Moments => _impacts.Keys;

    protected override void EventHandled(string eventKey) => _impacts.GetValueOrDefault(eventKey)?.Impact();
}

/// <summary>Sends a message through the game.</summary>
public sealed class AnimationKeysEventHandler : AnimationEventHandler
{
    /// <summary>The messages, by the names of the moments.</summary>
    [Authored] private Dictionary<string, string> _messages = [];

    protected override IEnumerable<string> Moments => _messages.Keys;

    internal IEnumerable<string> Messages => _messages.Values;

    protected override void EventHandled(string eventKey)
    {
        if (_messages.TryGetValue(eventKey, out var message)) EventsManager.Instance.Send(message);
    }
}
