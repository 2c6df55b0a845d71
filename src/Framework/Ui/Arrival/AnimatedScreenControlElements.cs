using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>Comes and goes by an animator's states "Show" and "Hide". All times are real seconds.</summary>
public class AnimatedScreenControlElement : ScreenControlElementBase
{
    [Authored] private float _showDelay;

    /// <summary>Seconds of delay that are added when the control has no other one left to wait for.</summary>
    [Authored] private float _additionalShowDelay;

    [Authored(Own = true)] private Animator _animator = null!;
    [Authored] private float _hideStartDelay;

    /// <summary>How long the animation takes with which this part of the interface disappears.</summary>
    [Authored] private float _hideDuration;

    private Routine? _pending;

    public override void TryShow()
    {
        // Hiding, if it went on, would end the waiting for other controls.
        _pending?.Stop();
        base.TryShow();
    }

    public override void Show()
    {
        _pending?.Stop();
        _pending = DelayManager.Instance.ExecuteInTimeUnscaled(_showDelay + (IsSkipWaitElements ? _additionalShowDelay : 0), () =>
        {
            FinishShow();
            base.Show();
        });
    }

    public override void Hide()
    {
        _pending?.Stop();
        _pending = DelayManager.Instance.ExecuteInTimeUnscaled(_hideStartDelay, () =>
        {
            _animator.SetTrigger(AnimatorConstants.HideKey);
            _pending = DelayManager.Instance.ExecuteInTimeUnscaled(_hideDuration, base.Hide);
        });
    }

    protected virtual void FinishShow() => _animator.SetTrigger(AnimatorConstants.ShowKey);
}

/// <summary>Comes in by growing. All times are seconds.</summary>
public sealed class TweenScaleScreenControlElement : ScreenControlElementBase
{
    [Authored] private float _delay;

    /// <summary>
    /// Seconds of delay that are added when a button or other control of a screen has no other one left to wait for.
    /// </summary>
    [Authored] private float _additionalShowDelay;

    [Authored] private float _startValue;
    [Authored] private float _endValue = 1;
    [Authored] private Curve _showCurve = new();
    [Authored] private float _showDuration;

    /// <summary>Whether the control comes into sight even while the game stands still.</summary>
    [Authored] private bool _shouldIgnoreTimeScale = true;

    private Tween? _tween;
    private bool _isPlaying;

    public Curve ShowCurve
    {
        get => _showCurve;
        set => _showCurve = value;
    }

    protected override bool CanShown => base.CanShown && !_isPlaying;

    public override void Show()
    {
        _isPlaying = true;
        base.Show();
        _tween?.Kill();
        Transform.LocalScale = new Vector3(_startValue);
        // The delay is part of the animation that lets a screen's button or other control grow, so that hiding the control
        // ends both.
        _tween = Transform.ScaleTo(_endValue, _showDuration).WithEase(_showCurve).InRealTime(_shouldIgnoreTimeScale)
            .WithDelay(_delay + (IsSkipWaitElements ? _additionalShowDelay : 0))
            .OnComplete(() =>
            {
                _isPlaying = false;
                TryInvokeShowEvent();
            });
    }

    public override void Hide()
    {
        base.Hide();
        _tween?.Kill();
    }
}
