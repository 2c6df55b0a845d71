/*
 * Checks one written level and yields a sentence for each thing the festival games would miss
 * there. FestivalConfig.FindMistakes runs it over the levels of its locations; the checks don't
 * stop one another, so one level can yield up to three sentences.
 */
using Farmstead.Cafe;
using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>Finds out what a level lacks for the games of the festivals, which would leave them out in silence.</summary>
internal static class FestivalLevelMistakes
{
    private const int HidingPlaces = 3;

    public static IEnumerable<string> Find(CommonLevel level)
    {
        if (!level.Exts.Contains<FestivalLevelExt>())
            yield return $"{level.Object.Name} has no FestivalLevelExt: festivals are left out there.";
        // A level without the treasure extension counts as having 0 places.
        var places = level.Exts.GetExt<FoundTreasuresSetupLevelExt>()?.SpawnZones.Count ?? 0;
        if (places < HidingPlaces)
            yield return $"{level.Object.Name} has {places} places for treasures, and needs {HidingPlaces}.";
        // Takes the first container that bears the extension; a second one would go unchecked.
        var guests = level.Object.GetBelow<LevelCharactersContainer>().OfType<ISpecificContainer>()
            .Select(static container => container.GetExt<FestivalVipMiniGameCharactersContainerExt>())
            .FirstOrDefault(static ext => ext is not null);
        if (guests is null)
            yield return $"{level.Object.Name} has no {nameof(FestivalVipMiniGameCharactersContainerExt)}: nobody can be called.";
        else if (guests.SpawnPoints.Count == 0 || guests.Counter is null)
            yield return $"{level.Object.Name} does not say where guests of honour come or order.";
    }
}
