using System.Collections;
using Farmstead.Core;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Something that the player is offered in a window of its own.</summary>
public sealed class OfferConfig : ConfigAsset
{
    /// <summary>The window.</summary>
    [Authored] public ResourceAssetLink Popup { get; private set; } = new();

    /// <summary>All must hold before it is offered unasked.</summary>
    [Authored] public List<CommonConditionBase> MainConditions { get; private set; } = [];

    public OfferEntity OfferEntity => new(this);
}

public sealed class OfferEntity(OfferConfig config)
{
    public bool CanShow => CommonConditionsUtils.IsConditionsSuccess(config.MainConditions);

    public PopupBase? ShowPopup(PopupShowInfo? info = null) => ScreensManager.Instance.ShowPopup<PopupBase>(config.Popup, info);
}

/// <summary>Offers of which one is shown at a time, the first ones rather than the later.</summary>
public sealed class OffersListContainer : ConfigAsset
{
    [Authored] public List<OfferConfig> Offers { get; private set; } = [];
}

/// <summary>Shows an offer when nothing else is shown.</summary>
public sealed class ForceShowOfferSequentialExecutorImpl : SequentialExecutorImpl
{
    [Authored] public OfferConfig Offer { get; set; } = null!;

    public override IEnumerator? ProcessRoutine() => new PopupSequentialExec(() => Offer.OfferEntity.ShowPopup()).ProcessRoutine();
}

/// <summary>Shows the first offer of several lists that may be shown now, if there is one.</summary>
public sealed class OffersPopupSequentialExecutorImpl(IReadOnlyList<OffersListContainer> lists) : ISequentialExec
{
    public IEnumerator? ProcessRoutine()
    {
        var first = lists.SelectMany(static list => list.Offers).FirstOrDefault(static offer => offer.OfferEntity.CanShow);
        return first is null ? null : new ForceShowOfferSequentialExecutorImpl { Offer = first }.ProcessRoutine();
    }
}
