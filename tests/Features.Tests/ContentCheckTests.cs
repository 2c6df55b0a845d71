namespace Farmstead.Features.Tests;

/// <summary>Mistakes in content that would take something from players, or lead nowhere, and what `check` says to them.</summary>
[Collection(RunningGame.Name)]
public sealed class ContentCheckTests
{
    /// <summary>Each mistake has a file of its own. All are checked at once, so they may name each other and what is written below.</summary>
    public static TheoryData<string, string, string> Mistakes => new()
    {
        { "NewMoney", """{ "class": "NewMoneyConfig", "kinds": [ { "reward": "@Coins", "words": "Coins" } ] }""", "Nobody gets a first of Coins, which each place has from its start: its words need a \"least\"." },
        { "Race", """{ "class": "RegularCompetitionEntityConfig", "id": "race", "stateContainer": "@States", "popups": { "progress": "@Measured" }, "stageInfos": [ { "competition": { "id": "one", "currency": "@Gems" } } ] }""", "one: each race begins with none of its currency, and players would lose all Gems that they have." },
        { "Market", """{ "class": "MarathonEntityConfig", "id": "market", "levelCurrency": "@Gems" }""", "Each marathon begins with a new \"levelCurrency\", and players would lose all Gems that they have." },
        { "Seasons", """{ "class": "RegularBattlePassConfig", "pointsForMore": 0 }""", "\"pointsForMore\" is at least 1." },
        { "Pack", """{ "class": "CardPackReward", "unpackImpl": { "class": "SpecificCardPackRewardUnpackImpl", "reward": { "reward": "@Pack" } } }""", "Pack holds itself: whoever opens one would never come to an end." },
        { "Chest", """{ "class": "LocalChestReward", "extras": [ { "reward": { "reward": "@Pair" } } ] }""", "Chest holds itself: whoever opens one would never come to an end." },
        { "Pair", """{ "class": "GroupRewardSO", "rewards": [ { "reward": "@Gems" }, { "reward": "@Chest" } ] }""", "Pair holds itself: whoever opens one would never come to an end." },
        { "Level1", """{ "class": "CardPackReward", "unpackImpl": "UpgradablePackUnpackImpl" }""", "Level1 holds itself: whoever opens one would never come to an end." },
        { "Measured", """{ "with": [ { "class": "Level", "extensions": [ "AutoPlayLevelExt" ] } ] }""", "The AutoPlayLevelExt is for measuring: it plays in the player's place, and nothing is saved." },
    };

    private static readonly Lazy<IReadOnlyList<string>> Found = new(static () =>
    {
        using var content = new TestContent()
            .With("Coins", """{ "class": "LevelCurrencyReward" }""")
            .With("Gems", """{ "class": "PremiumCurrencyRewardSO" }""")
            .With("States", """{ "class": "StateContainer" }""")
            .With("Growth", """{ "class": "UpgradableCardPackConfig", "upgrades": [ "@Level1" ] }""");
        foreach (var (name, text, _) in Mistakes.Select(static row => row.Data)) content.With(name, text);
        return new ContentChecker(content.Store).FindMistakes();
    });

    [Theory, MemberData(nameof(Mistakes))]
    public void AMistakeIsNamed(string name, string text, string complaint) =>
        Assert.True(
            Found.Value.Any(line => line.Contains($"{name}.jsonc(") && line.EndsWith(complaint, StringComparison.Ordinal)),
            $"{text}\n{string.Join('\n', Found.Value.Where(line => line.Contains($"{name}.jsonc(")))}");
}
