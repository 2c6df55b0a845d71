using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Offers;

/// <summary>What is saved of adverts.</summary>
[SaveName("AdvertisementManagerSaveData")]
public sealed class AdvertisementManagerSaveData : StovanicSaveData
{
    /// <summary>The keys under which adverts that come by themselves are switched off.</summary>
    [StovanicSave] public Dictionary<string, bool> OtherIsAdsDisabled { get; set; } = [];

    /// <summary>Whether adverts were switched off in the first version of this record, which had one switch for them.</summary>
    [StovanicSave] public bool IsAdsDisabled { get; set; }

    /// <summary>The advert that is shown now: one that is still there at the next start was cut off.</summary>
    [StovanicSave] public AdType LastAdType { get; set; }

    [StovanicSave] public string LastAdPlacement { get; set; } = "";

    /// <summary>For how long the advert has been shown.</summary>
    [StovanicSave] public TimeSpan LastAdTime { get; set; }

    /// <summary>When the last advert was watched to its end.</summary>
    [StovanicSave] public DateTime LastShowRewardDate { get; set; }

    /// <summary>
    /// When the player last took an advert, for each purpose for which adverts are offered only now and then.
    /// </summary>
    [StovanicSave] public Dictionary<string, DateTime> PurposeDates { get; private set; } = [];

    [StovanicSave] public int RewardShowsCount { get; set; }

    [StovanicSave] public int InterShowsCount { get; set; }

    /// <summary>How many postcards have been opened: the next one shows something else.</summary>
    [StovanicSave] public int PostcardsCount { get; set; }

    /// <summary>When the last postcards were read, also those that came by themselves.</summary>
    [StovanicSave] public List<DateTime> PostcardDates { get; private set; } = [];

    /// <summary>Seconds of play since an advert has interrupted the player.</summary>
    [StovanicSave] public float PlayTimeSinceInter { get; set; }

    protected override int CurrentVersion => 1;

    /// <summary>
    /// Takes over whether adverts are switched off from the saves of early versions, which had only one switch for them.
    /// </summary>
    public override void SaveMigrate()
    {
        if (OutsideServices.Current.LegacySaves.Load("is_ads_disabled", ILegacySaves.CommonFile, false))
            OtherIsAdsDisabled[AdvertisementManager.CommonKey] = true;
    }

    protected override void ProcessLocalUpdate(int oldVersion, int newVersion)
    {
        if (IsAdsDisabled) OtherIsAdsDisabled[AdvertisementManager.CommonKey] = true;
    }
}
