using System.Globalization;
using Farmstead.Life;

namespace Farmstead.Outside;

/// <summary>The service that finds out what has brought players to the game.</summary>
public sealed class AppsflyerProviderData : PluginProvidersDataImpl
{
    public override IPluginProvider NewProvider => AppsflyerProvider.Instance;
}

/// <summary>
/// Starts the outside service that finds out what has brought players to the game, and tells of the links that they have come
/// by.
/// </summary>
public sealed class AppsflyerProvider : PluginProviderBase<AppsflyerProvider, AppsflyerProviderData>, IAnalyticsProvider
{
    private static readonly PerHost<Started> Once = new();

    private readonly List<string> _earlyLinks = [];

    /// <summary>Raised with the key that stands in the link by which the player has come.</summary>
    public event Action<string>? OnDeepLinkFetch;

    /// <summary>Raised with how the player has found the game: the campaign, the network and whatever else is known.</summary>
    public event Action<IReadOnlyDictionary<string, object>>? OnConversionDataFetch;

    public IAnalyticsImplementation AnalyticsImpl { get; } = new AppsflyerAnalyticsImplementation();

    private static IAttributionService Attribution => OutsideServices.Current.Attribution;

    protected override void InitializeWithDataImpl()
    {
        Attribution.DeepLinkFound += DeepLinkReceived;
        Attribution.ConversionDataFound += InvokeConversion;
        // The attribution service itself outlives restarts, so it is started only once.
        if (!Once.Value.IsStarted) Attribution.Start(MainGameBehaviour.Instance.UserId);
        Once.Value.IsStarted = true;
    }

    /// <summary>The keys of links that were found while the game still started, and nobody listened yet.</summary>
    public IReadOnlyList<string> TakeEarlyLinks()
    {
        var links = _earlyLinks.ToArray();
        _earlyLinks.Clear();
        return links;
    }

    protected override void DestroyImpl()
    {
        Attribution.DeepLinkFound -= DeepLinkReceived;
        Attribution.ConversionDataFound -= InvokeConversion;
    }

    private void DeepLinkReceived(string deepLink)
    {
        if (OnDeepLinkFetch is null) _earlyLinks.Add(deepLink);
        else OnDeepLinkFetch(deepLink);
    }

    private void InvokeConversion(IReadOnlyDictionary<string, object> data) => OnConversionDataFetch?.Invoke(data);

    private sealed class Started
    {
        public bool IsStarted { get; set; }
    }
}

/// <summary>
/// Reports what players have paid, and what adverts have earned, to the service that knows which advert brought a player.
/// </summary>
public sealed class AppsflyerAnalyticsImplementation : IAnalyticsImplementation
{
    public AnalyticsType Type => AnalyticsType.Appsflyer;

    private static IAttributionService Attribution => OutsideServices.Current.Attribution;

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters) { }

    public void ForceSendAll() { }

    public void SendPurchase(AnalyticsPurchaseInfo info) => Attribution.SendEvent("af_purchase", new Dictionary<string, object>
    {
        ["af_revenue"] = info.LocalizedPriceString,
        ["af_currency"] = info.Currency,
        ["af_quantity"] = info.Quantity.ToString(CultureInfo.InvariantCulture),
        ["af_content_id"] = info.ProductId,
        ["af_receipt_id"] = info.TransactionId,
        ["inapp_source"] = info.Source,
    });

    public void SendAdRevenue(AnalyticsAdRevenueInfo info) => Attribution.SendEvent("ad_revenue", new Dictionary<string, object>
    {
        ["network"] = info.NetworkName,
        ["currency"] = info.Currency,
        ["revenue"] = info.Value,
        ["country"] = info.Location,
        ["ad_unit"] = info.AdUnitIdentifier,
        ["ad_type"] = info.AdType,
        ["placement"] = info.Placement,
        // The service takes no revenue without the name of a mediation that it knows.
        ["mediation"] = nameof(MediationNetworkType.ApplovinMax),
    });
}
