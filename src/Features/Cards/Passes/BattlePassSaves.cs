using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Cards;

/// <summary>The state of a step of a pass, and of each gift that lies there.</summary>
public enum LineElementState
{
    None = 0,
    Collected = 1,
    ReadyCollect = 2,
}

/// <summary>How far the player is in a pass. Lines, steps and gifts are known by their places.</summary>
public sealed class BattlePassSaveData
{
    public ChangeableValue<float> CurrentProgress { get; set; } = new();

    /// <summary>How much of the pass's progress a window has shown.</summary>
    public ChangeableValue<float> VisualProgress { get; set; } = new();

    /// <summary>The share of the pass's way that a window has shown.</summary>
    public ChangeableValue<float> RatioProgress { get; set; } = new();

    public List<LineSaveData> LinesData { get; set; } = [];

    /// <summary>The record of a pass's line, step or gift by its place; what content has added since gets a new one.</summary>
    internal static T Entry<T>(List<T> records, int index) where T : new()
    {
        while (records.Count <= index) records.Add(new T());
        return records[index];
    }
}

public sealed class LineSaveData
{
    public ChangeableValue<bool> IsActive { get; set; } = new();

    public List<LineElementSaveData> ElementsData { get; set; } = [];
}

public sealed class LineElementSaveData
{
    public ChangeableValue<LineElementState> State { get; set; } = new();

    /// <summary>The state of a step of the pass as a window shows it, a little later than it changes.</summary>
    public ChangeableValue<LineElementState> VisualState { get; set; } = new();

    public List<LineElementRewardSaveData> RewardsStates { get; set; } = [];
}

public sealed class LineElementRewardSaveData
{
    public ChangeableValue<LineElementState> State { get; set; } = new();

    /// <summary>The id of what was given, where the gift went by what the player lacked.</summary>
    public string Given { get; set; } = "";
}

/// <summary>What is saved of the pass that leads along the places.</summary>
[SaveName("BattlePass.LevelPassSaveData")]
public sealed class LevelPassSaveData : StovanicSaveData
{
    [StovanicSave] public BattlePassSaveData BattlePass { get; private set; } = new();
}

/// <summary>What is saved of the season that runs.</summary>
[SaveName("BattlePass.RegularBattlePassSaveData")]
public sealed class RegularBattlePassSaveData : StovanicSaveData
{
    /// <summary>The id of the season's pass; empty before the first season.</summary>
    [StovanicSave] public string PassId { get; set; } = "";

    /// <summary>The midnight that ends the season.</summary>
    [StovanicSave] public DateTime PassFinishTime { get; set; }

    /// <summary>When the season was to end before the clock was set back today; otherwise the earliest date.</summary>
    [StovanicSave] public DateTime PlannedFinishTime { get; set; }

    /// <summary>Whether the season has got its extra day.</summary>
    [StovanicSave] public bool IsProlonged { get; set; }

    [StovanicSave] public BattlePassSaveData BattlePass { get; set; } = new();

    /// <summary>When the season was last seen to run, or some minutes before.</summary>
    [StovanicSave] public DateTime LastLook { get; set; }

    /// <summary>
    /// Seasons that are over, kept until the player has their gifts; the last one until the next season is over, too.
    /// </summary>
    [StovanicSave] public List<RestingSeasonSaveData> EndedSeasons { get; private set; } = [];

    /// <summary>The next season, if it has begun already while the clock was ahead.</summary>
    [StovanicSave] public RestingSeasonSaveData? BegunSeason { get; set; }
}

/// <summary>What is saved of a season that does not run now, as the player left it.</summary>
public sealed class RestingSeasonSaveData
{
    public string PassId { get; set; } = "";

    public BattlePassSaveData BattlePass { get; set; } = new();

    public DateTime FinishTime { get; set; }

    public bool IsProlonged { get; set; }

    /// <summary>When the season was last seen to run.</summary>
    public DateTime LastLook { get; set; }

    /// <summary>Whether the player has all gifts of the season.</summary>
    public bool IsPaid { get; set; }
}
