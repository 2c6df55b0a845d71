using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Competitions;

/// <summary>The event of these days, and how good the player is.</summary>
[SaveName("Competition.RegularCompetition.RegularCompetitionSaveData")]
public sealed class RegularCompetitionSaveData : StovanicSaveData
{
    /// <summary>The event of these days; none before the first one.</summary>
    [StovanicSave] public RegularEntitySaveData? EntitySave { get; set; }

    [StovanicSave] public RegularLeagueSaveData LeagueSave { get; set; } = new();

    /// <summary>How many more events without a promotion lead a league down.</summary>
    [StovanicSave] public int LeagueLeftToDecrease { get; set; }

    /// <summary>How many events there have been, the present one included.</summary>
    [StovanicSave] public int EventsLaunchCount { get; set; }

    /// <summary>The player has still to be told how a race is played.</summary>
    [StovanicSave] public bool CanShowTutorial { get; set; } = true;

    /// <summary>What the statistics know of this event.</summary>
    [StovanicSave] public List<string> SentEvents { get; set; } = [];
}

public sealed class RegularEntitySaveData
{
    public string EntityId { get; set; } = "";

    /// <summary>The stage of the event, from 0; -1 before the player has joined.</summary>
    public int CurrentStage { get; set; } = -1;

    /// <summary>When all stages of the event are over; the minimum date before the player has joined.</summary>
    public ChangeableValue<DateTime> FinishDate { get; set; } = new();

    /// <summary>When the wait before the event ends; the minimum date before it has begun.</summary>
    public DateTime WelcomeDate { get; set; }

    /// <summary>When the pauses of the event end, by the names of their states.</summary>
    public Dictionary<string, DateTime> CooldownSaves { get; set; } = [];

    /// <summary>The race of the current stage.</summary>
    public CompetitionSave? LastCompetition { get; set; }
}

public sealed class RegularLeagueSaveData
{
    public string League { get; set; } = "";

    /// <summary>The best one so far.</summary>
    public string MaxLeague { get; set; } = "";

    /// <summary>Minutes of play in which the player gets one unit of what counts; 0 before the first race.</summary>
    public double PlayerPace { get; set; }

    /// <summary>How many times as long as usual rivals need, for all that the player has won and lost.</summary>
    public double RivalTime { get; set; } = 1;
}
