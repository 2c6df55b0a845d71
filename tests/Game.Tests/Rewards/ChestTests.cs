using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Rewards;

/// <summary>Chests in the hand of a player, who presses on until there is nothing more to press.</summary>
[Collection(RunningGame.Name)]
public sealed class ChestTests : IDisposable
{
    private static readonly ResourceChangeInfo Won = new("test");

    private readonly MemoryDisk _disk = new();
    private StartedGame _game;

    public ChestTests() => _game = new StartedGame(disk: _disk);

    private static ChestsHandler Chests => ChestsHandler.Instance;

    private static ChestTovraRewardPopup Popup => ScreensManager.Instance.GetScreen<ChestTovraRewardPopup>()!;

    /// <summary>What the player has beyond what everybody has.</summary>
    private static int Pieces => LocalSkinsHandler.Instance.Handlers.Append<ISkinHandler>(BlueprintHandler.Instance)
        .SelectMany(static store => store.PurchasedSkinEntities.Values).SelectMany(static alike => alike).Where(static piece => !piece.Reward.IsDefault)
        .Sum(static piece => piece.SaveData is BlueprintExtendData blueprint ? blueprint.Count : 1);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ChestsBoughtWhileOneIsOpenedFollowInTheirOrder()
    {
        Buy("Golden");
        Buy("Wooden");
        Buy("Painted");
        Assert.Equal((3, "Golden chest"), (Chests.Count.Value, Title));
        Finish();
        Assert.Equal((2, "Wooden chest"), (Chests.Count.Value, Title));
        Finish();
        Assert.Equal((1, "Painted chest"), (Chests.Count.Value, Title));
        Finish();
        Assert.Equal((0, false), (Chests.Count.Value, Chests.IsChestShowing));
        Assert.InRange(Pieces, 11, 12);
    }

    /// <summary>Before the chest is opened it is still there; from the press on, everything in it is the player's.</summary>
    [Theory]
    [InlineData(false, 1, 0)]
    [InlineData(true, 0, 4)]
    public void WhoLeavesLosesNothing(bool isOpened, int chests, int pieces)
    {
        Buy("Painted");
        if (isOpened) Press();
        _game.Host.Host.Application.Quit();
        _game.Dispose();
        _game = new StartedGame(disk: _disk.Restart());
        Assert.Equal((chests, pieces), (Chests.Count.Value, Pieces));
        Chests.AllShow.Show(canClose: false);
        if (!isOpened) Finish();
        Assert.Equal((0, 4), (Chests.Count.Value, Pieces));
    }

    /// <summary>Neither another look nor another start draws anew.</summary>
    [Fact]
    public void AClosedChestKeepsWhatLiesInIt()
    {
        Buy("Golden");
        var seen = See();
        for (var look = 0; look < 6; look++)
        {
            if (look == 3)
            {
                _game.Host.Host.Application.Quit();
                _game.Dispose();
                _game = new StartedGame(disk: _disk.Restart());
            }
            else Popup.CloseInteract();
            _game.Host.Step(20);
            Chests.AllShow.Show(canClose: true);
            _game.Host.Step(20);
            Assert.Equal(seen, See());
        }

        static string See() => string.Join(' ', Popup.Chest!.Rewards.Select(static thing => $"{thing.Reward.Id} {thing.Value}"));
    }

    /// <summary>The counter is covered: what comes with a chest has landed before the chest is seen.</summary>
    [Fact]
    public void NothingFliesAcrossAChest()
    {
        var landed = 0;
        var flight = CurrencyAnimationSpawnInfo.Default with { AnimationCallback = () => landed++ };
        new CommonRewardEntity(MoneyGame.Reward("Gems"), 5).TryPlayAnimation(new RewardAnimationInfo(RewardCollectType.Callback, Won), flight);
        var air = ScreensManager.Instance.CurrenciesController.GetSpawnRoot(CurrencyAnimationSpawnType.Default)!;
        Assert.Equal((0, 3), (landed, air.Children.Count));
        Find("Wooden").Collect(Won);
        Chests.DefaultShow.Show(Find("Wooden"));
        Assert.Equal((true, 1, 0), (Chests.IsChestShowing, landed, air.Children.Count));
    }

    /// <summary>Whoever closes one chest does not want to see the others, but keeps them.</summary>
    [Fact]
    public void ChestsThatNobodyWantsToOpenWait()
    {
        Buy("Wooden");
        Buy("Wooden");
        Popup.CloseInteract();
        _game.Host.Step(20);
        Assert.Equal((2, false), (Chests.Count.Value, Chests.IsChestShowing));
        Chests.AllShow.Show(canClose: false);
        Finish();
        Finish();
        Assert.Equal((0, 4), (Chests.Count.Value, Pieces));
    }

    /// <summary>
    /// The notice comes once however many chests wait, and not at all when none does any more by the time that it could be read.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ANoticeSaysWhereClosedChestsWait(bool isOpened)
    {
        ToastManager.Instance.OtherSpeakers.Clear();
        Chests.AddResource(Find("Wooden"), Won);
        Buy("Wooden");
        ChestsHandler.TellWhereChestsWait();
        if (isOpened) for (var i = 0; i < 2; i++) Chests.RemoveResource(Find("Wooden"), Won);
        Popup.CloseInteract();
        _game.Host.Step(20);
        Assert.Equal(!isOpened, ToastManager.IsNoticeShown);
        _game.Host.Step(30);
        Assert.False(ToastManager.IsNoticeShown);
    }

    /// <summary>What lies in an open chest is the player's: nobody has to come back for the others.</summary>
    [Fact]
    public void WhoeverClosesAnOpenChestGoesOnToTheNext()
    {
        Buy("Golden");
        Buy("Wooden");
        Press();
        Popup.CloseInteract();
        _game.Host.Step(20);
        Assert.Equal((1, "Wooden chest", true), (Chests.Count.Value, Title, Chests.IsChestShowing));
    }

    /// <summary>One press opens all, and another one takes what lay in them. The chest that grows does so here, too.</summary>
    [Fact]
    public void AHeapOfChestsIsSoonOpened()
    {
        foreach (var name in (string[])["Sprout1", "Wooden", "Wooden", "Wooden", "Wooden"])
            Content.Load<RewardSO>("Chests/Kinds/" + name)!.Collect(ResourceChangeInfo.EmptyCollect);
        _game.Host.Step(20);
        ScreensManager.Instance.CloseAllPopups();
        _game.Host.Step(20);
        Assert.Equal(5, Chests.Count.Value);
        Chests.AllShow.Show(canClose: false);
        _game.Host.Step(20);
        Press();
        _game.Host.Step(40);
        Popup.Chest!.Object.Find("take")!.Get<Button>()!.Click();
        _game.Host.Step(20);
        Assert.Equal((0, 9, false), (Chests.Count.Value, Pieces, Popup.IsActive));
        Assert.Equal(1, StovanicSave.Instance.GetData<SpecialChestSaveData>()!.Exp.Value);
    }

    /// <summary>Whoever presses on while things fly out sees each of them once.</summary>
    [Fact]
    public void ImpatienceShowsNothingTwice()
    {
        for (var i = 0; i < 3; i++) Content.Load<RewardSO>("Chests/Kinds/Painted")!.Collect(ResourceChangeInfo.EmptyCollect);
        _game.Host.Step(20);
        ScreensManager.Instance.CloseAllPopups();
        _game.Host.Step(20);
        Chests.AllShow.Show(canClose: false);
        _game.Host.Step(20);
        var chest = Popup.Chest!.Object;
        chest.Find("open")!.Get<Button>()!.Click();
        for (var i = 0; i < 20; i++)
        {
            if (chest.Find("on") is { ActiveInHierarchy: true } on) on.Get<Button>()!.Click();
            _game.Host.Step(1);
        }
        Assert.Equal((Popup.Chest.Rewards.Count, true), (chest.Find("things")!.GetBelow<RewardView>().Count, chest.Find("take")!.ActiveInHierarchy));
    }

    /// <summary>A chest with two things, of which each has a ribbon that unrolls when the thing comes out.</summary>
    [Fact]
    public void WhatMovesOnAThingWaitsForItsTurn()
    {
        var card = Content.Load<RewardView>("Chests/Views/Card")!;
        var ribbon = Hand.MakeArea("ribbon", card.Object, new Vector2(10));
        ribbon.Add<DynamicUiElement>().With("animationsSettings", new List<UiTweenSettings> { new ScaleUiTweenSettings { Duration = 0.1f } });
        card.With("exts3", new List<RewardUiExt> { new AnimationInitRewardUiExt().With("animation", new DynamicShowHideUiElementsSequence().With("showAnimation", ribbon.Add<DynamicUiElementsSequence>())) });
        var chest = Content.Load<LocalChestReward>("Chests/Kinds/Sprout4")!;
        chest.Collect(Won);
        Chests.DefaultShow.Show(chest);
        _game.Host.Step(20);
        Popup.Chest!.Object.Find("open")!.Get<Button>()!.Click();
        var unrolled = new List<int>();
        for (var i = 0; i < 40; i++)
        {
            _game.Host.Step();
            var count = Popup.Chest.Object.GetBelow<RewardView>().Count(static view => view.Object.Find("ribbon")!.Transform.LocalScale.X >= 1);
            if (unrolled.Count == 0 || unrolled[^1] != count) unrolled.Add(count);
        }
        Assert.Equal([0, 1, 2], unrolled);
    }

    [Fact]
    public void AWideWindowCanBePressedAnywhere()
    {
        _game.Host.Host.Screen.Fit(new Vector2(1920, 1080));
        Buy("Painted");
        PressAt(30);
        Assert.True(Popup.IsOpened);
        for (var i = 0; i < 10 && !Popup.Chest!.Object.Find("take")!.ActiveInHierarchy; i++) PressAt(1890);
        // What lay in the chest is seen for a moment, however fast the player presses.
        Assert.True(ScreensManager.Instance.IsPopupShowed<ChestTovraRewardPopup>());
        _game.Host.Step(10);
        PressAt(1890);
        Assert.False(ScreensManager.Instance.IsPopupShowed<ChestTovraRewardPopup>());

        void PressAt(float x) => _game.Press(Screen.FromWindow(new Vector2(x, 540)), 1);
    }

    /// <summary>
    /// The thing on the card is not yet among those that were taken out, and in the end they all lie on the table instead.
    /// </summary>
    [Fact]
    public void WhatWasTakenOutStaysInSight()
    {
        Buy("Painted");
        var taken = Popup.Chest!.Object.Find("taken")!;
        var seen = new List<(bool, int)>();
        for (var i = 0; i < 20; i++)
        {
            var now = (taken.ActiveInHierarchy, taken.GetBelow<RewardView>().Count);
            if (seen.Count == 0 || seen[^1] != now) seen.Add(now);
            if (Popup.Chest.Object.Find("take")!.ActiveInHierarchy) break;
            Press();
        }
        Assert.Equal([(false, 0), (true, 1), (true, 2), (true, 3), (false, 0)], seen);
    }

    /// <summary>One press asks for the next thing, which comes when the chest has sprung open again; a second one need not wait.</summary>
    [Theory]
    [InlineData(1, 0.2, false)]
    [InlineData(1, 1, true)]
    [InlineData(2, 0.2, true)]
    public void EachThingSpringsOut(int presses, double seconds, bool isThere)
    {
        Buy("Painted");
        Press();
        Press();
        var on = Popup.Chest!.Object.Find("on")!.Get<Button>()!;
        for (var i = 0; i < presses; i++)
        {
            on.Click();
            _game.Host.Step(1);
        }
        _game.Host.Step((int)Math.Round(10 * seconds) - 1);
        Assert.Equal(isThere, Popup.Chest.Object.Find("one")!.GetBelow<RewardView>().Count > 0);
    }

    /// <summary>Robin dresses by himself until there is a wardrobe. Then the player does, and is told when something earns more.</summary>
    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, true, false)]
    public void WhoDressesRobinIsClear(bool hasWardrobe, bool isOffered, bool isWorn)
    {
        if (hasWardrobe)
        {
            Doors.Open("Wardrobe");
            // Where Robin wears nothing of his own there is nothing to choose.
            foreach (var piece in (string[])["BlueCap", "StripedShirt", "Neckerchief", "Spoon"])
                Content.Load<RewardSO>($"Clothes/Pieces/{piece}")!.Collect(ResourceChangeInfo.EmptyCollect);
        }
        var before = Worn();
        Buy("Golden");
        var chest = Popup.Chest!.Object;
        for (var i = 0; i < 20 && !chest.Find("take")!.ActiveInHierarchy; i++) Press();
        var button = chest.Find("puton")!;
        Assert.Equal((isOffered, isWorn), (button.ActiveInHierarchy, IsDressed()));
        if (!isOffered) return;
        var named = chest.Find("better")!.GetBelow<TextUniversal>()[0].Text;
        button.Get<Button>()!.Click();
        _game.Host.Step(20);
        Assert.Equal((true, false), (IsDressed(), Chests.IsChestShowing));
        // Of two pieces for the same place only the one that he puts on is named.
        var putOn = LocalSkinsHandler.Instance.Handlers.Select(static store => store.UsedSkinEntity!).Where(piece => !before.Split(' ').Contains(piece.Id));
        Assert.Equal(putOn.Select(static piece => Texts.Get(piece.Reward.UiInfo("").Name)).Order(), named.Split(":\n")[0].Split(", ").Order());

        bool IsDressed() => Worn() != before;

        static string Worn() => string.Join(' ', LocalSkinsHandler.Instance.Handlers.Select(static store => store.UsedSkinEntity!.Id));
    }

    /// <summary>For a month of short visits the first chest holds something new to wear, and no chest holds only plain things.</summary>
    [Fact]
    public void EachVisitFindsSomethingNew()
    {
        var had = new HashSet<RewardSO>();
        var all = LocalSkinsHandler.Instance.AvailableInChestsItems.Values.Sum(static pieces => pieces.Count);
        for (var visit = 0; visit < 30; visit++, CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(12)))
        {
            // Some clothes wait farther along the road.
            LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value = 2 * visit / 3;
            foreach (var (name, surely, isNew) in new[] { ("Wooden", 1, true), ("Wooden", 1, false), (visit % 10 == 9 ? "Golden" : "Wooden", 1, visit % 10 == 9) })
            {
                var things = Find(name).Impl.GetRewards;
                Assert.Contains(things, thing => ((ILocalSkinReward)thing.Reward).RarityConfig.Weight >= surely);
                Assert.Equal(things.Count, things.Select(static thing => thing.Reward).Distinct().Count());
                Assert.True(!isNew || things.Exists(thing => thing.Reward is IItemSkinReward && !had.Contains(thing.Reward)),
                    $"The {name} chest of visit {visit} holds nothing new to wear.");
                foreach (var thing in things)
                {
                    thing.Collect(Won);
                    had.Add(thing.Reward);
                }
            }
        }
        Assert.InRange(had.Count, 30, all - 1);
    }

    /// <summary>
    /// The pieces are also new to a purse that opens many at once, whatever Robin got elsewhere or will find in the chest with
    /// the first hat.
    /// </summary>
    [Fact]
    public void TheFirstTenPiecesAreAllNew()
    {
        var had = new HashSet<RewardSO> { Find("First").Impl.GetRewards[0].Reward };
        foreach (var name in (string[])["Baguette", "Glasses", "Sunflower"])
        {
            var piece = Content.Load<RewardSO>($"Clothes/Pieces/{name}")!;
            piece.Collect(Won);
            had.Add(piece);
        }
        var closed = Enumerable.Range(0, 5).Select(static _ => Find("Wooden").Impl.GetRewards).ToList();
        Assert.All(closed.SelectMany(static things => things), thing => Assert.True(thing.Reward is IItemSkinReward && had.Add(thing.Reward)));
    }

    /// <summary>Whoever has found all that a place holds gets one piece a visit from further along the road.</summary>
    [Fact]
    public void WhoeverStaysFindsWhatComesNext()
    {
        var finds = new List<RewardSO>();
        for (var visit = 1; visit <= 40; visit++, CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(12)))
        {
            var count = finds.Count;
            foreach (var thing in Find("Wooden").Impl.GetRewards.Concat(Find("Painted").Impl.GetRewards))
            {
                thing.Collect(Won);
                if (thing.Reward is IItemSkinReward && !finds.Contains(thing.Reward)) finds.Add(thing.Reward);
            }
            Assert.True(finds.Count > count, $"Visit {visit} brings nothing new.");
            Assert.True(finds[^1].FirstPlace == 0 || finds.Count == count + 1, $"Visit {visit} brings more than it has to.");
        }
        Assert.Equal(finds.OrderBy(static find => find.FirstPlace), finds);
        Assert.True(finds[^1].FirstPlace > 1);
    }

    /// <summary>The first two golden chests bring rare clothes that are new, and later ones a drawing now and then.</summary>
    [Fact]
    public void GoldenChestsHoldRareClothesRatherThanDrawings()
    {
        var (rare, finds) = (Content.Load<ItemRarityConfig>("Clothes/Rarities/Rare"), new List<RewardSO>());
        for (var i = 0; i < 60; i++)
            foreach (var thing in Find("Golden").Impl.GetRewards)
            {
                thing.Collect(Won);
                if (((ILocalSkinReward)thing.Reward).RarityConfig == rare) finds.Add(thing.Reward);
            }
        Assert.Equal(2, finds.Take(2).OfType<IItemSkinReward>().Distinct().Count());
        Assert.InRange(finds.Count(static find => find is BlueprintReward), 3, finds.Count / 3);
    }

    [Fact]
    public void WhatLiesOnAHeapComesLessOften()
    {
        foreach (var store in LocalSkinsHandler.Instance.Handlers) store.AddAll();
        var baguette = Content.Load<RewardSO>("Clothes/Pieces/Baguette")!;
        for (var i = 0; i < 5; i++) baguette.Collect(Won);
        var drawn = Enumerable.Range(0, 300).SelectMany(static _ => Content.Load<LocalChestReward>("Chests/Kinds/Wooden")!.Impl.GetRewards)
            .Select(static find => find.Reward).Where(find => ((ILocalSkinReward)find).RarityConfig == ((ILocalSkinReward)baguette).RarityConfig).ToList();
        Assert.True(drawn.Count > 100);
        Assert.True(drawn.Count(find => find == baguette) * drawn.Distinct().Count() < drawn.Count / 2);
    }

    [Fact]
    public void ChestsOfAnEarlierVersionAreTakenOver()
    {
        Chests.SaveData.PurchasedChests.AddRange(["wooden_chest", "golden_chest"]);
        Chests.SaveData.PurchasedChestsPlacements.Add("shop");
        for (var start = 0; start < 2; start++)
        {
            _game.Host.Host.Application.Quit();
            _game.Dispose();
            _game = new StartedGame(disk: _disk.Restart());
            Assert.Equal(["wooden_chest from shop", "golden_chest from level_reward"], Chests.SaveData.Purchased.Select(static chest => $"{chest.Id} from {chest.Placement}"));
        }
    }

    [Fact]
    public void RobinWearsTheFirstHatFromThenOn()
    {
        Buy("First");
        Press();
        Popup.CloseInteract();
        Assert.Equal("garden_hat", LocalSkinsHandler.Instance.Slots["head"].SkinReward!.Skin.Id);
    }

    [Theory]
    [InlineData(0.4, 0)]
    [InlineData(2.5, 2)]
    [InlineData(3.5, 4)]
    public void ChestsComeWhole(double amount, int count)
    {
        Find("Wooden").CollectValue(amount, Won);
        Assert.Equal(count, Chests.Count.Value);
    }

    /// <summary>Setting the clock back neither brings a free chest earlier nor lets the player wait for longer.</summary>
    [Fact]
    public void TheFreeChestComesOnceInItsTime()
    {
        var count = 0;
        foreach (var (away, isThere) in ((string, bool)[])[("0:00:01", true), ("19:59:00", false), ("-20:00:00", false), ("20:00:01", true)])
        {
            _game.LeaveFor(away);
            ScreensManager.Instance.CloseAllPopups();
            _game.Host.Step(20);
            Assert.Equal((away, isThere), (away, Chests.HasFreeChest.Value));
            Chests.AddAdChest(Won);
            Chests.AddAdChest(Won);
            Assert.Equal(count += isThere ? 1 : 0, Chests.Count.Value);
        }
    }

    private static string Title => Popup.Chest!.Object.Find("ribbon")!.GetBelow<TextUniversal>()[0].Text;

    private static LocalChestReward Find(string name) => Chests.Container.BasicChests.Find(chest => chest.FileName.EndsWith(name, StringComparison.Ordinal))!;

    private void Buy(string name)
    {
        Find(name).Collect(Won);
        Chests.DefaultShow.Show(Find(name));
        _game.Host.Step(20);
    }

    /// <summary>Presses what the chest offers just now, if anything.</summary>
    private void Press()
    {
        var chest = Popup.Chest!.Object;
        foreach (var name in (ReadOnlySpan<string>)["open", "on", "take"])
        {
            if (chest.Find(name) is not { ActiveInHierarchy: true } button) continue;
            button.Get<Button>()!.Click();
            break;
        }
        _game.Host.Step(10);
    }

    /// <summary>Opens the chest that is shown, and takes everything.</summary>
    private void Finish()
    {
        var isOver = false;
        Popup.OnStartHide += () => isOver = true;
        for (var i = 0; i < 60 && !isOver; i++) Press();
        _game.Host.Step(20);
    }
}
