using System.Text;

namespace Farmstead.Core;

/// <summary>
/// Knows where assets lie, by their identifiers. The content tells, or else the file "guids": a line for each asset, the
/// identifier directly followed by the path.
/// </summary>
public static class GuidUtils
{
    public const int GuidLength = 32;
    public const string GuidsPath = "guids";

    private static readonly PerHost<Map> Known = new();

    /// <summary>The assets' paths by their identifiers.</summary>
    public static IReadOnlyDictionary<string, string> GuidMap => Known.Value.Paths;

    /// <summary>Reads the file of the assets' identifiers now; else that happens when the first path is looked for.</summary>
    public static void Parse() => _ = Known.Value;

    /// <summary>The path of the asset with an identifier; empty for an unknown identifier.</summary>
    public static string GuidToAssetPath(string guid) => Known.Value.Paths.GetValueOrDefault(guid, "");

    private sealed class Map
    {
        public Map()
        {
            if ((Content.Guids ?? Disk.Read(GuidsPath)) is not { } file)
            {
                Log.Error($"GuidMapper.Error can't find file : {GuidsPath}");
                return;
            }
            foreach (var line in Encoding.UTF8.GetString(file).AsSpan().EnumerateLines())
                if (line.Length > GuidLength) Paths[line[..GuidLength].ToString()] = line[GuidLength..].ToString();
        }

        public Dictionary<string, string> Paths { get; } = [];
    }
}
