using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.Levels;

/// <summary>Tells when the player may go on to the next level: every station is at its best, and the way can be paid.</summary>
internal sealed class LevelReadiness : OwnedPart<Level>
{
    /// <summary>
    /// Works out again what the way to the next level costs, and whether the player may go. The stations know their levels by
    /// then.
    /// </summary>
    public void Refresh()
    {
        Owner.GoNextLocationPrice.Value = Owner.Setup.GoNextLocationPrice;
        OnNotMaxChanged(Owner.StationsController.NotMaxCount.Value);
    }

    protected override void InitializeImpl()
    {
        Owner.CanChangeLocation.Value = false;
        this.Hear(Owner.HasAnyStation, LevelsManager.Instance.InvokeRefreshCondition);
        this.Hear(Owner.StationsController.NotMaxCount, OnNotMaxChanged);
        this.Hear(Owner.CanChangeLocation, Tell);
        this.Hear(Owner.GoNextLocationPrice, OnPriceChanged);
        this.Hear(Owner.Setup.GoNextLocationSpend.Settings?.Implementation, Tell);
    }

    private void OnNotMaxChanged(int count) => Owner.CanChangeLocation.Value = count == 0;

    private void OnPriceChanged(double price)
    {
        Owner.Setup.GoNextLocationSpend.Value = price;
        Tell();
    }

    private void Tell() =>
        Owner.ChangeLocationReady.Value = Owner.CanChangeLocation.Value && Owner.Setup.GoNextLocationSpend.CanSpend;
}
