using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Rewards;

/// <summary>What is saved of new finds: when luck has last brought something that the player had never had.</summary>
[SaveName("FirstFindsSaveData")]
public sealed class FirstFindsSaveData : StovanicSaveData
{
    [StovanicSave] public DateTime LastTime { get; set; }

    /// <summary>What came so far, under the name of each rule for how often something new comes.</summary>
    [StovanicSave] public Dictionary<string, DrawnThings> Drawn { get; private set; } = [];

    /// <summary>
    /// The ids of all things that the player was ever seen with: clothes of which others were made are nothing new.
    /// </summary>
    [StovanicSave] public List<string> Known { get; set; } = [];
}

/// <summary>What is saved of what chests or packs have brought so far.</summary>
public sealed class DrawnThings
{
    public int Count { get; set; }

    /// <summary>How many known things have come since the last new one.</summary>
    public int KnownInARow { get; set; }
}

/// <summary>How often luck brings something new from chests or packs.</summary>
/// <param name="Name">The name under which the rhythm is saved.</param>
/// <param name="MostKnown">So many known things come in a row at most.</param>
/// <param name="LeastKnown">
/// After so many known things there is a new one whenever the player has come back and nothing else has brought any.
/// </param>
/// <param name="CanBeAhead">May come from further along the road when all that is found here is known.</param>
/// <param name="IsPromised">
/// The player was promised this kind: the first ones come from further along the road where none is found here yet.
/// </param>
public readonly record struct FindRhythm(
    string Name, int LeastKnown, int MostKnown, bool CanBeAhead, bool IsPromised = false);

/// <summary>
/// Spreads what can be found in chests and packs, so that there is something new each time one comes back, for many weeks.
/// </summary>
public static class FirstFinds
{
    /// <summary>A player who has found fewer different things of a kind gets a new one in any case.</summary>
    private const int LeastVariety = 2;

    /// <summary>The time after which luck may bring something new again: shorter than from one visit to the next.</summary>
    private static readonly TimeSpan Rhythm = TimeSpan.FromHours(6);

    private static FirstFindsSaveData Save => StovanicSave.Instance.GetData<FirstFindsSaveData>()!;

    private static DateTime Now => CommonDateManager.Instance.Now;

    /// <summary>Whether the last new find is so long ago that this counts as a new visit.</summary>
    private static bool IsNewVisit => Save.LastTime > Now || Now - Save.LastTime >= Rhythm;

    /// <summary>How many things have come so far by this rhythm.</summary>
    public static int CountDrawn(string rhythm) => Save.Drawn.GetValueOrDefault(rhythm)?.Count ?? 0;

    /// <summary>The player will get it; none when there is nothing to draw.</summary>
    /// <param name="things">Of the kind that luck has chosen.</param>
    /// <param name="others">Other kinds, better ones first, for when the player has all of that one.</param>
    /// <param name="count">How many of a thing the player has; what they have few of comes again sooner.</param>
    /// <param name="isRecipe">
    /// What only makes other things is neither new nor known: now and then it comes in place of what the player had already.
    /// </param>
    public static RewardSO? Draw(
        FindRhythm rhythm, IReadOnlyList<RewardSO> things, IEnumerable<IReadOnlyList<RewardSO>> others,
        Func<RewardSO, bool> isKnown, Func<RewardSO, int>? count = null, Func<RewardSO, bool>? isRecipe = null)
    {
        var recipes = isRecipe is null ? [] : things.Where(isRecipe).ToList();
        var kinds = others.Prepend(things).Select(kind => WithoutRecipes(kind, isRecipe)).ToList();
        foreach (var thing in kinds.SelectMany(static kind => kind))
            if (isKnown(thing)) Remember(thing);
        var drawn = Save.Drawn.ExtractValue(rhythm.Name);
        var isDue = drawn.KnownInARow >= rhythm.MostKnown || (drawn.KnownInARow >= rhythm.LeastKnown && IsNewVisit);
        var find = isDue ? FindNew(kinds) : FindForLackOfVariety(kinds);
        if (isDue && rhythm.CanBeAhead) find ??= FindAhead(kinds);
        if (rhythm.IsPromised && !kinds[0].Any(IsNear) && kinds[0].Count(IsRemembered) < LeastVariety)
            find ??= FindAhead([kinds[0]]);
        drawn.Count++;
        if (find is not null)
        {
            (Save.LastTime, drawn.KnownInARow) = (Now, 0);
            // What was found is noted at once: other chests or packs may be drawn before the player gets it.
            Remember(find);
            return find;
        }
        drawn.KnownInARow++;
        if (things.GetRandomElement() is { } luck && recipes.Contains(luck)) return luck;
        return kinds.Select(kind => FindKnown(kind, count)).FirstOrDefault(static thing => thing is not null)
            ?? recipes.GetRandomElement();
    }

    /// <summary>
    /// The player has got it in some other way: chests and packs can save their news for a visit that has none.
    /// </summary>
    public static void Note(RewardSO thing)
    {
        if (IsRemembered(thing)) return;
        Remember(thing);
        Save.LastTime = Now;
    }

    /// <summary>Whether the player has ever had a thing, even if it is gone.</summary>
    public static bool IsFound(RewardSO thing) => IsRemembered(thing);

    /// <summary>How many places the player has to go on along the road until it can be found.</summary>
    public static int CountPlacesTo(RewardSO thing) => thing.FirstPlace == 0
        ? 0 : Math.Max(0, thing.FirstPlace - LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value);

    private static IReadOnlyList<RewardSO> WithoutRecipes(IReadOnlyList<RewardSO> kind, Func<RewardSO, bool>? isRecipe) =>
        isRecipe is null ? kind : [.. kind.Where(thing => !isRecipe(thing))];

    private static bool IsRemembered(RewardSO thing) => Save.Known.Contains(thing.Id);

    private static void Remember(RewardSO thing)
    {
        if (!IsRemembered(thing)) Save.Known.Add(thing.Id);
    }

    private static RewardSO? FindForLackOfVariety(List<IReadOnlyList<RewardSO>> kinds)
    {
        var things = kinds[0];
        var known = things.Count(IsRemembered);
        // Of some kinds the player can have found nothing yet, because all things of that kind come further along the road.
        if (known == 0 && !things.Any(IsNear)) return FindNew(kinds);
        return known < LeastVariety ? FindNew(things) : null;
    }

    private static RewardSO? FindNew(List<IReadOnlyList<RewardSO>> kinds) =>
        kinds.Select(FindNew).FirstOrDefault(static thing => thing is not null);

    private static RewardSO? FindNew(IReadOnlyList<RewardSO> kind) =>
        kind.Where(static thing => !IsRemembered(thing) && IsNear(thing)).ToList().GetRandomElement();

    /// <summary>
    /// A thing from further along the road: a player who stays in a place until they know all that is found there gets what comes
    /// next.
    /// </summary>
    private static RewardSO? FindAhead(List<IReadOnlyList<RewardSO>> kinds) =>
        kinds.SelectMany(static kind => kind).Where(static thing => !IsRemembered(thing))
        .MinBy(static thing => thing.FirstPlace);

    /// <summary>Draws two things that the player knows, and takes the one of which they have fewer.</summary>
    private static RewardSO? FindKnown(IReadOnlyList<RewardSO> kind, Func<RewardSO, int>? count)
    {
        var known = kind.Where(IsRemembered).ToList();
        var (find, other) = (known.GetRandomElement(), count is null ? null : known.GetRandomElement());
        return find is not null && other is not null && count!(other) < count(find) ? other : find;
    }

    /// <summary>Whether the player has come to the place of the road from which on it can be found.</summary>
    private static bool IsNear(RewardSO thing) => CountPlacesTo(thing) == 0;
}
