using System.Collections;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Offers;

// Boosts already lead to offers. Whoever writes the offers takes this over.

/// <summary>Things that the player is offered together.</summary>
public sealed class OfferConfig : ConfigAsset
{
    public OfferEntity OfferEntity => throw new NotImplementedException($"{Name}: there are no offers yet.");
}

public abstract class OfferEntity
{
    public abstract void ShowPopup(PopupShowInfo? info = null);
}

/// <summary>Shows an offer when nothing else is shown.</summary>
public sealed class ForceShowOfferSequentialExecutorImpl : SequentialExecutorImpl
{
    [Authored] public OfferConfig Offer { get; set; } = null!;

    public override IEnumerator? ProcessRoutine()
    {
        Offer.OfferEntity.ShowPopup();
        return null;
    }
}
