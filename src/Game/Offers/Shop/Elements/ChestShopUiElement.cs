using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Shows a chest that the shop sells, and opens it as soon as it is paid.</summary>
public sealed class ChestShopUiElement : ShopElementViewExt
{
    [Authored] private Image _image = null!;

    /// <summary>Graphics around the sold chest that get its own colour.</summary>
    [Authored] private List<Graphic> _coloredGraphics = [];

    /// <summary>Tells what the chest can hold.</summary>
    [Authored] private Button _infoButton = null!;

    [Authored] private TextUniversal _nameText = null!;

    /// <summary>The text on the chest, with {0} for the number of things in it.</summary>
    [Authored(Text = true)] private string _countFormat = "{0}";

    [Authored] private TextUniversal _countText = null!;

    private LocalChestReward? _chestConfig;

    protected override void InitializeImpl()
    {
        _chestConfig = View.Element.Exts.GetExt<RewardElementExt>()?.Rewards.FirstReward?.Reward as LocalChestReward;
        if (_chestConfig is not { } chest) return;
        _image.Sprite = chest.UiInfo(null).Sprite;
        _nameText.SetText(chest.Name, true);
        _countText.SetText(_countFormat, chest.Impl.CountText);
        foreach (var graphic in _coloredGraphics) graphic.Color = chest.ChestColor;
        if (View.Exts.GetExt<PurchaseElementViewExt>() is { } purchase)
            this.Hear(purchase.PurchaseButton, () => ChestsHandler.Instance.DefaultShow.Show(chest));
        this.Hear(_infoButton, () => chest.ShowInfoPopup(withPurchase: true));
    }
}
