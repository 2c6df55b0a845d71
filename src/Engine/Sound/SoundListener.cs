namespace Farmstead.Engine;

/// <summary>
/// The level's ear; one is on at a time. Its place does not matter: what is near the middle of the view is loud.
/// </summary>
public sealed class SoundListener : Component;
