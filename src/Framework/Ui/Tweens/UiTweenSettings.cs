using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>The end that an interface animation leads to.</summary>
public enum AnimationTargetValueType
{
    None = 0,

    /// <summary>Plays an interface animation towards its end values, as when something is shown.</summary>
    Target = 1,

    /// <summary>Plays the animation back to its start values, as when an element is hidden.</summary>
    Start = 2,
}

/// <summary>
/// How one property of one object moves between a start and an end value, in both directions. Owners may rewrite the values
/// before a play; what they write stays.
/// </summary>
[Authored]
public abstract class UiTweenSettings
{
    /// <summary>How long showing the element takes, in seconds.</summary>
    public float Duration { get; set; }

    /// <summary>How long the animation waits before it shows the element, in seconds.</summary>
    public float Delay { get; set; }

    /// <summary>
    /// How an element's animation speeds up and slows down when the element is shown. Custom follows the curve; with Unset,
    /// this property is left alone.
    /// </summary>
    public Ease Ease { get; set; } = Ease.Custom;

    /// <summary>The course of an animation that shows something: the share of the way by the share of the time.</summary>
    public Curve Curve { get; set; } = new();

    /// <summary>Seconds that the animation takes to hide something; below 0 as long as to show it.</summary>
    public float HideDuration { get; set; } = -1;

    /// <summary>
    /// Seconds before an animation begins to hide something; below 0, as many as before it begins to show something.
    /// </summary>
    public float HideDelay { get; set; } = -1;

    /// <summary>
    /// How the animation speeds up and slows down while it hides something, as <see cref="Ease"/> says for showing it.
    /// </summary>
    public Ease HideEase { get; set; } = Ease.Custom;

    /// <summary>
    /// The curve of an animation that hides something: the share of the way by the share of the time, as <see cref="Curve"/> is
    /// for showing it.
    /// </summary>
    public Curve HideCurve { get; set; } = new();

    /// <summary>
    /// Whether the animation starts together with the one before it in the list, or after it, or outside their order.
    /// </summary>
    public TweenSequenceType SequenceType { get; set; } = TweenSequenceType.Parallel;

    /// <summary>Whether the tween runs on real time, also while the game stands still.</summary>
    public bool IsUnscaled { get; set; } = true;

    /// <summary>
    /// Whether the animation jumps to its first value before each play; if not, it goes on from wherever the object is.
    /// </summary>
    public bool IsResetOnStart { get; set; } = true;

    /// <summary>The object that this part of an animation moves; left out, the one that the whole animation is for.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>Makes the animation of the interface that these settings describe.</summary>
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

    /// <summary>Gives a tween the delay, the clock and the ease that the settings have for a show or a hide.</summary>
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
