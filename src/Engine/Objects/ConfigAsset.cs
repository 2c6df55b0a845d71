namespace Farmstead.Engine;

/// <summary>Data that designers write, one object per file and process: compared by identity, shared by everybody.</summary>
public abstract class ConfigAsset : EngineObject
{
    /// <summary>The path of the asset below the content's resources, without ending.</summary>
    public string AssetPath { get; internal set; } = "";
}
