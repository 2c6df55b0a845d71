using Farmstead.Ui;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>Looks at an open window as a player does who sits at a desk: what is too small, cut, covered or out of reach?</summary>
internal sealed class WindowSight(SceneObject window)
{
    /// <summary>The least height of a capital, in pixels: of names and numbers, and of what only explains them.</summary>
    private const float Main = 10.7f, Second = 9.8f;

    /// <summary>The least width and height, in units of the screen, of what a finger has to meet.</summary>
    private const float Finger = 88;

    /// <summary>The least size of letters, in units of the screen, where a window is narrow.</summary>
    private const float Letters = 26;

    /// <summary>The height of a capital as a share of the letters' size.</summary>
    private const float Capital = 0.714f;

    private readonly Paint _paint = new();

    private static ReadOnlySpan<DrawEntry> Entries => EngineHost.Current.Drawing.Order.Entries;

    public IEnumerable<string> FindComplaints()
    {
        var complaints = new List<string>();
        var entries = Entries;
        for (var i = 0; i < entries.Length; i++)
        {
            var entry = entries[i];
            if (entry.InLevel || !entry.Object.IsBelow(window) || !IsSeen(entry)) continue;
            if (entry.Drawable is Text { Words.Length: > 0 } text) Read(text, i, complaints);
            if (entry.Object.Get<Button>() is { CanBePressed: true } button && button.Object.Get<Graphic>() == entry.Drawable) Reach(entry, complaints);
        }
        return complaints;
    }

    private void Read(Text text, int index, List<string> complaints)
    {
        var said = $"\"{(text.Words.Length > 40 ? text.Words[..40] + "…" : text.Words)}\" ({text.Object.Path[(text.Object.Path.IndexOf('/') + 1)..]})";
        if (!text.IsWhole) complaints.Add($"{said} is cut");
        var seen = Ink(text);
        for (var i = index + 1; i < Entries.Length; i++)
            if (Covers(Entries[i], text, seen.Center)) complaints.Add($"{said} is covered by {Entries[i].Object.Path}");
        if (!Screen.IsWide)
        {
            var size = text.FittedSize * text.Transform.WorldScale.Y;
            if (size < Letters - 0.5f) complaints.Add(FormattableString.Invariant($"{said} has letters of {size:0.0}"));
            return;
        }
        if (text.FittedSize < text.Size * 0.92f) complaints.Add(FormattableString.Invariant($"{said} is shrunk from {text.Size:0} to {text.FittedSize:0}"));
        var capital = text.FittedSize * Capital * text.Transform.WorldScale.Y * Screen.Scale;
        if (capital < (IsSecond(text.Color) ? Second : Main)) complaints.Add(FormattableString.Invariant($"{said} is only {capital:0.0} pixels high"));
    }

    /// <summary>Words that only explain others are of a paler brown.</summary>
    private static bool IsSecond(Color color) => Color.TryParse("#8B6748", out var pale) && color == pale;

    private static void Reach(in DrawEntry entry, List<string> complaints)
    {
        var (area, all) = (entry.Drawable.WorldBounds, Screen.Seen);
        var isInside = area.Min.X >= all.Min.X - 1 && area.Min.Y >= -1 && area.Max.X <= all.Max.X + 1 && area.Max.Y <= all.Max.Y + 1;
        // What covers everything is pressed to close the window.
        if (!isInside && area.Width < Screen.Size.X && entry.Clip is null) complaints.Add($"{entry.Object.Path} lies partly outside");
        // A lock over a button belongs to the same row.
        else if (entry.Clip is null && Sight.FindPoint(entry.Object) is null && PointerHits.IsOverInterface(area.Center, out var hit)
            && hit.Object?.IsBelow(entry.Object.Parent?.Parent ?? entry.Object) == false) complaints.Add($"{entry.Object.Path} cannot be pressed: {hit.Object.Path} lies over it");
        var (insets, scale) = (((Graphic)entry.Drawable).HitInsets, entry.Object.Transform.WorldScale);
        var (width, height) = (area.Width - (insets.Left + insets.Right) * scale.X, area.Height - (insets.Top + insets.Bottom) * scale.Y);
        if (Math.Min(width, height) < Finger - 0.5f && Sight.FindPoint(entry.Object) is not null)
            complaints.Add(FormattableString.Invariant($"{entry.Object.Path} is hard to meet: {width:0} x {height:0}"));
    }

    /// <summary>The letters themselves, in the middle of the text's rectangle or at one of its ends.</summary>
    private static Area Ink(Text text)
    {
        var area = text.WorldBounds;
        var width = Math.Min(area.Width, text.PreferredWidth * text.Transform.WorldScale.X);
        var x = text.Align == TextAlign.Left ? area.Min.X : text.Align == TextAlign.Right ? area.Max.X - width : area.Center.X - width / 2;
        return new Area(x, area.Min.Y, width, area.Height);
    }

    private bool Covers(in DrawEntry entry, Text text, Vector2 point)
    {
        if (entry is not { InLevel: false, Drawable: Image { Color.A: > 0.6f, Sprite: { } sprite, FillsWindow: false } } || entry.Object.IsBelow(text.Object) || !entry.Object.IsBelow(window)) return false;
        // Lists fade away where they are cut.
        if (sprite.AssetPath == "Art/Ui/ListEdge" || !entry.Drawable.WorldBounds.Contains(point) || !IsSeen(entry)) return false;
        var (area, place) = (entry.Object.Rectangle!.Area, entry.Object.Transform.PointToLocal(new Vector3(point, 0)));
        // What lies over the end of a list hides no row for good: the list can be moved on.
        if (text.Object.GetAbove<CustomScrollRect>() is { } list && !entry.Object.IsBelow(list.Object) && list.Content!.Size.Y > list.ViewRect.Size.Y + 1
            && entry.Object.IsBelow(list.Object.Parent!)) return false;
        // Between its borders a picture is stretched: the same is painted everywhere.
        var share = sprite.Slice == default ? (new Vector2(place.X, place.Y) - area.Min) / area.Size : new Vector2(0.5f);
        return _paint.IsAt(sprite, sprite.Area.Min + sprite.Size * share);
    }

    private static bool IsSeen(in DrawEntry entry)
    {
        for (var clip = entry.Clip; clip is not null; clip = clip.Object.Parent?.GetAbove<Clip>())
            if (!clip.Rectangle.Area.Transform(clip.Transform.LocalToWorld).Contains(entry.Drawable.WorldBounds.Center)) return false;
        for (var above = entry.Object; above is not null; above = above.Parent)
            if (above.Get<CanvasGroup>() is { Alpha: < 0.5f }) return false;
        return entry.Drawable.Color.A > 0.3f && entry.Object.Transform.WorldScale.X > 0.45f;
    }
}
