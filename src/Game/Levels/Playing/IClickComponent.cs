namespace Farmstead.Levels;

/// <summary>A thing in the level that answers a tap.</summary>
public interface IClickComponent
{
    /// <summary>A running game waits for the tap: whoever passes before the thing does not take it.</summary>
    bool IsUrgent => false;

    /// <summary>What grows under the resting mouse, to show that a tap is answered; none while it is not.</summary>
    Transform? Answering => (this as Component)?.Transform;

    void ProcessInputClick();
}
