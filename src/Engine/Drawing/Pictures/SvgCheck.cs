using System.Xml;

namespace Farmstead.Engine;

/// <summary>Reads drawings as a whole, to find what would only show when somebody looks at them.</summary>
internal static class SvgCheck
{
    /// <summary>Finds a picture's mistakes and their places; none when it can be drawn.</summary>
    public static (int Line, int Column, string Text)? Find(string fullPath)
    {
        try
        {
            var file = SvgFile.Open(fullPath);
            if (FindText(fullPath) is var (line, column))
                return (line, column, "A <text> would depend on fonts: draw its letters as paths.");
            using var drawn = SvgRaster.Draw(file.ReadAll(), file.Size, default, 0.1f);
            return null;
        }
        catch (XmlException exception)
        {
            return (exception.LineNumber, exception.LinePosition, exception.Message);
        }
        catch (Exception exception)
        {
            return (1, 1, $"The picture cannot be drawn: {exception.Message}");
        }
    }

    private static (int Line, int Column)? FindText(string file)
    {
        using var reader = XmlReader.Create(file, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
        while (reader.Read())
            if (reader is { NodeType: XmlNodeType.Element, LocalName: "text" } and IXmlLineInfo place)
                return (place.LineNumber, place.LinePosition);
        return null;
    }
}
