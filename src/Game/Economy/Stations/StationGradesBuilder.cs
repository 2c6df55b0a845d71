/*
 * Turns a station's configured groups into one run of grades: the plot, the grades of each group
 * in turn, and a closing grade for the finished station. Build yields them lazily; StationGrowth
 * lists them once, and its GradeFor takes the first grade that ends beyond a level, so their order
 * matters. AddGreatStars first splits a group's grades at the great stars. The last grade made and
 * the number of clean-ups handed out carry over between groups.
 */
using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>Makes the grades of a station, from its empty plot to its best.</summary>
internal static class StationGradesBuilder
{
    /// <param name="cleanUps">How many clean-ups the station has; grades that ask for one get them in turn.</param>
    public static IEnumerable<StationGrade> Build(LevelStationConfig config, int cleanUps)
    {
        yield return new StationGrade
        {
            LevelRange = new MinMaxInt(-10, 0), Profit = 1, Index = -1, IsFoundation = true, Group = -1, GroupIndex = -1,
        };
        var garbage = 0;
        StationGrade? last = null;
        for (var group = 0; group < config.GradeGroups.Count; group++)
        {
            var info = config.GradeGroups[group];
            var grades = AddGreatStars(info.Grades, config.GreatStars, cleanUps);
            for (var i = 0; i < grades.Count; i++)
            {
                var grade = grades[i];
                // The initializer still sees the previous grade in last, so each range starts
                // where that one ended: required levels 10 and 25 give 0 to 10 and 10 to 25.
                last = new StationGrade
                {
                    LevelRange = new MinMaxInt(last?.LevelRange.Max ?? 0, grade.RequiredLevel),
                    Profit = grade.Profit,
                    ShouldAddEntity = grade.ShouldAddEntity,
                    GrowsFaster = config.GrowsFasterFrom(last?.LevelRange.Max ?? 0),
                    Index = last?.Index + 1 ?? 0,
                    IsBlockClick = last is null,
                    GarbageIndex = grade.ShouldCleanGarbage && garbage < cleanUps ? garbage++ : -1,
                    GradeUiElement = FindStar(info.GroupConfig, group),
                    MaxStarsAmount = grades.Count,
                    Group = group,
                    GroupIndex = i,
                    OwnRewards = grade.GradeRewards,
                    CanHaveAdditionalRewards = true,
                };
                yield return last;
            }
        }
        // Reached only after the plot has been yielded, so the error appears while the caller
        // enumerates, not at the call.
        if (last is null) throw new InvalidOperationException($"{config.AssetPath} has no grades.");
        // Its range is empty, so GradeFor finds it only as the fallback. It takes the next
        // clean-up, if one is left.
        yield return new StationGrade
        {
            LevelRange = new MinMaxInt(last.LevelRange.Max, last.LevelRange.Max),
            Profit = config.GradeGroups[^1].Grades[^1].Profit,
            Index = last.Index + 1,
            IsMax = true,
            GarbageIndex = garbage < cleanUps ? garbage : -1,
            GradeUiElement = last.GradeUiElement,
            MaxStarsAmount = last.MaxStarsAmount,
            Group = last.Group,
            GroupIndex = last.GroupIndex + 1,
        };
    }

    /// <summary>Parts grades in two where a great star lies between the stars that the config names.</summary>
    /// <param name="cleanUps">Great stars only get those that the named ones and the last level leave.</param>
    private static List<StationGradeInfo> AddGreatStars(
        IReadOnlyCollection<StationGradeInfo> named, IReadOnlyList<int> greatStars, int cleanUps)
    {
        // A new list, so that the inserts below leave the config's own untouched.
        List<StationGradeInfo> grades = [.. named];
        // With 4 clean-ups and 2 named grades that ask for one, 1 is spare: the first great star
        // gets it, the next none.
        var spare = cleanUps - 1 - named.Count(static grade => grade.ShouldCleanGarbage);
        foreach (var star in greatStars)
        {
            var place = grades.FindIndex(grade => grade.RequiredLevel > star);
            // A star at or beyond the last required level has no grade to split.
            if (place < 0) continue;
            var whole = grades[place];
            // Rewards belong to completing a grade, so only the later half, which keeps the old
            // required level, carries them.
            grades[place] = whole with { RequiredLevel = star, GradeRewards = [] };
            grades.Insert(place + 1, whole with
            {
                Profit = LevelStationConfig.GreatStar, ShouldAddEntity = false, ShouldCleanGarbage = spare-- > 0,
            });
        }
        return grades;
    }

    private static StationGradeUiElement? FindStar(StationGradeGroupConfig? config, int group) =>
        config is { StartElements.Count: > 0 } ? config.StartElements.GetElementSafeByIndex(group, takeNearest: true) : null;
}
