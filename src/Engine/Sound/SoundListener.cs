namespace Farmstead.Engine;

/// <summary>
/// The ear that hears the level's sounds; one is on at a time. Its place does not matter: what is near the middle of the view
/// is loud.
/// </summary>
public sealed class SoundListener : Component;
