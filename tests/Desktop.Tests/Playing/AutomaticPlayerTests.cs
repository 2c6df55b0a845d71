/*
 * Puts the automatic player before windows that it did not open itself, and checks by the result
 * that it copes: stations go on rising, and no gift is left waiting. Game time is stepped, so a
 * minute of play needs no minute of waiting.
 */
using Farmstead.Cards;
using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>The automatic player, where somebody else has opened something.</summary>
[Collection(RunningGame.Name)]
public sealed class AutomaticPlayerTests : IDisposable
{
    private readonly TestFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void WhateverWindowAStationHasOpenThePlayerGoesOn()
    {
        using var game = new SteppedGame(new Request { Seed = 1 }, _folder.Path) { Player = new AutomaticPlayer() };
        game.WaitUntilPlayable();
        game.Wait(60);
        var level = Level.Current!;
        var stations = level.StationsController;
        // The sum of all station levels rises with any purchase, whichever station the player
        // picks.
        var reached = stations.Stations.Sum(static station => station.CurrentLevel.Value);

        level.LevelPopupController.ShowStationPopup<LevelStationBuildPopup>(stations.StationByIndex(2));
        game.Wait(30);

        Assert.True(stations.Stations.Sum(static station => station.CurrentLevel.Value) > reached, "Nothing was bought.");
    }

    [Fact]
    public void GiftsThatLieFartherOnInAWideWindowAreFound()
    {
        using var game = new SteppedGame(new Request { Seed = 1, Size = new Vector2(1280, 720) }, _folder.Path);
        game.GoToLevel(18);
        Shot.Open("BattlePassPopup");
        // The player comes only now, so the pass is already open when it first looks.
        game.Player = new AutomaticPlayer();

        game.Wait(60);

        Assert.False(LevelBattlePass.Instance.IsNotification.Value, "Some gifts of the village pass were not found.");
    }
}
