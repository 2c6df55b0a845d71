namespace Farmstead.Core;

/// <summary>Tells all who subscribed to a named event when the button beside this component is clicked.</summary>
public sealed class ButtonClickListener : Component, IFollower
{
    [Authored] private string _key = "";
    [Authored(Own = true)] private Button _button = null!;

    protected override void OnEnabled() => this.Hear(_button, Send);

    protected override void OnDisabled() => this.StopFollowing();

    private void Send() => EventsManager.Instance.Send(_key);
}

/// <summary>
/// Tells all who subscribed to a named event when an animator leaves the state to which this listener belongs.
/// </summary>
public sealed class StateAnimatorListener : AnimatorStateBehaviour
{
    [Authored] private string _exitKey = "";

    public override void OnStateExit(Animator animator, AnimatorStateInfo state) => EventsManager.Instance.Send(_exitKey);
}
