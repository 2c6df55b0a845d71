namespace Farmstead.Engine;

/// <summary>How fog grows from its start to its end.</summary>
public enum FogMode
{
    /// <summary>Fog that gets thicker by the same amount with each step.</summary>
    Linear = 1,

    /// <summary>Fog that is thickest right behind its start.</summary>
    Exponential = 2,

    /// <summary>Fog that is thin at first and then thickens all at once.</summary>
    ExponentialSquared = 3,
}

public enum AmbientMode
{
    Skybox = 0,
    Gradient = 1,
    Color = 3,
}

/// <summary>
/// Mist over the level: the higher a thing stands in the picture, the farther away it is, and the paler. It begins at the height
/// <paramref name="Start"/> and hides as much as <paramref name="Density"/> says, at most 1, from <paramref name="End"/> on.
/// </summary>
[Authored(Signed = true)]
public record struct Fog(bool IsOn, Color Color, FogMode Mode, [property: Authored(Most = 1)] float Density, float Start, float End)
{
    internal readonly bool IsSeen => IsOn && Density > 0 && End > Start;

    /// <summary>How much the fog hides of a thing that stands at a height.</summary>
    internal readonly float At(float height)
    {
        var way = Math.Clamp((height - Start) / (End - Start), 0, 1);
        var share = Mode switch
        {
            FogMode.Exponential => 1 - (1 - way) * (1 - way) * (1 - way),
            FogMode.ExponentialSquared => way * way * (3 - 2 * way),
            _ => way,
        };
        return Math.Min(Density, 1) * share;
    }
}

/// <summary>
/// The light of a place. Locations carry and exchange these values. Drawn pictures bring their light with them, so only the fog
/// changes what is seen.
/// </summary>
public sealed class SceneLook
{
    public Material? Sky { get; set; }

    public Fog Fog { get; set; } = new(false, Color.White, FogMode.Linear, 0.01f, 0, 300);

    public AmbientMode AmbientMode { get; set; }

    /// <summary>
    /// The colours of a place's light from above, from the sides and from below; light of one colour uses the first.
    /// </summary>
    public (Color Above, Color Sides, Color Below) Ambient { get; set; } = (Color.White, Color.White, Color.White);

    public float AmbientIntensity { get; set; } = 1;

    /// <summary>
    /// The painted light of all things that brought some into the scene. They know theirs by its place in this list.
    /// </summary>
    public IReadOnlyList<Lightmap> Lightmaps { get; private set; } = [];

    public LightmapsMode LightmapsMode { get; private set; }

    /// <summary>
    /// Rises with each change of the painted light, so that whatever lies in it can tell cheaply whether it is up to date.
    /// </summary>
    internal int LightmapsVersion { get; private set; }

    public void SetLightmaps(IReadOnlyList<Lightmap> lightmaps, LightmapsMode mode)
    {
        (Lightmaps, LightmapsMode) = (lightmaps, mode);
        LightmapsVersion++;
    }

    internal PaintedLight LightAt(int index, Vector4 scaleOffset)
    {
        var light = Lightmaps[index];
        var direction = LightmapsMode == LightmapsMode.CombinedDirectional ? light.Direction : null;
        return new PaintedLight(
            light.Color.File, direction?.File, light.ShadowMask?.File,
            new Area(scaleOffset.Z, scaleOffset.W, scaleOffset.X, scaleOffset.Y));
    }
}
