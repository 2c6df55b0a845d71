using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>
/// Lets people who come close to each other step aside, hurry or linger, so that nobody is seen standing in another.
/// </summary>
public sealed class LevelCrowdController : LevelController
{
    /// <summary>The size of an animal, where a person has 1.</summary>
    private const float AnimalSize = 0.6f;

    /// <summary>How fast somebody steps aside at most, in units of the level a second.</summary>
    private const float FastestStep = 6;

    /// <summary>How fast somebody steps aside who rests, in units of the level a second.</summary>
    private const float RestingStep = 2;

    /// <summary>
    /// How fast people step aside for each unit that they still have to go: near to the better place they slow down.
    /// </summary>
    private const float Haste = 8;

    /// <summary>How quickly people begin and end to step aside: the share of the change that they make in a second.</summary>
    private const float Ease = 15;

    /// <summary>People who have stepped aside begin to return so many seconds before something would hide them.</summary>
    private const float ReturnForesight = 0.15f;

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

    /// <summary>People who rest only step aside when they and others hide more of each other than this.</summary>
    private const float WorthAStep = 0.15f;

    /// <summary>People who walk only step to another place beside their way when so much less is hidden there.</summary>
    private const float WorthAChange = 0.05f;

    /// <summary>How much people may hide of each other rather than walk one unit farther beside their way.</summary>
    private const float Homesickness = 0.03f;

    /// <summary>People who step aside by no more than this in one frame do not move their feet.</summary>
    private const float SmallestStep = 0.005f;

    /// <summary>People who stand no farther beside their way than this count as on it.</summary>
    private const float ShortestStep = 0.02f;

    /// <summary>How much lower than their way people may step behind a counter.</summary>
    private const float Shins = 0.1f;

    /// <summary>In frames shorter than this many seconds, people look for a better place in turn: half of them in each frame.</summary>
    private const float LongFrame = 0.03f;

    /// <summary>The places beside their way to which people consider stepping, as shares of the room that there is.</summary>
    private static readonly Vector2[] Steps =
        [.. from share in new[] { 0.35f, 0.7f, 1 } from turn in Enumerable.Range(0, 8) select share * Turn(turn / 8f)];

    /// <summary>The scenery, which hides people who stand behind it.</summary>
    [Authored] private SceneObject? _scenery;

    /// <summary>Knows what hides people who stand somewhere.</summary>
    private CrowdCovers _covers = new([], []);

    /// <summary>Knows what hides people even if they only pass.</summary>
    private CrowdCovers _coversOnTheWay = new([], []);

    private readonly List<LevelCharactersContainer> _containers = [];

    /// <summary>Everybody in the level but those who leap over all others.</summary>
    private readonly List<CharacterImpl> _people = [];

    /// <summary>Where people and animals will be seen soon: first the people, at the same indexes as above.</summary>
    private readonly CrowdForesight _foresight = new();

    private readonly CrowdPace _pace;

    /// <summary>Changes with each frame: whether those at odd indexes have their turn to look for a better place.</summary>
    private bool _isTurnOfOdd;

    /// <summary>
    /// Where the person who looks for a better place will be at each moment without stepping aside, and how far they may step
    /// there.
    /// </summary>
    private readonly (Vector2 Way, Vector2 Reach)[] _wayAhead = new (Vector2, Vector2)[CrowdForesight.Count];

    public LevelCrowdController() => _pace = new CrowdPace(_foresight);

    /// <summary>
    /// Whether a person who steps aside would be hidden by something that does not hide them where they stand, step into water,
    /// or go farther behind a stall.
    /// </summary>
    public bool IsHiddenAside(Vector3 from, Vector3 aside) => _covers.IsHiddenAside(Flat(from), Flat(aside));

    protected override void InitializeImpl()
    {
        foreach (var container in Main.Object.GetBelow<LevelCharactersContainer>())
            if (container is ISpecificContainer) _containers.Add(container);
        var stations = Main.StationsController.Stations;
        List<Area> others = [.. LevelGround.FindCovers(_scenery), .. Main.Setup.Water];
        _covers = new CrowdCovers(LevelGround.FindStalls(stations), others);
        _coversOnTheWay = new CrowdCovers(LevelGround.FindStallsOnTheWay(stations), others);
    }

    protected override void DisposeImpl()
    {
        _containers.Clear();
        _people.Clear();
    }

    protected override void RefreshImpl(float deltaTime)
    {
        _people.Clear();
        foreach (var container in _containers) container.GetImpls(_people);
        _people.RemoveAll(static person => person.Character.MovingController.IsLeaping);
        LookAhead();
        _isTurnOfOdd = !_isTurnOfOdd;
        for (var i = 0; i < _people.Count; i++) ChoosePace(i, deltaTime);
        for (var i = 0; i < _people.Count; i++) Step(i, deltaTime);
    }

    private static Vector2 Turn(float share) => new(MathF.Cos(share * MathF.Tau), MathF.Sin(share * MathF.Tau));

    private void LookAhead()
    {
        _foresight.Clear();
        foreach (var person in _people) _foresight.Add(person.Character.MovingController, person.Character.Transform.WorldScale.X);
        var animals = Main.AnimalsController.Animals;
        for (var i = 0; i < animals.Count; i++)
            if (animals[i].Object.ActiveInHierarchy) _foresight.Add(animals[i].Transform.Position, AnimalSize);
    }

    private CharacterMovingController MoverOf(int index) => _people[index].Character.MovingController;

    private bool IsWalking(int index) => MoverOf(index).IsMoving.Value;

    private bool HasWork(int index) => _people[index] is not EmployeeImpl { IsFree: true };

    private bool IsResting(int index) => !IsWalking(index) && !HasWork(index);

    private void ChoosePace(int index, float deltaTime)
    {
        if (IsWalking(index)) _pace.Choose(index, MoverOf(index), HasWork(index), deltaTime);
        _people[index].Character.AnimatorController.KeepStep();
    }

    /// <summary>Lets one person make room for others. Whoever works where they stand stays there.</summary>
    private void Step(int index, float deltaTime)
    {
        var mover = MoverOf(index);
        var before = mover.Sidestep;
        var isWalking = IsWalking(index);
        if (!isWalking && HasWork(index)) mover.WantedSidestep = Vector2.Zero;
        else if (deltaTime > LongFrame || index % 2 == 1 == _isTurnOfOdd) mover.WantedSidestep = FindBestStep(index);
        if (isWalking) StepOnTheWay(index, mover, deltaTime);
        else
        {
            mover.SidestepVelocity = Vector2.Zero;
            mover.Sidestep = new Vector3(Approach(Flat(before), mover.WantedSidestep, RestingStep * deltaTime), 0);
        }
        if (mover.Sidestep != before) _foresight.Refresh(index, mover);
        if (_people[index] is EmployeeImpl && !IsWalking(index))
            _people[index].Character.AnimatorController.IsMoving = Vector3.Distance(before, mover.Sidestep) > SmallestStep;
    }

    private void StepOnTheWay(int index, CharacterMovingController mover, float deltaTime)
    {
        var now = Flat(mover.Sidestep);
        var wanted = Approach(Vector2.Zero, (mover.WantedSidestep - now) * Haste, FastestStep);
        mover.SidestepVelocity += (wanted - mover.SidestepVelocity) * Math.Min(Ease * deltaTime, 1);
        // Whoever arrives in the next frame has to stand where they want to be by then.
        var reach = FindReach(index, CrowdForesight.FindWay(mover, deltaTime));
        var next = Vector2.Clamp(now + mover.SidestepVelocity * deltaTime, -reach, reach);
        // A figure that has stepped aside begins to return before it reaches something that would hide it, and does not leap.
        var (here, soon) = (Flat(mover.CurrentPosition), CrowdForesight.FindWay(mover, ReturnForesight));
        while (next.Length() > ShortestStep && !(CanStep(index, here, here + next) && CanStep(index, soon, soon + next))) next *= 0.7f;
        mover.Sidestep = new Vector3(Approach(now, next, FastestReturn * deltaTime), 0);
    }

    /// <summary>Finds the place beside somebody's way where they and others hide least of each other.</summary>
    private Vector2 FindBestStep(int index)
    {
        var mover = MoverOf(index);
        for (var moment = 0; moment < _wayAhead.Length; moment++)
        {
            var way = CrowdForesight.FindWay(mover, CrowdForesight.TimeOf(moment));
            _wayAhead[moment] = (way, FindReach(index, way));
            _foresight.LookRound(index, moment, way, _wayAhead[moment].Reach);
        }
        var now = Flat(mover.Sidestep);
        var isResting = IsResting(index);
        var (best, least) = (now, FindPrice(index, now, float.PositiveInfinity));
        if (isResting ? least < WorthAStep : now == Vector2.Zero && least < WorthAChange) return now;
        least -= isResting ? WorthAStep / 2 : WorthAChange;
        var reach = FindReach(index, Flat(mover.CurrentPosition));
        if (!isResting) Consider(Vector2.Zero);
        foreach (var step in Steps) Consider(step * reach);
        return best;

        void Consider(Vector2 step)
        {
            var price = FindPrice(index, step, least);
            if (price < least) (best, least) = (step, price);
        }
    }

    /// <summary>
    /// How much people would hide of each other in the next moments if one of them stepped aside now. Beyond the limit it need
    /// not be exact.
    /// </summary>
    private float FindPrice(int index, Vector2 step, float limit)
    {
        var mover = MoverOf(index);
        var price = IsResting(index) ? 0 : Homesickness * step.Length();
        for (var moment = 0; moment < CrowdForesight.Count && price < limit; moment++)
        {
            var (way, reach) = _wayAhead[moment];
            var aside = Vector2.Clamp(Approach(Flat(mover.Sidestep), step, FastestStep * CrowdForesight.TimeOf(moment)), -reach, reach);
            price += _foresight.FindHidden(moment, way + aside);
            // Every other moment is enough to see a stall in time.
            if (moment % 2 == 0 || price >= limit || aside.Length() <= ShortestStep) continue;
            if (!CanStep(index, way, way + aside)) return float.PositiveInfinity;
        }
        if (price >= limit || !IsResting(index)) return price;
        return IsAloneAt(index, mover.CurrentPosition + new Vector3(step, 0)) ? price : price + WorthAStep;
    }

    /// <summary>Whether nobody else stands where one of the staff rests.</summary>
    private bool IsAloneAt(int index, Vector3 place)
    {
        for (var i = 0; i < _people.Count; i++)
            if (i != index && !IsWalking(i) && StaffRoom.IsTooClose(MoverOf(i).MovingTransform.Position, place)) return false;
        return true;
    }

    /// <summary>
    /// How far somebody may step aside at a place of their way: walking figures arrive where they want to be, and resting ones
    /// may stand a little beside it.
    /// </summary>
    private Vector2 FindReach(int index, Vector2 way)
    {
        var mover = MoverOf(index);
        return mover.SideRoom * (IsResting(index) ? ShortStep : Math.Min(Vector2.Distance(way, Flat(mover.Destination)) / Arrival, 1));
    }

    private static Vector2 Flat(Vector3 place) => CrowdForesight.Flat(place);

    private static Vector2 Approach(Vector2 from, Vector2 to, float length)
    {
        var distance = Vector2.Distance(from, to);
        return distance <= length ? to : Vector2.Lerp(from, to, length / distance);
    }

    /// <summary>
    /// Whether somebody may step to a place: not out of sight, nor behind what stands there. Where the way itself leads behind
    /// something, nobody sinks deeper.
    /// </summary>
    private bool CanStep(int index, Vector2 way, Vector2 place)
    {
        var covers = IsWalking(index) ? _coversOnTheWay : _covers;
        return Main.Setup.IsInSight(new Vector3(place, 0)) && !covers.IsHiddenAside(way, place)
            && (place.Y > way.Y - Shins || !covers.IsHidden(way));
    }
}
