namespace Farmstead.Engine;

/// <summary>Distances from the four sides of a rectangle; one number stands for all four.</summary>
[Authored(Signed = true)]
public record struct Insets(float Left, float Top, float Right, float Bottom) : IPlainValue
{
    public bool TryRead(object value)
    {
        if (value is not double all) return false;
        Left = Top = Right = Bottom = (float)all;
        return true;
    }
}

/// <summary>
/// A picture: an SVG file with its size on the 1080-unit screen, or the same in other colours. It is rasterised when it is first
/// drawn, for the window's real resolution.
/// </summary>
public sealed class Sprite : EngineObject
{
    private readonly PictureStore _store;
    private Sprite?[]? _filtered;

    internal Sprite(PictureStore store, SvgFile file, SpriteLook look)
    {
        _store = store;
        File = file;
        Look = look;
        Name = Path.GetFileName(file.Path);
    }

    /// <summary>The picture's path below the content folder, without ending.</summary>
    public string AssetPath => File.Path;

    /// <summary>Written into a text, it shows this picture there.</summary>
    public string TextTag => $"<sprite=\"{AssetPath}\">";

    /// <summary>The picture's size, in units of the virtual screen.</summary>
    public Vector2 Size => File.Size;

    /// <summary>The point by which the picture is placed, as a share of its size from the lower left.</summary>
    public Vector2 Pivot => File.Pivot;

    /// <summary>Borders that keep their size when it is stretched; all 0 for a plain picture.</summary>
    public Insets Slice => File.Slice;

    /// <summary>What the picture covers, with the pivot at 0,0; y points up.</summary>
    public Area Area => new(-Size * Pivot, Size);

    /// <summary>How the wind bends it in the level; none for what stands still.</summary>
    internal Sway? Sway => File.Sway;

    internal SvgFile File { get; }

    internal SpriteLook Look { get; }

    internal Sprite With(PictureFilter filter)
    {
        if (filter == PictureFilter.None) return this;
        _filtered ??= new Sprite?[Enum.GetValues<PictureFilter>().Length];
        return _filtered[(int)filter] ??= _store.Get(File, Look with { Filter = filter });
    }

    /// <summary>The picture's pixels in all sizes that lie in the atlas now.</summary>
    internal SpriteRasters Rasters { get; } = new();

    /// <summary>The same picture in a light that was painted for it.</summary>
    internal Sprite Under(PaintedLight light) => _store.Get(File, Look with { Light = light });

    /// <summary>
    /// Replaces named colours: "shirt" stands for <c>var(--shirt, ...)</c>. Others that were replaced before stay as they are.
    /// </summary>
    public Sprite In(IReadOnlyDictionary<string, Color> colors) =>
        _store.Get(File, Look with { Style = Look.Style + SpriteLook.StyleOf(colors) });
}

/// <summary>What is changed about a drawing when it is shown: its colours, the filter over it, and the light on it.</summary>
/// <param name="Style">A style sheet that replaces colours; none for those of the file.</param>
internal readonly record struct SpriteLook(string? Style, PictureFilter Filter, PaintedLight? Light = null)
{
    public static string StyleOf(IReadOnlyDictionary<string, Color> colors) =>
        $"svg{{{string.Concat(colors.OrderBy(static c => c.Key, StringComparer.Ordinal).Select(static c => $"--{c.Key}:{c.Value};"))}}}";
}
