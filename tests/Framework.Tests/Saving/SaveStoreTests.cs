/*
 * Puts the save store through restarts, crashes, damaged, held and full disks, and checks which
 * farm comes back and what the player is told. Many tests take a disk from Saved, spoil it, open a
 * SavedGame on it and compare its text: a new farm has 100, so milk for 30 reads "70 milk". The
 * farm stands on the disk twice, in the journal and in one file per record, and tests damage
 * either side to see the other step in. Close makes a last save and Dispose does not, which is how
 * a crash is played. SavedGame.Look opens a disk once more to see what is left, and
 * CloseWithErrors is for sessions in which errors are expected.
 */
using System.Text;
using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Framework.Tests.Saving;

[Collection(RunningGame.Name)]
public sealed class SaveStoreTests
{
    private const string PurseFile = "Farm.Purse.stovasave";
    private const string Journal = "journal.stovasave";

    /// <summary>
    /// "Shore.Purse" and "Farm.Purse" clash because only the part after the dot counts as the key.
    /// Milk can be set but has no mark, so it is named; Twice has no setter and nothing to lose, so
    /// it is not.
    /// </summary>
    [Fact]
    public void RecordsThatWouldLoseSomethingAreNamed() => Assert.Equal(
        [
            "Forgetful`1 and Purse are saved under one name, \"Purse\": one would replace the other.",
            "Forgetful`1.Milk keeps a value, but is never saved: mark it with [StovanicSave], or with [JsonIgnore] when that is meant.",
        ],
        RecordMistakes.Find([typeof(Forgetful<int>), typeof(Purse)]));

    [Fact]
    public void WhatThePlayerHasIsThereAfterTheNextStart()
    {
        var disk = new MemoryDisk();
        var game = new SavedGame(disk);
        Assert.True(game.Store.IsMigrationLaunch);
        game.Buy("milk", 30);
        // Bought during the last save, and still saved: 100 - 30 - 5 = 65.
        game.Store.OnExitSavingEvent += () => game.Buy("eggs", 5);
        // A listener that throws must be reported, but must not stop the save.
        game.Store.OnStartSavingEvent += () => throw new InvalidOperationException("a listener's own trouble");
        Assert.Contains("a listener's own trouble", game.CloseWithErrors(), StringComparison.Ordinal);
        using var next = new SavedGame(disk);
        Assert.Equal("65 milk+eggs", next.ToString());
        Assert.False(next.Store.IsMigrationLaunch);
    }

    [Fact]
    public void ADeletedRecordBeginsAnewWithTheNextStart()
    {
        var disk = Saved("milk", 30);
        var game = new SavedGame(disk);
        Assert.Contains(nameof(Purse), game.Store.FindKeys());
        game.Store.Delete(nameof(Purse));
        // The purse in memory pays for the eggs, yet it was deleted and is not saved again. The
        // next start has a new purse with 100 beside the barn with both purchases.
        game.Buy("eggs", 5);
        game.Close();
        Assert.Equal("100 milk+eggs", SavedGame.Look(disk));
    }

    [Fact]
    public void ItCanBeReadAsTextWhichNoStartListensTo()
    {
        var disk = Saved("milk", 30);
        var game = new SavedGame(disk);
        game.Wait(game.Store.WriteAsText());
        var text = Encoding.UTF8.GetString(disk.Read(PurseFile + ".json")!);
        Assert.StartsWith("{\"Money\":70,", text, StringComparison.Ordinal);
        // A changed text copy must not change the farm, since only the binary form is read.
        disk.Replace(PurseFile + ".json", "{\"Money\":7000}"u8);
        game.Close();
        Assert.Equal("70 milk", SavedGame.Look(disk));
        game = new SavedGame(disk);
        game.Wait(game.Store.ClearAllData());
        game.Close();
        // The text copies have "stovasave" in their names too, so they must go with the rest.
        Assert.DoesNotContain(disk.List(), static name => name.Contains("stovasave", StringComparison.Ordinal));
    }

    /// <summary>The machine stops in the first save, in a later one, and after both.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhereverTheMachineStopsOneWholeSaveIsLeft(bool keepsNames)
    {
        var before = Saved("hay", 10);
        var disk = before;
        // Each round lets the machine stop one step later, until a round gets through without a
        // stop. The first round needs its own condition, because the disk it starts with has never
        // stopped.
        for (var step = 1; step == 1 || disk.HasStopped; step++)
        {
            disk = before.Restart(step, keepsNames);
            var game = new SavedGame(disk);
            game.Buy("milk", 30);
            game.Close();
            var left = SavedGame.Look(disk.Restart());
            // Either all of the new save or all of the old one: "60 hay" or "90 hay+milk" would be
            // a mixture. The old one is allowed only when the machine did stop.
            Assert.True(left == "60 hay+milk" || (disk.HasStopped && left == "90 hay"), $"After step {step}: {left}");
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhereverTheMachineStopsWhoeverGoesBackToAnotherFarmHasBoth(bool keepsNames)
    {
        var before = Saved("milk", 30);
        var other = Saved("eggs", 20);
        // Lays the journal of another farm beside the current one, under the name that replaced
        // farms get.
        before.Replace(Journal + ".replaced-2026-05-04-080000", other.Read(Journal)!);
        var disk = before;
        for (var step = 1; step == 1 || disk.HasStopped; step++)
        {
            disk = before.Restart(step, keepsNames);
            var game = new SavedGame(disk);
            game.Wait(game.Store.Others.GoBackTo(game.Store.Others.FindKept().Single()));
            // After going back, this session's farm is no longer the one to save. The purchase
            // must not show up in the end, where the other farm still has its 80.
            game.Buy("nothing that is saved", 1);
            game.Close();
            var left = new SavedGame(disk.Restart());
            // Collects the barns of the kept farms and the farm being played, so a farm counts as
            // saved wherever it is.
            var farms = left.Store.Others.FindKept().Select(static farm => farm.Texts[nameof(Barn)]).Append(left.ToString()).ToList();
            left.Close();
            foreach (var farm in new[] { "milk", "eggs" })
                Assert.True(farms.Exists(text => text.Contains(farm, StringComparison.Ordinal)), $"After step {step} {farm} is gone");
            // A round without a stop must end with exactly one kept farm and the eggs being
            // played.
            Assert.True(disk.HasStopped || farms is [_, "80 eggs"], $"In the end: {string.Join(" / ", farms)}");
        }
    }

    [Fact]
    public void WhereverTheMachineStopsAFarmIsDeletedAsAWhole()
    {
        var before = Saved("milk", 30);
        // A copy that an archive has left there would be played next.
        before.Replace("JOURNAL.STOVASAVE", before.Read(Journal)!);
        var disk = before;
        for (var step = 1; step == 1 || disk.HasStopped; step++)
        {
            disk = before.Restart(step);
            // Left without a last save, so only the deletion itself touches the disk.
            using (var game = new SavedGame(disk)) game.Wait(game.Store.ClearAllData());
            var left = SavedGame.Look(disk.Restart());
            // A new farm or the whole old one. Half a deletion, such as "100 milk", would fail
            // here.
            Assert.True(left == "100 " || (disk.HasStopped && left == "70 milk"), $"After step {step}: {left}");
        }
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("", false)]
    [InlineData("a letter to a friend", false)]
    [InlineData("\u0003[1]", false)]
    [InlineData("\u007F{\"Money\":7", false)]
    public void ADamagedFileIsKeptAndEvenADamagedJournalReplacesIt(string content, bool hasJournal)
    {
        var disk = Saved("milk", 30);
        var damaged = Encoding.UTF8.GetBytes(content);
        disk.Write(PurseFile, damaged);
        // Cuts off the journal's last byte, so that it is damaged as well, though nearly all of it
        // is still there.
        if (!hasJournal) disk.Write(Journal, disk.Read(Journal)![..^1]);
        var game = new SavedGame(disk);
        // The purse's own file is useless in each case, so the 70 must come from the journal,
        // whole or cut.
        Assert.Equal("70 milk", game.ToString());
        game.Buy("eggs", 1);
        var errors = game.CloseWithErrors();
        Assert.Contains(PurseFile + ".broken", errors, StringComparison.Ordinal);
        Assert.Equal(!hasJournal, errors.Contains(Journal + ".broken", StringComparison.Ordinal));
        // The damaged bytes are kept exactly as they were, for whoever wants to rescue something.
        Assert.Equal(damaged, disk.Read(PurseFile + ".broken"));
        // Without the journal only the records' own files are left, so they must have been written
        // anew.
        disk.Delete(Journal);
        Assert.EndsWith("milk+eggs", SavedGame.Look(disk));
    }

    [Fact]
    public void AGameThatIsClosedWhileItLoadsChangesNothing()
    {
        var disk = Saved("milk", 30);
        using (var game = new TestHost(disk: disk))
        {
            OutsideServices.Current.Accounts = new KnownPlayer("ann");
            Assert.True(AuthService.Instance.LoadingAwait().IsCompletedSuccessfully);
            var loading = StovanicSave.Instance.LoadingAwait();
            // Quits while the store is still loading. Saving the half-loaded state now would
            // replace the farm with an empty one.
            game.Host.Application.Quit();
            Assert.False(loading.IsCompleted);
        }
        Assert.Equal("70 milk", SavedGame.Look(disk));
    }

    [Fact]
    public void OnlyARestartInPlaceWaitsForASlowDisk()
    {
        using var game = new SavedGame(new MemoryDisk());
        using var disk = new ManualResetEventSlim();
        // Keeps the disk busy until Set is called, so the save below is still waiting when the
        // store is destroyed.
        _ = DiskWork.Run(disk.Wait);
        game.Buy("milk", 30);
        game.Store.SaveAll(SaveType.FileSystem);
        game.Store.DestroyInstance();
        // Loading in place has to wait for that save. Reading at once would find an empty disk and
        // give "100 ".
        var loading = game.Store.LoadingAwait();
        disk.Set();
        game.Wait(loading);
        Assert.Equal("70 milk", game.ToString());
    }

    [Fact]
    public void RecordsAreBroughtToTheirPresentFormOnce()
    {
        var disk = new MemoryDisk();
        // Start returns what this start did and leaves the given version behind for the next one.
        // So the 0.0.9 set here shows up in the second line, and the 99.0 set there makes the
        // third start change nothing.
        Assert.Equal("created, migrated, from form 0 to 2", Start("0.0.9"));
        Assert.Equal("loaded, created, from game 0.0.9", Start("99.0"));
        Assert.Equal("loaded, created", Start("99.0"));

        string Start(string nextVersion)
        {
            var game = new SavedGame(disk);
            game.Store.GetData<OwnStovanicSaveData>()!.SaveVersion = nextVersion;
            var lines = string.Join(", ", game.Store.GetData<Diary>()!.Lines);
            game.Close();
            return lines;
        }
    }

    [Fact]
    public void WhatOnlyAnotherVersionKnowsIsKept()
    {
        const string later = "Farm.Later.stovasave";
        var disk = new MemoryDisk();
        disk.Replace(later, BinarySaveFormat.Write("{}"));
        // This session knows no such record, but carries its file along into the journal.
        new SavedGame(disk).Close();
        disk.Delete(later);
        // With its own file gone, the record can only come back from the journal.
        new SavedGame(disk).Close();
        Assert.Equal("{}", BinarySaveFormat.Read(disk.Read(later)!));
    }

    [Fact]
    public void ContentFindsARecordByItsClass()
    {
        var game = new SavedGame(new MemoryDisk());
        Assert.Same(game.Purse, game.Store.GetSaveInfoByType(typeof(Purse)));
        Assert.Null(game.Store.GetSaveInfoByType(null));
        Assert.Null(game.Store.GetSaveInfoByType(typeof(string)));
        // Null gives null without a word in this check, while a class that is no record is also
        // reported.
        Assert.Contains("System.String must derived from SaveData", game.CloseWithErrors(), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData(61, true, "70 milk")]
    [InlineData(5, false, "70 milk")]
    [InlineData(5, true, "100 ")]
    public void ACrashCostsAMinuteAtMostAndNothingFromBeforeThePlayerLookedAway(int seconds, bool hasFocus, string left)
    {
        var disk = new MemoryDisk();
        // Ends through Dispose, so nothing is saved on the way out, as in a crash.
        using (var game = new SavedGame(disk))
        {
            game.Buy("milk", 30);
            // After 61 seconds the regular save has run. After 5 it has not, and only losing the
            // focus makes the game save early.
            Application.SetFocus(hasFocus);
            game.Play(seconds);
        }
        Assert.Equal(left, SavedGame.Look(disk));
    }

    [Fact]
    public void ThePlayerIsToldOnceThatTheDiskTakesNothing()
    {
        var disk = new MemoryDisk();
        var game = new SavedGame(disk);
        var told = 0;
        game.Store.OnSaveFailedEvent += () => told++;
        // Full, free, full again: several saves fail within each 200 seconds, but the player hears
        // of it once, and again only after a save has worked in between.
        foreach (var isFull in new[] { true, false, true })
        {
            disk.IsFull = isFull;
            game.Play(200);
        }
        Assert.Equal(2, told);
        Assert.Contains("NO SPACE", game.CloseWithErrors(), StringComparison.Ordinal);
    }

    [Fact]
    public void WhatCouldNotBeReadIsKeptAsItWas()
    {
        // The file itself is sound, but its text does not fit the record, since money is no number
        // here. It must be put aside all the same, not overwritten.
        const string text = """{"Money":"many"}""";
        var disk = new MemoryDisk();
        disk.Replace(PurseFile, BinarySaveFormat.Write(text));
        new SavedGame(disk).Close();
        Assert.Equal(text, BinarySaveFormat.Read(disk.Read(PurseFile + ".broken")!));
    }

    /// <summary>A virus scanner holds the file, or a network drive answers late.</summary>
    [Theory]
    [InlineData("everything")]
    [InlineData("the journal")]
    [InlineData("the purse, without a journal")]
    [InlineData("the whole folder")]
    public void AFarmThatCannotBeReadAtTheStartIsWrittenOverByNone(string held)
    {
        var saved = Saved("milk", 30);
        // A drive that is not there yet: an empty disk that takes nothing. The farm appears on it
        // only later.
        var disk = held == "the whole folder" ? new MemoryDisk { IsFull = true } : saved;
        if (held == "the purse, without a journal") disk.Delete(Journal);
        disk.Holds = name => held == "everything" || name == (held == "the journal" ? Journal : PurseFile);
        var game = new SavedGame(disk);
        // Longer than the minute between saves, so the game tries to save while the old farm
        // cannot be read.
        game.Play(62);
        disk.Holds = static _ => false;
        disk.IsFull = false;
        if (held == "the whole folder") disk.Write(Journal, saved.Read(Journal)!);
        // Another round of saving, now that the files can be read and the old farm can be found.
        game.Play(62);
        var farms = game.Store.Others.FindKept().Select(static farm => farm.Texts[nameof(Purse)] + farm.Texts[nameof(Barn)]).ToList();
        // The records' own files held all that the journal did.
        if (held == "the journal") Assert.Equal(("70 milk", 0), (game.ToString(), farms.Count));
        else Assert.Matches("70.*milk", Assert.Single(farms));
        // The player is told of a found farm exactly when one was kept.
        Assert.Equal(farms.Count > 0, game.Store.TakeNotices().HasFlag(SaveNotices.Found));
        var played = game.ToString();
        game.CloseWithErrors();
        // Keeping the old farm must not cost what was played meanwhile.
        Assert.Equal(played, SavedGame.Look(disk.Restart()));
    }

    /// <summary>Only the journal can be read again, after it was given up and before the next save.</summary>
    [Fact]
    public void AFarmThatIsFoundLateIsFoundWhole()
    {
        var disk = Saved("milk", 30);
        // Holds exactly these two names. Once the journal is given up and renamed, its new name is
        // free to be read.
        disk.Holds = static name => name is Journal or PurseFile;
        var game = new SavedGame(disk);
        game.Play(300);
        var farm = Assert.Single(game.Store.Others.FindKept()).Texts;
        // The purse's own file is held to the end, so its 70 can only come from the journal.
        Assert.Contains("70", farm[nameof(Purse)], StringComparison.Ordinal);
        game.CloseWithErrors();
    }

    /// <summary>A part of the disk is broken for good: nobody waits for it for ever.</summary>
    [Fact]
    public void WhatCanNeverBeReadIsPutAsideAfterSomeMinutes()
    {
        var disk = Saved("milk", 30);
        // Holds every name that begins like the journal, so it stays unreadable even after it is
        // put aside.
        disk.Holds = static name => name.StartsWith(Journal, StringComparison.Ordinal);
        var game = new SavedGame(disk);
        // The records' own files can be read, so the game goes on from 70 milk.
        game.Buy("eggs", 20);
        game.Play(300);
        game.CloseWithErrors();
        Assert.Contains(Journal + ".broken", disk.List());
        // The disk was mended after all.
        var later = new SavedGame(disk.Restart());
        // The journal that was put aside holds the farm before the eggs. Once it can be read, it
        // is offered as a farm of its own and the current one goes on.
        Assert.Equal(("50 milk+eggs", SaveNotices.Found), (later.ToString(), later.Store.TakeNotices()));
        Assert.Contains("70", Assert.Single(later.Store.Others.FindKept()).Texts[nameof(Purse)], StringComparison.Ordinal);
        later.Close();
    }

    [Theory]
    [InlineData(PurseFile)]
    [InlineData(PurseFile, "Stovanic.Save.OwnStovanicSaveData.stovasave")]
    public void ALostRecordIsNoticedWhenThereIsNoJournal(params string[] lost)
    {
        var disk = Saved("milk", 30);
        disk.Delete(Journal);
        foreach (var name in lost) disk.Delete(name);
        var game = new SavedGame(disk);
        // The missing purse begins anew with 100 while the barn still has its milk. The loss must
        // be noticed even when the record about the save is gone too.
        Assert.Equal(("100 milk", SaveNotices.Lost), (game.ToString(), game.Store.TakeNotices()));
        game.Close();
    }

    [Fact]
    public void AnOlderCopyOfARecordIsNoticedWhenThereIsNoJournal()
    {
        var disk = Saved("milk", 30);
        var purse = disk.Read(PurseFile)!;
        var game = new SavedGame(disk);
        game.Buy("eggs", 20);
        game.Close();
        disk.Delete(Journal);
        // Puts back the purse from before the eggs, as a backup might: money from one save,
        // purchases from the next.
        disk.Write(PurseFile, purse);
        game = new SavedGame(disk);
        Assert.Equal(("70 milk+eggs", SaveNotices.PartlyOlder), (game.ToString(), game.Store.TakeNotices()));
        game.Close();
        disk.Delete(Journal);
        game = new SavedGame(disk);
        // The mixture was saved as a whole by the session before, so it is not reported again.
        Assert.Equal(SaveNotices.None, game.Store.TakeNotices());
        game.Close();
    }

    /// <summary>Two damages at once: in the journal, and in the own file of a record.</summary>
    [Theory]
    [InlineData("Diary", "70 milk")]
    [InlineData("Barn", "70 ")]
    [InlineData("Farm.Purse", "100 milk")]
    public void ADamagedJournalGivesBackWhatItStillHoldsWhole(string damaged, string left)
    {
        var disk = Saved("milk", 30);
        // Empties the own files of purse and barn, so that only the journal still has them. The
        // diary keeps its own file.
        foreach (var name in new[] { PurseFile, "Barn.stovasave" }) disk.Write(name, []);
        foreach (var isName in new[] { false, true })
        {
            var journal = disk.Read(Journal)!;
            var name = Encoding.UTF8.GetBytes(damaged + ".stovasave");
            // A letter of the name is another one, or the text and its length are lost.
            var start = journal.AsSpan().IndexOf(name);
            // Moves the first letter on by one, so "Barn" becomes "Carn" and belongs to no known
            // record.
            if (isName) journal[start]++;
            else journal.AsSpan(start + name.Length, 12).Clear();
            var copy = disk.Restart();
            copy.Write(Journal, journal);
            var game = new SavedGame(copy);
            // A diary lost in the journal still has its own file, so nothing is missing. Barn or
            // purse have no second copy left and begin anew: "70 " without purchases, or "100
            // milk" with a new purse.
            Assert.Equal((left, damaged == "Diary" ? SaveNotices.Restored : SaveNotices.Lost), (game.ToString(), game.Store.TakeNotices()));
            game.CloseWithErrors();
            // A misspelt name must not be taken for an unknown record and written out as a file.
            // When the name was left alone there is nothing to check, hence the empty list.
            Assert.DoesNotContain(Encoding.UTF8.GetString(journal, start, name.Length), isName ? copy.List() : []);
        }
    }

    [Fact]
    public void RecordsThatHaveChangedTheirNamesGetTheirsBack()
    {
        var disk = Saved("milk", 30);
        disk.Delete(Journal);
        // Swaps the files of purse and barn by way of a third name. Each must be recognised by
        // what it holds, since its name now points to the wrong record.
        disk.Rename(PurseFile, "other");
        disk.Rename("Barn.stovasave", PurseFile);
        disk.Rename("other", "Barn.stovasave");
        var game = new SavedGame(disk);
        Assert.Equal(("70 milk", SaveNotices.None), (game.ToString(), game.Store.TakeNotices()));
        game.Close();
    }

    [Fact]
    public void ADraftThatTheAdministratorHasLeftIsInNobodysWay()
    {
        var disk = Saved("milk", 30);
        disk.Write(Journal + ".new", [1]);
        // Marks the draft as somebody else's on this disk. The game must still get its save
        // through.
        disk.Foreign = Journal + ".new";
        var game = new SavedGame(disk);
        game.Buy("eggs", 20);
        game.Close();
        Assert.Equal("50 milk+eggs", SavedGame.Look(disk));
    }

    [Fact]
    public void WhatIsPutAsideOverwritesNothing()
    {
        var disk = Saved("milk", 30);
        for (var time = 1; time <= 3; time++)
        {
            disk.Write(Journal, [(byte)time]);
            var game = new SavedGame(disk);
            // Taking the notices also clears them, so the second call gives none.
            Assert.Equal(("70 milk", SaveNotices.Restored, SaveNotices.None), (game.ToString(), game.Store.TakeNotices(), game.Store.TakeNotices()));
            game.CloseWithErrors();
        }
        // Each damaged journal has its own name: .broken, .broken2 and .broken3 hold the bytes 1,
        // 2 and 3 in the order they came.
        Assert.Equal([1, 2, 3], new[] { "", "2", "3" }.Select(number => disk.Read(Journal + ".broken" + number)!.Single()));
    }

    /// <param name="isDated">Without its own file, the record about the save does not say how old the others are.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnOlderJournalIsPlayedAndTheNewerFarmIsKept(bool isDated)
    {
        var disk = Saved("milk", 30);
        var old = disk.Read(Journal)!;
        var game = new SavedGame(disk, static game => game.Time.Advance(TimeSpan.FromDays(5)));
        game.Buy("eggs", 20);
        game.Close();
        // Puts the old journal back beside the newer files of the records, as a restored backup
        // would.
        disk.Write(Journal, old);
        if (!isDated) disk.Delete("Stovanic.Save.OwnStovanicSaveData.stovasave");
        game = new SavedGame(disk, static game => game.Time.Advance(TimeSpan.FromDays(5)));
        // The journal wins although it is older, and the player is told.
        Assert.Equal(("70 milk", SaveNotices.Older), (game.ToString(), game.Store.TakeNotices()));
        game.Close();
        // The newer farm was put aside in the form of a journal, so renaming it is enough to play
        // it again.
        disk.Rename(Assert.Single(disk.List(), static name => name.Contains(".replaced-", StringComparison.Ordinal)), Journal);
        Assert.Equal("50 milk+eggs", SavedGame.Look(disk));
    }

    /// <summary>Two machines share the folder, and the game runs on both: each save of one replaces that of the other.</summary>
    [Fact]
    public void AFarmThatArrivesWhileTheGameRunsIsKept()
    {
        var disk = Saved("milk", 30);
        // The copy is the second machine. Its two sessions leave two journals, one with eggs and a
        // later one with eggs and hay.
        var (elsewhere, arriving) = (disk.Restart(), new List<byte[]>());
        foreach (var thing in new[] { "eggs", "hay" })
        {
            var other = new SavedGame(elsewhere);
            other.Buy(thing, 20);
            other.Close();
            arriving.Add(elsewhere.Read(Journal)!);
        }
        var game = new SavedGame(disk);
        // Lets this game write its own journal first, so that a foreign one can be told from it.
        game.Play(62);
        foreach (var farm in arriving)
        {
            disk.Replace(Journal, farm);
            game.Buy("wool", 1);
            game.Play(62);
            // Only the first arrival is announced; the second is kept without another notice.
            Assert.Equal(farm == arriving[0] ? SaveNotices.Elsewhere : SaveNotices.None, game.Store.TakeNotices());
        }
        // One farm is kept, not two: the later one with hay takes the place of the earlier one,
        // whose eggs it contains.
        Assert.Contains("hay", Assert.Single(game.Store.Others.FindKept()).Texts[nameof(Barn)], StringComparison.Ordinal);
        game.Close();
        // This game's own farm went on regardless: 70 less two times 1 for wool.
        Assert.Equal("68 milk+wool+wool", SavedGame.Look(disk.Restart()));
    }

    /// <summary>An archive has changed its letters, or the machine stopped before its draft was renamed.</summary>
    [Theory]
    [InlineData("JOURNAL.STOVASAVE")]
    [InlineData(Journal + ".new")]
    public void AJournalWithAnotherNameIsFound(string name)
    {
        var disk = new MemoryDisk();
        disk.Replace(name, Saved("milk", 30).Read(Journal)!);
        Assert.Equal("70 milk", SavedGame.Look(disk));
    }

    /// <summary>A backup program may leave a folder where the game has a file.</summary>
    [Theory]
    [InlineData(Journal)]
    [InlineData(PurseFile)]
    [InlineData(Journal + ".new")]
    public void AFolderInPlaceOfAFileIsPutAside(string name)
    {
        using var folder = new TestFolder();
        // The inner folder shows at the end that everything inside was moved along, not deleted.
        Directory.CreateDirectory(folder.PathOf($"{name}/inner"));
        var game = new SavedGame(new FolderDisk(folder.Path));
        game.Buy("milk", 30);
        game.Close();
        Assert.Equal("70 milk", SavedGame.Look(new FolderDisk(folder.Path)));
        Assert.True(Directory.Exists(folder.PathOf($"{name}.broken/inner")));
    }

    [Fact]
    public void WhileAnybodyObjectsNothingIsSaved()
    {
        var disk = new MemoryDisk();
        var game = new SavedGame(disk);
        game.Buy("milk", 30);
        game.Store.IsSaveAvailable.SetValue("auth", false);
        // Completes at once, without waiting for the objection to go away.
        Assert.True(game.Store.SaveAllAsync(SaveType.All).IsCompleted);
        game.Close();
        Assert.Equal("100 ", SavedGame.Look(disk));
    }

    [Fact]
    public void ASaveThatWasAskedForMeanwhileFollows()
    {
        var disk = new MemoryDisk();
        using (var game = new SavedGame(disk))
        {
            game.Store.IsSaveAvailable.SetValue("auth", false);
            game.Buy("milk", 30);
            // Asked for while saving is not allowed. The request must be remembered, not dropped.
            game.Store.SaveSoon();
            game.Play(2);
            game.Store.IsSaveAvailable.RemoveValue("auth");
            // The session lasts only 4 seconds and ends without a last save, so neither the
            // regular save nor closing can be what wrote the milk.
            game.Play(2);
        }
        Assert.Equal("70 milk", SavedGame.Look(disk.Restart()));
    }

    /// <summary>
    /// Plays one closed session with a single purchase, so the disk it returns holds both the
    /// journal and the records' own files.
    /// </summary>
    private static MemoryDisk Saved(string station, int price)
    {
        var disk = new MemoryDisk();
        var game = new SavedGame(disk);
        game.Buy(station, price);
        game.Close();
        return disk;
    }

    /// <summary>No record of the game, since it is generic.</summary>
    [SaveName("Shore.Purse")]
    private sealed class Forgetful<T> : StovanicSaveData
    {
        [StovanicSave] public T? Shells { get; set; }

        /// <summary>
        /// Can be set but has no mark, which is the mistake the first test expects to be named.
        /// </summary>
        public int Milk { get; set; }

        /// <summary>
        /// Calculated from Milk, so there is no value of its own to lose.
        /// </summary>
        public int Twice => Milk * 2;
    }
}
