/*
 * Copies the sky, ambient light and fog of a location into the look used for drawing, each only if
 * its flag is set; a part without its flag keeps what was there before.
 */
namespace Farmstead.Levels;

/// <summary>Gives the scene the look of a place.</summary>
public static class CommonLevelUtils
{
    public static void ApplyLocationSettings(CommonLocationInfo location, CommonLevelCreateConfig config)
    {
        var look = EngineHost.Current.Drawing.Look;
        if (config.HasFlag(CommonLevelCreateConfig.ApplyLocationSkybox)) look.Sky = location.SkyboxMaterial;
        if (config.HasFlag(CommonLevelCreateConfig.ApplyLocationEnvironmentColor))
        {
            look.AmbientMode = location.AmbientMode;
            // The mode decides which values are written: the intensity for Skybox, the three
            // colours for any other. Those not written keep their earlier values.
            if (location.AmbientMode == AmbientMode.Skybox) look.AmbientIntensity = location.AmbientIntensity;
            else look.Ambient = (location.EnvironmentColor, location.EquatorColor, location.GroundColor);
        }
        if (config.HasFlag(CommonLevelCreateConfig.ApplyLocationFog)) look.Fog = location.FogConfiguration;
    }
}
