namespace Farmstead.Levels;

/// <summary>A thing in the level that answers a tap.</summary>
public interface IClickComponent
{
    /// <summary>A running game waits for the tap: whoever passes before the thing does not take it.</summary>
    bool IsUrgent => false;

    /// <summary>Whether a tap is answered now.</summary>
    bool TakesTaps => true;

    /// <summary>What grows under the resting mouse, to show that a tap is answered; nothing of the ground does.</summary>
    Transform? Answering => Transform;

    Transform Transform { get; }

    void ProcessInputClick();
}
