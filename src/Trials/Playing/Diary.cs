using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Trials;

/// <summary>Watches a player and writes down when something new came, and how long nothing could be bought.</summary>
internal sealed class Diary
{
    /// <summary>Seconds for which nobody minds having nothing to buy.</summary>
    private const double ShortWait = 60;
    private const double Hour = 3600;

    /// <summary>
    /// Seconds between two looks for something new or something to buy: a visitor who is welcomed at once is gone soon.
    /// </summary>
    private const double Glance = 0.2;

    /// <summary>Seconds between two looks for the last new thing of a place.</summary>
    private const double LongGlance = 2;

    private readonly Shopping _shopping = new();
    private readonly News _news = new();
    private readonly List<(double Time, string What)> _remarks = [];
    private readonly List<double> _lengths = [];
    private readonly Spending _spending;
    private Level? _level;
    private LevelQuestEntity? _goal;
    private int? _levelIndex;
    private Dictionary<string, int> _luggage = [];
    private double _arrival;
    private double _levelStart;

    /// <summary>Seconds spent on the Market Square.</summary>
    private double _away;

    private double _nextNews;
    private double _nextEnding;

    /// <summary>How many lines of news were already handed out.</summary>
    private int _taken;

    private double _nothingSince;

    public Diary() => _spending = new Spending(_remarks);

    public FirstTimes FirstTimes => _news.FirstTimes;

    public Decisions Decisions { get; } = new();

    public Endings Endings { get; } = new();

    public Earnings Earnings { get; } = new();

    public Sales Sales { get; } = new();

    public Answers Answers { get; } = new();

    public UpgradeBook Upgrades { get; } = new();

    /// <summary>Seconds so far, over all sittings.</summary>
    public double Time { get; private set; }

    /// <summary>Seconds from each level to the next, for all that are left behind, with the trips to the Market Square.</summary>
    public IReadOnlyList<double> Levels => _lengths;

    /// <summary>Seconds since the present level began.</summary>
    public double TimeInPlace => Time - _away - _levelStart;

    /// <summary>How many places there are to travel to.</summary>
    public int PlacesCount { get; private set; }

    /// <summary>When a guest paid for the first time.</summary>
    public double? FirstCoin { get; private set; }

    public double? SecondStation { get; private set; }

    /// <summary>The longest time within the first hour in which nothing could be bought.</summary>
    public double LongestWait { get; private set; }

    /// <summary>The longest time of the first two hours in which nothing new came.</summary>
    public double LongestRoutine =>
        _news.Lines.Select(static news => news.Time).Append(Time).Select(static time => Math.Min(time, 2 * Hour))
        .Aggregate((Longest: 0.0, Last: 0.0), static (so, time) => (Math.Max(so.Longest, time - so.Last), time)).Longest;

    /// <summary>To be called after each frame.</summary>
    public void Look(double seconds)
    {
        Time += seconds;
        if (Level.Current is not { IsInitialized: true } level) return;
        if (MarketTrip.IsOnFarm)
        {
            FollowRoad(level);
            Earnings.Look(level, Time);
            Sales.Look(level, seconds);
            Answers.Look(level, TimeInPlace);
        }
        else _away += seconds;
        if (Time >= _nextNews)
        {
            _nextNews = Time + Glance;
            _news.Look(Time, level, MarketTrip.IsOnFarm ? Invariant($"level {level.LevelIndex + 1}") : "Market Square");
            LookForWishes(level);
        }
        if (Time >= _nextEnding)
        {
            _nextEnding = Time + LongGlance;
            if (MarketTrip.IsOnFarm) Endings.Look(level, TimeInPlace);
        }
        if (level.StationsController.BuiltCount > 1) SecondStation ??= Time;
        LookAtGoal(level);
        _spending.Look(Time, level);
    }

    /// <summary>
    /// What was written since the last call: everything new, every time that was too long and every goal that came too late.
    /// </summary>
    public IReadOnlyList<(double Time, string What, bool IsNew)> TakeLines()
    {
        var lines = _news.Lines.Skip(_taken).Select(static line => (line.Time, line.What, true))
            .Concat(_remarks.Select(static line => (line.Time, line.What, false))).OrderBy(static line => line.Time).ToList();
        _taken = _news.Lines.Count;
        _remarks.Clear();
        return lines;
    }

    /// <summary>Notes when the player goes on to another level.</summary>
    private void FollowRoad(Level level)
    {
        if (level.LevelIndex == _levelIndex) return;
        if (_levelIndex is not null)
        {
            _lengths.Add(Time - _arrival);
            Decisions.Leave();
            Endings.Leave();
        }
        (_levelIndex, _arrival, _levelStart) = (level.LevelIndex, Time, Time - _away);
        _remarks.Add(
            (Time, Invariant($"what Robin wears brings {ProfitService.Instance.IncomeProfit.Value:0.##} times as much")));
        var luggage = Luggage.Look();
        if (luggage.Except(_luggage).Select(static thing => Invariant($"{thing.Key} {thing.Value}")).ToList() is { Count: > 0 } news)
            _remarks.Add((Time, Invariant($"takes along to {level.LevelIndex + 1}: {string.Join(", ", news)}")));
        _luggage = luggage;
        PlacesCount = LevelsManager.Instance.MainProvider.Config.LevelsCount;
        level.OrdersController.OnOrderComplete += _ => FirstCoin ??= Time;
    }

    /// <summary>A goal that is reached before the player has seen it does not count.</summary>
    private void LookAtGoal(Level level)
    {
        // Each time the player comes back to the farm, the level is a new object, but still with the goal that it had.
        var isFirst = level != _level || _goal is null;
        _level = level;
        if (level.QuestsController.CurrentQuest.Value is not { } goal || goal == _goal) return;
        _goal = goal;
        var isReached = !isFirst && goal.State.Value == LevelQuestState.ReadyToCollect;
        var what = isReached ? "was reached before its turn" : "begins";
        _remarks.Add((Time, Invariant($"level {level.LevelIndex + 1}: the goal {goal.QuestInfo.Id} {what}")));
    }

    private void LookForWishes(Level level)
    {
        _shopping.Look(level);
        if (MarketTrip.IsOnFarm)
        {
            Decisions.Look(level, TimeInPlace, _shopping.Wishes);
            Upgrades.Look(level, _shopping.Wishes);
        }
        if (!_shopping.Wishes.Any(static wish => wish.CanPay) && !Decisions.HasBought) return;
        var wait = Time - _nothingSince;
        if (wait > ShortWait) _remarks.Add((_nothingSince, Invariant($"nothing to buy for {wait:0} s")));
        if (Time < Hour) LongestWait = Math.Max(LongestWait, wait);
        _nothingSince = Time;
    }
}
