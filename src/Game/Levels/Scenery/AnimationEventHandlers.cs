using Farmstead.Core;
using Farmstead.Effects;

namespace Farmstead.Levels;

// Each of the classes below does something when an animation reaches a moment that has a name.

/// <summary>Is told when an animation of its object reaches a moment that has a name.</summary>
public abstract class AnimationEventHandler : Component, IAnimationEvents
{
    /// <summary>Whether the named moments of an animation have no effect for now.</summary>
    public bool IsLocked { get; set; }

    public void OnEvent(string eventKey)
    {
        if (!IsLocked) EventHandled(eventKey);
    }

    protected abstract void EventHandled(string eventKey);
}

/// <summary>Tells several other objects.</summary>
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

    protected override void EventHandled(string eventKey) => _effects.GetValueOrDefault(eventKey)?.Spawn();
}

/// <summary>Lets things be heard and felt at a moment of the animation.</summary>
public sealed class AnimationImpactsEventHandler : AnimationEventHandler
{
    /// <summary>The sounds and shakes for the player, by the names of the moments of an animation.</summary>
    [Authored] private Dictionary<string, GameImpactInfo> _impacts = [];

    protected override void EventHandled(string eventKey) => _impacts.GetValueOrDefault(eventKey)?.Impact();
}

/// <summary>Sends a message through the game.</summary>
public sealed class AnimationKeysEventHandler : AnimationEventHandler
{
    /// <summary>The messages, by the names of the moments.</summary>
    [Authored] private Dictionary<string, string> _messages = [];

    protected override void EventHandled(string eventKey)
    {
        if (_messages.TryGetValue(eventKey, out var message)) EventsManager.Instance.Send(message);
    }
}
