using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>Compares what the time away pays with what the same farm earns when it is left alone, once in each place.</summary>
internal sealed class TimeAway
{
    /// <summary>Seconds of play after which a place is no longer new.</summary>
    private const double Settled = 480;

    private const int AloneMinutes = 5;

    /// <summary>
    /// A gift of coins, as from a day in the calendar or a step on the ladder of rewards, is worth at least this many sold
    /// goods.
    /// </summary>
    private const double GiftPieces = 40;

    private const double FrameSeconds = 1 / 20.0;

    private readonly HashSet<int> _measured = [];

    /// <summary>
    /// By places: how many minutes the farm must be left alone to earn what eight hours away pay, and what two hours away pay.
    /// </summary>
    public List<(double Night, double Short)> Worth { get; } = [];

    /// <summary>
    /// For one place of the game after the other, how many minutes the farm must be left alone to earn the coins of a gift.
    /// </summary>
    public List<double> Gifts { get; } = [];

    /// <summary>
    /// Plays on with a copy of the saved game, to measure what time away pays. Call it when the player has left.
    /// </summary>
    /// <param name="diary">Knows where the player is.</param>
    /// <returns>The line for the report; none when this place is still new or was measured before.</returns>
    public string? Measure(Request request, string dataFolder, DateTimeOffset now, Diary diary)
    {
        if (diary.TimeInPlace < Settled || !_measured.Add(diary.Levels.Count)) return null;
        using var copy = new SavedCopy(dataFolder);
        using var game = new SteppedGame(request, copy.Path, new SteppedTime(now));
        game.WaitUntilPlayable();
        // The Market Square has money of its own, which cannot be compared with the farm's.
        if (!MarketTrip.IsOnFarm)
        {
            _measured.Remove(diary.Levels.Count);
            return null;
        }
        // What the first night after a journey pays has a measure of its own.
        Level.Current!.SaveData.HadNight = true;
        // After twelve hours away, every bonus that makes the farm faster for some hours has run out, and what it still
        // owed is paid.
        Leave(game, 12);
        var before = LevelCurrencyHandler.Instance.Balance;
        for (var time = 0.0; time < 60 * AloneMinutes; time += FrameSeconds) game.Step(FrameSeconds);
        var minute = (LevelCurrencyHandler.Instance.Balance - before) / AloneMinutes;
        // A player who has just arrived in a place is welcomed first, and earns nothing meanwhile.
        if (minute <= 0)
        {
            _measured.Remove(diary.Levels.Count);
            return null;
        }
        var gift = GiftPieces * ProfitService.Instance.GiftIncome.Value / minute;
        var worth = (Night: Leave(game, 8) / minute, Short: Leave(game, 2) / minute);
        var place = (request.Level ?? 1) + diary.Levels.Count;
        // In the first places, a night pays for what is still to buy there; see Nights.
        if (place > Level.Current!.LocalImpl!.OfflineConfig!.CheapBefore) Worth.Add(worth);
        if (place > LevelEarnings.PlacesOfSmallGifts) Gifts.Add(gift);
        return FormattableString.Invariant(
            $"Away from level {place}: eight hours pay {worth.Night:0.#} minutes, two {worth.Short:0.#}, a gift {gift:0.#}");
    }

    /// <returns>What the time away has paid, without what clothes, cards and talents add.</returns>
    private static double Leave(SteppedGame game, double hours)
    {
        game.Leave(TimeSpan.FromHours(hours));
        game.Wait(1);
        var pay = ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<OfflineRewardPopup>().FirstOrDefault()
            ?.ShowData is OfflineRewardScreenShowInfo info ? info.RewardEntity.Value : 0;
        ScreensManager.Instance.CloseAllPopups();
        game.Wait(1);
        return pay / ProfitService.Instance.OfflineIncome.Value;
    }
}
