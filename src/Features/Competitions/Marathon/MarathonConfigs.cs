using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Tasks;

namespace Farmstead.Competitions;

/// <summary>The config of the marathons with their missions, and of when they come.</summary>
public sealed class MarathonManagerConfig : ConfigAsset
{
    /// <summary>How long a new player waits for the first marathon.</summary>
    [Authored] public TimeInfo FirstLockedDuration { get; private set; }

    /// <summary>The marathons from which the next one is drawn.</summary>
    [Authored(Needed = true)] public List<MarathonEntityConfig> Entities { get; private set; } = [];

    /// <summary>The first marathon is announced when all of these hold.</summary>
    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];

    /// <summary>What is said on the farm when a marathon can begin.</summary>
    [Authored(Text = true)] public string BeginWords { get; private set; } = "";

    /// <summary>That a marathon can begin is said only while all of these hold.</summary>
    [Authored] public List<CommonConditionBase> BeginWordsConditions { get; private set; } = [];

    /// <summary>Rewards that were left behind are handed over only while all of these hold.</summary>
    [Authored] public List<CommonConditionBase> ShowCollectConditions { get; private set; } = [];

    /// <summary>What is said when rewards that were left behind are handed over.</summary>
    [Authored(Text = true)] public string CollectWords { get; private set; } = "";

    /// <summary>The screen that lies over the marathon's level.</summary>
    [Authored, ResourceLink(typeof(LevelScreen))] public ResourceAssetLink LevelScreen { get; private set; } = new();

    /// <summary>Seconds in which a task's bar fills.</summary>
    [Authored] public float UiFillDuration { get; private set; } = 0.5f;

    public MarathonEntityConfig? GetConfig(string id) => Entities.Find(config => config.Id == id);

    /// <summary>The marathon that follows on another, or the first.</summary>
    public MarathonEntityConfig GetNextConfig(string lastId) =>
        Entities[(Entities.FindIndex(config => config.Id == lastId) + 1) % Entities.Count];
}

/// <summary>A marathon: some days with a level of their own and tasks that count only there.</summary>
public sealed class MarathonEntityConfig : ConfigAsset, ISelfChecking
{
    /// <summary>The marathon's name in saves.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>The picture of the marathon's button on the main screen.</summary>
    [Authored] public Sprite JoinIcon { get; private set; } = null!;

    /// <summary>The window that tells about the marathon, with its own picture, words and tune.</summary>
    [Authored, ResourceLink(typeof(EntityPopup))] public ResourceAssetLink WelcomePopup { get; private set; } = new();

    /// <summary>The window that lists the marathon's tasks.</summary>
    [Authored, ResourceLink(typeof(TasksPopup))] public ResourceAssetLink MissionsPopup { get; private set; } = new();

    /// <summary>How long the marathon is announced before it begins.</summary>
    [Authored] public TimeInfo LockedDuration { get; private set; }

    /// <summary>How long the marathon can be visited.</summary>
    [Authored(Needed = true)] public TimeInfo ActiveDuration { get; private set; }

    /// <summary>The last level is the one that is played.</summary>
    [Authored] public CommonLocationsSettings Location { get; private set; } = null!;

    /// <summary>The currency that is earned in the marathon's level.</summary>
    [Authored] public RewardSO LevelCurrency { get; private set; } = null!;

    [Authored(Needed = true)] public List<MarathonTaskData> Tasks { get; private set; } = [];

    public ICurrencyHandler CurrencyHandler => (ICurrencyHandler)LevelCurrency.BaseHandler!;

    public IEnumerable<string> FindMistakes()
    {
        if (LevelCurrency is not MarathonCurrencyReward)
            yield return $"Each marathon begins with a new \"levelCurrency\", and players would lose all {LevelCurrency.AssetPath} that they have.";
        if (Location.LocationInfos is not [.., { LevelInfos: [.., var place] }]) yield break;
        var stations = (place.Written as Level)?.StationsController;
        foreach (var task in Tasks)
            if (task.Task.Impl is StationTaskImpl { Station: var station } && stations?.GetStation(station) is null)
                yield return $"The task \"{task.Id}\" is about a station that {place.LevelPrefabAsset.ResourcePath} does not have.";
    }
}

/// <summary>A task to be done on the level of a marathon.</summary>
[Authored]
public sealed class MarathonTaskData
{
    /// <summary>The task's name: {0} is how often it has to be done.</summary>
    [Authored(Text = true)] public string Name { get; set; } = "";

    /// <summary>The task's name in saves.</summary>
    [Guid] public string Id { get; set; } = "";

    public Sprite? Icon { get; set; }

    /// <summary>The stages of the task, one after another.</summary>
    [Authored(Needed = true)] public List<MarathonStageInfo> MissionsInfos { get; set; } = [];

    /// <summary>What brings the task forward.</summary>
    public TaskConfig Task { get; set; } = null!;
}

/// <summary>A stage of a marathon's task.</summary>
[Authored]
public sealed class MarathonStageInfo
{
    /// <summary>How often the task has to be done; each marathon draws the number from this range.</summary>
    [Authored(Needed = true)] public MinMaxInt Target { get; set; }

    public CommonRewardEntity Reward { get; set; } = null!;
}
