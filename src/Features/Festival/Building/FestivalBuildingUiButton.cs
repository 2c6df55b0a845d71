using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>
/// Leads to the level's festival building and tells what makes it grow, or says when the village begins with it. In places
/// without one, this button is not there.
/// </summary>
public sealed class FestivalBuildingUiButton : ClosedButton
{
    [Authored] private FeatureDoor _door = null!;

    private static FestivalBuildingEntity? Building => Level.Current?.FestivalBuilding?.Building;

    public override void Show()
    {
        base.Show();
        Object.Active = Building is not null;
    }

    protected override void Click()
    {
        if (Building is { IsOpen: true } building)
        {
            LocalGameManager.Instance.CurrentScreen?.Visit(building.Transform.Position, building.Explain);
            return;
        }
        Words = _door.Where;
        base.Click();
    }
}
