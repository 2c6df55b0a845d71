/*
 * Checks the people of the café: guests coming and going, hiring, moving, looks, speed and the
 * extensions that change whole groups. Each test starts with one stall and no hired staff, and
 * adds those it needs. There are two ways to do so: CreateEmployee delivers a parcel, and the
 * person counts after it is opened, while CreateCharacter puts somebody into the level at once.
 * Many tests hook OnPreInitCharacter before creating anybody, because the hook has to be there
 * when the character is set up.
 */
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>Who comes, who works here, and who was here before.</summary>
[Collection(RunningGame.Name)]
public sealed class PeopleTests : IDisposable
{
    private readonly OpenCafe _cafe = new(stations: 1);

    public void Dispose() => _cafe.Dispose();

    [Fact]
    public void GuestsComeOneByOneUntilAllPlacesAreTaken()
    {
        var guests = _cafe.Guests;
        var counts = new List<int>();
        // Notes the number of guests right after each arrival, so the list shows both how many
        // came and how many there were.
        guests.OnSpawnCharacter += _ => counts.Add(guests.Count);
        _cafe.Wait(10);
        Assert.Equal(4, guests.Count);

        // More are wanted than the counter has places for; the next one comes when a place is free, and not a moment later.
        guests.AddTargetCount(2);
        _cafe.Wait(3);
        Assert.Equal(4, guests.Count);
        counts.Clear();
        // Takes the place away from one guest who has one. That guest still counts, so the next
        // arrival makes five and not four.
        guests.FindImpl<CustomerImpl>(guest => guest.Point is not null)!.SetPoint(null);
        _cafe.Wait(1.6);
        // Exactly one entry means that one free place brought one guest and no more.
        Assert.Equal([5], counts);
    }

    [Fact]
    public void WhoeverIsHiredComesInAParcelOnTheOneMat()
    {
        var cooks = _cafe.Find<ChefsContainer>();
        var first = cooks.CreateEmployee();
        var second = cooks.CreateEmployee();
        // Neither of the two counts among the cooks yet; both are still in their boxes.
        Assert.Equal((0, 2), (cooks.Count, cooks.BoxController.Count));

        // Both parcels share one spot, so the number on the plate is what tells that there are
        // two.
        Assert.Equal(first.Box!.Transform.Position, second.Box!.Transform.Position);
        var mat = _cafe.Level.DeliveryMat!.Object;
        Assert.Equal((true, "2"), (mat.Find("plate")!.Active, mat.Find("number")!.Get<Text>()!.Value));
        // One tap opens all parcels, one after another.
        var middle = first.Box.Transform.Position + new Vector3(0, 0.3f, 0);
        // The tap goes slightly above the foot of the parcel and searches all layers, as ~0 sets
        // every bit of the mask. It has to find the parcel on top, as a finger would.
        Colliders.FindTopmost(new Vector2(middle.X, middle.Y), ~0)!.Get<ContentBox>()!.ProcessInputClick();
        // The tap opens the first parcel immediately; the second follows by itself within the next
        // half second.
        Assert.Equal(1, cooks.BoxController.Count);
        // Whoever was in the parcel is at their place already, but is seen to come from the mat.
        var cook = cooks[0];
        // Somebody has two positions: the transform, where they are seen, and CurrentPosition,
        // where the game takes them to be. Right after unpacking the first is at the mat and the
        // second already at a place with room.
        Assert.Equal(0, Vector3.Distance(mat.Transform.Position, cook.Transform.Position), 1e-4f);
        Assert.True(cook.MovingController.HasRoomAt(cook.MovingController.CurrentPosition));
        Assert.NotEqual(mat.Transform.Position, cook.MovingController.CurrentPosition);
        _cafe.Wait(0.5);
        Assert.Equal((2, 0), (cooks.Count, cooks.BoxController.Count));
        _cafe.Wait(1);
        // Once the way from the mat is over, both positions agree again, apart from the sidestep
        // that is added for the eye.
        Assert.Equal(0, Vector3.Distance(cook.MovingController.CurrentPosition + cook.MovingController.Sidestep, cook.Transform.Position), 1e-4f);
        Assert.NotEqual(cooks[0].Transform.Position, cooks[1].Transform.Position);
    }

    [Fact]
    public void WhoServeTheSameGuestStandBesideEachOther()
    {
        _cafe.Find<WaitersContainer>().CreateEmployee();
        _cafe.Find<ChefsContainer>().CreateEmployee();
        foreach (var container in _cafe.Level.Employees) container.BoxController.OpenAllBoxes();
        // Of all the places at the first counter, the one closest to the middle of the level.
        var point = _cafe.Level.Object.GetBelow<CustomerCounter>()[0].PointsIEnumerable.MinBy(static point => Math.Abs(point.ServePoint.Position.X))!;
        // Two were hired above, so the third is somebody the level's employees already include.
        // The count is checked below, since Take would accept fewer.
        var staff = _cafe.Level.Employees.SelectMany(static container => container.CharactersEnumerable).Take(3).ToList();
        // Each one is sent off before the next asks for room, and no step runs in between. The
        // room found therefore has to respect where others are going, not where they stand.
        foreach (var somebody in staff) somebody.MovingController.SetMove(point.FindRoomToServe(somebody));

        var places = staff.Select(static somebody => somebody.MovingController.Destination).ToList();
        Assert.All(places, place => Assert.InRange(Vector3.Distance(place, point.ServePoint.Position), 0, 0.8f));
        // Every pair has to be more than 0.6 apart. Comparing a place with itself is skipped by
        // its value, which would also skip two people on the same spot, so the next line demands
        // three different places.
        Assert.True(places.Count == 3 && places.TrueForAll(place => places.TrueForAll(other => other == place || Vector3.Distance(other, place) > 0.6f)), string.Join(" ", places));
        Assert.Equal(3, places.Distinct().Count());
    }

    [Fact]
    public void WhoseOwnPlaceIsTakenWaitsAtAnother()
    {
        var waiter = (EmployeeImpl)_cafe.Find<WaitersContainer>().CreateCharacter()!.Impl;
        var cooks = _cafe.Find<ChefsContainer>();
        // Without a first state the cook makes no plans and stays on the waiter's resting place.
        cooks.OnPreInitCharacter += static cook => cook.StateController.StartLink = null;
        var taken = cooks.CreateCharacter(new ContainerCreateInfo(waiter.RestPoint!.Value))!.Transform.Position;
        var (standing, longest) = (0.0, 0.0);
        for (var time = 0.0; time < 240; time += OpenCafe.Frame)
        {
            _cafe.Step();
            // Time spent idle without a break. Work or a single step elsewhere sets it back to
            // zero.
            standing = waiter.IsFree && !waiter.Character.MovingController.IsMoving.Value ? standing + OpenCafe.Frame : 0;
            longest = Math.Max(longest, standing);
            // Passing by is allowed: the distance matters after more than a second of standing.
            if (standing > 1) Assert.True(Vector3.Distance(waiter.Character.Transform.Position, taken) > 0.7f, $"They stand in each other at {taken}.");
        }
        // Without this the test would also pass if the waiter had been busy for the whole 240
        // seconds and the distance had not been looked at.
        Assert.True(longest > 1, "The waiter never has time to wait.");
    }

    /// <summary>Faces stay to be seen, and both arrive where they wanted to be, no later than if they were alone.</summary>
    [Fact]
    public void WhoMeetStepAsideForEachOther()
    {
        // Robin would come between the two who meet.
        _cafe.Everybody.Single(static somebody => somebody.IsPlayer).Kill();
        var cooks = _cafe.Find<ChefsContainer>();
        // Cooks without a plan do nothing but what they are told here.
        cooks.OnPreInitCharacter += static cook => cook.StateController.StartLink = null;
        // In the aisle before the first stalls, where nothing else can stand.
        var (left, right) = (new Vector3(-1.8f, 0.8f, 0), new Vector3(1.8f, 0.8f, 0));
        // They start 3.6 apart, and each is sent to where the other stands, so on a straight line
        // they would walk through each other.
        var (one, other) = (cooks.CreateCharacter(new ContainerCreateInfo(left))!, cooks.CreateCharacter(new ContainerCreateInfo(right))!);
        one.MovingController.SetMove(right);
        other.MovingController.SetMove(left);
        var closest = float.MaxValue;
        // Ends when both have arrived, or after 600 frames, which is 30 seconds. Somebody still on
        // the way then fails the comparison of places below.
        for (var i = 0; i < 600 && (one.MovingController.IsMoving.Value || other.MovingController.IsMoving.Value); i++)
        {
            _cafe.Step();
            closest = Math.Min(closest, Vector3.Distance(one.Transform.Position, other.Transform.Position));
        }
        Assert.True(closest > 0.8f, $"They come as close as {closest}.");
        // The transforms are compared exactly, so nothing of the step aside may be left on
        // arrival.
        Assert.Equal((right, left), (one.Transform.Position, other.Transform.Position));
    }

    [Fact]
    public void WhoeverIsHiredByNameLooksLikeNobodyElse()
    {
        var waiters = _cafe.Find<WaitersContainer>();
        waiters.CreateEmployee();
        // The upgrade hires Pip between two ordinary waiters. The one hired after that must get a
        // look of their own, and the order of hiring must survive the opening of the parcels.
        Content.Load<UpgradeConfig>("Upgrades/People/Pip")!.UpgradeImpl.Apply(_cafe.Level, new AddEmployeeUpgradeData().With("container", waiters));
        waiters.CreateEmployee();
        waiters.BoxController.OpenAllBoxes();
        Assert.Equal(["Poppy", "Pip", "Basil"], waiters.CharactersEnumerable.Select(character => ((SimpleSkeletalCharacterVisual)character.VisualController).Skin));
    }

    [Fact]
    public void ANewLifeKnowsNothingOfTheLastOne()
    {
        var cooks = _cafe.Find<ChefsContainer>();
        var cook = cooks.CreateCharacter()!;
        _cafe.Wait(0.2);
        var impl = (EmployeeImpl)cook.Impl;
        Assert.True(impl.IsFree);
        // Leaves traces on purpose, an unusual sorting and no first state, which must both be gone
        // in the next life.
        cook.SetSorting(new SortingData(1, 7, false));
        cook.StateController.StartLink = null;
        cook.Kill();

        // Starts as true, so the test also fails if the hook is not called at all.
        var isFreeAtFirst = true;
        cooks.OnPreInitCharacter += _ => isFreeAtFirst = impl.IsFree;
        // The container hands out the same object again, which is why leftovers matter.
        Assert.Same(cook, cooks.CreateCharacter());
        Assert.False(isFreeAtFirst);
        Assert.Equal(0, cook.Get<SortingGroup>()!.SortingOrder);
        _cafe.Wait(0.2);
        // Being free again shows that the first state, removed before the end of the last life, is
        // back.
        Assert.True(impl.IsFree);
    }

    [Fact]
    public void SomebodyMayComeFirstInLineWhileAnotherGoes()
    {
        var cooks = _cafe.Find<ChefsContainer>();
        var (stays, goes) = (cooks.CreateCharacter()!, cooks.CreateCharacter()!);
        Character? next = null;
        // The line changes while the leaving is still being handled: somebody new is created and
        // moved to the front. A position remembered from before would now point at another person,
        // yet just the one who goes may be missing.
        cooks.OnDeSpawnCharacter += _ => cooks.ChangeIndex(0, next = cooks.CreateCharacter()!);
        goes.Kill();
        Assert.Equal([next, stays], cooks.CharactersEnumerable);
    }

    [Fact]
    public void UpgradesMakeEverybodyFaster()
    {
        var staff = _cafe.Find<WaitersContainer>();
        var poppy = staff.CreateCharacter()!;
        var speed = poppy.MovingController.Speed;
        staff.AddSpeed(SpeedCharacterParameter.BoosterKey, 1.2f);
        // The same key twice multiplies and does not replace: 1.2 * 1.2 = 1.44.
        staff.AddSpeed(SpeedCharacterParameter.BoosterKey, 1.2f);
        Assert.Equal(speed * 1.44f, poppy.MovingController.Speed, 3);
        // Somebody created after the upgrades gets the same speed as those who were there before.
        Assert.Equal(speed * 1.44f, staff.CreateCharacter()!.MovingController.Speed, 3);
    }

    [Fact]
    public void FeaturesDressGuestsForAWhile()
    {
        var guests = _cafe.Guests;
        var looks = new SkinCharacterContainerExt().With("skins", new List<string> { "Hiker", "Skier" });
        looks.Create(guests);
        // Looks are dealt in turn and start over at the end of the list, so the third guest is a
        // Hiker again.
        Assert.Equal(["Hiker", "Skier", "Hiker"], Deal(3));

        var festival = new List<string> { "Sledger" };
        // The festival's looks push the usual ones aside until the same list is taken away again.
        looks.ApplySkins(new LevelSkinsContribution(1, LevelSkinsApplyMode.ReplaceBase, festival));
        Assert.Equal(["Sledger", "Sledger"], Deal(2));
        looks.RemoveSkins(festival);
        Assert.Equal(["Hiker"], Deal(1));

        // Dresses the same guest again and again, and reads the look after each time.
        string[] Deal(int count) => [.. Enumerable.Range(0, count).Select(_ =>
        {
            looks.CharacterPreInit(guests, guests[0]);
            return ((SimpleSkeletalCharacterVisual)guests[0].VisualController).Skin;
        })];
    }

    [Fact]
    public void NobodyIsThereTwice()
    {
        // The step below waits for at least two guests who count and one more who is leaving. The
        // last one seen is then the neighbour whose look is taken.
        var guests = _cafe.Guests;
        // Whoever is on the way out does not count any more, but is seen.
        _cafe.StepUntil(() => guests.Count is > 1 and var count && count < guests.CharactersEnumerable.Count());
        var (next, neighbour) = (guests[0], SkinOf(guests.CharactersEnumerable.Last()));
        // The first look is the neighbour's with another folder and a scarf. It still counts as
        // the same person, so the second is chosen.
        Assert.Equal("Hiker", Deal($"Winter/{neighbour},ScarfRed", "Hiker"));
        // A look that is there already is better than none.
        Assert.Equal(neighbour, Deal(neighbour));

        string Deal(params List<string> skins)
        {
            // A new extension for each deal, so the turn reached by an earlier one has no
            // influence.
            new SkinCharacterContainerExt().With("skins", skins).CharacterPreInit(guests, next);
            return SkinOf(next);
        }

        static string SkinOf(Character guest) => ((SimpleSkeletalCharacterVisual)guest.VisualController).Skin;
    }

    /// <summary>A place can make its guests different in every way at once.</summary>
    [Fact]
    public void APlaceDecidesHowItsGuestsCome()
    {
        _cafe.Wait(10);
        var guests = _cafe.Guests;
        var skater = Content.Load<AnimatorController>("Rigs/SkaterAnimator")!;
        CharactersContainerExt[] exts =
        [
            new HasOrderInHandsContainerExt().With("hasCompletedOrderInHands", false),
            new StartStateContainerExt().With("startLink", Content.Load<CharacterStateLinkBase>("Characters/GuestStates/GoOut")!),
            new AnimatorReplaceContainerExt().With("animator", skater),
            new SortingOverrideContainerExt().With("sorting", new SortingData(1, 7, false)),
        ];
        var (last, first) = (guests[guests.Count - 1], guests[0]);
        // The guest is in the level already, so the calls a container would make are made by hand,
        // in the order of arrival: created, inserted, prepared.
        foreach (var ext in exts)
        {
            ext.Create(guests);
            ext.CharacterInserted(guests, last);
            ext.CharacterPreInit(guests, last);
        }
        Assert.Same(last, guests[0]);
        // With a single guest the check before this one would hold without anybody having moved.
        Assert.NotSame(first, last);
        Assert.False(last.Exts.GetExt<OrderCharacterExtension>()!.HasOrderInHands);
        Assert.Same(skater, last.AnimatorController.OverrideController?.Controller);
        Assert.Equal(7, last.Get<SortingGroup>()!.SortingOrder);
    }

    [Fact]
    public void OneGroupOfPeopleCanBeLikeAnother()
    {
        var (waiters, cooks) = (_cafe.Find<WaitersContainer>(), _cafe.Find<ChefsContainer>());
        var cook = cooks.CreateCharacter()!;
        var likeWaiters = new FromMainContainerExt().With("mainContainer", waiters);
        // The cook exists before the link is made, and the speed is raised for the waiters alone.
        // Equal speeds show that the change reaches cooks who are already here.
        likeWaiters.Create(cooks);
        likeWaiters.Initialize();
        waiters.AddSpeed(SpeedCharacterParameter.BoosterKey, 3);
        Assert.Equal(waiters.CreateCharacter()!.MovingController.Speed, cook.MovingController.Speed, 3);
        likeWaiters.Dispose();

        var bar = cook.Exts.GetExt<ShowProgressCharacterExtension>()!;
        new ProgressInfoPositionContainerExt().With("position", new Vector2(3, 4)).CharacterPreInit(cooks, cook);
        Assert.Equal(new Vector2(3, 4), bar.Position);

        var hands = cook.ObjectSkinController!.SkinContainers[0];
        // The thing names the kind of the first skin container, which is how it finds its way into
        // these hands.
        var thing = new ObjectSkinInfo().With("skinElements", new List<ObjectSkinElement> { new() { Type = hands.SkinType, SkinPrefab = new SceneObject("basket") } });
        new ObjectSkinContainerExt().With("skinsVariations", new List<ObjectSkinInfo> { thing }).CharacterPostInit(cooks, cook);
        Assert.Single(hands.CreatedObjects);
    }

    /// <summary>Whoever has no way to follow goes straight, and arrives when it was clear from the start.</summary>
    [Fact]
    public void SomebodyCanGoStraight()
    {
        var cooks = _cafe.Find<ChefsContainer>();
        cooks.OnPreInitCharacter += static cook => cook.StateController.StartLink = null;
        var cook = cooks.CreateCharacter()!;
        var straight = new TweenCharacterMovingController();
        // Built by hand beside the cook's own controller, so its three stages of creation have to
        // be called here, in this order, before it can move.
        straight.AwakeCreate(cook);
        straight.InitialCreate();
        straight.Initialize();
        straight.SetSpeed(2);
        var start = straight.CurrentPosition;
        straight.SetMove(start + new Vector3(4, 0, 0));
        // The way of 4 at speed 2 takes 2 seconds, fixed at the start. After one second about 2
        // must be done, where speed 20 would have finished; the 0.2 of slack is two frames of
        // walking.
        straight.SetSpeed(20);
        _cafe.Wait(1);
        Assert.InRange(straight.CurrentPosition.X - start.X, 1.8f, 2.2f);
        // Makes 2.2 seconds in all, just past the expected arrival.
        _cafe.Wait(1.2);
        Assert.Equal((start + new Vector3(4, 0, 0), false), (straight.CurrentPosition, straight.IsMoving.Value));
    }

    /// <summary>Today nobody tells it, since what people carry says enough.</summary>
    [Fact]
    public void WhoeverCarriesSomethingCanTellWhatItBrings()
    {
        _cafe.Wait(10);
        var cook = _cafe.Find<ChefsContainer>().CreateCharacter()!;
        // Takes the first guest who has an order by now; ten seconds are given above for that.
        var order = _cafe.Guests.CharactersEnumerable.Select(static guest => guest.Exts.GetExt<OrderCharacterExtension>()!.OrderData.Value).First(static order => order is not null)!;
        var canvas = Canvas.Create("canvas").Object;
        var (bubble, picture) = (new SceneObject("bubble", canvas).Add<EmployeeOrderView>(), new SceneObject("picture", canvas).Add<Image>());
        var place = new SceneObject("place").Transform;
        place.LocalPosition = new Vector3(0, 2, 0);
        // The bubble and its point are put together here and set by name, in place of what content
        // would supply.
        bubble.With("orderImage", picture);
        var info = ((EmployeeImpl)cook.Impl).EmployeeInfoController!.With("orderViewPrefab", bubble).With("orderViewPoint", place);

        info.ShowOrder(new CookOrderData(order, _cafe.Stations[0].GetFreeStation()!));
        Assert.Equal((bubble, order.OrderStationConfig!.OrderSprite, place.LocalPosition), (cook.InfoController.CurrentInfo, picture.Sprite, bubble.Transform.LocalPosition));
        info.HideOrder();
        // Hiding is given a second to finish before the check that nothing is shown.
        _cafe.Wait(1);
        Assert.Null(cook.InfoController.CurrentInfo);
    }

    [Fact]
    public void AnimalsWanderAndLikeToBeStroked()
    {
        var dog = _cafe.Level.AnimalsController.Animals.Single(animal => animal.AnalyticsName == "dog");
        var places = new HashSet<int>();
        for (var i = 0; i < 1200; i++)
        {
            _cafe.Step();
            // Notes the whole units the dog has been at from left to right. Over 1200 frames,
            // which is a minute, more than two are expected, so trembling on the border between
            // two units is not enough.
            places.Add((int)MathF.Round(dog.Transform.Position.X));
        }
        Assert.True(places.Count > 2, "The dog stays where it is.");

        dog.ProcessInputClick();
        _cafe.Step();
        Assert.Equal("happy", dog.Animator!.CurrentState!.Value.Name);
        // The place is noted after the stroke has taken effect, and the dog must not leave it for
        // the next 1.5 seconds.
        var place = dog.Transform.Position;
        _cafe.Wait(1.5);
        Assert.Equal(place, dog.Transform.Position);
    }
}
