namespace Farmstead.Engine;

/// <summary>An upright box in two dimensions; y points up.</summary>
[Authored]
public readonly record struct Area(Vector2 Min, Vector2 Size)
{
    public Area(float x, float y, float width, float height) : this(new Vector2(x, y), new Vector2(width, height)) { }

    public Vector2 Max => Min + Size;

    public Vector2 Center => Min + Size / 2;

    public float Width => Size.X;

    public float Height => Size.Y;

    public static Area Between(Vector2 min, Vector2 max) => new(min, max - min);

    public bool Contains(Vector2 point) =>
        point.X >= Min.X && point.Y >= Min.Y && point.X <= Min.X + Size.X && point.Y <= Min.Y + Size.Y;

    public bool Overlaps(Area other) =>
        Min.X < other.Max.X && other.Min.X < Max.X && Min.Y < other.Max.Y && other.Min.Y < Max.Y;

    /// <summary>The part that two rectangles have in common; of size 0 where they do not meet.</summary>
    public Area Intersect(Area other)
    {
        var min = Vector2.Max(Min, other.Min);
        return Between(min, Vector2.Max(min, Vector2.Min(Max, other.Max)));
    }

    /// <summary>The upright box that just holds a rectangle after it was moved, turned or scaled.</summary>
    public Area Transform(in Matrix3x2 matrix)
    {
        var corner = Vector2.Transform(Min, matrix);
        var x = Vector2.TransformNormal(new Vector2(Size.X, 0), matrix);
        var y = Vector2.TransformNormal(new Vector2(0, Size.Y), matrix);
        var min = corner + Vector2.Min(x, Vector2.Zero) + Vector2.Min(y, Vector2.Zero);
        return new Area(min, Vector2.Abs(x) + Vector2.Abs(y));
    }

    /// <summary>The upright box around an area after it was moved, turned or scaled in space, seen from the front.</summary>
    public Area Transform(in Matrix4x4 matrix) =>
        Transform(new Matrix3x2(matrix.M11, matrix.M12, matrix.M21, matrix.M22, matrix.M41, matrix.M42));
}
