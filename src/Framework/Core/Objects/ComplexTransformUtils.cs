/*
 * Builds tweens that read and write one keyed entry in a ComplexTransform's positions, scales or
 * rotations. The single-axis and one-number calls pass through TweenMove or TweenScale, which hand
 * the fitting list to TweenVector; paths and turns build their tweens themselves. Getter and
 * setter share one key, so a tween writes no other owner's entry. Each tween is tagged with the
 * target before it is returned.
 */
namespace Farmstead.Core;

/// <summary>
/// Tweens that change one owner's contribution to an object's place, turn or size, and leave the others alone.
/// </summary>
public static class ComplexTransformUtils
{
    public static Tween TweenPath(this ComplexTransform target, string key, MotionPath path, float duration)
    {
        var list = target.Positions;
        // The tag is the target and not the key, so tweens for different keys of one object carry
        // the same tag.
        return Tween.Along(() => list.GetValue(key), value => list.SetValue(key, value), path, duration).WithTag(target);
    }

    /// <summary>Moves an object along a path of points.</summary>
    public static Tween TweenPath(
        this ComplexTransform target, string key, IReadOnlyList<Vector3> points, float duration, bool isCurved = false,
        int resolution = 10) =>
        target.TweenPath(key, new MotionPath(points, isCurved, resolution), duration);

    /// <param name="snapping">Whether the contribution goes from one whole unit to the next.</param>
    public static Tween TweenMove(
        this ComplexTransform target, string key, Vector3 end, float duration, VectorAxis axes = VectorAxis.All,
        bool snapping = false) =>
        TweenVector(target, target.Positions, key, end, duration, axes, snapping);

    /// <summary>
    /// The number fills all three components, so 5 becomes (5, 5, 5), and VectorAxis.X picks the
    /// one that counts.
    /// </summary>
    public static Tween TweenMoveX(
        this ComplexTransform target, string key, float end, float duration, bool snapping = false) =>
        target.TweenMove(key, new Vector3(end), duration, VectorAxis.X, snapping);

    public static Tween TweenMoveY(
        this ComplexTransform target, string key, float end, float duration, bool snapping = false) =>
        target.TweenMove(key, new Vector3(end), duration, VectorAxis.Y, snapping);

    public static Tween TweenMoveZ(
        this ComplexTransform target, string key, float end, float duration, bool snapping = false) =>
        target.TweenMove(key, new Vector3(end), duration, VectorAxis.Z, snapping);

    public static Tween TweenScale(
        this ComplexTransform target, string key, Vector3 end, float duration, VectorAxis axes = VectorAxis.All) =>
        TweenVector(target, target.Scales, key, end, duration, axes);

    /// <summary>
    /// Spreads one number over the vector: 2 becomes (2, 2, 2), narrowed by the axes that are
    /// passed on.
    /// </summary>
    public static Tween TweenScale(
        this ComplexTransform target, string key, float end, float duration, VectorAxis axes = VectorAxis.All) =>
        target.TweenScale(key, new Vector3(end), duration, axes);

    public static Tween TweenScaleX(this ComplexTransform target, string key, float end, float duration) =>
        target.TweenScale(key, end, duration, VectorAxis.X);

    public static Tween TweenScaleY(this ComplexTransform target, string key, float end, float duration) =>
        target.TweenScale(key, end, duration, VectorAxis.Y);

    public static Tween TweenScaleZ(this ComplexTransform target, string key, float end, float duration) =>
        target.TweenScale(key, end, duration, VectorAxis.Z);

    /// <summary>Turns the object to degrees about x, y and z.</summary>
    public static Tween TweenRotate(
        this ComplexTransform target, string key, Vector3 endAngles, float duration, RotateMode mode = RotateMode.Fast)
    {
        var list = target.Rotations;
        // The entry is a quaternion but the end is given in angles, so Tween.Turn also needs the
        // mode.
        return Tween.Turn(() => list.GetValue(key), value => list.SetValue(key, value), endAngles, duration, mode)
            .WithTag(target);
    }

    /// <summary>
    /// Takes a ready quaternion as its end and goes through Tween.To, so it has no RotateMode,
    /// unlike TweenRotate.
    /// </summary>
    public static Tween TweenRotateQuaternion(this ComplexTransform target, string key, Quaternion end, float duration)
    {
        var list = target.Rotations;
        return Tween.To(() => list.GetValue(key), value => list.SetValue(key, value), end, duration).WithTag(target);
    }

    /// <summary>
    /// Values go to the list while the tag names the target, so callers must pass a list of that
    /// same target. Scales leave snapping false.
    /// </summary>
    private static Tween TweenVector(
        ComplexTransform target, Vector3ValuesList list, string key, Vector3 end, float duration, VectorAxis axes,
        bool snapping = false) =>
        Tween.To(() => list.GetValue(key), value => list.SetValue(key, value), end, duration, axes, snapping).WithTag(target);
}
