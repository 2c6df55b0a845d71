using Farmstead.Levels;
using Farmstead.Money;

namespace Farmstead.Trials;

/// <summary>
/// Measures how soon a late place pays an answer to its question. Where the visit ends before, a copy of the game goes on: after a
/// night, everybody could pay one.
/// </summary>
internal sealed class Answers
{
    private const double FrameSeconds = 1 / 20.0;

    /// <summary>Seconds of play after which nobody waits for an answer any more.</summary>
    private const double Longest = 1800;

    /// <summary>By places, the seconds of play there until the first answer could be paid.</summary>
    private readonly SortedDictionary<int, double> _paid = [];

    /// <summary>Whether the present place has paid none yet.</summary>
    private bool _isAwaited;

    /// <summary>To be called after each frame on the farm.</summary>
    /// <param name="here">Seconds in this place so far.</param>
    public void Look(Level level, double here)
    {
        var (place, upgrades) = (level.LevelIndex + 1, level.BoostersController);
        _isAwaited = upgrades.Questions.Count > 0 && !_paid.ContainsKey(place);
        if (!_isAwaited) return;
        var isPaid = upgrades.OpenAnswers is [var answer, ..] && LevelCurrencyHandler.Instance.CanSpendValue(answer.ResultPrice.Value);
        if (!isPaid && here < Longest) return;
        _paid[place] = here;
        _isAwaited = false;
    }

    /// <summary>The player closes the game.</summary>
    /// <param name="here">Seconds in this place so far.</param>
    public void Leave(Request request, string dataFolder, DateTimeOffset now, double here)
    {
        if (!_isAwaited) return;
        using var copy = new SavedCopy(dataFolder);
        using var game = new SteppedGame(request, copy.Path, new SteppedTime(now));
        game.Player = new AutomaticPlayer(request.Without, followsArrow: request.Arrow);
        while (_isAwaited)
        {
            game.Step(FrameSeconds);
            if (!GameStart.IsPlayable || !MarketTrip.IsOnFarm || Level.Current is not { IsInitialized: true } level) continue;
            Look(level, here += FrameSeconds);
        }
    }

    public void Print()
    {
        if (_paid.Count == 0) return;
        Bar.Print("until a late place pays an answer to its question, at most", _paid.Values.Max() / 60, "minutes", 0, 8);
        Bar.PrintPlaces(_paid.Select(static place => Invariant($"level {place.Key} {place.Value / 60:0.#}")));
    }
}
