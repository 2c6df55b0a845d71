using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Skins;

namespace Farmstead.Rewards;

/// <summary>What is kept of a visit to the chest room.</summary>
[SaveName("ChestRoomSaveData")]
public sealed class ChestRoomSaveData : StovanicSaveData
{
    /// <summary>How many keys were paid for boxes which nobody has opened yet.</summary>
    [StovanicSave] public double UnusedKeys { get; set; }

    /// <summary>The id of the best prize of the visit, until the player has found it.</summary>
    [StovanicSave] public string SeenPrize { get; set; } = "";

    /// <summary>What still lies in the boxes, by attempt. The first attempt is the one that the player is at.</summary>
    [StovanicSave] public List<List<ChestThing>> Hidden { get; set; } = [];

    /// <summary>What the player has found on the visit, by the place of the box.</summary>
    [StovanicSave] public Dictionary<int, ChestThing> Found { get; set; } = [];
}

/// <summary>The chest room: a visit costs keys, and each of its boxes holds a prize.</summary>
public sealed class ChestRoomManager : Singleton<ChestRoomManager>
{
    private const string Placement = "chest_room";
    private const string SpendPurpose = "chest_room_open_chest";

    private readonly ExtController<ChestRoomEntityExt> _exts;
    private ChestRoomSaveData _save = null!;

    public ChestRoomManager() => _exts = ExtController.Of<ChestRoomEntityExt, ChestRoomManager>(this);

    /// <summary>Raised when a box was opened.</summary>
    public event Action<CommonRewardEntity>? OnOpenSlotEvent;

    /// <summary>Raised when the player has what lay in a box, and sees it.</summary>
    public event Action<CommonRewardEntity>? OnRewardCollected;

    /// <summary>Raised when all boxes of an attempt are open, and another attempt can be had.</summary>
    public event Action? OnBaseSlotsIsOver;

    /// <summary>Raised when the visit is over.</summary>
    public event Action? OnAdditionalSlotsIsOver;

    public event Action? OnAddSlotsEvent;

    public ChestRoomSettings ChestRoomSettings { get; private set; } = null!;

    /// <summary>
    /// The best prize that hides in the boxes on this visit; none when it was found before the player left and came back.
    /// </summary>
    public CommonRewardEntity? BestReward { get; private set; }

    /// <summary>The player's last visit; none before the first one.</summary>
    public ChestRoomChestData? CurrentChestData { get; private set; }

    /// <summary>Whether no key that was paid for this visit comes back.</summary>
    public bool AreKeysUsedUp => _save.UnusedKeys <= 0;

    /// <summary>Whether the player has the keys for a visit, or for the rest of one.</summary>
    public bool CanShowScreen =>
        KeysCurrencyHandler.Instance.Balance >= (BoxesLeft > 0 ? BoxesLeft : ChestRoomSettings.CurrencyForOpenRoom);

    /// <summary>What the player has found so far on this visit, by the place of the box.</summary>
    public IEnumerable<(int Box, CommonRewardEntity Reward)> Found
    {
        get
        {
            foreach (var (box, thing) in _save.Found)
                if (Find(thing) is { } reward) yield return (box, new CommonRewardEntity(reward, thing.Value));
        }
    }

    /// <summary>How many boxes the player has paid for and left closed; 0 when the next visit is a new one.</summary>
    private int BoxesLeft => _save.Hidden.FirstOrDefault()?.Count ?? 0;

    public override void Initialize()
    {
        _save = StovanicSave.Instance.GetData<ChestRoomSaveData>()!;
        ChestRoomSettings = GameConfigsProvider.Instance.GetConfig<ChestRoomSettings>() ?? new ChestRoomSettings();
        foreach (var ext in ChestRoomSettings.Exts)
            if (ext is ICreateEntityExt creator) _exts.AddExt(creator.CreateEntity);
        _exts.Create();
    }

    /// <summary>Begins a visit to the chest room, or goes on with the one that the player has left.</summary>
    public void OpenChestRoom()
    {
        if (ChestRoomSettings.ShouldControlBanner) AdvertisementManager.Instance.HideBanner();
        CurrentChestData = new ChestRoomChestData(ChestRoomSettings, BoxesLeft > 0 ? RecallRewards() : DrawRewards());
        SpendChestRoomCurrency();
        KeepRewards();
    }

    /// <param name="box">The place of the box among the others.</param>
    public void TryOpenSlot(int box)
    {
        if (CurrentChestData?.OpenSlot() is not { } reward) return;
        _save.UnusedKeys = Math.Min(_save.UnusedKeys, CurrentChestData.CanOpenSlotsCount);
        if (reward == BestReward) _save.SeenPrize = "";
        _save.Found[box] = Write(reward);
        KeepRewards();
        OnOpenSlotEvent?.Invoke(reward);
        if (CurrentChestData.CanOpenSlotsCount > 0) return;
        (CurrentChestData.AttemptsLeft > 0 ? OnBaseSlotsIsOver : OnAdditionalSlotsIsOver)?.Invoke();
    }

    /// <summary>Adds one more attempt, which the player has paid for.</summary>
    public void AddSlots()
    {
        if (CurrentChestData?.AddSlots() != true) return;
        _save.UnusedKeys = CurrentChestData.CanOpenSlotsCount;
        KeepRewards();
        OnAddSlotsEvent?.Invoke();
    }

    public void RewardCollected(CommonRewardEntity reward) => OnRewardCollected?.Invoke(reward);

    /// <summary>Gives back the keys for closed boxes when the player has left: they lead to the same boxes again.</summary>
    public void FinishChestRoom()
    {
        if (ChestRoomSettings.ShouldControlBanner) AdvertisementManager.Instance.ShowBanner();
        ReturnKeys();
    }

    protected override void PostInitialize()
    {
        _exts.Initialize();
        // The game may have been closed during the last visit.
        ReturnKeys();
    }

    protected override void DestroyImpl() => _exts.Dispose();

    private static ChestThing Write(CommonRewardEntity reward) => new(reward.Reward.Id, reward.Value);

    private static RewardSO? Find(ChestThing thing) =>
        GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>()?.RewardById(thing.Id);

    /// <summary>
    /// Draws the rewards of each attempt. One attempt holds the best prize: each that may has an even chance, and the last one
    /// has it if no other does.
    /// </summary>
    private List<List<CommonRewardEntity>> DrawRewards()
    {
        BestReward = null;
        _save.Found.Clear();
        var attempts = new List<List<CommonRewardEntity>>();
        for (var i = 0; i <= ChestRoomSettings.UnlockAttempts; i++)
        {
            var withBest = BestReward is null && i >= ChestRoomSettings.BestRewardAttemptIndexMin
                && (i == ChestRoomSettings.UnlockAttempts || RandomUtils.RandomBool());
            var drawn = ChestRoomSettings.GetRewards(
                withBest, i == 0 ? ChestRoomSettings.StartOpenSlotsCount : ChestRoomSettings.OpenSlotsCountPerAttempt);
            BestReward ??= drawn.BestReward;
            attempts.Add(drawn.Rewards);
        }
        _save.SeenPrize = BestReward?.Reward.Id ?? "";
        return attempts;
    }

    /// <summary>
    /// What lay in the boxes when the player left. Clothes that came from elsewhere since then are drawn anew, and so is what the
    /// game does not know any more.
    /// </summary>
    private List<List<CommonRewardEntity>> RecallRewards()
    {
        // Ordinary boxes may hold the same money, but less of it.
        var best = _save.Hidden.SelectMany(static things => things).Where(thing => thing.Id == _save.SeenPrize)
            .DefaultIfEmpty().MaxBy(static thing => thing.Value);
        BestReward = null;
        var attempts = _save.Hidden.ConvertAll(things => things.ConvertAll(thing =>
        {
            var isBest = BestReward is null && thing == best;
            var reward = Find(thing) is { } known && (known is not ISkinReward || SkinUtils.IsMissing(known))
                ? new CommonRewardEntity(known, thing.Value)
                : ChestRoomSettings.GetRewards(isBest, 1).Rewards[0];
            if (isBest) BestReward = reward;
            return reward;
        }));
        _save.SeenPrize = BestReward?.Reward.Id ?? "";
        return attempts;
    }

    private void KeepRewards() => _save.Hidden = CurrentChestData!.Left.ConvertAll(static rewards => rewards.ConvertAll(Write));

    private void SpendChestRoomCurrency()
    {
        var keys = KeysCurrencyHandler.Instance;
        var price = BoxesLeft > 0 ? BoxesLeft
            : ChestRoomSettings.ShouldSpendAllCurrency ? keys.Balance : ChestRoomSettings.CurrencyForOpenRoom;
        if (keys.TrySpend(new SpendInfo(null, price, new ResourceChangeInfo(Placement, SpendPurpose, ""))))
            _save.UnusedKeys = price;
    }

    private void ReturnKeys()
    {
        if (_save.UnusedKeys > 0)
            KeysCurrencyHandler.Instance.AddResource(_save.UnusedKeys, new ResourceChangeInfo(Placement, SpendPurpose, ""));
        _save.UnusedKeys = 0;
    }
}
