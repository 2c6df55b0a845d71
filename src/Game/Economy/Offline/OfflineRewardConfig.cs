using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Economy;

/// <summary>What the time away brings, and how the player gets it.</summary>
public sealed class OfflineRewardConfig : ConfigAsset
{
    /// <summary>
    /// Names the reward in what is saved. Those between which the player travels have the same one: whoever leaves right before a
    /// journey is paid on arrival.
    /// </summary>
    [Authored(Needed = true)] public string Id { get; private set; } = "";

    [Authored] public RewardSO OfflineReward { get; private set; } = null!;

    /// <summary>The minutes away that count. Who comes back sooner gets nothing, who comes back later gets no more.</summary>
    [Authored(Needed = true)] public MinMaxInt OfflineMinutesRange { get; private set; }

    /// <summary>
    /// The share that is paid of what would have been earned. With more than a tenth, sleep would pay more than play.
    /// </summary>
    [Authored(Needed = true, Most = 0.1)] public double IncomeMultiplier { get; private set; } = 1;

    /// <summary>How many times the reward is paid for an advert.</summary>
    [Authored] public double RewardPopupMultiplier { get; private set; } = 2;

    /// <summary>The conditions that must all hold before the player gets the reward.</summary>
    [Authored] public List<CommonConditionBase> AvailableConditions { get; private set; } = [];

    [Authored, ResourceLink(typeof(OfflineRewardPopup))] public ResourceAssetLink RewardPopup { get; private set; } = new();

    /// <summary>For tests: from 1 on, every start of the game counts as a return after so many minutes.</summary>
    [Authored] public int TestMinutes { get; private set; } = -1;

    /// <summary>Writes into the log how the reward comes about.</summary>
    [Authored] public bool IsDebugLog { get; private set; }

    /// <summary>Whether saves of the game's first versions are taken over.</summary>
    [Authored] public bool CanMigrateOldSaveData { get; private set; }

    /// <summary>Finds the record about a time away; the first request makes it.</summary>
    public OfflineSaveData GetSaveData()
    {
        var datas = StovanicSave.Instance.GetData<OfflineSaves>()!.Datas;
        if (datas.TryGetValue(Id, out var data)) return data;
        data = new OfflineSaveData { GoOfflineTime = CommonDateManager.Instance.Now };
        if (CanMigrateOldSaveData && GameExitManager.Instance.OfflineTime > TimeSpan.Zero)
            data.GoOfflineTime -= GameExitManager.Instance.OfflineTime;
        return datas[Id] = data;
    }
}

/// <summary>What is saved about the time for which the player was away, for everything that earns meanwhile.</summary>
[SaveName("OfflineSaves")]
public sealed class OfflineSaves : StovanicSaveData
{
    /// <summary>What is saved for each reward, by the ids of the configs.</summary>
    [StovanicSave] public Dictionary<string, OfflineSaveData> Datas { get; private set; } = [];

    /// <summary>When the player was last given one of the gifts between which they choose, wherever that was.</summary>
    [StovanicSave] public DateTime GiftTime { get; set; }
}

public sealed class OfflineSaveData
{
    /// <summary>The moment from which on the time away counts.</summary>
    public DateTime GoOfflineTime { get; set; }

    /// <summary>How many minutes of the absence had passed when the player was here last, and are still to be paid.</summary>
    public double OwedMinutes { get; set; }

    /// <summary>The ids of the rewards between which the player chooses, until one of them is taken.</summary>
    public List<string> OfferedGifts { get; set; } = [];

    /// <summary>The ids of the rewards between which the player chooses the next time.</summary>
    public List<string> NextGifts { get; set; } = [];

    /// <summary>The place of the chosen reward among the offered ones.</summary>
    public int ChosenGift { get; set; }
}
