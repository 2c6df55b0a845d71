using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Framework.Tests.Saving;

/// <summary>Ann plays on two machines, sometimes without the cloud.</summary>
[Collection(RunningGame.Name)]
public sealed class CloudSaveTests
{
    private readonly MemoryDisk _cloud = new();
    private readonly MemoryDisk _laptop = new();
    private readonly MemoryDisk _tablet = new();

    [Theory]
    [InlineData("10:00:04", "ann", false)]
    [InlineData("10:00:06", "ann", true)]
    [InlineData("08:00:00", "bob", true)]
    [InlineData(null, "bob", false)]
    public void TheLaterCopyIsPlayedAndNeverThatOfAnotherPlayer(string? cloudTime, string localPlayer, bool isCloud)
    {
        var cloud = cloudTime is null ? null : $$"""{"SaveDate":"2026-05-04T{{cloudTime}}Z","PlayerId":"ann"}""";
        var local = $$"""{"SaveDate":"2026-05-04T10:00:00Z","PlayerId":"{{localPlayer}}"}""";
        Assert.Equal(isCloud, OwnStovanicSaveData.IsNewerInCloud(cloud, local, "ann"));
    }

    [Fact]
    public void AnOldCopyThatWasPlayedWithoutTheCloudReplacesNoNewerOne()
    {
        Play(_laptop, hour: 0, "laptop");
        Assert.Equal("80 laptop+tablet", Play(_tablet, hour: 1, "tablet"));

        var game = Start(_laptop, hour: 2, isOffline: true);
        game.Buy("train", 10);
        Assert.Equal("80 laptop+train", game.ToString());
        SaveEverywhere(game);
        Cloud.IsOffline = false;
        SaveEverywhere(game);
        game.Close();

        Assert.Equal("70 laptop+tablet+home", Play(_laptop, hour: 3, "home"));
        Assert.Contains(_laptop.List(), static name => name.StartsWith("journal.stovasave.replaced-2026-05-04-", StringComparison.Ordinal));
    }

    [Fact]
    public void WhatWasPlayedWithoutTheCloudIsSentOnceItAnswers()
    {
        Play(_laptop, hour: 0, "laptop");
        var game = Start(_laptop, hour: 1, isOffline: true);
        game.Buy("train", 10);
        SaveEverywhere(game);
        Cloud.IsOffline = false;
        SaveEverywhere(game);
        game.Close();
        Assert.Equal("70 laptop+train+tablet", Play(_tablet, hour: 2, "tablet"));
    }

    [Fact]
    public void ADeletionThatFailsLosesNothing()
    {
        Play(_laptop, hour: 0, "laptop");
        var game = Start(_laptop, hour: 1);
        Cloud.IsOffline = true;
        Assert.Throws<IOException>(() => game.Wait(game.Store.ClearRemoteData()));
        Cloud.IsOffline = false;
        game.Wait(game.Store.ClearRemoteData());
        Assert.Empty(_cloud.List());
        // Here the account would not go.
        game.Wait(game.Store.SaveAllAsync(SaveType.FileSystem));
        Assert.NotEmpty(_cloud.List());
        game.Close();
        Assert.Equal("80 laptop+tablet", Play(_tablet, hour: 2, "tablet"));
    }

    [Fact]
    public void ADeletedPlayerLeavesNothing()
    {
        Play(_laptop, hour: 0, "laptop");
        var game = Start(_laptop, hour: 1);
        Preferences.Set("is_first_start", 0);
        game.Wait(game.Store.ClearRemoteData());
        game.Wait(game.Store.ClearAllData());
        Assert.Null(game.Store.GetData<Purse>());
        Assert.False(Preferences.Has("is_first_start"));
        game.Close();
        Assert.Equal(["preferences.json"], _laptop.List());
        Assert.Empty(_cloud.List());
    }

    private static LocalCloudSaves Cloud => (LocalCloudSaves)OutsideServices.Current.CloudSaves;

    private static void SaveEverywhere(SavedGame game) => game.Wait(game.Store.SaveAllAsync(SaveType.All));

    private SavedGame Start(MemoryDisk machine, int hour, bool isOffline = false) => new(machine, game =>
    {
        game.Time.Advance(TimeSpan.FromHours(hour));
        OutsideServices.Current.Accounts = new KnownPlayer("ann");
        OutsideServices.Current.CloudSaves = new LocalCloudSaves(_cloud) { IsOffline = isOffline };
    });

    /// <summary>Plays until something is bought for 10, and leaves with a copy in the cloud.</summary>
    private string Play(MemoryDisk machine, int hour, string station)
    {
        var game = Start(machine, hour);
        game.Buy(station, 10);
        SaveEverywhere(game);
        var result = game.ToString();
        game.Close();
        return result;
    }
}
