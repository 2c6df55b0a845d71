using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>Opens the upgrades of the level, and shows when the next one can be paid.</summary>
public sealed class BoosterButton : LevelGameUiButton
{
    /// <summary>Shows the discount on all upgrades.</summary>
    [Authored] private LevelProfitView? _saleUpgradeView;

    protected override void InitializeImpl()
    {
        this.Follow(Info!.Level.BoostersController.HasNotification, SetIndicatorValue);
        _saleUpgradeView?.ShowFor(this, ProfitService.Instance.AllUpgradesSaleMult);
    }

    protected override void Click() => LocalGameManager.Instance.ShowBoosters();
}
