/*
 * Follows one player's farm between two machines and a shared account, all three kept as memory
 * disks. Start opens a game on one machine with the account's player and cloud, Play runs a whole
 * session with one purchase, and SaveEverywhere writes to disk and cloud. A farm reads as money
 * and purchases: from 100, one session for 10 gives "90 laptop". The tests check that neither side
 * overwrites progress which the other lacks, and that the farm not chosen is still kept.
 */
using System.Diagnostics;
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

    /// <summary>Runs with the number of their last save, or none as older versions left it.</summary>
    [Theory]
    [InlineData("a:5", "10:00", "a:5,b:1", "ann", NewerFarm.Local)]
    [InlineData("a:5", "10:00", "a:5", "ann", NewerFarm.Local)]
    [InlineData("a:5,b:1", "10:00", "a:5", "ann", NewerFarm.Account)]
    [InlineData("a:5,b:1", "09:00", "a:6", "ann", NewerFarm.Unclear)]
    [InlineData("a:5", "10:00", "a:5,b:1", "bob", NewerFarm.Unclear)]
    [InlineData("a:5,b:1", "10:00", "a:5", "bob", NewerFarm.Account)]
    [InlineData("", "10:00:04", "", "ann", NewerFarm.Local)]
    [InlineData("", "10:00:06", "", "ann", NewerFarm.Unclear)]
    [InlineData("", "08:00:00", "", "bob", NewerFarm.Unclear)]
    [InlineData("", "08:00", "a:1", "ann", NewerFarm.Local)]
    [InlineData("a:1", "08:00", "", "ann", NewerFarm.Unclear)]
    public void NoFarmReplacesOneThatHasMore(string accountPast, string accountTime, string localPast, string localPlayer, NewerFarm newer)
    {
        using var game = new TestHost();
        // The account's text comes first, the local one second. Local "a:5,b:1" holds all of the
        // account's "a:5", so it is newer; "a:5,b:1" against "a:6" has something on each side, so
        // it is unclear. A local farm of another player never wins, though it may lose. Without
        // runs the dates decide: an account 4 seconds ahead still counts as equal, one 6 seconds
        // ahead does not.
        Assert.Equal(newer, OwnStovanicSaveData.FindNewer(Write(accountPast, accountTime, "ann"), Write(localPast, "10:00", localPlayer), "ann"));

        // Turns "a:5,b:1" into the JSON list ["a:5","b:1"]. Dropping empty entries makes "" an
        // empty list, not a list with one empty run.
        static string Write(string past, string time, string player) =>
            $$"""{"SaveDate":"2026-05-04T{{time}}Z","PlayerId":"{{player}}","Past":[{{string.Join(',', past.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(static run => $"\"{run}\""))}}]}""";
    }

    [Theory]
    [InlineData(true, "80 laptop+train")]
    [InlineData(false, "80 laptop+tablet")]
    public void WhenBothWerePlayedThePlayerChoosesAndTheOtherFarmIsKept(bool keepsThis, string chosen)
    {
        Play(_laptop, hour: 0, "laptop");
        // The tablet has no farm of its own and goes on with the one in the cloud: 90 laptop less
        // 10.
        Assert.Equal("80 laptop+tablet", Play(_tablet, hour: 1, "tablet"));

        // Without the cloud the laptop knows nothing of the tablet's purchase and goes on from its
        // own 90.
        var game = Start(_laptop, hour: 2, isOffline: true);
        game.Buy("train", 10);
        SaveEverywhere(game);
        Cloud.IsOffline = false;
        // The first save that reaches the cloud finds a farm there with a purchase this one lacks.
        // It must keep its hands off and offer that farm in Others.InAccount.
        SaveEverywhere(game);
        Assert.Equal(("80 laptop+train", true), (game.ToString(), game.Store.Others.InAccount!["Barn"].Contains("tablet", StringComparison.Ordinal)));
        // Either this farm is kept and replaces the account's, or the local date is cleared, so
        // that the next start takes the account's farm.
        if (keepsThis) game.Wait(game.Store.Others.KeepThisFarm());
        else game.Wait(game.Store.ClearLocalSaveDate());
        // Dispose leaves without the last save that Close makes, so the choice alone must have
        // reached the disk.
        game.Dispose();

        game = Start(_laptop, hour: 3);
        Assert.Equal((chosen, null), (game.ToString(), game.Store.Others.InAccount));
        game.Close();
        // The session buys "" for 10, so "80 laptop+train" comes back as "70 laptop+train+".
        // Putting the 80 back and cutting the last plus makes it comparable.
        Assert.Equal(chosen, Play(_tablet, hour: 4, "").Replace("70", "80", StringComparison.Ordinal).TrimEnd('+'));
        // Whoever brings the other farm back is asked again, and can play it.
        var kept = Assert.Single(_laptop.List(), static name => name.StartsWith("journal.stovasave.replaced-2026-05-04-", StringComparison.Ordinal));
        // Puts the kept journal in place of the current one, as a player would do by hand.
        _laptop.Rename(kept, "journal.stovasave");
        game = Start(_laptop, hour: 5);
        // The farm that was not chosen is played now, and the chosen one waits in the account.
        Assert.Equal((keepsThis ? "80 laptop+tablet" : "80 laptop+train", true), (game.ToString(), game.Store.Others.InAccount is not null));
        game.Close();
    }

    [Fact]
    public void WhatWasPlayedWithoutTheCloudIsSentOnceItAnswers()
    {
        Play(_laptop, hour: 0, "laptop");
        var game = Start(_laptop, hour: 1, isOffline: true);
        game.Buy("train", 10);
        SaveEverywhere(game);
        Cloud.IsOffline = false;
        // The purchase of the offline session is already on disk, so this save has only the cloud
        // left to catch up with.
        SaveEverywhere(game);
        game.Close();
        // The tablet spends 10 more on top of the laptop's 80, which proves that the offline
        // purchase arrived.
        Assert.Equal("70 laptop+train+tablet", Play(_tablet, hour: 2, "tablet"));
    }

    /// <summary>Spoils each bit of a byte here and there.</summary>
    [Fact]
    public void ADamagedCopyReplacesNothingAndIsKept()
    {
        Play(_laptop, hour: 0, "laptop");
        Play(_tablet, hour: 1, "tablet");
        var copy = _cloud.Read("cloud-ann.json")!;
        // A step of 97 is one more than a multiple of 8, so the spoiled bit moves on each time:
        // place 5 takes bit 5, place 102 bit 6, place 199 bit 7, place 296 bit 0.
        for (var place = 5; place < copy.Length; place += 97)
        {
            var damaged = copy.ToArray();
            damaged[place] ^= (byte)(1 << place % 8);
            _cloud.Write("cloud-ann.json", damaged);
            // Restart gives a copy of the laptop's disk, so each round begins with the same
            // undamaged 90 laptop.
            var game = Start(_laptop.Restart(), hour: 2);
            Assert.Equal((SaveNotices.AccountDamaged, "90 laptop"), (game.Store.TakeNotices(), game.ToString()));
            game.Close();
        }
        var kept = _cloud.List().Where(static file => file.Contains(".broken", StringComparison.Ordinal)).ToList();
        // Each round leaves its own damaged copy. Fewer would mean that one had overwritten
        // another.
        Assert.InRange(kept.Count, 10, int.MaxValue);
    }

    [Fact]
    public void WhatIsDamagedHereReplacesNothingInTheAccount()
    {
        Play(_laptop, hour: 0, "laptop");
        // Spoils the journal and the barn's own file but not the purse's, so the money is still 90
        // and the purchases are gone.
        foreach (var file in new[] { "journal.stovasave", "Barn.stovasave" }) _laptop.Write(file, [0]);
        // Starts twice, because the second start reads what the first one wrote and must not take
        // it for the better farm either.
        for (var hour = 1; hour < 3; hour++)
        {
            var game = Start(_laptop, hour);
            Assert.Equal("90 ", game.ToString());
            game.Play(5);
            Assert.Contains("laptop", game.Store.Others.InAccount!["Barn"], StringComparison.Ordinal);
            game.CloseWithErrors();
        }
        // The tablet gets the laptop's purchase from the account, so neither damaged session has
        // written over it.
        Assert.Equal("80 laptop+tablet", Play(_tablet, hour: 4, "tablet"));
    }

    [Fact]
    public void TwoGamesAtOnceDoNotUndoEachOther()
    {
        Play(_laptop, hour: 0, "laptop");
        // Restart serves as a snapshot of the cloud before the tablet played.
        var before = _cloud.Restart();
        Play(_tablet, hour: 1, "tablet");
        var after = _cloud.Read("cloud-ann.json")!;
        // Turns the cloud back, so that the laptop starts from the state before the tablet's
        // purchase.
        _cloud.Write("cloud-ann.json", before.Read("cloud-ann.json")!);
        var game = Start(_laptop, hour: 1);
        game.Buy("train", 10);
        // The tablet's copy arrives while the laptop is running, with a purchase of its own not
        // yet sent.
        _cloud.Write("cloud-ann.json", after);
        // Long enough for the game to save by itself and notice the change in the cloud.
        game.Play(200);
        Assert.NotNull(game.Store.Others.InAccount);
        game.Close();
        Assert.Equal(after, _cloud.Read("cloud-ann.json"));
    }

    /// <summary>The files are safe, and the window closes.</summary>
    [Fact]
    public void OnlyTheEndWaitsForASilentAccountAndNotForLong()
    {
        var game = new SavedGame(_laptop, static _ =>
        {
            OutsideServices.Current.Accounts = new KnownPlayer("ann");
            OutsideServices.Current.CloudSaves = new SilentCloud();
        });
        game.Buy("milk", 30);
        var watch = Stopwatch.StartNew();
        game.Close();
        // Measured in real time: the last save to the cloud never ends, so closing has to give up
        // on it.
        Assert.InRange(watch.Elapsed, TimeSpan.Zero, TimeSpan.FromSeconds(6));
        Assert.Equal("70 milk", SavedGame.Look(_laptop));
    }

    [Fact]
    public void ADeletionThatFailsLosesNothing()
    {
        Play(_laptop, hour: 0, "laptop");
        var game = Start(_laptop, hour: 1);
        Cloud.IsOffline = true;
        // Without the cloud the deletion must fail aloud and leave the copy there.
        Assert.Throws<IOException>(() => game.Wait(game.Store.ClearRemoteData()));
        Cloud.IsOffline = false;
        game.Wait(game.Store.ClearRemoteData());
        Assert.Empty(_cloud.List());
        // An account that was left alone by a save would stay empty.
        game.Wait(game.Store.SaveAllAsync(SaveType.FileSystem));
        // Even a save meant for the file system fills the account again after a deletion.
        Assert.NotEmpty(_cloud.List());
        game.Close();
        Assert.Equal("80 laptop+tablet", Play(_tablet, hour: 2, "tablet"));
    }

    [Fact]
    public void WhoHasNoAccountCanBeDeletedAndWhoseAccountIsAwayCannot()
    {
        var accounts = new MemoryDisk();
        using var game = new SavedGame(_laptop, _ => OutsideServices.Current.KeepAccountsIn(accounts));
        // Nobody has signed in yet, and both deletions must simply pass.
        game.Wait(game.Store.ClearRemoteData());
        game.Wait(OutsideServices.Current.Accounts.DeleteAccount());
        game.Wait(OutsideServices.Current.Accounts.SignIn(((LocalAccounts)OutsideServices.Current.Accounts).Create("Ann").Id));
        // The new disk does not hold the account that is signed in, so it can no longer be found
        // and deleting it must throw.
        OutsideServices.Current.KeepAccountsIn(new MemoryDisk());
        game.Wait(AuthService.Instance.LoadingAwait());
        Assert.Throws<IOException>(() => game.Wait(OutsideServices.Current.Accounts.DeleteAccount()));
    }

    [Fact]
    public void WhoHasSignedOutIsNotAskedAboutTheFarmInTheAccount()
    {
        using var game = new SavedGame(_laptop, _ => OutsideServices.Current.KeepAccountsIn(_cloud));
        var ann = ((LocalAccounts)OutsideServices.Current.Accounts).Create("Ann");
        game.Wait(OutsideServices.Current.Accounts.SignIn(ann.Id));
        game.Wait(AuthService.Instance.LoadingAwait());
        // Puts a farm into the account behind the game's back. The next save finds it and offers
        // it to the player.
        game.Wait(Cloud.Save(ann.Id, new Dictionary<string, string> { ["Barn"] = "{}" }));
        SaveEverywhere(game);
        Assert.NotNull(game.Store.Others.InAccount);
        OutsideServices.Current.Accounts.SignOut(forgetSession: true);
        // Signing out is followed up by AuthService; only after this wait is the offer withdrawn.
        game.Wait(AuthService.Instance.LoadingAwait());
        Assert.Null(game.Store.Others.InAccount);
    }

    [Fact]
    public void ADeletedPlayerLeavesNothing()
    {
        Play(_laptop, hour: 0, "laptop");
        var game = Start(_laptop, hour: 1);
        // A preference outside the farm's records, to show that ClearAllData takes it too.
        Preferences.Set("is_first_start", 0);
        game.Wait(game.Store.ClearRemoteData());
        game.Wait(game.Store.ClearAllData());
        Assert.Null(game.Store.GetData<Purse>());
        Assert.False(Preferences.Has("is_first_start"));
        // Closing would normally save, but after the deletion it must not bring the farm back.
        game.Close();
        Assert.Equal(["preferences.json"], _laptop.List());
        Assert.Empty(_cloud.List());
    }

    /// <summary>A cloud that takes every copy and never says so, but for the first.</summary>
    private sealed class SilentCloud : ICloudSaves
    {
        private bool _isSilent;

        public Task<IReadOnlyDictionary<string, string>> Load(string playerId) =>
            Task.FromResult<IReadOnlyDictionary<string, string>>(new Dictionary<string, string>());

        public Task Save(string playerId, IReadOnlyDictionary<string, string> texts)
        {
            // Nobody holds on to the new signal, so its task can never complete. The first save
            // succeeds, and each later one hangs.
            var answer = _isSilent ? new Signal<bool>().Task : Task.CompletedTask;
            _isSilent = true;
            return answer;
        }

        public Task DeleteAll(string playerId) => Task.CompletedTask;
    }

    /// <summary>
    /// The cast holds only in tests that use LocalCloudSaves; with SilentCloud it would throw.
    /// </summary>
    private static LocalCloudSaves Cloud => (LocalCloudSaves)OutsideServices.Current.CloudSaves;

    private static void SaveEverywhere(SavedGame game) => game.Wait(game.Store.SaveAllAsync(SaveType.All));

    /// <summary>
    /// Sets clock, player and cloud in the set-up callback. Callers raise the hour from session to
    /// session, since saves are compared by date too.
    /// </summary>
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
        // Taken before closing, while the game still runs.
        var result = game.ToString();
        game.Close();
        return result;
    }
}
