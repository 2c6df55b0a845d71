using Farmstead.Core;

namespace Farmstead.Levels;

// What the statistics learn of the level.
public sealed partial class Level
{
    private const char SubSeparator = ':';
    private const string CategorySeparator = "/";

    /// <summary>What the player has bought, whom they have hired, and how far their goals are.</summary>
    public void FillCommonAnalytics(Dictionary<string, object> source) => source["tasks"] = _questsController.AnalyticsData;

    /// <summary>How the animals were fed.</summary>
    public void FillLifeCycleAnalytics(Dictionary<string, object> source) => source["mill"] = "";

    /// <summary>Which visitors came, and whose offers the player took.</summary>
    public void FillFinishAnalytics(Dictionary<string, object> source)
    {
        source["limited_offers"] = DescribeOffers(static offer => offer.ShowCount);
        source["limited_offers_get"] = DescribeOffers(static offer => offer.CollectCount);
    }

    private string DescribeOffers(Func<LimitedOfferSaveData, int> count) => SaveData.LimitedOffers.LimitedOffers
        .Where(offer => count(offer.Value) != 0)
        .ToJoinedString(offer => FormattableString.Invariant($"{offer.Key}{SubSeparator}{count(offer.Value)}"), CategorySeparator);
}
