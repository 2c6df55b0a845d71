using Farmstead.Life;

namespace Farmstead.Outside;

/// <summary>The service that counts what players do.</summary>
public sealed class AppmetricaPluginData : PluginProvidersDataImpl
{
    public override IPluginProvider NewProvider => AppmetricaProvider.Instance;
}

/// <summary>Starts the outside service that counts what players do in the game.</summary>
public sealed class AppmetricaProvider : PluginProviderBase<AppmetricaProvider, AppmetricaPluginData>, IAnalyticsProvider
{
    public IAnalyticsImplementation AnalyticsImpl { get; } = new AppmetricaAnalyticsImplementation();

    protected override void InitializeWithDataImpl() =>
        OutsideServices.Current.Events.Activate(MainGameBehaviour.Instance.UserId);
}

/// <summary>Passes on everything that players do, and what they buy.</summary>
public sealed class AppmetricaAnalyticsImplementation : IAnalyticsImplementation
{
    public AnalyticsType Type => AnalyticsType.Appmetrica;

    private static IEventService Events => OutsideServices.Current.Events;

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters) =>
        Events.Report(eventName, parameters);

    public void ForceSendAll() => Events.SendBuffered();

    public void SendPurchase(AnalyticsPurchaseInfo info) => Events.ReportRevenue(info);
}
