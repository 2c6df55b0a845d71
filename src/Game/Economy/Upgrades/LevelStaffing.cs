using Farmstead.Cafe;
using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>Knows how often work waits for free hands, and by that what more staff or guests would bring.</summary>
public sealed class LevelStaffing : LevelController
{
    /// <summary>Seconds over which the game looks where work waits.</summary>
    private const float Memory = 60;

    /// <summary>The part of the time in which work counts as waiting until the game has looked.</summary>
    private const double UsualPart = 0.4;

    private readonly List<EmployeeImpl> _staff = [];
    private readonly List<IWorkplace> _places = [];

    /// <summary>The part of the time in which work has waited at each of the places: the level's own save.</summary>
    private List<double> _waiting = [];

    /// <summary>How many people work in the level or are on their way. The star leaves again, and does not count.</summary>
    public int Size
    {
        get
        {
            // The income on the screen goes by it at first: a query would allocate.
            var size = 0;
            for (var i = 0; i < Main.Employees.Count; i++) size += Count(Main.Employees[i]);
            return size;
        }
    }

    /// <summary>The part of the time in which something waits that some staff could do, 0 to 1.</summary>
    public double FindWaiting(LevelCharactersContainer staff) =>
        1 - _places.Index().Where(place => IsOpenTo(place.Item, staff)).Aggregate(1.0, (idle, place) => idle * (1 - _waiting[place.Index]));

    /// <summary>
    /// Says how many share the work of some staff or, where they work for some stalls only, what those earn; and how often work waits.
    /// </summary>
    public string Describe(LevelCharactersContainer staff)
    {
        var team = _places.Where(place => IsOpenTo(place, staff)).SelectMany(static place => FindGroups(place.Workers)).Distinct();
        var size = FindStations(staff).Count == Main.StationsController.Stations.Count
            ? Texts.Format("upgrade_now", team.Sum(Count))
            : Texts.Format("upgrade_share", Math.Round(FindServedShare(staff) * 100));
        return $"{size}, {Texts.Format("upgrade_waiting", Math.Round(FindWaiting(staff) * 10) * 10)}";
    }

    /// <summary>The share by which one more of some staff lets the level earn more.</summary>
    public double FindGainOfOne(LevelCharactersContainer staff) =>
        FindWaiting(staff) / Math.Max(Size, 1) * FindServedShare(staff) * Kitchens.Count() / Math.Max(FindKitchens(staff).Count, 1);

    /// <summary>The share of what guests pay that passes through the hands of some staff. Some guests serve themselves.</summary>
    public double FindServedShare(LevelCharactersContainer staff) => Main.Earnings.FindShare(FindStations(staff).Contains);

    /// <summary>The kitchens in which people cook for others.</summary>
    private IEnumerable<CookZone> Kitchens => Main.CookZones.Where(static kitchen => !kitchen.IsSelfService);

    protected override void InitializeImpl()
    {
        _places.AddRange(Main.LevelComponents.OfType<IWorkplace>().Where(static place => FindGroups(place.Workers).Any()));
        _waiting = Main.SaveData.BoostersSaveData.Waiting;
        if (_waiting.Count == _places.Count && _waiting.TrueForAll(static part => part is >= 0 and <= 1)) return;
        _waiting.Clear();
        _waiting.AddRange(Enumerable.Repeat(UsualPart, _places.Count));
    }

    protected override void DisposeImpl() => _places.Clear();

    protected override void RefreshImpl(float deltaTime)
    {
        if (!Main.HasAnyStation.Value) return;
        for (var i = 0; i < _places.Count; i++)
            _waiting[i] += ((WouldLackHands(_places[i]) ? 1 : 0) - _waiting[i]) * Math.Min(deltaTime / Memory, 1);
    }

    private static IEnumerable<EmployeeContainer> FindGroups(LevelCharactersContainer staff) =>
        staff.AllContainers.OfType<EmployeeContainer>();

    private static bool IsOpenTo(IWorkplace place, LevelCharactersContainer staff) =>
        FindGroups(place.Workers).Intersect(FindGroups(staff)).Any();

    /// <summary>Whether work waits, or would without the star.</summary>
    private bool WouldLackHands(IWorkplace place)
    {
        if (place.LacksHands || Main.SuperEmployeeDirector?.CharacterImpl is not { IsFree: false } star) return place.LacksHands;
        _staff.Clear();
        place.Workers.GetImpls(_staff);
        if (!_staff.Contains(star)) return false;
        foreach (var other in _staff)
            if (other.IsFree) return false;
        return true;
    }

    private int Count(EmployeeContainer group) =>
        group == Main.SuperEmployeeDirector?.Container ? 0 : group.Count + group.BoxController.Count;

    /// <summary>The stations whose goods pass through the hands of some staff.</summary>
    private List<StationContainer> FindStations(LevelCharactersContainer staff) =>
        [.. FindKitchens(staff).SelectMany(static kitchen => kitchen.CookStations).Distinct()];

    /// <summary>Whoever only takes orders or carries does that for all kitchens.</summary>
    private List<CookZone> FindKitchens(LevelCharactersContainer staff)
    {
        var own = Kitchens.Where(kitchen => IsOpenTo(kitchen, staff)).ToList();
        return own.Count > 0 ? own : [.. Kitchens];
    }
}
