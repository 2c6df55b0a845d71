using Farmstead.Outside;

namespace Farmstead.Tests;

/// <summary>Hears what the game tells its statistics.</summary>
internal sealed class EventEar(Action<string, IReadOnlyDictionary<string, object>> hear) : IAnalyticsImplementation
{
    public AnalyticsType Type => AnalyticsType.All;

    /// <param name="hear">Called with the name of each event and its parameters.</param>
    public static void Open(Action<string, IReadOnlyDictionary<string, object>> hear) =>
        OutsideServices.Current.Analytics.Add(new EventEar(hear));

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters) => hear(eventName, parameters);

    public void ForceSendAll() { }
}
