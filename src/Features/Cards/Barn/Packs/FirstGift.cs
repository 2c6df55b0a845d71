using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Cards;

/// <summary>Packs that each player gets once, before the barn offers any others.</summary>
public sealed class FirstGift
{
    private readonly BarnCardsSaveData _saveData;

    public FirstGift(BarnCardsManager barn)
    {
        _saveData = barn.SaveData;
        Offer = barn.GetOrCreatePackOffer(barn.Config.FirstOffer);
        IsLeft.Value = _saveData.IsFirstGiftLeft;
        Offer.OnCollected += Take;
        barn.AtEnd(() => Offer.OnCollected -= Take);
    }

    public PackOfferEntity Offer { get; }

    /// <summary>Whether the barn's free first gift is still there, whatever cards the player has from elsewhere.</summary>
    public ChangeableValue<bool> IsLeft { get; } = new();

    private void Take()
    {
        _saveData.IsFirstGiftLeft = false;
        StovanicSave.Instance.SaveSoon();
        IsLeft.Value = false;
    }
}
