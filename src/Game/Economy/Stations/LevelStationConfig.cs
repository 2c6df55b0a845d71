using Farmstead.Rewards;

namespace Farmstead.Economy;

/// <summary>How one station of a level grows: its prices, incomes, speed and grades.</summary>
public sealed class LevelStationConfig : ConfigAsset, ISelfChecking
{
    /// <summary>
    /// How many times as much a piece brings from a great star on, and how many times dearer further levels are from there: it
    /// is worth reaching soon, and no station runs away from the others.
    /// </summary>
    public const float GreatStar = 5;

    /// <summary>The first of a station's later levels, counted from 0.</summary>
    private const int Later = 24;

    /// <summary>Where the station's prices begin, in place of the level's table. Left out, the table counts.</summary>
    [Authored] public StationPriceInfo OverridePriceInfo { get; private set; } = StationPriceInfo.Empty;

    /// <summary>The station's own prices on chosen levels.</summary>
    [Authored] public DoubleStationOverrideInfo PriceOverrides { get; private set; } = new();

    /// <summary>
    /// The level, as the player counts, on which the station begins when it is built: later ones would otherwise earn so little that
    /// guests are lost to them. The stars up to there come with it.
    /// </summary>
    [Authored(Least = 1)] public int FirstLevel { get; private set; } = 1;

    /// <summary>How many times as much each level costs as the one before.</summary>
    [Authored(Least = 1)] public double IncreaseStationPriceCoefficient { get; private set; } = 1;

    /// <summary>The same from the 25th level on. Left out, prices go on growing as before.</summary>
    [Authored(Least = 1)] public double? LaterPriceCoefficient { get; private set; }

    /// <summary>What one piece of its goods brings at first, in place of the level's table. Left out, the table counts.</summary>
    [Authored] public double OverrideInitialIncome { get; private set; } = -1;

    /// <summary>What one piece brings on chosen levels.</summary>
    [Authored] public DoubleStationOverrideInfo IncomeOverrides { get; private set; } = new();

    /// <summary>How many times as much each level brings as the one before.</summary>
    [Authored(Least = 1)] public double IncreaseIncomeCoefficient { get; private set; } = 1;

    /// <summary>
    /// The same from the 25th level on. With more than before, a place grows up to its end, and a night away pays for less of it.
    /// </summary>
    [Authored(Least = 1)] public double? LaterIncomeCoefficient { get; private set; }

    /// <summary>Seconds that one piece takes, before upgrades.</summary>
    [Authored(Needed = true)] public float InitialCookingTime { get; private set; } = 1;

    /// <summary>The grades, group by group. The last one ends at the highest level.</summary>
    [Authored(Needed = true)] public List<StationGradeGroupInfo> GradeGroups { get; private set; } = [];

    /// <summary>
    /// Levels, as the player counts them, with a further star that is worth more than others. In places that take long, each
    /// station has its own: there is always one to aim for.
    /// </summary>
    [Authored(Rising = true)] public List<int> GreatStars { get; private set; } = [];

    /// <summary>Extensions that add something more, such as a popup that congratulates on the station.</summary>
    [Authored] public List<StationConfigExt> Exts { get; private set; } = [];

    /// <summary>The station's highest level, counted from 0.</summary>
    public int MaxLevel => GradeGroups[^1].Grades[^1].RequiredLevel - 1;

    /// <summary>How many people can work at the station once it has all its grades.</summary>
    public int SpotsCount => GradeGroups.Sum(static group => group.Grades.Count(static grade => grade.ShouldAddEntity));

    /// <summary>How many times as much a level costs as the first one.</summary>
    public double PriceGrowth(int level) =>
        Grow(IncreaseStationPriceCoefficient, LaterPriceCoefficient, level) * Math.Pow(GreatStar, CountGreatStars(level));

    /// <summary>How many times as much a level brings as the first one, beside what its stars do.</summary>
    public double IncomeGrowth(int level) => Grow(IncreaseIncomeCoefficient, LaterIncomeCoefficient, level);

    /// <summary>Whether each further level brings more from here on than those before.</summary>
    /// <param name="level">A level at which a grade begins, as the player counts them.</param>
    public bool GrowsFasterFrom(int level) => level == Later + 1 && LaterIncomeCoefficient > IncreaseIncomeCoefficient;

    public IEnumerable<string> FindMistakes()
    {
        var grades = GradeGroups.SelectMany(static group => group.Grades).ToList();
        if (grades.Count == 0)
        {
            yield return "A station needs at least one grade: the last one says how high it can be raised.";
            yield break;
        }
        for (var i = 1; i < grades.Count; i++)
            if (grades[i].RequiredLevel <= grades[i - 1].RequiredLevel)
                yield return $"Grades follow each other, but {grades[i].RequiredLevel} comes after {grades[i - 1].RequiredLevel}.";
        if (!grades[0].ShouldAddEntity)
            yield return "The first grade needs \"shouldAddEntity\": else nobody could work at the station.";
        foreach (var grade in grades)
            if (grade.RequiredLevel <= FirstLevel && grade.GradeRewards.Count > 0)
                yield return $"The station begins on level {FirstLevel}: nobody would get the \"gradeRewards\" of level {grade.RequiredLevel}.";
        foreach (var star in GreatStars)
            if (star <= grades[0].RequiredLevel || star >= grades[^1].RequiredLevel || grades.Exists(grade => grade.RequiredLevel == star))
                yield return $"A great star comes between the station's other stars, but there is no room for one at {star}.";
    }

    private static double Grow(double coefficient, double? later, int level) =>
        Math.Pow(coefficient, Math.Min(level, Later)) * Math.Pow(later ?? coefficient, Math.Max(level - Later, 0));

    /// <summary>All stations ask for prices whenever money comes in, so this leaves no garbage.</summary>
    private int CountGreatStars(int level)
    {
        var count = 0;
        for (var i = 0; i < GreatStars.Count; i++)
            if (GreatStars[i] <= level + 1) count++;
        return count;
    }
}

/// <summary>Grades of a station that are shown as one row of stars.</summary>
[Authored]
public sealed class StationGradeGroupInfo
{
    public StationGradeGroupConfig? GroupConfig { get; set; }

    [Authored(Needed = true)] public List<StationGradeInfo> Grades { get; set; } = [];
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
