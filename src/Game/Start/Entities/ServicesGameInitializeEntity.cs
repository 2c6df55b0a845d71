using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Start;

/// <summary>Brings up the outside services, then everything that the player has.</summary>
public sealed class ServicesGameInitializeEntity : GameInitializeEntityBase
{
    protected override bool IsNeeded => true;

    protected override async Task Load()
    {
        PluginsProviderManager.Instance.Load();
        await AuthService.Instance.LoadingAwait();
        if (StovanicSave.IsCreated) Log.Error("Saves used before initialization");
        await StovanicSave.Instance.LoadingAwait();
        _ = AnalyticsManager.Instance;
    }
}
