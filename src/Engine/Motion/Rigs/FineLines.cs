using System.Globalization;
using System.Xml.Linq;

namespace Farmstead.Engine;

/// <summary>Makes the dark lines of a figure's drawing finer: those in the colour that its root names.</summary>
internal static class FineLines
{
    /// <param name="share">How much of its width each line keeps.</param>
    public static void Draw(XElement drawing, float share) =>
        Draw(drawing, share, (string?)drawing.Attribute("stroke"), "", WidthOf(drawing, 1));

    private static void Draw(XElement drawn, float share, string? dark, string color, float width)
    {
        color = (string?)drawn.Attribute("stroke") ?? color;
        width = WidthOf(drawn, width);
        foreach (var inner in drawn.Elements()) Draw(inner, share, dark, color, width);
        // What shines through is no line, but a shade.
        if (drawn.HasElements || color != dark || drawn.Attribute("opacity") is not null) return;
        // A dark band with a narrower one of another colour on it is an outline: only what is seen at its sides gets finer.
        var core = drawn.ElementsAfterSelf().FirstOrDefault() is { } next && (string?)next.Attribute("d") is { } way
            && way == (string?)drawn.Attribute("d") && next.Attribute("stroke") is not null && WidthOf(next, width) is var inside && inside < width
            ? inside : 0;
        drawn.SetAttributeValue("stroke-width", core + (width - core) * share);
    }

    private static float WidthOf(XElement drawn, float inherited) =>
        (string?)drawn.Attribute("stroke-width") is { } width ? float.Parse(width, CultureInfo.InvariantCulture) : inherited;
}
