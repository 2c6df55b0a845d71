using Farmstead.Cafe;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>Sees how much of somebody is seen: on foot, in a car or in a boat.</summary>
internal sealed class Onlooker
{
    /// <summary>Where the body of a figure is, measured from its feet.</summary>
    private static readonly Area Body = new(-0.35f, 0.05f, 0.7f, 1.3f);

    /// <summary>Each part of somebody is looked at in so many points each way.</summary>
    private const int Points = 8;

    private readonly Paint _paint = new();

    /// <summary>The share of somebody that neither the edge of the window nor anything before them hides.</summary>
    public float SeeShareOf(Character person)
    {
        var order = EngineHost.Current.Drawing.Order.Entries;
        var (all, seen) = (0, 0);
        for (var i = 0; i < order.Length; i++)
        {
            if (order[i].Canvas is not null || order[i].Object.GetAbove<Character>() != person) continue;
            for (var number = 0; number < Points * Points; number++)
            {
                if (FindPoint(order[i].Drawable, new Vector2(number % Points + 0.5f, number / Points + 0.5f) / Points) is not { } point) continue;
                all++;
                if (IsSeen(point, order[(i + 1)..])) seen++;
            }
        }
        return (float)seen / all;
    }

    /// <summary>The point of a drawn part at a share of its size; none where its picture has a hole.</summary>
    private Vector2? FindPoint(Drawable part, Vector2 share)
    {
        if (part is Skeleton)
        {
            var inBody = part.Transform.PointToWorld(new Vector3(Body.Min + Body.Size * share, 0));
            return new Vector2(inBody.X, inBody.Y);
        }
        var point = part.WorldBounds.Min + part.WorldBounds.Size * share;
        return part is Picture picture && IsPainted(picture, point) ? point : null;
    }

    private bool IsSeen(Vector2 point, ReadOnlySpan<DrawEntry> before)
    {
        var seenAt = Camera.Level!.WorldToScreen(new Vector3(point, 0));
        var onScreen = new Vector2(seenAt.X, seenAt.Y);
        if (!Screen.Seen.Contains(onScreen)) return false;
        foreach (var entry in before)
            if (entry.Drawable is { Color.A: > 0.5f } thing && thing.WorldBounds.Contains(entry.InLevel ? point : onScreen)
                && (thing is Picture picture ? thing.Object.GetAbove<Character>() is null && IsPainted(picture, point) : thing is Image { Sprite: not null } && !entry.InLevel))
                return false;
        return true;
    }

    private bool IsPainted(Picture picture, Vector2 point)
    {
        var own = picture.Transform.PointToLocal(new Vector3(point, 0)) * ScreenMetrics.UnitsPerLevelUnit;
        return picture.Sprite is { } sprite && _paint.IsAt(sprite, new Vector2(own.X, own.Y));
    }
}
