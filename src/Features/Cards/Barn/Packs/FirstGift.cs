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
        // Older saves do not tell whether the barn's first gift was taken: whoever lacks one of its cards cannot have had it.
        IsLeft.Value = _saveData.IsFirstGiftLeft ??= !HasAllCards(barn);
        Offer.OnCollected += Take;
        barn.AtEnd(() => Offer.OnCollected -= Take);
    }

    public PackOfferEntity Offer { get; }

    /// <summary>Whether the barn's free first gift is still there, whatever cards the player has from elsewhere.</summary>
    public ChangeableValue<bool> IsLeft { get; } = new();

    private bool HasAllCards(BarnCardsManager barn) => Offer.OfferInfo.Rewards
        .Select(static pack => (pack.Reward as CardPackReward)?.UnpackImpl.Unpack?.Reward).OfType<BarnCardsReward>()
        .All(card => barn.GetEntity(card).SaveData.IsPurchased.Value);

    private void Take()
    {
        _saveData.IsFirstGiftLeft = false;
        StovanicSave.Instance.SaveSoon();
        IsLeft.Value = false;
    }
}
