/*
 * Builds a small content set with a road of as many levels as the case gives and a pass of two
 * steps, runs ContentChecker over it, and compares what it says about the level pass with the
 * expected complaint.
 */
namespace Farmstead.Features.Tests.Cards;

[Collection(RunningGame.Name)]
public sealed class PassCheckTests
{
    [Theory]
    [InlineData("{}, {}", null)]
    [InlineData("{}, {}, {}", "The pass has 2 steps, but its road has 3 levels: each needs a step of its own.")]
    public void EachLevelHasAStepInThePassOfTheRoad(string levels, string? complaint)
    {
        using var content = new TestContent()
            .With("Road", $$"""{ "class": "CommonLocationsSettings", "locationInfos": [ { "levelInfos": [ {{levels}} ] } ] }""")
            .With("Steps", """{ "class": "CommonProgressionConfig", "impl": { "class": "ResultValueListConfigImpl", "values": [1, 2] } }""")
            .With("Pass", """{ "class": "BattlePassConfig", "id": "village", "name": "Village", "progression": "@Steps" }""")
            .With("Village", """{ "class": "LevelPassConfig", "location": "@Road", "pass": "@Pass" }""");
        // Mistakes reported for other entries do not count here. The 7 is the length of "error: ",
        // so just the message itself is compared.
        var complaints = new ContentChecker(content.Store).FindMistakes().Where(static line => line.Contains("Village.jsonc"))
            .Select(static line => line[(line.IndexOf("error: ", StringComparison.Ordinal) + 7)..]);
        Assert.Equal(complaint is null ? [] : [complaint], complaints);
    }
}
