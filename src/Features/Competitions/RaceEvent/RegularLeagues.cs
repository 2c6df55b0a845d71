using Farmstead.Core;

namespace Farmstead.Competitions;

/// <summary>The leagues of the races, and how one gets from one to another.</summary>
public sealed class RegularLeagueContainer : ConfigAsset, ISelfChecking
{
    /// <summary>
    /// The stage, counted from 0, whose winner goes up a league at the end of the race event; whoever gets further goes up,
    /// too.
    /// </summary>
    [Authored] public int MinStageToIncrease { get; private set; }

    /// <summary>The player never falls further below the best league that they have reached.</summary>
    [Authored] public int DecreaseMaxDelta { get; private set; }

    /// <summary>How many race events in a row without going up lead the player one league down.</summary>
    [Authored] public MinMaxInt StagesToDecrease { get; private set; }

    [Authored] public OpponentSpeedUpConfig OpponentSpeedUp { get; private set; } = new();

    /// <summary>
    /// For each stage, how many times as long as the player in everyday play the fastest rival needs, about. The larger the
    /// number, the more often the player wins.
    /// </summary>
    [Authored(Needed = true)] public List<float> TimeAgainstPlayer { get; private set; } = [1];

    /// <summary>
    /// How many times as long later rivals need after each stage that the player wins: less than 1, so that nobody always wins.
    /// </summary>
    [Authored] public float TimeAfterWin { get; private set; } = 1;

    /// <summary>
    /// By how much the rivals' times grow after each stage that the player loses: more than 1, so that nobody loses all the
    /// time.
    /// </summary>
    [Authored] public float TimeAfterLoss { get; private set; } = 1;

    /// <summary>How far all wins and losses together can change the time that rivals need.</summary>
    [Authored(Needed = true)] public MinMaxDouble TimeAfterAll { get; private set; } = new(1, 1);

    /// <summary>All leagues, from the lowest to the highest.</summary>
    [Authored(Needed = true)] public List<RegularLeagueConfig> Leagues { get; private set; } = [];

    /// <summary>Where players begin: the first whose conditions hold, or else the lowest league.</summary>
    [Authored] private List<DefaultLeagueData> _defaultLeagues = [];

    public RegularLeagueConfig DefaultLeague =>
        _defaultLeagues.Find(static entry => CommonConditionsUtils.IsConditionsSuccess(entry.Conditions))?.Config ?? Leagues[0];

    public IEnumerable<string> FindMistakes()
    {
        var stages = Leagues.SelectMany(
            static league => league.StageDatas.Select((stage, i) => (league.Name, Number: i + 1, stage.LeaguePrizes.Count))).ToList();
        var most = stages.Max(static stage => stage.Count);
        return stages.Where(stage => stage.Count < most)
            .Select(stage => $"Stage {stage.Number} of {stage.Name} has {stage.Count} \"leaguePrizes\", but others have {most}.");
    }
}

/// <summary>Where players begin who come late.</summary>
[Authored]
public sealed class DefaultLeagueData
{
    public RegularLeagueConfig Config { get; set; } = null!;

    public List<CommonConditionBase> Conditions { get; set; } = [];
}

/// <summary>How fast rivals are in a league, and what can be won there.</summary>
public sealed class RegularLeagueConfig : ConfigAsset
{
    /// <summary>The league's name in saves.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    /// <summary>Each rival's time is multiplied by a number from this range.</summary>
    [Authored] public MinMaxFloat OpponentsTimeMultiplier { get; private set; } = new(1, 1);

    /// <summary>One entry for each stage; the last one serves all further ones.</summary>
    [Authored(Needed = true)] public List<RegularLeagueStageData> StageDatas { get; private set; } = [];

    public RegularLeagueStageData StageData(int stage) => StageDatas.GetElementSafeByIndex(stage, takeNearest: true);
}

[Authored]
public sealed class RegularLeagueStageData
{
    /// <summary>
    /// Minutes of play that each rival needs for one unit of the race's currency; the last one serves all further rivals. The
    /// fastest rival goes by how fast the player's stations win stars, and the others follow as far behind as here.
    /// </summary>
    [Authored(Needed = true, Least = 0.1)] public List<float> MinutesPerValue { get; set; } = [];

    /// <summary>For each place of a race, the first one first; the last entry serves all further places.</summary>
    [Authored(Needed = true)] public List<PlaceRewardsInfo> LeaguePrizes { get; set; } = [];
}

/// <summary>Knows the player's league and moves them up and down.</summary>
public sealed class RegularLeagueController(RegularLeagueContainer container, RegularCompetitionSaveData saved)
{
    /// <summary>What one minute of play says about the player's speed. The last hour says more than all time before it.</summary>
    private const double MinuteShare = 0.012;

    /// <summary>Nobody is taken for slower than one star in so many minutes.</summary>
    private const double SlowestPace = 10;

    private const int Minute = 60;

    /// <summary>
    /// After so many minutes without a star, nobody sits before the game any more: it was only left open, and says nothing about
    /// the player's speed.
    /// </summary>
    private const int LongestPause = 30;

    /// <summary>The stars and seconds of a minute of play that is not over yet. It goes on after a trip to the market.</summary>
    private (int Stars, int Seconds) _minute;

    private int _minutesWithoutStar;

    /// <summary>The place of the player's league in the list of all, from 0.</summary>
    public int Index => Math.Max(LeagueIndex(saved.LeagueSave.League), 0);

    public RegularLeagueConfig League => container.Leagues[Index];

    private double PlayerPace =>
        saved.LeagueSave.PlayerPace > 0 ? saved.LeagueSave.PlayerPace : container.Leagues[0].StageData(0).MinutesPerValue[0];

    /// <summary>Called when a race event is over for the player.</summary>
    /// <param name="stage">How far the player has come in the event, from 0.</param>
    /// <param name="hasWon">The player has won that last stage.</param>
    public void TryChangeLeague(int stage, bool hasWon)
    {
        var isPromoted = stage > container.MinStageToIncrease || (stage == container.MinStageToIncrease && hasWon);
        if (!isPromoted && --saved.LeagueLeftToDecrease > 0) return;
        saved.LeagueLeftToDecrease = container.StagesToDecrease.RandomValue;
        if (isPromoted) TryIncreaseLeague();
        else TryDecreaseLeague();
    }

    /// <summary>
    /// Called when the player joins a race event: whoever has no league yet begins in the one that fits them.
    /// </summary>
    public void Load()
    {
        if (LeagueIndex(saved.LeagueSave.League) < 0) SetLeague(container.Leagues.IndexOf(container.DefaultLeague));
    }

    /// <summary>Makes the rivals of a stage as fast as this league has them.</summary>
    public void SetupOpponents(int stage, int target, CompetitionOpponentsSave opponents)
    {
        var paces = League.StageData(stage).MinutesPerValue;
        var scale = container.TimeAfterAll.Clamp(saved.LeagueSave.RivalTime) * PlayerPace / paces[0]
            * container.TimeAgainstPlayer.GetElementSafeByIndex(stage, takeNearest: true);
        var minutes = opponents.Opponents.Select((_, i) => (float)(scale
            * paces.GetElementSafeByIndex(i, takeNearest: true) * target * League.OpponentsTimeMultiplier.RandomValue)).ToList();
        var longest = minutes.Max();
        opponents.OpponentsTime = TimeSpan.FromMinutes(longest);
        for (var i = 0; i < minutes.Count; i++)
            opponents.Opponents[i].Steps = OpponentSteps.Create(target, result: 1, minutes[i] / longest);
    }

    /// <summary>One of the player's stations has won a star.</summary>
    public void LearnStar() => _minute.Stars++;

    /// <summary>To be called for each second of play on the farm.</summary>
    public void LearnSecond()
    {
        if (++_minute.Seconds < Minute) return;
        _minutesWithoutStar = _minute.Stars > 0 ? 0 : _minutesWithoutStar + 1;
        if (_minutesWithoutStar <= LongestPause) LearnMinute(_minute.Stars);
        _minute = default;
    }

    /// <summary>
    /// Remembers how fast the player is, so that the rivals are worth a race wherever the farm stands. It counts all play, not
    /// only races: whoever saves stars for a race, or hurries in it, is faster than usual there.
    /// </summary>
    /// <param name="stars">Those that the player's stations have won in a minute of play.</param>
    public void LearnMinute(int stars) => saved.LeagueSave.PlayerPace =
        1 / Math.Max((1 - MinuteShare) / PlayerPace + MinuteShare * stars, 1 / SlowestPace);

    /// <summary>Remembers who won a race, so that neither wins nor losses go on for long.</summary>
    public void LearnRace(bool hasWon) => saved.LeagueSave.RivalTime = container.TimeAfterAll.Clamp(
        container.TimeAfterAll.Clamp(saved.LeagueSave.RivalTime) * (hasWon ? container.TimeAfterWin : container.TimeAfterLoss));

    private int LeagueIndex(string id) => container.Leagues.FindIndex(league => league.Id == id);

    private void TryIncreaseLeague() => SetLeague(Index + 1);

    /// <summary>Moves the player a league down, but not too far below the best league so far.</summary>
    private void TryDecreaseLeague()
    {
        if (LeagueIndex(saved.LeagueSave.MaxLeague) - (Index - 1) <= container.DecreaseMaxDelta) SetLeague(Index - 1);
    }

    private void SetLeague(int index)
    {
        var league = container.Leagues[container.Leagues.ClampIndex(index)].Id;
        saved.LeagueSave.League = league;
        if (LeagueIndex(league) > LeagueIndex(saved.LeagueSave.MaxLeague)) saved.LeagueSave.MaxLeague = league;
    }
}
