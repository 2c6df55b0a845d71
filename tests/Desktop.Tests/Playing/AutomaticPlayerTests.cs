using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>The player that presses by itself, where somebody else has opened something.</summary>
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
        var level = LevelsManager.Instance.GetCurrentLevel<Level>()!;
        var (milk, corn) = (level.StationsController.StationByIndex(0), level.StationsController.StationByIndex(2));
        var reached = milk.CurrentLevel.Value;

        level.LevelPopupController.ShowStationPopup<LevelStationBuildPopup>(corn);
        game.Wait(30);

        Assert.True(milk.CurrentLevel.Value > reached, $"Nothing was bought since level {reached}.");
    }
}
