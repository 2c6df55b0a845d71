/*
 * Animates a camera's size between two set values: the settings create the tween, which finds the
 * CameraController on its target object and reads and writes the size there.
 */
using Farmstead.Ui;

namespace Farmstead.Cameras;

/// <summary>Brings the camera's view nearer or further away.</summary>
[Authored]
public sealed class SizeCameraUiTweenSettings : UiTweenSettings
{
    /// <summary>
    /// Counts as the view's size for an orthographic camera and as its field of view for another,
    /// as CameraZoom applies it.
    /// </summary>
    public float StartSize { get; set; }

    public float TargetSize { get; set; }

    public override UiAnimationTweenBase TweenImplementation() => new SizeCameraUiAnimationTween(this);
}

public sealed class SizeCameraUiAnimationTween(SizeCameraUiTweenSettings settings) : ValueUiAnimationTween<float>(settings)
{
    private CameraController? _camera;

    /// <summary>
    /// False until a target with a CameraController is set; reading, writing or starting the tween
    /// before that would fail on null.
    /// </summary>
    protected override bool IsBound => _camera is not null;

    protected override void SetTargetImpl(SceneObject target) => _camera = target.Get<CameraController>();

    protected override float GetTargetValueByType(AnimationTargetValueType targetValueType) =>
        targetValueType == AnimationTargetValueType.Target ? settings.TargetSize : settings.StartSize;

    protected override float GetValue() => _camera!.CameraSize.Value;

    protected override void SetValue(float value) => _camera!.CameraSize.Value = value;

    // The camera starts the zoom itself, so that it ends any earlier one.
    protected override Tween StartTween(float targetValue, float duration) =>
        _camera!.SwitchSize(new SwitchSizeCameraInfo { Value = targetValue, Duration = duration })!;
}
