namespace Farmstead.Engine;

/// <summary>
/// The asset or scene whose file a value stands in: references in the value go by the names of that asset or scene.
/// </summary>
internal sealed class Source(string file, string asset)
{
    /// <summary>The name of a content file in messages.</summary>
    public string File { get; } = file;

    /// <summary>The asset's path, as references write it without the @.</summary>
    public string Asset { get; } = asset;

    public string Name { get; } = asset[(asset.LastIndexOf('/') + 1)..];

    /// <summary>The folder that "./" stands for in this content file, without a slash at the end.</summary>
    public string Folder { get; } = asset[..Math.Max(asset.LastIndexOf('/'), 0)];
}
