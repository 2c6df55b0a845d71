using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Tasks;
using Farmstead.Ui;
using Keys = Farmstead.Outside.AnalyticsKeys.Chests;

namespace Farmstead.Rewards;

/// <summary>Keeps the player's closed chests, and opens them.</summary>
public sealed class ChestsHandler : ResourceHandler<ChestsHandler, LocalChestReward>
{
    /// <summary>Says where they wait. All that the player has left closed share one notice, so that it comes once.</summary>
    private readonly TextualToastInfo _notice = new()
    {
        Write = WriteNotice, Holds = static () => Instance.HasAnyChest, DelayToHide = 3, WaitsForCalm = true,
    };

    /// <summary>Raised when the player has what lay in one.</summary>
    public event Action? OnChestOpened;

    public ChestsHandlerSaveData SaveData { get; private set; } = null!;

    public ChestsContainer Container { get; private set; } = null!;

    public ChangeableValue<int> Count { get; } = new();

    public bool HasAnyChest => SaveData.Purchased.Count > 0;

    /// <summary>Whether a chest is being opened: the next one waits.</summary>
    public bool IsChestShowing { get; private set; }

    /// <summary>Opens the chests that were just bought or won.</summary>
    public DefaultChestsShowController DefaultShow { get; private set; } = null!;

    /// <summary>Opens all chests that wait.</summary>
    public AllChestsShowController AllShow { get; private set; } = null!;

    /// <summary>Whether there is a free chest to be had.</summary>
    public ChangeableValue<bool> HasFreeChest { get; } = new();

    private static DateTime Now => CommonDateManager.Instance.Now;

    public override void Initialize()
    {
        Container = GameConfigsProvider.Instance.GetConfig<ChestsContainer>() ?? new ChestsContainer();
        SaveData = StovanicSave.Instance.GetData<ChestsHandlerSaveData>()!;
        SaveData.TakeOverOldChests();
        SaveData.Sort(saved => Container.GetChest(saved.Id) is not null);
        (DefaultShow, AllShow) = (new DefaultChestsShowController(this), new AllChestsShowController(this));
        base.Initialize();
    }

    /// <summary>A closed one of this kind.</summary>
    /// <param name="searchFromStart">Whether to find the oldest of several alike; else it is the newest.</param>
    public LocalChestInfo GetChestInfo(LocalChestReward chest, bool searchFromStart)
    {
        var index = searchFromStart
            ? SaveData.Purchased.FindIndex(saved => saved.Id == chest.Id)
            : SaveData.Purchased.FindLastIndex(saved => saved.Id == chest.Id);
        return index < 0 ? LocalChestInfo.Default : new LocalChestInfo(index, chest, SaveData.Purchased[index]);
    }

    /// <summary>Waits until the player can read it; all may be open by then.</summary>
    public static void TellWhereChestsWait() => ToastManager.Instance.ShowToast(Instance._notice);

    /// <summary>The closed one that came last.</summary>
    public LocalChestInfo GetLastChestInfo()
    {
        if (!HasAnyChest) return LocalChestInfo.Default;
        var last = SaveData.Purchased[^1];
        return new LocalChestInfo(SaveData.Purchased.Count - 1, Container.GetChest(last.Id)!, last);
    }

    /// <summary>Until the player opens it, it stays closed and theirs.</summary>
    /// <returns>None when there is no such chest.</returns>
    public ChestTovraRewardPopup? ShowChestPopup(LocalChestInfo info, ChestTovraRewardPopupShowInfo? request = null) =>
        info is { Index: >= 0, Reward: { } chest }
            ? ShowPopup([(info, chest, LookInto(chest, info.Index))], request ?? new ChestTovraRewardPopupShowInfo()) : null;

    /// <summary>Lets one press open all that wait, or as many as one can look at together.</summary>
    /// <returns>None when there is no chest.</returns>
    public ChestTovraRewardPopup? ShowHeapPopup(ChestTovraRewardPopupShowInfo request)
    {
        const int MostThings = 30;
        var heap = new List<(LocalChestInfo, LocalChestReward, List<CommonRewardEntity>)>();
        var things = 0;
        for (var i = SaveData.Purchased.Count - 1; i >= 0; i--)
        {
            var chest = Container.GetChest(SaveData.Purchased[i].Id)!;
            var rewards = LookInto(chest, i);
            things += rewards.Count;
            if (things > MostThings && heap.Count > 0) break;
            heap.Add((new LocalChestInfo(i, chest, SaveData.Purchased[i]), chest, rewards));
        }
        return heap.Count > 0 ? ShowPopup(heap, request) : null;
    }

    /// <summary>Gives the player the free chest. The next one comes after a while.</summary>
    public void AddAdChest(ResourceChangeInfo changeInfo)
    {
        if (!HasFreeChest.Value || Container.FreeRewardsList.Rewards.GetRandomElement() is not { } reward) return;
        SaveData.AdChestCooldownFinishDate = Now + Container.FreeChestCooldown.Time;
        RefreshFreeChest();
        new CommonRewardEntity(reward).Collect(changeInfo);
    }

    protected override void PostInitialize()
    {
        this.Once(Container.ShowFreeChestButtonConditions, () =>
        {
            this.EverySecond(RefreshFreeChest);
            RefreshFreeChest();
        });
    }

    protected override void AddResourceImpl(LocalChestReward addData, ResourceChangeInfo changeInfo)
    {
        var saved = new ChestSaveInfo(addData, changeInfo);
        SaveData.Purchased.Add(saved);
        Report(Keys.ActionGet, addData, saved);
    }

    /// <summary>Takes away the chest that came last.</summary>
    protected override void RemoveResourceImpl(LocalChestReward removeData, ResourceChangeInfo changeInfo)
    {
        if (GetChestInfo(removeData, searchFromStart: false) is { Index: >= 0 and var index }) SaveData.Purchased.RemoveAt(index);
    }

    protected override void SetResourceImpl(LocalChestReward setData, ResourceChangeInfo changeInfo) { }

    protected override void RefreshHandlerImpl() => Count.Value = SaveData.Purchased.Count;

    /// <summary>A screen without a button for chests still leads to the wardrobe, which has one.</summary>
    private static string WriteNotice() => Texts.Get(
        LocalGameManager.Instance.CurrentScreen is { } screen && !screen.TryGetExt<ChestCounterLevelScreenExt>(out _)
            ? "chest_waits_in_clothes" : "chest_waits");

    /// <summary>
    /// What lies in the chest is drawn at the first look and stays the same ever after: nobody gets more by closing the chest and
    /// looking again.
    /// </summary>
    private List<CommonRewardEntity> LookInto(LocalChestReward chest, int index)
    {
        var saved = SaveData.Purchased[index];
        if (saved.Things is { } things && Recall(things) is var known && known.Count == things.Count) return known;
        var drawn = chest.GetRewards;
        SaveData.Purchased[index] = saved with
            { Things = drawn.ConvertAll(static thing => new ChestThing(thing.Reward.Id, thing.Value)) };
        StovanicSave.Instance.SaveSoon();
        return drawn;
    }

    /// <summary>What is saved for a chest, without things that the game does not know any more.</summary>
    private static List<CommonRewardEntity> Recall(List<ChestThing> things)
    {
        var all = GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>();
        var known = new List<CommonRewardEntity>();
        foreach (var (id, value) in things)
            if (all?.RewardById(id) is { } reward) known.Add(new CommonRewardEntity(reward, value));
        return known;
    }

    /// <param name="chests">Those that came last are first: when one is taken away, the others keep their place.</param>
    private ChestTovraRewardPopup? ShowPopup(
        List<(LocalChestInfo Info, LocalChestReward Chest, List<CommonRewardEntity> Rewards)> chests, ChestTovraRewardPopupShowInfo request)
    {
        if (ScreensManager.Instance.GetScreen<ChestTovraRewardPopup>() is not { } popup) return null;
        var (info, best, _) = chests.MaxBy(static one => one.Chest.RewardWeight);
        (request.Rewards, request.ChestPrefab) = ([.. chests.SelectMany(static one => one.Rewards)], best.UiChestPrefab);
        request.Chests = [best, .. chests.Where(one => one.Info != info).Select(static one => one.Chest)];
        request.RewardChangeInfo = new ResourceChangeInfo("", $"{best.AnalyticsName}_{info.Placement}", info.PurchaseType);
        request.StartCollectCallback += () =>
        {
            foreach (var one in chests) Open(one.Chest, one.Rewards, one.Info);
        };
        IsChestShowing = true;
        ScreensManager.Instance.ShowPopup(popup, request);
        popup.OnClosedViaButton += () =>
        {
            if (!popup.IsOpened) TellWhereChestsWait();
        };
        popup.OnHide += ChestPopupHide;
        return popup;
    }

    /// <summary>Gives the player what lies in it, and takes the chest away.</summary>
    private void Open(LocalChestReward chest, IReadOnlyList<CommonRewardEntity> rewards, LocalChestInfo info)
    {
        SaveData.OpenedCount++;
        if (Container.SpecialChest?.LevelInfos.Exists(level => level.Reward == chest) == true)
            StovanicSave.Instance.GetData<SpecialChestSaveData>()!.Exp.Value++;
        TasksManager.Instance.AddProgress<OpenChestsTaskImpl>(1);
        Report(Keys.ActionOpen, chest, SaveData.Purchased[info.Index], rewards);
        SaveData.Purchased.RemoveAt(info.Index);
        if (CommonConditionsUtils.IsConditionsSuccess(Container.WearAtOnceConditions)) ChestConfigImpl.WearFinds(rewards);
        else chest.Impl.Opened(rewards);
        RefreshHandler();
        OnChestOpened?.Invoke();
    }

    private void ChestPopupHide() => IsChestShowing = false;

    private void Report(
        string action, LocalChestReward chest, ChestSaveInfo saved, IReadOnlyList<CommonRewardEntity>? rewards = null)
    {
        var parameters = new Dictionary<string, object>
        {
            [Keys.ActionParameter] = action,
            [Keys.NameParameter] = chest.AnalyticsName,
            [Keys.PlacementParameter] = saved.Placement,
            [Keys.SourceParameter] = saved.PurchaseType,
            [Keys.PurposeParameter] = saved.Purpose,
            [Keys.SumCountParameter] = SaveData.OpenedCount,
        };
        if (rewards is not null) parameters[Keys.RewardParameter] = ResourceUtils.AnalyticsText(rewards, "/");
        AnalyticsManager.SendWhenActiveEvent(Keys.EventName, parameters);
    }

    private void RefreshFreeChest()
    {
        var end = SaveData.AdChestCooldownFinishDate = CommonDateManager.Instance.LimitWait(
            SaveData.AdChestCooldownFinishDate, Container.FreeChestCooldown.Time);
        HasFreeChest.Value = Now > end && Container.FreeRewardsList.Rewards.Count > 0;
    }
}
