using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>
/// Lets people who come close to each other step aside, so that nobody is seen standing in another, and those who go the same way
/// follow each other.
/// </summary>
public sealed class LevelCrowdController : LevelController
{
    /// <summary>Whoever stands nearer to another person than this, sideways and in depth, hides that person's face.</summary>
    private static readonly Vector2 Room = new(1.5f, 2.6f);

    /// <summary>The room that people leave to animals, which are smaller.</summary>
    private static readonly Vector2 RoomForAnimals = new(0.8f, 1);

    /// <summary>Seconds before two people meet at which they begin to step aside.</summary>
    private const float Foresight = 0.1f;

    /// <summary>
    /// Two people who come towards each other and are nearer in depth than this would not get out of each other's way.
    /// </summary>
    private const float Abreast = 0.4f;

    /// <summary>
    /// How quickly two people who are too close move apart: the share of the missing room that they make in a second.
    /// </summary>
    private const float Haste = 15;

    /// <summary>The share of the way back from a sidestep that is made in a second.</summary>
    private const float Return = 3;

    /// <summary>How fast somebody steps aside at most, in units of the level a second.</summary>
    private const float FastestStep = 6;

    /// <summary>People who have stepped aside begin to return so many seconds before something would hide them.</summary>
    private const float ReturnForesight = 0.25f;

    /// <summary>
    /// How fast somebody comes back at most from where others would hide them, in units of the level a second.
    /// </summary>
    private const float FastestReturn = 8;

    /// <summary>
    /// The distance from their goal at which people begin to return to their way: not so late that they would walk on the spot.
    /// </summary>
    private const float Arrival = 1;

    /// <summary>
    /// How much of the free room beside them people use who rest and step aside: not so much that they step into a colleague.
    /// </summary>
    private const float ShortStep = 0.5f;

    /// <summary>People who rest only step aside when they lack more room than this, in units of the level.</summary>
    private const float WorthAStep = 0.15f;

    /// <summary>People who step aside by no more than this in one frame do not move their feet.</summary>
    private const float SmallestStep = 0.005f;

    /// <summary>How much lower than their way people may step behind a counter.</summary>
    private const float Shins = 0.1f;

    /// <summary>How much farther behind a stall people may step than their way leads.</summary>
    private const float Shoulder = 0.2f;

    /// <summary>Two people go the same way when the cosine of the angle between their directions is larger than this.</summary>
    private const float SameWay = 0.7f;

    /// <summary>The share of their speed at which people follow each other until there is room between them.</summary>
    private const float FollowingPace = 0.4f;

    /// <summary>The scenery, which hides people who stand behind it.</summary>
    [Authored] private SceneObject? _scenery;

    /// <summary>Areas to which nobody steps aside, since they would be hidden there.</summary>
    private readonly List<Area> _covers = [];

    /// <summary>The areas that belong to stalls.</summary>
    private readonly List<Area> _stalls = [];

    private readonly List<LevelCharactersContainer> _containers = [];
    private readonly List<CharacterImpl> _people = [];

    // Where the people stand and how far they should move, at the same indexes as the people.
    private readonly List<Vector2> _places = [];
    private readonly List<Vector2> _missing = [];

    /// <summary>
    /// Whether a person who steps aside would be hidden by something that does not hide them where they stand, step into water, or
    /// go farther behind a stall.
    /// </summary>
    public bool IsHiddenAside(Vector3 from, Vector3 aside)
    {
        foreach (var cover in _covers)
            if (IsIn(cover, aside) && !IsIn(cover, from)) return true;
        foreach (var stall in _stalls)
            if (IsIn(stall, aside) && Math.Abs(aside.X - stall.Center.X) < Math.Abs(from.X - stall.Center.X) - Shoulder) return true;
        return false;
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        foreach (var container in Main.Object.GetBelow<LevelCharactersContainer>())
            if (container is ISpecificContainer) _containers.Add(container);
        _stalls.AddRange(LevelGround.FindStalls(Main.StationsController.Stations));
        _covers.AddRange(_stalls);
        _covers.AddRange(LevelGround.FindCovers(_scenery));
        _covers.AddRange(Main.Setup.Water);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _containers.Clear();
        _covers.Clear();
        _stalls.Clear();
        _people.Clear();
    }

    protected override void RefreshImpl(float deltaTime)
    {
        base.RefreshImpl(deltaTime);
        FindPeople();
        for (var i = 0; i < _people.Count; i++)
            for (var j = i + 1; j < _people.Count; j++) Separate(i, j);
        for (var i = 0; i < Main.AnimalsController.Animals.Count; i++) StepAround(Main.AnimalsController.Animals[i]);
        for (var i = 0; i < _people.Count; i++) Step(i, deltaTime);
    }

    private void FindPeople()
    {
        _people.Clear();
        _places.Clear();
        _missing.Clear();
        foreach (var container in _containers) container.GetImpls(_people);
        foreach (var person in _people)
        {
            var mover = person.Character.MovingController;
            mover.Pace = 1;
            var place = mover.MovingTransform.Position + mover.Velocity * Foresight;
            _places.Add(new Vector2(place.X, place.Y));
            _missing.Add(Vector2.Zero);
        }
    }

    /// <summary>
    /// Moves two people apart. Whoever works where they stand stays there, and all others make room. Nobody gives way to who
    /// leaps.
    /// </summary>
    private void Separate(int first, int second)
    {
        if (!IsOnTheGround(first) || !IsOnTheGround(second)) return;
        var (canFirst, canSecond) = (CanGiveWay(first), CanGiveWay(second));
        if (!canFirst && !canSecond) return;
        var doWalk = IsWalking(first) && IsWalking(second);
        var missing = FindMissing(_places[first], doWalk ? LetPass(_places[first], _places[second]) : _places[second], Room);
        if (missing == Vector2.Zero) return;
        if (doWalk)
            LetFollow(_people[first].Character.MovingController, _people[second].Character.MovingController);
        if (canFirst && canSecond) missing /= 2;
        if (canFirst) _missing[first] += missing;
        if (canSecond) _missing[second] -= missing;
    }

    /// <summary>Lets people step around an animal, which stays where it is.</summary>
    private void StepAround(Animal animal)
    {
        if (!animal.Object.ActiveInHierarchy) return;
        var place = new Vector2(animal.Transform.Position.X, animal.Transform.Position.Y);
        for (var i = 0; i < _people.Count; i++)
            if (IsWalking(i)) _missing[i] += FindMissing(_places[i], place, RoomForAnimals);
    }

    /// <summary>How far one figure is too close to another, as a way out for it.</summary>
    private static Vector2 FindMissing(Vector2 one, Vector2 other, Vector2 room)
    {
        var way = (one - other) / room;
        var distance = way.Length();
        return distance >= 1 ? Vector2.Zero : (distance > 0.01f ? way / distance : Vector2.UnitX) * (1 - distance) * room;
    }

    /// <summary>
    /// Moves two people who come straight towards each other, so that they pass in front and behind instead of pushing each
    /// other back.
    /// </summary>
    private static Vector2 LetPass(Vector2 one, Vector2 other) =>
        Math.Abs(one.Y - other.Y) < Abreast ? other with { Y = one.Y + (other.Y > one.Y ? Abreast : -Abreast) } : other;

    /// <summary>Lets two people follow each other who go the same way: the one behind falls back.</summary>
    private static void LetFollow(CharacterMovingController one, CharacterMovingController other)
    {
        if (Vector3.Dot(one.Velocity, other.Velocity) < SameWay * one.Speed * other.Speed) return;
        var isAhead = Vector3.Dot(one.CurrentPosition - other.CurrentPosition, one.Velocity) > 0;
        (isAhead ? other : one).Pace = FollowingPace;
    }

    private bool IsOnTheGround(int index) => !_people[index].Character.MovingController.IsLeaping;

    private bool IsWalking(int index) => _people[index].Character.MovingController.IsMoving.Value;

    private bool IsResting(int index) => !IsWalking(index) && _people[index] is EmployeeImpl { IsFree: true };

    private bool CanGiveWay(int index) => IsWalking(index) || IsResting(index);

    private void Step(int index, float deltaTime)
    {
        var character = _people[index].Character;
        var before = character.MovingController.Sidestep;
        // Resting figures move only where it is worth a step, and have no reason to go back.
        if (!IsResting(index) || _missing[index].Length() > WorthAStep)
            Step(index, character.MovingController, _missing[index], deltaTime);
        if (_people[index] is EmployeeImpl && !IsWalking(index))
            character.AnimatorController.IsMoving = Vector3.Distance(before, character.MovingController.Sidestep) > SmallestStep;
    }

    private void Step(int index, CharacterMovingController mover, Vector2 missing, float deltaTime)
    {
        var isResting = IsResting(index);
        var last = new Vector2(mover.Sidestep.X, mover.Sidestep.Y);
        if (missing == Vector2.Zero && last == Vector2.Zero) return;
        var speed = missing * Haste - (isResting ? Vector2.Zero : last * Return);
        if (speed.Length() > FastestStep) speed *= FastestStep / speed.Length();
        // Walking figures arrive where they want to be. Resting ones may stand a little beside it.
        var toGo = Vector3.Distance(mover.CurrentPosition, mover.Destination);
        var reach = mover.SideRoom * (isResting ? ShortStep : Math.Min(toGo / Arrival, 1));
        var next = new Vector3(Vector2.Clamp(last + speed * deltaTime, -reach, reach), 0);
        // A figure that has stepped aside begins to return before it reaches something that would hide it, and does not leap.
        var soon = mover.CurrentPosition + mover.Velocity * ReturnForesight;
        while (next.Length() > 0.02f && !(CanStep(mover.CurrentPosition, mover.CurrentPosition + next) && CanStep(soon, soon + next)
            && (!isResting || IsAloneAt(index, mover.CurrentPosition + next)))) next *= 0.7f;
        var step = next - mover.Sidestep;
        // Where a colleague or a counter leaves hardly any room, a resting figure stays instead of sliding.
        if (isResting && step.Length() <= SmallestStep) return;
        var longest = FastestReturn * deltaTime;
        mover.Sidestep = step.Length() > longest ? mover.Sidestep + step * (longest / step.Length()) : next;
        if (isResting) _places[index] = new Vector2(mover.MovingTransform.Position.X, mover.MovingTransform.Position.Y);
    }

    /// <summary>A person who lets somebody pass does not step into another one who stands there.</summary>
    private bool IsAloneAt(int index, Vector3 place)
    {
        for (var i = 0; i < _people.Count; i++)
            if (i != index && !IsWalking(i) && StaffRoom.IsTooClose(new Vector3(_places[i], 0), place)) return false;
        return true;
    }

    /// <summary>
    /// Whether somebody may step to a place: not out of sight, nor behind what stands there. Where the way itself leads behind
    /// something, nobody sinks deeper.
    /// </summary>
    private bool CanStep(Vector3 way, Vector3 place) =>
        Main.Setup.IsInSight(place) && !IsHiddenAside(way, place) && (place.Y > way.Y - Shins || !IsCovered(way));

    private bool IsCovered(Vector3 feet)
    {
        foreach (var cover in _covers)
            if (IsIn(cover, feet)) return true;
        return false;
    }

    private static bool IsIn(Area cover, Vector3 feet) => cover.Contains(new Vector2(feet.X, feet.Y));
}
