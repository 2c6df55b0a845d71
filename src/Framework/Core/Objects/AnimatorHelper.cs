namespace Farmstead.Core;

/// <summary>Clips of which one is played in place of another, so that figures do not all move alike.</summary>
[Authored]
public sealed class RandomAnimatorClipContainer
{
    /// <summary>The animator's clip in whose place one of the others is played.</summary>
    public AnimationClip? DefaultClip { get; set; }

    public List<AnimationClip> Clips { get; set; } = [];
}

public static class AnimatorHelper
{
    public static void AnimatorsSet(IReadOnlyList<Animator> animators, AnimatorParameter parameter)
    {
        foreach (var animator in animators) parameter.PushToAnimator(animator);
    }

    /// <param name="paramName">The number of the animator's parameter: see <see cref="Animator.IdOf"/>.</param>
    public static bool HasParameter(this Animator animator, int paramName) =>
        animator.Parameters.Any(parameter => parameter.Id == paramName);

    public static void SetRandomAnimation(ClipOverrides overrides, RandomAnimatorClipContainer container)
    {
        if (container.DefaultClip is { } replaced) overrides[replaced.Name] = ListUtills.GetRandomElement(container.Clips);
    }
}
