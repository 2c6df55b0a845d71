using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Desktop;

/// <summary>
/// Compares what eight hours away pay in the first places with what is still to buy there: the player should look forward to it,
/// and still have something to play for.
/// </summary>
internal sealed class Nights
{
    private const int FirstPlaces = 4;
    private const double Minutes = 480;

    private OfflineRewardPopup? _greeting;

    /// <summary>
    /// For each night in one of the first places: which place, what the night paid as a share of everything that was still to buy,
    /// and whether the next thing could be bought with it. Where one thing is more than half of all that is left, no share is right.
    /// </summary>
    public List<(int Place, double Part, bool HasNext)> Paid { get; } = [];

    /// <summary>Looks whether the player is greeted after a night. To be called after each frame.</summary>
    public void Look()
    {
        var greeting = ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<OfflineRewardPopup>().FirstOrDefault();
        if (greeting == _greeting) return;
        _greeting = greeting;
        if (greeting?.ShowData is not OfflineRewardScreenShowInfo { MinutesOffline: >= (float)Minutes } info || !MarketTrip.IsOnFarm) return;
        var level = LevelsManager.Instance.GetCurrentLevel<Level>()!;
        var (rest, next) = (level.FindOpenPrices().Sum(), level.FindNextPrice());
        // A night right after a journey only has to pay for a beginning.
        if (level.LevelIndex >= FirstPlaces || level.StationsController.BuiltCount == 0 || next > rest / 2 || rest == 0) return;
        var pay = info.RewardEntity.Value;
        Paid.Add((level.LevelIndex + 1, pay / rest, LevelCurrencyHandler.Instance.Balance + pay >= next));
    }

    public override string ToString() => string.Join(", ", Paid.Select(
        static night => FormattableString.Invariant($"level {night.Place} {night.Part:0.###}")));
}
