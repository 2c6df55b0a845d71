namespace Farmstead.Engine;

/// <summary>The level's ear; one is on at a time. How loud something is depends on the middle of the view, not on its place.</summary>
public sealed class SoundListener : Component;
