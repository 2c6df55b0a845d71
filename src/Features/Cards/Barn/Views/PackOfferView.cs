using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Shows an offer of packs in the barn, and takes what the player does for it.</summary>
public sealed class PackOfferView : BoundView<PackOfferView, PackOfferEntity, PackOfferViewExt>
{
    [Authored] private ScreenComponentCaller _caller = new();
    [Authored] private RewardSpawner _rewardSpawner = new RewardViewSpawnInfo();

    [Authored] public MultiStateUiController MultiStateUi { get; private set; } = null!;

    public override void Initialize(PackOfferEntity entity, ICanvasVisual canvasVisual)
    {
        _caller.ShowFor(this, Object, canvasVisual);
        base.Initialize(entity, canvasVisual);
        MultiStateUi.PurposeExt = entity.OfferInfo.AnalyticsPurpose;
        this.Hear(MultiStateUi, () => entity.Collect(MultiStateUi.ChangeInfo));
        entity.OfferInfo.PurchaseInfo.FullInitState(MultiStateUi);
        _rewardSpawner.Spawn(entity.Rewards, canvasVisual);
    }

    public override void Dispose()
    {
        base.Dispose();
        _rewardSpawner.DeSpawn();
    }
}

/// <summary>A part that adds something to the view of a barn's offer.</summary>
public abstract class PackOfferViewExt : OwnedPart<PackOfferView>
{
    public PackOfferView View => Owner;
}

/// <summary>Writes how many packs of cards the offer brings.</summary>
public sealed class CountPackOfferViewExt : PackOfferViewExt
{
    [Authored] private TextUniversal _countText = null!;
    [Authored(Text = true)] private string _countTextFormat = "{0}";

    protected override void InitializeImpl() =>
        _countText.SetText(_countTextFormat, View.Entity.Rewards.Rewards.Sum(static reward => reward.Value));
}

/// <summary>Lets the barn's offer say what is sold to those who cannot pay.</summary>
public sealed class SpendBuyInappsListViewExt : PackOfferViewExt
{
    [Authored] private SpendMultiButtonStateComponent _spendComponent = null!;

    protected override void InitializeImpl()
    {
        if (View.Entity.OfferInfo.TryGetExt<SpendBuyInappsListInfoExt>(out var info)
            && _spendComponent.TryGetExt<SpendBuySpendButtonExt>(out var button))
            button.ShopElements = info.ShopElementConfigs;
    }
}
