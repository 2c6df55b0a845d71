namespace Farmstead.Engine;

/// <summary>
/// How the wind bends a picture: not at all where it is held, and ever more up to its loose end. Lengths are units of the
/// drawing, heights are seen from its pivot, y up.
/// </summary>
internal sealed class Sway
{
    private const float RowHeight = 80;

    /// <summary>How far behind a loose end within the picture, such as the hem of an awning, all is at rest again.</summary>
    private const float Hem = 10;

    private readonly float _held;
    private readonly float _loose;

    public Sway(float reach, float held, float loose, Area picture)
    {
        (Reach, _held, _loose) = (reach, held, loose);
        var length = loose - held;
        // Heavy things swing slowly, as a long pendulum does.
        Swing = 80 / MathF.Sqrt(Math.Max(Math.Abs(length), 20));
        var rows = (int)(Math.Abs(length) / RowHeight) + 1;
        var bent = Enumerable.Range(0, rows + 1).Select(i => held + length * i / rows);
        Heights = [.. bent.Append(loose + Math.Sign(length) * Hem)
            .Where(height => height > picture.Min.Y && height < picture.Max.Y)
            .Append(float.MinValue).Append(float.MaxValue).Distinct().OrderDescending()];
    }

    /// <summary>How far a gust bends the loose end.</summary>
    public float Reach { get; }

    /// <summary>How fast the picture swings, in radians a second.</summary>
    public float Swing { get; }

    /// <summary>The heights between which the picture stays straight when it is bent, from the top to the bottom.</summary>
    public float[] Heights { get; }

    /// <summary>How much of the wind's bend a picture has at a height.</summary>
    public float ShareAt(float height)
    {
        var share = (height - _held) / (_loose - _held);
        if (share <= 1) return share <= 0 ? 0 : share * share;
        return Math.Clamp(1.2f - Math.Abs(height - _loose) / Hem, 0, 1);
    }
}
