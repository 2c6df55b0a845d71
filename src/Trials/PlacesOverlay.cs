/*
 * Walks the tree of things below one screen, or below the roots of the loaded scenes and the
 * survivors, and draws marks on the canvas: outlines for interface rectangles, crosses for points,
 * boxes for colliders and lines for ways. Level positions pass through LevelToPixels first, and
 * the marks end in DrawLine and Label. Label keeps the boxes it has filled in _labels, which is
 * never emptied, so an instance belongs to one picture.
 */
using SkiaSharp;

namespace Farmstead.Trials;

/// <summary>
/// Writes on a picture of the game what the things in it are called and where they stand, so that others can be placed beside
/// them.
/// </summary>
internal sealed class PlacesOverlay(SKCanvas canvas)
{
    private static readonly SKColor LevelColor = new(0xC0, 0x18, 0x50);
    private static readonly SKColor InterfaceColor = new(0x10, 0x50, 0xD0);
    private static readonly SKColor WayColor = new(0x00, 0x70, 0x50);

    private readonly SKFont _font =
        new(SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", "OpenSans-ExtraBold.ttf")), 15);
    private readonly List<SKRect> _labels = [];

    /// <param name="screen">The screen whose things are named; left out, everything that is seen.</param>
    public void Draw(SceneObject? screen)
    {
        if (screen is not null) DrawBelow(screen);
        else
        {
            foreach (var scene in Scenes.Loaded.Append(Scenes.Survivors))
                foreach (var root in scene.Roots) DrawBelow(root);
        }
    }

    private static Vector2 LevelToPixels(Vector3 world)
    {
        // Without a level camera, each position falls on the same point, the window's place for
        // (0, 0).
        var point = Camera.Level?.WorldToScreen(world) ?? default;
        return Screen.ToWindow(new Vector2(point.X, point.Y));
    }

    private void DrawBelow(SceneObject thing)
    {
        // Returning before the loop over the children hides the whole branch, not just this thing.
        if (!thing.Active || thing.Get<Canvas>() is { Enabled: false }) return;
        // A thing with a rectangle gets no cross, even if DrawRectangle passes over it. A mere
        // group, with children but no Drawable, stays unmarked while its children are still
        // visited.
        if (thing.Rectangle is { } rectangle) DrawRectangle(rectangle);
        else if (thing.Get<Drawable>() is not null || thing.Children.Count == 0)
            DrawPoint(thing.Name, thing.Transform.Position, LevelColor);
        if (thing.Get<BoxCollider>() is { } collider) DrawCollider(collider.WorldBounds);
        if (thing.Get<WalkGraph>() is { } ways) DrawWays(ways);
        foreach (var child in thing.Children) DrawBelow(child);
    }

    private void DrawRectangle(Rectangle rectangle)
    {
        if (rectangle.Object.Get<Graphic>() is null && rectangle.Object.Get<Pressable>() is null) return;
        Span<Vector3> corners = stackalloc Vector3[4];
        Span<Vector2> pixels = stackalloc Vector2[5];
        rectangle.GetWorldCorners(corners);
        // Corners on a canvas in the level are world positions and need the camera; the others
        // only need the step from screen to window.
        var isInLevel = rectangle.Object.GetAbove<Canvas>()?.Root.InLevel == true;
        for (var i = 0; i < 4; i++)
            pixels[i] = isInLevel ? LevelToPixels(corners[i]) : Screen.ToWindow(new Vector2(corners[i].X, corners[i].Y));
        pixels[4] = pixels[0];
        DrawLine(pixels, InterfaceColor);
        Label(rectangle.Object.Name, new Vector2(pixels[1].X + 4, pixels[1].Y + 15), InterfaceColor);
    }

    private void DrawCollider(Area world)
    {
        // Only two opposite corners are projected; the other two mix their X and Y, so the box
        // stays upright in the picture.
        var (min, max) = (LevelToPixels(new Vector3(world.Min, 0)), LevelToPixels(new Vector3(world.Max, 0)));
        DrawLine([min, min with { X = max.X }, max, max with { X = min.X }, min], LevelColor);
    }

    private void DrawWays(WalkGraph ways)
    {
        // Names without a known place are dropped before WorldOf looks them up, and the line joins
        // the neighbours that remain.
        foreach (var link in ways.Links)
            DrawLine([.. link.Where(ways.Places.ContainsKey).Select(name => LevelToPixels(WorldOf(name)))], WayColor);
        foreach (var name in ways.Places.Keys) DrawPoint(name, WorldOf(name), WayColor);

        Vector3 WorldOf(string name) => ways.Transform.PointToWorld(new Vector3(ways.Places[name], 0));
    }

    private void DrawPoint(string name, Vector3 world, SKColor color)
    {
        var pixel = LevelToPixels(world);
        DrawLine([pixel - Vector2.UnitX * 6, pixel + Vector2.UnitX * 6], color);
        DrawLine([pixel - Vector2.UnitY * 6, pixel + Vector2.UnitY * 6], color);
        Label(Invariant($"{name} {world.X:0.##}, {world.Y:0.##}"), pixel + new Vector2(8, 5), color);
    }

    private void DrawLine(ReadOnlySpan<Vector2> points, SKColor color)
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round };
        // The whole white line comes before the coloured one, so no segment's rim covers its
        // neighbour's colour; widths 5 and 2 leave 1.5 pixels of white on each side.
        foreach (var (width, tone) in new[] { (5, SKColors.White.WithAlpha(170)), (2, color) })
        {
            (paint.StrokeWidth, paint.Color) = (width, tone);
            for (var i = 1; i < points.Length; i++)
                canvas.DrawLine(points[i - 1].X, points[i - 1].Y, points[i].X, points[i].Y, paint);
        }
    }

    /// <summary>
    /// Writes a text into the picture. It stays inside of the picture and moves down until it covers no other text.
    /// </summary>
    private void Label(string text, Vector2 place, SKColor color)
    {
        var width = _font.MeasureText(text);
        // Math.Max keeps the upper limit from falling below 0, where Clamp would throw; a text
        // wider than the picture starts at its left edge.
        var box = SKRect.Create(
            Math.Clamp(place.X, 0, Math.Max(0, canvas.DeviceClipBounds.Width - width)), place.Y - 12, width, 15);
        while (_labels.Exists(l => l.IntersectsWith(box))) box.Offset(0, 4);
        // A second label at the same spot moves down four times, 16 pixels, to clear a box 15
        // high.
        _labels.Add(box);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 4,
            Color = SKColors.White.WithAlpha(220),
            StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawText(text, box.Left, box.Bottom - 3, SKTextAlign.Left, _font, paint);
        (paint.Style, paint.Color) = (SKPaintStyle.Fill, color);
        canvas.DrawText(text, box.Left, box.Bottom - 3, SKTextAlign.Left, _font, paint);
    }
}
