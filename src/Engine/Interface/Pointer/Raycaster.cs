namespace Farmstead.Engine;

/// <summary>Lets the pointer find what its canvas shows. Without one the canvas is seen but not touched.</summary>
public sealed class Raycaster : Component;
