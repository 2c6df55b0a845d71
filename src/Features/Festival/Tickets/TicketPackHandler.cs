using Farmstead.Configs;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Packs of festival tickets that the player has and has not opened, in the order in which they came.</summary>
[SaveName("Features.Festival.TicketPack.TicketPacksSaveData")]
public sealed class TicketPacksSaveData : StovanicSaveData
{
    [StovanicSave] public List<PackSaveInfo> SaveInfos { get; private set; } = [];
}

public sealed class PackSaveInfo
{
    /// <summary>The kind of the pack.</summary>
    public string Id { get; set; } = "";

    /// <summary>How the player got the pack.</summary>
    public ResourceChangeInfo CollectInfo { get; set; }
}

/// <summary>Keeps packs of tickets until they are opened, all together.</summary>
public sealed class TicketPackHandler : ResourceHandler<TicketPackHandler, TicketPackReward>
{
    private Routine? _opening;

    public TicketPacksSaveData PackSaveData { get; private set; } = null!;

    public AllRewardsContainer AllRewardsContainer { get; private set; } = null!;

    /// <summary>While it is set, this rule decides for which festivals the tickets are, in place of the packs' own.</summary>
    public IConditionalTicketPackUnpack? UnpackOverride { get; set; }

    /// <summary>
    /// A pack that could hold several kinds holds these: those of the festival that the player looks at just now.
    /// </summary>
    public RewardSO? Wish { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        PackSaveData = StovanicSave.Instance.GetData<TicketPacksSaveData>()!;
        AllRewardsContainer = GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>()!;
    }

    /// <summary>Adds the tickets of a number of packs to a list.</summary>
    public void Unpack(TicketPackReward pack, int count, List<CommonRewardEntity> targetList)
    {
        if ((UnpackOverride ?? pack.GetExt<IConditionalTicketPackUnpack>()) is { } rule)
            rule.ConditionalUnpack(count, pack, targetList);
        else
            for (; count > 0; count--) targetList.Add(pack.Unpack);
    }

    /// <summary>The tickets are the player's at once; the popup only shows them.</summary>
    /// <returns>None when there is nothing to open.</returns>
    public PopupBase? OpenAllRewardsWithPopup(ResourceChangeInfo changeInfo)
    {
        var packs = PackSaveData.SaveInfos.GroupBy(static saved => saved.Id)
            .Select(same => new OpenedPacks(
                AllRewardsContainer.GetReward<TicketPackReward>(same.Key), [.. same.Select(static saved => saved.CollectInfo)]))
            .ToArray();
        var tickets = packs.SelectMany(Open).ToArray();
        if (tickets.Length == 0) return null;
        // Packs that the content does not know at present wait until it knows them again.
        PackSaveData.SaveInfos.RemoveAll(saved => AllRewardsContainer.GetReward<TicketPackReward>(saved.Id) is not null);
        var config = FestivalManager.Instance.Config;
        var own = packs[0].Pack?.GetExt<ShowRewardPopupConfigExt>()?.TicketPacksPopupAsset;
        var chest = own is { IsEmpty: false } ? own : config.GetTicketPacksChest(tickets.Length);
        var info = new ChestTovraRewardPopupShowInfo
        {
            Rewards = [.. tickets.Select(static ticket => ticket.Reward)],
            ChestPrefab = chest!.GetLoadedAssetAs<RewardChestUiController>()!,
            RewardChangeInfo = changeInfo,
            ShouldCollectReward = false,
            IsAutoOpen = Array.Exists(packs, static opened => opened.Pack?.GetExt<AutoOpenPackConfigExt>() is not null),
        };
        var popup = ScreensManager.Instance.ShowPopup<ChestTovraRewardPopup>(config.TicketPacksPopupAsset, info);
        foreach (var ticket in tickets) ticket.Reward.CollectSilent(ticket.CollectInfo);
        return popup;
    }

    /// <summary>
    /// The last game may have ended before a pack was opened: then it is opened after the greetings of this one.
    /// </summary>
    protected override void PostInitialize()
    {
        LocalGameManager.AddCreateListener(() => LocalGameManager.Instance.GameSequential.Add(
            new PopupSequentialExec(() => OpenAllRewardsWithPopup(ResourceChangeInfo.EmptyCollect))));
    }

    protected override void AddResourceImpl(TicketPackReward addData, ResourceChangeInfo changeInfo)
    {
        PackSaveData.SaveInfos.Add(new PackSaveInfo { Id = addData.Id, CollectInfo = changeInfo });
        if (addData.GetExt<ShowRewardPopupConfigExt>() is not null) TryOpenPopup();
    }

    protected override void RemoveResourceImpl(TicketPackReward removeData, ResourceChangeInfo changeInfo) { }

    protected override void SetResourceImpl(TicketPackReward setData, ResourceChangeInfo changeInfo) { }

    /// <summary>Opens the packs at the end of the frame, when all that come together are there.</summary>
    private void TryOpenPopup()
    {
        if (_opening is not { IsDone: false })
            _opening = DelayManager.Instance.ExecuteInEndOnFrame(() => OpenAllRewardsWithPopup(ResourceChangeInfo.EmptyCollect));
    }

    /// <summary>Opens all packs of one kind. Each ticket remembers how its pack was got.</summary>
    private IEnumerable<TicketInfo> Open(OpenedPacks opened)
    {
        if (opened.Pack is null) return [];
        var tickets = new List<CommonRewardEntity>();
        Unpack(opened.Pack, opened.CollectInfos.Length, tickets);
        return tickets.Select(
            (ticket, i) => new TicketInfo(ticket, opened.CollectInfos[Math.Min(i, opened.CollectInfos.Length - 1)]));
    }

    /// <param name="Pack">None when the game does not know the kind any more.</param>
    private sealed record OpenedPacks(TicketPackReward? Pack, ResourceChangeInfo[] CollectInfos);

    private readonly record struct TicketInfo(CommonRewardEntity Reward, ResourceChangeInfo CollectInfo);
}
