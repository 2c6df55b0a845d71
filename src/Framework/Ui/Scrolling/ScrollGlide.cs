namespace Farmstead.Ui;

/// <summary>Moves a list without a hand: it glides on, slows down, and springs back from beyond an edge.</summary>
internal static class ScrollGlide
{
    /// <summary>The speed, in units a second, below which a list's glide ends.</summary>
    private const float Slowest = 1;

    /// <param name="wayBack">How far the content of a scrolled list would have to go back to fill the view again.</param>
    public static (Vector2 Position, Vector2 Velocity) Step(CustomScrollRect scroll, Vector2 wayBack, float delta)
    {
        var (position, velocity) = (scroll.Content!.AnchoredPosition, scroll.Velocity);
        for (var axis = CustomScrollRect.AxisX; axis <= CustomScrollRect.AxisY; axis++)
        {
            if (scroll.Movement == CustomScrollRect.MovementType.Elastic && wayBack[axis] != 0)
            {
                (position[axis], velocity[axis]) = Spring(
                    position[axis], position[axis] + wayBack[axis], velocity[axis], 2 / Math.Max(scroll.Elasticity, 0.0001f),
                    delta);
                continue;
            }
            velocity[axis] = scroll.Inertia ? velocity[axis] * MathF.Pow(scroll.DecelerationRate, delta) : 0;
            if (MathF.Abs(velocity[axis]) < Slowest) velocity[axis] = 0;
            position[axis] += velocity[axis] * delta;
        }
        return (position, velocity);
    }

    /// <summary>
    /// Brings a scrolled list one frame nearer to its goal, like a spring that comes to rest without swinging, however long the
    /// frame is.
    /// </summary>
    private static (float Position, float Velocity) Spring(float from, float to, float velocity, float pull, float delta)
    {
        var distance = from - to;
        var push = velocity + pull * distance;
        var left = MathF.Exp(-pull * delta);
        var next = (distance + push * delta) * left;
        // A scrolling list that glides back to its edge very fast stops there instead of going through.
        if (distance * next < 0) return (to, 0);
        return (to + next, (velocity - pull * push * delta) * left);
    }
}
