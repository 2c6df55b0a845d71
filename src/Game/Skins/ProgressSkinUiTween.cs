using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>
/// Lets the bar of a piece of clothing that is earned step by step fill as a part of its window's appearance.
/// </summary>
[Authored]
public sealed class ProgressSkinUiTweenSettings : UiTweenSettings
{
    public override UiAnimationTweenBase TweenImplementation() => new ProgressSkinUiAnimationTween(this);
}

public sealed class ProgressSkinUiAnimationTween(ProgressSkinUiTweenSettings settings) : UiAnimationTweenBase(settings)
{
    private OneProgressSkinUiController? _controller;

    public override Tween? Animate(AnimationTargetValueType targetValueType, Action? callback = null) =>
        targetValueType != AnimationTargetValueType.Target || _controller is not { } controller ? null
        : Prepare(Tween.To(static () => 0f, controller.ShowFirstStep, 1, settings.Duration), targetValueType, callback);

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType)
    {
        if (targetValueType == AnimationTargetValueType.Target) _controller?.ShowFirstStep(1);
    }

    protected override void SetTargetImpl(SceneObject target) => _controller = target.Get<OneProgressSkinUiController>();
}
