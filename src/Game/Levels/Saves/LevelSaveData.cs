using Farmstead.Cafe;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Rewards;

namespace Farmstead.Levels;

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

    /// <summary>Whether the player has seen the feast that the people in the level hold when it is finished.</summary>
    public bool IsFinishCelebrated { get; set; }

    /// <summary>Whether the place has had its rush hour: it was nearly finished, and everybody came.</summary>
    public bool HadRushHour { get; set; }

    /// <summary>How far all stations together are, 0 to 1.</summary>
    public ChangeableValue<float> FullProgression => StationsSaveData.FullProgression;

    /// <param name="amount">The coins that are added to the tips; below zero when the player takes them.</param>
    public void AddTips(string rewardId, double amount) => Tips[rewardId] = Tips.GetValueOrDefault(rewardId) + amount;

    /// <summary>Leaves the tips that still lie on the counter for the next level: the player takes them along.</summary>
    public void LeaveTips(LocalLevelsManagerSave next)
    {
        var rewards = GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>();
        foreach (var (id, amount) in Tips)
            if (rewards?.RewardById(id) is { } tip) next.LeaveGift(tip, amount);
    }
}

/// <summary>What a level remembers of the player's arrival, until everything that belongs to it is done.</summary>
public sealed class LocalLevelsManagerSave
{
    public LocationChangeType LevelChangeType { get; set; } = LocationChangeType.NextLevel;

    public LocationChangeState ChangeState { get; set; }

    /// <summary>What the player had earned in the last level and not taken, by the ids of their rewards.</summary>
    public Dictionary<string, double> LeftGifts { get; set; } = [];

    /// <summary>
    /// By how much larger the promised coins on arrival are, for those that the player has left in the last level.
    /// </summary>
    public double GiftForLeftCoins { get; set; }

    /// <summary>Whether luck adds coins to the gifts on arrival; none until the player is greeted.</summary>
    public bool? IsLucky { get; set; }

    /// <summary>Takes over what was promised for coming to the level from the save of an earlier version.</summary>
    public void Migrate(LocalLevelsManagerSaveData old) => (LevelChangeType, ChangeState) = (old.LevelChangeType, old.ChangeState);

    /// <summary>Leaves a gift that the player takes along from the last level. Coins stay behind.</summary>
    public void LeaveGift(RewardSO gift, double amount)
    {
        if (gift.RewardType != RewardTypes.CurrencyMain && amount > 0)
            LeftGifts[gift.Id] = LeftGifts.GetValueOrDefault(gift.Id) + amount;
    }
}

/// <summary>
/// What is saved of the people in the level, by the ids of the groups that they belong to. In the game only <see cref="Packed"/> is
/// filled: a level always begins with new guests.
/// </summary>
public sealed class LevelStateSave
{
    public Dictionary<string, ContainerSaveData<EmployeeSaveData>> Employees { get; set; } = [];

    /// <summary>The staff whose parcels lie unopened.</summary>
    public Dictionary<string, PackedStaffSave> Packed { get; set; } = [];

    public Dictionary<string, ContainerSaveData<CustomerSaveData>> Customers { get; set; } = [];

    public Dictionary<string, ContainerSaveData<CarSaveData>> Cars { get; set; } = [];
}

/// <summary>
/// How many employees of a kind were at work when others still lay in unopened parcels, and how many others there were.
/// </summary>
public readonly record struct PackedStaffSave(int AtWork, int Count);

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

    /// <summary>The least that the visitor offers until the player has taken the first deal after a night.</summary>
    public double LeastAmount { get; set; }
}

/// <summary>How far the building for the festival has come.</summary>
public sealed class LevelFestivalBuildingSave
{
    /// <summary>The sum of the levels of all stations, as far as they count for the festival's building.</summary>
    public ChangeableValue<float> CollectedAmount { get; private set; } = new();

    /// <summary>How many steps of the festival's building are built.</summary>
    public int LastStageIndex { get; set; }

    /// <summary>Takes over the festival's building from the save of an earlier version.</summary>
    public void Migrate(float collectedAmount, int lastStageIndex) =>
        (CollectedAmount.Value, LastStageIndex) = (collectedAmount, lastStageIndex);
}
