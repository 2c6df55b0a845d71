namespace Farmstead.Engine;

/// <summary>
/// Marks the place from which the level is heard. Exactly one is on at a time; game code computes volumes by it.
/// </summary>
public sealed class SoundListener : Component
{
    /// <summary>The one that was switched on last.</summary>
    public static SoundListener? Current { get; private set; }

    protected internal override void OnEnabled() => Current = this;

    protected internal override void OnDisabled()
    {
        if (Current == this) Current = null;
    }
}
