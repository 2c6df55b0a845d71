namespace Farmstead.Core;

public static class RandomUtils
{
    public static bool RandomBool() => Chance.Range(0, 2) == 0;

    public static int RandomSign() => RandomBool() ? 1 : -1;

    /// <summary>A random number between the bounds, without the upper one.</summary>
    public static double Range(double lowerBound, double upperBound) => lowerBound + (upperBound - lowerBound) * Chance.Share;

    /// <summary>
    /// Counts one draw of an entry that can be drawn only so often. <see cref="RandomData{T}.RandomInfo"/> does it already.
    /// </summary>
    public static void CheckLimited<T>(RandomData<T> data, T resultRandom) where T : RandomDataInfo
    {
        if (resultRandom is not ILimitedRandomData { AvailableRandomCount: > 0 } limited) return;
        limited.AvailableRandomCount--;
        if (limited.AvailableRandomCount < 1) data.RemoveInfo(resultRandom);
    }
}
