using System.Globalization;

namespace Farmstead.Outside;

/// <summary>The kinds of services that receive the game's statistics.</summary>
[Flags]
public enum AnalyticsType
{
    None = 0,
    Editor = 1,
    Appmetrica = 2,
    Firebase = 4,
    Appsflyer = 8,
    Facebook = 16,

    /// <summary>The statistics services that get the game's own events.</summary>
    CustomEvents = Appmetrica | Appsflyer,
    All = -1,
}

/// <summary>A service that counts what players do.</summary>
public interface IAnalyticsImplementation
{
    AnalyticsType Type { get; }

    /// <param name="parameters">What the event tells. It belongs to the caller: copy what is needed later.</param>
    void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters);

    /// <summary>Sends the analytics events that were kept back.</summary>
    void ForceSendAll();

    void SendPurchase(AnalyticsPurchaseInfo info) { }

    void SendAdRevenue(AnalyticsAdRevenueInfo info) { }
}

/// <summary>A plug-in that brings a service which counts what players do.</summary>
public interface IAnalyticsProvider
{
    IAnalyticsImplementation AnalyticsImpl { get; }
}

/// <summary>A purchase that was made for real money.</summary>
public sealed record AnalyticsPurchaseInfo
{
    public string ProductId { get; init; } = "";

    /// <summary>The kind of product that was bought.</summary>
    public string InappType { get; init; } = "";

    public decimal LocalizedPrice { get; init; }

    /// <summary>The price of the purchase as the player has seen it.</summary>
    public string LocalizedPriceString { get; init; } = "";

    public string Currency { get; init; } = "";

    public double Quantity { get; init; } = 1;

    /// <summary>The store's own number for the purchase.</summary>
    public string TransactionId { get; init; } = "";

    public string Source { get; init; } = "";

    /// <summary>The data that the game itself wants to know of the purchase later.</summary>
    public string Payload { get; init; } = "";

    /// <summary>The place in the game where the product was bought.</summary>
    public string Placement { get; init; } = "";

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{ProductId}, type = {InappType}, price = {LocalizedPriceString}, currency = {Currency}, transaction = {TransactionId}, ")
        + string.Create(CultureInfo.InvariantCulture, $"quantity = {Quantity}, payload = {Payload}");
}

/// <summary>The company that chooses which advertising network shows an advert.</summary>
public enum MediationNetworkType
{
    None = 0,
    ApplovinMax = 1,
}

/// <summary>The money that somebody has paid for showing an advert.</summary>
public readonly record struct AnalyticsAdRevenueInfo(
    string AdType, string AdUnitIdentifier, string NetworkName, string Currency, double Value, string Location, string Placement,
    MediationNetworkType MediationNetworkType = MediationNetworkType.None)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{AdUnitIdentifier}, type = {AdType}, currency = {Currency}, network = {NetworkName}, value = {Value}, placement = {Placement}, ")
        + $"mediation = {MediationNetworkType}, location = {Location}";
}
