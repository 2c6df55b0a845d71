using System.Globalization;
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
        while (_game.PlayUntil(FindQuestion, Beginning) is { } question)
        {
            var incomes = question.ConvertAll(answer => _game.Earn(level => level.BoostersController.SaveData.Purchased.Add(answer.Id)));
            var worst = incomes.Min();
            best = Math.Max(best ?? 0, incomes.Max() / worst - 1);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"After {_game.Minutes:0} minutes: ")
                + string.Join(", ", question.Zip(incomes, (answer, income) =>
                    string.Create(CultureInfo.InvariantCulture, $"{answer.Id} {income / worst - 1:+0%}"))));
        }
        Console.WriteLine(new Bar($"level {request.Level}, the right one for the same price earns more, by", best, "parts", 0.2, 10));
        return 0;
    }

    /// <summary>Finds the answers to the question that is open, once they can be paid.</summary>
    private List<LevelBoosterInfo>? FindQuestion(Level level) =>
        level.BoostersController.OpenAnswers is [var first, ..] answers
            && LevelCurrencyHandler.Instance.CanSpendValue(first.ResultPrice.Value) && _asked.Add(first.Id) ? [.. answers] : null;
}
