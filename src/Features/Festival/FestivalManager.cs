using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Keeps all festivals, whether they run or not, and the tickets for them.</summary>
public sealed class FestivalManager : Singleton<FestivalManager>, IHandler
{
    /// <summary>Bonuses are added to the economy under this key.</summary>
    public const string Key = "festival";

    private readonly Dictionary<string, FestivalEntity> _entities = [];
    private readonly List<CycleRewardEntity> _cycleRewards = [];
    private readonly Dictionary<string, RenewController> _renewControllers = [];
    private readonly List<TicketEntityExt> _ticketEntities = [];
    private readonly List<RewardSO> _allTickets = [];
    private bool _hasShownMainPopup;

    public FestivalConfig Config { get; private set; } = null!;

    public FestivalSaveData SaveData { get; private set; } = null!;

    /// <summary>All festivals, in the order in which they are shown.</summary>
    public IReadOnlyCollection<FestivalEntity> Entities => _entities.Values;

    public IReadOnlyList<CycleRewardEntity> CycleRewardEntities => _cycleRewards;

    public IReadOnlyDictionary<string, RenewController> RenewControllers => _renewControllers;

    /// <summary>One ticket of each kind.</summary>
    public IReadOnlyList<RewardSO> AllTickets => _allTickets;

    /// <summary>How many festivals run.</summary>
    public ChangeableValue<int> ActiveCount { get; } = new();

    /// <summary>
    /// Whether a free gift waits, or one could be started. The latter counts until the player has opened the festivals' window.
    /// </summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>Whether the player has never taken any, and the first ones cost nothing.</summary>
    public ChangeableValue<bool> HasFirstTickets { get; } = new();

    /// <summary>Whether the very first festival, which waits while the player is away, runs or is still to come.</summary>
    public bool IsFirstFestival =>
        SaveData.AllStartsCount == 0 || Entities.Any(static entity => entity.ActivateExt.SaveData.WaitsForPlayer);

    public override void Initialize()
    {
        Config = GameConfigsProvider.Instance.GetConfig<FestivalConfig>() ?? new FestivalConfig();
        SaveData = StovanicSave.Instance.GetData<FestivalSaveData>()!;
        HasFirstTickets.Value = SaveData.HasFirstTickets;
    }

    public void TakeFirstTickets()
    {
        SaveData.HasFirstTickets = false;
        HasFirstTickets.Value = false;
    }

    /// <summary>Finds a festival, which begins to live when it is first asked for.</summary>
    public FestivalEntity GetEntity(FestivalEntityConfig config)
    {
        if (_entities.TryGetValue(config.Id, out var entity)) return entity;
        // The festival is listed before it is initialised: its rewards ask for the festival.
        _entities[config.Id] = entity = new FestivalEntity(config, this);
        entity.Initialize();
        this.Hear(entity.ActivateExt.IsActive, RefreshActiveCount);
        this.Hear(entity.IsNotification, RefreshNotification);
        if (entity.Exts.GetExt<TicketEntityExt>() is not { } tickets) return entity;
        _ticketEntities.Add(tickets);
        _allTickets.Add(tickets.DefaultReward);
        return entity;
    }

    /// <summary>Finds the festival with this id. There must be one.</summary>
    public FestivalEntity GetEntity(string id) =>
        GetEntity(Config.GetFestival(id) ?? throw new ArgumentException($"There is no festival \"{id}\".", nameof(id)));

    public CycleRewardEntity GetCycleReward(CycleRewardConfig config)
    {
        if (_cycleRewards.Find(known => known.Config == config) is { } cycle) return cycle;
        cycle = new CycleRewardEntity(config, SaveData.CycleRewardSaves.ExtractValue(config.Id));
        _cycleRewards.Add(cycle);
        this.Hear(cycle.IsNotification, RefreshNotification);
        return cycle;
    }

    public RenewController GetRenew(RenewConfig config)
    {
        if (_renewControllers.TryGetValue(config.Id, out var renewal)) return renewal;
        _renewControllers[config.Id] = renewal = new RenewController(this, config, SaveData.RenewSaves.ExtractValue(config.Id));
        renewal.Initialize();
        return renewal;
    }

    /// <summary>A ticket of any kind of festival.</summary>
    public RewardSO GetRandomTicket() => _ticketEntities.GetRandomElement()!.DefaultReward;

    /// <summary>The kinds of which so many start their festival.</summary>
    public List<RewardSO> TicketsThatStart(int count)
    {
        return [.. _ticketEntities.Where(IsEnough).Select(static tickets => tickets.DefaultReward)];

        bool IsEnough(TicketEntityExt tickets) =>
            tickets.Entity.PurchaseExt.UnlockInfo is not SpendMultiStateInfo { SpendInfo.Value: var price } || price <= count;
    }

    public void ShowPopup()
    {
        ScreensManager.Instance.ShowPopup<FestivalMainPopup>(Config.MainPopupAsset);
        if (_hasShownMainPopup) return;
        _hasShownMainPopup = true;
        RefreshNotification();
    }

    public void ShowHowToPlay() => ScreensManager.Instance.ShowPopup<PopupBase>(Config.HowToPlayPopupAsset);

    /// <summary>The player travels: what was left of them is remembered.</summary>
    public void DeactivateWithRefundAll()
    {
        foreach (var entity in Entities)
        {
            entity.ActivateExt.TryDeactivateWithRefund();
            entity.Exts.GetExt<FarewellEntityExt>()?.Forget();
        }
    }

    protected override void PostInitialize()
    {
        foreach (var festival in Config.Festivals) GetEntity(festival);
        foreach (var cycle in Config.CycleRewards) GetCycleReward(cycle);
        if (Config.RenewConfig is { } renewal) GetRenew(renewal);
        RefreshActiveCount();
        this.Follow(HasFirstTickets, RefreshNotification);
    }

    private void RefreshActiveCount() => ActiveCount.Value = Entities.Count(static entity => entity.ActivateExt.IsActive.Value);

    private void RefreshNotification() => IsNotification.Value = HasFirstTickets.Value
        || _cycleRewards.Exists(static cycle => cycle.IsNotification.Value)
        || (!_hasShownMainPopup && Entities.Any(static entity => entity.IsNotification.Value));
}
