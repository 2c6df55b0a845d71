namespace Farmstead.Core;

/// <summary>The names of the triggers by which animators show and hide things.</summary>
public static class AnimatorConstants
{
    public const string ShowKey = "Show";
    public const string HideKey = "Hide";
}

/// <summary>A parameter of animators with its value, which can be given to any number of them.</summary>
[Authored]
public abstract class AnimatorParameter
{
    public string Name { get; set; } = "";

    public abstract void PushToAnimator(Animator animator);

    public sealed class Bool : AnimatorParameter
    {
        public bool Value { get; set; }

        public override void PushToAnimator(Animator animator) => animator.SetBool(Name, Value);
    }

    public sealed class Float : AnimatorParameter
    {
        public float Value { get; set; }

        public override void PushToAnimator(Animator animator) => animator.SetFloat(Name, Value);
    }

    public sealed class Int : AnimatorParameter
    {
        public int Value { get; set; }

        public override void PushToAnimator(Animator animator) => animator.SetInteger(Name, Value);
    }

    public sealed class Trigger : AnimatorParameter
    {
        public override void PushToAnimator(Animator animator) => animator.SetTrigger(Name);
    }
}
