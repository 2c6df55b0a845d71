/*
 * Plays the wardrobe through the screens: pieces are given, cells and buttons are pressed, and
 * then the stores of owned and worn pieces, the popups and their texts are compared. Most tests
 * begin with Give, go on to Open, which leads from the game screen into the wardrobe, and then use
 * PressCell to reach the window of a piece. That window leads on to the one for upgrades or for
 * drawings. Give has to come before what a test wears on purpose, or after it only for other
 * places, and animations need a Step before their result can be read.
 */
using Farmstead.Audio;
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Settings;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Skins;

/// <summary>The wardrobe as the player uses it: by pressing.</summary>
[Collection(RunningGame.Name)]
public sealed class DressingTests : IDisposable
{
    /// <summary>
    /// The settings name a page of the game, since one of the pieces is given for a visit to it.
    /// </summary>
    private readonly Player _shopper =
        new(prepare: static () => Disk.Replace(ServiceSettings.File, """{ "social": { "facebook": "https://social.example/farm" } }"""u8));

    private static InventoryScreen Wardrobe => ScreensManager.Instance.GetScreen<InventoryScreen>()!;

    private static HeadSkinHandler Hats => HeadSkinHandler.Instance;

    /// <summary>
    /// The query runs again at each use, so it follows the section that is open at that moment.
    /// Locked cells, which stand for pieces that the player lacks, are left out.
    /// </summary>
    private static IEnumerable<string> Cells => ((SkinShopSectionBase)Wardrobe.CurrentSection.Value!).CreatedButtons
        .Where(static cell => cell.CurrentState != SkinState.Locked).Select(static cell => cell.Entity!.Id);

    /// <summary>
    /// Without a mixer or the value this is NaN, which lies in no range and equals no expected
    /// number.
    /// </summary>
    private static float Work => AudioSystemManager.Instance.Mixer!.TryGet("WorkFade", out var decibels) ? decibels : float.NaN;

    public void Dispose() => _shopper.Dispose();

    [Fact]
    public void RobinIsDressedAndUndressed()
    {
        Give("BlueCap", "TopHat", "Beret", "Scarf");
        Open();
        // The wardrobe has its own order, not that in which the pieces came. The straw hat is worn
        // but not listed. Once the blue cap is worn, it moves to the front.
        Assert.Equal(["top_hat", "beret", "blue_cap"], Cells);
        PressCell("blue_cap");
        _shopper.Press(Player.Popup<InventoryItemPopup>().WearButton.Object);
        Assert.Equal("blue_cap", Hats.UsedSkinEntity!.Id);
        Assert.Equal(["blue_cap", "top_hat", "beret"], Cells);
        PressCell("blue_cap");
        _shopper.Press(Player.Popup<InventoryItemPopup>().Object.Find("takeOff")!);
        // Taking a hat off does not leave the place empty: the default piece is worn again.
        Assert.True(Hats.UsedSkinEntity!.Reward.IsDefault);
        // What everybody has leads to the others of its kind.
        _shopper.Press(Wardrobe.Object.Find("left")!.Children[2]);
        Assert.Equal(["scarf"], Cells);
        _shopper.Press(Wardrobe.Object.Find("close")!);
        Assert.Equal("GameScreen", ScreensManager.Instance.CurrentScreen.Value!.Name);
    }

    /// <summary>
    /// Each piece is shown once also when the window becomes wide while the wardrobe is open, and narrow again.
    /// </summary>
    [Fact]
    public void AWideWindowShowsEachPieceOnceBesideWhatIsWorn()
    {
        Give("Beret", "Beret", "Beret", "BlueCap", "Scarf");
        ((CharacterSkinExtendData)Hats.GetEntityForId("beret", 1)!.SaveData).Exp = 200;
        Hats.GetEntityForId("beret", 0)!.Use();
        Open();
        Assert.Equal("beret.0x2 beret.1 blue_cap.0", Piles());
        Fit(1280, 720);
        Assert.Equal("beret.0 beret.1x2 blue_cap.0", Piles());
        // Nobody has to look for another tab.
        _shopper.Press(((SkinShopSectionBase)Wardrobe.Sections[2]).CreatedButtons.First(static cell => cell.Entity!.Id == "scarf").Object);
        _shopper.Press(Player.Popup<InventoryItemPopup>().WearButton.Object);
        Assert.Equal("scarf", AccessorySkinHandler.Instance.UsedSkinEntity!.Id);
        // The narrow window has to give the very same piles as at first, although a scarf was put
        // on in between.
        Fit(1080, 1920);
        Assert.Equal("beret.0x2 beret.1 blue_cap.0", Piles());

        // A pile is written as the id, the index of its first piece and the text of the sign
        // "several" if that is active: "beret.0x2" is a pile of two, "beret.1" a single piece.
        static string Piles() => ((SkinShopSectionBase)Wardrobe.Sections[0]).CreatedButtons.Where(static cell => cell.CurrentState != SkinState.Locked)
            .ToJoinedString(static cell => $"{cell.Entity!.Id}.{cell.Entity.Index}{(cell.Object.Find("several") is { Active: true } count ? count.Get<TextUniversal>()!.Text : "")}", " ");

        void Fit(int width, int height)
        {
            _shopper.Host.Host.Screen.Fit(new Vector2(width, height));
            _shopper.Step(1);
        }
    }

    [Fact]
    public void ACarouselOfClothesBeginsAtTheWornPiece()
    {
        Give("Beret", "BlueCap", "CatEars", "TopHat", "CowboyHat");
        Hats.GetEntityForId("cat_ears", 0)!.Use();
        // The loaded cell is changed before Hatstand makes its buttons, so that the buttons made
        // from it have the component the carousel scrolls by.
        Content.Load<SceneObject>("Clothes/Cells/Owned")!.Add<DefaultScrollChild>();
        var popup = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
        var view = Content.Load<SceneObject>("Widgets/ScrollList")!.Instantiate(popup.Object);
        view.Rectangle!.SetSize(new Vector2(200));
        var list = view.Find("content")!;
        var carousel = list.Add<ScrollContentController>().With("scroll", view.Get<CustomScrollRect>()!);
        // The section must know its carousel before Initialize, which creates the buttons.
        list.Add<Hatstand>().With("scrollContentController", carousel).Initialize(popup);
        _shopper.Step(0.1);
        // The cat ears came neither first nor last, so a carousel that simply begins at one end
        // does not pass.
        Assert.Equal("cat_ears", carousel.Children[carousel.CurrentElementIndex].Rect.Object.Get<SkinView>()!.Entity!.Id);
    }

    [Fact]
    public void TheWindowOfAPieceForSaleSellsIt()
    {
        // This is exactly the price of the cat ears, so nothing must be left after the purchase.
        PremiumMoneyHandler.Instance.SetResource(90, ResourceChangeInfo.EmptyCollect);
        Give("BlueCap");
        Hats.GetEntityForId("blue_cap", 0)!.Use();
        Open();
        PressCell("cat_ears");
        _shopper.Pay(Player.Popup<InventoryItemPopup>().Object.Find("forGems")!);
        Assert.Equal(
            ("cat_ears", 0, false),
            (Hats.UsedSkinEntity!.Id, PremiumMoneyHandler.Instance.Balance, ScreensManager.Instance.IsPopupShowed<InventoryItemPopup>()));
    }

    /// <summary>The piece comes also when the window was open before, whatever hears of the payment first.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void TheWindowOfAPieceForALetterGivesIt(int tickets)
    {
        AdSkipHandler.Instance.SetResource(tickets, ResourceChangeInfo.EmptyCollect);
        Open();
        // The number is the index of the section and also that of the handler which is asked
        // afterwards what is worn.
        foreach (var (section, id) in new[] { (0, "cowboy_hat"), (1, "dotted_shirt") })
        {
            Wardrobe.SelectSection(section, isAnimate: false);
            _shopper.Step(1);
            PressCell(id);
            Player.Popup<InventoryItemPopup>().ClosePopup();
            _shopper.Step(1);
            PressCell(id);
            _shopper.Press(Player.Popup<InventoryItemPopup>().Object.Find("forAdvert")!);
            // An advert needs time to run before the piece is given; with a ticket the test waits
            // just as long.
            _shopper.Step(7);
            Assert.Equal(
                (id, false),
                (LocalSkinsHandler.Instance.Handlers[section].UsedSkinEntity!.Id, ScreensManager.Instance.IsPopupShowed<InventoryItemPopup>()));
            // The next piece for an advert can only be had after a while, so the clock is moved on
            // before the second round.
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(75));
        }
    }

    [Fact]
    public void ChestsThatWaitAreOpenedBeforeTheShopSellsOthers()
    {
        Doors.Open("Shop");
        ChestsHandler.Instance.AddResource(Content.Load<LocalChestReward>("Chests/Kinds/Wooden")!, ResourceChangeInfo.EmptyCollect);
        Open();
        // A chest is waiting, so the button has to lead to the popup that opens it, although the
        // shop is open as well.
        _shopper.Press(Wardrobe.Object.Find("chests")!);
        Assert.True(ScreensManager.Instance.IsPopupShowed<ChestTovraRewardPopup>());
    }

    [Fact]
    public void TheCafeIsOutOfEarshotOfTheWardrobe()
    {
        _shopper.Step(1);
        Assert.Equal(0, Work, 0.01f);
        Open();
        _shopper.Step(1);
        // These are decibels: 0 leaves the sound as it is, and -50 is about 0.3 percent of the
        // amplitude.
        Assert.InRange(Work, -80, -50);
        _shopper.Press(Wardrobe.Object.Find("close")!);
        _shopper.Step(2);
        Assert.Equal(0, Work, 0.01f);
    }

    /// <summary>
    /// A piece is marked as new until the player looks at something else. A second one like a known piece is no news.
    /// </summary>
    [Fact]
    public void APlayerSeesWhatIsNew()
    {
        Give("TopHat", "TopHat", "Beret", "Beret");
        // Only the first beret is marked as seen. The second was never looked at, and still the
        // berets carry no mark: one known piece makes its whole kind known.
        Hats.SetNew("beret", 0, false);
        Open();
        Assert.Equal(["top_hat"], Marked());
        // Kinds are counted, not pieces: the four hats that were given are two kinds, and the
        // straw hat is not among them.
        Assert.Equal("2/23", Wardrobe.Object.Find("hatsTab")!.Find("count")!.Get<TextUniversal>()!.Text);
        // Leaving the section is what makes its pieces old, so the hats have no mark when the
        // player comes back.
        Wardrobe.SelectSection(1, isAnimate: false);
        _shopper.Step(1);
        Assert.False(Hats.HasAnyNewSkin);
        Wardrobe.SelectSection(0, isAnimate: false);
        _shopper.Step(1);
        Assert.Empty(Marked());

        static IEnumerable<string> Marked() => ((SkinShopSectionBase)Wardrobe.CurrentSection.Value!).CreatedButtons
            .Where(static cell => cell.Object.Find("news") is { ActiveInHierarchy: true }).Select(static cell => cell.Entity!.Id);
    }

    /// <summary>Whoever has looked and wears something else has decided so.</summary>
    [Fact]
    public void TheWardrobeCallsUntilThePlayerWasThere()
    {
        Give("TopHat", "Scarf");
        // Open is not used yet, because it would walk into the wardrobe before the mark has been
        // read.
        Doors.Open("Wardrobe");
        _shopper.Step(1);
        // The value itself is kept, not its content, so the later lines see each change. The last
        // one comes with the new cap at once, without a Step.
        var mark = ScreensManager.Instance.CurrentScreen.Value!.Object.Find("items")!.Get<IndicatorComponent>()!.IsNotification;
        Assert.True(mark.Value);
        Open();
        _shopper.Press(Wardrobe.Object.Find("close")!);
        _shopper.Step(1);
        Assert.False(mark.Value);
        Give("BlueCap");
        Assert.True(mark.Value);
    }

    [Fact]
    public void APieceIsComparedWithWhatIsWorn()
    {
        Give("TopHat", "BlueCap");
        Hats.Use("blue_cap", 0);
        Open();
        var ribbon = Wardrobe.Object.Find("ribbon")!.Get<CanvasGroup>()!;
        PressCell("top_hat");
        _shopper.Step(1);
        var popup = Player.Popup<InventoryItemPopup>();
        // The amounts of the lines are joined by spaces and have to read like "+12% – +8%". As the
        // first digit is 1 to 9, a bonus of 0% does not pass.
        Assert.Matches(@"^\+[1-9]\d*% – \+[1-9]\d*%$", string.Join(" ", popup.Object.Find("income")!.Children.Select(static line => line.Find("amount")!.Get<TextUniversal>()!.Text)));
        // Two titles never lie on each other.
        Assert.Equal(0, ribbon.Alpha);
        popup.ClosePopup();
        _shopper.Step(1);
        Assert.Equal(1, ribbon.Alpha);
        PressCell("blue_cap");
        // A worn piece has nothing to be compared with, so the part about what is worn is hidden.
        Assert.False(popup.Object.Find("worn")!.Active);
    }

    /// <summary>The mirror of a wide window shows Robin in what he wears and the one piece that its window is about.</summary>
    [Fact]
    public void WhatRobinOnlyTriedOnIsOffAgain()
    {
        Give("Dungarees", "Scarf", "TopHat");
        _shopper.Host.Host.Screen.Fit(new Vector2(1280, 720));
        Hats.Use("top_hat", 0);
        Open();
        // The top hat is worn already, so trying it on shows Robin as he is. The last line asks
        // for the same again, after two other pieces were tried, and must find no trace of them.
        var worn = Mirrored("top_hat", 0);
        Assert.NotEqual(worn, Mirrored("dungarees", 1));
        Assert.NotEqual(worn, Mirrored("scarf", 2));
        Assert.Equal(worn, Mirrored("top_hat", 0));

        string Mirrored(string piece, int section)
        {
            _shopper.Press(((SkinShopSectionBase)Wardrobe.Sections[section]).CreatedButtons.First(cell => cell.Entity!.Id == piece).Object);
            _shopper.Step(1);
            var popup = Player.Popup<InventoryItemPopup>();
            var robin = (ComplexSkeletalCharacterVisual)popup.Object.Find("mirror")!.GetBelow<Character>().Single().VisualController;
            // The skins are sorted, so two looks are equal whenever the same skins are worn, in
            // whatever order they were put on. They are read before the popup closes and the
            // mirror goes with it.
            var look = robin.Worn.Values.Order().ToJoinedString(static skin => skin, " ");
            popup.ClosePopup();
            _shopper.Step(1);
            return look;
        }
    }

    [Fact]
    public void OnePressMakesAPieceBetter()
    {
        Give("TopHat", "BlueCap", "BlueCap", "Beret", "Beret", "FlowerWreath");
        Open();
        PressCell("top_hat");
        _shopper.Press(Player.Popup<InventoryItemPopup>().Object.Find("grow")!);
        var popup = Player.Popup<InventoryItemUpgradePopup>().Object;
        // Of the clothes that the player has twice, as many are chosen as the next level takes.
        _shopper.Press(popup.Find("grow")!);
        // Six pieces were given. The second blue cap and the second beret are used up, so four are
        // left.
        Assert.Equal(4, Count);
        // Nothing is left to choose.
        _shopper.Press(popup.Find("grow")!);
        // One piece of each kind is still there, so the second press has taken none of the single
        // ones.
        Assert.Equal(["top_hat", "blue_cap", "beret", "flower_wreath"], Hats.PurchasedSkinEntities.Keys.Where(static id => id != "straw_hat"));
        Assert.Equal(135, ((CharacterSkinExtendData)Hats.GetEntityForId("top_hat", 0)!.SaveData).Exp);
        Assert.StartsWith("Income +", popup.Find("gain")!.Get<TextUniversal>()!.Text, StringComparison.Ordinal);
    }

    /// <summary>The least worthy pieces go first; the only one of its kind stays. One more top hat would always do.</summary>
    [Theory]
    [InlineData("Find 1 more", "", "BlueCap")]
    [InlineData("Find 1 more", "", "GardenHat", "HarvestCrown")]
    [InlineData("Find 1 more", "", "BlueCap", "HardHat", "Kerchief")]
    [InlineData("", "beret garden_hat", "GardenHat", "TopHat", "Beret", "BlueCap", "GardenHat", "Beret")]
    [InlineData("", "top_hat", "TopHat", "Beret")]
    public void APieceTakesWhatThePlayerCanDoWithoutOrSaysWhatIsMissing(string missing, string chosen, params string[] others)
    {
        // One top hat always comes first, to be made better. In the fourth case the garden hat,
        // the top hat and the beret are there twice; the doubles of the beret and the garden hat
        // are chosen and that of the top hat is spared. In the last case the double top hat goes,
        // because the beret is the only one of its kind.
        Give(["TopHat", .. others]);
        Open();
        PressCell("top_hat");
        var button = Player.Popup<InventoryItemPopup>().Object.Find("grow")!;
        // A sign that is absent or hidden counts as an empty text, which stands for "nothing is
        // missing".
        Assert.Equal(missing, button.Find("few") is { ActiveInHierarchy: true } few ? few.Find("missing")!.Get<TextUniversal>()!.Text : "");
        _shopper.Press(button);
        var section = Player.Popup<InventoryItemUpgradePopup>().Object.GetBelow<LocalInventoryUpgradeSection>()[0];
        // The ids are sorted, so the test says which pieces are chosen and not in which order.
        Assert.Equal(chosen, section.SelectedButtons.Select(static piece => piece.SkinElement.Entity!.Id).Order().ToJoinedString(static id => id, " "));
        // Both windows name the same number.
        Assert.Equal(
            missing.Length > 0 ? missing : $"{section.SelectedButtons.Count} chosen",
            section.Object.Find("told")!.Find("chosen")!.Get<TextUniversal>()!.Text);
    }

    /// <summary>Nobody breaks up a set unawares.</summary>
    [Theory]
    [InlineData("BlueCap", "")]
    [InlineData("GardenHat", "set")]
    [InlineData("WoollyHat", "drawn")]
    public void MaterialSaysWhatElseItIsNeededFor(string piece, string signs)
    {
        Give("TopHat", piece);
        Open();
        PressCell("top_hat");
        _shopper.Press(Player.Popup<InventoryItemPopup>().Object.Find("grow")!);
        // Single also shows that the top hat is not offered as material for itself.
        var material = Player.Popup<InventoryItemUpgradePopup>().Object.GetBelow<LocalInventoryUpgradeSection>()[0].Buttons.Single();
        // The names of the visible signs are joined, so an empty string means that the piece is
        // needed for nothing else.
        Assert.Equal(signs, material.SkinElement.Object.Find("signs")!.Children
            .Where(static sign => sign.ActiveInHierarchy).ToJoinedString(static sign => sign.Name, " "));
    }

    [Fact]
    public void WhatComesOnlyOnceIsNoMaterial()
    {
        Give("BlossomHat", "LampionHat", "BlueCap");
        Open();
        PressCell("blossom_hat");
        _shopper.Press(Player.Popup<InventoryItemPopup>().Object.Find("grow")!);
        var section = Player.Popup<InventoryItemUpgradePopup>().Object.GetBelow<LocalInventoryUpgradeSection>()[0];
        // The lampion hat was given too, but only the blue cap is offered.
        Assert.Equal(["blue_cap"], section.Buttons.Select(static piece => piece.SkinElement.Entity!.Id));
    }

    /// <summary>Whoever has all hats still has them after one press.</summary>
    [Fact]
    public void ADoubleIsUsedUpBeforeTheOnlyOneOfItsKind()
    {
        Give("BlueCap", "HardHat", "Kerchief", "Kerchief");
        Open();
        PressCell("blue_cap");
        _shopper.Press(Player.Popup<InventoryItemPopup>().Object.Find("grow")!);
        var section = Player.Popup<InventoryItemUpgradePopup>().Object.GetBelow<LocalInventoryUpgradeSection>()[0];
        // There are three pieces to choose from. One of the two kerchiefs is taken, while the
        // single hard hat stays.
        Assert.Equal("kerchief", Assert.Single(section.SelectedButtons).SkinElement.Entity!.Id);
        // A mark can say that something is chosen.
        var mark = section.Object.Add<IndicatorComponent>();
        // The mark has to be known to the section before SelectAll, since it is the change of the
        // choice that it follows.
        section.With("selectionIndicator", mark).SelectAll();
        Assert.True(mark.IsNotification.Value);
        section.DeselectAll();
        Assert.False(mark.IsNotification.Value);
    }

    /// <summary>The pieces that are chosen for the next level by then are left until the player has seen it.</summary>
    [Fact]
    public void ImpatientPressesMakeAPieceBetterOnce()
    {
        // Thirty caps are enough for more than one level, so a further press could really use up
        // more of them.
        Give(["TopHat", .. Enumerable.Repeat("BlueCap", 30)]);
        Open();
        PressCell("top_hat");
        _shopper.Press(Player.Popup<InventoryItemPopup>().Object.Find("grow")!);
        var button = Player.Popup<InventoryItemUpgradePopup>().Object.Find("grow")!;
        _shopper.Hand.Click(button);
        var left = Caps();
        // No time passes between these clicks and the first, so they fall into the moment in which
        // the upgrade is being shown.
        for (var i = 0; i < 2; i++) _shopper.Hand.Click(button);
        // That fewer than 30 are left proves that the first click did something; the equal count
        // proves that the two others did not.
        Assert.Equal((true, left), (left < 30, Caps()));
        _shopper.Step(1);
        _shopper.Hand.Click(button);
        Assert.True(Caps() < left);

        static int Caps() => Hats.PurchasedSkinEntities["blue_cap"].Count;
    }

    /// <summary>A drawing that is shown in the window of a piece can use the piece up.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NothingIsGivenForAPieceThatIsGone(bool isUpgrading)
    {
        Give("WoollyHat", "BlueCap", "BlueCap");
        Open();
        PressCell("woolly_hat");
        if (isUpgrading) _shopper.Press(Player.Popup<InventoryItemPopup>().Object.Find("grow")!);
        var hat = Hats.GetEntityForId("woolly_hat", 0)!;
        // This is fetched while the hat is still owned, because it is passed to UpgradeSkin after
        // the hat is gone.
        var piece = hat.Exts.GetExt<LocalCharacterSkinExt>()!;
        hat.UnCollect(ResourceChangeInfo.EmptyCollect);
        _shopper.Step(1);
        // The window of the piece closes by itself and, if it was open, the one for upgrades too.
        Assert.Equal(0, ScreensManager.Instance.ShowedPopupsCount);
        LocalSkinsHandler.Instance.UpgradeSkin(piece, Hats.PurchasedSkinEntities["blue_cap"], "test");
        // Both blue caps must still be there: an upgrade of a piece that is gone takes no
        // material.
        Assert.Equal(2, Count);
    }

    /// <summary>The window has told before what the set does to the income.</summary>
    [Fact]
    public void ASetIsWornInItsBestPieces()
    {
        Give("GardenHat", "GardenHat", "Dungarees");
        ((CharacterSkinExtendData)Hats.GetEntityForId("garden_hat", 1)!.SaveData).Exp = 505;
        // The experience was written past the handlers, so the sets have to be worked out again
        // before the better hat can count as the best one.
        LocalSkinsHandler.Instance.KitsController.Refresh();
        Open();
        _shopper.Press(Wardrobe.Object.Find("sets")!);
        var garden = Player.Popup<InventoryKitsPopup>().Object.GetBelow<InventoryKitUiElement>()[0].Object;
        // The promise is read before the set is worn, because it is then compared with the income
        // that really came of it.
        var promise = garden.Find("change")!.Get<TextUniversal>()!.Text;
        _shopper.Press(garden.Find("wear")!);
        Assert.Contains(garden.GetBelow<SkinView>(), static piece => piece.Entity is { Id: "garden_hat", Index: 1, IsUsed: true });
        Assert.Equal(("garden_hat", 1, "dungarees"), (Hats.UsedSkinEntity!.Id, Hats.UsedSkinEntity.Index, BodySkinHandler.Instance.UsedSkinEntity!.Id));
        // The income is a factor: 1.23 would have to be promised as "+23%".
        Assert.Contains($"+{MathF.Round(100 * (ProfitService.Instance.IncomeProfit.Value - 1))}%", promise, StringComparison.Ordinal);
    }

    /// <summary>The widget is made each time that the window is opened, and once.</summary>
    [Fact]
    public void AWidgetInTheRowOfASetIsThereWithTheRow()
    {
        // The row itself is changed, before the window makes its rows from it, so each of them has
        // a lamp of its own.
        Content.Load<SceneObject>("Clothes/Wardrobe/Set")!.Add<Lamp>();
        Open();
        for (var i = 0; i < 2; i++)
        {
            _shopper.Press(Wardrobe.Object.Find("sets")!);
            var lamps = Player.Popup<InventoryKitsPopup>().Object.GetBelow<Lamp>();
            Assert.NotEmpty(lamps);
            Assert.All(lamps, static lamp => Assert.Equal(1, lamp.Shown));
            Player.Popup<InventoryKitsPopup>().ClosePopup();
            _shopper.Step(1);
            // The lamps are those of the window that has just closed. They must have been hidden
            // as often as they were shown.
            Assert.All(lamps, static lamp => Assert.Equal(0, lamp.Shown));
        }
    }

    /// <summary>Whoever leaves before the pieces have flown into the drawing keeps them.</summary>
    [Theory]
    [InlineData(0.5, "scarf woolly_hat")]
    [InlineData(4, "earmuffs")]
    public void ADrawingTurnsPiecesIntoABetterOne(double seconds, string left)
    {
        Give("WoollyHat", "Scarf");
        Content.Load<RewardSO>("Clothes/Blueprints/Earmuffs")!.Collect(ResourceChangeInfo.EmptyCollect);
        Open();
        _shopper.Press(Wardrobe.Object.GetBelow<BlueprintInventorySection>()[0].CreatedButtons.First(static cell => cell.Entity!.Id == "earmuffs_blueprint").Object);
        _shopper.Press(Player.Popup<InventoryBlueprintPopup>().Object.Find("make")!);
        // After half a second the pieces are still on their way, and closing the popup keeps them.
        // After four the earmuffs are made.
        _shopper.Step(seconds);
        Player.Popup<CreateBlueprintPopup>().ClosePopup();
        _shopper.Step(0.2);
        var earmuffs = (ISkinReward)Piece("Earmuffs");
        // The earmuffs are found in section 0, among the hats, or nowhere, which gives -1 and no
        // cell. Without a cell both checks of the scale pass, the first because null is not 1, the
        // second because 1 is put in its place.
        Assert.Equal(left == "earmuffs" ? 0 : -1, Wardrobe.GetSectionIndex(earmuffs, out var cell));
        // The piece grows where it lies, so that it is found among the others.
        Assert.NotEqual(1, cell?.Transform.LocalScale.X);
        _shopper.Step(2);
        Assert.Equal(1, cell?.Transform.LocalScale.X ?? 1);
        // Only the first piece of each kind is named and the default ones are left out, so the
        // string lists what the player has gained or kept.
        Assert.Equal(left, LocalSkinsHandler.Instance.Handlers.SelectMany(static store => store.PurchasedSkinEntities.Values)
            .Where(static alike => !alike[0].Reward.IsDefault).Select(static alike => alike[0].Id).Order().ToJoinedString(static id => id, " "));
    }

    /// <summary>The window of a piece leads to its drawing, which may use up what was chosen there as material.</summary>
    [Fact]
    public void WhatADrawingUsedUpIsNoMaterialAnyMore()
    {
        Give("WoollyHat", "WoollyHat", "BlueCap", "Scarf");
        Content.Load<RewardSO>("Clothes/Blueprints/Earmuffs")!.Collect(ResourceChangeInfo.EmptyCollect);
        ((CharacterSkinExtendData)Hats.GetEntityForId("woolly_hat", 0)!.SaveData).Exp++;
        Open();
        PressCell("woolly_hat");
        _shopper.Press(Player.Popup<InventoryItemPopup>().Object.Find("grow")!);
        var section = Player.Popup<InventoryItemUpgradePopup>().Object.GetBelow<LocalInventoryUpgradeSection>()[0];
        // The woolly hat that is chosen is the double of the one whose window is open; one point
        // of experience sets the two apart.
        Assert.Equal(["woolly_hat"], section.SelectedButtons.Select(static piece => piece.SkinElement.Entity!.Id));
        _shopper.Press(section.Object.Find("drawing")!);
        _shopper.Press(Player.Popup<InventoryBlueprintPopup>().Object.Find("make")!);
        _shopper.Step(4);
        Player.Popup<CreateBlueprintPopup>().ClosePopup();
        _shopper.Step(1);
        // The same section has stayed in use all the time, so it has to notice that the chosen hat
        // went into the drawing. The scarf is no hat and was never offered here.
        Assert.Equal(["blue_cap"], section.Buttons.Select(static piece => piece.SkinElement.Entity!.Id));
        Assert.Empty(section.SelectedButtons);
    }

    /// <summary>The pieces stand beside the arrow that leads to the drawing, however many they are.</summary>
    [Fact]
    public void TheWindowOfAPieceHasRoomForAllThatItsDrawingTakes()
    {
        Give("Kerchief");
        Open();
        PressCell("kerchief");
        var drawing = Player.Popup<InventoryItemPopup>().Object.Find("drawing")!;
        var arrow = ComponentUtils.GetRectBounds(drawing.Find("go")!.Rectangle!);
        var pieces = drawing.Find("pieces")!.Children;
        // The number is checked first, because Assert.All has nothing to say about an empty list.
        Assert.Equal(3, pieces.Count);
        Assert.All(pieces, piece => Assert.False(ComponentUtils.GetRectBounds(piece.Rectangle!).Overlaps(arrow)));
    }

    /// <summary>What Robin wears is no material, and the player learns why.</summary>
    [Fact]
    public void ADrawingNeedsPiecesThatAreNotWorn()
    {
        Give("WoollyHat", "Scarf");
        Content.Load<RewardSO>("Clothes/Blueprints/Earmuffs")!.Collect(ResourceChangeInfo.EmptyCollect);
        ((ISkinReward)Piece("WoollyHat")).SkinEntity(0).Use();
        Open();
        _shopper.Press(Wardrobe.Object.GetBelow<BlueprintInventorySection>()[0].CreatedButtons.First(static cell => cell.Entity!.Id == "earmuffs_blueprint").Object);
        var popup = Player.Popup<InventoryBlueprintPopup>();
        _shopper.Press(popup.Object.Find("make")!);
        // Both pieces are owned, so neither is marked as missing, although the drawing cannot be
        // made while one of them is worn.
        Assert.All(popup.Object.Find("pieces")!.GetBelow<SkinView>(), static piece => Assert.False(piece.Object.Find("missing")!.ActiveInHierarchy));
        Assert.Contains("take it off", ScreensManager.Instance.GetScreen<ToastPopup>()!.Object.GetBelow<TextUniversal>().ToJoinedString(static text => text.Text, " "), StringComparison.Ordinal);
        // Whoever presses on is told once.
        _shopper.Press(popup.Object.Find("make")!);
        // By now the notice of the first press has run out; had the second press brought another,
        // it would still be shown.
        _shopper.Step(2.5);
        Assert.False(ToastManager.IsNoticeShown);
    }

    /// <summary>With all pieces there and none worn, only the drawing is missing.</summary>
    [Fact]
    public void AUsedDrawingIsToBeFoundAgain()
    {
        Give("WoollyHat", "Scarf");
        Content.Load<RewardSO>("Clothes/Blueprints/Earmuffs")!.Collect(ResourceChangeInfo.EmptyCollect);
        Open();
        _shopper.Press(Wardrobe.Object.GetBelow<BlueprintInventorySection>()[0].CreatedButtons.First(static cell => cell.Entity!.Id == "earmuffs_blueprint").Object);
        var popup = Player.Popup<InventoryBlueprintPopup>().Object;
        Assert.True(popup.Find("make")!.Active);
        BlueprintHandler.Instance.GetEntityForId("earmuffs_blueprint", 0)!.UnCollect(ResourceChangeInfo.EmptyCollect);
        // The window is open while the drawing goes, and changes at once, without a Step or
        // another press.
        Assert.Equal((false, true), (popup.Find("make")!.Active, popup.Find("missing")!.Active));
    }

    /// <summary>An advert brings one piece, and a visit to the game's page another. Robin puts on what is better.</summary>
    [Fact]
    public void WhatIsMissingCanBeHadInTheWardrobe()
    {
        Open();
        _shopper.Press(Cell("cowboy_hat").Find("advert")!);
        _shopper.Step(7);
        Assert.Equal("cowboy_hat", Hats.UsedSkinEntity!.Id);

        // The next piece for an advert can be had some time later, also in a wardrobe that stays open.
        Wardrobe.SelectSection(1, isAnimate: false);
        _shopper.Step(1);
        Assert.False(Cell("dotted_shirt").Find("advert")!.ActiveInHierarchy);
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(75));
        _shopper.Step(2);
        Assert.True(Cell("dotted_shirt").Find("advert")!.ActiveInHierarchy);
        NetworkManager.Instance.HasNetwork.Value = true;
        _shopper.Press(Cell("heart_shirt").Find("free")!);
        _shopper.Step(2);
        // After the visit the player must also be able to press again, so the screens may not stay
        // blocked.
        Assert.Equal(("heart_shirt", false), (BodySkinHandler.Instance.UsedSkinEntity!.Id, ScreensManager.Instance.IsUiBlocked));

        // A piece that was used up has to be earned again.
        Wardrobe.SelectSection(0, isAnimate: false);
        // The hat that was won is taken away while the wardrobe is open, and its cell has to offer
        // the advert again.
        Hats.UsedSkinEntity.UnCollect(ResourceChangeInfo.EmptyCollect);
        _shopper.Step(1);
        Assert.True(Cell("cowboy_hat").Find("advert")!.ActiveInHierarchy);
    }

    /// <summary>Whoever buys chests for a piece knows whether they hold it yet.</summary>
    [Theory]
    [InlineData("meadow1evening", false, "Chests hold it later. Places until then: 1")]
    [InlineData("meadow1evening", true, "Chests hold it")]
    [InlineData("meadow2evening", false, "Chests hold it")]
    public void AMissingPieceSaysWhenChestsHoldIt(string place, bool wasFound, string words)
    {
        Player.WinAllBefore(place);
        if (wasFound) FirstFinds.Note(Piece("Neckerchief"));
        // The index -1 asks for the piece as one that is not owned, which is how the window comes
        // to say what is missing. The first two cases differ only in whether the piece was found
        // before.
        ScreensManager.Instance.ShowPopup<InventoryItemPopup>(
            new InventoryItemPopupShowInfo { SkinData = AccessorySkinHandler.Instance.GetEntityForId("neckerchief", -1)!.Exts.GetExt<LocalCharacterSkinExt>()! });
        Assert.Equal(words, Player.Popup<InventoryItemPopup>().Object.Find("missing")!.Get<TextUniversal>()!.Text);
    }

    /// <summary>What was won stays under the pointer, and what costs gems does not move there.</summary>
    [Fact]
    public void WhoeverPressesOnAfterAPieceWasWonPaysForNoOther()
    {
        AdSkipHandler.Instance.SetResource(3, ResourceChangeInfo.EmptyCollect);
        PremiumMoneyHandler.Instance.SetResource(100, ResourceChangeInfo.EmptyCollect);
        Open();
        _shopper.Step(1);
        // The place is measured once, before the first press. All four presses hit this point of
        // the screen, whatever cell lies there by then.
        var spot = Hand.MiddleOf(Cell("cowboy_hat").Find("advert")!);
        for (var i = 0; i < 4; i++)
        {
            _shopper.Press(spot, 1);
        }
        // There were gems enough for the cat ears, so an unchanged balance shows that no press has
        // bought anything.
        Assert.Equal(("cowboy_hat", 100), (Hats.UsedSkinEntity!.Id, PremiumMoneyHandler.Instance.Balance));
    }

    /// <summary>The window of a piece that has become better says so at once.</summary>
    [Fact]
    public void TheBonusGrowsWithTheChoice()
    {
        Give("BlueCap", "HarvestCrown");
        Open();
        PressCell("blue_cap");
        _shopper.Press(Player.Popup<InventoryItemPopup>().Object.Find("grow")!);
        var popup = Player.Popup<InventoryItemUpgradePopup>().Object;
        Assert.Equal("Robin walks 5% faster", Bonus());
        _shopper.Press(popup.GetBelow<LocalInventoryUpgradeSection>()[0].Buttons.First().SkinElement.Object);
        _shopper.Step(1);
        // Before the upgrade the line names both the present bonus and the coming one; what stands
        // between the numbers is left open.
        Assert.Matches("^Robin walks 5% .*14%.* faster$", Bonus());
        _shopper.Press(popup.Find("grow")!);
        _shopper.Step(1);
        Assert.Equal("Robin walks 14% faster", Bonus());
        string Bonus() => popup.Find("lines")!.GetBelow<TextUniversal>()[0].Text;
    }

    /// <summary>Some pieces are used up before the next level is reached: the button promises no more than that.</summary>
    [Fact]
    public void TheButtonSaysWhetherThereIsEnoughForAnUpgrade()
    {
        Give("TopHat", "HardHat", "HardHat", "HardHat", "HardHat");
        Open();
        PressCell("top_hat");
        _shopper.Press(Player.Popup<InventoryItemPopup>().Object.Find("grow")!);
        var popup = Player.Popup<InventoryItemUpgradePopup>().Object;
        _shopper.Step(1);
        Assert.Equal("Upgrade", Words());
        // At first enough pieces are chosen for the next level. This press changes the choice, so
        // that the same button can no longer promise an upgrade.
        _shopper.Press(popup.GetBelow<LocalInventoryUpgradeSection>()[0].Buttons.First().SkinElement.Object);
        _shopper.Step(1);
        Assert.Equal("Merge", Words());
        string Words() => popup.Find("grow")!.Find("label")!.Get<TextUniversal>()!.Text;
    }

    /// <summary>What comes by itself never lowers the income, also not by breaking up a set.</summary>
    [Theory]
    [InlineData("", "BlueCap", "blue_cap")]
    [InlineData("BlueCap", "HardHat", "blue_cap")]
    [InlineData("BlueCap", "TopHat", "top_hat")]
    [InlineData("GardenHat Dungarees Sunflower WateringCan", "CatEars", "garden_hat")]
    // A rare find is worth more than the last step of the first set.
    [InlineData("GardenHat Dungarees Sunflower WateringCan", "TopHat", "top_hat")]
    [InlineData("ChefHat ChefJacket", "HarvestCrown", "chef_hat")]
    public void RobinOnlyPutsOnWhatIsBetter(string worn, string won, string hat)
    {
        // Without RemoveEmptyEntries an empty string would give one piece with an empty name.
        var pieces = worn.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Give([.. pieces, won]);
        // Give has put the default pieces on again, so what is to be worn at the start is put on
        // here by hand.
        foreach (var piece in pieces) ((ISkinReward)Piece(piece)).SkinEntity(0).Use();
        LocalSkinsHandler.Instance.WearIfBetter((ISkinReward)Piece(won));
        Assert.Equal(hat, Hats.UsedSkinEntity!.Id);
    }

    /// <summary>
    /// For an empty place the first piece is no choice, and of two that come at once Robin takes the better one. As long as a
    /// piece is there to learn with, it waits for the player.
    /// </summary>
    [Theory]
    [InlineData(true, 1, "blue_cap")]
    [InlineData(true, 0, "top_hat")]
    [InlineData(false, 0, "straw_hat")]
    public void AnEmptyPlaceIsFilled(bool knowsHow, double secondsBetween, string hat)
    {
        var lessons = CommonTutorialManager.Instance;
        var lesson = Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstClothes")!;
        // As long as the lesson is available, Robin keeps the straw hat, whatever comes.
        lessons.SetTutorialAvailable(lesson, !knowsHow);
        foreach (var piece in (string[])["BlueCap", "TopHat"])
        {
            // Give is not used, because it would take off again what Robin puts on by himself, and
            // just that is tested.
            Piece(piece).Collect(ResourceChangeInfo.EmptyCollect);
            // With a second between them the blue cap is put on first, and the top hat finds the
            // place taken. With none, both are weighed against each other and the top hat wins.
            _shopper.Step(secondsBetween);
        }
        Assert.Equal(hat, Hats.UsedSkinEntity!.Id);
    }

    /// <summary>Nobody puts on what is worse than another piece in the wardrobe.</summary>
    [Theory]
    [InlineData("HardHat", "TopHat", true)]
    [InlineData("TopHat", "HardHat", false)]
    [InlineData("TopHat", "TopHat", true)]
    public void OnlyTheBestFindIsOffered(string owned, string found, bool isOffered)
    {
        Give("BlueCap", owned);
        Hats.Use("blue_cap", 0);
        _shopper.Step(0.1);
        Piece(found).Collect(ResourceChangeInfo.EmptyCollect);
        // Null means that nothing is offered. A find that is worse than an owned piece is not,
        // even if it beats the worn one; one that is just as good is.
        Assert.Equal(isOffered, LocalSkinsHandler.Instance.FindBest((IItemSkinReward)Piece(found)) is not null);
    }

    [Fact]
    public void WhatWasTakenOffStaysOff()
    {
        Give("TopHat");
        Piece("BlueCap").Collect(ResourceChangeInfo.EmptyCollect);
        // The top hat is the better one, but Give took it off, so only the new cap is put on.
        Assert.Equal("blue_cap", Hats.UsedSkinEntity!.Id);
    }

    [Fact]
    public void WhoeverLikesAPieceCanBuyIt()
    {
        PremiumMoneyHandler.Instance.SetResource(100, ResourceChangeInfo.EmptyCollect);
        Open();
        _shopper.Pay(Cell("cat_ears").Find("price")!);
        _shopper.Step(1);
        // The cat ears cost 90 of the 100 gems and are worn at once.
        Assert.Equal(("cat_ears", 10), (Hats.UsedSkinEntity!.Id, (int)PremiumMoneyHandler.Instance.Balance));
    }

    /// <summary>Pieces that were made better lie apart. Whoever wears a whole set is cheered.</summary>
    [Fact]
    public void DoublesLieOnEachOtherAndAWholeSetIsAJoy()
    {
        Give("GardenHat", "GardenHat", "GardenHat", "Dungarees", "Sunflower", "WateringCan");
        ((CharacterSkinExtendData)Hats.GetEntityForId("garden_hat", 2)!.SaveData).Exp = 130;
        // Every place but that for hats gets the piece that came last, after its default one. Only
        // the garden hat is then missing for the whole set.
        foreach (var store in LocalSkinsHandler.Instance.Handlers.Skip(1)) store.PurchasedSkinEntities.Values.Last()[0].Use();
        Open();
        // Three hats make two cells: two that are alike lie on each other, and the one with
        // experience lies apart.
        Assert.Equal(["garden_hat", "garden_hat"], Cells);
        Assert.Contains("x2", ((SkinShopSectionBase)Wardrobe.CurrentSection.Value!).CreatedButtons
            .Select(static cell => cell.Object.Find("several")?.Get<TextUniversal>()?.Text));
        PressCell("garden_hat");
        _shopper.Press(Player.Popup<InventoryItemPopup>().WearButton.Object);
        Assert.Equal("Garden set is complete!", Wardrobe.Object.Find("whole")!.Find("words")!.Get<TextUniversal>()!.Text);
    }

    /// <summary>The farm hears of the last piece, unless the wardrobe has celebrated the set before.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheLastPieceOfASetIsNews(bool isWornInWardrobe)
    {
        Give("GardenHat", "Dungarees", "Sunflower");
        Open();
        // The last piece comes while the wardrobe is open, so the news has to wait until the
        // player is back on the farm.
        Give("WateringCan");
        if (isWornInWardrobe)
            foreach (var piece in LocalSkinsHandler.Instance.KitsController.Kits.Values.First(static kit => kit.KitConfig.Id == "garden").BestPieces.ToList())
                piece.Skin.Use();
        _shopper.PressBack();
        var heard = false;
        // Up to 40 steps of half a second give the notice 20 seconds to come. If the set was worn
        // before, all of them pass without it.
        for (var i = 0; i < 40 && !heard; i++, _shopper.Step(0.5))
            heard = ScreensManager.Instance.IsPopupShowed<ToastPopup>()
                && Player.Popup<ToastPopup>().Object.GetBelow<TextUniversal>().Exists(static line => line.Text.EndsWith("All pieces found: Garden set", StringComparison.Ordinal));
        Assert.Equal(!isWornInWardrobe, heard);
    }

    /// <summary>What would be lost by taking a set apart is said before, and what would be won by putting it together.</summary>
    [Fact]
    public void WhoeverBreaksUpASetIsWarned()
    {
        Give("GardenHat", "Dungarees", "TopHat");
        Hats.Use("garden_hat", 0);
        Open();
        // In the first round the garden hat is worn alone, so changing it breaks nothing. In the
        // second the dungarees belong to it, and the top hat would cost the bonus of the set.
        foreach (var (isSetWorn, warning) in new[] { (false, false), (true, true) })
        {
            if (isSetWorn) BodySkinHandler.Instance.Use("dungarees", 0);
            PressCell("top_hat");
            var words = Player.Popup<InventoryItemPopup>().Object.Find("broken")!;
            Assert.Equal(warning, words.Active);
            Player.Popup<InventoryItemPopup>().ClosePopup();
            _shopper.Step(1);
        }
        // The dungarees stay on, so the garden hat would now be the second piece of its set.
        Hats.UseDefault();
        _shopper.Step(1);
        PressCell("garden_hat");
        Assert.Equal("Joins: Garden set (+10% income)", Player.Popup<InventoryItemPopup>().Object.Find("joined")!.Get<TextUniversal>()!.Text);
        // In place of the same hat, it would join nothing.
        Hats.Use("garden_hat", 0);
        Give("GardenHat");
        Assert.Empty(LocalSkinsHandler.Instance.KitsController.FindSetGains(Hats.GetEntityForId("garden_hat", 1)!.Exts.GetExt<LocalCharacterSkinExt>()!));
    }

    /// <summary>The warning speaks in the numbers of the sign beside Robin.</summary>
    [Fact]
    public void WhoeverWouldEarnLessIsToldWhatIsLeft()
    {
        Give("TopHat", "Beret");
        Hats.Use("top_hat", 0);
        Open();
        // The sign is read before the change and again after it; the warning, read in between,
        // must already have named both numbers.
        var before = Sign();
        PressCell("beret");
        var popup = Player.Popup<InventoryItemPopup>();
        var words = popup.Object.Find("broken")!.Get<TextUniversal>()!.Text;
        _shopper.Press(popup.WearButton.Object);
        _shopper.Step(2);
        Assert.Equal($"Income {Sign()} instead of {before}", words);

        static string Sign() => Wardrobe.Object.Find("income")!.Find("more")!.Get<TextUniversal>()!.Text;
    }

    /// <summary>
    /// All owned pieces are counted, doubles too, but not the ones that everybody has.
    /// </summary>
    private static int Count => Hats.PurchasedSkinEntities.Values.SelectMany(static alike => alike).Count(static piece => !piece.Reward.IsDefault);

    /// <summary>Robin takes off again what he puts on by himself.</summary>
    private static void Give(params string[] pieces)
    {
        // The list is made before anything is collected, because collecting may change what is
        // worn. Only places that had their default piece get it back; a piece that was worn on
        // purpose is not taken off.
        var plain = LocalSkinsHandler.Instance.Handlers.Where(static store => store.UsedSkinEntity!.Reward.IsDefault).ToList();
        foreach (var piece in pieces) Piece(piece).Collect(ResourceChangeInfo.EmptyCollect);
        foreach (var store in plain) store.UseDefault();
    }

    private static RewardSO Piece(string name) => Content.Load<RewardSO>("Clothes/Pieces/" + name)!;

    /// <summary>
    /// The player has to be on the game screen. The door is opened first, and the Step lets the
    /// screen follow before its button is pressed.
    /// </summary>
    private void Open()
    {
        Doors.Open("Wardrobe");
        _shopper.Step(1);
        _shopper.Press("GameScreen", "items");
    }

    private void PressCell(string id) => _shopper.Press(Cell(id));

    /// <summary>
    /// Of several cells with the same id the first one is taken, and an id that is not in the
    /// current section throws.
    /// </summary>
    private static SceneObject Cell(string id) =>
        ((SkinShopSectionBase)Wardrobe.CurrentSection.Value!).CreatedButtons.First(cell => cell.Entity!.Id == id).Object;

    /// <summary>
    /// Counts up when shown and down when hidden, so 1 means shown once and 0 hidden again; being
    /// shown twice would give 2.
    /// </summary>
    private sealed class Lamp : Component, IScreenComponent
    {
        public int Shown { get; private set; }

        public ICanvasVisual VisualRoot { get; set; } = null!;

        public void Show() => Shown++;

        public void Hide() => Shown--;
    }

    /// <summary>The player's hats, in the order in which they came.</summary>
    private sealed class Hatstand : SkinShopSectionBase
    {
        public override ISkinHandler SkinHandler => Hats;

        protected override void InitializeShopButtonsImpl()
        {
            // One button is made for each kind, for its first piece, so doubles do not appear.
            foreach (var alike in Hats.PurchasedSkinEntities.Values) CreateSkinButton(alike[0], Object, SkinUiInfoTag.InventoryItem);
        }
    }
}
