using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Services;

namespace Farmstead.Offers;

/// <summary>Holds while no adverts come by themselves.</summary>
public sealed class AdsDisabledCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => AdvertisementManager.Instance;

    protected override bool IsSuccessImpl => AdvertisementManager.Instance.IsAdsDisabled;
}

/// <summary>Holds when the player has not watched an advert to its end for a while.</summary>
public sealed class LastVidoeAdShowCondition : OneCommonConditionBase
{
    [Authored] private TimeInfo _minTime = new(0, 0, 0, 0);

    public override IConditionController ConditionController => MainGameBehaviour.Instance;

    protected override bool IsSuccessImpl => CommonDateManager.Instance.IsWaitOver(
        AdvertisementManager.Instance.LastShowRewardDate, _minTime.Time,
        static start => AdvertisementManager.Instance.LastShowRewardDate = start);
}

/// <summary>A condition that holds once so many adverts have come by themselves.</summary>
public sealed class TotalInterShowCount : OneCommonConditionBase
{
    [Authored] private int _minCount;

    public override IConditionController ConditionController => AdvertisementManager.Instance;

    protected override bool IsSuccessImpl => AdvertisementManager.Instance.InterShowsCount >= _minCount;
}
