/*
 * Plays whole games against disks in memory to check how farms move between data folders and
 * accounts. Desk and kitchen are two folders, and the games opened on them share one disk of
 * accounts, as Open arranges. A typical test sets the coins as a mark by which to recognise a
 * farm, signs in, saves, closes the game and opens another at a later hour to see which farm is
 * there. Logging in and saving take frames, so the helpers step the game after starting them.
 */
using Farmstead.Account;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Account;

/// <summary>Two data folders on one computer, whose games share the accounts.</summary>
[Collection(RunningGame.Name)]
public sealed class AccountTests
{
    private readonly MemoryDisk _accounts = new();
    private readonly MemoryDisk _desk = new();
    private readonly MemoryDisk _kitchen = new();

    /// <summary>
    /// Read anew at each use instead of being kept in a field, because a test may open several
    /// games one after another.
    /// </summary>
    private static LocalAccounts Accounts => LocalAuthProvider.Instance.Accounts!;

    [Fact]
    public void AFarmMovesFromOneFolderToTheOther()
    {
        using (var game = Open(_desk))
        {
            CoinsCurrencyHandler.Instance.SetResource(123, ResourceChangeInfo.EmptyCollect);
            SignIn(game, Accounts.Create("Clover"));
            // A new account takes the farm along.
            Assert.Equal((123, true, "Clover"), (CoinsCurrencyHandler.Instance.Balance, AuthService.Instance.IsSignedIn.Value, Accounts.Current!.Name));
            Save(game);
        }
        // The other folder, an hour later: it has a farm of its own, but sees the account that was
        // made from the desk.
        using (var game = Open(_kitchen, hour: 1))
        {
            CoinsCurrencyHandler.Instance.SetResource(7, ResourceChangeInfo.EmptyCollect);
            var clover = Assert.Single(Accounts.List());
            // The farm in an account can be looked at before anybody signs in to it.
            Assert.Equal("meadow_1", SavedFarm.Find(clover)!.Level!.LevelInfoExt!.Name);
            SignIn(game, clover);
            // An account with a farm of its own brings that one. The other is kept, and no later one overwrites it.
            Assert.Equal(123, CoinsCurrencyHandler.Instance.Balance);
            Assert.Single(_kitchen.List(), static file => file.Contains(".replaced-", StringComparison.Ordinal));
            CoinsCurrencyHandler.Instance.SetResource(200, ResourceChangeInfo.EmptyCollect);
            Save(game);
        }
        // Nobody signs in here. The desk still belongs to the account and on opening takes up the
        // newer farm that the kitchen saved there.
        using (Open(_desk, hour: 2)) Assert.Equal(200, CoinsCurrencyHandler.Instance.Balance);
    }

    /// <summary>The farm goes on behind the welcome. Nothing of it is lost, nor gets into an account that has a farm of its own.</summary>
    [Theory]
    [InlineData(false, false, 518)]
    [InlineData(false, true, 518)]
    [InlineData(true, false, 123)]
    [InlineData(true, true, 123)]
    public void WhatComesInDuringTheWelcomeCounts(bool hasFarm, bool quits, int coins)
    {
        // Gives the account a farm of its own, made in another folder, so that signing in has to
        // put the desk's farm aside.
        if (hasFarm)
        {
            using var before = Open(_kitchen);
            CoinsCurrencyHandler.Instance.SetResource(123, ResourceChangeInfo.EmptyCollect);
            SignIn(before, Accounts.Create("Clover"));
            Save(before);
        }
        using (var game = Open(_desk, hour: 1))
        {
            CoinsCurrencyHandler.Instance.SetResource(160, ResourceChangeInfo.EmptyCollect);
            LocalAuthProvider.Instance.Choose(hasFarm ? Assert.Single(Accounts.List()) : Accounts.Create("Clover"));
            // With a result the login ends in a welcome window, which stays open during the next
            // lines. The task is dropped because it can go on only while the test steps the game.
            _ = AuthService.Instance.ProcessLogin(LocalAuthProvider.Instance, withResult: true);
            game.Host.Step(30);
            // This change comes while the welcome is open. A new account has to take it along,
            // 518, while an account with its own farm must keep its 123 and not be overwritten by
            // the save that follows.
            CoinsCurrencyHandler.Instance.SetResource(518, ResourceChangeInfo.EmptyCollect);
            Save(game);
            // Quitting leaves the welcome unanswered, so the outcome has to be settled without its
            // being closed; it is checked on reopening below.
            if (quits) game.Host.Host.Application.Quit();
            else
            {
                ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<AuthSuccessPopup>().Single().CloseInteract();
                game.Host.Step(5);
                game.StepUntilPlayable();
                Assert.Equal(coins, CoinsCurrencyHandler.Instance.Balance);
            }
        }
        using (Open(_desk, hour: 2)) Assert.Equal(coins, CoinsCurrencyHandler.Instance.Balance);
    }

    [Fact]
    public void ANewAccountGetsANameOfItsOwn()
    {
        using var game = Open(_desk);
        var template = Content.Load<NewAccountPopup>("Accounts/New")!;
        var made = new List<string>();
        foreach (var isEmptied in new[] { false, true, false })
        {
            // The callback notes the name and does not sign in. The accounts are made all the
            // same, which is why the next window has to come up with another name.
            var popup = ScreensManager.Instance.ShowPopup(template, new AccountPopupShowInfo { SignIn = account => made.Add(account.Name) });
            game.Host.Step(10);
            if (isEmptied)
            {
                popup.Object.GetBelow<InputFieldUniversal>().Single().Text = "";
                // The first press only brings a name.
                game.Hand.Click(popup.Object.Find("make")!);
            }
            game.Press(popup.Object.Find("make")!, 1);
        }
        Assert.Equal(["Robin", "Robin 2", "Robin 3"], made);
    }

    [Fact]
    public void WhoeverMakesAnAccountOnAFullDiskReadsOfIt()
    {
        using var game = Open(_desk);
        // The callback is where a new account would arrive, so reaching it fails the test.
        var popup = ScreensManager.Instance.ShowPopup(Content.Load<NewAccountPopup>("Accounts/New")!, new AccountPopupShowInfo { SignIn = static _ => Assert.Fail("There is no account.") });
        game.Host.Step(10);
        // The disk fills up after the window has opened, so the first thing to fail is making the
        // account. The window stays open for another try, and a notice tells the reason.
        _accounts.IsFull = true;
        game.Press(popup.Object.Find("make")!);
        Assert.Equal((true, true), (popup.IsActive, ToastManager.IsNoticeShown));
    }

    [Fact]
    public void TheWindowsOfAccountsAnswerWhileTheirFolderDoesNot()
    {
        using var game = Open(_desk);
        SignIn(game, Accounts.Create("Clover"));
        // From here on the accounts' disk gives no answer. Windows still have to open and close,
        // and the deletion has to fail visibly instead of waiting on.
        _accounts.IsSilent = true;
        var accounts = ScreensManager.Instance.ShowPopup(Content.Load<AuthPopup>("Accounts/Popup")!);
        game.Host.Step(10);
        game.Press(accounts.Object.Find("new")!, 1);
        Window<NewAccountPopup>().CloseInteract();
        game.Host.Step(10);
        game.Press(accounts.Object.Find("delete")!, 1);
        var deletion = Window<DeleteAccountConfirmPopup>();
        game.Press(deletion.Object.Find("yes")!, 2);
        Assert.True(deletion.Object.Find("failing")!.ActiveInHierarchy);
        Assert.StartsWith("Delete account failed. ", Assert.Single(game.Host.TakeErrors()));

        _accounts.IsSilent = false;
        ScreensManager.Instance.CloseAllPopups();
        game.Host.Step(10);
        ScreensManager.Instance.ShowPopup(Content.Load<AuthPopup>("Accounts/Popup")!);
        game.Host.Step(10);
        // One list with one row: answers that came late have added nothing twice, and the account
        // that could not be deleted is still there.
        Assert.Single(Window<AuthPopup>().Object.GetBelow<LocalAccountsUiElement>());
        Assert.Single(Window<AuthPopup>().Object.GetBelow<LocalAccountRow>());
    }

    [Fact]
    public void ADoubleClickMakesNoAccountUnasked()
    {
        using var game = Open(_desk);
        SignIn(game, Accounts.Create("Clover"));
        var accounts = ScreensManager.Instance.ShowPopup(Content.Load<AuthPopup>("Accounts/Popup")!);
        game.Host.Step(10);
        // The place is noted before the first press. The second click goes to the same spot,
        // whatever window lies there by then.
        var button = Hand.MiddleOf(accounts.Object.Find("new")!);
        game.Press(button, 0.1);
        game.Hand.Click(button);
        Assert.NotNull(Window<NewAccountPopup>());
        Assert.Single(Accounts.List());
    }

    /// <summary>The button that signs out soon signs in again, in the same place.</summary>
    [Fact]
    public void ADoubleClickOnSignOutOnlySignsOut()
    {
        using var game = Open(_desk);
        SignIn(game, Accounts.Create("Clover"));
        var accounts = ScreensManager.Instance.ShowPopup(Content.Load<AuthPopup>("Accounts/Popup")!);
        game.Host.Step(10);
        var row = accounts.Object.GetBelow<LocalAccountRow>().Single().Object;
        game.Hand.Click(row.Find("sign")!);
        // Waits until the row no longer shows the account as the current one, which is when its
        // button changes meaning. The limit of 20 keeps a sign-out that does not happen from
        // looping for ever.
        for (var i = 0; i < 20 && row.Find("now")!.ActiveInHierarchy; i++) game.Host.Step();
        game.Press(row.Find("sign")!);
        // Had the second press signed in again, another window could lie on top by now.
        Assert.Equal(accounts, ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<PopupBase>().First());
    }

    [Fact]
    public void WhoeverSignsOutLeavesTheFarmInTheAccount()
    {
        using var game = Open(_desk);
        CoinsCurrencyHandler.Instance.SetResource(123, ResourceChangeInfo.EmptyCollect);
        var clover = Accounts.Create("Clover");
        SignIn(game, clover);
        // The coins were changed before signing in and not saved by hand, so the account's 123 has
        // to come from signing in and out.
        _ = AuthService.Instance.SignOut();
        game.Host.Step(20);
        Assert.Equal((false, false), (AuthService.Instance.IsSignedIn.Value, ScreensManager.Instance.IsUiBlocked));
        // This belongs to the farm that is played without the account. Signing in again must bring
        // back 123, not this 5.
        CoinsCurrencyHandler.Instance.SetResource(5, ResourceChangeInfo.EmptyCollect);
        Save(game);
        SignIn(game, clover);
        Assert.Equal(123, CoinsCurrencyHandler.Instance.Balance);
    }

    /// <summary>Where the machine stops on the way back, both farms are there: the tests of saving try that.</summary>
    [Theory]
    [InlineData("here", 500, 123)]
    [InlineData("account", 123, 500)]
    public void WhoeverHasPlayedOnWithoutTheAccountSeesWhichFarmIsNewerAndCanGoBackToTheOther(string choice, int played, int putAside)
    {
        using (var game = Open(_desk))
        {
            CoinsCurrencyHandler.Instance.SetResource(123, ResourceChangeInfo.EmptyCollect);
            SignIn(game, Accounts.Create("Clover"));
            _ = AuthService.Instance.SignOut();
            game.Host.Step(20);
            // Played on after signing out, so the folder's farm with 500 is newer than the
            // account's with 123, and signing in has to ask which one to keep.
            CoinsCurrencyHandler.Instance.SetResource(500, ResourceChangeInfo.EmptyCollect);

            PressInAccounts<LocalAccountRow>(game, "sign");
            var cards = Window<AccountFarmPopup>().Object.GetBelow<FarmCard>();
            // The card of the farm played here comes first and is the one marked as newest.
            Assert.Equal([true, false], cards.Select(static card => card.Object.Find("newest")!.ActiveInHierarchy));
            game.Press(cards.Single(card => card.Object.Name == choice).Button.Object, 3);
            Window<AuthSuccessPopup>().CloseInteract();
            game.Host.Step(5);
            game.StepUntilPlayable();
            Assert.Equal((played, "Clover"), (CoinsCurrencyHandler.Instance.Balance, Accounts.Current?.Name));

            // The farm that was not chosen is listed in the accounts window. Going back to it
            // swaps the two.
            PressInAccounts<KeptFarmRow>(game, "words");
            game.Press(Window<KeptFarmPopup>().Object.Find("account")!.Get<FarmCard>()!.Button.Object, 3);
            game.StepUntilPlayable();
            // After the swap no farm in the account is left to decide about, and exactly one is
            // kept aside: the one just left. Going back must neither lose it nor pile up copies.
            Assert.Equal((putAside, null), (CoinsCurrencyHandler.Instance.Balance, StovanicSave.Instance.Others.InAccount));
            Assert.Single(StovanicSave.Instance.Others.FindKept());
            Save(game);
        }
        // The other folder receives the farm that was gone back to, so the swap has reached the
        // account and not just the desk.
        using (var game = Open(_kitchen, hour: 1))
        {
            SignIn(game, Assert.Single(Accounts.List()));
            Assert.Equal(putAside, CoinsCurrencyHandler.Instance.Balance);
        }
    }

    [Fact]
    public void AFarmThatWasPutAsideIsStillFoundWhenOthersHaveTakenTurns()
    {
        using var game = Open(_desk);
        LocalAccount[] others = [Accounts.Create("Clover"), Accounts.Create("Basil")];
        foreach (var other in others) SignIn(game, other);
        _ = AuthService.Instance.SignOut();
        game.Host.Step(20);
        // Marks the farm that belongs to no account, so that it can be told from the others after
        // the turns.
        CoinsCurrencyHandler.Instance.SetResource(123, ResourceChangeInfo.EmptyCollect);
        // Switches between the two accounts six times. The first switch puts the marked farm
        // aside, and the later ones must not push it out.
        for (var turn = 0; turn < 6; turn++) SignIn(game, others[turn % 2]);
        var accounts = ScreensManager.Instance.ShowPopup(Content.Load<AuthPopup>("Accounts/Popup")!);
        game.Host.Step(10);
        Assert.Contains(accounts.Object.GetBelow<KeptFarmRow>(), static row => row.Object.GetBelow<Text>().Any(static text => text.Value.Contains("123", StringComparison.Ordinal)));
    }

    /// <summary>The first game died before its farm got into the account, and the second was played meanwhile.</summary>
    [Theory]
    [InlineData("here", 300)]
    [InlineData("account", 200)]
    public void WhoHasPlayedInTwoPlacesSeesBothFarmsAndChooses(string choice, int coins)
    {
        using (var game = Open(_desk))
        {
            CoinsCurrencyHandler.Instance.SetResource(123, ResourceChangeInfo.EmptyCollect);
            SignIn(game, Accounts.Create("Clover"));
            CoinsCurrencyHandler.Instance.SetResource(300, ResourceChangeInfo.EmptyCollect);
            // Saves to the folder alone, as if the game had ended before the account was reached:
            // the desk then has 300 while the account still has 123.
            StovanicSave.Instance.SaveAll(SaveType.FileSystem);
        }
        using (var game = Open(_kitchen, hour: 1))
        {
            SignIn(game, Assert.Single(Accounts.List()));
            Assert.Equal(123, CoinsCurrencyHandler.Instance.Balance);
            CoinsCurrencyHandler.Instance.SetResource(200, ResourceChangeInfo.EmptyCollect);
            // This one does reach the account, so the account's 200 and the desk's 300 have both
            // gone on from the same 123.
            Save(game);
        }
        using (var game = Open(_desk, hour: 2))
        {
            // Nobody signs in here: the desk remembers its account, and the question about the two
            // farms comes up by itself.
            game.Host.Step(30);
            var popup = ScreensManager.Instance.GetScreen<FarmChoicePopup>()!;
            Assert.True(popup.IsActive);
            var cards = popup.Object.GetBelow<FarmCard>();
            // The farm of this folder is first, the account's second.
            Assert.Equal(["300", "200"], cards.Select(static card => card.Object.GetBelow<Text>().Single(static text => text.Object.Name == "amount").Value));
            var button = cards.Single(card => card.Object.Name == choice).Button;
            game.Press(button.Object, 3);
            game.StepUntilPlayable();
            Assert.Equal((coins, null), (CoinsCurrencyHandler.Instance.Balance, StovanicSave.Instance.Others.InAccount));
            Save(game);
        }
        // The chosen farm has to arrive in the other folder as well, without a further question.
        using (Open(_kitchen, hour: 3)) Assert.Equal(coins, CoinsCurrencyHandler.Instance.Balance);
    }

    /// <summary>The last place of a location is finished while the player drives to the next one.</summary>
    [Theory]
    [InlineData(3, 0, "4-1", false)]
    [InlineData(9, 0, "4-1", true)]
    [InlineData(3, 4, "5-1", false)]
    [InlineData(5, 4, "4-1", true)]
    public void AFarmSaysHowFarItIs(int location, int level, string number, bool isSecondRound)
    {
        using var game = Open(_desk);
        // Both indexes count from 0 and the shown number from 1, so (3, 0) is "4-1". At (3, 4) the
        // last place of the location is done, which shows as the start of the next, "5-1". After
        // (5, 4) the count goes on at "4-1" in the second round.
        var progress = new LevelProviderSave { CurrentLocationIndex = location, CurrentLocationLevelIndex = level };
        var record = new StovanicSaveInfo(new LevelsSaveDataMain { Datas = { [LevelsSaveDataMain.DefaultLevelKey] = progress } });
        // Builds the kept farm from a single record, by its key and JSON, so the window can be
        // tried at a given progress without playing or saving.
        var farm = new KeptFarm("", new Dictionary<string, string> { [record.Key] = record.GetSaveJSON() });
        var popup = ScreensManager.Instance.ShowPopup(Content.Load<KeptFarmPopup>("Accounts/GoBack")!, new KeptFarmPopupShowInfo { Farm = farm });
        var card = popup.Object.Find("account")!;
        Assert.Equal((number, isSecondRound), (card.Find("number")!.Get<Text>()!.Value, card.Find("round")!.Active));
        if (isSecondRound) Assert.Equal("Round 2", card.Find("round")!.GetBelow<Text>().Single().Value);
    }

    /// <summary>
    /// Hands the shared accounts to the game as it starts. The hour sets its clock later, so that
    /// what it saves is newer than what an earlier game left behind.
    /// </summary>
    private StartedGame Open(MemoryDisk disk, int hour = 0) =>
        new(() => OutsideServices.Current.KeepAccountsIn(_accounts), disk, later: TimeSpan.FromHours(hour));

    /// <summary>
    /// Fails unless exactly one window of this type is open, so it also checks that a window has
    /// not come up twice.
    /// </summary>
    private static T Window<T>() where T : PopupBase => ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<T>().Single();

    /// <summary>
    /// Opens the accounts window and presses the named part of its row. There has to be exactly one
    /// row of this type, or the test ends here.
    /// </summary>
    private static void PressInAccounts<TRow>(StartedGame game, string name) where TRow : Component
    {
        var accounts = ScreensManager.Instance.ShowPopup(Content.Load<AuthPopup>("Accounts/Popup")!);
        game.Host.Step(10);
        game.Press(Assert.Single(accounts.Object.GetBelow<TRow>()).Object.Find(name)!, 3);
    }

    private static void Save(StartedGame game)
    {
        // Writes to the folder and the account. The work goes on after the call returns, so the
        // game gets frames to finish it before a test closes it or looks at the result.
        StovanicSave.Instance.SaveAll(SaveType.All);
        game.Host.Step(20);
    }

    private static void SignIn(StartedGame game, LocalAccount account)
    {
        // The account has to be chosen first, because the login signs in whichever one the
        // provider holds. Without a result there is no welcome window to close.
        LocalAuthProvider.Instance.Choose(account);
        _ = AuthService.Instance.ProcessLogin(LocalAuthProvider.Instance, withResult: false);
        game.Host.Step(30);
        // Signing in may bring another farm, so the helper returns when the game can be played
        // again, and then makes sure that the login took.
        game.StepUntilPlayable();
        Assert.Equal(account, Accounts.Current);
    }
}
