namespace Farmstead.Outside;

/// <summary>Asks the player what may be done with their data.</summary>
public interface IConsentFlow
{
    /// <summary>Ends when the player has answered, now or in an earlier run.</summary>
    /// <returns>The id under which outside services may know the player.</returns>
    Task<string> Complete();
}

/// <summary>Asks nothing, since nothing leaves this machine.</summary>
public sealed class LocalConsent : IConsentFlow
{
    public Task<string> Complete() => Task.FromResult(Platform.DeviceId);
}
