/*
 * Counts how often staff who stand still are half covered by a colleague while a cafe runs at full
 * staff. Each of up to four places is first prepared (stations upgraded, boosters bought, boxes
 * opened) and then sampled 240 times. The counters run on across the places, so the limits at the
 * end apply to the sum.
 */
using Farmstead.Cafe;
using Farmstead.Economy;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>On a full day everybody is seen: people who pass or stand beside each other leave room between them.</summary>
[Collection(RunningGame.Name)]
public sealed class ClearanceTests
{
    [Fact]
    public void StaffRarelyHideHalfOfSomebodyWhoStands()
    {
        using var player = Player.At("shore3");
        var (moments, hidden, served) = (0, 0, 0);
        foreach (var _ in player.TravelOn().Take(4))
        {
            var level = Player.Level;
            // The bound of 50 ends the loop for a station that has not reported IsMax by then.
            foreach (var station in level.StationsController.Stations)
                while (station.CurrentLevel.Value < 50 && !station.IsMax.Value) station.Upgrade(default);
            foreach (var upgrade in level.BoostersController.BoosterInfos) upgrade.IsPurchased.Value = true;
            foreach (var box in level.SpawnObjectsRoot!.GetBelow<ContentBox>()) box.ProcessInputClick();
            player.Step(10);
            level.OrdersController.OnOrderComplete += _ => served++;
            var size = level.SpawnObjectsRoot!.Find("figures")!.Transform.LocalScale.X;
            for (var time = 0; time < 240; time++, player.Step(0.5))
            {
                var people = level.Employees.SelectMany(static staff => staff.ImplsEnumerable<EmployeeImpl>()).Select(static person => person.Character).ToList();
                moments++;
                if (people.Exists(one => !one.MovingController.IsMoving.Value && people.Exists(other => other != one && IsHalfHidden(one, other, size)))) hidden++;
            }
        }
        Assert.True(served > 80, $"Only {served} orders were served.");
        // The division is whole: 4 places with 240 samples make 960 moments, so 47 hidden ones
        // pass and 48 fail.
        Assert.True(hidden < moments / 20, $"Somebody stood in somebody else in {hidden} of {moments} moments.");
    }

    private static bool IsHalfHidden(Character one, Character other, float size)
    {
        // Divided by the figures' scale, the distance can be compared with one body size, 0.9 wide
        // and 1.7 high, in every place.
        var way = Vector3.Abs(one.Transform.Position - other.Transform.Position) / size;
        // The product is the share of the body that overlaps: (0.18, 0.34) gives 0.8 * 0.8 = 0.64
        // and counts, (0.45, 0.17) gives 0.5 * 0.9 = 0.45 and does not. The pattern must come
        // first, since two negative factors far away would multiply to a positive share.
        return way is { X: < 0.9f, Y: < 1.7f } && (1 - (way.X / 0.9f)) * (1 - (way.Y / 1.7f)) > 0.5f;
    }
}
