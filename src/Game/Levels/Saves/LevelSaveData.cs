using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Saving;

namespace Farmstead.Levels;

/// <summary>How the player leaves a level.</summary>
public enum LocationChangeType
{
    None = 0,
    NextLocation = 1,
    NextLevel = 2,
}

/// <summary>What is still due to a player who has come to a level.</summary>
[Flags]
public enum LocationChangeState
{
    None = 0,
    GetReward = 1,
    ShowWelcome = 2,
    All = -1,
}

/// <summary>Holds the farm's level.</summary>
[SaveName("MainLevelSaveData")]
public sealed class MainLevelSaveData : StovanicSaveData
{
    /// <summary>None until the first level is made.</summary>
    [StovanicSave] public LevelSaveData? LevelSave { get; set; }

    /// <summary>People may have other places and habits in a new version; what they worked for stays.</summary>
    public override void ProcessApplicationUpdate(AppVersion old, AppVersion next)
    {
        base.ProcessApplicationUpdate(old, next);
        if (LevelSave is not null) LevelSave.StateSave = new LevelStateSave();
    }
}

/// <summary>Everything that a level remembers. The next level begins with a new one.</summary>
public sealed class LevelSaveData
{
    public LevelStationsSave StationsSaveData { get; set; } = new();

    public LevelBoostersSave BoostersSaveData { get; set; } = new();

    public LevelQuestsSave QuestsSaveData { get; set; } = new();

    public LevelFestivalBuildingSave FestivalBuildingSaveData { get; set; } = new();

    public LocalLevelsManagerSave Manager { get; set; } = new();

    public LevelStateSave StateSave { get; set; } = new();

    public LevelLimitedOffersSave LimitedOffers { get; set; } = new();

    public LevelAnimalsSaveData Animals { get; set; } = new();

    /// <summary>Tips that lie on the counter, by the ids of their rewards.</summary>
    public Dictionary<string, double> Tips { get; set; } = [];

    /// <summary>How far all stations are together, 0 to 1.</summary>
    public ChangeableValue<float> FullProgression => StationsSaveData.FullProgression;

    /// <param name="amount">Below zero when the player takes them.</param>
    public void AddTips(string rewardId, double amount) => Tips[rewardId] = Tips.GetValueOrDefault(rewardId) + amount;
}

/// <summary>How the player came to the level, as long as not everything was done about it.</summary>
public sealed class LocalLevelsManagerSave
{
    public LocationChangeType LevelChangeType { get; set; } = LocationChangeType.NextLevel;

    public LocationChangeState ChangeState { get; set; }
}

/// <summary>Who is in the level, by the ids of their containers.</summary>
public sealed class LevelStateSave
{
    public Dictionary<string, ContainerSaveData<EmployeeSaveData>> Employees { get; set; } = [];

    public Dictionary<string, ContainerSaveData<CustomerSaveData>> Customers { get; set; } = [];

    /// <summary>Always empty: whoever comes by car comes anew.</summary>
    public Dictionary<string, ContainerSaveData<CarSaveData>> Cars { get; set; } = [];
}

public sealed class ContainerSaveData<T>
{
    public List<T>? Saves { get; set; }
}

/// <summary>How often visitors with an offer came, and how often the player took it.</summary>
public sealed class LevelLimitedOffersSave
{
    public Dictionary<string, LimitedOfferSaveData> LimitedOffers { get; set; } = [];

    public LimitedOfferSaveData GetLimitedOfferSave(string key) => LimitedOffers.ExtractValue(key);
}

public sealed class LimitedOfferSaveData
{
    public int ShowCount { get; set; }

    public int CollectCount { get; set; }
}

/// <summary>What holds for all levels.</summary>
[SaveName("LevelExtensionSaveData")]
public sealed class LevelExtensionSaveData : StovanicSaveData, IConditionController
{
    public event Action? OnConditionRefresh;

    /// <summary>The upper part of the main screen appears once the first guest was served.</summary>
    [StovanicSave] public ChangeableValue<bool> CanShowTopUi { get; private set; } = new(false);

    public override void Create()
    {
        base.Create();
        CanShowTopUi.OnValueChangedEvent += _ => OnConditionRefresh?.Invoke();
    }

    public override void ProcessApplicationUpdate(AppVersion old, AppVersion next)
    {
        base.ProcessApplicationUpdate(old, next);
        CanShowTopUi.Value = true;
    }
}
