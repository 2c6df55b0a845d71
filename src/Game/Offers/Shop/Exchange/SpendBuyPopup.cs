using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A request to sell things of the shop in a popup elsewhere.</summary>
public sealed class SpendBuyPopupShowInfo : PopupShowInfo
{
    public IReadOnlyList<ShopElementConfig> Configs { get; set; } = [];

    /// <summary>The tag that says how the goods look in the popup.</summary>
    public string Tag { get; set; } = "";

    /// <summary>The place where the player lacked money, for the statistics.</summary>
    public string AnalyticsSource { get; set; } = "";

    /// <summary>Whether the player has enough by now. Until then the popup stays after a purchase.</summary>
    public Func<bool> IsEnough { get; set; } = static () => true;
}

/// <summary>A popup that sells what helps a player whose money was not enough for a price.</summary>
public sealed class SpendBuyPopup : PopupBase
{
    [Authored] private SceneObject _spawnRoot = null!;
    [Authored] private bool _shouldCloseOnSuccessBuy = true;

    private readonly List<ShopUiElement> _views = [];

    /// <summary>Tells the statistics where the player lacked money.</summary>
    public override string VisualAnalyticsId =>
        ShowData is SpendBuyPopupShowInfo info ? $"{base.VisualAnalyticsId}_{info.AnalyticsSource}" : base.VisualAnalyticsId;

    protected override void ShowImpl()
    {
        if (ShowData is not SpendBuyPopupShowInfo info) return;
        foreach (var config in info.Configs)
        {
            if (ShopManager.Instance.Config.CreateShopView(config, _spawnRoot, info.Tag) is not { } view) continue;
            view.CategoryPostfix = info.AnalyticsSource;
            view.Initialize(config, this);
            view.OnPurchased += OnPurchased;
            _views.Add(view);
        }
    }

    protected override void HideImpl()
    {
        PoolUtils.ReturnAll(_views, static view => view.Dispose());
    }

    private void OnPurchased(ShopUiElement element)
    {
        if (_shouldCloseOnSuccessBuy && ShowData is SpendBuyPopupShowInfo info && info.IsEnough()) ClosePopup();
    }
}

/// <summary>An extension of a price that opens a small sale when the money was not enough.</summary>
public sealed class SpendBuySpendButtonExt : FailSpendButtonExt
{
    /// <summary>Whether the payment opens only when the owner of the button says so.</summary>
    [Authored] private bool _isManual;

    [Authored] private string _analyticsSource = "";
    [Authored] private string _viewTag = "";
    [Authored, ResourceLink(typeof(SpendBuyPopup))] private ResourceAssetLink _offersPopup = new();

    [Authored] public List<ShopElementConfig> ShopElements { get; set; } = [];

    public void ApplyPopup() => ScreensManager.Instance.ShowPopup<SpendBuyPopup>(_offersPopup, new SpendBuyPopupShowInfo
    {
        OpenReason = OpenShopSpendButtonExt.OpenReason,
        Configs = ShopElements,
        Tag = _viewTag,
        AnalyticsSource = _analyticsSource,
        IsEnough = () => SpendComponent.SpendSettings?.CanSpendValue(SpendComponent.SpendValue) != false,
    });

    protected override void TargetFailSpendImpl(double target)
    {
        if (!_isManual) ApplyPopup();
    }
}
