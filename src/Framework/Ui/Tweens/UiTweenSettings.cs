using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>The end that an interface animation leads to.</summary>
public enum AnimationTargetValueType
{
    None = 0,

    /// <summary>Towards the end values, as when something is shown.</summary>
    Target = 1,

    /// <summary>Back to the start values, as when it is hidden.</summary>
    Start = 2,
}

/// <summary>
/// How one property of one object moves between a start and an end value, in both directions. Owners may rewrite the values
/// before a play; what they write stays.
/// </summary>
[Authored]
public abstract class UiTweenSettings
{
    /// <summary>Seconds that showing takes.</summary>
    public float Duration { get; set; }

    /// <summary>Seconds before the animation begins to show something.</summary>
    public float Delay { get; set; }

    /// <summary>
    /// How showing speeds up and slows down. Custom follows the curve; with Unset, this property is left alone.
    /// </summary>
    public Ease Ease { get; set; } = Ease.Custom;

    /// <summary>For showing: the share of the way by the share of the time.</summary>
    public Curve Curve { get; set; } = new();

    /// <summary>Seconds that hiding takes; below 0 as many as showing.</summary>
    public float HideDuration { get; set; } = -1;

    /// <summary>Seconds before the animation begins to hide something; below 0, as many as before it begins to show.</summary>
    public float HideDelay { get; set; } = -1;

    /// <summary>How the movement speeds up and slows down when it hides something, as Ease says for showing.</summary>
    public Ease HideEase { get; set; } = Ease.Custom;

    /// <summary>The curve of the movement when it hides something, as Curve is for showing.</summary>
    public Curve HideCurve { get; set; } = new();

    /// <summary>
    /// Whether the animation starts together with the one before it in the list, or after it, or outside their order.
    /// </summary>
    public TweenSequenceType SequenceType { get; set; } = TweenSequenceType.Parallel;

    /// <summary>Whether the animation runs on real time, also while the game stands still.</summary>
    public bool IsUnscaled { get; set; } = true;

    /// <summary>
    /// Whether the animation jumps to its first value before each play; if not, it goes on from wherever the object is.
    /// </summary>
    public bool IsResetOnStart { get; set; } = true;

    /// <summary>What moves; left out, the object that the whole animation is for.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>Makes the animation.</summary>
    public abstract UiAnimationTweenBase TweenImplementation();

    public bool CanPlay(AnimationTargetValueType direction) => direction switch
    {
        AnimationTargetValueType.Target => Ease != Ease.Unset,
        AnimationTargetValueType.Start => HideEase != Ease.Unset,
        _ => false,
    };

    public float GetDuration(AnimationTargetValueType direction) =>
        direction == AnimationTargetValueType.Target || HideDuration < 0 ? Duration : HideDuration;

    public float GetDelay(AnimationTargetValueType direction) =>
        direction == AnimationTargetValueType.Target || HideDelay < 0 ? Delay : HideDelay;

    /// <summary>Gives the tween the delay, the clock and the ease for a show or a hide.</summary>
    public virtual void SetTweenParams(Tween tween, AnimationTargetValueType direction)
    {
        tween.WithDelay(GetDelay(direction)).InRealTime(IsUnscaled);
        if (direction == AnimationTargetValueType.Target) tween.WithEase(Ease, Curve);
        else if (direction == AnimationTargetValueType.Start) tween.WithEase(HideEase, HideCurve);
    }

    public UiTweenSettings DeepCopy() => SystemUtils.MakeDeepCopy(this);
}

/// <summary>Settings of an animation that changes a plain number, such as an opacity.</summary>
[Authored]
public abstract class FloatUiTweenSettings : UiTweenSettings
{
    [Authored(Signed = true)] public float StartValue { get; set; }

    [Authored(Signed = true)] public float EndValue { get; set; } = 1;

    public float GetTargetValueByType(AnimationTargetValueType direction) =>
        direction == AnimationTargetValueType.Target ? EndValue : StartValue;
}
