namespace Farmstead.Ui;

/// <summary>Settings of an animation in which something happens once, at the end of the duration.</summary>
[Authored]
public abstract class OneTimePlayUiAnimationTweenSettings : UiTweenSettings;

public abstract class OneTimePlayUiAnimationTween(OneTimePlayUiAnimationTweenSettings settings) : UiAnimationTweenBase(settings)
{
    public override Tween Animate(AnimationTargetValueType targetValueType, Action? callback = null) =>
        Prepare(Tween.Wait(Settings.GetDuration(targetValueType), FinishPlay), targetValueType, callback);

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType) { }

    /// <summary>Called at the end of an interface animation, whether that shows or hides something.</summary>
    protected abstract void FinishPlay();
}

/// <summary>An animation of nothing but time, to part what comes before from what comes after.</summary>
[Authored]
public sealed class DelayUiTweenSettings : UiTweenSettings
{
    public override UiAnimationTweenBase TweenImplementation() => new DelayUiAnimationTween(this);
}

public sealed class DelayUiAnimationTween(DelayUiTweenSettings settings) : UiAnimationTweenBase(settings)
{
    public override Tween Animate(AnimationTargetValueType targetValueType, Action? callback = null) =>
        Prepare(Tween.Wait(Settings.GetDuration(targetValueType)), targetValueType, callback);

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType) { }
}

/// <summary>Starts a state of an object's animator as part of an animation of the interface.</summary>
[Authored]
public sealed class AnimatorUiTweenSettings : OneTimePlayUiAnimationTweenSettings
{
    /// <summary>The clip that bears the name of the animator's state.</summary>
    [Authored] private AnimationClip? _clip;

    /// <summary>The share of the animation to start from; left out, the beginning.</summary>
    [Authored] public float PlayNormalizedTime { get; private set; } = float.NegativeInfinity;

    public string StateName => _clip?.Name ?? "";

    public override UiAnimationTweenBase TweenImplementation() => new AnimatorUiTween(this);
}

public sealed class AnimatorUiTween(AnimatorUiTweenSettings settings) : OneTimePlayUiAnimationTween(settings)
{
    private Animator? _animator;

    protected override void SetTargetImpl(SceneObject target) => _animator = target.Get<Animator>();

    protected override void FinishPlay() => _animator?.Play(settings.StateName, settings.PlayNormalizedTime);
}

/// <summary>
/// Switches an animated object of the interface on or off when its animation ends, whether that shows or hides the object.
/// </summary>
[Authored]
public sealed class SwitchActivityUiTweenSettings : OneTimePlayUiAnimationTweenSettings
{
    /// <summary>Whether the animated object is switched on after the animation.</summary>
    [Authored] public bool IsActive { get; private set; }

    public override UiAnimationTweenBase TweenImplementation() => new SwitchActivityUiAnimationTween(this);
}

public sealed class SwitchActivityUiAnimationTween(SwitchActivityUiTweenSettings settings) : OneTimePlayUiAnimationTween(settings)
{
    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType)
    {
        if (targetValueType == AnimationTargetValueType.None) return;
        Target!.Active = settings.IsActive == (targetValueType == AnimationTargetValueType.Target);
    }

    protected override void FinishPlay() => Target!.Active = settings.IsActive;
}
