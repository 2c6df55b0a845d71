namespace Farmstead.Ui;

// What goes on without a hand: gliding, springing back, and the report of a new position.
public sealed partial class CustomScrollRect
{
    /// <summary>Units a second below which a glide ends.</summary>
    private const float SlowestGlide = 1;

    protected override void OnLateUpdate()
    {
        if (!_content.Exists()) return;
        EnsureLayoutHasRebuilt();
        UpdateScrollbarVisibility();
        UpdateBounds();
        var delta = Clock.UnscaledDelta;
        var offset = CalculateOffset(default);
        if (!IsDragging && !(IsNear(offset, default) && IsNear(Velocity, default))) Move(delta, ref offset);
        else if (IsDragging && _inertia && delta > 0)
            Velocity = Vector2.Lerp(Velocity, (_content.AnchoredPosition - _prevPosition) / delta, Math.Clamp(delta * 10, 0, 1));

        if (IsSame(ViewBounds, _prevViewBounds) && IsSame(_contentBounds, _prevContentBounds)
            && IsSame(_content.AnchoredPosition, _prevPosition)) return;
        UpdateScrollbars(offset);
        OnValueChanged?.Invoke(NormalizedPosition);
        UpdatePrevData();
    }

    private void Move(float delta, ref Vector2 offset)
    {
        var current = _content!.AnchoredPosition;
        var position = current;
        var velocity = Velocity;
        for (var axis = AxisX; axis <= AxisY; axis++)
        {
            if (_movementType == MovementType.Elastic && offset[axis] != 0)
            {
                (position[axis], velocity[axis]) = Spring(current[axis], current[axis] + offset[axis], velocity[axis], delta);
                continue;
            }
            velocity[axis] = _inertia ? velocity[axis] * MathF.Pow(_decelerationRate, delta) : 0;
            if (MathF.Abs(velocity[axis]) < SlowestGlide) velocity[axis] = 0;
            position[axis] += velocity[axis] * delta;
        }
        Velocity = velocity;

        if (_movementType == MovementType.Clamped)
        {
            offset = CalculateOffset(position - current);
            position += offset;
        }
        SetContentAnchoredPosition(position);
        OnPositionChangeEvent?.Invoke();
    }

    /// <summary>One step of a spring that comes to rest without swinging, however long the frame is.</summary>
    private (float Position, float Velocity) Spring(float from, float to, float velocity, float delta)
    {
        var pull = 2 / Math.Max(_elasticity, 0.0001f);
        var distance = from - to;
        var push = velocity + pull * distance;
        var left = MathF.Exp(-pull * delta);
        var next = (distance + push * delta) * left;
        // Fast content may reach the edge from outside; it stops there instead of going through.
        if (distance * next < 0) return (to, 0);
        return (to + next, (velocity - pull * push * delta) * left);
    }
}
