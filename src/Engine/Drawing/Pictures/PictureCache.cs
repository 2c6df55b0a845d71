using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Svg.Skia;

namespace Farmstead.Engine;

/// <summary>
/// Keeps rasterised pictures in files, so that only the first start has to read drawings. A file's name is a digest of all that
/// its pixels depend on; nothing ever gets stale. Any thread may use it.
/// </summary>
internal sealed class PictureCache
{
    private const long MostBytes = 64_000_000;

    // Another version of the drawing library may draw pictures differently. The first number rises when our own filters change, or
    // the form of the files.
    private static readonly byte[] Version = Encoding.UTF8.GetBytes($"6 {typeof(SKSvg).Assembly.GetName().Version}");

    private readonly string? _folder;

    /// <summary>Bytes that stay free on the disk: the player's farm needs them more.</summary>
    private readonly long _reserve;

    private int _isTidy;
    private int _hasWarned;

    /// <param name="folder">None: nothing is kept.</param>
    /// <param name="reserve">With fewer free bytes than these on the disk, no pictures are kept, and those that are there go.</param>
    public PictureCache(string? folder, long reserve = 100_000_000)
    {
        (_folder, _reserve) = (folder, reserve);
        if (Directory.Exists(folder)) TryMakeRoom(folder);
    }

    public string KeyOf(ReadOnlySpan<byte> drawing, SpriteLook look, float pixelsPerUnit)
    {
        if (_folder is null) return "";
        using var digest = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        digest.AppendData(Version);
        digest.AppendData(drawing);
        digest.AppendData(Encoding.UTF8.GetBytes(look.Style ?? ""));
        digest.AppendData(MemoryMarshal.AsBytes<float>([pixelsPerUnit, (float)look.Filter]));
        if (look.Light is { } light)
        {
            foreach (var file in light.Files) digest.AppendData(file.ReadAll());
            digest.AppendData(MemoryMarshal.AsBytes<Area>([light.Part]));
        }
        return Convert.ToHexStringLower(digest.GetHashAndReset().AsSpan(0, 16));
    }

    public bool Has(string key) => _folder is null || File.Exists(Path.Combine(_folder, key));

    public PixelBlock? Read(string key)
    {
        if (_folder is null) return null;
        try
        {
            var path = Path.Combine(_folder, key);
            return File.Exists(path) ? PackedPixels.Unpack(File.ReadAllBytes(path)) : null;
        }
        catch (Exception)
        {
            // A kept picture that is damaged or out of reach, in whatever way, is drawn again.
            return null;
        }
    }

    /// <summary>Writes the pixels of a picture into a file and disposes them.</summary>
    public void Keep(string key, PixelBlock block)
    {
        using (block)
            if (_folder is not null) Write(_folder, key, block);
    }

    private void Write(string target, string key, PixelBlock block)
    {
        try
        {
            Directory.CreateDirectory(target);
            if (!TryMakeRoom(target)) return;
            if (Interlocked.Exchange(ref _isTidy, 1) == 0) Tidy(target);
            // The picture is written under another name first: a program that ends now must not leave half a picture.
            var unfinished = Path.Combine(target, Path.GetRandomFileName());
            File.WriteAllBytes(unfinished, PackedPixels.Pack(block));
            File.Move(unfinished, Path.Combine(target, key), overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            if (Interlocked.Exchange(ref _hasWarned, 1) == 0)
                Log.Warning($"Pictures cannot be kept for the next start: {exception.Message}");
        }
    }

    /// <summary>Throws all kept pictures away when the disk is nearly full.</summary>
    /// <returns>Whether there is room for more.</returns>
    private bool TryMakeRoom(string target)
    {
        if (new FolderDisk(target).FreeBytes >= _reserve) return true;
        try
        {
            foreach (var file in Directory.EnumerateFiles(target)) File.Delete(file);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Another program holds a picture, or somebody else's game has left it.
        }
        return false;
    }

    /// <summary>Throws the oldest picture files out when there are too many; windows of every size leave some.</summary>
    private static void Tidy(string target)
    {
        // Another running copy of the game may tidy up the same folder of pictures at the same time.
        var files = new DirectoryInfo(target).GetFiles().Where(static file => file.Exists).ToList();
        var bytes = files.Sum(static f => f.Length);
        foreach (var file in files.OrderBy(static f => f.LastWriteTimeUtc))
        {
            if (bytes <= MostBytes) return;
            bytes -= file.Length;
            file.Delete();
        }
    }
}
