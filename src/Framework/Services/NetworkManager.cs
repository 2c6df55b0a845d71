using System.Collections;
using Farmstead.Core;
using Farmstead.Outside;

namespace Farmstead.Services;

/// <summary>Follows whether the machine is online.</summary>
public sealed class NetworkManager : Singleton<NetworkManager>
{
    /// <summary>Real seconds between two looks at the network.</summary>
    public const float CheckFrequency = 1.0f;

    public ChangeableValue<bool> HasNetwork { get; } = new();

    public override void Initialize() => DelayManager.Instance.ExecuteRoutine(Check());

    private IEnumerator Check()
    {
        var wait = Wait.RealSeconds(CheckFrequency);
        while (true)
        {
            // A listener that fails must not end the repeated check of the network.
            Listeners.Tell(Look, this);
            yield return wait;
        }
    }

    private void Look() => HasNetwork.Value = OutsideServices.Current.Network.IsReachable;
}
