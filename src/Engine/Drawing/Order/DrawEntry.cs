namespace Farmstead.Engine;

/// <summary>A drawable in the drawing order, with all that its place in the hierarchy gives it.</summary>
/// <param name="Drawable">What is drawn.</param>
/// <param name="Canvas">The nearest canvas around it; none for things that stand in the level themselves.</param>
/// <param name="Group">The nearest group that fades it.</param>
/// <param name="Clip">The nearest rectangle that cuts it off.</param>
/// <param name="InLevel">Seen through the level's camera, else through that of the interface.</param>
public readonly record struct DrawEntry(Drawable Drawable, Canvas? Canvas, CanvasGroup? Group, Clip? Clip, bool InLevel)
{
    public SceneObject Object => Drawable.Object;

    /// <summary>The place in the drawing order by which a drawn thing is sorted.</summary>
    internal DrawPlace Place { get; init; } = null!;

    /// <summary>
    /// The point of the world that is seen at a point of the virtual screen, by the camera that shows this thing.
    /// </summary>
    public Vector2 ToWorld(Vector2 screenPoint) =>
        InLevel && Camera.Level is { } camera ? camera.ScreenToWorld(screenPoint) : screenPoint;
}
