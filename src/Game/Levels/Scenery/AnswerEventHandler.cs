using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Sets an animator's trigger when it hears a message, as an animal answers a bell.</summary>
public sealed class AnswerEventHandler : EventHandlerBase
{
    [Authored] private string _message = "";
    [Authored] private string _trigger = "";
    [Authored(Own = true)] private Animator _animator = null!;

    internal string Message => _message;

    public override void OnEvent(string key, object[] parameters) => _animator.SetTrigger(Animator.IdOf(_trigger));

    protected override void OnEnabled() => EventsManager.Instance.Subscribe(_message, this);

    protected override void OnDisabled() => EventsManager.Instance.Unsubscribe(_message, this);
}
