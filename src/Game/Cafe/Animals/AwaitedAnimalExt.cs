using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>
/// Lets something come that the place is still waiting for, such as a bell for its roof. It comes with the upgrade that is
/// called like it, which is paid in the list of upgrades, or at the spot that waits: a tap there asks, and another one pays.
/// </summary>
public sealed class AwaitedAnimalExt : NewcomerAnimalExt
{
    /// <summary>What is seen until then in the place that waits for something, and can be tapped.</summary>
    [Authored] private CommonClickableGameElement _spot = null!;

    /// <summary>What is shown at the waiting spot while the player can pay for what is to come.</summary>
    [Authored] private SceneObject _sign = null!;

    /// <summary>What is to come and what it is good for, with {0} for its price.</summary>
    [Authored(Text = true)] private string _hint = "";

    /// <summary>Stands at the waiting spot after the first tap, with the price.</summary>
    [Authored] private UniversalInfoBubble _bubble = null!;

    /// <summary>The question whether the player wants to pay for what is to come: {0} is the price.</summary>
    [Authored(Text = true)] private string _question = "";

    private readonly PayQuestion _asked = new();
    private LevelBoosterInfo _info = null!;

    public Vector3 Spot => _spot.Transform.Position;

    /// <summary>What is left to pay for what the place waits for.</summary>
    public double Price => _info.IsPurchased.Value ? 0 : _info.ResultPrice.Value;

    /// <summary>Says what the place is waiting for, and what that costs.</summary>
    public void Explain() => TaskInfoPopup.Tell(_hint, StringUtils.PriceToString(_info.ResultPrice.Value));

    protected override void InitializeImpl()
    {
        var upgrades = Main.Level!.BoostersController;
        _info = upgrades.BoosterInfos.First(info => info.Id == Main.AnalyticsName);
        this.Follow(_info.IsPurchased, Settle);
        this.Hear(_info.ResultPrice, RefreshSign);
        this.Hear(upgrades.Payer, RefreshSign);
        this.Hear(_info.MissingStation, RefreshSign);
        _spot.OnComplete += Press;
        this.AtEnd(() => _spot.OnComplete -= Press);
    }

    private void Settle(bool isPaid)
    {
        _spot.Object.Active = !isPaid;
        Show(isPaid);
        RefreshSign();
        if (isPaid) Main.Level!.QuestsController.SetProgress<AwaitedAnimalQuestImpl>(1, Main.AnalyticsName);
    }

    private void RefreshSign() => _sign.Active = _info.SpendInfo is not null && _info.CanPurchase;

    private void Press()
    {
        if (!_info.CanPurchase)
        {
            Explain();
            return;
        }
        if (!_asked.IsAnswered())
        {
            Explain();
            Ask();
            return;
        }
        TaskInfoPopup.FallSilent(_hint);
        var payer = _info.UpgradesController.Payer!;
        var change = new ResourceChangeInfo(LocalGameManager.Instance.Placement, _info.Id, payer.AnalyticsPurchaseType);
        payer.TrySpendValue(new SpendInfo(isPaid =>
        {
            if (isPaid) _info.UpgradesController.Purchase(_info, change);
        }, _info.ResultPrice.Value, change));
    }

    private void Ask()
    {
        var seen = Camera.Level!.WorldToScreen(_spot.Object.Get<BoxCollider>()!.WorldBounds);
        var bubble = ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()?
            .ShowBubble(_bubble, seen.Center - Screen.Size / 2, seen.Size);
        bubble?.Exts.GetExt<TextualUniversalInfoBubbleExt>()?.Text.SetText(_question, StringUtils.PriceToString(_info.ResultPrice.Value));
    }
}
