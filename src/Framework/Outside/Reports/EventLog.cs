using System.Globalization;
using System.Text;

namespace Farmstead.Outside;

/// <summary>Tells crash reports and developers which events would be counted.</summary>
public sealed class EventLog : IAnalyticsImplementation
{
    // The buffer for the text of analytics events is kept, since every guest who pays is an event.
    private readonly StringBuilder _line = new();

    public AnalyticsType Type => AnalyticsType.All;

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters)
    {
        _line.Clear().Append("Event ").Append(eventName);
        var separator = ": ";
        foreach (var (key, value) in parameters)
        {
            _line.Append(CultureInfo.InvariantCulture, $"{separator}{key} = {value}");
            separator = ", ";
        }
        Log.Detail(_line.ToString());
    }

    public void ForceSendAll() { }

    public void SendPurchase(AnalyticsPurchaseInfo info) => Log.Detail($"Purchase {info}");

    public void SendAdRevenue(AnalyticsAdRevenueInfo info) => Log.Detail($"Advert {info}");
}
