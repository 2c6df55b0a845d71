using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Farmstead.Engine;

/// <summary>
/// Cuts the parts of a figure out of its drawing, each as a picture of its own. All of them have the size of the whole drawing
/// and their pivot at its 0,0, so that they fit together without any further numbers; the atlas keeps only what is painted.
/// </summary>
internal sealed partial class FigureArt
{
    private readonly XElement _root;
    private readonly XElement[] _shared;
    private readonly Dictionary<string, XElement?> _parts = [];
    private readonly Dictionary<(string Part, string Colors), Sprite> _cuts = [];
    private readonly string _path;
    private readonly Vector2 _size;
    private readonly Vector2 _pivot;

    private FigureArt(Sprite art)
    {
        _path = art.AssetPath;
        _root = XElement.Load(Path.Combine(Content.Folder, $"{art.AssetPath}.svg"));
        _shared = [.. _root.Elements().Where(e => e.Name.LocalName is "defs" or "style")];
        foreach (var part in _root.Elements())
            if (part.Attribute("id") is { } id) _parts[id.Value] = part;

        var box = ((string?)_root.Attribute("viewBox") ?? throw new InvalidDataException("A figure's drawing needs a viewBox."))
            .Split(' ').Select(n => float.Parse(n, CultureInfo.InvariantCulture)).ToArray();
        _size = new Vector2(box[2], box[3]);
        _pivot = new Vector2(-box[0] / box[2], 1 + box[1] / box[3]);
    }

    /// <summary>
    /// Reads the drawing; none when it cannot be read, which is reported once: it is a broken picture from then on.
    /// </summary>
    public static FigureArt? Read(Sprite art)
    {
        if (art.File.IsBroken) return null;
        try
        {
            return new FigureArt(art);
        }
        catch (Exception exception)
        {
            art.File.Break(exception.Message);
            return null;
        }
    }

    /// <summary>With 0,0 of the drawing as origin; y up.</summary>
    public Area Bounds => new(-_size * _pivot, _size);

    public bool Has(string part) => _parts.GetValueOrDefault(part) is not null;

    /// <summary>One part in these colours. Figures that differ only in colours that it does not use share it.</summary>
    public Sprite? Cut(string part, IReadOnlyDictionary<string, Color> colors)
    {
        if (!_parts.TryGetValue(part, out var drawing))
        {
            // Known as missing from now on: a figure asks for it in every frame.
            _parts.Add(part, null);
            Log.Error($"{_path}.svg has no part {part}.");
        }
        if (drawing is null) return null;
        var text = drawing.ToString(SaveOptions.DisableFormatting);
        if (text.Contains("url(#") || text.Contains("href=")) text += string.Concat<XElement>(_shared);
        var used = string.Concat(ColorName().Matches(text).Select(m => m.Groups[1].Value).Distinct().Order()
            .Where(colors.ContainsKey).Select(name => $"--{name}:{colors[name]};"));
        if (_cuts.TryGetValue((part, used), out var cut)) return cut;

        var style = new XElement(_root.Name.Namespace + "style", $"svg{{{used}}}");
        var source = new XElement(_root.Name, _root.Attributes(), style, _shared, drawing)
            .ToString(SaveOptions.DisableFormatting);
        return _cuts[(part, used)] = EngineHost.Current.Drawing.Pictures.Make($"{_path}#{part}", source, _pivot);
    }

    [GeneratedRegex(@"var\(--([\w-]+)")]
    private static partial Regex ColorName();
}
