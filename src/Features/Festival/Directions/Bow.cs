using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Leads flying things in a bow past the middle of what the player sees, so that they are noticed.</summary>
internal static class Bow
{
    private const int Points = 30;
    private const float Nearby = 0.00001f;

    /// <param name="bend">How far the flying thing's curved way bends from the middle of what the player sees.</param>
    /// <param name="speed">How fast the thing flies, in units a second.</param>
    public static void Lead(DynamicUiElementsSequence flight, Vector3 start, Vector3 middle, Vector3 end, float bend, float speed)
    {
        var way = end - start;
        var turn = way.Length() > Nearby ? Vector3.Normalize(way) * bend : Vector3.Zero;
        var path = BezierUtils.GetPoints(new BezierCubicDataInfo(start, middle - turn, middle + turn, end, Points));
        // An animation that has never played has no movements yet: they are made before their path is set.
        flight.Create();
        foreach (var move in flight.GetAllTweens<AnchoredPathMoveUiAnimationTween>())
            (move.MoveUiSettings.Path, move.MoveUiSettings.Duration) = (path, BezierUtils.GetMagnitude(path) / speed);
    }
}
