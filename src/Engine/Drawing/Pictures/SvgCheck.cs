/*
 * Checks one SVG file and reports its first mistake with a place in the text. The check opens the
 * file through SvgFile, which already throws on a bad size or head, then walks the complete XML
 * once for faults that drawing would pass over in silence. Only a drawing that gets through this
 * is drawn on trial. Exceptions from these steps become results too, so callers get a mistake
 * instead of a throw.
 */
using System.Buffers;
using System.Text.RegularExpressions;
using System.Xml;

namespace Farmstead.Engine;

/// <summary>
/// Reads vector pictures from their first to their last line, to find mistakes that would only show when somebody looks at
/// them.
/// </summary>
internal static partial class SvgCheck
{
    /// <summary>What a drawing can say of its shapes. What editors add for themselves has a prefix.</summary>
    private static readonly HashSet<string> Attributes = [
        "class", "clip-path", "clip-rule", "clipPathUnits", "color", "cx", "cy", "d", "display", "fill", "fill-opacity", "fill-rule",
        "filter", "filterUnits", "fr", "fx", "fy", "gradientTransform", "gradientUnits", "height", "href", "id", "in", "in2", "mask",
        "maskContentUnits", "maskUnits", "offset", "opacity", "overflow", "paint-order", "patternTransform", "patternUnits", "points",
        "preserveAspectRatio", "r", "result", "rx", "ry", "spreadMethod", "stdDeviation", "stop-color", "stop-opacity", "stroke",
        "stroke-dasharray", "stroke-dashoffset", "stroke-linecap", "stroke-linejoin", "stroke-miterlimit", "stroke-opacity",
        "stroke-width", "style", "transform", "type", "version", "viewBox", "visibility", "width", "x", "x1", "x2", "xmlns", "y", "y1", "y2"];

    /// <summary>
    /// Only characters are checked against this set, not their order: "10 M" passes here.
    /// </summary>
    private static readonly SearchValues<char> PathLetters = SearchValues.Create("MmLlHhVvCcSsQqTtAaZz0123456789.,-+eE \t\r\n");

    /// <summary>Finds a picture's mistakes and their places; none when it can be drawn.</summary>
    public static (int Line, int Column, string Text)? Find(string fullPath)
    {
        try
        {
            var file = SvgFile.Open(fullPath);
            // References to other drawings are resolved here: href="Things.svg#tree" arrives as
            // "#tree", with the definitions of that file added, so their ids and attributes are
            // checked as well.
            var drawing = file.ReadAll();
            if (FindMistake(drawing) is { } mistake) return mistake;
            // The pixels are thrown away; only an exception matters. At a tenth of the size, 1000
            // x 500 units cost just 100 x 50 pixels.
            using var drawn = SvgRaster.Draw(file, drawing, default, 0.1f);
            return null;
        }
        catch (XmlException exception)
        {
            return (exception.LineNumber, exception.LinePosition, exception.Message);
        }
        catch (Exception exception)
        {
            // Such failures carry no place in the text, so the start of the file stands in.
            return (1, 1, $"The picture cannot be drawn: {exception.Message}");
        }
    }

    private static (int Line, int Column, string Text)? FindMistake(byte[] drawing)
    {
        var names = new HashSet<string>();
        var references = new List<(int Line, int Column, string Name)>();
        using var reader = XmlReader.Create(new MemoryStream(drawing), new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
        var place = (IXmlLineInfo)reader;
        while (reader.Read())
        {
            if (reader is { NodeType: XmlNodeType.Element, LocalName: "text" })
                return (place.LineNumber, place.LinePosition, "A <text> would depend on fonts: draw its letters as paths.");
            while (reader.MoveToNextAttribute())
            {
                var name = reader.LocalName;
                if (reader.Prefix.Length == 0 && !name.StartsWith("data-", StringComparison.Ordinal) && !Attributes.Contains(name))
                    return (place.LineNumber, place.LinePosition, $"Shapes have no \"{name}\".{Nearest.Hint(name, Attributes)}");
                // For "M0 0 K5 5" the index is 5, and the message names "K"; -1 means that all
                // characters are allowed.
                if (name == "d" && reader.Value.AsSpan().IndexOfAnyExcept(PathLetters) is >= 0 and var odd)
                    return (place.LineNumber, place.LinePosition, $"A path has no \"{reader.Value[odd]}\".");
                if (reader.LocalName == "id" && !names.Add(reader.Value))
                    return (place.LineNumber, place.LinePosition, $"Two things in the picture have the id \"{reader.Value}\": only one of them is ever drawn.");
                // LocalName leaves out the prefix, so xlink:href counts too. Other values, style
                // included, may hold several url(#...) references.
                var referred = reader is { LocalName: "href", Value: ['#', .. var whole] } ? [whole]
                    : PaintReference().Matches(reader.Value).Select(static match => match.Groups["name"].Value);
                // AddRange runs the query at once, while the reader still stands on this
                // attribute; run later, it would record wrong places.
                references.AddRange(referred.Select(name => (place.LineNumber, place.LinePosition, name)));
            }
        }
        // This waits for the end of the text because a shape may use an id that is defined after
        // it.
        foreach (var (line, column, name) in references)
            if (!names.Contains(name))
                return (line, column, $"Nothing in the picture has the id \"{name}\", so that what is drawn with it is missing.");
        return null;
    }

    /// <summary>Finds references to a paint in a drawing, as in fill="url(#sky)".</summary>
    [GeneratedRegex("""url\(#(?<name>[^)]+)\)""")]
    private static partial Regex PaintReference();
}
