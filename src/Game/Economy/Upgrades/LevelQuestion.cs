using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>What a place asks the player: which of several upgrades at one price comes first.</summary>
[Authored]
public sealed class LevelQuestion
{
    /// <summary>The question, as the player reads it.</summary>
    [Authored(Text = true)] public string Text { get; private set; } = "";

    /// <summary>Ids of the upgrades that answer it, all at one price.</summary>
    [Authored(Needed = true)] public List<string> Answers { get; private set; } = [];

    /// <summary>Finds what keeps the answers from being a choice.</summary>
    internal IEnumerable<string> FindMistakes(Level level)
    {
        var prices = new Dictionary<string, double>();
        foreach (var upgrade in level.BoostersController.BoosterInfos)
            prices[upgrade.Id] = upgrade.Price;
        if (Answers.Count < 2) yield return $"A question needs two \"answers\" or more, not only [{string.Join(", ", Answers)}].";
        foreach (var unknown in Answers.Where(id => !prices.ContainsKey(id)))
            yield return $"The answer \"{unknown}\" is no upgrade of the level.";
        var known = Answers.FindAll(prices.ContainsKey);
        if (known.Find(id => prices[id] != prices[known[0]]) is { } other)
            yield return $"The answers \"{known[0]}\" and \"{other}\" do not cost the same: their prices would answer the question.";
    }
}
