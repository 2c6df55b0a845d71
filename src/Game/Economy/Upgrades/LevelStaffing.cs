using Farmstead.Cafe;
using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>Knows how busy the staff are of late, and by that what more of them or faster ones would bring.</summary>
public sealed class LevelStaffing : LevelController
{
    /// <summary>Seconds over which the game looks who has work.</summary>
    private const float Memory = 60;

    /// <summary>Seconds at the beginning that say nothing: the first guests are still on their way.</summary>
    private const float Beginning = 30;

    /// <summary>The part of their time in which people count as having work until the game has looked.</summary>
    private const double UsualPart = 0.9;

    /// <summary>The part of the time in which each group of staff has had work.</summary>
    private readonly Dictionary<EmployeeContainer, double> _working = [];

    private float _seconds;

    /// <summary>How often nobody is free among those who share their work with some staff, 0 to 1.</summary>
    public double FindBusy(LevelCharactersContainer staff) => Math.Pow(FindWork(FindTeam(staff)), 3);

    /// <summary>Says how busy some staff are, and how many there are or, where they work for some stalls only, what those earn.</summary>
    public string Describe(LevelCharactersContainer staff)
    {
        List<EmployeeContainer> people = [.. staff.AllContainers.OfType<EmployeeContainer>().Distinct()];
        // Others do the work of a first cook before that one comes.
        if (people.TrueForAll(static group => group.Count == 0)) people = FindTeam(staff);
        var isForAll = FindStations(staff).Count == Main.StationsController.Stations.Count;
        var size = isForAll ? Texts.Format("upgrade_now", Count(people)) : Texts.Format("upgrade_share", Math.Round(FindShare(staff) * 100));
        return $"{size}, {Texts.Format("upgrade_busy", Math.Round(FindWork(people) * 10) * 10)}";
    }

    /// <summary>The share by which one more of some staff lets the level earn more: little, unless the others nearly always have work.</summary>
    public double FindGainOfOne(LevelCharactersContainer staff) =>
        FindShare(staff) * Math.Pow(FindBusy(staff), 2) / (Count(FindTeam(staff)) + 1);

    /// <summary>The share of what guests pay that passes through the hands of some staff. Some guests serve themselves.</summary>
    public double FindShare(LevelCharactersContainer staff) => Main.Earnings.FindShare(FindStations(staff).Contains);

    /// <summary>The stations whose goods pass through the hands of some staff.</summary>
    public List<StationContainer> FindStations(LevelCharactersContainer staff) =>
        [.. FindKitchens(staff).SelectMany(static kitchen => kitchen.CookStations)];

    protected override void StartLevelImpl() => _seconds = 0;

    protected override void DisposeImpl() => _working.Clear();

    protected override void RefreshImpl(float deltaTime)
    {
        _seconds += deltaTime;
        if (_seconds < Beginning) return;
        for (var i = 0; i < Main.Employees.Count; i++)
        {
            var group = Main.Employees[i];
            if (group.Count == 0) continue;
            var working = 0.0;
            for (var j = 0; j < group.Count; j++)
                if (group[j].Impl is EmployeeImpl { IsFree: false }) working++;
            var known = _working.GetValueOrDefault(group, UsualPart);
            _working[group] = known + (working / group.Count - known) * Math.Min(deltaTime / Memory, 1);
        }
    }

    /// <summary>The part of their time in which some people have work.</summary>
    private double FindWork(List<EmployeeContainer> people)
    {
        // The star's work is there without the star, too.
        var working = people.Sum(group => group.Count * _working.GetValueOrDefault(group, UsualPart));
        return Math.Min(working / Math.Max(Count(people), 1), 1);
    }

    /// <summary>The star leaves again, and does not count.</summary>
    private int Count(List<EmployeeContainer> team) =>
        team.Sum(group => group == Main.SuperEmployeeDirector?.CharacterImpl?.Character.Container ? 0 : group.Count + group.BoxController.Count);

    /// <summary>People who share a kitchen share their work.</summary>
    private List<EmployeeContainer> FindTeam(LevelCharactersContainer staff) =>
        [.. FindKitchens(staff).SelectMany(static kitchen => kitchen.Workers.AllContainers).Concat(staff.AllContainers)
            .OfType<EmployeeContainer>().Distinct()];

    /// <summary>Whoever only takes orders or carries does that for all kitchens.</summary>
    private List<CookZone> FindKitchens(LevelCharactersContainer staff)
    {
        var own = Main.CookZones.Where(kitchen => kitchen.Workers.AllContainers.Intersect(staff.AllContainers).Any()).ToList();
        return own.Count > 0 ? own : [.. Main.CookZones.Where(static kitchen => !kitchen.IsSelfService)];
    }
}
