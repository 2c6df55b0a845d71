using Farmstead.Core;

namespace Farmstead.Cameras;

/// <summary>A request for another size of the view.</summary>
public sealed class SwitchSizeCameraInfo
{
    /// <summary>Seconds.</summary>
    public float Duration { get; set; }

    public float Value { get; set; }

    public Curve Curve { get; set; } = new();

    public Action? Callback { get; set; }

    /// <summary>At once.</summary>
    public bool IsForce { get; set; }
}

// How much the camera sees.
public sealed partial class CameraController
{
    private Tween? _switchSize;

    /// <summary>Half the height of the view, or its opening angle. Whoever wants another size writes it here.</summary>
    public ChangeableValue<float> CameraSize { get; } = new();

    /// <summary>From now on the camera has the size that is asked for.</summary>
    public void Initialize()
    {
        if (CurrentCamera is not { } camera) return;
        CameraSize.Value = camera.IsOrthographic ? camera.Size : camera.FieldOfView;
        this.Hear(CameraSize, ApplySize);
    }

    public void Dispose()
    {
        this.StopFollowing();
        StopSwitch();
        _switchSize?.Kill();
    }

    /// <summary>Grows or shrinks to a size. What was under way ends.</summary>
    public Tween? SwitchSize(SwitchSizeCameraInfo info)
    {
        _switchSize?.Kill();
        if (info.IsForce)
        {
            CameraSize.Value = info.Value;
            info.Callback?.Invoke();
            return _switchSize;
        }
        _switchSize = Tween.To(() => CameraSize.Value, value => CameraSize.Value = value, info.Value, info.Duration)
            .WithEase(info.Curve).WithTag(this);
        if (info.Callback is { } callback) _switchSize.OnComplete(callback);
        return _switchSize;
    }

    public Tween? SwitchSize(TweenInfo info, Action? callback = null, bool isForce = false) =>
        SwitchSize(new SwitchSizeCameraInfo
        {
            Duration = info.Duration, Value = info.Value, Curve = info.Curve, Callback = callback, IsForce = isForce,
        });

    private void ApplySize(float size)
    {
        if (CurrentCamera is not { } camera) return;
        if (camera.IsOrthographic) camera.Size = size;
        else camera.FieldOfView = size;
    }
}
