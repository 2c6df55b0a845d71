using System.Globalization;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>
/// The mat where hired people arrive: several parcels lie there as one with a number, and a tap opens them all. A parcel with a
/// new place to cook comes to its station instead.
/// </summary>
public sealed class DeliveryMat : LevelControllerMB
{
    /// <summary>The number of goods, seen while any lie there.</summary>
    [Authored] private SceneObject _count = null!;

    [Authored] private TextUniversal _countText = null!;

    protected override void InitializeImpl()
    {
        foreach (var staff in Level.Employees)
        {
            this.Hear(staff.BoxController, Refresh);
        }
        Refresh();
    }

    private void Refresh()
    {
        var count = 0;
        foreach (var staff in Level.Employees)
            foreach (var box in staff.BoxController.Boxes) box.SwitchSeen(count++ == 0);
        _count.Active = count > 1;
        _countText.SetText(count.ToString(CultureInfo.InvariantCulture), false);
    }
}
