/*
 * Turns a laid-out text into calls for letters, inline pictures and strike bars. Draw first
 * settles the raster scale, which KeyOf needs, then walks the lines for the outlines, if any, and
 * again for the letters; both walks compute the same places. Layout measures are for size 1 and
 * are multiplied by the size here, and y grows upwards, so later lines lie at smaller y. Scale and
 * steady count carry over from one Draw to the next, so texts of different scales sharing one
 * painter would upset each other's choice.
 */
namespace Farmstead.Engine;

/// <summary>A gradient for texts: a colour for each corner of every letter.</summary>
[Authored]
public readonly record struct TextGradient(Color TopLeft, Color TopRight, Color BottomLeft, Color BottomRight);

/// <summary>Places the letters of a text in its rectangle and draws them, sharp wherever the text rests.</summary>
internal sealed class TextPainter
{
    private const float BoldStroke = 0.05f;
    private const float StrikeHeight = 0.3f;
    private const float StrikeThickness = 0.08f;

    /// <summary>
    /// The frames that a text must rest after it has changed its size; until then it keeps its letters' pixels.
    /// </summary>
    private const int FramesUntilSteady = 4;

    /// <summary>
    /// Pixels per canvas unit for which letters are requested; 0 until the first Draw. It may lag
    /// behind the scale on screen.
    /// </summary>
    private float _rasterScale;
    private float _lastScale;
    private int _steadyFrames;

    /// <param name="size">The size of the letters, in canvas units.</param>
    public void Draw(Painter painter, Text text, TextLayout layout, float size)
    {
        ChooseRaster(Painter.ScaleOf(painter.ToPixels), painter.ScreenScale);
        var area = text.Rectangle.Area;
        // All outlines are drawn first, so that none covers a letter beside it.
        if (text.Outline.A > 0) DrawLetters(painter, text, layout, area, size, isOutline: true);
        DrawLetters(painter, text, layout, area, size, isOutline: false);
    }

    private void DrawLetters(Painter painter, Text text, TextLayout layout, Area area, float size, bool isOutline)
    {
        // The line count matters here because middle and bottom rows must lift the first line to
        // make room for the others.
        var y = FirstBaseline(text.Align & TextAlign.Rows, area, size, layout.Lines.Length);
        foreach (var line in layout.Lines)
        {
            DrawLine(painter, text, layout, line, new Vector2(area.Min.X, y), area.Width, size, isOutline);
            y -= TextLayout.LineHeight * size;
        }
    }

    private void DrawLine(
        Painter painter, Text text, TextLayout layout, TextLine line, Vector2 start, float room, float size, bool isOutline)
    {
        var column = text.Align & TextAlign.Columns;
        var letters = layout.Letters[line.First..line.End];
        var free = room - line.Width * size;
        var isStretched = column == TextAlign.Flush || (column == TextAlign.Justified && !line.EndsParagraph);
        // With 100 units of room, a line of 80 and 4 spaces, each space grows by 5. A line without
        // spaces divides by 1, and the result goes unused.
        var stretch = isStretched ? free / Math.Max(CountSpaces(letters), 1) : 0;
        // An unstretched last line of a justified paragraph starts at the side where reading
        // begins. Centring a line wider than its room gives a negative x, so it sticks out equally
        // on both sides.
        var x = isStretched ? 0 : column switch
        {
            TextAlign.Left => 0,
            TextAlign.Right => free,
            TextAlign.Justified or TextAlign.Flush => text.RightToLeft ? free : 0,
            _ => free / 2,
        };
        // Right-to-left lines are walked from their right end: x starts there, and each advance is
        // subtracted before placing, so a place is still the letter's left edge.
        if (text.RightToLeft) x = isStretched ? room : x + line.Width * size;
        foreach (ref readonly var letter in letters)
        {
            var advance = letter.Advance * size + (letter.IsSpace ? stretch : 0);
            if (text.RightToLeft) x -= advance;
            var place = start + new Vector2(x, 0) + letter.Offset * size;
            var style = layout.Styles[letter.Style];
            if (isOutline) DrawOutline(painter, text, letter, style, place, size);
            else DrawLetter(painter, text, letter, style, place, size, advance);
            if (!text.RightToLeft) x += advance;
        }
    }

    private void DrawOutline(Painter painter, Text text, in Letter letter, in LetterStyle style, Vector2 place, float size)
    {
        if (style.Sprite is not null || letter.IsSpace) return;
        var color = text.Outline with { A = text.Outline.A * text.Color.A };
        // Bold letters are already thickened by their own stroke, so the outline needs that much
        // more to show around them.
        var stroke = text.OutlineWidth + (style.IsBold ? BoldStroke : 0);
        painter.Letter(KeyOf(letter, size, stroke), place, _rasterScale, new TextGradient(color, color, color, color));
    }

    private void DrawLetter(
        Painter painter, Text text, in Letter letter, in LetterStyle style, Vector2 place, float size, float advance)
    {
        var color = text.OverridesTags ? text.Color : style.Color is { } tag ? tag with { A = tag.A * text.Color.A } : text.Color;
        if (style.Sprite is { } sprite)
        {
            var area = InlinePicture.AreaOf(sprite);
            var tint = text.TintsSprites ? color : Color.White.WithAlpha(text.Color.A);
            painter.Picture(sprite, new Area(place + area.Min * size, area.Size * size), tint);
        }
        else if (!letter.IsSpace)
        {
            // A tag's colour switches the gradient off for its letters.
            var isPlain = text.Gradient is null || style.Color is not null;
            var corners = isPlain ? new TextGradient(color, color, color, color) : Tint(text.Gradient!.Value, text.Color);
            painter.Letter(KeyOf(letter, size, style.IsBold ? BoldStroke : 0), place, _rasterScale, corners);
        }
        // Also reached for spaces and pictures, and the advance includes the stretch, so the bar
        // runs unbroken through a justified line.
        if (text.StruckThrough || style.IsStruck)
            painter.Fill(new Area(place.X, place.Y + StrikeHeight * size, advance, StrikeThickness * size), color);
    }

    private GlyphKey KeyOf(in Letter letter, float size, float stroke)
    {
        // Letters whose sizes differ by less than can be seen share their pixels.
        var pixels = MathF.Round(size * _rasterScale * 8) / 8;
        // Stroke is a share of the letter size: 0.05 at 40 pixels becomes 2 pixels.
        return new GlyphKey(letter.Font, letter.Glyph, pixels, stroke * pixels);
    }

    private static TextGradient Tint(TextGradient corners, Color color) =>
        new(corners.TopLeft * color, corners.TopRight * color, corners.BottomLeft * color, corners.BottomRight * color);

    private static int CountSpaces(ReadOnlySpan<Letter> letters)
    {
        var count = 0;
        foreach (ref readonly var letter in letters)
            if (letter.IsSpace) count++;
        return count;
    }

    private static float FirstBaseline(TextAlign row, Area area, float size, int lines)
    {
        var font = Font.Main;
        var further = (lines - 1) * TextLayout.LineHeight * size;
        // Three lines with 14 units between them give 28 further, so the first starts 14 above the
        // centre and the last ends 14 below.
        var middle = area.Center.Y + further / 2;
        return row switch
        {
            TextAlign.Top => area.Max.Y - font.Ascent * size,
            TextAlign.Bottom => area.Min.Y + font.Descent * size + further,
            TextAlign.Baseline => area.Center.Y,
            TextAlign.Midline => middle - font.CapHeight * 0.37f * size,
            TextAlign.Capline => middle - font.CapHeight / 2 * size,
            _ => middle - (font.Ascent - font.Descent) / 2 * size,
        };
    }

    /// <summary>
    /// Which size the letters' pixels are made for: the one that is seen, unless the text is on its way to another one.
    /// </summary>
    private void ChooseRaster(float scale, float screenScale)
    {
        // The comparison is strict, so a scale of 0 never counts as steady and is not adopted as
        // raster scale.
        _steadyFrames = Math.Abs(scale - _lastScale) < 0.002f * scale ? _steadyFrames + 1 : 0;
        _lastScale = scale;
        if (_rasterScale > 0 && Math.Abs(scale - _rasterScale) < 0.002f * scale) return;
        // Going from 1 to 1.2 keeps the old pixels until four draws in a row show no change. Going
        // to 1.6 passes the factor of 1.5 and takes new ones at once, at screen scale or more, so
        // further growth up to there needs no others.
        if (_steadyFrames >= FramesUntilSteady) _rasterScale = scale;
        else if (_rasterScale <= 0 || scale > _rasterScale * 1.5f) _rasterScale = Math.Max(scale, screenScale);
    }
}
