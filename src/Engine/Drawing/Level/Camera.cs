namespace Farmstead.Engine;

/// <summary>
/// Shows the level. The middle of the screen is the camera's own place. The interface has a camera of its own, whose world unit
/// is one unit of the virtual screen.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>The height of the screen that <see cref="Size"/> is meant for; higher screens show more of the level.</summary>
    private const float ReferenceHeight = 1920;

    /// <summary>Half the height of what is seen on a screen of 1080 x 1920, in level units.</summary>
    [Authored] public float Size { get; set; } = ReferenceHeight / 2 / ScreenMetrics.UnitsPerLevelUnit;

    [Authored] public bool IsOrthographic { get; set; } = true;

    /// <summary>The opening angle from top to bottom in degrees, while the camera is not orthographic.</summary>
    [Authored] public float FieldOfView { get; set; } = 60;

    /// <summary>The colour that is seen where the level has nothing.</summary>
    [Authored] public Color Background { get; set; } = new(0.66f, 0.87f, 0.38f);

    /// <summary>The camera of the interface: points of its world are points of the virtual screen.</summary>
    [Authored] public bool ShowsInterface { get; private set; }

    /// <summary>The size of the screen, in units of the virtual screen.</summary>
    public Vector2 ScreenSize => Screen.Size;

    /// <summary>The camera that shows the level now; the last one that was switched on.</summary>
    public static Camera? Level => EngineHost.Current.Drawing.LevelCameras is [.., var last] ? last : null;

    private float Zoom
    {
        get
        {
            var half = IsOrthographic ? Size : MathF.Tan(FieldOfView / 2 * MathF.PI / 180) * Math.Abs(Transform.Position.Z);
            return ReferenceHeight / 2 / Math.Max(half, 0.001f);
        }
    }

    /// <summary>Leads from the world of the level to the virtual screen.</summary>
    internal Matrix3x2 View
    {
        get
        {
            if (ShowsInterface) return Matrix3x2.Identity;
            var position = Transform.Position;
            return Matrix3x2.CreateTranslation(-position.X, -position.Y)
                * Matrix3x2.CreateRotation(-Transform.WorldAngles.Z * MathF.PI / 180)
                * Matrix3x2.CreateScale(Zoom)
                * Matrix3x2.CreateTranslation(Screen.Size / 2);
        }
    }

    /// <summary>Where on the virtual screen a point is seen; z is the distance in front of the camera.</summary>
    public Vector3 WorldToScreen(Vector3 world) =>
        new(Vector2.Transform(new Vector2(world.X, world.Y), View), world.Z - Transform.Position.Z);

    public Area WorldToScreen(Area world) => world.Transform(View);

    /// <summary>The place of the world that is seen at a point of the screen, z in front of the camera.</summary>
    public Vector3 ScreenToWorld(Vector3 screen) =>
        new(ScreenToWorld(new Vector2(screen.X, screen.Y)), screen.Z + Transform.Position.Z);

    public Vector2 ScreenToWorld(Vector2 screen) =>
        Matrix3x2.Invert(View, out var back) ? Vector2.Transform(screen, back) : screen;

    /// <summary>As <see cref="WorldToScreen(Vector3)"/>, but as a share of the screen from its lower left.</summary>
    public Vector3 WorldToViewport(Vector3 world) => WorldToScreen(world) / new Vector3(Screen.Size, 1);

    protected internal override void OnEnabled()
    {
        if (!ShowsInterface) EngineHost.Current.Drawing.LevelCameras.Add(this);
    }

    protected internal override void OnDisabled() => EngineHost.Current.Drawing.LevelCameras.Remove(this);
}
