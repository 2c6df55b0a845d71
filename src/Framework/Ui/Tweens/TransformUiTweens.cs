using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Makes an object larger or smaller.</summary>
[Authored]
public sealed class ScaleUiTweenSettings : FloatUiTweenSettings
{
    /// <summary>The sides of the object that are scaled; the others keep their scale.</summary>
    public VectorAxis AxisConstraint { get; set; } = VectorAxis.All;

    /// <summary>
    /// The name of this animation's share in the size of an object that other code makes larger or smaller as well.
    /// </summary>
    public string ComplexKey { get; set; } = "";

    public override UiAnimationTweenBase TweenImplementation() => new ScaleUiAnimationTween(this);
}

public sealed class ScaleUiAnimationTween(ScaleUiTweenSettings settings) : ValueUiAnimationTween<Vector3>(settings)
{
    private ComplexTransform? _complex;

    protected override bool IsBound => Target is not null;

    protected override void SetTargetImpl(SceneObject target) => _complex = target.Get<ComplexTransform>();

    protected override Vector3 GetTargetValueByType(AnimationTargetValueType targetValueType) =>
        VectorUtills.CorrectAxis(
            new Vector3(settings.GetTargetValueByType(targetValueType)), settings.AxisConstraint, GetValue());

    protected override Vector3 GetValue() => _complex?.Scales.GetValue(settings.ComplexKey) ?? Target!.Transform.LocalScale;

    protected override void SetValue(Vector3 value)
    {
        if (_complex is not null) _complex.Scales.SetValue(settings.ComplexKey, value);
        else Target!.Transform.LocalScale = value;
    }

    protected override Tween StartTween(Vector3 targetValue, float duration) =>
        Tween.To(GetValue, SetValue, targetValue, duration, settings.AxisConstraint);
}

/// <summary>
/// Turns an animated object by a number of degrees from where it is; without an animation it jumps to that angle itself.
/// </summary>
[Authored]
public sealed class LocalRotationUiTweenSettings : UiTweenSettings
{
    /// <summary>The object's angles at the start, in degrees about x, y and z.</summary>
    public Vector3 StartValue { get; set; }

    /// <summary>The object's angles at the end of its animation, in degrees about x, y and z.</summary>
    public Vector3 EndValue { get; set; }

    public RotateMode RotateMode { get; set; } = RotateMode.FastBeyond360;

    public override UiAnimationTweenBase TweenImplementation() => new LocalRotationUiAnimationTween(this);
}

public sealed class LocalRotationUiAnimationTween(LocalRotationUiTweenSettings settings)
    : ValueUiAnimationTween<Vector3>(settings)
{
    protected override bool IsBound => Target is not null;

    protected override Vector3 GetTargetValueByType(AnimationTargetValueType targetValueType) =>
        targetValueType == AnimationTargetValueType.Target ? settings.EndValue : settings.StartValue;

    protected override Vector3 GetValue() => Target!.Transform.LocalAngles;

    protected override void SetValue(Vector3 value) => Target!.Transform.LocalAngles = value;

    protected override Tween StartTween(Vector3 targetValue, float duration) =>
        Target!.Transform.TurnTo(targetValue, duration, settings.RotateMode, relative: true);
}

/// <summary>An animation that changes the width and height of something on a canvas.</summary>
[Authored]
public sealed class SizeDeltaUiTweenSettings : UiTweenSettings
{
    public Vector2 StartValue { get; set; }

    /// <summary>Whether the tween starts from the size that the object was made with.</summary>
    public bool IsStartFromRect { get; set; }

    public Vector2 EndValue { get; set; }

    /// <summary>Which value of a change in size is read from the object's content, if the object fits itself to that.</summary>
    public AnimationTargetValueType ContentSizeFitterSizeType { get; set; }

    public override UiAnimationTweenBase TweenImplementation() => new SizeDeltaUiAnimationTween(this);
}

public sealed class SizeDeltaUiAnimationTween(SizeDeltaUiTweenSettings settings) : ValueUiAnimationTween<Vector2>(settings)
{
    private Rectangle? _rectangle;
    private bool _isStartRead;

    public SizeDeltaUiTweenSettings SizeDeltaSettings { get; } = settings;

    protected override bool IsBound => _rectangle is not null;

    protected override void SetTargetImpl(SceneObject target)
    {
        _rectangle = target.Rectangle;
        if (_rectangle is null) return;
        if (SizeDeltaSettings.IsStartFromRect && !_isStartRead) SizeDeltaSettings.StartValue = _rectangle.SizeDelta;
        _isStartRead = true;
        if (SizeDeltaSettings.ContentSizeFitterSizeType == AnimationTargetValueType.None) return;
        if (target.Get<CustomContentSizeFitter>() is { } fitter) TakeSizeFrom(fitter);
    }

    protected override Vector2 GetTargetValueByType(AnimationTargetValueType targetValueType) =>
        targetValueType == AnimationTargetValueType.Target ? SizeDeltaSettings.EndValue : SizeDeltaSettings.StartValue;

    protected override Vector2 GetValue() => _rectangle!.SizeDelta;

    protected override void SetValue(Vector2 value) => _rectangle!.SizeDelta = value;

    protected override Tween StartTween(Vector2 targetValue, float duration) =>
        Tween.To(GetValue, SetValue, targetValue, duration);

    private void TakeSizeFrom(CustomContentSizeFitter fitter)
    {
        fitter.ForceRefresh();
        // From now on the animation decides the object's size, not the fitter that follows its content.
        fitter.Enabled = false;
        var isEnd = SizeDeltaSettings.ContentSizeFitterSizeType == AnimationTargetValueType.Target;
        if (isEnd) SizeDeltaSettings.EndValue = GetValue();
        else SizeDeltaSettings.StartValue = GetValue();
    }
}
