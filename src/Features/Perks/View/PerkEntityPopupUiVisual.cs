using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Perks;

/// <summary>Shows what a talent brings and what the next step would add, and takes the price for it.</summary>
public sealed class PerkEntityPopupUiVisual : Component, IFollower
{
    [Authored] private PerkEntityUi _perkEntityUi = new();
    [Authored] public MultiStateUiController SpendButton { get; private set; } = null!;
    [Authored] private TextUniversal? _valueText;
    [Authored] private TextUniversal? _nextValueText;
    [Authored] private TextUniversal? _descriptionText;
    [Authored] private TextUniversal? _valueDescriptionText;
    [Authored] private PerkEntityPopupUiVisualImpl _impl = new PurchasePerkEntityPopupUiVisualImpl();

    /// <summary>Shows and hides the small controls within the talent's window, together with the window.</summary>
    [Authored] private ScreenComponentCaller _componentCaller = new();

    public PerkEntity PerkEntity { get; private set; } = null!;

    public void Initialize(PerkEntityPopup popup)
    {
        _componentCaller.ShowFor(this, Object, popup);
        PerkEntity = popup.PerkEntity!;
        SpendButton.PurposeExt = PerkEntity.Config.AnalyticsName;
        this.Hear(SpendButton, Pay);
        _impl.Initialize(this);
        _perkEntityUi.OnRefreshed += Refresh;
        this.AtEnd(() => _perkEntityUi.OnRefreshed -= Refresh);
        _perkEntityUi.Initialize(PerkEntity);
    }

    public void Dispose()
    {
        this.StopFollowing();
        _impl.Dispose();
        _perkEntityUi.Dispose();
    }

    private void Pay() => _impl.SpendSuccess();

    private void Refresh(PerkEntity perk)
    {
        var config = perk.Config;
        _descriptionText?.SetText(config.Description, true);
        _valueDescriptionText?.SetText(config.ValueDescription, true);
        _valueText?.SetText(config.ValueConvert.GetUiValue(perk.Value), false);
        _nextValueText?.SetText(config.ValueConvert.GetUiValue(perk.ValueFromLevel(perk.CurrentLevel.Value + 1)), false);
        SpendButton.SpendImpl?.CanSpend.SetValue(PerkUiElement.IsMaxKey, !perk.IsMax.Value);
        _impl.Refresh(perk);
    }
}

/// <summary>The part of the talent's window where the player pays for learning or practice.</summary>
public abstract class PerkEntityPopupUiVisualImpl : ControllerBase<PerkEntityPopupUiVisual>
{
    protected PerkEntity Perk => Main.PerkEntity;

    /// <summary>Called when the price for the talent was paid.</summary>
    public abstract void SpendSuccess();

    public virtual void Refresh(PerkEntity perk) { }
}

/// <summary>The part of the window where Robin learns the talent.</summary>
public sealed class PurchasePerkEntityPopupUiVisualImpl : PerkEntityPopupUiVisualImpl
{
    /// <summary>What is felt and heard when the talent is learned.</summary>
    [Authored] private GameImpactInfo _learnImpact = new();

    public override void SpendSuccess()
    {
        Perk.Buy();
        _learnImpact.Impact();
    }

    protected override void InitializeImpl() => Main.SpendButton.SpendImpl?.SetSpendInfo(Perk.Config.BuySpendInfo, true);
}

/// <summary>The part of the window where Robin practises the talent.</summary>
public sealed class OwnedPerkEntityPopupUiVisualImpl : PerkEntityPopupUiVisualImpl
{
    public override void SpendSuccess() => Perk.Upgrade();

    public override void Refresh(PerkEntity perk) => Main.SpendButton.SpendImpl?.SetSpendValue(perk.Price, true);

    protected override void InitializeImpl() => Main.SpendButton.SpendImpl?.SetSpendInfo(Perk.Config.UpgradeInfo, true);
}
