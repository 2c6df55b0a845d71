/*
 * Supplies the fixed words with which the game names its statistics events, the keys of what they
 * carry and the values of those keys. The nested classes split the words by subject, and inner
 * classes such as Parameters and Values keep keys apart from values. Nothing here sends, checks or
 * stores anything, so there is no state and no order of calls. The same text can stand in several
 * classes as separate constants, and changing one leaves its twins as they were. The compiler
 * copies constants into the code that uses them, so an assembly built separately keeps an old word
 * until it is rebuilt.
 */
namespace Farmstead.Outside;

/// <summary>
/// The words of the statistics: events, what they carry, and its values. Whoever evaluates them knows them by these words, so
/// they stay as they are when something in the game gets another name.
/// </summary>
public static class AnalyticsKeys
{
    /// <summary>
    /// Same text as Skins.UnlockSkinTypes.Default, but a constant of its own. Inside that nested
    /// class the bare name Default means the inner one.
    /// </summary>
    public const string Default = "default";
    /// <summary>
    /// A .NET number format, which pads to at least two digits: 7 becomes "07", 12 stays "12" and
    /// 123 stays "123". Text made this way sorts in number order only up to 99, since "100" sorts
    /// before "99".
    /// </summary>
    public const string IndexFormat = "00";
    /// <summary>
    /// PurchaseType.Reset has the same text, so the word alone does not tell a purpose from a way
    /// of paying; the key beside it has to.
    /// </summary>
    public const string ResetCurrencyPurpose = "reset";
    /// <summary>
    /// Of the DM words, the three without _Param share the prefix "missions_"; the two with it are
    /// keys and lack that prefix, so a search by prefix does not find them.
    /// </summary>
    public const string DMClick = "missions_click_button";
    public const string DMCollectTask = "missions_complete_tasks";
    public const string DMTaskName_Param = "tasks_names";
    public const string DMCollectBar = "missions_chests_get";
    public const string DMBarNumber_Param = "chest_number";
    public const string StationsProgressStatus = "progress_status";
    /// <summary>
    /// This text is contained in that of FullIncomeProfitKey, so compare whole keys: a search for a
    /// part of the word finds both.
    /// </summary>
    public const string IncomeProfitKey = "income_profit";
    public const string FullIncomeProfitKey = "full_income_profit";

    /// <summary>The ladder of gifts.</summary>
    public static class Ladder
    {
        /// <summary>
        /// The recorded words speak of a chain, not of a ladder; look for "chain_" in the
        /// statistics to find this event and its id.
        /// </summary>
        public const string CollectEventName = "chain_offers";
        public const string CollectNameParam = "chain_id";
        public const string CollectStepParam = "step_complete";
    }

    /// <summary>What the statistics call adverts.</summary>
    public static class Ads
    {
        public const string VideoAdsAvailable = "video_ads_available";
        public const string VideoAdsStarted = "video_ads_started";
        public const string VideoAdsWatch = "video_ads_watch";
        /// <summary>
        /// Lacks the prefix "video_ads_" of the three events above, so a filter on that prefix
        /// leaves failed loads out.
        /// </summary>
        public const string AdLoadFailedEvent = "ad_load_failed";

        public static class Parameters
        {
            public const string AdType = "ad_type";
            public const string Result = "result";
            public const string Connection = "connection";
            public const string ErrorCode = "ad_error_code";
            public const string ErrorInfo = "ad_error_info";
            public const string ErrorMessage = "ad_error_message";
            /// <summary>
            /// A real word rather than an empty text, so a parameter that carries it can be told
            /// from one that was left blank.
            /// </summary>
            public const string NoErrorParam = "none";
        }

        /// <summary>
        /// Shares no word with AdShowedResult, so a recorded result shows by itself whether it
        /// tells of the attempt to show an advert or of the showing.
        /// </summary>
        public static class AdTryShowResult
        {
            public const string Success = "success";
            public const string NotAvailable = "not_available";
        }

        public static class AdShowedResult
        {
            public const string Watched = "watched";
            public const string Canceled = "canceled";
            public const string Clicked = "clicked";
            public const string Start = "start";
        }
    }

    /// <summary>The start and the end of each level; its parts go with every event.</summary>
    public static class Levels
    {
        public const string StartEventName = "level_start";
        /// <summary>
        /// Not the same event as LevelCustom.CompleteEventName, which is "level_complete"; a count
        /// of one does not include the other.
        /// </summary>
        public const string FinishEventName = "level_finish";
        public const string NameParam = "level_name";
        /// <summary>
        /// This key and the two below are plain strings to the compiler. Swapping them builds
        /// without complaint and puts a number under the wrong key.
        /// </summary>
        public const string NumberParam = "level_number";
        public const string StartNumParam = "level_start_num";
        public const string CountParam = "level_count";
        public const string ProgressParam = "progress";

        /// <summary>
        /// Ads and AdRevenue have a class of this name too. The bare name means the one in the
        /// nearest enclosing class, so code elsewhere has to write Levels.Parameters.
        /// </summary>
        public static class Parameters
        {
            public const string LocationId = "location_id";
            public const string Loop = "level_loop";
            public const string Type = "level_type";
            public const string Diff = "level_diff";
            public const string Random = "level_random";
            /// <summary>
            /// Inside this class the bare name means this key; in the rest of Levels it means the
            /// nested class with the values. Levels.Parameters.GameMode with
            /// Levels.GameMode.Classic gives game_mode = classic.
            /// </summary>
            public const string GameMode = "game_mode";
            /// <summary>
            /// Adverts use the same key, so a result is only clear together with its event: "win"
            /// belongs to a level, "watched" to an advert.
            /// </summary>
            public const string Result = "result";
            public const string Time = "time";
            public const string Score = "score";
        }

        public static class Values
        {
            public const string Win = "win";
            public const string Lose = "lose";
            public const string Leave = "leave";
            /// <summary>
            /// Recorded as "restart", so a search of the statistics for "reload" does not find it.
            /// </summary>
            public const string Reload = "restart";
        }

        public static class GameMode
        {
            public const string Classic = "classic";
        }

        /// <summary>
        /// The words carry no rank: sorted as text they come out as easy, hard, normal. Whoever
        /// needs the order of difficulty has to map them to numbers.
        /// </summary>
        public static class LevelDifficulties
        {
            public const string Easy = "easy";
            public const string Normal = "normal";
            public const string Hard = "hard";
        }
    }

    /// <summary>Windows that open and close, and presses in them.</summary>
    public static class Ui
    {
        /// <summary>
        /// The name says open, but ActionParam decides: open_window with action = close tells of a
        /// window that closed. Counting openings means filtering on the action.
        /// </summary>
        public const string EventName = "open_window";
        public const string IdParam = "window_id";
        public const string ActionParam = "action";
        public const string OpenReasonParam = "reason";
        public const string OpenAction = "open";
        public const string CloseAction = "close";
        public const string ClickOpenReason = "click";
        public const string TutorialOpenReason = "tutorial";
    }

    /// <summary>Purchases with real money.</summary>
    public static class Inapps
    {
        public const string EventName = "payment_succeed";
        public const string PayerParam = "payer";
        public const string InappIdParam = "inapp_id";
        public const string CurrencyParam = "currency";
        public const string PriceParam = "price";
        public const string InappTypeParam = "inapp_type";
    }

    /// <summary>The question how players like the game.</summary>
    public static class RateUs
    {
        public const string EventName = "rate_us";
        public const string ReasonParam = "show_reason";
        public const string ResultParam = "rate_result";
        /// <summary>
        /// The one number among these constants; as text it becomes "0". It is also the default of
        /// an int, so a mark that was never set looks the same as this one.
        /// </summary>
        public const int CloseMark = 0;
        public const string IdleShowReason = "first_show";
        public const string IdleShowRepeatReason = "repeat_show";
    }

    /// <summary>What is paid, and for what.</summary>
    public static class Currency
    {
        public const string CategoryParameter = "category";
        /// <summary>
        /// Chests.PurposeParameter and Shop.ItemParam have the same key "item_id"; only the event
        /// tells which kind of id it holds.
        /// </summary>
        public const string SpendIdParameter = "item_id";
        public const string ValueParameter = "value";
    }

    /// <summary>Clothes that players get and put on.</summary>
    public static class Skins
    {
        public const string UnlockEventName = "skin_unlock";
        public const string UseEventName = "skin_change";
        public const string SkinTypeParam = "skin_type";
        public const string SkinNameParam = "skin_name";
        public const string SkinRarityParam = "skin_rarity";
        public const string UnlockTypeParam = "unlock_type";
        public const string OpenedSkinsParam = "opened_skins";

        public static class UnlockSkinTypes
        {
            public const string Default = "default";
            public const string RandomAds = "random_ads";
            public const string SpecificAds = "specific_ads";
            public const string RandomCurrency = "random_currency";
            public const string SpecificCurrency = "specific_currency";
            public const string PercentProgress = "percent_progress";
            public const string Chest = "chest";
            public const string FacebookFollow = "facebook_follow";
            public const string InstagramFollow = "instagram_follow";
            public const string TwitterFollow = "twitter_follow";
            public const string Inapp = "inapp";
        }
    }

    /// <summary>Where in the game something is given.</summary>
    public static class Placements
    {
        /// <summary>
        /// The key; the other constants of this class are its values. Chests has a key of its own,
        /// "chest_placement", which a query for "placement" does not match.
        /// </summary>
        public const string Parameter = "placement";
        public const string LevelReward = "level_reward";
        public const string DailyRewardsCalendar = "calendar";
        public const string DailyRewardsBar = "daily_calendar_bar";
        public const string Shop = "shop";
        public const string Bundle = "bundle";
        public const string DailyMissionsBar = "daily_missions_bar";
        /// <summary>
        /// For the daily missions the recorded word can say more than the constant's name: Saves
        /// stands for "app_launch", Force for "event_finish" and Game for "game_screen", each after
        /// "daily_missions_".
        /// </summary>
        public const string DailyMissionsSaves = "daily_missions_app_launch";
        public const string DailyMissionsForce = "daily_missions_event_finish";
        public const string DailyMissionsPopup = "daily_missions_popup";
        public const string DailyMissionsGame = "daily_missions_game_screen";
        public const string ShopSpecial = "shop_special";
        public const string PiggyBank = "piggybank";
    }

    /// <summary>The steps of the start.</summary>
    public static class Loading
    {
        public const string EventName = "technical";
        public const string StepNameParam = "step_name";
        public const string FirstStartParam = "first_start";
    }

    /// <summary>What adverts earn.</summary>
    public static class AdRevenue
    {
        /// <summary>
        /// Income from adverts goes by "purchase", while purchases with real money go by
        /// "payment_succeed" in Inapps. Adding up "purchase" therefore does not give what players
        /// paid.
        /// </summary>
        public const string EventName = "purchase";

        /// <summary>
        /// Two of these keys, adUnitIdentifier and networkName, are in camel case, unlike the
        /// underscored keys of the other classes. Keep the spelling exact, as a comparison of
        /// strings minds the case.
        /// </summary>
        public static class Parameters
        {
            public const string AdUnitIdentifier = "adUnitIdentifier";
            public const string Currency = "currency";
            public const string NetworkName = "networkName";
            public const string Value = "value";
            public const string Location = "location";
        }
    }

    /// <summary>How something was paid.</summary>
    public static class PurchaseType
    {
        public const string Reset = "reset";
        public const string Free = "free";
        public const string Ad = "ad";
        public const string Untracked = "untracked";
    }

    /// <summary>Chests that players get and open.</summary>
    public static class Chests
    {
        public const string EventName = "chest";
        public const string ActionParameter = "action";
        public const string NameParameter = "chest_type";
        public const string SumCountParameter = "open_chest_num";
        public const string PlacementParameter = "chest_placement";
        public const string PurposeParameter = "item_id";
        public const string SourceParameter = "chest_source";
        public const string RewardParameter = "reward";
        public const string ActionGet = "get";
        public const string ActionOpen = "open";
    }

    /// <summary>The calendar of daily gifts.</summary>
    public static class Calendar
    {
        public const string EventName = "calendar";
        /// <summary>
        /// An event of its own beside "calendar", not one of its actions; a filter for the exact
        /// name "calendar" misses it.
        /// </summary>
        public const string BarCollectEventName = "calendar_bar_collect";
        public const string ActionParameter = "action";
        public const string DayParameter = "day_num";
        /// <summary>
        /// LevelCustom.VipRewardParam has the same key. Here its values are the two DayType words,
        /// "daily" and "bonus", while the reward itself goes under RewardParameter.
        /// </summary>
        public const string DayTypeParameter = "reward_type";
        public const string RewardParameter = "reward";
        public const string TimerParameter = "refresh_timer";
        public const string ActionGet = "get";
        public const string ActionAvailable = "available";
        public const string DayTypeDefault = "daily";
        public const string DayTypeBonus = "bonus";
    }

    /// <summary>Animals that are fed.</summary>
    public static class Feedable
    {
        public const string EventName = "animals_actions";
        public const string AnimalIdParam = "animal_id";
        public const string AnimalActionParam = "action";
        public const string StatusParam = "status";
        public const string AnimalBalanceParam = "food_count";
        public const string FeedAction = "feed";
        public const string OpenPopupAction = "open_popup";
        public const string DefaultAction = "no_hungry";
        /// <summary>
        /// Hunger is recorded as readiness: a hungry animal has status = ready, one that is not
        /// hungry has status = not_ready.
        /// </summary>
        public const string HungryStatus = "ready";
        public const string NoHungryStatus = "not_ready";
        public const string ScreenOpenPopupReason = "screen";
        public const string NoCurrencyOpenPopupReason = "no_currency";
    }

    /// <summary>The visit of the investor.</summary>
    public static class Investor
    {
        /// <summary>
        /// Stays the same whatever the action is, so investor_click with action = watch is no
        /// click. Count clicks by ActionParam, not by the event's name.
        /// </summary>
        public const string EventName = "investor_click";
        public const string TypeParam = "type";
        public const string StreakParam = "streak";
        public const string ActionParam = "action";
        public const string UiType = "ui";
        public const string GameType = "game";
        public const string ClickAction = "click";
        public const string CloseAction = "close";
        public const string WatchAction = "watch";
        public const string CompleteAction = "complete";
    }

    /// <summary>What happened in a level, told at its end.</summary>
    public static class LevelCustom
    {
        public const string CompleteEventName = "level_complete";
        public const string RewardParam = "reward";
        public const string ShowOffersParam = "limited_offers";
        public const string CollectOffersParam = "limited_offers_get";
        public const string ChangeResultParam = "change";
        public const string MillParam = "mill";
        public const string UpgradesParam = "upgrades";
        public const string EmployeesParam = "employees";
        public const string CustomersParam = "new_guests";
        public const string TasksParam = "tasks";
        /// <summary>
        /// A second event among the parameters of the first; VipRewardParam below is its key.
        /// </summary>
        public const string VipRewardEvent = "vip_reward";
        public const string VipRewardParam = "reward_type";
    }

    /// <summary>What the statistics call stalls that grow.</summary>
    public static class Station
    {
        public const string EventName = "station_upgrade";
        public const string NameParam = "station_name";
        public const string LevelParam = "station_level";
    }

    /// <summary>Upgrades that are bought.</summary>
    public static class Upgrades
    {
        public const string EventName = "buy_upgrade";
        public const string CategoryParam = "upgrade_category";
        public const string IdParam = "upgrade_id";
        public const string ValueParam = "value";
        /// <summary>
        /// How an upgrade was paid goes under "upgrade_type", whereas Shop uses "purch_type". A
        /// query over both kinds of purchase needs both keys.
        /// </summary>
        public const string PurchaseTypeParam = "upgrade_type";
        public const string CostParam = "cost";
    }

    /// <summary>What the statistics call talents.</summary>
    public static class Perks
    {
        /// <summary>
        /// The recorded words differ from the class name: a perk is a "skill_name" in a
        /// "barn_improvement", and raising it is "improve", not "upgrade".
        /// </summary>
        public const string EventName = "barn_improvement";
        public const string ActionParam = "action";
        public const string NameParam = "skill_name";
        public const string LevelParam = "level";
        public const string BuyAction = "buy";
        public const string UpgradeAction = "improve";
    }

    /// <summary>Clothes that become better, and whole sets of them.</summary>
    public static class LocalSkins
    {
        public const string KitActive = "skins_full_set_complete";
        public const string KitIdParam = "set_id";
        public const string GlobalUsedParam = "skin";
        public const string UpgradeEventName = "skin_upgrade";
        /// <summary>
        /// Goes with LevelAfterParam: a step from level 3 to 4 is level_before = 3 and level_after
        /// = 4. Nothing checks the order, so swapped values would read as a loss.
        /// </summary>
        public const string LevelBeforeParam = "level_before";
        public const string LevelAfterParam = "level_after";
    }

    /// <summary>What is bought in the shop.</summary>
    public static class Shop
    {
        public const string BuyEvent = "shop_buy";
        public const string CategoryParam = "category";
        public const string TabParam = "tab_id";
        public const string ItemParam = "item_id";
        public const string ProgressParam = "item_progress";
        public const string PurchaseParam = "purch_type";
        /// <summary>
        /// A value for PurchaseParam. Skins.UnlockSkinTypes.Inapp has the same text under another
        /// key, and PurchaseType has no word for real money.
        /// </summary>
        public const string InappPurchaseType = "inapp";
    }
}
