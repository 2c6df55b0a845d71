using System.Text;
using System.Text.RegularExpressions;
using System.Xml;

namespace Farmstead.Engine;

/// <summary>
/// A vector picture. Its first tag is read when somebody asks what stands there, on whatever thread: content names hundreds of
/// pictures before the first of them is seen.
/// </summary>
internal sealed partial class SvgFile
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

    /// <summary>The whole text that describes the picture, with what it takes from others, as in href="Things.svg#tree".</summary>
    public byte[] ReadAll()
    {
        var drawing = _source ?? File.ReadAllBytes(FullPath);
        return drawing.AsSpan().IndexOf(".svg#"u8) < 0 ? drawing : Encoding.UTF8.GetBytes(AddThings(Encoding.UTF8.GetString(drawing)));
    }

    /// <summary>Adds the definitions of all drawings that this one names. They come last: mistakes are told with their lines.</summary>
    private string AddThings(string drawing)
    {
        var folder = System.IO.Path.GetDirectoryName(FullPath)!;
        var things = OtherDrawing().Matches(drawing).Select(static other => other.Value).Distinct()
            .Select(other => Definitions().Match(File.ReadAllText(System.IO.Path.Combine(folder, other))).Value);
        return OtherDrawing().Replace(drawing, "").Replace("</svg>", string.Concat([.. things, "</svg>"]), StringComparison.Ordinal);
    }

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

    /// <summary>Finds the file in a reference to something in another drawing.</summary>
    [GeneratedRegex("""(?<=href="|url\()[^"#()]+\.svg(?=#)""")]
    private static partial Regex OtherDrawing();

    [GeneratedRegex("<defs>.*</defs>", RegexOptions.Singleline)]
    private static partial Regex Definitions();
}
