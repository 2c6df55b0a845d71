namespace Farmstead.Levels;

/// <summary>
/// Moves a label in the level aside as far as it takes to be read as a whole, also between the buttons at both edges. It may rise
/// meanwhile.
/// </summary>
public sealed class StaysInView : Component
{
    /// <summary>The room that is left free between a label and the edges of the window.</summary>
    private const float Margin = 0.2f;

    /// <summary>Where a label in the level belongs, from left to right, before it is moved to stay on the screen.</summary>
    private float _place;

    protected override void OnCreated() => _place = Transform.LocalPosition.X;

    protected override void OnLateUpdate()
    {
        if (Camera.Level is not { } camera) return;
        var parent = Transform.Parent!;
        var place = parent.PointToWorld(Transform.LocalPosition with { X = _place });
        var half = Rectangle.Size / 2 / ScreenMetrics.UnitsPerLevelUnit;
        var aside = half.X + Margin + LevelEdges.FindButtons(place.Y + half.Y) - LevelEdges.Beside;
        var (left, right) = (camera.ScreenToWorld(Vector2.Zero).X + aside, camera.ScreenToWorld(Screen.Size).X - aside);
        var seen = parent.PointToLocal(place with { X = Math.Clamp(place.X, left, Math.Max(left, right)) }).X;
        if (seen != Transform.LocalPosition.X) Transform.LocalPosition = Transform.LocalPosition with { X = seen };
    }
}
