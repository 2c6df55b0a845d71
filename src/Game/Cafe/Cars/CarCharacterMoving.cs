using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Drives a car along a row of places, and closes up whenever the car in front moves on.</summary>
public sealed class CarCharacterMoving : CharacterMovingController
{
    private CarPointInfo? _currentPoint;
    private CarCharacterImpl? _carCharacterImpl;

    /// <summary>Whether the car's wheels turn. A car that lines up is on its way and stands still all the same.</summary>
    public ChangeableValue<bool> IsRolling { get; } = new(false);

    private CarPointInfo? CurrentPoint
    {
        get => _currentPoint;
        set
        {
            if (_currentPoint != value) _currentPoint?.Leave(_carCharacterImpl!);
            _currentPoint = value;
            value?.Take(_carCharacterImpl!);
        }
    }

    public override void FinishMoving()
    {
        base.FinishMoving();
        IsRolling.Value = false;
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        _carCharacterImpl = Character.Impl as CarCharacterImpl;
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        CurrentPoint = null;
    }

    protected override void MovingStart(Vector3 target)
    {
        Rotate(target);
        IsRolling.Value = true;
    }

    protected override void RefreshImpl(float deltaTime)
    {
        if (_carCharacterImpl?.CarContainer is not { } container) return;
        CurrentPoint = container.GetCarPoint(CurrentPoint, Target);
        var place = container.GetStandingPlace(CurrentPoint!, _carCharacterImpl, Target);
        IsRolling.Value = !VectorUtills.IsEquals(CurrentPosition, place);
        var way = place - CurrentPosition;
        var step = Speed * deltaTime;
        CurrentPosition = way.Length() <= step ? place : CurrentPosition + Vector3.Normalize(way) * step;
        if (VectorUtills.IsEquals(CurrentPosition, place) && VectorUtills.IsEquals(CurrentPoint!.Point.Position, Target))
            FinishMoving();
    }
}
