namespace Farmstead.Ui;

/// <summary>When a faded object is out of the pointer's reach.</summary>
[Flags]
public enum FadeUiTweenRaycastsType
{
    None = 0,
    BlockShow = 1,
    BlockHide = 2,
}

/// <summary>Fades an object: with everything below it where it has a canvas group, else its own picture or text.</summary>
[Authored]
public sealed class FadeUiTweenSettings : FloatUiTweenSettings
{
    /// <summary>The directions of a fade, in or out, during which the pointer does not reach the object.</summary>
    public FadeUiTweenRaycastsType AnimatingBlockType { get; set; }

    /// <summary>The directions of a fade, in or out, after which the pointer does not reach the object.</summary>
    public FadeUiTweenRaycastsType FinishBlockType { get; set; } = FadeUiTweenRaycastsType.BlockHide;

    public override UiAnimationTweenBase TweenImplementation() => new FadeUiAnimationTween(this);
}

public sealed class FadeUiAnimationTween(FadeUiTweenSettings settings) : FloatUiAnimationTween(settings)
{
    private CanvasGroup? _group;
    private Graphic? _graphic;
    private AnimationTargetValueType _lastType;

    protected override bool IsBound => _group is not null || _graphic is not null;

    public override Tween? Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        _lastType = targetValueType;
        SwitchInput(settings.AnimatingBlockType);
        return base.Animate(targetValueType, () =>
        {
            SwitchInput(settings.FinishBlockType);
            callback?.Invoke();
        });
    }

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType)
    {
        _lastType = targetValueType;
        SwitchInput(settings.FinishBlockType);
        base.ForceSetTargetValue(targetValueType);
    }

    protected override void SetTargetImpl(SceneObject target)
    {
        _group = target.Get<CanvasGroup>();
        _graphic = _group is null ? target.Get<Graphic>() : null;
    }

    protected override float GetValue() => _group?.Alpha ?? _graphic!.Color.A;

    protected override void SetValue(float value)
    {
        if (_group is not null) _group.Alpha = value;
        else _graphic!.Color = _graphic.Color.WithAlpha(value);
    }

    private void SwitchInput(FadeUiTweenRaycastsType blocked)
    {
        var isOpen = _lastType switch
        {
            AnimationTargetValueType.Target => !blocked.HasFlag(FadeUiTweenRaycastsType.BlockShow),
            AnimationTargetValueType.Start => !blocked.HasFlag(FadeUiTweenRaycastsType.BlockHide),
            _ => true,
        };
        if (_group is not null) _group.BlocksPointer = isOpen;
        else if (_graphic is not null) _graphic.IsPointerTarget = isOpen;
    }
}
