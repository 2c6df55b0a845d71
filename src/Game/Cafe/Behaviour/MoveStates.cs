namespace Farmstead.Cafe;

/// <summary>A state in which a figure walks; it may end on arrival.</summary>
public abstract class MoveCharacterStateBase : CharacterStateBase
{
    private bool _isMoving;

    public override bool CanEntry => true;

    public override void UpdateState(float deltaTime)
    {
        if (!_isMoving) return;
        CanExit = !Character.MovingController.IsMoving.Value;
        if (CanExit) FinishMoving();
    }

    public override void StateExit() => Character.MovingController.FinishMoving();

    public void MoveTo(Vector3 position)
    {
        _isMoving = true;
        Character.MovingController.SetMove(position);
    }

    /// <summary>Called when the figure has walked to its goal.</summary>
    protected virtual void FinishMoving() => _isMoving = false;
}

/// <summary>A state in which a figure walks to a place at the counter, as soon as there is one to go to.</summary>
public abstract class MoveToCounterCharStateBase : MoveCharacterStateBase
{
    private CustomerCounterPoint? _currentPoint;

    public override bool CanEntry => (_currentPoint = GetCurrentPoint) is not null;

    protected abstract CustomerCounterPoint? GetCurrentPoint { get; }

    public override void StateEntry()
    {
        base.StateEntry();
        StartMoving(_currentPoint!);
    }

    public override void Dispose() => _currentPoint = null;

    protected abstract void StartMoving(CustomerCounterPoint point);
}

/// <summary>A state in which the guest goes to its place at the counter.</summary>
public abstract class MoveToCounterGetCharStateBase : MoveToCounterCharStateBase
{
    protected override void StartMoving(CustomerCounterPoint point) => MoveTo(point.CustomerPoint.Position);
}

/// <summary>A state in which the figure goes to the side of the counter where the staff stand.</summary>
public abstract class MoveToCounterPutCharStateBase : MoveToCounterCharStateBase
{
    protected override void StartMoving(CustomerCounterPoint point) => MoveTo(point.FindRoomToServe(Character));
}
