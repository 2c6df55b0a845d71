using System.Globalization;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>Shows what is special about an offer of the investor: over his head, on his button and in his popup.</summary>
public sealed class InvestorView : BoundView<InvestorView, InvestorDirector, InvestorViewExt>;

/// <summary>Shows one detail of the investor's offer.</summary>
public abstract class InvestorViewExt : OwnedPart<InvestorView>
{
    public InvestorView View => Owner;

    protected InvestorOffer Offer => View.Entity.Offer;
}

/// <summary>Shows how much more the investor brings thanks to what the player wears.</summary>
public sealed class CurrentMultiplierViewExt : InvestorViewExt
{
    [Authored] private LevelProfitView _profitView = null!;

    protected override void InitializeImpl()
    {
        var bonus = ProfitService.Instance.InvestorIncome;
        // What has changed since he came counts from his next visit on.
        if (Offer.Bonus == bonus.Value) _profitView.ShowFor(this, bonus);
        else _profitView.Object.Active = false;
    }
}

/// <summary>Marks that the investor brings more gems than usual.</summary>
public sealed class ExtraGemsViewExt : InvestorViewExt
{
    [Authored] private SceneObject _marker = null!;

    protected override void InitializeImpl() => _marker.Active = Offer.HasExtraGems && Offer.BringsGems;
}

/// <summary>Shows that the investor's offer brings something else in addition to the money.</summary>
public sealed class GemsAndCashViewExt : InvestorViewExt
{
    [Authored] private SceneObject _marker = null!;
    [Authored] private RewardSpawner _rewardSpawner = new RewardViewSpawnInfo();

    protected override void InitializeImpl()
    {
        _marker.Active = Offer.HasProfitAdditional;
        if (Offer.SuccessRewards.TryGetValue(InvestorOffer.RewardKeyProfit, out var reward))
            _rewardSpawner.Spawn([reward], View.CanvasVisual);
    }

    protected override void DisposeImpl() => _rewardSpawner.DeSpawn();
}

/// <summary>Shows that the rewards of the investor's offer are multiplied.</summary>
public sealed class XRewardViewExt : InvestorViewExt
{
    [Authored] private SceneObject _marker = null!;
    [Authored] private TextUniversal _text = null!;

    /// <summary>The text of an investor's offer that multiplies something: {0} is the factor.</summary>
    [Authored(Text = true)] private string _textFormat = "x{0}";

    protected override void InitializeImpl()
    {
        _marker.Active = Offer.HasXProfit;
        _text.SetText(_textFormat, View.Entity.InvestorConfig.XProfitMult.ToString(CultureInfo.InvariantCulture));
    }
}
