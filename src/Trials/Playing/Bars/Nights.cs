using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>
/// Compares what eight hours away pay with what is still to buy, in the first places and after each journey: the player should look
/// forward to it, and still have something to play for.
/// </summary>
internal sealed class Nights
{
    private const double Minutes = 480;

    private OfflineRewardPopup? _greeting;

    /// <summary>The place in which the player was greeted last after a night.</summary>
    private int _place;

    /// <summary>
    /// For each night in one of the first places: which place, for what share of the things that were still to buy it paid, the
    /// cheapest first, and whether the next thing could be bought with it. Where the next thing costs more than half of them, no
    /// share is right.
    /// </summary>
    public List<(int Place, double Part, bool HasNext)> Paid { get; } = [];

    /// <summary>As Paid, for the first night in each place to which the player has travelled.</summary>
    public List<(int Place, double Part, bool HasNext)> AfterJourney { get; } = [];

    /// <summary>Looks whether the player is greeted after a night. To be called after each frame.</summary>
    public void Look()
    {
        var greeting = ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<OfflineRewardPopup>().FirstOrDefault();
        if (greeting == _greeting) return;
        _greeting = greeting;
        if (greeting?.ShowData is not OfflineRewardScreenShowInfo { MinutesOffline: >= (float)Minutes } info
            || !MarketTrip.IsOnFarm) return;
        var level = Level.Current!;
        var next = level.FindNextPrice();
        var (place, pay) = (level.LevelIndex + 1, info.RewardEntity.Value);
        var isFirst = place != _place;
        _place = place;
        // A night in a finished place pays for nothing in particular.
        if (level.StationsController.NotMaxCount.Value == 0 || next > level.FindPriceOf(0.5)) return;
        var night = (place, level.FindShareFor(pay), LevelCurrencyHandler.Instance.Balance + pay >= next);
        if (place <= level.LocalImpl!.OfflineConfig!.CheapBefore && level.StationsController.BuiltCount > 0) Paid.Add(night);
        if (isFirst && place > 1) AfterJourney.Add(night);
    }

    public static string Write(IEnumerable<(int Place, double Part, bool HasNext)> nights) => string.Join(", ", nights.Select(
        static night => FormattableString.Invariant($"level {night.Place} {night.Part:0.###}")));
}
