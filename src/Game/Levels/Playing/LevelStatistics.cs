using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Rewards;
using Keys = Farmstead.Outside.AnalyticsKeys.LevelCustom;

namespace Farmstead.Levels;

/// <summary>What the statistics learn of a level.</summary>
public static class LevelStatistics
{
    private const char SubSeparator = ':';
    private const string CategorySeparator = "/";

    extension(Level level)
    {
        /// <summary>Adds to an event what the player has bought, whom they have hired, and how far their goals are.</summary>
        public void FillCommonAnalytics(Dictionary<string, object> source)
        {
            var guests = level.LevelComponents.OfType<CustomerContainer>();
            source[Keys.UpgradesParam] = level.BoostersController.PurchasedUpgradesString;
            source[Keys.EmployeesParam] = Describe(level.Employees.Select(static staff => (staff.AnalyticsId, staff.Count)));
            source[Keys.CustomersParam] = Describe(guests.Select(static some => (some.AnalyticsId, some.Count)));
            source[Keys.TasksParam] = level.QuestsController.AnalyticsData;
        }

        /// <summary>Adds to an event how the animals were fed.</summary>
        public void FillLifeCycleAnalytics(Dictionary<string, object> source) =>
            source[Keys.MillParam] = level.AnimalsController.FeedAnalyticsData;

        /// <summary>
        /// Adds to an event of the statistics which offers the level has made, such as the investor's, and which of them the
        /// player took.
        /// </summary>
        public void FillFinishAnalytics(Dictionary<string, object> source)
        {
            var offers = level.SaveData.LimitedOffers.LimitedOffers;
            source[Keys.ShowOffersParam] = Describe(offers.Select(static o => (o.Key, o.Value.ShowCount)), withZeros: false);
            source[Keys.CollectOffersParam] =
                Describe(offers.Select(static o => (o.Key, o.Value.CollectCount)), withZeros: false);
        }

        /// <summary>Adds to an event what the player gets for going on to the next level.</summary>
        public void FillCompleteAnalytics(Dictionary<string, object> source)
        {
            if (level.LocalImpl is { } info)
                source[Keys.RewardParam] = ResourceUtils.AnalyticsText(info.NextLocationRewards, CategorySeparator);
        }
    }

    /// <summary>Writes a list of named numbers as text for the statistics. Entries without a name are left out.</summary>
    private static string Describe(IEnumerable<(string Name, int Count)> counts, bool withZeros = true) => counts
        .Where(c => c.Name.Length > 0 && (withZeros || c.Count != 0))
        .ToJoinedString(static c => FormattableString.Invariant($"{c.Name}{SubSeparator}{c.Count}"), CategorySeparator);
}
