using System.Net.NetworkInformation;

namespace Farmstead.Outside;

/// <summary>Knows whether the machine is online.</summary>
public interface INetwork
{
    bool IsReachable { get; }
}

/// <summary>The machine's own network.</summary>
public sealed class MachineNetwork : INetwork
{
    // Asking costs much more than hearing of changes, and this is read every second.
    private static volatile bool _isReachable;

    static MachineNetwork()
    {
        NetworkChange.NetworkAvailabilityChanged += static (_, change) => _isReachable = change.IsAvailable;
        _isReachable = NetworkInterface.GetIsNetworkAvailable();
    }

    public bool IsReachable => _isReachable;
}
