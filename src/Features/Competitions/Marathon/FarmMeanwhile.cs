using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// Lets the marathon's level be a holiday: for each minute that is played there the farm earns what it does alone, and whatever
/// runs for a time on it stands still. Time for which the game is closed or minimised is not played, and is paid as time away.
/// </summary>
internal sealed class FarmMeanwhile(MissionsMarathonSaveData saved)
{
    /// <summary>
    /// The longest time between two checks that the player is at the marathon; after a longer one, the player was away.
    /// </summary>
    private static readonly TimeSpan LongestLook = TimeSpan.FromSeconds(10);

    /// <summary>
    /// Seconds after the return in which the player is told what the farm has earned: later nobody would know what is meant.
    /// </summary>
    private const double LatestNews = 15;

    private static readonly ResourceChangeInfo Earned = ResourceChangeInfo.Free("market_trip", "farm");

    private OfflineRewardConfig? _timeAway;
    private DateTime _seen;

    private static DateTime Now => CommonDateManager.Instance.Now;

    /// <summary>Notes that the player leaves the farm for the marathon.</summary>
    public void Begin()
    {
        if (Level.Current is not { } farm) return;
        (saved.FarmIncome, _timeAway, _seen) = (farm.OfflineIncomeInMinute, farm.LocalImpl?.OfflineConfig, Now);
    }

    /// <summary>
    /// Counts what the farm earns while the player is at the marathon. To be called every second until the player is back.
    /// </summary>
    public void Look()
    {
        var passed = Now - _seen;
        _seen = Now;
        if (passed <= TimeSpan.Zero || passed > LongestLook) return;
        saved.FarmCoins += saved.FarmIncome * passed.TotalMinutes;
        CommonDateManager.Instance.StandStill(passed);
        if (_timeAway?.GetSaveData() is { } away) away.GoOfflineTime += passed;
    }

    /// <summary>Pays what the farm has earned when the player is back from the marathon, perhaps after a restart.</summary>
    public void Pay()
    {
        var coins = Math.Round(saved.FarmCoins);
        saved.FarmCoins = 0;
        if (coins <= 0) return;
        CoinsCurrencyHandler.Instance.AddResource(coins, Earned);
        var latest = Clock.UnscaledTime + LatestNews;
        ToastManager.Instance.ShowToast(new TextualToastInfo
        {
            Write = () => Texts.Format("market_farm_earned", StringUtils.BigNumberToString(coins)),
            DelayToHide = 3,
            WaitsForCalm = true,
            IsOfNow = true,
            Holds = () => Clock.UnscaledTime < latest,
        });
    }
}
