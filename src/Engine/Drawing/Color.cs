/*
 * Keeps a colour as four plain floats that its arithmetic doesn't clamp; only writing it as text
 * does. Multiplication reinterprets the struct as a Vector4, so it must stay exactly four floats
 * in size.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Farmstead.Engine;

/// <summary>A colour: red, green, blue and opacity, 0 to 1, not premultiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public Vector4 Premultiplied => new(R * A, G * A, B * A, A);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>
    /// Opacity doesn't weight the mix: halfway from White to Clear is grey at half opacity. A share
    /// outside 0 to 1 overshoots.
    /// </summary>
    public static Color Lerp(Color from, Color to, float share) => new(
        float.Lerp(from.R, to.R, share), float.Lerp(from.G, to.G, share), float.Lerp(from.B, to.B, share),
        float.Lerp(from.A, to.A, share));

    // All four parts at once: each corner of each drawn piece is tinted in each frame.
    public static Color operator *(Color a, Color b) =>
        Unsafe.BitCast<Vector4, Color>(Unsafe.BitCast<Color, Vector4>(a) * Unsafe.BitCast<Color, Vector4>(b));

    /// <summary>Reads a colour such as "#RRGGBB" or "#RRGGBBAA".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        // On failure the caller gets transparent black, since default skips the opacity of 1.
        color = default;
        if (text.Length is not (7 or 9) || text[0] != '#') return false;
        if (!uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits)) return false;
        // Makes room for full opacity: FF8000 becomes FF8000FF.
        if (text.Length == 7) bits = bits << 8 | 0xFF;
        color = new Color((bits >> 24) / 255f, (bits >> 16 & 0xFF) / 255f, (bits >> 8 & 0xFF) / 255f, (bits & 0xFF) / 255f);
        return true;
    }

    public override string ToString()
    {
        return $"#{Part(R)}{Part(G)}{Part(B)}{(A >= 1 ? "" : Part(A))}";
        // Clamping keeps each part at two digits; 0.5 gives 127.5, rounded to 128, "80".
        static string Part(float value) =>
            ((int)MathF.Round(Math.Clamp(value, 0, 1) * 255)).ToString("X2", CultureInfo.InvariantCulture);
    }
}
