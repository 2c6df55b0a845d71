using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;

namespace Farmstead.Festival;

/// <summary>
/// All that is saved of festivals: each record under the id of its festival, or of whatever else it belongs to.
/// </summary>
[SaveName("Features.Festival.FestivalSaveData")]
public sealed class FestivalSaveData : StovanicSaveData
{
    [StovanicSave] public Dictionary<string, FestivalActivitySaveData> ActivitySaves { get; private set; } = [];

    [StovanicSave] public Dictionary<string, TicketSaveData> TicketSaves { get; private set; } = [];

    [StovanicSave] public Dictionary<string, CycleRewardSaveData> CycleRewardSaves { get; private set; } = [];

    [StovanicSave] public Dictionary<string, BalloonsMiniGameSaveData> BalloonsMiniGameSaves { get; private set; } = [];

    [StovanicSave] public Dictionary<string, FoundTreasureMiniGameSave> FoundTreasureMiniGameSaves { get; private set; } = [];

    [StovanicSave] public Dictionary<string, SpawnVipMiniGameSaveData> SpawnVipMiniGameSaves { get; private set; } = [];

    [StovanicSave] public Dictionary<string, RenewSaveData> RenewSaves { get; private set; } = [];

    /// <summary>How often any festival was started, in the whole game.</summary>
    [StovanicSave] public int AllStartsCount { get; set; }

    /// <summary>Whether the first festival tickets still wait.</summary>
    [StovanicSave] public bool HasFirstTickets { get; set; } = true;
}

/// <summary>When a festival runs, and what is owed for it.</summary>
public sealed class FestivalActivitySaveData
{
    /// <summary>When the festival began; the smallest date while it does not run.</summary>
    public ChangeableValue<DateTime> StartTime { get; set; } = new();

    public ChangeableValue<DateTime> FinishTime { get; set; } = new();

    /// <summary>When the player last saw the festival running.</summary>
    public DateTime SeenTime { get; set; }

    /// <summary>Whole minutes of the festival that were left at the last journey and are still to be paid back.</summary>
    public int RefundCount { get; set; }

    public int StartsCount { get; set; }

    /// <summary>Whether this is the player's very first festival, which waits while they are away.</summary>
    public bool WaitsForPlayer { get; set; }

    /// <summary>The coins that came in only thanks to the festival, until the player was told.</summary>
    public double Brought { get; set; }
}

/// <summary>The tickets of one festival.</summary>
public sealed class TicketSaveData : ICurrencySaveData
{
    public double Balance { get; set; }

    /// <summary>Whether the player has ever had a ticket for this festival.</summary>
    public bool IsKnown { get; set; }
}
