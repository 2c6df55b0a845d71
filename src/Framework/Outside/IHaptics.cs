namespace Farmstead.Outside;

/// <summary>The impact that the player should feel in the hand.</summary>
public enum ImpactFeedback
{
    Light = 0,
    Medium = 1,
    Heavy = 2,
    Selection = 3,
    Success = 4,
    Warning = 5,
    Failure = 6,
    None = 7,
}

/// <summary>A device that can vibrate.</summary>
public interface IHaptics
{
    /// <summary>Whether the machine can vibrate; otherwise the player has nothing to switch.</summary>
    bool IsPresent { get; }

    /// <param name="strength">1 for the whole impact, less for a weaker one.</param>
    void Play(ImpactFeedback impact, float strength);
}

/// <summary>Stands for a machine that cannot vibrate, as most on a desk.</summary>
public sealed class NoHaptics : IHaptics
{
    public bool IsPresent => false;

    public void Play(ImpactFeedback impact, float strength) { }
}
