using System.Runtime.InteropServices;

namespace Farmstead.Cafe;

/// <summary>Knows where all figures will be seen in the next moments, and how much they would hide of each other there.</summary>
internal sealed class CrowdForesight
{
    /// <summary>Two figures who are drawn farther apart than this, sideways and in depth, hide nothing of each other.</summary>
    private static readonly Vector2 Figure = new(0.95f, 1.75f);

    /// <summary>The moments at which people look ahead, in seconds from now, and how much each of them counts.</summary>
    private static readonly (float Time, float Weight)[] Moments = [(0.05f, 1), (0.15f, 1), (0.3f, 0.8f), (0.5f, 0.5f)];

    /// <summary>For each moment, where each figure is drawn then, and its size.</summary>
    private readonly List<(Vector2 Place, float Size)>[] _figures = [.. Moments.Select(static _ => new List<(Vector2, float)>())];

    /// <summary>
    /// For each moment, where those are drawn whom a figure may meet that looks for a better place, and how close it must come to
    /// them to hide anything.
    /// </summary>
    private readonly List<(Vector2 Place, Vector2 Reach)>[] _near = [.. Moments.Select(static _ => new List<(Vector2, Vector2)>())];

    public static int Count => Moments.Length;

    public static float TimeOf(int moment) => Moments[moment].Time;

    /// <summary>Where a figure will be after so many seconds if it does not step aside.</summary>
    public static Vector2 FindWay(CharacterMovingController mover, float time) => Flat(mover.FindPlaceAfter(time));

    /// <summary>Where a figure will be after so many seconds if it stays as far beside its way as now.</summary>
    public static Vector2 FindPlace(CharacterMovingController mover, float time) => FindWay(mover, time) + Flat(mover.Sidestep);

    public static Vector2 Flat(Vector3 place) => new(place.X, place.Y);

    public void Clear()
    {
        foreach (var figures in _figures) figures.Clear();
    }

    /// <summary>Adds somebody who stays where they are.</summary>
    public void Add(Vector3 place, float size)
    {
        foreach (var figures in _figures) figures.Add((Flat(place), size));
    }

    /// <summary>Adds somebody who goes on as before.</summary>
    public void Add(CharacterMovingController mover, float size)
    {
        Add(mover.CurrentPosition, size);
        Refresh(_figures[0].Count - 1, mover);
    }

    /// <summary>Looks again where a figure goes that has just stepped aside.</summary>
    public void Refresh(int index, CharacterMovingController mover)
    {
        for (var moment = 0; moment < Moments.Length; moment++)
            _figures[moment][index] = (FindPlace(mover, Moments[moment].Time), _figures[moment][index].Size);
    }

    /// <summary>
    /// Notes whom a figure may meet at one of the moments if it is no farther from a place than so much: few, while it may try
    /// many places there.
    /// </summary>
    public void LookRound(int index, int moment, Vector2 place, Vector2 room)
    {
        var near = _near[moment];
        near.Clear();
        var figures = CollectionsMarshal.AsSpan(_figures[moment]);
        var size = figures[index].Size;
        for (var other = 0; other < figures.Length; other++)
        {
            var reach = Figure * ((size + figures[other].Size) / 2);
            var gap = Vector2.Abs(place - figures[other].Place) - room;
            if (Vector2.LessThanAll(gap, reach) && other != index) near.Add((figures[other].Place, reach));
        }
    }

    /// <summary>
    /// How much the figure that has looked round last would hide of others, or they of it, if it were at a place at that moment.
    /// </summary>
    public float FindHidden(int moment, Vector2 place)
    {
        var sum = 0f;
        foreach (var (other, reach) in CollectionsMarshal.AsSpan(_near[moment]))
        {
            var gap = Vector2.Abs(place - other);
            if (!Vector2.LessThanAll(gap, reach)) continue;
            var way = gap / reach;
            var share = (1 - way.X) * (1 - way.Y);
            // To hide one person by half is worse than to hide two by a quarter.
            sum += share * share;
        }
        return sum * Moments[moment].Weight;
    }
}
