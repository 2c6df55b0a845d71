using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Start;

/// <summary>Brings up the outside services, then everything that the player has.</summary>
public sealed class ServicesGameInitializeEntity : GameInitializeEntityBase
{
    protected override bool IsNeeded => true;

    protected override async Task Load()
    {
        foreach (var service in OutsideServices.Current.Analytics) await Start(service);
        await AuthService.Instance.LoadingAwait();
        if (StovanicSave.IsCreated) Log.Error("Saves used before initialization");
        await StovanicSave.Instance.LoadingAwait();
        _ = AnalyticsManager.Instance;
    }

    private static async Task Start(IAnalyticsImplementation service)
    {
        try
        {
            await service.Start();
        }
        catch (Exception exception)
        {
            Log.Warning($"The game goes on without {service.GetType().Name}: {exception.Message}");
        }
    }
}
