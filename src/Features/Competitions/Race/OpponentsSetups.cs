using Farmstead.Core;

namespace Farmstead.Competitions;

/// <summary>Decides how fast the rivals of a race are.</summary>
public abstract class OpponentsSetupImpl
{
    /// <summary>Sets the time that the rivals have for the race, and the steps of each rival.</summary>
    public abstract void SetupOpponents(CompetitionConfigInfo race, CompetitionOpponentsSave opponents);

    /// <summary>Changes the rivals once everybody has their lane in the race.</summary>
    public virtual void ApplyMembersFirstLaunch(CompetitionOpponentsSave opponents) { }

    /// <summary>Called when a member of the race has won.</summary>
    public virtual void ApplyResult(Competition race) { }
}

/// <summary>Gives every player the same rivals in a race.</summary>
public sealed class SpecificOpponentsSetupImpl : OpponentsSetupImpl
{
    /// <summary>The rivals of the race, one entry for each; the last entry serves all further rivals.</summary>
    [Authored(Needed = true)] private List<OpponentConfig> _configs = [];

    public override void SetupOpponents(CompetitionConfigInfo race, CompetitionOpponentsSave opponents)
    {
        opponents.OpponentsTime = race.Duration.Time;
        for (var i = 0; i < opponents.Opponents.Count; i++)
        {
            var config = _configs.GetElementSafeByIndex(i, takeNearest: true);
            opponents.Opponents[i].Steps = OpponentSteps.Create(
                race.TargetValue, config.ResultValue.RandomValue, config.ParticipationValue.RandomValue);
        }
    }
}

/// <summary>How good a rival in a race is.</summary>
[Authored]
public sealed class OpponentConfig
{
    /// <summary>How far the rival comes in the race; 1 is the target.</summary>
    public MinMaxFloat ResultValue { get; set; } = MinMaxFloat.Progress;

    /// <summary>The share of the race's time after which the rival has come as far as it will.</summary>
    public MinMaxFloat ParticipationValue { get; set; } = MinMaxFloat.Progress;
}

/// <summary>Makes the rivals in a race as fast as those in the races of the player's league.</summary>
public sealed class LeagueOpponentsSetupImpl : OpponentsSetupImpl
{
    public override void SetupOpponents(CompetitionConfigInfo race, CompetitionOpponentsSave opponents) =>
        RegularCompetitionManager.Instance.CreateOpponents(race, opponents);

    public override void ApplyMembersFirstLaunch(CompetitionOpponentsSave opponents) =>
        RegularCompetitionManager.Instance.Config.LeagueContainer.OpponentSpeedUp.Apply(opponents.Opponents);

    public override void ApplyResult(Competition race) => RegularCompetitionManager.Instance.LearnRace(race);
}

/// <summary>Lets some rivals begin the race fast, so that there is something to see at the start.</summary>
[Authored]
public sealed class OpponentSpeedUpConfig
{
    /// <summary>How many rivals begin fast.</summary>
    public int OpponentsCount { get; set; }

    /// <summary>How many of the rival's first steps in the race come sooner than usual.</summary>
    public MinMaxInt KeysCount { get; set; }

    /// <summary>The number of further steps within which the rival falls back to the usual pace.</summary>
    public int SoftFixCount { get; set; }

    /// <summary>How many times as fast as usual the rival's first steps are.</summary>
    [Authored(Least = 1)] public MinMaxFloat Multiplier { get; set; } = new(1, 1);

    public void Apply(IReadOnlyList<OpponentSave> opponents)
    {
        foreach (var opponent in opponents.Take(OpponentsCount))
            OpponentSteps.SpeedUp(opponent.Steps, Multiplier.RandomValue, KeysCount.RandomValue, SoftFixCount);
    }
}

/// <summary>The moments at which a rival comes a step further in the race, in order.</summary>
public static class OpponentSteps
{
    /// <summary>How far a rival's step may lie from its place in an even row, as a share of the way to the next one.</summary>
    private const float Unevenness = 0.25f;

    /// <param name="target">How many steps lead to the race's target.</param>
    /// <param name="result">How far the rival comes in the race; 1 is the target.</param>
    /// <param name="time">When the rival is there, as a share of the race's time.</param>
    public static List<float> Create(int target, float result, float time)
    {
        var count = (int)MathF.Round(Math.Clamp(result, 0, 1) * target);
        var distance = time / count;
        return [.. Enumerable.Range(1, count).Select(step => distance * (step + Chance.Range(-Unevenness, Unevenness)))];
    }

    /// <summary>
    /// Speeds up the first steps of the rival's boat in a race; the steps after them ease back to the usual pace.
    /// </summary>
    public static void SpeedUp(List<float> steps, float multiplier, int count, int softFixCount)
    {
        var (share, eased) = (1 / multiplier, 1 / multiplier);
        for (var i = 0; i < Math.Min(steps.Count, count + softFixCount); i++)
        {
            if (i >= count) eased += (1 - share) / softFixCount;
            steps[i] *= eased;
        }
    }
}
