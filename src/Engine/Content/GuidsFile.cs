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

    private const int SealLength = 32;

    /// <summary>The identifier of an asset, 32 characters that follow from its path.</summary>
    public static string IdOf(string path) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(path)));

    /// <summary>
    /// Writes a line for every asset and picture: the identifier, directly followed by a project path. Readers go by
    /// "Resources/" and, for templates, by ".prefab", whatever the files are called. The last line, too short for an asset,
    /// seals the others and the content that they were made from: as long as it holds, no file needs to be read.
    /// </summary>
    public static void Write(IDisk disk, ContentStore content) => Write(disk, content, StampOf(content));

    internal static void Write(IDisk disk, ContentStore content, string stamp)
    {
        if (TryRead(disk) is { } known && known.Length > SealLength
            && known.AsSpan(^SealLength..).SequenceEqual(Seal(known.AsSpan(..^SealLength), stamp)))
        {
            content.Guids = known;
            return;
        }
        var lines = new StringBuilder();
        foreach (var (path, isTemplate) in content.Reader.ListAll())
            lines.AppendLine($"{IdOf(path)}content/Resources/{path}{(isTemplate ? ".prefab" : ".asset")}");
        var list = Encoding.UTF8.GetBytes(lines.ToString());
        byte[] text = [.. list, .. Seal(list, stamp)];
        content.Guids = text;
        try
        {
            disk.Replace(Name, text);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The game runs without the file of asset identifiers, so a warning is enough.
            Log.Warning($"{Name} cannot be written: {exception.Message}");
        }
    }

    /// <summary>A checksum of the list of identifiers and of the content that the list was made from.</summary>
    private static byte[] Seal(ReadOnlySpan<byte> list, string stamp)
    {
        using var seal = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        seal.AppendData(list);
        seal.AppendData(Encoding.UTF8.GetBytes(stamp));
        return Encoding.UTF8.GetBytes(Convert.ToHexStringLower(seal.GetHashAndReset()));
    }

    /// <summary>A text that changes as soon as a content file, or a class that content can name, has changed.</summary>
    internal static string StampOf(ContentStore content)
    {
        using var stamp = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        foreach (var assembly in content.Assemblies) stamp.AppendData(assembly.ManifestModule.ModuleVersionId.ToByteArray());
        var files = new DirectoryInfo(content.Folder).EnumerateFiles("*", SearchOption.AllDirectories);
        foreach (var file in files.OrderBy(static file => file.FullName, StringComparer.Ordinal))
            stamp.AppendData(Encoding.UTF8.GetBytes($"{file.FullName} {file.Length} {file.LastWriteTimeUtc.Ticks}\n"));
        return Convert.ToHexStringLower(stamp.GetHashAndReset());
    }

    private static byte[]? TryRead(IDisk disk)
    {
        try
        {
            return disk.Read(Name);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
