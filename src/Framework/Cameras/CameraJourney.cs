/*
 * Moves a camera to a new view by tweening its target offset and rotation, while a timer of the
 * same length waits for the arrival. Begin first stops any journey still under way, then picks
 * duration and speeds, which may be special ones for the view being left. On arrival the speeds go
 * over to the view's usual ones, and only then is the switch callback run.
 */
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Cameras;

/// <summary>Takes the camera from one view to the next.</summary>
internal sealed class CameraJourney(CameraController camera)
{
    private Routine? _arrival;
    private Tween? _position;
    private Tween? _rotation;
    private Tween? _followSpeed;
    private Tween? _lookSpeed;

    /// <param name="from">The kind of the view that the camera leaves.</param>
    public void Begin(CameraInfo info, string from, Action? switchCallback, Action? setupCallback)
    {
        // A journey cut short here never reaches Arrive, so its switchCallback is not called.
        Stop();
        var custom = info.SwitchSettings.PrevCameraTypes.Contains(from) ? info.SwitchSettings : null;
        var duration = custom?.SwitchDuration ?? info.SwitchDuration;
        // Only a negative special duration falls back: with 0.5 in the view, -1 gives 0.5 but 0
        // stays 0. Special speeds are taken as they are.
        if (duration < 0) duration = info.SwitchDuration;
        camera.CurrentFollowSpeed = custom?.SwitchFollowSpeed ?? info.FollowSpeed;
        camera.CurrentLookSpeed = custom?.SwitchLookSpeed ?? info.LookSpeed;
        // Runs before the offset and the starting rotation are read, so changes it makes to them
        // count for this journey.
        setupCallback?.Invoke();
        camera.CurrentCamera?.IsOrthographic = info.IsOrtographic;

        var offset = camera.CalculatePositionOffset(info.PositionOffset, info.SwitchAxis);
        _position = Tween.To(() => camera.TargetPositionOffset, value => camera.TargetPositionOffset = value, offset, duration)
            .WithEase(info.SwitchPositionCurve).InRealTime(info.UseUnscaledSwitch).WithTag(camera);
        var (start, end) = (camera.TargetRotationOffset, Angles.ToRotation(info.Angle));
        // Tweens a share from 0 to 1, since Turn blends between two fixed rotations.
        _rotation = Tween.To(static () => 0f, Turn, 1, duration)
            .WithEase(info.SwitchRotationCurve).InRealTime(info.UseUnscaledSwitch).WithTag(camera);
        // The timer needs the tweens' clock, or arrival would drift from their end whenever game
        // time runs slower.
        var clock = info.UseUnscaledSwitch ? TimeUpdateType.Unscaled : TimeUpdateType.Default;
        _arrival = DelayManager.Instance.ExecuteInTime(clock, duration, Arrive);

        void Turn(float share) => camera.TargetRotationOffset = Quaternion.Lerp(start, end, share);

        void Arrive()
        {
            _arrival = null;
            TakeUsualSpeeds(info);
            switchCallback?.Invoke();
        }
    }

    public void Stop()
    {
        _arrival?.Stop();
        _arrival = null;
        _position?.Kill();
        _rotation?.Kill();
        _followSpeed?.Kill();
        _lookSpeed?.Kill();
    }

    /// <summary>Gives the camera its usual speeds: special ones hold only on the way from view to view.</summary>
    private void TakeUsualSpeeds(CameraInfo info)
    {
        var duration = info.SmoothSpeedsChangeDurationAfterSwitch;
        if (MathUtils.IsEquals(duration, 0))
        {
            (camera.CurrentFollowSpeed, camera.CurrentLookSpeed) = (info.FollowSpeed, info.LookSpeed);
            return;
        }
        _followSpeed = Tween.To(
            () => camera.CurrentFollowSpeed, value => camera.CurrentFollowSpeed = value, info.FollowSpeed, duration)
            .WithEase(info.SmoothSpeedsChangeCurve).InRealTime(info.UseUnscaledSwitch).WithTag(camera);
        _lookSpeed = Tween.To(() => camera.CurrentLookSpeed, value => camera.CurrentLookSpeed = value, info.LookSpeed, duration)
            .WithEase(info.SmoothSpeedsChangeCurve).InRealTime(info.UseUnscaledSwitch).WithTag(camera);
    }
}
