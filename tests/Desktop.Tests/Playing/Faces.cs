using Farmstead.Cafe;
using Farmstead.Levels;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>Sees whose face is hidden: by a thing, an animal, a chest, a price or an offer. What people do to each other is not its business.</summary>
internal sealed class Faces
{
    /// <summary>Where the face of a figure is that looks to the right, measured from its feet.</summary>
    private static readonly Area Face = new(-0.08f, 0.85f, 0.4f, 0.32f);

    /// <summary>A face is looked at in so many points each way.</summary>
    private const int Points = 6;

    /// <summary>The share of a face's points that may be hidden.</summary>
    private const float Bearable = 0.4f;

    /// <summary>How far to each side the level itself reaches.</summary>
    private const float Edge = 5.4f;

    private readonly Paint _paint = new();

    /// <summary>Who was hidden at the last look, and by what.</summary>
    private HashSet<(Character Who, string What)> _hidden = [];

    public HashSet<string> Complaints { get; } = [];

    /// <summary>Call it once a second: whoever only passes behind something is seen again at the next look.</summary>
    public void Look(Level level, double time)
    {
        var order = EngineHost.Current.Drawing.Order.Entries;
        var hidden = new HashSet<(Character, string)>();
        for (var i = 0; i < order.Length; i++)
        {
            if (order[i].Drawable is not Skeleton { Rig.AssetPath: "Rigs/Villager" } figure || figure.Object.Get<Character>() is not { } person) continue;
            // Guests come from behind things, and pass below what visitors offer. On floes they wait for the next one to be free.
            if (person is { Impl: not EmployeeImpl, MovingController.IsMoving.Value: true } or { StateController.CurrentState: MoveToCounterForOrderState })
                continue;
            if (person.MovingController.IsLeaping || Math.Abs(person.Transform.Position.X) > Edge) continue;
            foreach (var entry in order[(i + 1)..])
            {
                if (!CanHide(entry) || IsOf(entry.Object, person) || !IsHidden(figure, entry)) continue;
                var what = Describe(entry.Object);
                hidden.Add((person, what));
                if (_hidden.Contains((person, what)))
                    Complaints.Add(FormattableString.Invariant($"{level.Name} after {time:0} s: {Describe(person)} at {person.Transform.Position.X:0.0}, {person.Transform.Position.Y:0.0} is hidden by {what}"));
            }
        }
        _hidden = hidden;
    }

    /// <summary>
    /// Whether a thing can hide a face. What people say, want and pay comes and goes, and parcels wait before everybody: those do
    /// not count.
    /// </summary>
    private static bool CanHide(in DrawEntry entry) => entry is { InLevel: true, Drawable.Color.A: > 0.5f } && IsShown(entry.Group) && entry.Drawable switch
    {
        Picture { Sprite: not null } => entry.Object.GetAbove<Economy.ContentBox>() is null && entry.Object.GetAbove<Economy.LateParcel>() is null,
        Skeleton figure => figure.Rig?.AssetPath != "Rigs/Villager",
        Image { Sprite: not null } => entry.Object.GetAbove<Economy.StationContainer>() is not null
            // Visitors who come or go only pass.
            || ((entry.Object.GetAbove<VipAwaitInGamePopup>() is not null || entry.Object.GetAbove<InvestorInGamePopup>() is not null)
                && entry.Object.GetAbove<Character>() is not { MovingController.IsMoving.Value: true }),
        _ => false,
    };

    /// <summary>Whether a thing is what somebody has on, or sits in.</summary>
    private static bool IsOf(SceneObject thing, Character person) =>
        thing.IsBelow(person.Object) || (thing.GetAbove<Character>() is { } car && person.Object.IsBelow(car.Object));

    private static bool IsShown(CanvasGroup? group)
    {
        for (var thing = group?.Object; thing is not null; thing = thing.Parent)
            if (thing.Get<CanvasGroup>() is { Alpha: < 0.5f }) return false;
        return true;
    }

    private bool IsHidden(Skeleton figure, in DrawEntry entry)
    {
        var (feet, size, side) = (figure.Transform.Position, figure.Transform.LocalToWorld.M22, figure.ScaleX);
        var bounds = entry.Drawable.WorldBounds;
        var count = 0;
        for (var i = 0; i < Points * Points; i++)
        {
            var inFace = Face.Min + Face.Size * new Vector2((i % Points + 0.5f) / Points, (i / Points + 0.5f) / Points);
            var point = new Vector2(feet.X + inFace.X * side * size, feet.Y + inFace.Y * size);
            if (bounds.Contains(point) && (entry.Drawable is not Picture picture || IsPainted(picture, point))) count++;
        }
        return count > Bearable * Points * Points;
    }

    private bool IsPainted(Picture picture, Vector2 point)
    {
        var own = picture.Transform.PointToLocal(new Vector3(point, 0)) * ScreenMetrics.UnitsPerLevelUnit;
        return _paint.IsAt(picture.Sprite!, new Vector2(own.X, own.Y));
    }

    private static string Describe(Character person) => ((Component?)person.Container)?.Object.Name ?? person.Name;

    /// <summary>Names the station, animal or thing of the level that a part belongs to.</summary>
    private static string Describe(SceneObject part)
    {
        var whole = part;
        while (whole.Parent is { Name: not ("scenery" or "stations" or "animals" or "figures" or "spawned"), Parent: not null } above) whole = above;
        return whole == part ? part.Name : $"{part.Name} of {whole.Name}";
    }
}
