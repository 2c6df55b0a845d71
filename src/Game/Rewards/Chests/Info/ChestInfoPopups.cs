using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>A request to tell what a chest can hold.</summary>
public abstract class ChestInfoPopupShowInfoBase : PopupShowInfo
{
    public required LocalChestReward Chest { get; init; }

    /// <summary>Whether the popup also sells the chest.</summary>
    public bool WithPurchase { get; init; }
}

public sealed class ChestInfoPopupShowInfo : ChestInfoPopupShowInfoBase;

public sealed class CountRarityChestInfoPopupShowInfo : ChestInfoPopupShowInfoBase;

/// <summary>Tells what a chest can hold.</summary>
public class ChestInfoPopupBase : PopupBase
{
    [Authored] private Image? _chestImage;
    [Authored] private TextUniversal _chestName = null!;
    [Authored] private TextUniversal _rewardsCountText = null!;

    /// <summary>The text of the chest's contents: {0} is the number of things.</summary>
    [Authored(Text = true)] private string _rewardsCountFormat = "{0}";

    /// <summary>Gets a line for each kind of thing in the chest.</summary>
    [Authored] private SceneObject _uiElementsRoot = null!;

    /// <summary>On while the chest can be bought here.</summary>
    [Authored] private SwitchableUiElementBase _purchaseSwitcher = null!;

    [Authored] private MultiStateUiController _purchaseButton = null!;

    private readonly List<ChestInfoUiElement> _elements = [];
    private LocalChestReward? _chest;
    private Action<MultiStateUiController>? _onPaid;

    /// <summary>The popup's name in the statistics, which also says which chest it is about.</summary>
    public override string VisualAnalyticsId =>
        _chest is null ? base.VisualAnalyticsId : $"{_chest.AnalyticsName.ToLowerInvariant()}_{base.VisualAnalyticsId}";

    protected override void PreShowImpl() => _chest = (ShowData as ChestInfoPopupShowInfoBase)?.Chest;

    protected override void ShowImpl()
    {
        if (_chest is null || ShowData is not ChestInfoPopupShowInfoBase info) return;
        _chestName.SetText(_chest.Name, true);
        if (_chestImage is not null) _chestImage.Sprite = _chest.UiInfo(null).Sprite;
        _rewardsCountText.SetText(_rewardsCountFormat, _chest.Impl.CountText);
        _chest.Impl.SpawnUiElements(_uiElementsRoot, _elements);
        var price = _chest.ShopElement?.GetExt<RewardElementConfigExt>()?.RewardInfo.UnlockInfo;
        SwitchPurchase(info.WithPurchase ? price : null, TakeBought);
        this.Hear(_purchaseButton, Pay);
    }

    /// <summary>Sells the chest in the popup that tells of it, too; without a price the popup does not.</summary>
    /// <param name="onPaid">Gives the chest to the player who has paid with the button.</param>
    public void SwitchPurchase(MultiButtonStateInfo? price, Action<MultiStateUiController> onPaid)
    {
        _onPaid = onPaid;
        price?.FullInitState(_purchaseButton);
        _purchaseSwitcher.SwitchActivity(price is not null);
    }

    protected override void HideFinishImpl()
    {
        _chest?.Impl.DespawnUiElements(_elements);
        _chest = null;
    }

    private void Pay()
    {
        ClosePopup();
        _onPaid?.Invoke(_purchaseButton);
    }

    private void TakeBought(MultiStateUiController payer)
    {
        var chest = ((ChestInfoPopupShowInfoBase)ShowData!).Chest;
        chest.Collect(payer.ChangeInfo with { Placement = Placement });
        ChestsHandler.Instance.DefaultShow.Show(chest);
    }
}

/// <summary>The window of a chest that holds so many things of each rarity.</summary>
public sealed class CountRarityChestInfoPopup : ChestInfoPopupBase;

/// <summary>The window of a chest whose things have a rarity by chance.</summary>
public sealed class RandomRarityChestInfoPopup : ChestInfoPopupBase;
