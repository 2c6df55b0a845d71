using Farmstead.Outside;

namespace Farmstead.Profile;

public enum NetworkReachability
{
    NotReachable = 0,
    ReachableViaCarrierDataNetwork = 1,
    ReachableViaLocalAreaNetwork = 2,
}

/// <summary>
/// Watches the network if the game was started without a connection. Otherwise the first look at it counts until the game ends.
/// </summary>
public sealed class NetworkReachabilityHandler
{
    /// <summary>Game seconds between two looks at the network.</summary>
    public const double NetworkReachabilityCheckFrequency = 1.0;

    private static readonly PerHost<NetworkReachabilityHandler> Kept = new();

    private NetworkReachability _networkStatus = Look();

    public NetworkReachabilityHandler()
    {
        if (_networkStatus == NetworkReachability.NotReachable) Watch().Forget();
    }

    public event Action<NetworkReachability>? NetworkReachabilityStatusChanged;

    public static NetworkReachabilityHandler Instance => Kept.Value;

    public NetworkReachability NetworkStatus
    {
        get => _networkStatus;
        set
        {
            if (_networkStatus == value) return;
            _networkStatus = value;
            Listeners.Tell(NetworkReachabilityStatusChanged, value, this);
        }
    }

    public static async Task WaitForNetwork(CancellationToken cancellation)
    {
        while (Instance.NetworkStatus == NetworkReachability.NotReachable)
        {
            cancellation.ThrowIfCancellationRequested();
            await Clock.NextFrame();
        }
    }

    /// <summary>Looks whether there is a network. A desktop cannot tell whose network it is on.</summary>
    private static NetworkReachability Look() =>
        OutsideServices.Current.Network.IsReachable
        ? NetworkReachability.ReachableViaLocalAreaNetwork : NetworkReachability.NotReachable;

    private async Task Watch()
    {
        while (!Application.IsQuitting)
        {
            NetworkStatus = Look();
            for (var end = Clock.Time + NetworkReachabilityCheckFrequency; Clock.Time < end;) await Clock.NextFrame();
        }
    }
}
