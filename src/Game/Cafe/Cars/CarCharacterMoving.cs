using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Drives along a row of places, and closes up whenever the car in front moves on.</summary>
public sealed class CarCharacterMoving : CharacterMovingController
{
    private CarPointInfo? _currentPoint;
    private CarCharacterImpl? _carCharacterImpl;

    private CarPointInfo? CurrentPoint
    {
        get => _currentPoint;
        set
        {
            if (_currentPoint == value) return;
            if (_currentPoint is not null) _currentPoint.IsFree = true;
            _currentPoint = value;
            if (value is not null) value.IsFree = false;
        }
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

    protected override void MovingStart(Vector3 target) { }

    protected override void RefreshImpl(float deltaTime)
    {
        if (_carCharacterImpl?.CarContainer is not { } container) return;
        CurrentPoint = container.GetCarPoint(CurrentPoint, Target);
        var way = CurrentPoint!.Point.Position - CurrentPosition;
        var step = Speed * deltaTime;
        CurrentPosition = way.Length() <= step ? CurrentPoint.Point.Position : CurrentPosition + Vector3.Normalize(way) * step;
        if (VectorUtills.IsEquals(CurrentPosition, Target)) FinishMoving();
    }
}
