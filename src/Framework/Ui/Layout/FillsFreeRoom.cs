namespace Farmstead.Ui;

/// <summary>Something pretty for the room that a list leaves free: it is only seen where that is enough for it.</summary>
public sealed class FillsFreeRoom : Component
{
    /// <summary>The height that must be free: with less room the thing is not seen.</summary>
    [Authored] private float _leastHeight;

    protected override void OnSizeChanged() =>
        Rectangle.LocalScale = Rectangle.Size.Y < _leastHeight ? Vector3.Zero : Vector3.One;
}
