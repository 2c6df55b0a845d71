using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>All festivals of the village, in the order in which they are shown.</summary>
public sealed class FestivalConfig : ConfigAsset, ISelfChecking
{
    [Authored(Needed = true, Whole = true)] public List<FestivalEntityConfig> Festivals { get; private set; } = [];

    /// <summary>The window in which festivals are started.</summary>
    [Authored, ResourceLink(typeof(FestivalMainPopup))] public ResourceAssetLink MainPopupAsset { get; private set; } = new();

    /// <summary>The festival tickets that the player can get again and again.</summary>
    [Authored] public List<CycleRewardConfig> CycleRewards { get; private set; } = [];

    /// <summary>
    /// The popups in which packs of tickets are opened, by the number of tickets. The last one also serves more.
    /// </summary>
    [Authored] public List<TicketPackPopupInfo> PackPopupInfos { get; private set; } = [];

    /// <summary>The window around the packs of tickets.</summary>
    [Authored, ResourceLink(typeof(ChestTovraRewardPopup))] public ResourceAssetLink TicketPacksPopupAsset { get; private set; } = new();

    /// <summary>Tells how festivals work.</summary>
    [Authored, ResourceLink(typeof(HowToPlayPopup))] public ResourceAssetLink HowToPlayPopupAsset { get; private set; } = new();

    /// <summary>The offer to go on when festivals are about to end.</summary>
    [Authored] public RenewConfig? RenewConfig { get; private set; }

    /// <summary>The locations where festivals are held, in every level there.</summary>
    [Authored] private CommonLocationsSettings? _levels;

    public FestivalEntityConfig? GetFestival(string id) => Festivals.Find(festival => festival.Id == id);

    public ResourceAssetLink? GetTicketPacksChest(int rewardsCount) =>
        (PackPopupInfos.Find(info => info.RewardsCount >= rewardsCount) ?? PackPopupInfos.LastOrDefault())?.TicketPacksPopupAsset;

    public IEnumerable<string> FindMistakes()
    {
        var levels = new List<CommonLevelInfo>();
        _levels?.ForeachLocation(levels.Add);
        return Festivals.SelectMany(FindMistakes).Concat(FindStrayViews())
            .Concat(levels.Select(static level => level.Written).OfType<CommonLevel>()
                .SelectMany(FestivalLevelMistakes.Find));
    }

    /// <summary>Views and windows that belong to one festival and stand at another one as well.</summary>
    private IEnumerable<string> FindStrayViews() =>
        from view in Festivals.SelectMany(static festival => festival.Exts, static (festival, ext) => (festival, Link: ext switch
        {
            EntityViewConfigExt look => look.ViewPrefab,
            InfoEntityConfigExt info => info.EntityInfoPopup,
            _ => null,
        }))
        where view.Link is { ResourcePath.Length: > 0 }
        group view.festival by view.Link.ResourcePath into same
        where same.Count() > 1
        select $"{string.Join(" and ", same.Select(static festival => festival.Name))} are both shown as {same.Key}.";

    /// <summary>
    /// Finds mistakes in a festival's price. Whole minutes that are left at a journey are paid back in tickets: a festival that
    /// sold more minutes than it takes tickets would print them.
    /// </summary>
    private IEnumerable<string> FindMistakes(FestivalEntityConfig festival)
    {
        if (!festival.Exts.OfType<EntityViewConfigExt>().Any(static look => look.Tag == FestivalInfoTag.Popup))
            yield return $"{festival.Name} has no EntityViewConfigExt without \"tag\": nobody would see it among the others.";
        if (festival.GetExt<PurchaseConfigExt>() is not { RewardInfo: { UnlockInfo: not null } sale })
        {
            yield return $"{festival.Name} has no PurchaseConfigExt with an \"unlockInfo\": nobody could start it.";
            yield break;
        }
        foreach (var time in sale.RewardsList.Select(static reward => reward.Reward).OfType<FestivalEntityDurationReward>())
            if (time.EntityConfig != festival) yield return $"{festival.Name} sells time of {time.EntityConfig.Name}.";
        if (sale.UnlockInfo is SpendMultiStateInfo { SpendInfo.Settings: FestivalTicketSpend { Reward.EntityConfig: var payer } }
            && payer != festival)
            yield return $"{festival.Name} is paid with tickets of {payer.Name}.";
        if (festival.GetExt<TicketEntityConfigExt>()?.DataConfig.DefaultReward is FestivalTicketReward { EntityConfig: var owner }
            && owner != festival)
            yield return $"{festival.Name} gives tickets of {owner.Name}.";
        if (sale.UnlockInfo is not SpendMultiStateInfo { SpendInfo: { Settings: FestivalTicketSpend, Value: var price } })
            yield break;
        var seconds = sale.RewardsList.Where(static reward => reward.Reward is FestivalEntityDurationReward)
            .Sum(static reward => reward.Value);
        if (festival.GetExt<MaxDurationEntityConfigExt>()?.MaxDuration.Time.TotalSeconds < seconds)
            yield return $"{festival.Name} sells {seconds} seconds, but its \"maxDuration\" is shorter: the rest would be lost.";
        var minutes = Math.Floor(seconds / 60)
            + Math.Floor(festival.GetExt<BonusDurationConfigExt>()?.BonusDuration.Time.TotalMinutes ?? 0) * (Festivals.Count - 1);
        if (minutes > price)
            yield return $"{festival.Name} sells {minutes} minutes for {price} tickets: a journey would make tickets of them.";
    }
}

/// <summary>A popup in which packs of festival tickets are opened.</summary>
[Authored]
public sealed class TicketPackPopupInfo
{
    /// <summary>The most tickets that are shown in this popup.</summary>
    [Authored(Needed = true)] public int RewardsCount { get; set; }

    [ResourceLink(typeof(RewardChestUiController))] public ResourceAssetLink TicketPacksPopupAsset { get; set; } = new();
}
