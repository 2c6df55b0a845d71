using System.Security.Cryptography;
using System.Text;

namespace Farmstead.Engine;

/// <summary>
/// The map from the identifiers that asset links hold to the assets' paths. Nobody writes identifiers by hand: each is computed
/// from the path.
/// </summary>
public static class GuidsFile
{
    public const string Name = "guids";

    /// <summary>The 32 characters that stand for the asset of a path.</summary>
    public static string IdOf(string path) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(path)));

    /// <summary>
    /// Writes a line for every asset and picture: the identifier, directly followed by a project path. Readers go by
    /// "Resources/" and, for templates, by ".prefab", whatever the files are called.
    /// </summary>
    public static void Write(IDisk disk, ContentStore content)
    {
        var lines = new StringBuilder();
        foreach (var (path, isTemplate) in content.Reader.ListAll())
            lines.AppendLine($"{IdOf(path)}content/Resources/{path}{(isTemplate ? ".prefab" : ".asset")}");
        var text = Encoding.UTF8.GetBytes(lines.ToString());
        content.Guids = text;
        try
        {
            if (disk.Read(Name)?.AsSpan().SequenceEqual(text) != true) disk.Replace(Name, text);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The game itself does without the file.
            Log.Warning($"{Name} cannot be written: {exception.Message}");
        }
    }
}
