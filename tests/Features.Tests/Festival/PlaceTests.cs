/*
 * Checks that festival objects can be seen and tapped in each place the player travels through,
 * and that festival skins suit the place. The layout tests collect every obstruction as text in a
 * set and assert only at the end, so one run lists all of them without repeats. They probe in two
 * ways: FindButton asks whether the interface covers a world position, and Colliders.FindTopmost
 * tells which object in the level would take a press. Stars and Chests are read from the current
 * level, so they change as the player travels on. The two clothing tests start a festival and read
 * the skins of the guests who have come.
 */
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Core;
using Farmstead.Festival;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Festival;

[Collection(RunningGame.Name)]
public sealed class PlaceTests
{
    /// <summary>
    /// Only one kind of container carries the festival extension, so the others yield null and are
    /// passed over. A level without any makes First throw, which fails the test instead of checking
    /// nothing.
    /// </summary>
    private static IEnumerable<Vector3> Stars => Player.Level.Object.GetBelow<LevelCharactersContainer>()
        .OfType<ISpecificContainer>().Select(static container => container.GetExt<FestivalVipMiniGameCharactersContainerExt>())
        .First(static ext => ext is not null)!.SpawnPoints.Select(static point => point.Position);

    /// <summary>
    /// The middle of each active zone, set at depth zero.
    /// </summary>
    private static IEnumerable<Vector3> Chests => Player.Level.Exts.GetExt<FoundTreasuresSetupLevelExt>()!.ActiveZones
        .Select(static zone => new Vector3(zone.Bounds.Center, 0));

    /// <summary>In two minutes every button of the main screen has been there.</summary>
    [Fact]
    public void NothingToTapLiesBelowAButton()
    {
        using var player = Player.At("meadow1");
        var covered = new HashSet<string>();
        foreach (var number in player.TravelOn())
        {
            // Five rounds of 25 + 1 seconds make 130 seconds in each place.
            for (var time = 0; time < 5; time++)
            {
                player.Step(25);
                // Popups are closed first and given a second to go, so that only buttons of the
                // main screen are found.
                ScreensManager.Instance.CloseAllPopups();
                player.Step(1);
                // The probe lies 0.7 above the foot of a star or chest, within the part a player
                // would tap.
                foreach (var thing in Stars.Concat(Chests))
                    if (FindButton(thing + new Vector3(0, 0.7f, 0)) is { } button) covered.Add($"{number} {thing}: {button}");
            }
        }
        Assert.True(covered.Count == 0, string.Join("\n", covered));
    }

    /// <summary>The price of a plot hangs before everything, but above what lies at its foot.</summary>
    [Fact]
    public void APlotTakesNoPressOnAChestBeforeIt()
    {
        using var player = Player.At("meadow1");
        var covered = new HashSet<string>();
        var prefab = FestivalManager.Instance.GetEntity("treasures").Config.GetExt<FoundTreasuresMiniGameConfigExt>()!.TreasurePrefab;
        foreach (var number in player.TravelOn())
            foreach (var spot in Chests.ToList())
            {
                // One chest at a time is placed and given back, so that no chest hides what
                // another spot would show.
                var chest = PoolUtils.GetFromPool(prefab, spot, Quaternion.Identity, Player.Level.SpawnObjectsRoot);
                player.Step(1);
                // Goes up from the foot in steps of 0.01, about 85 probes, since a plot may cover
                // just a narrow strip of the chest. The mask ~0 includes every layer.
                for (var above = 0f; above < 0.85f; above += 0.01f)
                    if (Colliders.FindTopmost(new Vector2(spot.X, spot.Y + above), ~0)?.Get<StationContainer>() is { } station)
                        covered.Add($"{number} {spot} {above:0.00}: {station.Object.Name}");
                PoolUtils.ReturnObject(chest);
            }
        Assert.True(covered.Count == 0, string.Join("\n", covered));
    }

    /// <summary>
    /// Every stall is built and marked, every animal there, and everybody on their feet. No other hunt begins before the first chest is found.
    /// </summary>
    [Fact]
    public void NothingTakesAPressOnAChest()
    {
        using var player = Player.At("meadow1");
        var covered = new HashSet<string>();
        var prefab = FestivalManager.Instance.GetEntity("treasures").Config.GetExt<FoundTreasuresMiniGameConfigExt>()!.TreasurePrefab;
        foreach (var number in player.TravelOn())
        {
            var stations = Player.Level.StationsController.Stations;
            // Upgrading changes the state that the filter reads, so the stations are gathered in a
            // list first.
            foreach (var station in stations.Where(static station => station.State == StationState.Foundation).ToList()) station.Upgrade(default);
            player.Step(1);
            // Boxes are opened after the step that follows the upgrades, so the new stalls have
            // had time to be set up.
            foreach (var station in stations) station.BoxController.OpenAllBoxes();
            // Some only come later.
            foreach (var animal in Player.Level.AnimalsController.Animals) animal.Object.Active = true;
            // A timer at zero makes these visitors come now instead of at some later time.
            foreach (var visitor in new IIdleCharacterController[] { Player.Truffle, Player.Penny }) visitor.Timer.SetTimerValue(0);
            // Two chests for each zone, at opposite corners, where they come closest to their
            // surroundings. The list matters: without it, each pass over the query would take new
            // chests from the pool.
            var chests = Player.Level.Exts.GetExt<FoundTreasuresSetupLevelExt>()!.ActiveZones.SelectMany(static zone => new[] { zone.Bounds.Min, zone.Bounds.Max })
                .Select(spot => PoolUtils.GetFromPool(prefab, new Vector3(spot, 0), Quaternion.Identity, Player.Level.SpawnObjectsRoot)).ToList();
            // Fifteen looks, three seconds apart, give animals and visitors 45 seconds to wander
            // before a chest.
            for (var time = 0; time < 15; time++)
            {
                player.Step(3);
                foreach (var chest in chests)
                    foreach (var aside in new[] { -0.35f, 0, 0.35f })
                    {
                        // Probes the left, middle and right of a chest, 0.35 above its foot. A
                        // chest at height 2 is probed at 2.35: a tip at 2.3 is let pass, one at
                        // 2.4 is recorded. A probe that hits nothing is recorded too, since the
                        // chest itself should have been hit.
                        var (at, hit) = (chest.Transform.Position, Colliders.FindTopmost(new Vector2(chest.Transform.Position.X + aside, chest.Transform.Position.Y + 0.35f), ~0));
                        // A press on coins takes them away, but not one below them. Whoever walks by is soon gone.
                        if (hit?.Get<TreasureElementView>() is null && !(hit?.Get<TipElement>() is { } tip && tip.Transform.Position.Y < at.Y + 0.35f) && hit?.Object.GetAbove<Character>() is not { MovingController.IsMoving.Value: true })
                            covered.Add($"{number} {at.X:0.0} {at.Y:0.0} {aside}: {hit?.Object.Path}");
                    }
            }
            foreach (var chest in chests) PoolUtils.ReturnObject(chest);
        }
        Assert.True(covered.Count == 0, string.Join("\n", covered));
    }

    /// <summary>What animals want to eat lies over everything, but is not always there.</summary>
    [Fact]
    public void NoStallStandsBeforeAHungryAnimal()
    {
        using var player = Player.At("meadow1");
        var covered = new HashSet<string>();
        foreach (var number in player.TravelOn())
        {
            var animals = Player.Level.AnimalsController.Animals.Where(static animal => animal.GetExt<FeedableAnimalExt>() is not null).ToList();
            foreach (var animal in animals)
            {
                // The bounds are read before the wish is hidden below. The middle of its upper
                // edge is what comes nearest to the buttons at the top.
                var wish = animal.Object.GetBelow<FeedAnimalInfo>().Single().Get<BoxCollider>()!.WorldBounds;
                if (FindButton(new Vector3(wish.Center.X, wish.Max.Y, 0)) is { } button) covered.Add($"{number} {animal.Name}'s wish: {button}");
                // With the wish hidden, the probes that follow see what lies before the animal
                // itself.
                animal.Object.Find("above")!.Active = false;
            }
            // The animal is looked at wherever it goes.
            for (var time = 0; time < 20; time++, player.Step(1))
                foreach (var animal in animals)
                    foreach (var aside in new[] { -0.3f, 0, 0.3f })
                        if (Colliders.FindTopmost(new Vector2(animal.Transform.Position.X + aside, animal.Transform.Position.Y + 0.4f), ~0) is { } first && first.Get<Animal>() is null
                            // Whoever walks by is soon gone.
                            && first.Object.GetAbove<Character>() is null)
                            covered.Add($"{number} {animal.Name} {aside}: {first.Object.Path}");
            // Animals that have eaten say for how long they are full.
            foreach (var animal in animals)
            {
                animal.InfoController.InfoRoot!.Active = true;
                // Setting the date to now makes the animal count as just fed. Refresh applies
                // this, and the click then brings up the info that is measured.
                animal.SaveData.LastActivatedDate = CommonDateManager.Instance.Now;
                animal.Refresh();
                player.Step(1);
                animal.ProcessInputClick();
                player.Step(1);
                var full = animal.Object.GetBelow<IdleAnimalInfo>().Single().Get<BoxCollider>()!.WorldBounds;
                // Only the left and right edges of the screen are checked, using two opposite
                // corners of the info.
                if (Hand.PointOf(new Vector3(full.Min, 0)).X < 0 || Hand.PointOf(new Vector3(full.Max, 0)).X > Screen.Size.X)
                    covered.Add($"{number} {animal.Name} is cut off");
                animal.GetExt<FeedableAnimalExt>()!.SkipHunger();
            }
        }
        Assert.True(covered.Count == 0, string.Join("\n", covered));
    }

    /// <summary>Whoever comes onto the ice wears skates, whatever is celebrated.</summary>
    [Fact]
    public void AFestivalChangesNobodysWarmClothes()
    {
        using var player = Player.At("valley2");
        FestivalManager.Instance.GetEntity("balloons").ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        player.Step(90);
        var guests = Player.Level.Object.GetBelow<DefaultCustomerContainer>().Single().CharactersEnumerable
            .Select(static guest => ((SimpleSkeletalCharacterVisual)guest.VisualController).Skin).ToList();
        // Somebody must wear the festival's skin, or the check for skates would say nothing about
        // festivals.
        Assert.Contains(guests, static skin => skin.Contains("Balloon"));
        Assert.All(guests, static skin => Assert.Contains("Skates", skin));
    }

    /// <summary>Nobody goes into the water with a balloon.</summary>
    [Fact]
    public void WhoeverSwimsIsDressedForIt()
    {
        using var player = Player.At("shore1");
        var guests = Player.Level.Object.GetBelow<DefaultCustomerContainer>().Single();
        // Makes swimmers of the guests in this place. This and the added skin have to be in place
        // before the festival starts and guests are dressed.
        guests.With("commonSpawnExts", guests.CommonSpawnExts.Append(new SwimContainerExt()).ToList());
        var festival = FestivalManager.Instance.GetEntity("balloons");
        festival.Config.GetExt<CustomerSkinsEntityConfigExt>()!.SwimSkins.Add("PartyPink");
        festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        player.Step(90);
        var worn = guests.CharactersEnumerable.Select(static guest => ((SimpleSkeletalCharacterVisual)guest.VisualController).Skin).ToList();
        // The swim skin must really be worn. Without this, a festival that dresses nobody would
        // pass the next check.
        Assert.Contains(worn, static skin => skin.Contains("PartyPink"));
        Assert.DoesNotContain(worn, static skin => skin.Contains("Balloon"));
    }

    /// <summary>
    /// Gives the path of the interface element over a world position, for the failure message, or
    /// null if the position is free.
    /// </summary>
    private static string? FindButton(Vector3 place) =>
        LocalUtils.IsPointerOverUIObject(Hand.PointOf(place), out var above) ? above.Object!.Path : null;
}
