/*
 * Takes the camera to a chosen view, at once or over time. A choice records the view being left
 * and resets the look target and extra offsets; then the forced path refreshes the camera
 * directly, while the other starts tweens on the target offsets and a timed routine for the
 * arrival. Arriving hands the speeds over to the view's usual ones. Both paths begin with
 * StopSwitch, so an earlier journey no longer writes the same fields.
 */
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Cameras;

// The way from one view to the next.
public sealed partial class CameraController
{
    private string _prevCameraType = CameraTypes.Empty;
    private Routine? _switchRoutine;
    private Tween? _switchPosition;
    private Tween? _switchRotation;
    private Tween? _switchFollowSpeed;
    private Tween? _switchLookSpeed;

    /// <summary>Goes to the view of a name; one that it does not have changes nothing.</summary>
    /// <param name="switchCallback">When it has arrived; never when another view is chosen on the way.</param>
    /// <param name="setupCallback">Before it sets off: the time to say what it shall look at.</param>
    /// <param name="isForce">It is there when this returns.</param>
    public void SetNewCameraInfo(string type, Action? switchCallback = null, Action? setupCallback = null, bool isForce = false)
    {
        if (_cameraInfos.Find(info => info.Type == type) is { } found)
            SetNewCameraInfo(found, switchCallback, setupCallback, isForce);
    }

    public void SetNewCameraInfo(
        CameraInfo info, Action? switchCallback = null, Action? setupCallback = null, bool isForce = false)
    {
        // Read before the field below is overwritten, since Switch looks this type up in the new
        // view's PrevCameraTypes. On the first choice it stays CameraTypes.Empty.
        if (CurrentCameraInfo is not null) _prevCameraType = CurrentCameraInfo.Type;
        CurrentCameraInfo = info;
        ResetDefault();
        if (isForce) ApplyAtOnce(info, switchCallback, setupCallback);
        else Switch(info, switchCallback, setupCallback);
    }

    private void ApplyAtOnce(CameraInfo info, Action? switchCallback, Action? setupCallback)
    {
        StopSwitch();
        setupCallback?.Invoke();
        (CurrentFollowSpeed, CurrentLookSpeed) = (info.FollowSpeed, info.LookSpeed);
        Refresh();
        switchCallback?.Invoke();
    }

    private void Switch(CameraInfo info, Action? switchCallback, Action? setupCallback)
    {
        StopSwitch();
        // Special settings count only when the view being left is in the new view's list. A
        // negative duration there, say -1 with 0.5 in the view, gives 0.5, while the special
        // speeds still hold.
        var custom = info.SwitchSettings.PrevCameraTypes.Contains(_prevCameraType) ? info.SwitchSettings : null;
        var duration = custom?.SwitchDuration ?? info.SwitchDuration;
        if (duration < 0) duration = info.SwitchDuration;
        CurrentFollowSpeed = custom?.SwitchFollowSpeed ?? info.FollowSpeed;
        CurrentLookSpeed = custom?.SwitchLookSpeed ?? info.LookSpeed;
        // Runs after ResetDefault, which would wipe what it sets, and before the end offset is
        // computed from it.
        setupCallback?.Invoke();
        if (CurrentCamera is { } camera) camera.IsOrthographic = info.IsOrtographic;

        var offset = CalculatePositionOffset(info.PositionOffset, info.SwitchAxis);
        _switchPosition = Tween.To(() => _targetPositionOffset, value => _targetPositionOffset = value, offset, duration)
            .WithEase(info.SwitchPositionCurve).InRealTime(info.UseUnscaledSwitch).WithTag(this);
        // The start is captured once, because Turn overwrites the field that it comes from while
        // the share runs from 0 to 1.
        var (start, end) = (_targetRotationOffset, Angles.ToRotation(info.Angle));
        _switchRotation = Tween.To(static () => 0f, Turn, 1, duration)
            .WithEase(info.SwitchRotationCurve).InRealTime(info.UseUnscaledSwitch).WithTag(this);
        var clock = info.UseUnscaledSwitch ? TimeUpdateType.Unscaled : TimeUpdateType.Default;
        _switchRoutine = DelayManager.Instance.ExecuteInTime(clock, duration, Arrive);

        void Turn(float share) => _targetRotationOffset = Quaternion.Lerp(start, end, share);

        void Arrive()
        {
            // Cleared first, with the callback last: if that chooses another view, StopSwitch
            // finds no routine to stop and kills the speed tweens just started.
            _switchRoutine = null;
            TakeUsualSpeeds(info);
            switchCallback?.Invoke();
        }
    }

    /// <summary>Special speeds hold only on the way.</summary>
    private void TakeUsualSpeeds(CameraInfo info)
    {
        // With a duration of 2, an even curve and a follow speed of 3 on the way to a usual 5, the
        // speed is 4 after one second.
        var duration = info.SmoothSpeedsChangeDurationAfterSwitch;
        if (MathUtils.IsEquals(duration, 0))
        {
            (CurrentFollowSpeed, CurrentLookSpeed) = (info.FollowSpeed, info.LookSpeed);
            return;
        }
        _switchFollowSpeed = Tween.To(() => CurrentFollowSpeed, value => CurrentFollowSpeed = value, info.FollowSpeed, duration)
            .WithEase(info.SmoothSpeedsChangeCurve).InRealTime(info.UseUnscaledSwitch).WithTag(this);
        _switchLookSpeed = Tween.To(() => CurrentLookSpeed, value => CurrentLookSpeed = value, info.LookSpeed, duration)
            .WithEase(info.SmoothSpeedsChangeCurve).InRealTime(info.UseUnscaledSwitch).WithTag(this);
    }

    private void StopSwitch()
    {
        _switchRoutine?.Stop();
        _switchRoutine = null;
        _switchPosition?.Kill();
        _switchRotation?.Kill();
        _switchFollowSpeed?.Kill();
        _switchLookSpeed?.Kill();
    }
}
