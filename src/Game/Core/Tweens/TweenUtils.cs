namespace Farmstead.Core;

/// <summary>Where a tween stands among others.</summary>
public enum TweenSequenceType
{
    /// <summary>Outside: nobody waits for it.</summary>
    None = 0,

    /// <summary>Starts together with the one before it.</summary>
    Parallel = 1,

    /// <summary>Starts when everything before it has ended.</summary>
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
}
