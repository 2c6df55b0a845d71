using Farmstead.Economy;
using Farmstead.Money;

namespace Farmstead.Levels;

/// <summary>
/// Chooses which of a level's goals the player is shown: the first that is not done, or a nearer one while that is out of reach.
/// </summary>
internal sealed class GoalChooser(Level level, List<LevelQuestEntity> goals, LevelQuestsSave save)
{
    /// <summary>
    /// A goal is near when the level earns the price of its next step in so many minutes. Other things are bought meanwhile.
    /// </summary>
    private const double NearMinutes = 2;

    /// <summary>The most minutes of income that all steps of a goal may cost for it to be near.</summary>
    private const double WholeMinutes = 5;

    /// <summary>Seconds after which a goal that is still out of reach, or a long one, lets a nearer one go first.</summary>
    private const int Patience = 240;

    /// <summary>
    /// As <see cref="Patience"/>, for a goal that costs more than a few minutes of income: nobody waits for that.
    /// </summary>
    private const int ShortPatience = 20;

    /// <summary>Seconds more for a goal that comes within reach in them: nobody is called away right before it.</summary>
    private const int LastPatience = 60;

    /// <summary>The part of its income that a level may lose with a new station: the player reads on the plot of more.</summary>
    private const double SmallLoss = 0.05;

    /// <summary>
    /// The goal that stayed out of reach for so long that the player has waited enough: any other goal goes before it now, even
    /// a long one. It comes back from behind such a one as soon as it can be paid.
    /// </summary>
    private LevelQuestEntity? Tiresome => goals.Find(goal => goal.QuestInfo.Id == save.Tiresome);

    public LevelQuestEntity? FindFirst() => goals.Find(static goal => !goal.IsFinished.Value);

    /// <summary>A goal whose gift waits to be taken.</summary>
    public LevelQuestEntity? FindReached() => goals.Find(static goal => goal.State.Value == LevelQuestState.ReadyToCollect);

    /// <summary>The goal that comes after one that is done.</summary>
    public LevelQuestEntity? FindNext()
    {
        if (FindReached() is { } reached) return reached;
        var first = goals.Find(goal => !goal.IsFinished.Value && !IsLoss(goal)) ?? FindFirst();
        if (first is null || IsNear(first, NearMinutes)) return first;
        return FindNear(first, isLong: false) ?? (first == Tiresome ? FindNear(first, isLong: true) : null) ?? first;
    }

    /// <summary>
    /// Finds a goal to go before the current one, once that has been out of reach for long, or is long itself, and at once when the
    /// level would earn less with it. To be asked every second.
    /// </summary>
    public LevelQuestEntity? FindNearer(LevelQuestEntity current)
    {
        var (isLong, isOpen) = (current.Config.Impl.IsLong, current.State.Value == LevelQuestState.Progress);
        if (isOpen && IsLoss(current)) return FindNext() is var next && next != current ? next : null;
        if (isLong && isOpen && Tiresome is { State.Value: LevelQuestState.Progress } missed && missed != current && CanGoOn(missed))
            return missed;
        var patience = isOpen && !isLong && !IsNear(current, WholeMinutes) ? ShortPatience : Patience;
        if (++save.Waited < patience || !isOpen) return null;
        var lastSeconds = Patience + LastPatience - save.Waited;
        if (lastSeconds > 0 && !CanGoOn(current) && IsNear(current, lastSeconds / 60.0)) return null;
        save.Waited = 0;
        // A long goal that the player has begun stays as long as it can go on.
        if ((!isLong || current.RealProgress.Value > 0) && CanGoOn(current)) return null;
        // Whoever saves for a stall is not sent to a dearer one, nor told to sell what only that stall makes.
        var below = isLong ? double.PositiveInfinity : current.Config.Impl.FindNextPrice(level);
        var nearer = FindNear(current, isLong: false, below) ?? (isLong ? null : FindNear(current, isLong: true));
        if (nearer is not null) save.Tiresome = current.QuestInfo.Id;
        return nearer;
    }

    /// <summary>
    /// Looks for another goal of the level that is nearly reached. The last one is left out: it leads on, and waits for the
    /// others.
    /// </summary>
    /// <param name="below">The next step to the goal costs less than that.</param>
    private LevelQuestEntity? FindNear(LevelQuestEntity except, bool isLong, double below = double.PositiveInfinity)
    {
        for (var i = 0; i < goals.Count - 1; i++)
            if (goals[i] is { IsFinished.Value: false } goal && goal != except && goal.Config.Impl.IsLong == isLong
                && goal.Config.Impl.FindNextPrice(level) < below && IsNear(goal, NearMinutes)) return goal;
        return null;
    }

    /// <summary>Whether the next step to a goal can be paid now, or its gift waits to be taken.</summary>
    private bool CanGoOn(LevelQuestEntity goal) => IsNear(goal, minutes: 0);

    private bool IsNear(LevelQuestEntity goal, double minutes)
    {
        // Somebody who was hired for it waits in a box.
        if (goal.State.Value == LevelQuestState.ReadyToCollect || goal.Box.Value is not null) return true;
        // What a stall sells is asked for when the stall is there.
        if (goal.Config.Impl.FindMissingStation(level) is not null || IsLoss(goal)) return false;
        var (impl, money, income) = (goal.Config.Impl, LevelCurrencyHandler.Instance.Balance, level.OfflineIncomeInMinute);
        return impl.FindNextPrice(level) <= money + minutes * income
            && impl.FindWholePrice(level, goal.TargetValue) <= money + WholeMinutes * income;
    }

    /// <summary>Whether it is about a station that the level would earn less with now: others have been raised far since its turn.</summary>
    private bool IsLoss(LevelQuestEntity goal) =>
        goal.Config.Impl is StationQuestImpl about && level.StationsController.GetStation(about.Station) is { State: StationState.Foundation } plot
        && level.Earnings.FindGain(plot, plot.FirstLevel) < -SmallLoss;
}
