namespace Farmstead.Engine;

/// <summary>
/// The animated changes that everybody needs, such as moves and fades. Each bears the thing that it changes as its tag.
/// </summary>
public static class TweenTargets
{
    public static Tween MoveTo(this Transform moved, Vector3 position, float duration, VectorAxis axes = VectorAxis.All) =>
        Tween.To(() => moved.Position, value => moved.Position = value, position, duration, axes).WithTag(moved);

    public static Tween ScaleTo(this Transform moved, Vector3 scale, float duration, VectorAxis axes = VectorAxis.All) =>
        Tween.To(() => moved.LocalScale, value => moved.LocalScale = value, scale, duration, axes).WithTag(moved);

    public static Tween ScaleTo(this Transform moved, float scale, float duration) => moved.ScaleTo(new Vector3(scale), duration);

    /// <summary>
    /// Makes a tween that turns the local rotation of an object to degrees about x, y and z, or (relative) by them.
    /// </summary>
    public static Tween TurnTo(
        this Transform moved, Vector3 degrees, float duration, RotateMode mode = RotateMode.Fast, bool relative = false) =>
        Tween.Turn(() => moved.LocalRotation, value => moved.LocalRotation = value, degrees, duration, mode, relative)
            .WithTag(moved);

    /// <summary>Pushes an object and lets it spring back. See <see cref="Tween.Punch"/>.</summary>
    public static Tween Punch(this Transform moved, Vector3 push, float duration, int vibrato = 10, float elasticity = 1) =>
        Tween.Punch(() => moved.LocalPosition, value => moved.LocalPosition = value, push, duration, vibrato, elasticity)
            .WithTag(moved);

    /// <summary>Shakes an object's local rotation by degrees. See <see cref="Tween.Shake"/>.</summary>
    public static Tween ShakeRotation(
        this Transform moved, Vector3 degrees, float duration, int vibrato = 10, float randomness = 90) =>
        Tween.Shake(() => moved.LocalAngles, value => moved.LocalAngles = value, degrees, duration, vibrato, randomness)
            .WithTag(moved);

    public static Tween MoveAnchoredTo(
        this Rectangle moved, Vector2 position, float duration, VectorAxis axes = VectorAxis.All) =>
        Tween.To(() => moved.AnchoredPosition, value => moved.AnchoredPosition = value, position, duration, axes).WithTag(moved);

    public static Tween ColorTo(this Drawable painted, Color color, float duration) =>
        Tween.To(() => painted.Color, value => painted.Color = value, color, duration).WithTag(painted);

    public static Tween FadeTo(this CanvasGroup group, float opacity, float duration) =>
        Tween.To(() => group.Alpha, value => group.Alpha = value, opacity, duration).WithTag(group);

    /// <summary>Makes a tween that shows more or less of an image that fills.</summary>
    public static Tween FillTo(this Image image, float amount, float duration) =>
        Tween.To(() => image.Amount, value => image.Amount = value, amount, duration).WithTag(image);
}
