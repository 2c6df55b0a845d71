using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Farmstead.Engine;

/// <summary>
/// Cuts the parts of a figure out of its drawing, each as a picture of its own. All parts have the size of the whole drawing
/// and their pivot at its 0,0, so that they fit together without any further numbers; the atlas keeps only what is painted.
/// </summary>
internal sealed partial class FigureArt
{
    private readonly Dictionary<string, Lazy<Part>?> _parts = [];
    private readonly string _path;
    private readonly Vector2 _size;
    private readonly Vector2 _pivot;

    private FigureArt(Sprite art, float lines)
    {
        _path = art.AssetPath;
        var root = XElement.Load(Path.Combine(Content.Folder, $"{art.AssetPath}.svg"));
        var box = ((string?)root.Attribute("viewBox") ?? throw new InvalidDataException("A figure's drawing needs a viewBox."))
            .Split(' ').Select(n => float.Parse(n, CultureInfo.InvariantCulture)).ToArray();
        _size = new Vector2(box[2], box[3]);
        _pivot = new Vector2(-box[0] / box[2], 1 + box[1] / box[3]);

        if (lines != 1) FineLines.Draw(root, lines);
        var shared = root.Elements().Where(e => e.Name.LocalName is "defs" or "style").ToArray();
        var kind = lines == 1 ? "" : FormattableString.Invariant($"@{lines}");
        foreach (var part in root.Elements())
            if (part.Attribute("id") is { } id)
                _parts[id.Value] = new Lazy<Part>(() => CutOut(root, shared, part, $"{_path}{kind}#{id.Value}"));
    }

    /// <summary>
    /// Reads a figure's drawing; none when it cannot be read, which is reported once: it is a broken picture from then on.
    /// </summary>
    /// <param name="lines">How wide its dark lines become, as a share of what was drawn.</param>
    public static FigureArt? Read(Sprite art, float lines)
    {
        if (art.File.IsBroken) return null;
        try
        {
            return new FigureArt(art, lines);
        }
        catch (Exception exception)
        {
            art.File.Break(exception.Message);
            return null;
        }
    }

    /// <summary>The area of the figure's whole drawing, with its 0,0 as origin; y up.</summary>
    public Area Bounds => new(-_size * _pivot, _size);

    public bool Has(string part) => _parts.GetValueOrDefault(part) is not null;

    /// <summary>
    /// Cuts a part out of a figure's drawing, in the given colours. Figures that differ only in colours that the part does not
    /// use share it.
    /// </summary>
    public Sprite? Cut(string part, IReadOnlyDictionary<string, Color> colors)
    {
        if (!_parts.TryGetValue(part, out var cut))
        {
            // A part that a figure's drawing lacks is noted as missing, since the figure asks for it in every frame.
            _parts.Add(part, null);
            Log.Error($"{_path}.svg has no part {part}.");
        }
        if (cut is null) return null;
        var (drawing, names) = cut.Value;
        var used = names.Where(colors.ContainsKey).ToDictionary(static name => name, name => colors[name]);
        var look = new SpriteLook(used.Count == 0 ? null : SpriteLook.StyleOf(used), PictureFilter.None);
        return EngineHost.Current.Drawing.Pictures.Get(drawing, look);
    }

    private Part CutOut(XElement root, XElement[] shared, XElement part, string name)
    {
        var text = part.ToString(SaveOptions.DisableFormatting);
        var needed = text.Contains("url(#") || text.Contains("href=") ? shared : [];
        var colors = ColorName().Matches(text + string.Concat<XElement>(needed)).Select(m => m.Groups[1].Value).Distinct();
        var source = new XElement(root.Name, root.Attributes(), shared, part).ToString(SaveOptions.DisableFormatting);
        return new Part(EngineHost.Current.Drawing.Pictures.Make(name, source, _pivot), [.. colors]);
    }

    [GeneratedRegex(@"var\(--([\w-]+)")]
    private static partial Regex ColorName();

    /// <summary>A part of a figure as a drawing of its own, and the names of the colours in it.</summary>
    private sealed record Part(SvgFile Drawing, string[] Colors);
}
