using Farmstead.Outside;

namespace Farmstead.Desktop.Tests.Playing;

[Collection(RunningGame.Name)]
public sealed class CrossroadsTests
{
    /// <summary>Whoever sets prices compares farms by it: a guest who pays and the next one who orders the same are two.</summary>
    [Fact]
    public void WhatAFarmEarnsIsEveryPieceThatGuestsPay()
    {
        using var folder = new TestFolder();
        var game = new Crossroads(new Request { Seed = 1, Level = 3 }, folder.Path);
        game.PlayUntil(static level => level.StationsController.BuiltCount == 2 ? level : null, minutes: 10);
        var books = new Ledger();

        var earned = game.Earn(_ => OutsideServices.Current.Analytics.Add(books), minutes: 5);

        var paid = books.Sources("coins").Single(static from => from.Source.EndsWith(" order", StringComparison.Ordinal)).Amount;
        Assert.InRange(earned / paid, 0.9, 1.01);
    }
}
