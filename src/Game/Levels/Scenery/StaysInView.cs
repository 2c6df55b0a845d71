namespace Farmstead.Levels;

/// <summary>Moves a label in the level aside as far as it takes to be read as a whole.</summary>
public sealed class StaysInView : Component
{
    /// <summary>Left free at the edges of the screen.</summary>
    private const float Margin = 0.2f;

    private Vector3 _place;

    protected override void OnCreated()
    {
        base.OnCreated();
        _place = Transform.LocalPosition;
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (Camera.Level is not { } camera) return;
        Transform.LocalPosition = _place;
        var half = Rectangle.Size.X / 2 / ScreenMetrics.UnitsPerLevelUnit + Margin;
        var left = camera.ScreenToWorld(Vector2.Zero).X + half;
        var right = camera.ScreenToWorld(Screen.Size).X - half;
        var place = Transform.Position;
        Transform.Position = place with { X = Math.Clamp(place.X, left, Math.Max(left, right)) };
    }
}
