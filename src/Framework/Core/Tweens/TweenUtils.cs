namespace Farmstead.Core;

/// <summary>When an animated change, a tween, starts within a sequence of several.</summary>
public enum TweenSequenceType
{
    /// <summary>The tween stands outside the sequence: nobody waits for it.</summary>
    None = 0,

    /// <summary>The animation starts together with the one before it in the sequence.</summary>
    Parallel = 1,

    /// <summary>The tween starts when everything before it has ended.</summary>
    Successively = 2,
}

public static class TweenUtils
{
    public static Sequence AddTween(this Sequence sequence, Tween tween, TweenSequenceType sequenceType) => sequenceType switch
    {
        TweenSequenceType.Successively => sequence.Append(tween),
        TweenSequenceType.Parallel => sequence.Join(tween),
        _ => sequence,
    };

    /// <summary>Moves an object to a place beside another object, which may itself move meanwhile.</summary>
    public static Tween MoveInTargetLocalSpace(
        this Transform transform, Transform target, Vector3 targetLocalEndPosition, float duration) =>
        Tween.To(
            () => transform.Position - target.Position, offset => transform.Position = target.Position + offset,
            targetLocalEndPosition, duration)
            .WithTag(transform);

    /// <summary>Moves something with a steady speed, in units a second.</summary>
    public static Tween MoveWithSpeed(this Transform transform, Vector3 target, float speed) =>
        transform.MoveTo(target, Vector3.Distance(transform.Position, target) / speed);
}
