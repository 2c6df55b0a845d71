using Farmstead.Core;

namespace Farmstead.Competitions;

/// <summary>The scenes that a race still has to show the player once, such as its start.</summary>
[Flags]
public enum CompetitionVisualSetups
{
    None = 0,

    /// <summary>The scene in which the rivals come rowing, one after another.</summary>
    Searching = 1,

    /// <summary>The scene in which everybody in the race casts off.</summary>
    Start = 2,
    All = -1,
}

/// <summary>What is saved of a race as it stands.</summary>
public sealed class CompetitionSave
{
    /// <summary>The id of the race.</summary>
    public string Id { get; set; } = "";

    public CompetitionVisualSetups VisualSetups { get; set; } = CompetitionVisualSetups.All;

    /// <summary>When the race began, as if the player had never been away; the minimum date before.</summary>
    public DateTime StartDate { get; set; }

    /// <summary>The moment of the race up to which the rivals were moved.</summary>
    public DateTime ProgressDate { get; set; }

    /// <summary>Whether the race is over, since a member has won or the time has run out: nothing moves any more.</summary>
    public bool IsOver { get; set; }

    public MemberSave PlayerSave { get; set; } = new();

    public CompetitionOpponentsSave OpponentsSave { get; set; } = new();
}

/// <summary>The rivals of a race; none before they were drawn.</summary>
public sealed class CompetitionOpponentsSave
{
    /// <summary>More than any rival needs for a race, as a share of the rivals' time.</summary>
    private const float LongestShare = 100;

    /// <summary>More time than the rivals of any race take.</summary>
    private static readonly TimeSpan LongestTime = TimeSpan.FromDays(366);

    /// <summary>The time in which the slowest rival reaches the race's target.</summary>
    public TimeSpan OpponentsTime { get; set; }

    public List<OpponentSave> Opponents { get; set; } = [];

    /// <summary>Whether all times of the rivals are some that a race can have. Those of a damaged record may not be.</summary>
    public bool CanRace => OpponentsTime > TimeSpan.Zero && OpponentsTime < LongestTime
        && Opponents.TrueForAll(static rival => rival.Steps.TrueForAll(static step => step is >= 0 and < LongestShare));
}

/// <summary>What is saved of a member of the race: how far it is, from 0 to 1.</summary>
public class MemberSave
{
    public ChangeableValue<float> CurrentProgress { get; set; } = new();

    /// <summary>
    /// How far along the race the player has last seen this member. It changes only while the race is on the screen.
    /// </summary>
    public ChangeableValue<float> VisualProgress { get; set; } = new();

    public void SetCurrentProgress(float progress) => CurrentProgress.Value = Math.Clamp(progress, 0, 1);

    public void RefreshVisualForce() => VisualProgress.Value = CurrentProgress.Value;
}

/// <summary>What is saved of a rival in a race.</summary>
public sealed class OpponentSave : MemberSave
{
    /// <summary>The look by which the villager is known.</summary>
    public string Face { get; set; } = "";

    /// <summary>
    /// When the rival comes each step further in the race, as shares of the rivals' time. Saved, so that closing the game
    /// changes nothing.
    /// </summary>
    public List<float> Steps { get; set; } = [];
}
