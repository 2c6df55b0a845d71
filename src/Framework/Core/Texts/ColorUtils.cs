using System.Globalization;

namespace Farmstead.Core;

/// <summary>Writes colours as texts and numbers that can be used as keys.</summary>
public static class ColorUtils
{
    /// <summary>Writes a colour as eight digits, red first.</summary>
    public static string ToHex(this Color color) =>
        string.Concat(Channels(color).Select(static channel => channel.ToString("X2", CultureInfo.InvariantCulture)));

    public static string Hash(this Color color) => string.Join('_', Channels(color));

    /// <summary>
    /// A number that stands for a colour: its red, green, blue and alpha written one after another, as far as the number can
    /// hold them.
    /// </summary>
    public static uint HashInt(this Color color) =>
        unchecked((uint)ulong.Parse(string.Concat(Channels(color)), CultureInfo.InvariantCulture));

    private static int[] Channels(Color color) => [Channel(color.R), Channel(color.G), Channel(color.B), Channel(color.A)];

    private static int Channel(float share) => MathUtils.RoundToInt(share * 255, ValueRoundType.RoundUp);
}
