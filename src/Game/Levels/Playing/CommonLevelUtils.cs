using Farmstead.Core;
using Farmstead.States;

namespace Farmstead.Levels;

/// <summary>Gives the scene the look of a location.</summary>
public static class CommonLevelUtils
{
    public static void ApplyLocationSettings(CommonLocationInfo location, CommonLevelCreateConfig config)
    {
        var look = EngineHost.Current.Drawing.Look;
        if (config.HasFlag(CommonLevelCreateConfig.ApplyLocationSkybox)) look.Sky = location.SkyboxMaterial;
        if (config.HasFlag(CommonLevelCreateConfig.ApplyLocationEnvironmentColor))
        {
            new AmbientConfiguration
            {
                AmbientMode = location.AmbientMode,
                EnvironmentColor = location.EnvironmentColor,
                EquatorColor = location.EquatorColor,
                GroundColor = location.GroundColor,
                AmbientIntensity = location.AmbientIntensity,
            }.Apply();
        }
        if (config.HasFlag(CommonLevelCreateConfig.ApplyLocationFog)) RendererUtils.Apply(location.FogConfiguration);
    }
}
