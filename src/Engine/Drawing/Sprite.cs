namespace Farmstead.Engine;

/// <summary>Distances from the four sides of a rectangle.</summary>
[Authored]
public readonly record struct Insets(float Left, float Top, float Right, float Bottom);

/// <summary>A picture: an SVG file with its size on the 1080-unit screen. Rasterised for the window's real resolution.</summary>
public sealed class Sprite : EngineObject
{
    internal Sprite(string path) => AssetPath = path;

    /// <summary>The text of an SVG that is drawn in place of the file: a part of a figure, in its colours.</summary>
    internal string? Source { get; init; }

    public string AssetPath { get; }

    /// <summary>In units of the virtual screen.</summary>
    public Vector2 Size { get; internal set; }

    /// <summary>The point that the picture is placed by, as a share of its size from the lower left.</summary>
    public Vector2 Pivot { get; internal set; } = new(0.5f);

    /// <summary>Borders that keep their size when the picture is stretched; all 0 for a plain picture.</summary>
    public Insets Slice { get; internal set; }
}
