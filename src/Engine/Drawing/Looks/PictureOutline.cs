using ShimSkiaSharp;
using Svg.Skia;

namespace Farmstead.Engine;

/// <summary>
/// The strong line around a whole drawing: all its lines of one colour once more behind it, and wider. A drawing's own lines are
/// even, and what is filled covers the wider ones; so only the outermost swell and thin, as if drawn with a brush.
/// </summary>
internal static class PictureOutline
{
    /// <summary>How far the line reaches beyond the drawing, in units of the virtual screen.</summary>
    private const float Width = 1.7f;

    /// <summary>Light comes from above left: on the other side the line is thicker.</summary>
    private static readonly Vector2 ToShade = new(0.7f, 1);

    public static SkiaSharp.SKPicture Draw(SKSvg svg, SkiaSharp.SKPicture picture, Color color)
    {
        var drawing = svg.Model!;
        using var lines = svg.SkiaModel.ToSKPicture(new SKPicture(drawing.CullRect, LinesOf(drawing, color)));
        using var recorder = new SkiaSharp.SKPictureRecorder();
        var canvas = recorder.BeginRecording(picture.CullRect);
        canvas.Translate(ToShade.X, ToShade.Y);
        canvas.DrawPicture(lines);
        canvas.Translate(-ToShade.X, -ToShade.Y);
        canvas.DrawPicture(picture);
        return recorder.EndRecording();
    }

    private static List<CanvasCommand> LinesOf(SKPicture drawing, Color color)
    {
        var ink = new SKColor((byte)MathF.Round(color.R * 255), (byte)MathF.Round(color.G * 255), (byte)MathF.Round(color.B * 255), 255);
        var lines = new List<CanvasCommand>();
        // For each open group, whether it is seen in full: what is faint, such as a shadow, lies in a layer of its own.
        var groups = new Stack<bool>([true]);
        foreach (var command in drawing.Commands ?? [])
            switch (command)
            {
                case SaveCanvasCommand:
                    groups.Push(groups.Peek());
                    lines.Add(command);
                    break;
                case SaveLayerCanvasCommand layer:
                    groups.Push(false);
                    lines.Add(new SaveCanvasCommand(layer.Count));
                    break;
                case RestoreCanvasCommand:
                    groups.Pop();
                    lines.Add(command);
                    break;
                case DrawPathCanvasCommand { Paint: { Style: SKPaintStyle.Stroke } paint } line:
                    if (groups.Peek() && paint.Color.Equals(ink)) lines.Add(new DrawPathCanvasCommand(line.Path, Widen(paint)));
                    break;
                case SetMatrixCanvasCommand or ClipPathCanvasCommand or ClipRectCanvasCommand:
                    lines.Add(command);
                    break;
            }
        return lines;
    }

    private static SKPaint Widen(SKPaint paint)
    {
        var wide = paint.Clone();
        wide.StrokeWidth += 2 * Width;
        return wide;
    }
}
