using System.Globalization;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Desktop;

/// <summary>Watches a player and writes down when something new came, and how long nothing could be bought.</summary>
internal sealed class Diary
{
    /// <summary>Seconds that nobody minds.</summary>
    private const double ShortWait = 60;
    private const double LongSameStation = 180;
    private const double Hour = 3600;

    /// <summary>Seconds between two looks for something new: whoever is welcomed at once is there no longer.</summary>
    private const double Glance = 0.2;

    private readonly Shopping _shopping = new();
    private readonly News _news = new();
    private readonly List<(double Time, string What)> _remarks = [];
    private readonly List<double> _lengths = [];
    private Level? _level;
    private LevelQuestEntity? _goal;
    private int? _levelIndex;
    private double _levelStart;

    /// <summary>Seconds on the Market Square.</summary>
    private double _away;

    private double _nextNews;

    /// <summary>So many news were read.</summary>
    private int _taken;

    private double _nothingSince;

    /// <summary>The station for which the last thing was bought; empty for an upgrade.</summary>
    private string _boughtFor = "";
    private double _boughtForSince;
    private double _lastPrice;
    private double _balance;
    private double _gems;

    /// <summary>What is left of the money with which the player came back, the reward for the time away included.</summary>
    private double _purse;

    /// <summary>What costs less does not count.</summary>
    private double _trifle;

    /// <summary>Seconds of play so far, over all sittings.</summary>
    public double Time { get; private set; }

    /// <summary>Seconds from each level to the next, for all that the player has left behind.</summary>
    public IReadOnlyList<double> Levels => _lengths;

    /// <summary>How many places there are.</summary>
    public int PlacesCount { get; private set; }

    /// <summary>The first time that a guest paid.</summary>
    public double? FirstCoin { get; private set; }

    public double? SecondStation { get; private set; }

    /// <summary>The first time that gems had a use.</summary>
    public double? GemsSpent { get; private set; }

    /// <summary>The longest time of the first hour in which nothing could be bought.</summary>
    public double LongestWait { get; private set; }

    /// <summary>The longest time of the first two hours without anything new.</summary>
    public double LongestRoutine =>
        _news.Lines.Select(static news => news.Time).Append(Time).Select(static time => Math.Min(time, 2 * Hour))
        .Aggregate((Longest: 0.0, Last: 0.0), static (so, time) => (Math.Max(so.Longest, time - so.Last), time)).Longest;

    /// <summary>The longest time in which everything went into one station although there were others.</summary>
    public double LongestSameStation { get; private set; }

    /// <summary>How many things the player could buy at once after coming back; none before that.</summary>
    public int? BoughtOnReturn { get; private set; }

    /// <summary>Call it after each frame.</summary>
    public void Look(double seconds)
    {
        Time += seconds;
        if (LevelsManager.Instance.GetCurrentLevel<Level>() is not { IsInitialized: true } level) return;
        if (level != _level) FollowPurchases(level);
        if (MarketTrip.IsOnFarm) FollowRoad(level);
        else (_away, _boughtForSince) = (_away + seconds, Time);
        if (Time >= _nextNews)
        {
            _nextNews = Time + Glance;
            _news.Look(Time, level, MarketTrip.IsOnFarm ? Invariant($"level {level.LevelIndex + 1}") : "Market Square");
        }
        if (level.StationsController.BuiltCount > 1) SecondStation ??= Time;
        if (level.StationsController.BuiltCount > 1 && _boughtFor.Length > 0)
            LongestSameStation = Math.Max(LongestSameStation, Time - _boughtForSince);
        if (PremiumMoneyHandler.Instance.Balance < _gems) GemsSpent ??= Time;
        _gems = PremiumMoneyHandler.Instance.Balance;
        LookForWishes(level);
        LookAtGoal(level);
        FollowReward();
    }

    /// <summary>
    /// What was written since the last time: everything new, every time that was too long and every goal that came too late.
    /// </summary>
    public IReadOnlyList<(double Time, string What, bool IsNew)> TakeLines()
    {
        var lines = _news.Lines.Skip(_taken).Select(static line => (line.Time, line.What, true))
            .Concat(_remarks.Select(static line => (line.Time, line.What, false))).OrderBy(static line => line.Time).ToList();
        _taken = _news.Lines.Count;
        _remarks.Clear();
        return lines;
    }

    /// <summary>The road leads from level to level; what the player does elsewhere makes none of them longer.</summary>
    private void FollowRoad(Level level)
    {
        if (level.LevelIndex == _levelIndex) return;
        if (_levelIndex is not null) _lengths.Add(Time - _away - _levelStart);
        (_levelIndex, _levelStart) = (level.LevelIndex, Time - _away);
        _remarks.Add(
            (Time, Invariant($"what Robin wears brings {ProfitService.Instance.IncomeProfit.Value:0.##} times as much")));
        PlacesCount = LevelsManager.Instance.MainProvider.Config.LevelsCount;
        level.OrdersController.OnOrderComplete += _ => FirstCoin ??= Time;
    }

    /// <summary>A goal that is reached before the player has seen it is none.</summary>
    private void LookAtGoal(Level level)
    {
        if (level.QuestsController.CurrentQuest.Value is not { } goal || goal == _goal) return;
        var isFirst = _goal is null;
        _goal = goal;
        if (!isFirst && goal.State.Value == LevelQuestState.ReadyToCollect)
            _remarks.Add(
                (Time, Invariant($"level {level.LevelIndex + 1}: the goal {goal.QuestInfo.Id} was reached before its turn")));
    }

    private void LookForWishes(Level level)
    {
        _shopping.Look(level);
        if (!_shopping.Wishes.Any(static wish => wish.CanPay)) return;
        var wait = Time - _nothingSince;
        if (wait > ShortWait) _remarks.Add((_nothingSince, Invariant($"nothing to buy for {wait:0} s")));
        if (Time < Hour) LongestWait = Math.Max(LongestWait, wait);
        _nothingSince = Time;
    }

    private void FollowReward()
    {
        if (BoughtOnReturn is null
            && ScreensManager.Instance.TopVisual() is OfflineRewardPopup { ShowData: OfflineRewardScreenShowInfo info })
            (BoughtOnReturn, _purse, _trifle) = (0, _balance + info.RewardEntity.Value, info.RewardEntity.Value / 20);
        var spent = _balance - LevelCurrencyHandler.Instance.Balance;
        _balance = LevelCurrencyHandler.Instance.Balance;
        if (spent <= 0) return;
        _purse -= spent;
        _lastPrice = spent;
        if (_purse >= 0 && spent > _trifle) BoughtOnReturn++;
    }

    /// <summary>A level is another one each time that the player comes back.</summary>
    private void FollowPurchases(Level level)
    {
        _level = level;
        _goal = level.QuestsController.CurrentQuest.Value;
        RememberPurchase("");
        level.StationsController.OnStationLevelChanged += (station, _) => RememberPurchase(station.StationConfig.Id);
        level.BoostersController.OnBoosterPurchased += () => RememberPurchase("");
    }

    private void RememberPurchase(string station)
    {
        if (station == _boughtFor) return;
        if (_boughtFor.Length > 0 && Time - _boughtForSince > LongSameStation)
            _remarks.Add((_boughtForSince, Invariant(
                $"everything went into {_boughtFor} for {Time - _boughtForSince:0} s, at last {_lastPrice:0.0e0} a step")));
        (_boughtFor, _boughtForSince) = (station, Time);
    }

    private static string Invariant(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
