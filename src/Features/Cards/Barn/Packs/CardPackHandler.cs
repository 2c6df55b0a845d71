using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>What is saved of the packs that are still closed.</summary>
[SaveName("BarnCards.CardsPackSaveData")]
public sealed class CardsPackSaveData : StovanicSaveData
{
    /// <summary>The packs that are still closed, in the order in which they came.</summary>
    [StovanicSave] public List<PackSaveInfo> SaveInfos { get; private set; } = [];
}

/// <summary>A closed pack, and where it came from.</summary>
public readonly record struct PackSaveInfo(string Id, ResourceChangeInfo CollectInfo);

/// <summary>
/// Opens the player's packs: all that came in one frame in one popup, as soon as no other present is being opened, and those that
/// wait when the player comes to the barn. The cards are the player's before the first one is seen.
/// </summary>
public sealed class CardPackHandler : ResourceHandler<CardPackHandler, CardPackReward>
{
    private Routine? _tryOpenCoroutine;

    /// <summary>Opens packs that came among many gifts.</summary>
    private readonly QueuedPopup _opening = new();

    public CardsPackSaveData PackSaveData { get; private set; } = null!;

    /// <summary>How many packs are still closed.</summary>
    public ChangeableValue<int> ClosedCount { get; } = new();

    public AllRewardsContainer AllRewardsContainer { get; private set; } = null!;

    public LocalMetaConfig MetaConfig { get; private set; } = null!;

    public override void Initialize()
    {
        PackSaveData = StovanicSave.Instance.GetData<CardsPackSaveData>()!;
        AllRewardsContainer = GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>()!;
        MetaConfig = GameConfigsProvider.Instance.GetConfig<LocalMetaConfig>()!;
        base.Initialize();
    }

    /// <summary>Opens every pack that is closed at the end of the frame.</summary>
    public void TryOpenPopup()
    {
        if (_tryOpenCoroutine is null or { IsDone: true })
            _tryOpenCoroutine = DelayManager.Instance.ExecuteInEndOnFrame(FinishOpen);
    }

    /// <param name="popupAsset">Shows what was in the packs; left out, the usual one.</param>
    /// <param name="isAmongGifts">
    /// Whether the packs came among many other gifts: then they open by themselves and their cards come out at once.
    /// </param>
    /// <returns>The popup; none when there is no pack to open.</returns>
    public PopupBase? OpenAllRewards(ResourceChangeInfo changeInfo, AssetLinkBase? popupAsset = null, bool isAmongGifts = false)
    {
        // All packs are opened before the player has any of their cards: so the packs are equally good.
        var opened = new List<CardInfo>();
        // Packs that the content does not know at present wait until it knows them again.
        var unknown = new List<PackSaveInfo>();
        var isAutoOpen = false;
        OwnLookPackConfigExt? look = null;
        for (var i = PackSaveData.SaveInfos.Count - 1; i >= 0; i--)
        {
            var saved = PackSaveData.SaveInfos[i];
            if (AllRewardsContainer.GetReward<CardPackReward>(saved.Id) is not { } pack
                || pack.UnpackImpl.Unpack is not { } reward)
            {
                unknown.Insert(0, saved);
                continue;
            }
            isAutoOpen |= pack.TryGetExt<AutoOpenPackConfigExt>(out _);
            if (pack.TryGetExt<OwnLookPackConfigExt>(out var own)) look = own;
            opened.Add(new CardInfo(reward, saved.CollectInfo));
        }
        if (opened.Count == 0 || MetaConfig.MaxPackSize <= 0) return null;
        // The list of closed packs is emptied first: a pack may hold another pack.
        PackSaveData.SaveInfos.Clear();
        PackSaveData.SaveInfos.AddRange(unknown);
        RefreshHandler();
        var progress = BarnCardsManager.Instance.UpgradablePack.Progression.CurrentValue;
        var popup = Show(popupAsset ?? MetaConfig.PacksPopupAsset, new ChestTovraRewardPopupShowInfo
        {
            Rewards = [.. opened.Take(MetaConfig.MaxPackSize).Select(static card => card.Reward)],
            ChestPrefab = look?.Opening ?? MetaConfig.PacksChestAsset.GetLoadedAssetAs<RewardChestUiController>()!,
            RewardChangeInfo = changeInfo,
            ShouldCollectReward = false,
            IsAutoOpen = isAutoOpen || isAmongGifts,
            IsQuick = isAmongGifts,
            CanClose = isAmongGifts,
        });
        foreach (var (reward, from) in opened) reward.Collect(from);
        if (popup?.Chest?.TryGetExt<UpgradablePackRewardChestUiExt>(out var packs) == true) packs.ShowBefore(progress);
        return popup;
    }

    /// <summary>
    /// The last game may have ended before a pack could be opened: then it is opened after the greetings of this one.
    /// </summary>
    protected override void PostInitialize()
    {
        LocalGameManager.AddCreateListener(() => LocalGameManager.Instance.GameSequential.Add(
            new PopupSequentialExec(() => OpenAllRewards(ResourceChangeInfo.EmptyCollect))));
    }

    protected override void RefreshHandlerImpl() => ClosedCount.Value = PackSaveData.SaveInfos.Count;

    protected override void AddResourceImpl(CardPackReward addData, ResourceChangeInfo changeInfo)
    {
        PackSaveData.SaveInfos.Add(new PackSaveInfo(addData.Id, changeInfo));
        if (!changeInfo.LeavesPacksClosed) TryOpenPopup();
        else _opening.Add(new PopupSequentialExec(() => OpenAllRewards(ResourceChangeInfo.EmptyCollect, isAmongGifts: true)), 0);
    }

    protected override void RemoveResourceImpl(CardPackReward removeData, ResourceChangeInfo changeInfo) { }

    protected override void SetResourceImpl(CardPackReward setData, ResourceChangeInfo changeInfo) { }

    private static ChestTovraRewardPopup? Show(AssetLinkBase popupAsset, ChestTovraRewardPopupShowInfo info) =>
        ScreensManager.Instance.ShowPopup<ChestTovraRewardPopup>(popupAsset, info);

    private void FinishOpen()
    {
        _tryOpenCoroutine = null;
        // Presents are shown one after the other, also when a chest held the pack.
        if (ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<TovraRewardPopup>().FirstOrDefault() is { } other)
            other.OnHide += TryOpenPopup;
        else OpenAllRewards(ResourceChangeInfo.EmptyCollect);
    }

    /// <summary>What came out of a pack, and where the pack came from.</summary>
    private readonly record struct CardInfo(CommonRewardEntity Reward, ResourceChangeInfo From);
}
