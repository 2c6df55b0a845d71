using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Life;

/// <summary>When the game was last left, as its first versions wrote it down. Nobody writes it any more.</summary>
[SaveName("GameExitManagerSaveData")]
public sealed class GameExitManagerSaveData : StovanicSaveData
{
    [StovanicSave] public DateTime ExitTime { get; private set; }
}

/// <summary>
/// Tells features that measure the time away by themselves how long it was for a player who comes from one of the first
/// versions.
/// </summary>
public sealed class GameExitManager : Singleton<GameExitManager>
{
    /// <summary>How long the player was away; zero for players who have not come back.</summary>
    public TimeSpan OfflineTime { get; set; }

    public override void Initialize()
    {
        var exit = StovanicSave.Instance.GetData<GameExitManagerSaveData>()!.ExitTime;
        if (exit != DateTime.MinValue) OfflineTime = CommonDateManager.Instance.Now - exit;
    }
}
