namespace Farmstead.Engine;

/// <summary>The directions, width and height, in which a rectangle of the interface still has to be laid out.</summary>
[Flags]
internal enum LayoutAxes : byte
{
    None = 0,
    Width = 1,
    Height = 2,
    Both = Width | Height,
}

/// <summary>
/// Lays out one rectangle with everything below: widths are measured from the leaves up and set from the root down, then
/// heights, which may depend on them.
/// </summary>
internal static class LayoutPass
{
    public static void Run(Rectangle root)
    {
        if (!root.Object.ActiveInHierarchy || root.Object.IsDestroyed)
        {
            root.StaleAxes = LayoutAxes.None;
            return;
        }
        for (var axis = 0; axis < 2; axis++)
        {
            Measure(root.Object, axis);
            Set(root.Object, axis);
        }
    }

    private static void Measure(SceneObject measured, int axis)
    {
        for (var i = 0; i < measured.Children.Count; i++)
            if (TakesPart(measured.Children[i])) Measure(measured.Children[i], axis);
        for (var i = 0; i < measured.Components.Count; i++)
        {
            var component = measured.Components[i];
            if (component is not ILayoutElement || !component.IsRunning) continue;
            if (axis == 0) Lifecycle.Guard(component, static c => ((ILayoutElement)c).MeasureLayout(0));
            else Lifecycle.Guard(component, static c => ((ILayoutElement)c).MeasureLayout(1));
        }
    }

    private static void Set(SceneObject target, int axis)
    {
        var rectangle = target.Rectangle;
        Control(target, axis, selfSizing: true);
        // From here on, a change of this rectangle's size, or of one below it, asks for another layout pass.
        if (rectangle is not null) rectangle.StaleAxes &= axis == 0 ? ~LayoutAxes.Width : ~LayoutAxes.Height;
        Control(target, axis, selfSizing: false);
        for (var i = 0; i < target.Children.Count; i++)
            if (TakesPart(target.Children[i])) Set(target.Children[i], axis);
    }

    /// <param name="selfSizing">Calls the components that size the rectangle itself, else those that place its children.</param>
    private static void Control(SceneObject target, int axis, bool selfSizing)
    {
        for (var i = 0; i < target.Components.Count; i++)
        {
            var component = target.Components[i];
            if (component is not ILayoutController || component is ISelfSizing != selfSizing || !component.IsRunning) continue;
            if (axis == 0) Lifecycle.Guard(component, static c => ((ILayoutController)c).SetLayoutHorizontal());
            else Lifecycle.Guard(component, static c => ((ILayoutController)c).SetLayoutVertical());
        }
    }

    private static bool TakesPart(SceneObject child) => child.Active && !child.IsDestroyed;
}
