namespace Farmstead.Engine;

/// <summary>The size that an object wants along one axis; -1 is no opinion.</summary>
public readonly record struct LayoutSize(float Min, float Preferred, float Flexible)
{
    public static readonly LayoutSize None = new(-1, -1, -1);

    public bool HasOpinion => Min >= 0 || Preferred >= 0 || Flexible >= 0;

    /// <summary>
    /// The size that the components of an object want together, as of the last layout. Each value comes from the highest
    /// priority that has an opinion on it, the larger one of equals; the preferred size is at least the minimum, and nothing is
    /// below 0.
    /// </summary>
    public static LayoutSize Of(Rectangle rectangle, int axis)
    {
        var (min, preferred, flexible) = Ask(rectangle.Object, axis);
        min = Math.Max(min, 0);
        return new LayoutSize(min, Math.Max(preferred, min), Math.Max(flexible, 0));
    }

    /// <summary>
    /// The size that an object wants in a layout, as in <see cref="Of"/>, but with -1 where no component asks for one, and
    /// without the components below a priority.
    /// </summary>
    internal static LayoutSize Ask(SceneObject asked, int axis, int leastPriority = int.MinValue)
    {
        Opinion min = new(), preferred = new(), flexible = new();
        for (var i = 0; i < asked.Components.Count; i++)
        {
            if (asked.Components[i] is not ILayoutElement element || !asked.Components[i].IsRunning) continue;
            if (element.LayoutPriority < leastPriority) continue;
            var size = element.GetLayoutSize(axis);
            min.Hear(size.Min, element.LayoutPriority);
            preferred.Hear(size.Preferred, element.LayoutPriority);
            flexible.Hear(size.Flexible, element.LayoutPriority);
        }
        return new LayoutSize(min.Value, preferred.Value, flexible.Value);
    }

    private struct Opinion()
    {
        private int _priority = int.MinValue;

        public float Value { get; private set; } = -1;

        public void Hear(float value, int priority)
        {
            if (value < 0 || priority < _priority) return;
            Value = priority > _priority ? value : Math.Max(Value, value);
            _priority = priority;
        }
    }
}
