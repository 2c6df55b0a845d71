using Farmstead.Life;

namespace Farmstead.Services;

/// <summary>
/// Starts services in their order. Once the last list has run, a service that starts elsewhere is an error: nobody would know
/// since when it runs.
/// </summary>
public sealed class ServiceList(params Func<object?>[] services)
{
    private static readonly PerHost<StartedServices> Started = new();

    /// <param name="isLast">Whether no other list of the game's services follows.</param>
    public void Start(bool isLast = false)
    {
        foreach (var service in services) service();
        Started.Value.Count(isLast);
    }

    /// <summary>Notes that a service has just been made, and complains when that comes too late.</summary>
    internal static void Report(Type service)
    {
        // A generic service exists once for each type that it is made for, and so cannot be listed.
        if (Started.Value.AreOver && !service.IsGenericType)
            Log.Error($"{service.Name} starts late: it belongs into the game's list of services.");
    }
}

/// <summary>Remembers whether the lists of services have run, and so whether all services should be there.</summary>
internal sealed class StartedServices
{
    private bool _hasBegun;

    public bool AreOver { get; private set; }

    /// <summary>Notes that another list of services has run at the start of the game.</summary>
    public void Count(bool isLast)
    {
        if (!isLast)
        {
            _hasBegun = true;
            return;
        }
        // Where a scene is opened by itself, the earlier lists of services never run, and their services start when they are
        // needed.
        if (!_hasBegun) return;
        AreOver = true;
        GameManager.OnGameRestart += Open;
    }

    private void Open(GameRestartState phase)
    {
        if (phase != GameRestartState.Clear) return;
        AreOver = false;
        GameManager.OnGameRestart -= Open;
    }
}
