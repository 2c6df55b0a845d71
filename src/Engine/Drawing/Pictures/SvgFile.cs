using System.Text;
using System.Xml;

namespace Farmstead.Engine;

/// <summary>
/// A vector picture. Its first tag is read when somebody asks what stands there, on whatever thread: content names hundreds of
/// pictures before the first of them is seen.
/// </summary>
internal sealed class SvgFile
{
    private readonly string? _folder;
    private readonly byte[]? _source;
    private readonly Vector2? _pivot;
    private readonly Lazy<SvgHead> _head;
    private bool _isBroken;

    /// <param name="source">The text that describes the picture, where it does not stand in a file of its own.</param>
    /// <param name="pivot">The picture's pivot, whatever its text says.</param>
    public SvgFile(string folder, string path, string? source = null, Vector2? pivot = null)
    {
        Path = path;
        _folder = folder;
        _pivot = pivot;
        _source = source is null ? null : Encoding.UTF8.GetBytes(source);
        _head = new Lazy<SvgHead>(ReadHead);
    }

    private SvgFile(string fullPath, SvgHead head)
    {
        Path = fullPath;
        _head = new Lazy<SvgHead>(head);
    }

    public string Path { get; }

    /// <summary>
    /// The picture's whole path. The path is not kept: there are thousands of pictures, and each is read only now and then.
    /// </summary>
    private string FullPath => _folder is null ? Path : System.IO.Path.Combine(_folder, Path + ".svg");

    /// <summary>The size of the vector drawing in units of the virtual screen.</summary>
    public Vector2 Size => _head.Value.Size;

    public Vector2 Pivot => _pivot ?? _head.Value.Pivot;

    public Insets Slice => _head.Value.Slice;

    /// <summary>The colour of the strong line around the whole drawing, where it has one.</summary>
    public Color? Outline => _head.Value.Outline;

    /// <summary>How the wind bends the picture; none for what stands still.</summary>
    public Sway? Sway => _head.Value.Sway;

    /// <summary>Whether the picture's file cannot be read: a striped square is then shown in its place.</summary>
    public bool IsBroken => _head.Value == SvgHead.Broken || _isBroken;

    /// <summary>Reads a drawing's file for checks: where the game would show stripes, this throws.</summary>
    public static SvgFile Open(string fullPath)
    {
        using var file = File.OpenRead(fullPath);
        return new SvgFile(fullPath, SvgHead.Read(file));
    }

    public void Break(string reason)
    {
        if (_isBroken) return;
        _isBroken = true;
        Log.Error($"{Path}.svg cannot be shown: {reason}");
    }

    /// <summary>The whole text that describes the picture, as its file holds it.</summary>
    public byte[] ReadAll() => _source ?? File.ReadAllBytes(FullPath);

    private SvgHead ReadHead()
    {
        try
        {
            using var file = _source is null ? File.OpenRead(FullPath) : (Stream)new MemoryStream(_source);
            return SvgHead.Read(file);
        }
        catch (Exception exception)
            when (exception is IOException or XmlException or FormatException or UnauthorizedAccessException)
        {
            Break(exception.Message);
            return SvgHead.Broken;
        }
    }
}
