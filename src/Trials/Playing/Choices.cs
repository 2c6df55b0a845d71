using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;

namespace Farmstead.Trials;

/// <summary>
/// Measures what it is worth to choose well in a place that asks a question, which is: several upgrades for the same price. As soon
/// as one of them can be paid, the same farm is left alone with each of them in turn.
/// </summary>
internal sealed class Choices(Request request, string dataFolder)
{
    /// <summary>Minutes of play after which the automatic player has met the questions that a place is about.</summary>
    private const int Beginning = 20;

    private readonly Crossroads _game = new(request, dataFolder);

    /// <summary>The first answers to the questions that were measured already.</summary>
    private readonly HashSet<string> _asked = [];

    public int Run()
    {
        double? best = null;
        var hits = new List<bool>();
        while (_game.PlayUntil(FindQuestion, Beginning) is { } question)
        {
            var without = _game.Earn(static _ => { });
            var gains = question.ConvertAll(answer =>
                _game.Earn(level => level.BoostersController.SaveData.Purchased.Add(answer.Id)) / without - 1);
            best = Math.Max(best ?? 0, (1 + gains.Max()) / (1 + gains.Min()) - 1);
            hits.AddRange(question.Zip(gains, static (answer, gain) => IsNear(answer.Said, gain)));
            Console.WriteLine(Invariant($"After {_game.Minutes:0} minutes: ")
                + string.Join(", ", question.Zip(gains, static (answer, gain) =>
                    Invariant($"{answer.Id} {gain:+0%;-0%} (said {answer.Said:+0%;-0%})"))));
        }
        Bar.Print($"level {request.Level}, the right one for the same price earns more, by", best, "parts", 0.2, 10);
        Console.WriteLine(new Bar($"level {request.Level}, answers that bring half to twice what the game expects",
            hits.Count == 0 ? null : (double)hits.Count(static isHit => isHit) / hits.Count, "parts"));
        return 0;
    }

    /// <summary>Whether one is half to twice the other. What is little is all the same.</summary>
    private static bool IsNear(double said, double found) =>
        Math.Max(said, UpgradeImpl.LeastGain) / Math.Max(found, UpgradeImpl.LeastGain) is >= 0.5 and <= 2;

    /// <summary>Finds the answers to the question that is open, once they can be paid, and what the game expects of them.</summary>
    private List<(string Id, double Said)>? FindQuestion(Level level) =>
        level.BoostersController.OpenAnswers is [var first, ..] answers
            && LevelCurrencyHandler.Instance.CanSpendValue(first.ResultPrice.Value) && _asked.Add(first.Id)
        ? [.. answers.Select(answer => (answer.Id, answer.Config.UpgradeImpl.FindGain(level, answer.ImplData)))] : null;
}
