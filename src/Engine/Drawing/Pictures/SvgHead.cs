using System.Globalization;
using System.Xml;

namespace Farmstead.Engine;

/// <summary>What the first tag of an SVG file says about the picture: enough for layout, long before anything is drawn.</summary>
internal sealed class SvgHead(Vector2 size)
{
    /// <summary>Stands for the first tag of a picture that cannot be read.</summary>
    public static readonly SvgHead Broken = new(new Vector2(100));

    /// <summary>
    /// The largest width or height of an SVG picture: twice what the highest screen shows. A picture takes four bytes for each
    /// pixel.
    /// </summary>
    private const float LargestSide = 4800;

    public Vector2 Size { get; } = size;

    public Vector2 Pivot { get; private set; } = new(0.5f);

    public Insets Slice { get; private set; }

    public Color? Outline { get; private set; }

    public Sway? Sway { get; private set; }

    public static SvgHead Read(Stream file)
    {
        using var reader = XmlReader.Create(file, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
        reader.MoveToContent();
        var box = Numbers(reader["viewBox"], 4);
        var width = reader["width"] is { } w ? Number(w) : box?[2];
        var height = reader["height"] is { } h ? Number(h) : box?[3];
        if (width is not > 0 || height is not > 0)
            throw new FormatException("its size is not given in width and height or viewBox.");
        if (width > LargestSide || height > LargestSide)
            throw new FormatException($"it is {width} x {height} units large; the screen has 1080 x 2400.");
        var head = new SvgHead(new Vector2(width.Value, height.Value));
        head.ReadMarks(reader, box ?? [0, 0, head.Size.X, head.Size.Y]);
        return head;
    }

    private void ReadMarks(XmlReader reader, float[] box)
    {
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
