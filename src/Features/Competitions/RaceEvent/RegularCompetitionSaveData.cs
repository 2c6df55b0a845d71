using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Competitions;

/// <summary>What is saved of the present race event, and of how good the player is.</summary>
[SaveName("Competition.RegularCompetition.RegularCompetitionSaveData")]
public sealed class RegularCompetitionSaveData : StovanicSaveData
{
    /// <summary>The present race event, or the last one; none before the first.</summary>
    [StovanicSave] public RegularEntitySaveData? EntitySave { get; set; }

    [StovanicSave] public RegularLeagueSaveData LeagueSave { get; set; } = new();

    /// <summary>How many more events without a promotion lead the player a league down.</summary>
    [StovanicSave] public int LeagueLeftToDecrease { get; set; }

    /// <summary>How many race events there have been, with the present one.</summary>
    [StovanicSave] public int EventsLaunchCount { get; set; }

    /// <summary>Whether the player has still to be told how a race is played.</summary>
    [StovanicSave] public bool CanShowTutorial { get; set; } = true;

    /// <summary>The reports about this event that the statistics already have.</summary>
    [StovanicSave] public List<string> SentEvents { get; set; } = [];
}

public sealed class RegularEntitySaveData
{
    public string EntityId { get; set; } = "";

    /// <summary>The number of the present stage, from 0; -1 before the player has joined.</summary>
    public int CurrentStage { get; set; } = -1;

    /// <summary>When all stages of the race event are over; the minimum date before the player has joined.</summary>
    public ChangeableValue<DateTime> FinishDate { get; set; } = new();

    /// <summary>When the wait before the event ends; the minimum date before it has begun.</summary>
    public DateTime WelcomeDate { get; set; }

    /// <summary>Whether the player was told that they can join the race event.</summary>
    public bool WasAnnounced { get; set; }

    /// <summary>When each pause ends, by the name of the state that waits for it.</summary>
    public Dictionary<string, DateTime> CooldownSaves { get; set; } = [];

    /// <summary>How many places the player had completed when they read what they have won.</summary>
    public int PrizePlace { get; set; }

    /// <summary>How many times as much as by themselves the coins in the prize were worth then; 0 before.</summary>
    public double PrizeFactor { get; set; }

    /// <summary>The race of the current stage.</summary>
    public CompetitionSave? LastCompetition { get; set; }
}

public sealed class RegularLeagueSaveData
{
    public string League { get; set; } = "";

    /// <summary>The best league so far.</summary>
    public string MaxLeague { get; set; } = "";

    /// <summary>Minutes of play in which the player's stations win one star, race or not; 0 before the first minute.</summary>
    public double PlayerPace { get; set; }

    /// <summary>
    /// How many times as long as usual the rivals in races need, for all that the player has won and lost. In the first race it
    /// is as much as it can be.
    /// </summary>
    public double RivalTime { get; set; } = double.MaxValue;
}
