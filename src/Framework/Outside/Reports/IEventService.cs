namespace Farmstead.Outside;

/// <summary>Counts what players do, and keeps events back until it is told to pass them on.</summary>
public interface IEventService
{
    void Activate(string userId);

    void Report(string eventName, IReadOnlyDictionary<string, object> parameters);

    void ReportRevenue(AnalyticsPurchaseInfo info);

    void SendBuffered();

    /// <summary>Deletes everything that the statistics service knows of the player, and takes nothing more.</summary>
    Task Forget();
}

/// <summary>Finds out what has brought a player to the game, and what they are worth to whoever did.</summary>
public interface IAttributionService
{
    /// <summary>Raised when the player has come by a link that promised something; brings the link's key.</summary>
    event Action<string>? DeepLinkFound;

    /// <summary>Raised with all that is known of how the player has found the game.</summary>
    event Action<IReadOnlyDictionary<string, object>>? ConversionDataFound;

    void Start(string userId);

    void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters);
}

/// <summary>An attribution service that never finds out anything: only the debug menu brings links.</summary>
public sealed class NoAttribution : IAttributionService
{
    public event Action<string>? DeepLinkFound;

    public event Action<IReadOnlyDictionary<string, object>>? ConversionDataFound;

    public void Start(string userId) { }

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters) { }

    public void Open(string deepLink) => DeepLinkFound?.Invoke(deepLink);

    public void Find(IReadOnlyDictionary<string, object> conversionData) => ConversionDataFound?.Invoke(conversionData);
}
