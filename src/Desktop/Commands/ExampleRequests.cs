/*
 * Builds the show info that a window needs, out of the current level, the game's managers and
 * loaded content. Find asks FindPlace, FindGift, FindClothes and FindFeature in this order and
 * returns the first result. Some of them change the game on the way: they build a station, collect
 * clothes, add cards or create a guest, so a call leaves its traces in the player's state. Fill
 * makes such changes for a screen and returns nothing. The helpers that read Level count on Find
 * having checked that there is one.
 */
using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.DailyRewards;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.LadderRewards;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Perks;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Desktop;

/// <summary>
/// Finds something to show for windows that are about one thing, such as a barn card or a stall: opened by their names alone,
/// they would be empty.
/// </summary>
internal static class ExampleRequests
{
    /// <summary>
    /// Looked up again on each read, so it follows a change of level. The null-forgiving mark
    /// checks nothing at run time; Find has already returned when there is no level.
    /// </summary>
    private static Level Level => LevelsManager.Instance.GetCurrentLevel<Level>()!;

    private static StationContainer Station => Level.StationsController.Stations[0];

    /// <summary>
    /// The amount is the first station's price for level 20, so it keeps to the scale of prices in
    /// the current level.
    /// </summary>
    private static CommonRewardEntity Coins => new(Content.Load<RewardSO>("Economy/Rewards/LevelCurrency")!, Station.GetPriceForLevel(20));

    private static List<CommonRewardEntity> Gifts =>
        [Coins, new(Content.Load<RewardSO>("Economy/Rewards/Gems")!, 25), new(Content.Load<RewardSO>("Economy/Rewards/Keys")!, 3)];

    private static BarnBlueprintEntity Recipe => BarnCardsManager.Instance.Blueprints.Values.First();

    /// <summary>A piece of clothing that is made from a drawing.</summary>
    private static IItemSkinReward Clothing => LocalSkinsHandler.Instance.AvailableWearItems.Values
        .SelectMany(static alike => alike).First(static piece => piece.CharacterSkinInfo.BlueprintReward is not null);

    /// <summary>
    /// Never null, because Clothing picks only a piece whose BlueprintReward is set; both
    /// properties must keep to the same filter.
    /// </summary>
    private static ISkinReward Drawing => Clothing.CharacterSkinInfo.BlueprintReward!;

    /// <summary>
    /// Finds an example for a window to show; none for a window that needs nothing, or while there is no farm yet.
    /// </summary>
    public static PopupShowInfo? Find(PopupBase window)
    {
        // Has to come first: the lookups below read Level without a check of their own.
        if (LevelsManager.Instance.GetCurrentLevel<Level>() is null) return null;
        // Inactive views count too, since a window may hold its RegularView switched off. The
        // races are prepared before any info is built.
        if (window.Object.GetBelow<RegularView>(includeInactive: true).Count > 0) ExampleRaces.Prepare(window.Object.Name);
        // Each lookup runs only if those before it gave null, so the changes that FindClothes and
        // FindFeature make are spared when a place or a gift already fits.
        return FindPlace(window) ?? FindGift(window) ?? FindClothes(window) ?? FindFeature(window);
    }

    /// <summary>Brings about what a screen shows to somebody who has played for a while.</summary>
    public static void Fill(ScreenBase window)
    {
        if (window is InventoryScreen) FillWardrobe();
    }

    /// <summary>
    /// Arms are tried from top to bottom, so a window type with needs of its own has to stand above
    /// any base type that would also match it. The upgrade window gets a station that is built
    /// first, the other station windows get it as it stands. The offline reward shows 480 minutes,
    /// which is 8 hours, beside an absence of 10 hours.
    /// </summary>
    private static PopupShowInfo? FindPlace(PopupBase window) => window switch
    {
        BoostersPopup => new BoostersPopupShowInfo { BoostersController = Level.BoostersController },
        LevelStationUpgradePopup => InfoOf(Build(Station)),
        StationPopupBase => InfoOf(Station),
        SuccessOpenPopup => new SuccessOpenPopupShowInfo
        {
            StationContainer = Station,
            PopupSuccessOpenConfigExt = Level.StationsController.Stations
                .SelectMany(static station => station.LevelStationConfig.Exts).OfType<PopupSuccessOpenConfigExt>().First(),
        },
        ProfitRatingPopup => new ProfitRatingPopupShowInfo { RatingController = Level.RatingController },
        OfflineRewardPopup => new OfflineRewardScreenShowInfo
        {
            Entity = Level.OfflineRewardEntity!, RewardEntity = Coins, MinutesOffline = 480, Absence = TimeSpan.FromHours(10),
        },
        TransferToLevelPopup => new TransferPopupShowInfo
        {
            CurrentLevel = Level, TransferInfo = LocationTransferManager.GetTransferInfo(),
        },
        GoNextMapPopupBase => new TransitionLocationMapPopupShowInfo { TransferInfo = LocationTransferManager.GetTransferInfo() },
        LocationMapPopupBase => new LocationMapPopupShowInfo { TransferInfo = LocationTransferManager.GetTransferInfo() },
        LoadingPopup => new LoadingPopupShowInfo { LoadingTask = static () => Task.CompletedTask, Callback = static () => { } },
        WelcomePopupBase => new WelcomePopupShowInfo
        {
            Level = Level, WelcomeSprite = Level.LocalImpl?.Icon, Name = Level.LocalImpl?.Name ?? "", Gifts = Gifts,
        },
        CelebrationPopup => new CelebrationPopupShowInfo { Gifts = Gifts },
        _ => null,
    };

    /// <summary>
    /// The morning gift gives null when no gifts are waiting; the later lookups have no arm for it
    /// either, so Find then returns null.
    /// </summary>
    private static PopupShowInfo? FindGift(PopupBase window) => window switch
    {
        ListTovraRewardPopup => new ListTovraRewardPopupShowInfo { Rewards = Gifts },
        ChestTovraRewardPopup => new ChestTovraRewardPopupShowInfo { Rewards = Gifts, ChestPrefab = Chest<ChestConfigImpl>().UiChestPrefab },
        CountRarityChestInfoPopup => new CountRarityChestInfoPopupShowInfo { Chest = Chest<CountRarityChestConfigImpl>() },
        ChestInfoPopupBase => new ChestInfoPopupShowInfo { Chest = Chest<RandomRarityChestConfigImpl>() },
        SpecialChestInfoPopup => new SpecialChestInfoPopupShowInfo { ChestEntityExt = ShopManager.Instance.SpecialChest! },
        MorningGiftPopup => WaitingGifts.Find() is { } gifts ? new MorningGiftPopupShowInfo { Gifts = gifts } : null,
        OfferPopup => new CommonOfferPopupShowInfo { Offer = Content.Load<OfferConfig>("Shop/Offers/Picnic")!.OfferEntity },
        SpendBuyPopup => new SpendBuyPopupShowInfo
        {
            Configs = [Content.Load<ShopElementConfig>("Barn/Goods/SomeStamps")!, Content.Load<ShopElementConfig>("Barn/Goods/ManyStamps")!],
        },
        InterstitialBreakPopup => new InterstitialBreakPopupShowInfo
        {
            BreakConfig = Content.Load<InterstitialBreakConfig>("Settings/Adverts/BeforeJourney")!,
        },
        DailyRewardPopup => new DailyRewardPopupShowInfo { Manager = DailyRewardsManager.Instance },
        LadderRewardsPopup => new LadderRewardsPopupShowInfo { Entity = LadderRewardsManager.Instance.Entity.Value! },
        _ => null,
    };

    /// <summary>
    /// The investor and the critic are asked for only in a level that has their director; otherwise
    /// the window ends in the last arm and gets no info. The barn windows get none in any case:
    /// FillBarn is called for what it changes.
    /// </summary>
    private static PopupShowInfo? FindFeature(PopupBase window) => window switch
    {
        InvestorPopup when Level.InvestorDirector is { } investor => AskInvestor(investor),
        VipCustomerPopup when Level.VipDirector is { } critic => InviteCritic(critic),
        FeedableCurrencyShopPopup => new FeedableCurrencyShopShowInfo { Currencies = FeedableCurrencyManager.Instance.FeedableCurrencies },
        ProduceSpeedProfitPopup => new ProduceSpeedPopupShowInfo { Service = ProduceSpeedProfitService.Instance },
        TaskInfoPopup => new TaskInfoShowInfo { Info = "stage_hint" },
        BarnPopup or BarnTotalProfitsPopup => FillBarn(BarnCardsManager.Instance),
        CardPopup => new CardPopupShowInfo { Card = Give(BarnCardsManager.Instance.Entities.Values.First()) },
        BarnBlueprintPopup => new BarnBlueprintPopupShowInfo { BlueprintData = Recipe },
        CreateBarnBlueprintPopup => new CreateBarnBlueprintPopupShowInfo { Blueprint = Recipe },
        UpgradablePackInfoPopup => new UpgradablePackInfoPopupShowInfo { Controller = BarnCardsManager.Instance.UpgradablePack },
        FakeUpgradablePackInfoPopup => new FakeUpgradablePackInfoShowInfo { Controller = BarnCardsManager.Instance.UpgradablePack },
        PerksPopup => new PerksPopupShowInfo { Manager = PerksManager.Instance },
        PerkEntityPopup => new PerkEntityPopupShowInfo { Entity = PerksManager.Instance.Perks[0] },
        Festival.EntityPopup => new EntityPopupShowInfo { Entity = FestivalManager.Instance.Entities.First() },
        RenewPopup => new RenewPopupShowInfo { RenewController = BeginFestival(FestivalManager.Instance) },
        _ => null,
    };

    private static PopupShowInfo? FindClothes(PopupBase window)
    {
        // Comes before the switch so that the wardrobe is full when the info is built. The kits
        // and full profit windows have no arm below: for them the filled wardrobe is the whole
        // result.
        if (window is InventoryItemPopup or InventoryItemUpgradePopup or InventoryKitsPopup or InventoryFullProfitPopup) FillWardrobe();
        return window switch
        {
            ProgressSkinPopup => new ProgressSkinPopupShowInfo { Reward = Clothing },
            EarnedPiecePopup => new EarnedPiecePopupShowInfo { Piece = Give<LocalCharacterSkinExt>(Content.Load<HeadSkinReward>("Clothes/Pieces/ChickNest")!) },
            InventoryItemPopup => new InventoryItemPopupShowInfo { SkinData = Give<LocalCharacterSkinExt>(Clothing) },
            InventoryItemUpgradePopup => new InventoryItemUpgradePopupShowInfo { SkinReward = Give<LocalCharacterSkinExt>(Clothing) },
            InventoryBlueprintPopup => new InventoryBlueprintPopupShowInfo { BlueprintData = Give<BlueprintSkinExt>(Drawing) },
            CreateBlueprintPopup => new CreateBlueprintPopupShowInfo { BlueprintSkinData = Give<BlueprintSkinExt>(Drawing) },
            _ => null,
        };
    }

    /// <summary>Gives Robin everything that chests hold, and some of it twice, and lets him wear a whole set.</summary>
    private static void FillWardrobe()
    {
        // Leaves out default pieces and those with an offer tag; the pattern lets both a null and
        // an empty tag through. The list is fixed here because the next line goes through it
        // twice.
        var pieces = LocalSkinsHandler.Instance.Handlers.SelectMany(static store => store.AvailableSkinsRewards.Values)
            .Where(static piece => piece is { IsDefault: false, OfferTag: not { Length: > 0 } }).ToList();
        // Every third piece is collected a second time: of seven pieces, those at 0, 3 and 6 come
        // twice, which makes ten collections.
        foreach (var piece in pieces.Concat(pieces.Where(static (_, i) => i % 3 == 0))) piece.LockedData.Collect(ResourceChangeInfo.EmptyCollect);
        // In each store the first two purchased pieces are passed over and keep their mark as it
        // is; the rest no longer count as new.
        foreach (var store in LocalSkinsHandler.Instance.Handlers)
            foreach (var piece in store.PurchasedSkinEntities.Values.SelectMany(static alike => alike).Skip(2)) piece.SetNew(false);
        // Wears the best pieces of the first kit. ToList takes a copy, so the loop holds even if
        // putting on a piece changes BestPieces.
        foreach (var piece in LocalSkinsHandler.Instance.KitsController.Kits.Values.First().BestPieces.ToList()) piece.Skin.Use();
    }

    private static PopupShowInfo InfoOf(StationContainer station) =>
        new StationPopupInfoBase { Station = station, Camera = Level.CameraController!.CurrentCamera! };

    /// <summary>
    /// Matches types derived from T as well, and throws when the game has no such chest.
    /// </summary>
    private static LocalChestReward Chest<T>() where T : ChestConfigImpl =>
        ChestsHandler.Instance.Container.AllChests.First(static chest => chest.Impl is T);

    private static StationContainer Build(StationContainer station)
    {
        // Only a bare foundation is upgraded, so opening the window again does not raise the
        // station further.
        if (station.State == StationState.Foundation) station.Upgrade(default);
        return station;
    }

    private static RenewController BeginFestival(FestivalManager festivals)
    {
        // Each call adds another ten minutes to the first festival entity before the controller is
        // handed out.
        festivals.Entities.First().ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        return festivals.RenewControllers.Values.First();
    }

    /// <summary>
    /// Collects the piece first and then reads its entity, so the window shows something the player
    /// owns. T must be an extension that this entity carries, as a missing one is not noticed here.
    /// </summary>
    private static T Give<T>(ISkinReward piece) where T : SkinEntityExt
    {
        piece.LockedData.Collect(ResourceChangeInfo.EmptyCollect);
        return piece.SkinEntity(0).Exts.GetExt<T>()!;
    }

    /// <summary>Gives the player three of four cards, some of them on higher levels, as after a few weeks.</summary>
    private static PopupShowInfo? FillBarn(BarnCardsManager barn)
    {
        barn.SaveData.IsFirstGiftLeft = barn.FirstGift.IsLeft.Value = false;
        BarnUpgradeCurrencyHandler.Instance.SetResource(184, ResourceChangeInfo.EmptyCollect);
        // With more than nine cards found the barn is full enough, and a second call adds nothing.
        // The two lines above run regardless.
        if (barn.FoundCount.Value > 9) return null;
        // The index counts cards in order of rarity priority, and the remainders below spread
        // states over it. Card 7, for example, is kept (7 % 4 is 3), raised twice (7 % 5) and
        // given half of its next level's experience (7 % 3 is 1).
        foreach (var (i, card) in barn.Entities.Values.OrderBy(static card => card.Reward.Rarity.Priority).Index())
        {
            // Leaves out cards 2, 6, 10 and so on, so that the barn also shows cards not found
            // yet.
            if (i % 4 == 2) continue;
            barn.AddCard(new BarnCardCollectData(1, card.Reward), ResourceChangeInfo.EmptyCollect);
            // Zero to four upgrades, fewer when the card reaches its highest level before.
            for (var level = 0; level < i % 5 && !card.Progression.IsMax; level++) card.UpgradeCardForce();
            // Must follow the upgrades, because ExpForNextLevel belongs to the level reached. If
            // that is 10, the card gets 0, 5 or 10.
            card.SaveData.CollectedExpValue.Value = MathF.Ceiling(card.Progression.ExpForNextLevel * (i % 3) / 2);
            if (card.SaveData.CurrentExpValue.Value > 0) card.ClearNew();
        }
        foreach (var recipe in barn.Blueprints.Values.Take(2))
            barn.AddBlueprint(new BlueprintCollectData(1, recipe.Reward), ResourceChangeInfo.EmptyCollect);
        return null;
    }

    /// <summary>
    /// Adds to the card before it is shown, so its window has a collected card; each call adds four
    /// more.
    /// </summary>
    private static BarnCardEntity Give(BarnCardEntity card)
    {
        card.AddCollected(4, ResourceChangeInfo.EmptyCollect);
        return card;
    }

    private static InvestorPopupShowInfo AskInvestor(InvestorDirector investor)
    {
        // The count of two is repeated as AdCompleteCount below; change both together, or offer
        // and window disagree.
        investor.Offer.Prepare(takenCount: 2);
        return new InvestorPopupShowInfo
        {
            AdCompleteCount = 2, IsFree = false, Config = investor.InvestorConfig, Director = investor, Callback = static (_, _, _) => { },
        };
    }

    private static VipCustomerPopupShowInfo InviteCritic(VipDirector critic)
    {
        // Creates a real guest in the level, since the window needs the VipCustomerExt of a living
        // character. The cast throws if the first VipContainer makes another kind.
        var guest = (DefaultCustomerImpl)Level.Object.GetBelow<VipContainer>()[0].CreateCharacter()!.Impl;
        guest.TryGetExt<VipCustomerExt>(out var vip);
        return new VipCustomerPopupShowInfo
        {
            Config = Content.Load<VipCustomerConfig>("Visitors/Truffle/Config")!, Vip = vip!, Director = critic, Callback = static _ => { },
        };
    }
}
