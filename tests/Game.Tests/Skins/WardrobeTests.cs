/*
 * Checks which clothes Robin owns and wears, what they earn and which marks they carry, by running
 * rows of short text steps on a game over a disk in memory. Do turns each step into a call on the
 * piece that Find returns, Owned writes the wardrobe back as text, and the test compares that with
 * its row. Many tests loop twice with Restart between, so that the running game and its save have
 * to give the same answer. The game is reached through static instances, so the class sits in the
 * collection of the running game, whose tests xUnit does not run side by side.
 */
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Saving;
using Farmstead.Skins;

namespace Farmstead.Game.Tests.Skins;

/// <summary>What comes of a row of steps: "+cap" gives a cap, "-cap" takes the newest, "-cap.0" the first one, "=cap.1" wears the second.</summary>
[Collection(RunningGame.Name)]
public sealed class WardrobeTests : IDisposable
{
    /// <summary>
    /// Outlives the single game: Restart closes one and starts the next from here, so whatever a
    /// later game knows has come through this disk.
    /// </summary>
    private readonly MemoryDisk _disk = new();
    /// <summary>
    /// Replaced by Restart, so Events read from it belong to the game that was started last.
    /// </summary>
    private MoneyGame _game;

    public WardrobeTests() => _game = new MoneyGame(_disk);

    /// <summary>
    /// Looked up anew on each use, as are the properties below. A reference kept in a local across
    /// a Restart could still point into the closed game.
    /// </summary>
    private static LocalSkinsHandler Robin => LocalSkinsHandler.Instance;

    /// <summary>
    /// The drawings have a store of their own that is not among Robin's handlers. It stands last,
    /// so Find asks the clothes first.
    /// </summary>
    private static IEnumerable<ISkinHandler> Stores => Robin.Handlers.Append<ISkinHandler>(BlueprintHandler.Instance);

    /// <summary>
    /// Index 0 is found even while no drawing is owned. The rows without one rely on that: they
    /// expect CanCreate to be false, not an exception.
    /// </summary>
    private static BlueprintSkinExt Drawing => Find("earmuffs_blueprint", 0).Exts.GetExt<BlueprintSkinExt>()!;

    private static CurrentKitInfo Garden => Robin.KitsController.Kits.Values.First(static kit => kit.KitConfig.Id == "garden");

    public void Dispose() => _game.Dispose();

    /// <summary>Everybody keeps a straw hat, and something is always worn.</summary>
    [Theory]
    [InlineData("", "straw_hat.0*")]
    [InlineData("+beret", "straw_hat.0* beret.0")]
    [InlineData("+beret =beret.0", "straw_hat.0 beret.0*")]
    [InlineData("+beret =beret.0 -beret.0", "straw_hat.0*")]
    [InlineData("+beret +beret =beret.1", "straw_hat.0 beret.0 beret.1*")]
    [InlineData("+beret +beret =beret.1 -beret.0", "straw_hat.0 beret.0*")]
    [InlineData("+beret +beret =beret.0 -beret.0", "straw_hat.0* beret.0")]
    [InlineData("+beret +beret =beret.1 -beret.1", "straw_hat.0* beret.0")]
    [InlineData("+beret +beret =beret.1 =beret.0 -beret", "straw_hat.0 beret.0*")]
    [InlineData("-straw_hat.0", "straw_hat.0*")]
    [InlineData("+straw_hat -straw_hat.0", "straw_hat.0*")]
    [InlineData("+straw_hat =straw_hat.1 -straw_hat.0", "straw_hat.0*")]
    public void HatsComeAndGoAndOneIsWorn(string steps, string hats)
    {
        // Places close up when a piece goes. In "+beret +beret =beret.1 -beret.0" the worn second
        // beret moves to place 0 and stays worn. With "=beret.0 -beret.0" the worn one itself
        // goes, and the straw hat takes over although another beret is left. The last straw hat
        // cannot be taken at all: "-straw_hat.0" changes nothing.
        Do(steps);
        // The first pass asks the game that took the steps, the second the one that was loaded
        // from its save. The tests below with the same loop do likewise, and after it a third game
        // is running.
        for (var start = 0; start < 2; start++, Restart())
        {
            Assert.Equal(hats, Owned("head"));
            // The store and the slot each know the worn piece. Both must hold the very same
            // object, after loading too, or a change made through one would not show in the other.
            Assert.Same(HeadSkinHandler.Instance.UsedSkinEntity, Robin.Slots["head"].SkinReward!.Skin);
        }
    }

    [Theory]
    [InlineData(RemoveUsedSkinType.Default, "straw_hat.0* beret.0 beret.1")]
    [InlineData(RemoveUsedSkinType.FirstSkin, "straw_hat.0 beret.0* beret.1")]
    [InlineData(RemoveUsedSkinType.LastSkin, "straw_hat.0 beret.0 beret.1*")]
    public void AKindSaysWhatIsWornInPlaceOfAPieceThatIsGone(RemoveUsedSkinType type, string hats)
    {
        // Set before the steps, since the rule is applied when the worn piece goes. Of three
        // berets the middle one is worn and removed, so the third moves up to beret.1: FirstSkin
        // then wears beret.0, LastSkin beret.1, and Default goes back to the straw hat.
        HeadSkinHandler.Instance.Config.With("usedRemoveType", type);
        var told = new List<string>();
        HeadSkinHandler.Instance.OnPreChangeUsedSkin += () => told.Add("soon");
        HeadSkinHandler.Instance.OnTrySelectUsedSkin += piece => told.Add(piece.Id);
        Do("+beret +beret +beret =beret.1 =beret.1 -beret.1");
        Assert.Equal(hats, Owned("head"));
        // Wearing beret.1 twice and then removing it leaves two "soon" and one "beret". If both
        // uses told both events, there would be four entries before the removal. The order counts
        // too: the change is announced before a piece is named.
        Assert.Equal(["soon", "beret", "soon"], told);
    }

    /// <summary>Earlier versions kept names only. What no longer exists is left out.</summary>
    [Fact]
    public void ClothesOfAnEarlierVersionAreTakenOver()
    {
        // Fills the live save data with names, as the old form had them. The game that is running
        // takes no notice; the Restart in the loop hands the names to one that has to convert
        // them.
        var saved = StovanicSave.Instance.GetData<HeadSkinSaveData>()!;
        saved.PurchasedSkins.AddRange(["BlueCap", "Beret", "Wig"]);
        saved.IsNewSkins["Beret"] = true;
        saved.UsedSkin = "BlueCap";
        // Restart opens the pass here instead of ending it: the first start converts the names,
        // the second loads what was converted. Converting them again would show as doubled hats.
        for (var start = 0; start < 2; start++)
        {
            Restart();
            // The order of the old list is kept and the straw hat follows it. "Wig" has no piece
            // to become, and is dropped without stopping the start.
            Assert.Equal("blue_cap.0* beret.0 straw_hat.0", Owned("head"));
            // The blue cap had no entry in IsNewSkins, and a missing entry has to count as already
            // seen.
            Assert.Equal((false, true), (Find("blue_cap", 0).IsNewSkin.Value, Find("beret", 0).IsNewSkin.Value));
        }
    }

    [Fact]
    public void WhatOneDoesNotHaveCannotBeWorn()
    {
        // Find succeeds here, because "+beret" looks up the same index of -1 before any beret is
        // owned. The exception therefore has to come from Use.
        Assert.Throws<InvalidOperationException>(() => Find("beret", -1).Use());
        Assert.Equal("straw_hat.0*", Owned("head"));
    }

    [Fact]
    public void ANewPieceIsNewUntilItWasLookedAt()
    {
        Do("+beret +beret");
        // Newness belongs to the single piece, not to its kind: seeing beret.0 leaves beret.1 new,
        // and HasAnyNewSkin holds until that one was seen as well. The straw hat must not count as
        // new, or the last check would fail.
        Find("beret", 0).SetNew(false);
        Restart();
        Assert.Equal((false, true, true), (Find("beret", 0).IsNewSkin.Value, Find("beret", 1).IsNewSkin.Value, HeadSkinHandler.Instance.HasAnyNewSkin));
        Find("beret", 1).SetNew(false);
        Assert.False(HeadSkinHandler.Instance.HasAnyNewSkin);
    }

    /// <summary>Nothing that was worn or made on the way is left afterwards.</summary>
    [Fact]
    public void WhoTriesTheGameOutGetsEverythingAndGivesItBack()
    {
        foreach (var store in Stores)
        {
            // PurchasedSkinEntities has one entry for a kind, with the equal pieces together in
            // it, so its count can be compared with that of the available rewards. AddAll then
            // gives more of the same, and "=beret.1" below needs that second beret.
            store.UnlockAll();
            Assert.Equal(store.AvailableSkinsRewards.Count, store.PurchasedSkinEntities.Count);
            store.AddAll();
        }
        Do("=beret.1 =scarf.0");
        foreach (var store in Stores) store.ReturnSkinsToDefault();
        // One starting piece is left and worn in each slot, listed in the order of the handlers.
        // The drawings are not among these handlers, so their number is checked by itself.
        Assert.Equal(["straw_hat.0*", "apron.0*", "sleeves.0*", "bare_hands.0*"], Robin.Handlers.Select(static store => Owned(store.SkinType)));
        Assert.Equal(0, Drawing.BlueprintSave.Count);
    }

    /// <summary>A woolly hat and a scarf become earmuffs, but never the one that Robin wears, and never without a drawing.</summary>
    [Theory]
    [InlineData("+woolly_hat +scarf", null)]
    [InlineData("+earmuffs_blueprint +scarf", null)]
    [InlineData("+earmuffs_blueprint +woolly_hat +scarf", "straw_hat.0* earmuffs.0 / sleeves.0* / 0")]
    [InlineData("+earmuffs_blueprint +woolly_hat +scarf =woolly_hat.0", null)]
    [InlineData("+earmuffs_blueprint +woolly_hat +woolly_hat +scarf =woolly_hat.0", "straw_hat.0 woolly_hat.0* earmuffs.0 / sleeves.0* / 0")]
    [InlineData("+earmuffs_blueprint +woolly_hat +woolly_hat +scarf =woolly_hat.1", "straw_hat.0 woolly_hat.0* earmuffs.0 / sleeves.0* / 0")]
    [InlineData("+earmuffs_blueprint +earmuffs_blueprint +woolly_hat +scarf +scarf", "straw_hat.0* earmuffs.0 / sleeves.0* scarf.0 / 1")]
    [InlineData("+earmuffs_blueprint -earmuffs_blueprint.0 +woolly_hat +scarf", null)]
    [InlineData("+earmuffs_blueprint -earmuffs_blueprint -earmuffs_blueprint.0 +earmuffs_blueprint +woolly_hat +scarf", "straw_hat.0* earmuffs.0 / sleeves.0* / 0")]
    public void ADrawingTurnsSparePiecesIntoABetterOne(string steps, string? left)
    {
        // The last row takes away one drawing more than there is: the count goes 1, 0, 0, 1, and
        // making the earmuffs brings it back to 0. If it fell below zero, the next drawing would
        // only pay that debt and CanCreate would stay false. With woolly_hat.1 worn, the spare at
        // place 0 is used up, and the worn hat moves there and stays worn.
        Do(steps);
        for (var start = 0; start < 2; start++, Restart()) Assert.Equal(left is not null, Drawing.CanCreate.Value);
        // The pattern is false for null, so one line covers both outcomes: a Merge that works
        // returns the first earmuffs, at place 0, and one that is refused must not.
        Assert.Equal(left is not null, Drawing.Merge(MoneyGame.Change) is { Id: "earmuffs", Index: 0 });
        if (left is not null) Assert.Equal(left, $"{Owned("head")} / {Owned("accessory")} / {Drawing.BlueprintSave.Count}");
    }

    /// <summary>Nobody has to make the same thing twice to be rid of a mark.</summary>
    [Theory]
    [InlineData("+earmuffs_blueprint +woolly_hat +scarf", true)]
    [InlineData("+earmuffs +earmuffs_blueprint +woolly_hat +scarf", false)]
    public void ADrawingMarksItsTabForWhatIsNew(string steps, bool isMarked)
    {
        Do(steps);
        // CanCreate asks whether the pieces are there, CanCreateNew also whether the result would
        // be the first of its kind. Earmuffs already owned clear the second but not the first, as
        // another pair can still be made.
        Assert.Equal((true, isMarked), (Drawing.CanCreate.Value, Drawing.CanCreateNew));
    }

    /// <summary>Of two equal pieces, the one that was made better stays.</summary>
    [Fact]
    public void ADrawingTakesThePlainerPiece()
    {
        // The hat at place 0 gets 200 experience, the one at place 1 stays as it came. If Merge
        // took the better one, the plain hat would move up to place 0, and the last line would not
        // find 200 there.
        Do("+woolly_hat +woolly_hat +scarf +earmuffs_blueprint");
        ((CharacterSkinExtendData)Find("woolly_hat", 0).SaveData).Exp = 200;
        // The experience was written straight into the save data, so the drawing is made to look
        // at the pieces again before it merges.
        Drawing.RefreshCanCreate();
        Drawing.Merge(MoneyGame.Change);
        Assert.Equal(200, ((CharacterSkinExtendData)Find("woolly_hat", 0).SaveData).Exp);
    }

    /// <summary>A cap gets better with whatever is given for it, but not with itself, what is worn elsewhere or what everybody has.</summary>
    [Theory]
    [InlineData("", 0, 0)]
    [InlineData("+hard_hat", 1, 0.06f)]
    [InlineData("+blue_cap", 1, 0.06f)]
    [InlineData("+earmuffs_blueprint", 1, 0.06f)]
    [InlineData("+golden_straw_hat +harvest_crown", 2, 0.1f)]
    [InlineData("+neckerchief =neckerchief.0", 0, 0)]
    public void APieceGetsBetterWithOthers(string material, int level, float income)
    {
        Do("+blue_cap =blue_cap.0 " + material);
        // ToList takes a snapshot, because UpgradeSkin removes pieces from the very collections
        // that this query walks. Nothing is sorted out beforehand: the worn cap itself, the
        // starting clothes and a worn neckerchief are offered too, and UpgradeSkin has to pass
        // them over.
        var given = Stores.SelectMany(static store => store.PurchasedSkinEntities.Values).SelectMany(static alike => alike).ToList();
        var counts = 0;
        // Subscribed after the steps, so that collecting and wearing are not counted. The single
        // count is expected in the rows without usable material as well.
        Robin.KitsController.OnKitProfitChanged += () => counts++;
        // Makes the piece better twice, as a hand does that is too quick.
        Robin.UpgradeSkin(Robin.Slots["head"].SkinReward!, [.. given, .. given], "test");
        // Whoever gives hundreds would wait for a count after each.
        Assert.Equal(1, counts);
        for (var start = 0; start < 2; start++, Restart())
        {
            // The income is a factor that starts at 1: level 1 adds 0.06 and level 2 adds 0.1, so
            // a golden straw hat and a harvest crown make it 1.1. The hats that were given are
            // gone from the list, and the straw hat, though offered twice, is still there.
            Assert.Equal((level, "straw_hat.0 blue_cap.0*"), (Robin.Slots["head"].Level, Owned("head")));
            Assert.Equal(1 + income, ProfitService.Instance.IncomeProfit.Value, 0.0001f);
        }
    }

    /// <summary>Whoever is called to make a piece better sees it reach its next level, and loses the last one of no kind.</summary>
    [Theory]
    [InlineData("+top_hat =top_hat.0 +hard_hat +hard_hat", false)]
    [InlineData("+top_hat =top_hat.0 +hard_hat +hard_hat +cowboy_hat", false)]
    [InlineData("+top_hat =top_hat.0 +hard_hat +hard_hat +cowboy_hat +cowboy_hat", true)]
    [InlineData("+top_hat =top_hat.0 +hard_hat +hard_hat +hard_hat", false)]
    [InlineData("+top_hat =top_hat.0 +hard_hat +hard_hat +hard_hat +hard_hat", true)]
    public void APieceIsMarkedOnceItsNextLevelCanBeReached(string steps, bool isMarked)
    {
        // One of each kind is held back, so the rows leave to give: one hard hat; one hard hat
        // again, as the single cowboy hat does not count; a hard hat and a cowboy hat; two hard
        // hats; three hard hats. Two hard hats are too little and three are enough, while one
        // beside a cowboy hat is enough too: kinds differ in what they are worth.
        Do(steps);
        Assert.Equal(isMarked, Robin.Slots["head"].SkinReward!.CanUpgrade.Value);
    }

    [Theory]
    [InlineData("+garden_hat =garden_hat.0", 0, false, false)]
    [InlineData("+garden_hat +dungarees =garden_hat.0", 0, true, false)]
    [InlineData("+garden_hat +garden_hat =garden_hat.0", 0, false, false)]
    [InlineData("+garden_hat +dungarees =garden_hat.0 =dungarees.0", 0.1f, false, false)]
    [InlineData("+garden_hat +dungarees +sunflower +watering_can =garden_hat.0 =dungarees.0 =sunflower.0", 0.15f, true, false)]
    [InlineData("+garden_hat +dungarees +sunflower +watering_can =garden_hat.0 =dungarees.0 =sunflower.0 =watering_can.0", 0.2f, false, true)]
    [InlineData("+garden_hat +garden_hat +dungarees =garden_hat.0 =dungarees.0 =garden_hat.1 -garden_hat.0", 0.1f, false, false)]
    [InlineData("+garden_hat +dungarees =garden_hat.0 =dungarees.0 -garden_hat.0", 0, false, false)]
    public void PiecesThatBelongTogetherBringMore(string steps, float income, bool isHint, bool isFull)
    {
        // What counts is how many different pieces of the set are worn: two bring 0.1, three 0.15,
        // four 0.2, and one nothing. The hint asks for at least two different pieces owned and
        // more of them than are worn, so a second garden hat raises none. Changing to garden_hat.1
        // before garden_hat.0 goes keeps the 0.1; removing the worn hat without that ends it.
        Do(steps);
        // The event is due once, at the step that completes the set. The game that runs after the
        // loop has loaded the complete set without taking a step, and must not report it again.
        Assert.Equal(isFull ? 1 : 0, _game.Events.Count(static name => name == "skins_full_set_complete"));
        for (var start = 0; start < 2; start++, Restart())
        {
            Assert.Equal(income, ProfitService.Instance.IncomeProfit.KitValue, 0.0001f);
            Assert.Equal(income, Garden.MainProfit, 0.0001f);
            Assert.Equal(0.2f, Garden.MaxMainProfit, 0.0001f);
            Assert.Equal((isHint, isFull), (Garden.IsNotification.Value, Robin.KitsController.FullKitInfo.Value == Garden));
        }
        Assert.DoesNotContain("skins_full_set_complete", _game.Events);
    }

    /// <summary>The hint stays away until there is more of the set to wear.</summary>
    [Fact]
    public void AHintThatWasSeenDoesNotComeAgain()
    {
        Do("+garden_hat +dungarees");
        Assert.True(Garden.IsNotification.Value);
        // That the hint was seen has to survive the restart. A second pair of dungarees adds
        // nothing new to wear, so the hint stays off; the sunflower raises the different pieces
        // from two to three and brings it back.
        Garden.DisableNotification();
        Restart();
        Do("+dungarees");
        Assert.False(Garden.IsNotification.Value);
        Do("+sunflower");
        Assert.True(Garden.IsNotification.Value);
    }

    /// <summary>What is worn may be better than a set, or have been made better than another piece.</summary>
    [Theory]
    [InlineData("+blue_cap =blue_cap.0", 0, true, true)]
    [InlineData("+woolly_hat =woolly_hat.0", 400, true, false)]
    [InlineData("+golden_straw_hat =golden_straw_hat.0 +scepter =scepter.0", 0, false, false)]
    public void NothingWorseIsRecommended(string worn, float experience, bool isSetBetter, bool isHatBetter)
    {
        Do(worn);
        // Written before the other pieces come, so that they are measured against the worn hat at
        // its full worth. With 400 on the woolly hat the garden hat alone is no gain, yet the set
        // still is: the two marks are worked out apart.
        Robin.Slots["head"].SkinReward!.LocalSave.Exp = experience;
        Do("+garden_hat +watering_can");
        Assert.Equal((isSetBetter, isHatBetter), (Garden.IsNotification.Value, Find("garden_hat", 0).Exts.GetExt<LocalCharacterSkinExt>()!.CanNotify.Value));
    }

    [Fact]
    public void APieceThatWasMadeBetterIsRecommended()
    {
        Do("+blue_cap =blue_cap.0");
        Robin.Slots["head"].SkinReward!.LocalSave.Exp = 330;
        Do("+garden_hat +golden_straw_hat");
        // The same object is read before and after UpgradeSkin, so the mark has to change in
        // place, without wearing anything or starting again. At 330 the blue cap beats a fresh
        // garden hat, but not one that was given a golden straw hat.
        var hat = Find("garden_hat", 0).Exts.GetExt<LocalCharacterSkinExt>()!;
        Assert.False(hat.CanNotify.Value);
        Robin.UpgradeSkin(hat, [Find("golden_straw_hat", 0)], "test");
        Assert.True(hat.CanNotify.Value);
    }

    /// <summary>
    /// A better piece is marked however fine the worn one is, until it is worn itself; of several alike one is enough.
    /// </summary>
    [Theory]
    [InlineData("+cat_ears =cat_ears.0 +golden_straw_hat +golden_straw_hat", "golden_straw_hat.0")]
    [InlineData("+cat_ears +golden_straw_hat +golden_straw_hat =golden_straw_hat.0", "")]
    [InlineData("+chef_hat +chef_jacket =chef_hat.0 =chef_jacket.0 +golden_straw_hat", "")]
    public void WhatEarnsMoreIsMarked(string steps, string marked)
    {
        // Of two golden straw hats the one at place 0 carries the mark. Once it is worn, its twin
        // gets none either, as changing to an equal piece gains nothing. Beside a worn chef hat
        // and chef jacket the golden straw hat stays unmarked.
        Do(steps);
        for (var start = 0; start < 2; start++, Restart())
        {
            // The economy comes first, and asks for the clothes while it is made.
            Assert.NotNull(ProfitService.Instance);
            Assert.Equal(marked, Robin.Handlers[0].PurchasedSkinEntities.Values.SelectMany(static alike => alike)
                .Where(static piece => piece.Exts.GetExt<LocalCharacterSkinExt>()!.CanNotify.Value)
                .ToJoinedString(static piece => $"{piece.Id}.{piece.Index}", " "));
        }
    }

    /// <summary>Nobody merges clothes for a number that reads as before.</summary>
    [Fact]
    public void EachLevelOfEachPieceReadsBetter()
    {
        // Takes the bonuses of the piece itself and the one that its rarity adds, as players read
        // both. The cast throws if a store offers something that is no IItemSkinReward.
        foreach (var piece in Robin.Handlers.SelectMany(static store => store.AvailableSkinsRewards.Values).Cast<IItemSkinReward>())
            foreach (var bonus in piece.CharacterSkinInfo.ProfitInfos.Append(piece.RarityConfig.IncomeProfit!))
            {
                // Levels run from 0 to MaxLevel, both included, so a MaxLevel of 3 gives four
                // texts, and no two may be equal. The text is compared and not the number, because
                // values a hair apart can be rounded to the same reading.
                var steps = Enumerable.Range(0, piece.MaxLevel + 1).Select(level => bonus.Config.ValueConvert.GetUiValue(bonus.ValueCurveByLevel.Evaluate(level)));
                Assert.True(steps.Distinct().Count() == piece.MaxLevel + 1, $"{piece.Id}: {steps.ToJoinedString(static step => step, " ")}");
            }
    }

    /// <summary>
    /// Asks one store after the other and stops at the first that knows the id; if none does, First
    /// throws an InvalidOperationException. An index of -1 stands for no particular piece and works
    /// for kinds that are not owned yet.
    /// </summary>
    private static SkinRewardEntity Find(string id, int index) => Stores.Select(store => store.GetEntityForId(id, index)).First(piece => piece is not null)!;

    /// <summary>What there is of a kind, with a star at what is worn.</summary>
    private static string Owned(string kind)
    {
        // Equal pieces stand together in the order of their places, and kinds in the order in
        // which the store lists them. The tests compare the whole text, so that order is part of
        // what they check.
        var owned = Robin.Handlers.First(store => store.SkinType == kind).PurchasedSkinEntities;
        return owned.Values.SelectMany(static alike => alike).ToJoinedString(piece => $"{piece.Id}.{piece.Index}{(piece.IsUsed ? "*" : "")}", " ");
    }

    private static void Do(string steps)
    {
        // Dropping empty entries lets "" mean no steps, and allows the blank at the end when a
        // test joins a fixed beginning with an empty material.
        foreach (var step in steps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // "=beret.1" is split into "beret" and 1. "+beret" has no dot, so the pattern fails
            // and the index becomes -1. An id must therefore hold no dot itself, and what follows
            // one has to be a number.
            var (id, index) = step[1..].Split('.') is [var name, var number] ? (name, int.Parse(number)) : (step[1..], -1);
            // Looked up for each step and not once for the row, since every removal can shift the
            // places of the equal pieces behind it.
            var piece = Find(id, index);
            if (step[0] == '+') piece.Collect(MoneyGame.Change);
            else if (step[0] == '-') piece.UnCollect(MoneyGame.Change);
            else piece.Use();
        }
    }

    private void Restart()
    {
        // Closing comes first, so that the game has written its save before the next one reads the
        // disk, and two games never share the static instances. Dispose reaches only the last
        // game, so each earlier one has to be ended here.
        _game.Close();
        _game = new MoneyGame(_disk.Restart());
    }
}
