using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Moves the view over the level from one place to another.</summary>
[Authored]
public sealed class MoveCameraUiTweenSettings : UiTweenSettings
{
    public Vector3 StartPosition { get; set; }

    public Vector3 TargetPosition { get; set; }

    public override UiAnimationTweenBase TweenImplementation() => new MoveCameraUiAnimationTween(this);
}

/// <summary>Scrolls the level's screen, whatever object it is played on; does nothing where there is no level.</summary>
public sealed class MoveCameraUiAnimationTween(MoveCameraUiTweenSettings settings) : UiAnimationTweenBase(settings)
{
    private static LevelScreen? Screen => LocalGameManager.Instance.CurrentScreen;

    /// <summary>Begins at the place of the other direction, wherever the view is.</summary>
    public override Tween? Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        if (Screen is not { } screen) return null;
        var (from, to) = (settings.StartPosition, settings.TargetPosition);
        if (targetValueType != AnimationTargetValueType.Target) (from, to) = (to, from);
        var move = Tween.To(() => from, screen.FocusAtGamePointForce, to, settings.Duration);
        return Prepare(move, targetValueType, callback);
    }

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType) => Screen?.FocusAtGamePointForce(
        targetValueType == AnimationTargetValueType.Target ? settings.TargetPosition : settings.StartPosition);
}

/// <summary>Brings the view nearer or further away.</summary>
[Authored]
public sealed class SizeCameraUiTweenSettings : UiTweenSettings
{
    public float StartSize { get; set; }

    public float TargetSize { get; set; }

    public override UiAnimationTweenBase TweenImplementation() => new SizeCameraUiAnimationTween(this);
}

public sealed class SizeCameraUiAnimationTween(SizeCameraUiTweenSettings settings) : ValueUiAnimationTween<float>(settings)
{
    private CameraController? _camera;

    protected override bool IsBound => _camera is not null;

    protected override void SetTargetImpl(SceneObject target) => _camera = target.Get<CameraController>();

    protected override float GetTargetValueByType(AnimationTargetValueType targetValueType) =>
        targetValueType == AnimationTargetValueType.Target ? settings.TargetSize : settings.StartSize;

    protected override float GetValue() => _camera!.CameraSize.Value;

    protected override void SetValue(float value) => _camera!.CameraSize.Value = value;

    // The camera ends what brought it nearer or further away before.
    protected override Tween StartTween(float targetValue, float duration) =>
        _camera!.SwitchSize(new SwitchSizeCameraInfo { Value = targetValue, Duration = duration })!;
}
