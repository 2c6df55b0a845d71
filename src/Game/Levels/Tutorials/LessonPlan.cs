using Farmstead.Services;

namespace Farmstead.Levels;

/// <summary>
/// Lets lessons never come in a row: on the first day some minutes lie between them, and from the second day on a visit has one.
/// In a new place the player has some time for the first stall, and after a greeting for what the time away has brought.
/// Whatever a lesson is about can be used without it meanwhile.
/// </summary>
public sealed class LessonPlan(CommonTutorialManagerSaveData saved)
{
    /// <summary>
    /// The time that a player has to raise the first stall of a place, or to spend what the farm has earned alone, before
    /// anything is taught.
    /// </summary>
    private static readonly TimeSpan SettlingIn = TimeSpan.FromSeconds(45);

    private static readonly TimeSpan FirstDay = TimeSpan.FromHours(12);

    private static readonly TimeSpan FirstDayRest = TimeSpan.FromMinutes(5);

    /// <summary>The time after which a player who stays begins another visit.</summary>
    private static readonly TimeSpan LaterRest = TimeSpan.FromHours(1);

    private static CommonDateManager Dates => CommonDateManager.Instance;

    /// <summary>
    /// Whether a tutorial need not wait for its turn: a hint that covers nothing on the screen holds nobody up.
    /// </summary>
    public static bool IsFree(CommonTutorialConfig lesson) => lesson.IsOpening || lesson.Type == CommonTutorialType.Skippable;

    /// <summary>Whether the game may teach the player this lesson now, or must still wait after the last one.</summary>
    public bool CanTeach(CommonTutorialConfig lesson) => IsFree(lesson) || saved.CurrentLesson == lesson.Key
        || (IsSettled && Dates.IsWaitOver(
            saved.LastLesson, IsFirstDay ? FirstDayRest : LaterRest, start => saved.LastLesson = start));

    /// <summary>Remembers that the player has just been taught something.</summary>
    public void Remember(CommonTutorialConfig lesson)
    {
        saved.CurrentLesson = lesson.Key;
        if (IsFree(lesson)) return;
        saved.LastLesson = Dates.Now;
        if (saved.FirstLesson == DateTime.MinValue) saved.FirstLesson = Dates.Now;
    }

    private static bool IsSettled => Level.Current is not { SaveData.StationsSaveData: { } stations } level
        || (Dates.IsWaitOver(stations.FirstBuild, SettlingIn, start => stations.FirstBuild = start)
            && (level.OfflineRewardEntity is not { } timeAway
                || Dates.IsWaitOver(timeAway.GreetedAt, SettlingIn, start => timeAway.GreetedAt = start)));

    private bool IsFirstDay => saved.FirstLesson == DateTime.MinValue
        || !Dates.IsWaitOver(saved.FirstLesson, FirstDay, start => saved.FirstLesson = start);
}
