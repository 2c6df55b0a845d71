namespace Farmstead.Cafe;

/// <summary>Moves a figure straight to its goal, in a time that is fixed at the start.</summary>
public sealed class TweenCharacterMovingController : CharacterMovingController
{
    private Tween? _currentMovingTween;

    public override void FinishMoving()
    {
        base.FinishMoving();
        _currentMovingTween?.Kill();
        _currentMovingTween = null;
    }

    protected override void MovingStart(Vector3 target)
    {
        _currentMovingTween?.Kill();
        var duration = Vector3.Distance(CurrentPosition, target) / Speed;
        _currentMovingTween = Tween.To(() => CurrentPosition, position => CurrentPosition = position, target, duration)
            .WithEase(Ease.Linear).OnComplete(FinishMoving);
        Rotate(target);
    }
}
