using Farmstead.Core;

namespace Farmstead.Cards;

// When the barn's button says that something waits.
public sealed partial class BarnCardsManager
{
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>What the player has seen on leaving the barn, until something else comes.</summary>
    public ChangeableValue<bool> IsDisableableNotification { get; } = new();

    public void DisableNotification() => IsDisableableNotification.Value = false;

    private void RefreshDisableableNotification() => IsDisableableNotification.Value =
        UpgradablePack.UnCollectedProgressionReward.Value is not null
        || Blueprints.Values.Any(static blueprint => blueprint.IsNotification.Value || blueprint.Save.IsNew.Value)
        || Entities.Values.Any(static card => card.IsNotification.Value || card.SaveData.IsNew.Value);

    private void RefreshNotification() => IsNotification.Value =
        IsDisableableNotification.Value || CycleRewardEntities.Exists(static cycle => cycle.IsNotification.Value);
}
