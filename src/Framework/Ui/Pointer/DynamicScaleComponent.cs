namespace Farmstead.Ui;

/// <summary>Scales something that is pressed, and leaves the touched area as large as it was.</summary>
public sealed class DynamicScaleComponent : OLDUiPointerComponentBase
{
    /// <summary>The thing whose size changes when the button is pressed; left out, the component's own object.</summary>
    [Authored] private Transform? _targetTransform;

    [Authored] private VectorDynamicsSettings _scaleScriptableSettings = null!;

    private Tween? _tweener;

    public DynamicVectorInfo UpVectorInfo => _scaleScriptableSettings.UpDynamicVectorInfo;

    public DynamicVectorInfo DownVectorInfo => _scaleScriptableSettings.DownDynamicVectorInfo;

    private Transform Target => _targetTransform ??= Transform;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SetScale(UpVectorInfo.TargetVector);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        _tweener?.Kill();
        SetScale(UpVectorInfo.TargetVector);
    }

    protected override void OnPointerDown(PointerRecord pointer) => GoTo(DownVectorInfo);

    protected override void OnPointerUp() => GoTo(UpVectorInfo);

    private void GoTo(DynamicVectorInfo info)
    {
        _tweener?.Kill();
        _tweener = Tween.To(() => Target.LocalScale.X, SetScale, info.TargetVector, info.Duration)
            .WithEase(info.Curve).InRealTime().WithTag(this);
    }

    private void SetScale(float scale)
    {
        // A button without a size cannot be touched, and its touch area would be divided by 0.
        if (scale <= 0) return;
        Target.LocalScale = new Vector3(scale);
        foreach (var listener in ButtonListeners)
        {
            if (listener.GetGraphics() is not { } graphic) continue;
            var half = (graphic.Rectangle.Size - listener.StartSizeOffset) / 2;
            var grown = half - half / scale;
            var start = listener.StartRaycastPaddings;
            graphic.HitInsets = new Insets(
                start.Left + grown.X, start.Top + grown.Y, start.Right + grown.X, start.Bottom + grown.Y);
        }
    }
}

/// <summary>How pressed widgets shrink and grow.</summary>
public sealed class VectorDynamicsSettings : ConfigAsset
{
    /// <summary>The widget's scale when it is pressed.</summary>
    [Authored] public DynamicVectorInfo DownDynamicVectorInfo { get; private set; } = new();

    /// <summary>The widget's scale when it is let go, and while nobody presses it.</summary>
    [Authored] public DynamicVectorInfo UpDynamicVectorInfo { get; private set; } = new();
}

/// <summary>How a widget changes to another size.</summary>
[Authored]
public sealed class DynamicVectorInfo
{
    /// <summary>Seconds for a change.</summary>
    public float Duration { get; set; }

    /// <summary>The size that the widget changes to; 1 is the size that it was drawn in.</summary>
    public float TargetVector { get; set; } = 1;

    public Curve Curve { get; set; } = new();
}
