using Farmstead.Core;
using Farmstead.Effects;

namespace Farmstead.Levels;

// Reactions to the moments that an animation names.

/// <summary>Hears the moments that the animations of its object name.</summary>
public abstract class AnimationEventHandler : Component, IAnimationEvents
{
    /// <summary>Whether the handler of the animation's moments hears nothing for now.</summary>
    public bool IsLocked { get; set; }

    public void OnEvent(string eventKey)
    {
        if (!IsLocked) EventHandled(eventKey);
    }

    protected abstract void EventHandled(string eventKey);
}

/// <summary>Lets other listeners hear the animation's moments as well, which may lie on other objects.</summary>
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
    /// <summary>The effects to show, by the names of the moments of an animation.</summary>
    [Authored] private Dictionary<string, EffectSpawner> _effects = [];

    protected override void EventHandled(string eventKey) => _effects.GetValueOrDefault(eventKey)?.Spawn();
}

/// <summary>Lets things be heard and felt at a moment of the animation.</summary>
public sealed class AnimationImpactsEventHandler : AnimationEventHandler
{
    /// <summary>The sounds and shocks, by the names of the moments of an animation.</summary>
    [Authored] private Dictionary<string, GameImpactInfo> _impacts = [];

    protected override void EventHandled(string eventKey) => _impacts.GetValueOrDefault(eventKey)?.Impact();
}

/// <summary>Tells the listeners of the game's messages about a moment of the animation.</summary>
public sealed class AnimationKeysEventHandler : AnimationEventHandler
{
    /// <summary>The messages to send, by the names of the moments of an animation.</summary>
    [Authored] private Dictionary<string, string> _messages = [];

    protected override void EventHandled(string eventKey)
    {
        if (_messages.TryGetValue(eventKey, out var message)) EventsManager.Instance.Send(message);
    }
}
