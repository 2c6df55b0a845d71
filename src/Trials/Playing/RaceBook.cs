using Farmstead.Outside;
using Keys = Farmstead.Competitions.RegularReports.AnalyticsKeys;

namespace Farmstead.Trials;

/// <summary>Counts the races that the player has run to their end, as the game reports them.</summary>
internal sealed class RaceBook : IAnalyticsImplementation
{
    private int _won;
    private int _run;

    public AnalyticsType Type => AnalyticsType.All;

    /// <summary>The share of a race's stages that the player has won; none before the first.</summary>
    public double? WonPart => _run == 0 ? null : (double)_won / _run;

    /// <summary>Whether the first race was won; none while it is not over.</summary>
    public bool? IsFirstWon { get; private set; }

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters)
    {
        if (eventName != Keys.FinishEventName) return;
        _run++;
        if (parameters[Keys.ResultParam] is Keys.ResultWinParam) _won++;
        IsFirstWon ??= _won > 0;
        Console.WriteLine($"race   league {parameters[Keys.LeagueParam]}, stage {parameters[Keys.StageParam]}:"
            + $" place {parameters[Keys.PlaceParam]} with {parameters[Keys.AmountParam]} fish after {parameters[Keys.TimeParam]} s");
    }

    public void ForceSendAll() { }
}
