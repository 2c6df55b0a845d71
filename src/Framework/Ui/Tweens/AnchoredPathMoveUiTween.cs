using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// Leads an animated object along the points of a path: each stretch takes the same share of the time. When the object is
/// hidden, it goes back.
/// </summary>
[Authored]
public sealed class AnchoredPathMoveUiTweenSettings : UiTweenSettings
{
    /// <summary>The object that turns to where a path leads; left out, the one that moves along the path.</summary>
    public Transform? RotationTarget { get; set; }

    /// <summary>The points of the path along which an animation moves its object, at least two.</summary>
    public Vector3[] Path { get; set; } = [];

    /// <summary>The object turns towards the direction of travel.</summary>
    public bool IsRotation { get; set; }

    /// <summary>The axis that the object turns about on its path.</summary>
    public VectorAxis RotationAxis { get; set; } = VectorAxis.All;

    /// <summary>
    /// How quickly a moving object turns to where it goes: the share of the missing angle that it makes up for in a second.
    /// </summary>
    public float RotationLerp { get; set; }

    /// <summary>Whether the points of an animated object's path are places of the world rather than of the canvas.</summary>
    public bool IsWorldTransform { get; set; }

    public override UiAnimationTweenBase TweenImplementation() => new AnchoredPathMoveUiAnimationTween(this);
}

public sealed class AnchoredPathMoveUiAnimationTween(AnchoredPathMoveUiTweenSettings settings) : UiAnimationTweenBase(settings)
{
    public AnchoredPathMoveUiTweenSettings MoveUiSettings => settings;

    private bool IsBound => settings.Path.Length >= 2 && (settings.IsWorldTransform || Target?.Rectangle is not null);

    private Transform Rotated => settings.RotationTarget ?? Target!.Transform;

    public override Tween? Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        if (!IsBound) return null;
        float start = 0, end = settings.Path.Length - 1;
        if (targetValueType != AnimationTargetValueType.Target) (start, end) = (end, start);
        return Prepare(Tween.To(() => start, Follow, end, settings.GetDuration(targetValueType)), targetValueType, callback);
    }

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType)
    {
        if (!IsBound) return;
        var stretch = targetValueType == AnimationTargetValueType.Start ? 0 : settings.Path.Length - 2;
        Place(settings.Path[targetValueType == AnimationTargetValueType.Start ? 0 : ^1]);
        if (settings.IsRotation) Rotated.LocalRotation = LookAlong(stretch);
    }

    /// <summary>
    /// Moves the object to a place of the path: the whole part counts points, the rest is the share of the way to the next.
    /// </summary>
    private void Follow(float place)
    {
        // The easing of a movement may take the object past the ends of its path.
        var stretch = Math.Clamp((int)place, 0, settings.Path.Length - 2);
        Place(Vector3.Lerp(settings.Path[stretch], settings.Path[stretch + 1], Math.Clamp(place - stretch, 0, 1)));
        if (!settings.IsRotation) return;
        var turn = settings.RotationLerp * (settings.IsUnscaled ? Clock.UnscaledDelta : Clock.Delta);
        Rotated.LocalRotation = Quaternion.Slerp(Rotated.LocalRotation, LookAlong(stretch), Math.Clamp(turn, 0, 1));
    }

    private void Place(Vector3 position)
    {
        if (settings.IsWorldTransform) Target!.Transform.Position = position;
        else Target!.Rectangle!.AnchoredPosition = new Vector2(position.X, position.Y);
    }

    private Quaternion LookAlong(int stretch)
    {
        var way = settings.Path[stretch + 1] - settings.Path[stretch];
        var angles = Rotated.LocalAngles;
        return Angles.ToRotation(settings.RotationAxis switch
        {
            VectorAxis.X => angles with { X = AngleOf(way.Y, way.Z) },
            VectorAxis.Y => angles with { Y = AngleOf(way.Y, way.X) },
            VectorAxis.Z => angles with { Z = AngleOf(way.X, way.Y) },
            _ => VectorUtills.CorrectAxis(LookInSpace(way), settings.RotationAxis, angles),
        });
    }

    private static Vector3 LookInSpace(Vector3 way) =>
        new(-AngleOf(new Vector2(way.X, way.Z).Length(), way.Y), AngleOf(way.Z, way.X), 0);

    private static float AngleOf(float x, float y) => MathF.Atan2(y, x) * 180 / MathF.PI;
}
