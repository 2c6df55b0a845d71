namespace Farmstead.Core;

/// <summary>Places in boxes.</summary>
public static partial class MathUtils
{
    /// <summary>Any place in the box.</summary>
    public static Vector2 GetRandomPoint(this Area b) => new(Chance.Range(b.Min.X, b.Max.X), Chance.Range(b.Min.Y, b.Max.Y));

    /// <summary>Any place in the box that does not lie in another one; none where that one covers it.</summary>
    public static bool GetRandomPoint(this Area b, Area exclude, out Vector2 result)
    {
        result = default;
        if (b.IsInsideArea(exclude)) return false;
        result = b.GetRandomPoint();
        if (!exclude.Contains(result)) return true;
        result = new Vector2(
            RandomPointRange(b.Min.X, exclude.Min.X, exclude.Max.X, b.Max.X), RandomPointRange(b.Min.Y, exclude.Min.Y, exclude.Max.Y, b.Max.Y));
        return true;
    }

    public static bool IsEquals(this Area b1, Area b2) => VectorUtills.IsEquals(b1.Center, b2.Center) && VectorUtills.IsEquals(b1.Size / 2, b2.Size / 2);

    /// <summary>The upright box around a box that an object has turned, moved and stretched.</summary>
    public static Area LocalToWorldBounds(this Area localBounds, Transform transform) => localBounds.Transform(transform.LocalToWorld);

    /// <summary>The upright box around a box, as an object sees it.</summary>
    public static Area WorldToLocalBounds(this Area worldBounds, Transform transform) => worldBounds.Transform(transform.WorldToLocal);

    /// <summary>Lies in the area with room to spare at both ends of an axis at least.</summary>
    public static bool IsInsideArea(this Area b, Area area) =>
        VectorUtills.CompareTo(b.Min.ToVector3(), area.Min.ToVector3()) == 1 && VectorUtills.CompareTo(b.Max.ToVector3(), area.Max.ToVector3()) == -1;

    /// <summary>A value of one of two ranges, whichever has room; each is as likely as the other, however long it is.</summary>
    private static float RandomPointRange(float range1A, float range1B, float range2A, float range2B)
    {
        var (hasFirst, hasSecond) = (range1B - range1A > Accuracy, range2B - range2A > Accuracy);
        if (hasFirst && hasSecond) hasFirst = RandomUtils.RandomBool();
        return hasFirst ? Chance.Range(range1A, range1B) : hasSecond ? Chance.Range(range2A, range2B) : Chance.Range(range2B, range1A);
    }
}
