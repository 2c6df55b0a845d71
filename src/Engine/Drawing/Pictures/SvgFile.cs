using System.Globalization;
using System.Text;
using System.Xml;

namespace Farmstead.Engine;

/// <summary>What the first tag of an SVG file says about the picture: enough for layout, long before anything is drawn.</summary>
internal sealed class SvgFile
{
    /// <summary>
    /// The largest width or height of an SVG picture: twice what the highest screen shows. A picture takes four bytes for each
    /// pixel.
    /// </summary>
    private const float LargestSide = 4800;

    private static readonly Vector2 BrokenSize = new(100);

    private readonly string? _folder;
    private readonly byte[]? _source;

    /// <param name="source">The text that describes the picture, where it does not stand in a file of its own.</param>
    public SvgFile(string folder, string path, string? source = null)
    {
        Path = path;
        _folder = folder;
        _source = source is null ? null : Encoding.UTF8.GetBytes(source);
        try
        {
            Read();
        }
        catch (Exception exception)
            when (exception is IOException or XmlException or FormatException or UnauthorizedAccessException)
        {
            Break(exception.Message);
        }
    }

    private SvgFile(string fullPath) => Path = fullPath;

    public string Path { get; }

    /// <summary>
    /// The picture's whole path. The path is not kept: there are thousands of pictures, and each is read only now and then.
    /// </summary>
    private string FullPath => _folder is null ? Path : System.IO.Path.Combine(_folder, Path + ".svg");

    /// <summary>The size of the vector drawing in units of the virtual screen.</summary>
    public Vector2 Size { get; private set; }

    public Vector2 Pivot { get; set; } = new(0.5f);

    public Insets Slice { get; private set; }

    /// <summary>The colour of the strong line around the whole drawing, where it has one.</summary>
    public Color? Outline { get; private set; }

    /// <summary>How the wind bends the picture; none for what stands still.</summary>
    public Sway? Sway { get; private set; }

    /// <summary>Whether the picture's file cannot be read: a striped square is then shown in its place.</summary>
    public bool IsBroken { get; private set; }

    /// <summary>Reads a drawing's file for checks: where the game would show stripes, this throws.</summary>
    public static SvgFile Open(string fullPath)
    {
        var file = new SvgFile(fullPath);
        file.Read();
        return file;
    }

    public void Break(string reason)
    {
        if (IsBroken) return;
        IsBroken = true;
        if (Size.X <= 0 || Size.Y <= 0) Size = BrokenSize;
        Log.Error($"{Path}.svg cannot be shown: {reason}");
    }

    private void Read()
    {
        var settings = new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore };
        using var file = _source is null ? File.OpenRead(FullPath) : (Stream)new MemoryStream(_source);
        using var reader = XmlReader.Create(file, settings);
        reader.MoveToContent();
        var box = Numbers(reader["viewBox"], 4);
        var width = reader["width"] is { } w ? Number(w) : box?[2];
        var height = reader["height"] is { } h ? Number(h) : box?[3];
        if (width is not > 0 || height is not > 0)
            throw new FormatException("its size is not given in width and height or viewBox.");
        if (width > LargestSide || height > LargestSide)
            throw new FormatException($"it is {width} x {height} units large; the screen has 1080 x 2400.");
        Size = new Vector2(width.Value, height.Value);
        box ??= [0, 0, Size.X, Size.Y];
        if (Numbers(reader["data-pivot"], 2) is { } pivot)
            Pivot = new Vector2((pivot[0] - box[0]) / box[2], 1 - (pivot[1] - box[1]) / box[3]);
        if (reader["data-outline"] is { } line)
            Outline = Color.TryParse(line, out var color) ? color : throw new FormatException($"\"{line}\" should be a colour.");
        if (Numbers(reader["data-slice"], 4) is { } slice)
        {
            var scale = Size / new Vector2(box[2], box[3]);
            Slice = new Insets(slice[0] * scale.X, slice[1] * scale.Y, slice[2] * scale.X, slice[3] * scale.Y);
        }
        if (reader["data-sway"] is { } sway) Sway = ReadSway(sway, box);
    }

    /// <summary>
    /// Reads how far a gust bends the picture: of what stands on its pivot or hangs from it, the farther end; or the heights in
    /// the drawing follow between which it bends.
    /// </summary>
    private Sway ReadSway(string text, float[] box)
    {
        var picture = new Area(-Size * Pivot, Size);
        if (!text.Contains(' '))
            return new Sway(Number(text), 0, picture.Max.Y > -picture.Min.Y ? picture.Max.Y : picture.Min.Y, picture);
        var numbers = Numbers(text, 3)!;
        return new Sway(numbers[0], HeightOf(numbers[1]), HeightOf(numbers[2]), picture);

        float HeightOf(float y) => picture.Max.Y - (y - box[1]) * Size.Y / box[3];
    }

    /// <summary>The whole text that describes the picture, as its file holds it.</summary>
    public byte[] ReadAll() => _source ?? File.ReadAllBytes(FullPath);

    private static float[]? Numbers(string? text, int count)
    {
        if (text is null) return null;
        var parts = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        return parts.Length == count
            ? Array.ConvertAll(parts, Number)
            : throw new FormatException($"\"{text}\" should be {count} numbers.");
    }

    private static float Number(string text) =>
        float.Parse(text.EndsWith("px", StringComparison.Ordinal) ? text[..^2] : text, CultureInfo.InvariantCulture);
}
