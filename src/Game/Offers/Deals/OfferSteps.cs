using System.Collections;
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Offers;

/// <summary>Shows an offer when nothing else is shown.</summary>
public sealed class ForceShowOfferSequentialExecutorImpl : SequentialExecutorImpl
{
    [Authored] public OfferConfig Offer { get; set; } = null!;

    /// <summary>Whether the offer's window opens by itself; otherwise a press of the player has led there.</summary>
    public bool IsUnasked { get; init; }

    public override bool IsNews => IsUnasked;

    /// <summary>Seconds for which the next offer's window answers to no press.</summary>
    public float LockDelay { get; set; } = -1;

    public override IEnumerator ProcessRoutine()
    {
        // The player may have opened another window since it was this offer's turn, and taken the offer there.
        while (!LocalGameManager.Instance.GameSequential.CanLaunch.Value) yield return null;
        if (Offer.OfferEntity is not { CanShow.Value: true, CanPay: true }) yield break;
        var info = new CommonOfferPopupShowInfo { LockDelay = LockDelay };
        LockDelay = -1;
        yield return Offer.OfferEntity.ShowPopupRoutine(info);
    }
}

/// <summary>Shows the first offer of several lists that may be shown now, if there is one.</summary>
public class OffersPopupSequentialExecutorImpl : SequentialExecutorImpl
{
    [Authored] private List<OffersListContainer> _offers = [];

    /// <summary>
    /// Which kind of an offer's conditions must hold here: one of <see cref="Farmstead.Offers.ConditionTag"/>.
    /// </summary>
    [Authored(Words = typeof(Farmstead.Offers.ConditionTag))] private string _conditionTag = "";

    public OffersPopupSequentialExecutorImpl() { }

    public OffersPopupSequentialExecutorImpl(List<OffersListContainer> lists) => _offers = lists;

    protected IReadOnlyList<OffersListContainer> Lists => _offers;

    public override IEnumerator? ProcessRoutine()
    {
        for (var i = 0; i < _offers.Count; i++)
        {
            if (!_offers[i].Container.TryGetAvailableOffer(out var offer, _conditionTag, isUnasked: true)) continue;
            ProcessShowOffer(i);
            return offer.ShowPopupSequential.ProcessRoutine();
        }
        return null;
    }

    /// <summary>Called when an offer of a list is about to be shown.</summary>
    protected virtual void ProcessShowOffer(int listIndex) { }
}

/// <summary>Shows the first of several limited offers whose window has not opened by itself yet.</summary>
public sealed class LimitedOnceSequential : SequentialExecutorImpl
{
    [Authored] private List<OfferConfig> _limitedOffers = [];

    public override IEnumerator? ProcessRoutine()
    {
        foreach (var offer in _limitedOffers.Select(static config => config.OfferEntity))
        {
            if (!offer.CanShow.Value || !offer.CanPay
                || offer.Exts.GetExt<LimitedOfferExt>() is not { CanOnceShow: true } limited) continue;
            limited.CanOnceShow = false;
            return offer.ShowPopupSequential.ProcessRoutine();
        }
        return null;
    }
}

/// <summary>
/// Greets with an offer whoever was away for some time. After an offer of the first list the other lists wait.
/// </summary>
public sealed class AfterOfflineOffersSequential : OffersPopupSequentialExecutorImpl
{
    [Authored] private TimeInfo _timePenalty;

    /// <summary>How often the first station must be raised before the next offer.</summary>
    [Authored] private int _stationsUpgradesPenalty;

    public override IEnumerator? ProcessRoutine() =>
        Level.Current?.LaunchController.IsOfflineShowed == true ? base.ProcessRoutine() : null;

    protected override void ProcessShowOffer(int listIndex)
    {
        if (listIndex > 0) return;
        CommonConditionBase[] penalties = [new CustomTimerCondition(_timePenalty.Time), new CustomStationUpgradesCondition(
            _stationsUpgradesPenalty)];
        foreach (var list in Lists.Skip(1)) list.Container.Conditions.AddConditions(penalties);
    }
}
