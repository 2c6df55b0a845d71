namespace Farmstead.Ui;

/// <summary>
/// Switches an element on at the end of an animation that shows something, and off at the end of one that hides it.
/// </summary>
[Authored]
public sealed class SwitcherUiAnimationTweenSettings : OneTimePlayUiAnimationTweenSettings
{
    /// <summary>
    /// Whether the animation switches the object on when it shows something and off when it hides it; otherwise it is the other
    /// way round.
    /// </summary>
    public bool IsEnabledOnShow { get; set; } = true;

    public override UiAnimationTweenBase TweenImplementation() => new SwitcherUiAnimationTween(this);
}

public sealed class SwitcherUiAnimationTween(SwitcherUiAnimationTweenSettings settings) : UiAnimationTweenBase(settings)
{
    private SwitchableUiElementBase? _switcher;

    public override Tween Animate(AnimationTargetValueType targetValueType, Action? callback = null) =>
        Prepare(Tween.Wait(Settings.GetDuration(targetValueType)), targetValueType, callback)
            .OnComplete(() => ForceSetTargetValue(targetValueType));

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType) =>
        _switcher?.SwitchActivity(settings.IsEnabledOnShow == (targetValueType == AnimationTargetValueType.Target));

    protected override void SetTargetImpl(SceneObject target)
    {
        _switcher = target.Get<SwitchableUiElementBase>();
        if (_switcher is null) Log.Error($"SwitcherUiAnimationTween. No switcher at GO: {target.Name}!!!");
    }
}

/// <summary>
/// Shows a text letter by letter, and takes it back the same way. With a duration of -1 at the text's own pace.
/// </summary>
[Authored]
public sealed class TextTypewriterSettings : UiTweenSettings
{
    public override UiAnimationTweenBase TweenImplementation() => new TextTypewriterTween(this);
}

public sealed class TextTypewriterTween(TextTypewriterSettings settings) : UiAnimationTweenBase(settings)
{
    private TextTypewriterEffect? _typewriter;

    public override Tween Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        var progress = targetValueType == AnimationTargetValueType.Start ? 0 : 1;
        var tween = _typewriter is { HasText: true } typewriter
            ? TextTypewriterUtils.DoProgress(typewriter, progress, Settings.GetDuration(targetValueType))
            : Tween.Wait(0);
        return Prepare(tween, targetValueType, callback);
    }

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType)
    {
        if (targetValueType == AnimationTargetValueType.Target) _typewriter?.ForceShowText();
        if (targetValueType == AnimationTargetValueType.Start) _typewriter?.ForceHideText();
    }

    protected override void SetTargetImpl(SceneObject target) => _typewriter = target.Get<TextTypewriterEffect>();
}
