namespace Farmstead.Core;

/// <summary>A fog that several places share.</summary>
public sealed class FogConfigurationConfig : ConfigAsset
{
    [Authored] public Fog Configuration { get; private set; }
}
