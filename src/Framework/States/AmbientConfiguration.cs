namespace Farmstead.States;

/// <summary>The settings of the light that falls on everything in a scene from all sides.</summary>
[Authored]
public sealed class AmbientConfiguration
{
    public AmbientMode AmbientMode { get; set; } = AmbientMode.Color;

    /// <summary>The light from above, or from everywhere.</summary>
    public Color EnvironmentColor { get; set; } = Color.White;

    /// <summary>The colour of the light that falls on objects from the sides.</summary>
    public Color EquatorColor { get; set; } = Color.White;

    /// <summary>The colour of the light that falls on objects from below.</summary>
    public Color GroundColor { get; set; } = Color.White;

    /// <summary>How bright a sky makes things.</summary>
    public float AmbientIntensity { get; set; } = 1;

    public void Apply()
    {
        var look = EngineHost.Current.Drawing.Look;
        look.AmbientMode = AmbientMode;
        if (AmbientMode == AmbientMode.Skybox) look.AmbientIntensity = AmbientIntensity;
        else look.Ambient = (EnvironmentColor, EquatorColor, GroundColor);
    }
}
