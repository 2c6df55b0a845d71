using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Tasks;

namespace Farmstead.Competitions;

/// <summary>Which missions there are, and on which days.</summary>
public sealed class DailyMissionsContainer : ConfigAsset
{
    /// <summary>Seconds in which a mission's bar fills.</summary>
    [Authored] public float UiFillDuration { get; private set; } = 0.5f;

    /// <summary>The missions of some weeks, day after day from a Sunday on. Then the list begins again.</summary>
    [Authored] public List<DailyMissionsContainerInfo> MissionInfos { get; private set; } = [];

    /// <summary>Every mission: takes the place of one that is not possible today.</summary>
    [Authored] public List<DailyMissionConfig> AllMissions { get; private set; } = [];
}

/// <summary>The missions of one day.</summary>
[Authored]
public sealed class DailyMissionsContainerInfo
{
    public List<DailyMissionConfig> Missions { get; set; } = [];
}

/// <summary>Something to be done within a day.</summary>
public sealed class DailyMissionConfig : ConfigAsset
{
    /// <summary>The mission's name in saves.</summary>
    [Authored] public string Id { get; private set; } = "";

    /// <summary>The mission's text, with {0} for how often.</summary>
    [Authored(Text = true)] public new string Name { get; private set; } = "";

    /// <summary>The mission's name in the statistics.</summary>
    [Authored] public string AnalyticsName { get; private set; } = "";

    [Authored] public Sprite? Icon { get; private set; }

    /// <summary>The missions, of which one comes after another.</summary>
    [Authored] public List<DailyMissionInfo> MissionsInfos { get; private set; } = [];

    /// <summary>What every stage brings; how much of it, the stages say.</summary>
    [Authored] public RewardSO Reward { get; private set; } = null!;

    /// <summary>The task of the mission.</summary>
    [Authored] public TaskConfig TaskConfig { get; private set; } = null!;

    /// <summary>Conditions without which the mission is not offered that day.</summary>
    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];
}

/// <summary>A stage of a mission. Each day draws its numbers from the ranges.</summary>
[Authored]
public sealed class DailyMissionInfo
{
    /// <summary>How often the mission has to be done.</summary>
    public MinMaxInt Target { get; set; }

    public MinMaxInt Reward { get; set; }
}

/// <summary>The missions of the day.</summary>
[SaveName("Tovra.DailyMission.DailyMissionsSaveData")]
public sealed class DailyMissionsSaveData : StovanicSaveData
{
    /// <summary>The midnight that ends their day.</summary>
    [StovanicSave] public DateTime ResetTime { get; set; }

    [StovanicSave] public List<DailyMissionSaveInfo> MissionInfos { get; private set; } = [];
}

/// <summary>How far a mission is.</summary>
public sealed class DailyMissionSaveInfo : StagedTaskSaveData
{
    public List<MissionSaveInfo> MissionsInfos { get; set; } = [];
}

/// <summary>A stage with the numbers that were drawn for it.</summary>
public sealed class MissionSaveInfo : TaskSaveInfo
{
    public int Reward { get; set; }
}
