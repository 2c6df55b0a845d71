using Farmstead.Services;

namespace Farmstead.Outside;

/// <summary>Adds what every event carries.</summary>
public interface IAnalyticsGlobalExt
{
    void FillGlobalParameters(Dictionary<string, object> source);
}

/// <summary>Passes the game's events on to the outside services that count them.</summary>
public sealed class AnalyticsManager : Singleton<AnalyticsManager>
{
    /// <summary>Events of the time before there was a manager, also of one that a restart has torn down.</summary>
    private static readonly PerHost<List<AwaitSendData>> LogsAwaits = new();

    private Action<Dictionary<string, object>>? _globalExts;

    /// <summary>Sends the event now, or as soon as there is a manager.</summary>
    /// <param name="forceSend">Nothing may keep the event back.</param>
    public static void SendWhenActiveEvent(
        string eventName, Dictionary<string, object> dictionary, AnalyticsType types, bool forceSend)
    {
        var data = new AwaitSendData(eventName, dictionary, types, forceSend);
        if (IsCreated) Instance.Send(data);
        else LogsAwaits.Value.Add(data);
    }

    public void SendEvent(
        string eventName, Dictionary<string, object>? dictionary = null, AnalyticsType types = AnalyticsType.CustomEvents)
    {
        dictionary ??= [];
        Listeners.Tell(_globalExts, dictionary, this);
        ForEach(types, service => service.SendEvent(eventName, dictionary));
    }

    public void RegisterGlobalExt(IAnalyticsGlobalExt ext) => _globalExts += ext.FillGlobalParameters;

    protected override void PostInitialize()
    {
        foreach (var data in LogsAwaits.Value) Send(data);
        LogsAwaits.Value.Clear();
    }

    private void Send(AwaitSendData data)
    {
        SendEvent(data.Event, data.Dictionary, data.Types);
        if (data.ForceSend) ForEach(AnalyticsType.All, static service => service.ForceSendAll());
    }

    /// <summary>A service that fails disturbs neither the others nor the game.</summary>
    private static void ForEach(AnalyticsType types, Action<IAnalyticsImplementation> call)
    {
        foreach (var service in OutsideServices.Current.Analytics)
        {
            if ((service.Type & types) == 0) continue;
            try
            {
                call(service);
            }
            catch (Exception exception)
            {
                Log.Warning($"{service.GetType().Name} took no event: {exception.Message}");
            }
        }
    }

    private readonly record struct AwaitSendData(
        string Event, Dictionary<string, object> Dictionary, AnalyticsType Types, bool ForceSend);
}
