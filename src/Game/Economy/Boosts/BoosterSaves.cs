using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Economy;

/// <summary>What is saved of the income boost that lasts for ever, and of its trial.</summary>
[SaveName("BoosterManagerSaveData")]
public sealed class BoosterManagerSaveData : StovanicSaveData
{
    [StovanicSave] public ChangeableValue<bool> HasBoosterForever { get; private set; } = new(false);

    /// <summary>When the trial of the lasting boost ends.</summary>
    [StovanicSave] public DateTime TrialFinishDate { get; set; }

    /// <summary>When the game last looked whether the trial of the lasting boost is over, by the machine's clock.</summary>
    [StovanicSave] public DateTime TrialSeenDate { get; set; }

    /// <summary>The first boost on the main screen is still free.</summary>
    [StovanicSave] public bool HasTutorialBooster { get; set; } = true;
}

/// <summary>What is saved of a boost that runs for a time.</summary>
public abstract class TimeBoosterSaveData : StovanicSaveData
{
    [StovanicSave] public DateTime FinishTime { get; set; }

    /// <summary>When the game last looked how long the boost still runs, by the machine's clock.</summary>
    [StovanicSave] public DateTime SeenTime { get; set; }
}

[SaveName("Game.Booster.SmallTimeBoosterSaveData")]
public sealed class SmallTimeBoosterSaveData : TimeBoosterSaveData;

[SaveName("Game.Booster.LargeTimeBoosterSaveData")]
public sealed class LargeTimeBoosterSaveData : TimeBoosterSaveData;

[SaveName("Game.Booster.Ingame.InGameBoosterSaveData")]
public sealed class InGameBoosterSaveData : TimeBoosterSaveData
{
    /// <summary>How many adverts are left before the boost has to rest.</summary>
    [StovanicSave] public ChangeableValue<int> LimitedLeft { get; private set; } = new(0);

    /// <summary>The end of the boost's rest between adverts; the earliest date when it does not rest.</summary>
    [StovanicSave] public ChangeableValue<DateTime> LimitedLockFinishDate { get; private set; } = new();
}
