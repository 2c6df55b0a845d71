using Farmstead.Life;
using Farmstead.Services;
using Keys = Farmstead.Outside.AnalyticsKeys.Inapps;

namespace Farmstead.Outside;

/// <summary>Adds to each analytics event what all of them carry.</summary>
public interface IAnalyticsGlobalExt
{
    void FillGlobalParameters(Dictionary<string, object> source);
}

/// <summary>Passes the game's events on to the outside services that count them.</summary>
public sealed class AnalyticsManager : Singleton<AnalyticsManager>
{
    /// <summary>The services that hear what adverts have earned.</summary>
    private const AnalyticsType AdRevenue = AnalyticsType.Firebase | AnalyticsType.Appsflyer;

    /// <summary>
    /// Analytics events that wait for a manager: those sent before there was one, also before a restart has torn one down.
    /// </summary>
    private static readonly PerHost<List<AwaitSendData>> LogsAwaits = new();

    private readonly List<IAnalyticsImplementation> _currentImplementations = [];
    private Action<Dictionary<string, object>>? _globalExts;

    /// <summary>Sends an analytics event now, or as soon as there is a manager.</summary>
    /// <param name="forceSend">Nothing may keep the event back.</param>
    public static void SendWhenActiveEvent(
        string eventName, Dictionary<string, object> dictionary, AnalyticsType types = AnalyticsType.CustomEvents,
        bool forceSend = false)
    {
        if (IsCreated)
        {
            Instance.SendEvent(eventName, dictionary, types);
            if (forceSend) Instance.ForceSendAllEvents();
        }
        else LogsAwaits.Value.Add(new AwaitSendData(eventName, dictionary, types, forceSend));
    }

    public override void Initialize()
    {
        var providers = PluginsProviderManager.Instance.Providers.OfType<IAnalyticsProvider>();
        _currentImplementations.AddRange(providers.Select(static provider => provider.AnalyticsImpl));
        MainGameBehaviour.Instance.ApplicationTryExitEvent += ForceSendAllEvents;
    }

    public void SendEvent(
        string eventName, Dictionary<string, object>? dictionary = null, AnalyticsType types = AnalyticsType.CustomEvents)
    {
        dictionary ??= [];
        Listeners.Tell(_globalExts, dictionary, this);
        ForEach(types, service => service.SendEvent(eventName, dictionary));
    }

    /// <summary>Lets every statistics service send the events that it has kept back.</summary>
    public void ForceSendAllEvents() => ForEach(AnalyticsType.All, static service => service.ForceSendAll());

    public void SendPurchase(AnalyticsPurchaseInfo info, AnalyticsType types = AnalyticsType.All)
    {
        ForEach(types, service => service.SendPurchase(info));
        SendEvent(Keys.EventName, new Dictionary<string, object>
        {
            [Keys.InappIdParam] = info.ProductId,
            [Keys.PriceParam] = info.LocalizedPriceString,
            [Keys.CurrencyParam] = info.Currency,
            [Keys.InappTypeParam] = info.InappType,
            [AnalyticsKeys.Placements.Parameter] = info.Placement,
        }, types);
    }

    public void SendAdRevenue(AnalyticsAdRevenueInfo info) => ForEach(AdRevenue, service => service.SendAdRevenue(info));

    public void RegisterGlobalExt(IAnalyticsGlobalExt ext) => _globalExts += ext.FillGlobalParameters;

    public void UnRegisterGlobalExt(IAnalyticsGlobalExt ext) => _globalExts -= ext.FillGlobalParameters;

    protected override void PostInitialize()
    {
        foreach (var data in LogsAwaits.Value) SendEvent(data.Event, data.Dictionary, data.Types);
        if (LogsAwaits.Value.Exists(static data => data.ForceSend)) ForceSendAllEvents();
        LogsAwaits.Value.Clear();
    }

    private void ForEach(AnalyticsType types, Action<IAnalyticsImplementation> call)
    {
        foreach (var service in _currentImplementations) Try(service, types, call);
        foreach (var service in OutsideServices.Current.Analytics) Try(service, types, call);
    }

    /// <summary>A service that fails disturbs neither the others nor the game.</summary>
    private static void Try(IAnalyticsImplementation service, AnalyticsType types, Action<IAnalyticsImplementation> call)
    {
        if ((service.Type & types) == 0) return;
        try
        {
            call(service);
        }
        catch (Exception exception)
        {
            Log.Warning($"{service.GetType().Name} took no event: {exception.Message}");
        }
    }

    private readonly record struct AwaitSendData(
        string Event, Dictionary<string, object> Dictionary, AnalyticsType Types, bool ForceSend);
}
