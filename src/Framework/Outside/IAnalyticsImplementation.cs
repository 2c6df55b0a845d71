using System.Globalization;
using System.Text;

namespace Farmstead.Outside;

/// <summary>Kinds of services that receive events.</summary>
[Flags]
public enum AnalyticsType
{
    None = 0,
    Editor = 1,
    Appmetrica = 2,
    Firebase = 4,
    Appsflyer = 8,
    Facebook = 16,

    /// <summary>Where the game's own events go.</summary>
    CustomEvents = Appmetrica | Appsflyer,
    All = -1,
}

/// <summary>A service that counts what players do.</summary>
public interface IAnalyticsImplementation
{
    AnalyticsType Type { get; }

    /// <summary>Makes it ready for events; a failure leaves the game without it.</summary>
    Task Start();

    /// <param name="parameters">Belongs to the caller: copy what is needed later.</param>
    void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters);

    /// <summary>Sends what it has kept back.</summary>
    void ForceSendAll();
}

/// <summary>Writes the events into the game's log, so that developers see what would be counted.</summary>
public sealed class EventLog : IAnalyticsImplementation
{
    // Every guest who pays is an event.
    private readonly StringBuilder _line = new();

    public AnalyticsType Type => AnalyticsType.All;

    public Task Start() => Task.CompletedTask;

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters)
    {
        _line.Clear().Append("Event ").Append(eventName);
        var separator = ": ";
        foreach (var (key, value) in parameters)
        {
            _line.Append(CultureInfo.InvariantCulture, $"{separator}{key} = {value}");
            separator = ", ";
        }
        Log.Info(_line.ToString());
    }

    public void ForceSendAll() { }
}
