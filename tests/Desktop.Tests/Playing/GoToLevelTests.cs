using Farmstead.Cards;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Perks;
using Farmstead.Skins;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>Whoever builds a level sees it without playing up to it.</summary>
[Collection(RunningGame.Name)]
public sealed class GoToLevelTests : IDisposable
{
    private readonly TestFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    /// <summary>
    /// Whoever begins at a later level is only taught what opens there or later: in the first beach level the festivals.
    /// </summary>
    [Fact]
    public void WhatEarlierLevelsHaveTaughtIsKnown()
    {
        using var game = new SteppedGame(new Request { Seed = 1 }, _folder.Path);
        game.GoToLevel(5);
        var level = Level.Current!;
        var tutorials = level.LocalProvider!.TutorialController!.Exts;
        Assert.Equal(["first_ladder", "first_talent", "first_festival", "first_market"], tutorials.Where(static lesson => !lesson.IsCompleted).Select(static lesson => lesson.Tutorial.Key));
        // The lesson on upgrades keeps the view where it is.
        game.Wait(5);
        Assert.True(level.LocalCameraController.CanDragCamera);
    }

    /// <summary>
    /// Whoever begins at a late place gets what others bring along: else it would look and play as nobody ever sees it.
    /// </summary>
    [Fact]
    public void WhoBeginsLaterHasWhatOthersBringAlong()
    {
        using var game = new SteppedGame(new Request { Seed = 1 }, _folder.Path);
        game.GoToLevel(2);
        var (early, income) = (Luggage.Look(), ProfitService.Instance.IncomeProfit.Value);
        game.GoToLevel(14);
        var late = Luggage.Look();
        Assert.All(early, thing => Assert.True(thing.Key == "gems" || late[thing.Key] >= thing.Value, thing.Key));
        Assert.True(PerksManager.Instance.OwnedCount.Value > 2 && BarnCardsManager.Instance.FoundCount.Value > 10, string.Join(", ", late));
        // Clothes that were found are worn, and no news.
        Assert.True(ProfitService.Instance.IncomeProfit.Value > 2 * income);
        Assert.DoesNotContain(LocalSkinsHandler.Instance.Handlers, static store => store.HasAnyNewSkin || store.Best is not null);
    }

    [Fact]
    public void AnyLevelBeginsAnewAndIsPlayedOnFromThere()
    {
        (int Level, int Stations) left;
        using (var game = new SteppedGame(new Request { Seed = 1 }, _folder.Path))
        {
            game.GoToLevel(2);
            Level.Current!.StationsController.StationByIndex(0).Upgrade(default);
            var last = LevelsManager.Instance.MainProvider.Config.LevelsCount;
            game.GoToLevel(last);
            Assert.Equal((last, 0), Describe());
            game.Player = new AutomaticPlayer();
            game.Wait(180);
            left = Describe();
            Assert.True(left.Stations > 0);
            game.Host.Application.Quit();
        }
        using (var game = new SteppedGame(new Request { Seed = 1 }, _folder.Path))
        {
            game.WaitUntilPlayable();
            Assert.Equal(left, Describe());
        }

        static (int Level, int Stations) Describe() =>
            Level.Current is { } level ? (level.LevelInfo!.Number, level.StationsController.BuiltCount) : default;
    }
}
