using System.Net.NetworkInformation;

namespace Farmstead.Outside;

/// <summary>Knows whether the machine is online.</summary>
public interface INetwork
{
    bool IsReachable { get; }
}

/// <summary>Tells whether this machine is online.</summary>
public sealed class MachineNetwork : INetwork
{
    public bool IsReachable => Watch.IsReachable;

    /// <summary>
    /// Asking the machine whether it is online costs much more than hearing of changes, and the answer is read every second.
    /// The game listens for changes from the first time on.
    /// </summary>
    private static class Watch
    {
        public static volatile bool IsReachable;

        static Watch()
        {
            NetworkChange.NetworkAvailabilityChanged += static (_, change) => IsReachable = change.IsAvailable;
            IsReachable = NetworkInterface.GetIsNetworkAvailable();
        }
    }
}
