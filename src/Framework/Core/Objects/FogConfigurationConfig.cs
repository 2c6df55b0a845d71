/*
 * Holds one authored fog and reports settings that would leave it unseen.
 */
namespace Farmstead.Core;

/// <summary>A fog that several places share.</summary>
public sealed class FogConfigurationConfig : ConfigAsset, ISelfChecking
{
    [Authored] public Fog Configuration { get; private set; }

    public IEnumerable<string> FindMistakes()
    {
        // An end equal to the start is reported too: 10 and 10 fails.
        if (Configuration is not { IsOn: true, Density: > 0 } || Configuration.End <= Configuration.Start)
            yield return "Nobody would see this mist: it needs \"isOn\", a \"density\" above 0, and an \"end\" above its \"start\".";
    }
}
