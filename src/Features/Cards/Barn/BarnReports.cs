using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>Tells the statistics what happens in the barn. Players count levels from 1, and so do the statistics.</summary>
public sealed class BarnReports(BarnCardsManager barn) : IAnalyticsGlobalExt
{
    private readonly CardGetAnalyticsSender _cardGetSender = new();
    private readonly BlueprintGetAnalyticsSender _blueprintGetSender = new();

    public void FillGlobalParameters(Dictionary<string, object> source)
    {
        source["barn_open_cards"] = barn.FoundCount.Value;
        source["barn_drop_level"] = barn.UpgradablePack.Progression.CurrentLevel + 1;
    }

    public void SendCardGet(BarnCardEntity entity, int count, bool isFirst, ResourceChangeInfo changeInfo) =>
        _cardGetSender.Enqueue(new CardGetAnalyticsSender.Data(entity, count, isFirst, changeInfo));

    public void SendBlueprintGet(BarnBlueprintEntity entity, int count, ResourceChangeInfo changeInfo) =>
        _blueprintGetSender.Enqueue(new BlueprintGetAnalyticsSender.Data(entity, count, changeInfo));

    public void SendCardUpgrade(BarnCardEntity entity, int levelBefore, int levelAfter)
    {
        var parameters = new Dictionary<string, object> { ["level_before"] = levelBefore + 1, ["level_after"] = levelAfter + 1 };
        BarnStatistics.FillCardAnalytics(parameters, entity.Reward);
        AnalyticsManager.Instance.SendEvent("card_upgrade", parameters);
    }

    public void SendDropLevelUpgrade(int levelBefore, int levelAfter) =>
        AnalyticsManager.Instance.SendEvent("card_drop_level_upgrade", new()
    {
        ["level_before"] = levelBefore + 1,
        ["level_after"] = levelAfter + 1,
    });
}

/// <summary>Tells the statistics of copies of cards that came or went.</summary>
public sealed class CardGetAnalyticsSender : BatchedAnalyticsSender<CardGetAnalyticsSender.Data>
{
    protected override string GetKey(Data data) => BuildChangeInfoKey(data.Entity.Reward.Id, data.ChangeInfo);

    protected override Data Merge(Data existing, Data incoming) =>
        existing with { Count = existing.Count + incoming.Count, IsFirst = existing.IsFirst || incoming.IsFirst };

    protected override void Send(Data data)
    {
        var card = data.Entity;
        var parameters = BarnStatistics.Change(card.Reward, data.Count, data.ChangeInfo);
        BarnStatistics.FillCardAnalytics(parameters, card.Reward);
        parameters["level"] = card.Progression.CurrentLevel + 1;
        parameters["max_level"] = card.Progression.MaxLevel + 1;
        parameters["card_balance"] = MathUtils.RoundToInt(card.SaveData.CollectedExpValue.Value);
        parameters["is_first"] = data.IsFirst;
        AnalyticsManager.Instance.SendEvent("card_get", parameters);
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
        parameters["card_balance"] = data.Entity.Save.Count.Value;
        AnalyticsManager.Instance.SendEvent("blueprint_get", parameters);
    }

    public readonly record struct Data(BarnBlueprintEntity Entity, int Count, ResourceChangeInfo ChangeInfo);
}

internal static class BarnStatistics
{
    public static string Name(RewardSO reward) => reward.AnalyticsName.ToLowerInvariant();

    public static void FillCardAnalytics(Dictionary<string, object> parameters, BarnCardsReward card)
    {
        parameters["card_name"] = Name(card);
        parameters["card_rarity"] = card.Rarity.AnalyticsName.ToLowerInvariant();
    }

    public static Dictionary<string, object> Change(RewardSO reward, int count, ResourceChangeInfo changeInfo) => new()
    {
        ["card_name"] = Name(reward),
        ["placement"] = changeInfo.Placement,
        ["unlock_type"] = string.IsNullOrEmpty(changeInfo.Purpose) ? "untracked" : changeInfo.Purpose,
        ["purchase_type"] = changeInfo.PurchaseType,
        ["count"] = count,
    };
}
