using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Perks;

/// <summary>A talent in the list. The entry shows what the next step costs; to pay, one opens the talent.</summary>
public sealed class PerkUiElement : Component, IFollower
{
    /// <summary>
    /// The key under which the pay button learns that a talent at its highest level cannot be paid for any more.
    /// </summary>
    public const string IsMaxKey = "is_max";

    [Authored] private Button _openPopupButton = null!;

    /// <summary>Shows the price of the talent's next step.</summary>
    [Authored] public MultiStateUiController MainSpendButton { get; private set; } = null!;

    [Authored] private PerkEntityUi _perkEntityUi = new();

    /// <summary>The text of what the talent brings, with {0} for what that is called and {1} for how much.</summary>
    [Authored] private TextUniversal? _valueText;

    /// <summary>Shows and hides the small controls within a talent's entry in the list, together with the entry.</summary>
    [Authored] private ScreenComponentCaller _caller = new();

    /// <summary>What is shown while the talent is looked at closely.</summary>
    [Authored] private SwitchableUiElementBase? _openSwitcher;

    [Authored] private PerkUiElementImpl _impl = new PurchasePerkUiElementImpl();

    public event Action<PerkUiElement>? OnOpenClicked;

    /// <summary>The group of the list that the talent stands in.</summary>
    public PerksPopupUiContainer UiContainer { get; internal set; } = null!;

    public ICanvasVisual? VisualRoot { get; private set; }

    public PerkEntity Entity => _perkEntityUi.Entity!;

    public void Initialize(PerkEntity perk, ICanvasVisual visualRoot)
    {
        VisualRoot = visualRoot;
        _caller.ShowFor(this, Object, visualRoot);
        _perkEntityUi.Initialize(perk);
        _impl.Initialize(this);
        _perkEntityUi.OnRefreshed += Refresh;
        this.AtEnd(() => _perkEntityUi.OnRefreshed -= Refresh);
        Refresh(perk);
        this.Hear(_openPopupButton, Open);
        ShowOpen(false);
    }

    public void ShowOpen(bool isOpen) => _openSwitcher?.SwitchActivity(isOpen);

    public void Dispose()
    {
        this.StopFollowing();
        _impl.Dispose();
        _perkEntityUi.Dispose();
        VisualRoot = null;
        OnOpenClicked = null;
    }

    private void Refresh(PerkEntity perk)
    {
        MainSpendButton.SpendImpl?.CanSpend.SetValue(IsMaxKey, !perk.IsMax.Value);
        _valueText?.SetText("{0} {1}", perk.Config.ValueDescription, perk.Config.ValueConvert.GetUiValue(perk.Value));
        _impl.Refresh(perk);
    }

    private void Open()
    {
        CanvasVisualUtils.SendAction(VisualRoot!, Entity.Config.AnalyticsName);
        OnOpenClicked?.Invoke(this);
    }
}

/// <summary>Decides which price a talent's entry in the list shows.</summary>
public abstract class PerkUiElementImpl : ControllerBase<PerkUiElement>
{
    public virtual void Refresh(PerkEntity perk) { }
}

/// <summary>Shows what learning the talent costs.</summary>
public sealed class PurchasePerkUiElementImpl : PerkUiElementImpl
{
    protected override void InitializeImpl() =>
        Main.MainSpendButton.SpendImpl?.SetSpendInfo(Main.Entity.Config.BuySpendInfo, true);
}

/// <summary>Shows what practising the talent costs.</summary>
public sealed class OwnedPerkUiElementImpl : PerkUiElementImpl
{
    protected override void InitializeImpl() =>
        Main.MainSpendButton.SpendImpl?.SetSpendInfo(Main.Entity.Config.UpgradeInfo, true);

    public override void Refresh(PerkEntity perk) => Main.MainSpendButton.SpendImpl?.SetSpendValue(perk.Price, true);
}
