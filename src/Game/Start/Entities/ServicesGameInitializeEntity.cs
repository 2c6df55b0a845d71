using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Start;

/// <summary>
/// At the game's start, gets the outside services ready, such as the sign-in, and then reads the player's saved records.
/// </summary>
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
