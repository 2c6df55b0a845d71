using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Money;

namespace Farmstead.Trials;

/// <summary>
/// Watches, while a test plays the game, whether each location gives the player something to decide until its end.
/// </summary>
internal sealed class Decisions
{
    /// <summary>The last share of the time in a place, which counts as the place's end.</summary>
    private const double End = 0.2;

    /// <summary>The spans of time in a place during which the player could pay for nothing that was for sale.</summary>
    private readonly List<(double From, double To)> _waits = [];

    /// <summary>The times when the player bought something.</summary>
    private readonly List<double> _purchases = [];

    private readonly List<double> _endWaits = [];

    /// <summary>How many purchases the test game had seen at the last look at the shop.</summary>
    private int _known;

    private Level? _level;
    private string _goal = "";
    private double _goalSince;
    private bool _isGoalNear;
    private double _payableAt;
    private double _newAt;
    private double _here;

    /// <summary>
    /// For each location, the longest time without a new stall, an upgrade, a person or a step of the festival building to buy,
    /// when it ended, and with what.
    /// </summary>
    public List<(double Time, double Until, string What)> Sameness { get; } = [default];

    /// <summary>For each location, the longest time near its end in which the automatic player could pay for nothing.</summary>
    public List<double> LongestEndWaits { get; } = [];

    /// <summary>
    /// How long the automatic player waits on average, near the end of each place, until there is something that they can pay.
    /// </summary>
    public double? MeanEndWait => _endWaits.Count == 0 ? null : _endWaits.Average();

    /// <summary>
    /// The longest time that the automatic player waited until a new goal of the level was within reach, and for which goal.
    /// </summary>
    public (double Time, string What) FarthestGoal { get; private set; }

    /// <summary>Whether the player bought something between the last two looks at what can be bought.</summary>
    public bool HasBought { get; private set; }

    /// <summary>Looks at what the player can buy. To be called several times a second on the farm.</summary>
    /// <param name="here">Seconds in this place so far.</param>
    public void Look(Level level, double here, IReadOnlyList<Wish> wishes)
    {
        _here = here;
        if (level != _level) Follow(level);
        HasBought = _purchases.Count > _known;
        _known = _purchases.Count;
        var canPay = HasBought;
        var news = level.FestivalBuilding?.Building is { IsOpen: true, CanUpgrade.Value: true } ? "the stage" : null;
        foreach (var wish in wishes)
        {
            if (!wish.CanPay) continue;
            canPay = true;
            if (wish.IsNew) news ??= wish.ToString();
        }
        if (canPay)
        {
            if (here > _payableAt + 1) _waits.Add((_payableAt, here));
            _payableAt = here;
        }
        if (news is not null) NoteNew(news);
        LookAtGoal(level);
    }

    /// <summary>The player has gone on to the next place.</summary>
    public void Leave()
    {
        NoteNew("the end");
        var from = _here * (1 - End);
        var ends = _waits.Where(wait => wait.To > from).Select(static wait => wait.To - wait.From).ToList();
        var count = _purchases.Count(time => time > from);
        if (count > 0) _endWaits.Add(ends.Sum() / count);
        LongestEndWaits.Add(ends.DefaultIfEmpty().Max());
        _waits.Clear();
        _purchases.Clear();
        (_payableAt, _newAt, _here, _known) = (0, 0, 0, 0);
        _goal = "";
        Sameness.Add(default);
    }

    private void Follow(Level level)
    {
        _level = level;
        level.StationsController.OnStationLevelChanged += (_, _) => _purchases.Add(_here);
        level.BoostersController.OnBoosterPurchased += () => _purchases.Add(_here);
    }

    private void NoteNew(string what)
    {
        if (_here - _newAt > Sameness[^1].Time) Sameness[^1] = (_here - _newAt, _here, what);
        _newAt = _here;
    }

    private void LookAtGoal(Level level)
    {
        var goal = level.QuestsController.CurrentQuest.Value;
        if (goal?.QuestInfo.Id is not { } id) return;
        if (id != _goal) (_goal, _goalSince, _isGoalNear) = (id, _here, false);
        if (_isGoalNear) return;
        _isGoalNear = goal.State.Value != LevelQuestState.Progress
            || LevelCurrencyHandler.Instance.CanSpendValue(goal.Config.Impl.FindNextPrice(level));
        if (_here - _goalSince > FarthestGoal.Time)
            FarthestGoal = (_here - _goalSince, Invariant($"{id} in level {level.LevelIndex + 1}"));
    }
}
