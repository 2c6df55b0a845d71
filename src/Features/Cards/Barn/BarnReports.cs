/*
 * Turns changes of barn cards, recipes and the drop level into analytics events, and adds the
 * barn's state to a dictionary of global parameters. Copies gained or lost go through two batching
 * senders, which describe how records with the same key are merged and how the result is sent;
 * upgrades of a card or of the drop level go to the analytics manager directly. BarnStatistics
 * builds the parameters that several events share. Levels count from 0 in the game and are raised
 * by 1 on the way out.
 */
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;
using Keys = Farmstead.Cards.BarnReports.AnalyticsKeys;

namespace Farmstead.Cards;

/// <summary>Tells the statistics what happens in the barn. Players count levels from 1, and so do the statistics.</summary>
public sealed class BarnReports(BarnCardsManager barn) : IAnalyticsGlobalExt
{
    private readonly CardGetAnalyticsSender _cardGetSender = new();
    private readonly BlueprintGetAnalyticsSender _blueprintGetSender = new();

    /// <summary>
    /// Writes into the caller's dictionary in place, and a key that is already there is
    /// overwritten. A drop level of 0 is reported as 1.
    /// </summary>
    public void FillGlobalParameters(Dictionary<string, object> source)
    {
        source[Keys.OpenCardsCountParam] = barn.FoundCount.Value;
        source[Keys.DropChanceLevelParam] = barn.UpgradablePack.Progression.CurrentLevel + 1;
    }

    /// <summary>
    /// The count is below 0 when copies are taken away. This only queues a record: the event itself
    /// is put together in Send, from the card as it is by then.
    /// </summary>
    public void SendCardGet(BarnCardEntity entity, int count, bool isFirst, ResourceChangeInfo changeInfo) =>
        _cardGetSender.Enqueue(new CardGetAnalyticsSender.Data(entity, count, isFirst, changeInfo));

    public void SendBlueprintGet(BarnBlueprintEntity entity, int count, ResourceChangeInfo changeInfo) =>
        _blueprintGetSender.Enqueue(new BlueprintGetAnalyticsSender.Data(entity, count, changeInfo));

    /// <summary>
    /// Takes levels counted from 0: a step from 0 to 1 is sent as level_before 1 and level_after 2.
    /// BarnCardEntity calls this only when the level has risen, so copies that bring no new level
    /// send no such event.
    /// </summary>
    public void SendCardUpgrade(BarnCardEntity entity, int levelBefore, int levelAfter)
    {
        var parameters = new Dictionary<string, object>
            { [Keys.LevelBeforeParam] = levelBefore + 1, [Keys.LevelAfterParam] = levelAfter + 1 };
        BarnStatistics.FillCardAnalytics(parameters, entity.Reward);
        AnalyticsManager.Instance.SendEvent(Keys.CardUpgradeEventName, parameters);
    }

    public void SendDropLevelUpgrade(int levelBefore, int levelAfter) =>
        AnalyticsManager.Instance.SendEvent(Keys.DropLevelUpgradeEventName, new()
    {
        [Keys.LevelBeforeParam] = levelBefore + 1,
        [Keys.LevelAfterParam] = levelAfter + 1,
    });

    /// <summary>The words of the statistics for the barn.</summary>
    internal static class AnalyticsKeys
    {
        public const string CardGetEventName = "card_get";
        public const string CardUpgradeEventName = "card_upgrade";
        public const string BlueprintGetEventName = "blueprint_get";
        public const string DropLevelUpgradeEventName = "card_drop_level_upgrade";
        public const string OpenCardsCountParam = "barn_open_cards";
        public const string DropChanceLevelParam = "barn_drop_level";
        public const string CardNameParam = "card_name";
        public const string CardRarityParam = "card_rarity";
        public const string PlacementParam = "placement";
        public const string UnlockTypeParam = "unlock_type";
        /// <summary>
        /// A value, not a parameter's name: Change sends it as unlock_type when the change has no
        /// purpose.
        /// </summary>
        public const string NoneUnlockPlacement = "untracked";
        /// <summary>
        /// Serves as a parameter's name in Change, not as the name of an event.
        /// </summary>
        public const string PurchaseTypeEventName = "purchase_type";
        public const string CountParam = "count";
        public const string LevelParam = "level";
        public const string MaxLevelParam = "max_level";
        public const string CardBalanceParam = "card_balance";
        public const string IsFirstParam = "is_first";
        public const string LevelBeforeParam = "level_before";
        public const string LevelAfterParam = "level_after";
    }
}

/// <summary>Tells the statistics of copies of cards that came or went.</summary>
public sealed class CardGetAnalyticsSender : BatchedAnalyticsSender<CardGetAnalyticsSender.Data>
{
    /// <summary>
    /// Built from the card's id and the change info, so that copies of different cards are not
    /// added together.
    /// </summary>
    protected override string GetKey(Data data) => BuildChangeInfoKey(data.Entity.Reward.Id, data.ChangeInfo);

    /// <summary>
    /// Adds the counts and keeps the first mark if either record has it: 1 copy marked as first and
    /// 3 later ones become 4 copies marked as first. Entity and change info stay those of the
    /// existing record.
    /// </summary>
    protected override Data Merge(Data existing, Data incoming) =>
        existing with { Count = existing.Count + incoming.Count, IsFirst = existing.IsFirst || incoming.IsFirst };

    protected override void Send(Data data)
    {
        var card = data.Entity;
        var parameters = BarnStatistics.Change(card.Reward, data.Count, data.ChangeInfo);
        // The name is already set by Change; this writes the same value again and adds the rarity.
        BarnStatistics.FillCardAnalytics(parameters, card.Reward);
        // Level and balance are read at sending, not when the copies came, so upgrades made in
        // between show here. The balance leaves out copies that upgrades have taken.
        parameters[Keys.LevelParam] = card.Progression.CurrentLevel + 1;
        parameters[Keys.MaxLevelParam] = card.Progression.MaxLevel + 1;
        parameters[Keys.CardBalanceParam] = MathUtils.RoundToInt(card.SaveData.CollectedExpValue.Value);
        parameters[Keys.IsFirstParam] = data.IsFirst;
        AnalyticsManager.Instance.SendEvent(Keys.CardGetEventName, parameters);
    }

    public readonly record struct Data(BarnCardEntity Entity, int Count, bool IsFirst, ResourceChangeInfo ChangeInfo);
}

/// <summary>Tells the statistics of copies of recipes that came or went.</summary>
public sealed class BlueprintGetAnalyticsSender : BatchedAnalyticsSender<BlueprintGetAnalyticsSender.Data>
{
    protected override string GetKey(Data data) => BuildChangeInfoKey(data.Entity.Reward.Id, data.ChangeInfo);

    protected override Data Merge(Data existing, Data incoming) => existing with { Count = existing.Count + incoming.Count };

    protected override void Send(Data data)
    {
        var parameters = BarnStatistics.Change(data.Entity.Reward, data.Count, data.ChangeInfo);
        // Copies of the recipe held at sending, under the same parameter name as the balance of a
        // card.
        parameters[Keys.CardBalanceParam] = data.Entity.Save.Count.Value;
        AnalyticsManager.Instance.SendEvent(Keys.BlueprintGetEventName, parameters);
    }

    public readonly record struct Data(BarnBlueprintEntity Entity, int Count, ResourceChangeInfo ChangeInfo);
}

internal static class BarnStatistics
{
    /// <summary>
    /// Lowercases by invariant rules, so the device's language cannot change a reward's name in the
    /// statistics.
    /// </summary>
    public static string Name(RewardSO reward) => reward.AnalyticsName.ToLowerInvariant();

    public static void FillCardAnalytics(Dictionary<string, object> parameters, BarnCardsReward card)
    {
        parameters[Keys.CardNameParam] = Name(card);
        parameters[Keys.CardRarityParam] = card.Rarity.AnalyticsName.ToLowerInvariant();
    }

    /// <summary>
    /// Gives a new dictionary on every call, so callers can go on filling it.
    /// </summary>
    public static Dictionary<string, object> Change(RewardSO reward, int count, ResourceChangeInfo changeInfo) => new()
    {
        [Keys.CardNameParam] = Name(reward),
        [Keys.PlacementParam] = changeInfo.Placement,
        [Keys.UnlockTypeParam] = string.IsNullOrEmpty(changeInfo.Purpose) ? Keys.NoneUnlockPlacement : changeInfo.Purpose,
        [Keys.PurchaseTypeEventName] = changeInfo.PurchaseType,
        [Keys.CountParam] = count,
    };
}
