namespace Farmstead.Engine;

public enum FogMode
{
    Linear = 1,
    Exponential = 2,
    ExponentialSquared = 3,
}

public enum AmbientMode
{
    Skybox = 0,
    Gradient = 1,
    Color = 3,
}

/// <summary>Haze between the camera and what is far away.</summary>
[Authored]
public record struct Fog(bool IsOn, Color Color, FogMode Mode, float Density, float Start, float End);

/// <summary>
/// The light of a place. Locations carry and exchange these values; drawn pictures bring their light with them, so nothing of it
/// changes what is seen.
/// </summary>
public sealed class SceneLook
{
    public Material? Sky { get; set; }

    public Fog Fog { get; set; } = new(false, Color.White, FogMode.Linear, 0.01f, 0, 300);

    public AmbientMode AmbientMode { get; set; }

    /// <summary>The colours from above, from the sides and from below; one colour uses the first.</summary>
    public (Color Above, Color Sides, Color Below) Ambient { get; set; } = (Color.White, Color.White, Color.White);

    public float AmbientIntensity { get; set; } = 1;
}
