using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cards;

// The parts that a card's view switches on and off.

public abstract class SwitcherCardViewExt : BarnCardViewExt
{
    [Authored] private SwitchableUiElementBase _switcher = null!;

    protected abstract ChangeableValue<bool> IsOn { get; }

    protected override void InitializeImpl() => this.Follow(IsOn, _switcher.SwitchActivity);
}

/// <summary>Switches a part of a barn card's view on when the player has the card.</summary>
public sealed class PurchasedSwitcherViewExt : SwitcherCardViewExt
{
    protected override ChangeableValue<bool> IsOn => Card.SaveData.IsPurchased;
}

/// <summary>Switches a part of the card's view on until the player has looked at the card.</summary>
public sealed class NewSwitcherCardViewExt : SwitcherCardViewExt
{
    protected override ChangeableValue<bool> IsOn => Card.SaveData.IsNew;
}

/// <summary>What is shown while the card can be upgraded and the price can be paid.</summary>
public sealed class CanUpgradeSwitcherCardViewExt : SwitcherCardViewExt
{
    protected override ChangeableValue<bool> IsOn => Card.UpgradeAvailable;
}

/// <summary>What is shown while the card can be upgraded, and the player knows it already.</summary>
public sealed class NotificationSwitchCardViewExt : SwitcherCardViewExt
{
    protected override ChangeableValue<bool> IsOn => Card.IsNotification;
}

/// <summary>What is shown when the card has its last level.</summary>
public sealed class MaxSwitcherCardViewExt : BarnCardViewExt
{
    [Authored] private SwitchableUiElementBase _maxSwitcher = null!;

    protected override void InitializeImpl() =>
        this.Follow(Card.SaveData.CurrentExpValue, () => _maxSwitcher.SwitchActivity(Card.Progression.IsMax));
}

/// <summary>What is shown while the card was never shown before, nor seen in the barn: so at most once for each card.</summary>
public sealed class DropNewSwitcherCardViewExt : BarnCardViewExt
{
    [Authored] private SwitchableUiElementBase _newSwitcher = null!;

    protected override void InitializeImpl()
    {
        _newSwitcher.SwitchActivity(Card.SaveData is { IsFirstDrop: true, IsNew.Value: true });
        Card.SaveData.IsFirstDrop = false;
    }
}
