using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Offers;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Money;

/// <summary>
/// Offers an advert, or the ticket in its place, only now and then: whoever has taken one finds no button of the same purpose for
/// a while, wherever that stands.
/// </summary>
public sealed class RareAdvertUiExt : MultiStateUiExt
{
    /// <summary>The time between two adverts of the same purpose.</summary>
    [Authored] private TimeSpan _rest;

    private bool _isHidden;

    private static Dictionary<string, DateTime> Dates => StovanicSave.Instance.GetData<AdvertisementManagerSaveData>()!.PurposeDates;

    private bool HasAdvert => Controller.CurrentState is AdMultiButtonStateComponent or AdSkipMultiButtonStateComponent;

    private bool IsResting => Dates.TryGetValue(Controller.MainPurpose, out var last)
        && !CommonDateManager.Instance.IsWaitOver(last, _rest, start => Dates[Controller.MainPurpose] = start);

    protected override void InitializeImpl()
    {
        _isHidden = false;
        Controller.OnPreCallbackEvent += Remember;
        Controller.OnStateChangedEvent += Refresh;
        // Another button on the screen may have shown an advert of the same purpose: then this one has to rest as well.
        AdvertisementManager.Instance.OnRewardAdWatched += Refresh;
        this.AtEnd(() =>
        {
            Controller.OnPreCallbackEvent -= Remember;
            Controller.OnStateChangedEvent -= Refresh;
            AdvertisementManager.Instance.OnRewardAdWatched -= Refresh;
        });
        this.Hear(Controller, Refresh);
        this.EverySecond(Refresh);
        Refresh();
    }

    private void Remember(bool isPaid)
    {
        if (isPaid && HasAdvert) Dates[Controller.MainPurpose] = CommonDateManager.Instance.Now;
    }

    private void Refresh()
    {
        if (HasAdvert && IsResting)
        {
            _isHidden = true;
            Controller.SetSpecificState(null);
        }
        else if (_isHidden && !IsResting)
        {
            _isHidden = false;
            if (Controller.CurrentState is null) Controller.SetSpecificState(Controller.DefaultState);
        }
    }
}
