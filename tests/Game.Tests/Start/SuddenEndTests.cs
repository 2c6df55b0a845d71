/*
 * Checks what survives when the game stops without its closing save. The tests change something,
 * step a number of frames, call Kill and compare the state of the new game with what was noted
 * before. Kill replaces _game, and the static properties look up the running game's singletons
 * each time they are read, so after it they show the restarted game. Anything taken from Level or
 * Chest before Kill belongs to the old game and has to be fetched again.
 */
using Farmstead.DailyRewards;
using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Start;

/// <summary>The game ends without a last save, soon after something that nobody wants to lose.</summary>
[Collection(RunningGame.Name)]
public sealed class SuddenEndTests : IDisposable
{
    private StartedGame _game = new(disk: new MemoryDisk());

    private static Level Level => Player.Level;

    private static LocalChestReward Chest => ChestsHandler.Instance.Container.BasicChests[0];

    private static FestivalTicketHandler Tickets => FestivalManager.Instance.GetEntity("balloons").Exts.GetExt<TicketEntityExt>()!.Handler;

    private static bool IsGiftOffered => ScreensManager.Instance.IsPopupShowed<WelcomePopupBase>();

    public void Dispose() => _game.Dispose();

    /// <summary>A second after the press the gift is safe. Before that it is still to be had.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(12)]
    public void TheGiftForAJourneyIsHadOnce(int frames)
    {
        LocationTransferManager.Instance.TransferStart();
        // The offer takes a while to appear; the limit of 300 frames lets the test fail instead of
        // hanging.
        for (var i = 0; i < 300 && !IsGiftOffered; i++) _game.Host.Step();
        Assert.True(IsGiftOffered);
        var before = Possessions();
        // Closing the popup is what hands out the gift, as the changed possessions show.
        ScreensManager.Instance.CloseAllPopups();
        var after = Possessions();
        Assert.NotEqual(before, after);
        _game.Host.Step(frames);
        Kill();
        _game.Host.Step(60);
        // With 0 frames the new game has the old possessions and offers the gift again. With 12 it
        // has the new ones and offers nothing. A gift lost or given twice would break one of the
        // two halves.
        Assert.Equal((frames == 0, frames == 0 ? before : after), (IsGiftOffered, Possessions()));
    }

    /// <summary>The goal that is reached with the stall asks for a save while that is being built.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(12)]
    public void NoStallIsThereWithoutItsGift(int frames)
    {
        // Completes the goals one by one until "build_corn" is the current one, so that building
        // the last stall reaches it.
        var goals = Level.QuestsController.CurrentQuest;
        while (goals.Value!.QuestInfo.Id != "build_corn") goals.Value.SetState(LevelQuestState.Completed, withAnimation: true);
        Level.StationsController.Stations[^1].Upgrade(default);
        _game.Host.Step(frames);
        Kill();
        var stall = Level.StationsController.Stations[^1];
        // Both values must agree: either the stall is built (level 0 or more) and has its gift, or
        // neither is so. A saved stall without a gift would mean that the save caught the game
        // halfway.
        Assert.Equal((frames > 0, frames > 0), (stall.CurrentLevel.Value >= 0, stall.SaveData.HasOpeningGift));
    }

    /// <summary>What the player has got or reached is safe after a second, whatever it was.</summary>
    [Theory]
    [InlineData("gems")]
    [InlineData("a key")]
    [InlineData("a festival's tickets")]
    [InlineData("a chest")]
    [InlineData("a star")]
    [InlineData("a day of the calendar")]
    public void AGainIsSafeAfterASecond(string gain)
    {
        // The save at the start is over.
        _game.Host.Step(20);
        var (change, look) = Find(gain);
        change();
        // Noted before any frame passes. The same lookup runs again after Kill and then reads from
        // the new game.
        var now = look();
        _game.Host.Step(12);
        Kill();
        Assert.Equal(now, Find(gain).Look());

        // Pairs a way to gain something with a way to read it. All readings are doubles, so that
        // one comparison serves for counts, balances and the state of a calendar day, which is the
        // last case.
        static (Action Change, Func<double> Look) Find(string gain) => gain switch
        {
            "gems" => (() => PremiumMoneyHandler.Instance.AddResource(7, new ResourceChangeInfo("", "", "")), () => PremiumMoneyHandler.Instance.Balance),
            "a key" => (() => KeysCurrencyHandler.Instance.AddResource(1, new ResourceChangeInfo("", "", "")), () => KeysCurrencyHandler.Instance.Balance),
            "a festival's tickets" => (static () => Tickets.AddResource(5, new ResourceChangeInfo("", "", "")), static () => Tickets.Balance),
            "a chest" => (static () => Chest.Collect(new ResourceChangeInfo("", "", "")), static () => ChestsHandler.Instance.SaveData.Purchased.Count),
            "a star" => (RaiseToStar, () => Level.StationsController.Stations[0].CurrentLevel.Value),
            _ => (static () => DailyRewardsManager.Instance.MainController.Entities[1].Complete(), static () => (double)DailyRewardsManager.Instance.MainController.Entities[1].State.Value),
        };

        static void RaiseToStar()
        {
            // The grade is noted after the first upgrade, and upgrades go on until it changes.
            // That change is the star.
            var stall = Level.StationsController.Stations[0];
            stall.Upgrade(default);
            for (var star = stall.CurrentGrade.Value; stall.CurrentGrade.Value == star;) stall.Upgrade(default);
        }
    }

    /// <summary>Whoever buys without a break gets a save every few seconds, not one for each purchase.</summary>
    [Fact]
    public void WhatWasBoughtIsSafeAfterTenSeconds()
    {
        // The game from the field initializer gives way to one with a rich player. It is stored in
        // _game, so that Kill and Dispose work on it.
        _game.Dispose();
        var player = Player.Rich(new MemoryDisk());
        _game = player;
        player.Buy("milk", 10);
        player.Buy("eggs");
        player.Step(10);
        // Counted from here, after ten seconds of play, so that earlier saves stay out. If 10
        // seconds pass from now on, at most 2 + 10 / 5 = 4 saves are allowed.
        var (saves, start) = (0, Clock.UnscaledTime);
        StovanicSave.Instance.OnStartSavingEvent += () => saves++;
        player.BuyUpgrades(1);
        player.Buy("milk", 20);
        var bought = Belongings();
        player.Step(10);
        // A star asks for one more.
        Assert.InRange(saves, 1, 2 + (Clock.UnscaledTime - start) / 5);
        Kill();
        Assert.Equal(bought, Belongings());

        static string Belongings() => $"{Player.Station("milk").CurrentLevel.Value} {string.Join(' ', Level.BoostersController.SaveData.Purchased)}";
    }

    /// <summary>A player who does not like what is in a chest cannot draw again.</summary>
    [Fact]
    public void AChestThatWasLookedIntoStaysAsItIs()
    {
        Chest.Collect(new ResourceChangeInfo("", "", ""));
        _game.Host.Step(20);
        ChestsHandler.Instance.ShowChestPopup(ChestsHandler.Instance.GetLastChestInfo());
        // Showing the popup has filled in the contents. They must be on the disk soon afterwards,
        // or a restart would allow another draw.
        var seen = ChestsHandler.Instance.SaveData.Purchased[^1].Things;
        Assert.NotEmpty(seen!);
        _game.Host.Step(12);
        Kill();
        Assert.Equal(seen, ChestsHandler.Instance.SaveData.Purchased[^1].Things);
    }

    private static (double Gems, int Chests) Possessions() =>
        (PremiumMoneyHandler.Instance.Balance, ChestsHandler.Instance.SaveData.Purchased.Count);

    /// <summary>
    /// Writes already under way are finished first, but Quit is not called, so changes not yet
    /// handed to the disk are lost. The disk is taken from the old host before that is disposed,
    /// and it must be a MemoryDisk.
    /// </summary>
    private void Kill()
    {
        _game.Host.Host.WaitForDisks();
        var disk = ((MemoryDisk)_game.Host.Host.Disk).Restart();
        _game.Dispose();
        _game = new StartedGame(disk: disk);
    }
}
