using System.Globalization;

namespace Farmstead.Core;

public static class EnumUtils
{
    /// <summary>Whether two sets of flags have a flag in common.</summary>
    public static bool ContainsFlag<T>(this T value, T flag) where T : struct, Enum =>
        (Convert.ToInt64(value, CultureInfo.InvariantCulture) & Convert.ToInt64(flag, CultureInfo.InvariantCulture)) != 0;
}
