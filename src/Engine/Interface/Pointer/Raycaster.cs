namespace Farmstead.Engine;

/// <summary>Lets the pointer find what its canvas shows. Without a raycaster the canvas is seen but not touched.</summary>
public sealed class Raycaster : Component
{
    /// <summary>The camera through which the canvas is seen; none for the interface, whose world is the screen.</summary>
    public Camera? Camera => Get<Canvas>()?.Root.InLevel == true ? Camera.Level : null;
}
