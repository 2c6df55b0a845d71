/*
 * Travels from place to place, fills each with stalls, staff, animals and both visitors, and works
 * out an area on the screen for whatever is pressed or read there. FindAll gives these areas as
 * Parts, FindTouches compares them in pairs by the rules of MustNotTouch and IsOf, and
 * FindMisplacedParcels tries a parcel at each stall. The visitors take turns to speak, so
 * LetOtherSpeak changes the speaker and the comparison is done again. Mistakes are gathered over
 * the whole journey and reported together at its end.
 */
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

/// <summary>Every place with all that can be there at once: whatever is pressed or read lies beside everything else.</summary>
[Collection(RunningGame.Name)]
public sealed class CalmPlacesTests
{
    /// <summary>How much of a stall's picture lies around the stall itself, as a share of the picture.</summary>
    private const float Shadow = 0.12f;

    /// <summary>
    /// FindAll gives this one name to each place where the star may stand. IsOf lets parts with
    /// equal names overlap, so these places may lie over each other.
    /// </summary>
    private const string Star = "the star that calls a guest of honour";

    /// <summary>
    /// The order of the members matters: MustNotTouch sorts a pair by it before matching, so a
    /// member that is moved can make the patterns miss.
    /// </summary>
    private enum Kind
    {
        /// <summary>Something that has a place of its own: nothing that is pressed or read may lie there.</summary>
        Thing,

        /// <summary>A sign: no face or bubble may lie over it, and it may lie on its stall.</summary>
        Sign,

        Stall,
        Person,
        Bubble,
        Button,
        Guest,

        /// <summary>A chest of a festival, between whatever stands there.</summary>
        Hidden,
    }

    [Fact]
    public void WithEverythingThereNothingTouches()
    {
        using var player = Player.At("meadow1");
        var mistakes = new List<string>();
        foreach (var number in player.TravelOn())
        {
            Fill(player);
            var all = FindAll(Player.Level).ToList();
            // What is absent touches nothing, so without this a place where something failed to
            // appear would pass.
            foreach (var needed in (string[])["parcels", "Truffle", "Penny", "offer", Star])
                if (!all.Exists(part => part.Name == needed)) mistakes.Add($"{number}: {needed} is missing.");
            mistakes.AddRange(FindTouches(all, number));
            mistakes.AddRange(FindMisplacedParcels(player, number));
            LetOtherSpeak(player);
            // Collected anew, because areas are worked out when FindAll runs and the speaker has
            // changed since.
            mistakes.AddRange(FindTouches([.. FindAll(Player.Level)], number));
        }
        // Both comparisons can find the same touch, and Distinct names it once.
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes.Distinct()));
    }

    private static IEnumerable<string> FindTouches(List<Part> all, int number)
    {
        // Gives each pair once and in the order of FindAll, on which IsOf depends: three parts
        // give 0-1, 0-2 and 1-2.
        foreach (var (i, one) in all.Index())
            foreach (var other in all.Skip(i + 1))
                if (MustNotTouch(one.Kind, other.Kind) && one.Area.Overlaps(other.Area) && !IsOf(one, other)) yield return $"{number}: {one.Name} touches {other.Name}.";
    }

    /// <summary>Wherever a parcel can come, it is wholly seen, hides no sign, and a press on its middle opens one.</summary>
    private static List<string> FindMisplacedParcels(Player player, int number)
    {
        var (level, mistakes) = (Player.Level, new List<string>());
        // ToList makes each parcel once; without it, each pass over the query would create new
        // ones.
        var stalls = level.StationsController.Stations.Select(
            static stall => (Stall: stall, Box: stall.BoxController.CreateBox(stall.FindParcelPlace(), Player.Level.SpawnObjectsRoot, static () => { }))).ToList();
        player.Step(1);
        var signs = level.StationsController.Stations.Select(static stall => (stall.Object.Name, Area: OnScreen((Rectangle)stall.Object.Find("plate")!.Transform))).ToList();
        foreach (var (name, box) in stalls.Select(static delivery => (delivery.Stall.Object.Name, delivery.Box))
            .Concat(level.Employees.SelectMany(static staff => staff.BoxController.Boxes).Take(1).Select(static box => ("the staff", box))))
        {
            // What is seen comes from the picture, but what is pressed is the middle of the
            // collider.
            var (seen, middle) = (OnScreen(box.Object.Find("gift")!.Get<Picture>()!.WorldBounds), box.Get<BoxCollider>()!.WorldBounds.Center);
            if (seen.Min.X < 0 || seen.Max.X > Screen.Size.X) mistakes.Add($"{number}: The parcel for {name} is cut off.");
            foreach (var sign in signs.Where(sign => sign.Area.Overlaps(seen))) mistakes.Add($"{number}: The parcel for {name} hides the level of {sign.Name}.");
            // A press fails if the interface lies over this point, or if the topmost collider
            // there, on whatever layer (~0 sets all bits), has no ContentBox.
            var point = Camera.Level!.WorldToScreen(new Vector3(middle, 0));
            if (PointerHits.IsOverInterface(new Vector2(point.X, point.Y), out _) || Colliders.FindTopmost(middle, ~0)?.Get<ContentBox>() is null)
                mistakes.Add($"{number}: The parcel for {name} cannot be pressed.");
        }
        foreach (var (stall, box) in stalls) stall.BoxController.RemoveBox(box);
        return mistakes;
    }

    /// <summary>Lets the visitor go who has spoken, so that the one on the bench gets up.</summary>
    private static void LetOtherSpeak(Player player)
    {
        var (first, other) = Player.Truffle.IsSpeaking
            ? ((IIdleCharacterController)Player.Truffle, (IIdleCharacterController)Player.Penny)
            : (Player.Penny, Player.Truffle);
        first.Timer.SetTimerValue(0);
        // Waits for the whole change: the first has gone, and the other speaks, stands still and
        // shows an offer. Measured earlier, a figure would still be on its way.
        player.StepUntil(() => first.Character.Value is null && other is { IsSpeaking: true, Character.Value: { MovingController.IsMoving.Value: false, InfoController.CurrentInfo: not null } },
            "The other visitor should speak.", 90);
        ScreensManager.Instance.CloseAllPopups();
        player.Step(1);
    }

    /// <summary>A bowl stands at its animal, and a bubble above its speaker.</summary>
    private static bool IsOf(Part one, Part other) =>
        other.Name.EndsWith(one.Name, StringComparison.Ordinal) || (one.Kind == Kind.Person && other.Kind == Kind.Bubble && one.IsSpeaker);

    private static void Fill(Player player)
    {
        Doors.OpenAll();
        var level = Player.Level;
        foreach (var station in level.StationsController.Stations)
            if (station.State == StationState.Foundation) station.Upgrade(default);
        foreach (var staff in level.Employees.Where(static staff => staff.CanSpawn)) staff.CreateEmployee();
        foreach (var animal in level.AnimalsController.Animals) animal.GetExt<FeedableAnimalExt>()?.SkipHunger();
        IIdleCharacterController[] visitors = [Player.Truffle, Player.Penny];
        // At 0 an absent visitor comes; in LetOtherSpeak the same value lets a present one go.
        foreach (var visitor in visitors) visitor.Timer.SetTimerValue(0);
        // Both have to stand still, but one speaker is enough, as the other gets a turn later.
        player.StepUntil(() => visitors.All(static visitor => visitor.Character.Value is { MovingController.IsMoving.Value: false })
            && visitors.Any(static visitor => visitor.Character.Value!.InfoController.CurrentInfo is not null && visitor.IsSpeaking), "Both visitors should be there.", 90);
        ScreensManager.Instance.CloseAllPopups();
        player.Step(1);
    }

    private static bool MustNotTouch(Kind one, Kind other)
    {
        // Sorting makes one pattern enough for a pair: a person and a stall become (Stall, Person)
        // whichever is given first, and may touch.
        var (low, high) = one < other ? (one, other) : (other, one);
        // The first row that fits counts, so those for Hidden come before the rest: a chest may
        // lie under a button or a sign, but not at a thing, a person or another chest. A pair that
        // no row names must not touch, such as a sign and a bubble.
        return (low, high) switch
        {
            (Kind.Thing or Kind.Person or Kind.Hidden, Kind.Hidden) => true,
            (_, Kind.Hidden) => false,
            (Kind.Button, Kind.Button) or (Kind.Guest, Kind.Guest) or (Kind.Sign, Kind.Guest) or (Kind.Stall, Kind.Guest) => false,
            (Kind.Sign, Kind.Stall) or (Kind.Stall, Kind.Stall) or (Kind.Stall, Kind.Person) or (Kind.Stall, Kind.Bubble) => false,
            _ => true,
        };
    }

    /// <summary>
    /// Gives an animal before its bowl and a visitor before the offer, because IsOf expects the
    /// owner as its first argument.
    /// </summary>
    private static IEnumerable<Part> FindAll(Level level)
    {
        foreach (var station in level.StationsController.Stations)
        {
            var stall = station.Object.Find("stall")!.Get<Picture>()!.WorldBounds;
            // Shadow is cut off at each side: a picture that reaches from 0 to 2 counts from 0.24
            // to 1.76.
            yield return new Part(Kind.Stall, station.Object.Name, OnScreen(new Area(stall.Min + stall.Size * Shadow, stall.Size * (1 - 2 * Shadow))));
            yield return new Part(Kind.Sign, $"the level of {station.Object.Name}", OnScreen((Rectangle)station.Object.Find("plate")!.Transform));
        }
        foreach (var box in level.Employees.SelectMany(static staff => staff.BoxController.Boxes).Take(1))
            yield return new Part(Kind.Thing, "parcels", OnScreen(box.Get<BoxCollider>()!.WorldBounds));
        // The scale of the figures in this level; the sizes of visitors and guests below are
        // multiplied by it.
        var size = level.SpawnObjectsRoot!.Find("figures")!.Transform.LocalScale;
        foreach (var (name, visitor) in new (string, IIdleCharacterController)[] { ("Truffle", Player.Truffle), ("Penny", Player.Penny) })
        {
            if (visitor.Character.Value is null) continue;
            var (feet, half) = (visitor.Character.Value.Transform.Position, 0.4f * size.X);
            // At scale 1 a person is 0.8 wide and 1.7 high, measured upwards from the middle of
            // the feet.
            yield return new Part(Kind.Person, name, OnScreen(new Area(feet.X - half, feet.Y, 2 * half, 1.7f * size.Y)), visitor.IsSpeaking);
            if (visitor.IsSpeaking && visitor.Character.Value.InfoController.CurrentInfo is { } offer)
                yield return new Part(Kind.Bubble, "offer", OnScreen((Rectangle)offer.Transform));
        }
        foreach (var animal in level.AnimalsController.Animals.Where(static animal => animal.Object.ActiveInHierarchy && animal.TryGetExt<FeedableAnimalExt>(out _)))
        {
            yield return new Part(Kind.Thing, animal.Object.Name, OnScreen(animal.Get<BoxCollider>()!.WorldBounds));
            if (animal.InfoController.CurrentInfo is { } bowl) yield return new Part(Kind.Sign, $"the bowl of {animal.Object.Name}", OnScreen((Rectangle)bowl.Transform));
        }
        // A chest counts as 0.7 wide and 0.6 high, with its position in the middle of the lower
        // edge.
        foreach (var (i, hidden) in level.Object.Find("treasures")!.Children.Index())
            yield return new Part(Kind.Hidden, $"treasure {i}", OnScreen(new Area(hidden.Transform.Position.X - 0.35f, hidden.Transform.Position.Y, 0.7f, 0.6f)));
        // The guest of honour stands at one of these places.
        var star = FestivalManager.Instance.GetEntity("guests").Config.GetExt<SpawnVipMiniGameConfigExt>()!.PlacementPrefab.Get<BoxCollider>()!.WorldBounds;
        // The bounds are those of the prefab, so adding a spawn point gives the area the star
        // would take there. Single throws unless the level has exactly one such container.
        foreach (var called in level.Object.GetBelow<VipContainer>().SelectMany(static guests => guests.CommonSpawnExts).OfType<FestivalVipMiniGameCharactersContainerExt>().Single().SpawnPoints)
            yield return new Part(Kind.Thing, Star, OnScreen(new Area(star.Min + new Vector2(called.Position.X, called.Position.Y), star.Size)));
        foreach (var site in level.Object.GetBelow<CommonClickableGameElement>())
            yield return new Part(Kind.Thing, site.Object.Name, OnScreen(site.Get<BoxCollider>()!.WorldBounds));
        // At a kiosk with one place the critic stands there herself.
        foreach (var (feet, side) in level.Object.GetBelow<CustomerCounter>().SelectMany(static counter => counter.PointsIEnumerable).Select(static point => (point.CustomerPoint.Position, point.RotationType))
            .Where(static place => Vector3.Distance(place.Position, Player.Truffle.MovePoint!.Position) > 0.1f))
        {
            // Covers the face, and the order unless it hangs beside that.
            var height = side == CounterRotationType.None ? 1.75f : 0.65f;
            // Begins 0.75 above the feet; at scale 1 it ends at 2.5 if the side is None, and at
            // 1.4 otherwise.
            yield return new Part(Kind.Guest, $"who waits at {feet.X}", OnScreen(new Area(feet.X - 0.4f * size.X, feet.Y + 0.75f * size.Y, 0.8f * size.X, height * size.Y)));
        }
        var screen = LocalGameManager.Instance.CurrentScreen!.Object;
        // The bounds of buttons are compared as they are, without the way through the camera that
        // OnScreen takes for things in the world.
        foreach (var button in new[] { "left", "right" }.SelectMany(column => screen.Find(column)!.Children).Concat([screen.Find("goal")!, screen.Find("bar")!, screen.Find("upgrades")!]))
            yield return new Part(Kind.Button, button.Name, ComponentUtils.GetRectBounds(button.Rectangle!));
    }

    private static Area OnScreen(Rectangle sign)
    {
        var (min, max) = (sign.PointToWorld(new Vector3(sign.Area.Min, 0)), sign.PointToWorld(new Vector3(sign.Area.Max, 0)));
        return OnScreen(Area.Between(new Vector2(min.X, min.Y), new Vector2(max.X, max.Y)));
    }

    private static Area OnScreen(Area place)
    {
        var (min, max) = (Camera.Level!.WorldToScreen(new Vector3(place.Min, 0)), Camera.Level.WorldToScreen(new Vector3(place.Max, 0)));
        return Area.Between(new Vector2(min.X, min.Y), new Vector2(max.X, max.Y));
    }

    /// <summary>
    /// Name is the text of a mistake and also what IsOf goes by, so a new name can change which
    /// parts may overlap.
    /// </summary>
    private sealed record Part(Kind Kind, string Name, Area Area, bool IsSpeaker = false);
}
