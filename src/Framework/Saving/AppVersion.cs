using System.Globalization;

namespace Farmstead.Saving;

/// <summary>A version such as 1.10.2, compared number by number. What is missing or no number counts 0.</summary>
public sealed class AppVersion(string version) : IComparable<AppVersion>
{
    private readonly int[] _parts = [.. version.Split('.').Select(Parse)];

    public string Version { get; } = version;

    public int CompareTo(AppVersion? other)
    {
        if (other is null) return 1;
        for (var i = 0; i < Math.Max(_parts.Length, other._parts.Length); i++)
        {
            var order = Part(i).CompareTo(other.Part(i));
            if (order != 0) return order;
        }
        return 0;
    }

    public override string ToString() => Version;

    private static int Parse(string part) =>
        int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;

    private int Part(int index) => index < _parts.Length ? _parts[index] : 0;
}

public static class AppVersionUtils
{
    /// <summary>Whether a version of the game is newer than the lower limit and no newer than the upper one.</summary>
    public static bool IsUpgrade(AppVersion version, AppVersion down, AppVersion up) =>
        version.CompareTo(down) > 0 && version.CompareTo(up) <= 0;
}
