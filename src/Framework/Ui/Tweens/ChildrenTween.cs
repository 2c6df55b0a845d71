using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>An object whose animation can be played as a part of the animation of an object above it.</summary>
public interface IChildTween
{
    DynamicUiElementsSequence ChildTweenDynamic { get; }
}

/// <summary>Lends the animation of its own object to an object above, which plays it together with its own.</summary>
public sealed class ChildrenTweenContainer : Component, IChildTween
{
    /// <summary>The animation that is lent to an object further up; left out, the one beside this component.</summary>
    [Authored] private DynamicUiElementsSequence? _dynamic;

    public DynamicUiElementsSequence ChildTweenDynamic => _dynamic ??= Get<DynamicUiElementsSequence>()
        ?? throw new InvalidOperationException($"{Object.Path} has no animation to lend.");
}

/// <summary>
/// Plays the animations of all active objects below the target, one after the other: the rows of a list, the buttons of a bar.
/// </summary>
[Authored]
public sealed class ChildrenTweenSettings : UiTweenSettings
{
    /// <summary>Seconds from the start of one child element's animation to the start of the next one's.</summary>
    public float ChildrenDelayBetween { get; set; }

    /// <summary>When the animation of each child object starts, as seen from that of the child before.</summary>
    public TweenSequenceType ChildrenSequenceType { get; set; } = TweenSequenceType.Parallel;

    public override UiAnimationTweenBase TweenImplementation() => new ChildrenTween(this);
}

public sealed class ChildrenTween(ChildrenTweenSettings settings) : UiAnimationTweenBase(settings)
{
    public override Tween Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        var sequence = Tween.Sequence();
        var delay = 0f;
        foreach (var child in Target!.GetBelow<IChildTween>())
        {
            sequence.AddTween(child.ChildTweenDynamic.Animate(targetValueType).WithDelay(delay), settings.ChildrenSequenceType);
            delay += settings.ChildrenDelayBetween;
        }
        return Prepare(sequence, targetValueType, callback);
    }

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType)
    {
        foreach (var child in Target!.GetBelow<IChildTween>()) child.ChildTweenDynamic.ForceSetTargetValue(targetValueType);
    }
}
