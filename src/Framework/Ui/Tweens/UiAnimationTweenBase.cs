using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>An animated change that can be put at its start or end values without moving there.</summary>
public interface IDynamicTween
{
    void ForceSetTargetValue(AnimationTargetValueType targetValueType);
}

/// <summary>
/// An animation that plays its settings on an object, as often as wanted, and does nothing on an object that lacks what it
/// animates.
/// </summary>
public abstract class UiAnimationTweenBase(UiTweenSettings settings) : IDynamicTween
{
    /// <summary>The very settings of an interface animation as the content wrote them, not a copy.</summary>
    public UiTweenSettings Settings { get; } = settings;

    public SceneObject? Target { get; private set; }

    /// <summary>The place of the animation's settings in the list of all animations that play with it.</summary>
    public int TweenIndex { get; private set; }

    public TweenSequenceType SequenceType => Settings.SequenceType;

    public void Create(SceneObject target, int index)
    {
        TweenIndex = index;
        SetTarget(target);
        CreateImpl();
    }

    public void SetTarget(SceneObject target)
    {
        Target = target;
        SetTargetImpl(target);
    }

    /// <summary>
    /// Builds a tween to the end or start values that calls back at its end; none when there is nothing to animate.
    /// </summary>
    public abstract Tween? Animate(AnimationTargetValueType targetValueType, Action? callback = null);

    public abstract void ForceSetTargetValue(AnimationTargetValueType targetValueType);

    public void Stop() => StopImpl();

    /// <summary>Gives a tween that was just built everything that the animation's settings say.</summary>
    protected Tween Prepare(Tween tween, AnimationTargetValueType targetValueType, Action? callback)
    {
        if (callback is not null) tween.OnComplete(callback);
        Settings.SetTweenParams(tween, targetValueType);
        return tween;
    }

    protected virtual void StopImpl() { }

    /// <summary>Finds the parts of the animated object that this animation changes.</summary>
    protected virtual void SetTargetImpl(SceneObject target) { }

    protected virtual void CreateImpl() { }
}

/// <summary>An animation that moves one value of its target to the one that the settings give for a show or a hide.</summary>
public abstract class ValueUiAnimationTween<T>(UiTweenSettings settings) : UiAnimationTweenBase(settings)
{
    /// <summary>Whether the animated object has the part with the value.</summary>
    protected abstract bool IsBound { get; }

    public override Tween? Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        if (!IsBound) return null;
        var tween = StartTween(GetTargetValueByType(targetValueType), Settings.GetDuration(targetValueType));
        return Prepare(tween, targetValueType, callback);
    }

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType)
    {
        if (IsBound) SetValue(GetTargetValueByType(targetValueType));
    }

    protected abstract T GetTargetValueByType(AnimationTargetValueType targetValueType);

    protected abstract T GetValue();

    protected abstract void SetValue(T value);

    protected abstract Tween StartTween(T targetValue, float duration);
}

/// <summary>An animation of a plain number.</summary>
public abstract class FloatUiAnimationTween(FloatUiTweenSettings settings) : ValueUiAnimationTween<float>(settings)
{
    protected override float GetTargetValueByType(AnimationTargetValueType targetValueType) =>
        settings.GetTargetValueByType(targetValueType);

    protected override Tween StartTween(float targetValue, float duration) => Tween.To(GetValue, SetValue, targetValue, duration);
}
