using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>The time for which an effect of one kind is not played again.</summary>
[Authored]
public readonly record struct MulticallInfo(string Key, float LockTime)
{
    public static readonly MulticallInfo Default = new("", 0.05f);
    public static readonly MulticallInfo CoinsFinishFlyIteraction = new("coins_finish_fly_iteraction", 0.05f);
}

/// <summary>Lets an effect play once where many ask for it in a burst.</summary>
public sealed class MulticallLockerManager : Singleton<MulticallLockerManager>
{
    /// <summary>The moment until which the effect of each key is not played again, in real seconds.</summary>
    private readonly Dictionary<string, double> _currentRunLockers = [];

    /// <summary>
    /// Whether an effect may be played now. If so, effects with the same key are locked for a moment of real time.
    /// </summary>
    public bool TryPlay(MulticallInfo info)
    {
        if (string.IsNullOrEmpty(info.Key)) return true;
        if (_currentRunLockers.TryGetValue(info.Key, out var end) && Clock.UnscaledTime < end) return false;
        if (info.LockTime > 0) _currentRunLockers[info.Key] = Clock.UnscaledTime + info.LockTime;
        return true;
    }
}

public static class MulticallLockerUtils
{
    public static bool TryPlay(MulticallInfo info) => MulticallLockerManager.Instance.TryPlay(info);
}
