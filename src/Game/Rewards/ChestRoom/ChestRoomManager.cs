using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Rewards;

/// <summary>What is kept of a visit to the chest room.</summary>
[SaveName("ChestRoomSaveData")]
public sealed class ChestRoomSaveData : StovanicSaveData
{
    /// <summary>How many keys were paid for boxes which nobody has opened yet.</summary>
    [StovanicSave] public double UnusedKeys { get; set; }

    /// <summary>
    /// The id of the best prize that the player has seen, until a box is opened: leaving draws no other one.
    /// </summary>
    [StovanicSave] public string SeenPrize { get; set; } = "";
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

    /// <summary>The best prize that hides in the boxes on this visit.</summary>
    public CommonRewardEntity? BestReward { get; private set; }

    /// <summary>The player's last visit; none before the first one.</summary>
    public ChestRoomChestData? CurrentChestData { get; private set; }

    /// <summary>Whether no key that was paid for this visit comes back.</summary>
    public bool AreKeysUsedUp => _save.UnusedKeys <= 0;

    /// <summary>Whether the player has paid for further boxes on this visit.</summary>
    public bool HasAddedSlots => CurrentChestData?.AttemptsLeft < ChestRoomSettings.UnlockAttempts;

    /// <summary>Whether the player has the keys for a visit.</summary>
    public bool CanShowScreen => KeysCurrencyHandler.Instance.Balance >= ChestRoomSettings.CurrencyForOpenRoom;

    public override void Initialize()
    {
        _save = StovanicSave.Instance.GetData<ChestRoomSaveData>()!;
        ChestRoomSettings = GameConfigsProvider.Instance.GetConfig<ChestRoomSettings>() ?? new ChestRoomSettings();
        foreach (var ext in ChestRoomSettings.Exts)
            if (ext is ICreateEntityExt creator) _exts.AddExt(creator.CreateEntity);
        _exts.Create();
    }

    /// <summary>Begins a visit to the chest room.</summary>
    public void OpenChestRoom()
    {
        if (ChestRoomSettings.ShouldControlBanner) AdvertisementManager.Instance.HideBanner();
        CurrentChestData = new ChestRoomChestData(ChestRoomSettings, DrawRewards());
        SpendChestRoomCurrency();
    }

    public void TryOpenSlot()
    {
        if (CurrentChestData?.OpenSlot() is not { } reward) return;
        _save.UnusedKeys = Math.Min(_save.UnusedKeys, CurrentChestData.CanOpenSlotsCount);
        _save.SeenPrize = "";
        OnOpenSlotEvent?.Invoke(reward);
        if (CurrentChestData.CanOpenSlotsCount > 0) return;
        (CurrentChestData.AttemptsLeft > 0 ? OnBaseSlotsIsOver : OnAdditionalSlotsIsOver)?.Invoke();
    }

    /// <summary>Adds one more attempt, which the player has paid for.</summary>
    public void AddSlots()
    {
        if (CurrentChestData?.AddSlots() != true) return;
        _save.UnusedKeys = CurrentChestData.CanOpenSlotsCount;
        OnAddSlotsEvent?.Invoke();
    }

    public void RewardCollected(CommonRewardEntity reward) => OnRewardCollected?.Invoke(reward);

    /// <summary>Ends the visit when the player has left.</summary>
    public void FinishChestRoom()
    {
        if (ChestRoomSettings.ShouldControlBanner) AdvertisementManager.Instance.ShowBanner();
        TakeAddedRewards();
        ReturnKeys();
    }

    protected override void PostInitialize()
    {
        _exts.Initialize();
        // The game may have been closed during the last visit.
        ReturnKeys();
    }

    protected override void DestroyImpl() => _exts.Dispose();

    /// <summary>
    /// Draws the rewards of each attempt. One attempt holds the best prize: each that may has an even chance, and the last one
    /// has it if no other does.
    /// </summary>
    private List<List<CommonRewardEntity>> DrawRewards()
    {
        BestReward = null;
        var attempts = new List<List<CommonRewardEntity>>();
        for (var i = 0; i <= ChestRoomSettings.UnlockAttempts; i++)
        {
            var withBest = BestReward is null && i >= ChestRoomSettings.BestRewardAttemptIndexMin
                && (i == ChestRoomSettings.UnlockAttempts || RandomUtils.RandomBool());
            var drawn = ChestRoomSettings.GetRewards(
                withBest, i == 0 ? ChestRoomSettings.StartOpenSlotsCount : ChestRoomSettings.OpenSlotsCountPerAttempt,
                _save.SeenPrize);
            BestReward ??= drawn.BestReward;
            attempts.Add(drawn.Rewards);
        }
        _save.SeenPrize = BestReward?.Reward.Id ?? "";
        return attempts;
    }

    private void SpendChestRoomCurrency()
    {
        var keys = KeysCurrencyHandler.Instance;
        var price = ChestRoomSettings.ShouldSpendAllCurrency ? keys.Balance : ChestRoomSettings.CurrencyForOpenRoom;
        if (keys.TrySpend(new SpendInfo(null, price, new ResourceChangeInfo(Placement, SpendPurpose, ""))))
            _save.UnusedKeys = price;
    }

    /// <summary>
    /// An advert or a ticket was given for further boxes: when something else closes the room before they are open, the player
    /// still has what lies in them.
    /// </summary>
    private void TakeAddedRewards()
    {
        if (!HasAddedSlots) return;
        while (CurrentChestData!.OpenSlot() is { } reward)
        {
            reward.Collect(new ResourceChangeInfo(Placement, SpendPurpose, ""));
            RewardCollected(reward);
        }
        _save.UnusedKeys = 0;
    }

    private void ReturnKeys()
    {
        if (_save.UnusedKeys > 0)
            KeysCurrencyHandler.Instance.AddResource(_save.UnusedKeys, new ResourceChangeInfo(Placement, SpendPurpose, ""));
        _save.UnusedKeys = 0;
    }
}
