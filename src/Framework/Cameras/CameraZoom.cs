using Farmstead.Core;

namespace Farmstead.Cameras;

/// <summary>A request for another size of the camera's view.</summary>
public sealed class SwitchSizeCameraInfo
{
    /// <summary>Seconds in which the camera's view gets to its new size.</summary>
    public float Duration { get; set; }

    public float Value { get; set; }

    public Curve Curve { get; set; } = new();

    public Action? Callback { get; set; }

    /// <summary>Whether the camera jumps to its new size instead of moving.</summary>
    public bool IsForce { get; set; }
}

/// <summary>Gives the camera the size that is asked for, at once or little by little.</summary>
internal sealed class CameraZoom(CameraController controller) : LivingPart
{
    private Tween? _change;

    public void Initialize() => Begin();

    public Tween? Change(SwitchSizeCameraInfo info)
    {
        var size = controller.CameraSize;
        _change?.Kill();
        if (info.IsForce)
        {
            size.Value = info.Value;
            info.Callback?.Invoke();
            return _change;
        }
        _change = Tween.To(() => size.Value, value => size.Value = value, info.Value, info.Duration).WithEase(info.Curve)
            .WithTag(controller);
        if (info.Callback is { } callback) _change.OnComplete(callback);
        return _change;
    }

    protected override void InitializeImpl()
    {
        if (controller.CurrentCamera is not { } camera) return;
        controller.CameraSize.Value = camera.IsOrthographic ? camera.Size : camera.FieldOfView;
        this.Hear(controller.CameraSize, Apply);
    }

    protected override void DisposeImpl() => _change?.Kill();

    private void Apply(float size)
    {
        if (controller.CurrentCamera is not { } camera) return;
        if (camera.IsOrthographic) camera.Size = size;
        else camera.FieldOfView = size;
    }
}
