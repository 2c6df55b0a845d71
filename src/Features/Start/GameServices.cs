using Farmstead.Account;
using Farmstead.Audio;
using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.Configs;
using Farmstead.Consent;
using Farmstead.Core;
using Farmstead.DailyRewards;
using Farmstead.Economy;
using Farmstead.Effects;
using Farmstead.Festival;
using Farmstead.LadderRewards;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Outside;
using Farmstead.Perks;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Skins;
using Farmstead.States;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>
/// All services of the game in the order of their start. Before them come the frame's pulse, the player's account, the saves and
/// the reports of play, each of which the start waits for.
/// </summary>
public static class GameServices
{
    /// <summary>
    /// Services that start as soon as the player's records are there; what they need in turn comes with them.
    /// </summary>
    public static readonly ServiceList WithRecords = new(
        () => GameManager.Instance,
        () => GameConfigsProvider.Instance,
        () => GameContainer.Instance,
        () => TimeManager.Instance,
        () => CommonDateManager.Instance,
        () => DelayManager.Instance,
        () => CustomUpdater.Instance,
        () => EventsManager.Instance,
        () => GameExitManager.Instance,
        () => NetworkManager.Instance,
        () => SocialManager.Instance,
        () => MulticallLockerManager.Instance,
        () => DefaultPoolManager.Instance,
        () => OptimizedPoolManager.Instance,
        () => LevelsManager.Instance,
        () => CommonTutorialManager.Instance,
        () => StatisticsManager.Instance,
        () => SessionManager.Instance,
        () => GameStateManager.Instance,
        () => CoinsCurrencyHandler.Instance,
        () => ToastManager.Instance,
        () => ScreensManager.Instance,
        () => RichFontAtlasMemory.Instance,
        () => RateManager.Instance,
        () => ConfigCacheManager.Instance);

    /// <summary>
    /// Services that start behind the loading screen, before the level that the player left: levels expect them.
    /// </summary>
    public static readonly ServiceList BeforeLevel = new(
        () => AudioSystemManager.Instance,
        () => WorkSounds.Instance,
        () => EffectsManager.Instance,
        () => TapticManager.Instance,
        () => LocalUserConsentManager.Instance,
        () => RarityInfoContainer.Instance,
        () => SkinUiInfoContainer.Instance,
        () => RewardSoContainer.Instance,
        () => RewardUiInfoContainer.Instance,
        () => LevelCurrencyHandler.Instance,
        () => PremiumMoneyHandler.Instance,
        () => KeysCurrencyHandler.Instance,
        () => AdSkipHandler.Instance,
        () => DailyMissionsCurrencyHandler.Instance,
        () => MarathonCurrencyHandler.Instance,
        () => RegularFishingCurrencyHandler.Instance,
        () => RoosterFeedableCurrencyHandler.Instance,
        () => GoatFeedableCurrencyHandler.Instance,
        () => GooseFeedableCurrencyHandler.Instance,
        () => FeedableCurrencyManager.Instance,
        () => ProfitService.Instance,
        () => LastParts.Instance,
        () => LocalSkinsHandler.Instance,
        () => SuperEmployeeProfitService.Instance,
        () => ProduceSpeedProfitService.Instance,
        () => BonusManager.Instance,
        () => ChestsHandler.Instance,
        () => AdvertisementManager.Instance,
        () => FeatureDoorsManager.Instance,
        () => OffersManager.Instance,
        () => ShopManager.Instance,
        () => DeepLinkHandler.Instance,
        () => TasksManager.Instance,
        () => EarnedClothes.Instance,
        Feature(() => DailyMissionsManager.Instance),
        Feature(() => RegularBattlePass.Instance),
        Feature(() => LevelBattlePass.Instance),
        Feature(() => RegularCompetitionManager.Instance),
        () => ChestRoomManager.Instance,
        Feature(() => PerksManager.Instance),
        () => BarnUpgradeCurrencyHandler.Instance,
        Feature(() => BarnRarityInfoContainer.Instance),
        // Others ask whether it takes cards.
        Feature(() => BarnCardsManager.Instance),
        Feature(() => DailyRewardsManager.Instance),
        Feature(() => LadderRewardsManager.Instance),
        Feature(() => CardPackHandler.Instance),
        Feature(() => FestivalManager.Instance),
        Feature(() => TicketPackHandler.Instance),
        () => NewMoneyTeller.Instance,
        () => LocationTransferManager.Instance,
        () => LocalGameManager.Instance,
        Feature(() => MissionsMarathonManager.Instance),
        () => LocalMusicManager.Instance,
        Feature(() => FarmKeeper.Instance));

    /// <summary>
    /// The farm can do without a feature: one that fails, as over a damaged record, is left out until the next start, and its
    /// record stays as it is.
    /// </summary>
    private static Func<object?> Feature(Func<object> service) => () =>
    {
        try
        {
            return service();
        }
        catch (Exception failure)
        {
            Log.Error(failure, "The game goes on without a feature that cannot start");
            return null;
        }
    };
}
