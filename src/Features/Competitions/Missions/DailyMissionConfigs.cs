using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Tasks;

namespace Farmstead.Competitions;

/// <summary>The config that says which daily missions there are, and on which days.</summary>
public sealed class DailyMissionsContainer : ConfigAsset
{
    /// <summary>Seconds in which a mission's bar fills.</summary>
    [Authored] public float UiFillDuration { get; private set; } = 0.5f;

    /// <summary>The missions of some weeks, day after day from a Sunday on. After the last day the list begins again.</summary>
    [Authored(Needed = true)] public List<DailyMissionsContainerInfo> MissionInfos { get; private set; } = [];

    /// <summary>All missions: one of them takes the place of one that is not possible today.</summary>
    [Authored(Whole = true)] public List<DailyMissionConfig> AllMissions { get; private set; } = [];
}

/// <summary>The missions of one day.</summary>
[Authored]
public sealed class DailyMissionsContainerInfo
{
    [Authored(Needed = true)] public List<DailyMissionConfig> Missions { get; set; } = [];
}

/// <summary>A mission: something to be done within a day.</summary>
public sealed class DailyMissionConfig : ConfigAsset, ICheckedAmongAll
{
    /// <summary>The mission's name in saves.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    /// <summary>The mission's name: {0} is how often it has to be done.</summary>
    [Authored(Text = true)] public new string Name { get; private set; } = "";

    /// <summary>
    /// The words of the stages after the first one. They count anew: with the same words, the mission would seem to have changed
    /// its number.
    /// </summary>
    [Authored(Text = true, Optional = true)] public string MoreName { get; private set; } = "";

    /// <summary>The mission's name in the statistics.</summary>
    [Authored] public string AnalyticsName { get; private set; } = "";

    [Authored] public Sprite? Icon { get; private set; }

    /// <summary>The stages of the mission, one after another.</summary>
    [Authored(Needed = true)] public List<DailyMissionInfo> MissionsInfos { get; private set; } = [];

    /// <summary>What every stage brings; how much of it, the stages say.</summary>
    [Authored] public RewardSO Reward { get; private set; } = null!;

    /// <summary>What has to be done.</summary>
    [Authored] public TaskConfig TaskConfig { get; private set; } = null!;

    /// <summary>Without these conditions the mission is not offered that day.</summary>
    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        if (MissionsInfos.Exists(static stage => stage.Target.Max > 1) && !Texts.Get(Name).Contains("{0}", StringComparison.Ordinal))
            yield return "The mission's \"name\" does not say how often it has to be done.";
        if (MissionsInfos.Count > 1 && MoreName.Length == 0)
            yield return "The mission has several stages, but no \"moreName\" for those after the first.";
        foreach (var other in all.OfType<DailyMissionConfig>().TakeWhile(other => other != this))
            if (other.Name == Name && other.TaskConfig.Impl.GetType() != TaskConfig.Impl.GetType())
                yield return $"{other.AssetPath} has the same \"name\", but counts something else.";
    }
}

/// <summary>A stage of a mission. Each day draws the stage's numbers from the ranges.</summary>
[Authored]
public sealed class DailyMissionInfo
{
    /// <summary>How often the mission has to be done.</summary>
    [Authored(Needed = true)] public MinMaxInt Target { get; set; }

    [Authored(Needed = true, Most = 50)] public MinMaxInt Reward { get; set; }
}

/// <summary>What is saved of the missions of the day.</summary>
[SaveName("Tovra.DailyMission.DailyMissionsSaveData")]
public sealed class DailyMissionsSaveData : StovanicSaveData
{
    /// <summary>The midnight at which they end.</summary>
    [StovanicSave] public DateTime ResetTime { get; set; }

    /// <summary>The name of the place that they fit; empty until the player was in one.</summary>
    [StovanicSave] public string Place { get; set; } = "";

    [StovanicSave] public List<DailyMissionSaveInfo> MissionInfos { get; private set; } = [];
}

/// <summary>What is saved of how far a mission is.</summary>
public sealed class DailyMissionSaveInfo : StagedTaskSaveData
{
    public List<MissionSaveInfo> MissionsInfos { get; set; } = [];
}

/// <summary>A stage of a mission with the numbers that were drawn for it.</summary>
public sealed class MissionSaveInfo : TaskSaveInfo
{
    public int Reward { get; set; }
}
