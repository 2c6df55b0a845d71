using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Whoever arrives finds the level in mist, which lifts.</summary>
public sealed class MistLevelExt : LocalLevelExt
{
    [Authored] private FogConfigurationConfig _fog = null!;

    /// <summary>Seconds until the mist has gone.</summary>
    [Authored] private float _duration = 30;

    /// <summary>How often the level is in mist, 0 to 1.</summary>
    [Authored(Most = 1)] private float _chance = 1;

    protected override void InitializeImpl()
    {
        if (_chance >= 1 || Chance.Value < _chance) RendererUtils.Apply(_fog);
    }

    public override void StartLevel()
    {
        if (RendererUtils.CurrentFogConfiguration == _fog.Configuration)
            RendererUtils.Apply(_fog.Configuration with { Density = 0 }, _duration);
    }
}
