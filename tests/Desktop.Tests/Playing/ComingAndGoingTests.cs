/*
 * Goes through each level in two window shapes, puts somebody at each place where guests and other
 * passers-by come or go, and lets an Onlooker measure how much of them can be seen. Mistakes are
 * gathered and told together at the end, so one run shows them all.
 */
using Farmstead.Cafe;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>Who comes and goes does so behind something or outside the picture, in the widest window and in the tallest.</summary>
[Collection(RunningGame.Name)]
public sealed class ComingAndGoingTests
{
    /// <summary>The share of somebody that may be seen where they appear and vanish.</summary>
    private const float Bearable = 0.2f;

    [Fact]
    public void NobodyAppearsOrVanishesInPlainView()
    {
        using var folder = new TestFolder();
        using var game = new SteppedGame(new Request { ContentFolder = TestHost.GameContent, Seed = 1 }, folder.Path, new SteppedTime(Pace.FirstMorning));
        // The set sorts the mistakes and drops repeated ones.
        var (onlooker, mistakes, count) = (new Onlooker(), new SortedSet<string>(), 0);
        game.WaitUntilPlayable();
        for (var number = 1; number <= LevelsManager.Instance.MainProvider.Config.LevelsCount; number++)
        {
            game.GoToLevel(number);
            var level = Level.Current!;
            foreach (var window in (Vector2[])[new(3840, 1080), new(540, 1200)])
            {
                // The new shape needs a moment: popups are closed and a second passes before
                // anything is measured.
                game.Host.Screen.Fit(window);
                ScreensManager.Instance.CloseAllPopups();
                game.Wait(1);
                foreach (var (group, place) in FindWaysInAndOut(level))
                {
                    count++;
                    // A real character of the group is made, so its own size and looks count. It
                    // is killed after the look, before the next one is made.
                    var somebody = group.CreateCharacter(new ContainerCreateInfo(place))!;
                    var seen = onlooker.SeeShareOf(somebody);
                    // A share of 0.25 is told as 25%, while exactly 0.2 still passes.
                    if (seen > Bearable) mistakes.Add(FormattableString.Invariant($"{level.Name}, {window.X} x {window.Y}: {seen:0%} of {group.Object.Name} is seen at {place.X:0.0}, {place.Y:0.0}."));
                    somebody.Kill();
                }
            }
        }
        // The count guards against an empty success: if the search found hardly any places, there
        // would be no mistakes either.
        Assert.True(count > 300 && mistakes.Count == 0, $"{count}\n{string.Join("\n", mistakes)}");
    }

    /// <summary>
    /// Gives each group with its places. Guests add the points where they leave to those where they
    /// appear, and the group named penny adds the investor's way out.
    /// </summary>
    private static IEnumerable<(LevelCharactersContainer Group, Vector3 Place)> FindWaysInAndOut(Level level)
    {
        foreach (var group in level.Object.GetBelow<LevelCharactersContainer>())
        {
            if (group is not (CustomerContainer or DummyContainer)) continue;
            // The crew of the harbour by moonlight gets off a boat, and on board again.
            if (level.Name == "shore2moon" && group.Object.Name == "guests") continue;
            var places = group.SpawnPoints.Select(static point => point.Position);
            if (group is CustomerContainer guests) places = places.Concat(guests.DespawnPoints.Select(static point => point.Position));
            if (group.Object.Name == "penny") places = places.Append(level.InvestorDirector!.DespawnPoint);
            // A point that serves as both entrance and exit is looked at once for its group.
            foreach (var place in places.Distinct()) yield return (group, place);
        }
    }
}
