using Farmstead.Rewards;

namespace Farmstead.Economy;

/// <summary>How one station of a level grows: its prices, incomes, speed and grades.</summary>
public sealed class LevelStationConfig : ConfigAsset, ISelfChecking
{
    /// <summary>Where the station's prices begin, in place of the level's table. Left out, the table counts.</summary>
    [Authored] public StationPriceInfo OverridePriceInfo { get; private set; } = StationPriceInfo.Empty;

    /// <summary>The station's own prices on chosen levels.</summary>
    [Authored] public DoubleStationOverrideInfo PriceOverrides { get; private set; } = new();

    /// <summary>How many times as much each level costs as the one before.</summary>
    [Authored(Least = 1)] public double IncreaseStationPriceCoefficient { get; private set; } = 1;

    /// <summary>What one piece of its goods brings at first, in place of the level's table. Left out, the table counts.</summary>
    [Authored] public double OverrideInitialIncome { get; private set; } = -1;

    /// <summary>What one piece brings on chosen levels.</summary>
    [Authored] public DoubleStationOverrideInfo IncomeOverrides { get; private set; } = new();

    /// <summary>How many times as much each level brings as the one before.</summary>
    [Authored(Least = 1)] public double IncreaseIncomeCoefficient { get; private set; } = 1;

    /// <summary>Seconds that one piece takes, before upgrades.</summary>
    [Authored(Needed = true)] public float InitialCookingTime { get; private set; } = 1;

    /// <summary>The grades, group by group. The last one ends at the highest level.</summary>
    [Authored(Needed = true)] public List<StationGradeGroupInfo> GradeGroups { get; private set; } = [];

    /// <summary>Extensions that add something more, such as a popup that congratulates on the station.</summary>
    [Authored] public List<StationConfigExt> Exts { get; private set; } = [];

    /// <summary>The station's highest level, counted from 0.</summary>
    public int MaxLevel => GradeGroups[^1].Grades[^1].RequiredLevel - 1;

    /// <summary>How many people can work at the station once it has all its grades.</summary>
    public int SpotsCount => GradeGroups.Sum(static group => group.Grades.Count(static grade => grade.ShouldAddEntity));

    /// <summary>Whether a further star fits between the others.</summary>
    /// <param name="level">A level as the player counts them.</param>
    public bool HasRoomForStar(int level) => level > GradeGroups[0].Grades[0].RequiredLevel && level <= MaxLevel
        && !GradeGroups.Exists(group => group.Grades.Exists(grade => grade.RequiredLevel == level));

    public IEnumerable<string> FindMistakes()
    {
        var grades = GradeGroups.SelectMany(static group => group.Grades).ToList();
        if (grades.Count == 0) yield return "A station needs at least one grade: the last one says how high it can be raised.";
        else if (!grades[0].ShouldAddEntity)
            yield return "The first grade needs \"shouldAddEntity\": else nobody could work at the station.";
    }
}

/// <summary>Grades of a station that are shown as one row of stars.</summary>
[Authored]
public sealed class StationGradeGroupInfo : ISelfChecking
{
    public StationGradeGroupConfig? GroupConfig { get; set; }

    [Authored(Needed = true)] public List<StationGradeInfo> Grades { get; set; } = [];

    public IEnumerable<string> FindMistakes()
    {
        for (var i = 1; i < Grades.Count; i++)
            if (Grades[i].RequiredLevel <= Grades[i - 1].RequiredLevel)
                yield return $"Grades follow each other, but {Grades[i].RequiredLevel} comes after {Grades[i - 1].RequiredLevel}.";
    }
}

/// <summary>What a station gets when it reaches a grade, and the level at which the next one begins.</summary>
[Authored]
public sealed record StationGradeInfo : ISelfChecking
{
    /// <summary>The level, as the player counts, at which this grade ends.</summary>
    [Authored(Needed = true)] public int RequiredLevel { get; set; }

    /// <summary>Something in the level's scenery is cleared away, or the stall gets its next ornament.</summary>
    public bool ShouldCleanGarbage { get; set; }

    /// <summary>How many times as much one piece brings from this grade on.</summary>
    [Authored(Needed = true)] public float Profit { get; set; } = 2;

    /// <summary>Whether one more cook can work at the station.</summary>
    public bool ShouldAddEntity { get; set; }

    /// <summary>What the player gets at the end of the grade.</summary>
    public List<CommonRewardEntity> GradeRewards { get; set; } = [];

    public IEnumerable<string> FindMistakes() => CommonRewardEntity.FindMistakes(GradeRewards);
}
