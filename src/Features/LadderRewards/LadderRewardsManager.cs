using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.LadderRewards;

/// <summary>Offers one ladder of rewards after another; each rests when its time is over.</summary>
public sealed class LadderRewardsManager : Singleton<LadderRewardsManager>
{
    private LadderRewardsPopup? _popup;

    /// <summary>How many lists of gifts are open that name steps of the ladder.</summary>
    private int _readers;

    public ManagerConfig Config { get; private set; } = null!;

    public LadderRewardsSaveData SaveData { get; private set; } = null!;

    /// <summary>The ladder that can be climbed now; none while all rest.</summary>
    public ChangeableValueObject<LadderRewardsEntity> Entity { get; } = new();

    /// <summary>Whether a ladder is new, or its next step costs nothing.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>Whether the player looks at the ladder.</summary>
    public bool IsOpen => _popup is not null;

    private bool HasFreeStep => Entity.Value?.NextStep is { UnlockInfo: FreeMultiStateInfo };

    public override void Initialize()
    {
        Config = GameConfigsProvider.Instance.GetConfig<ManagerConfig>() ?? new ManagerConfig();
        SaveData = StovanicSave.Instance.GetData<LadderRewardsSaveData>()!;
        if (SaveData is { EntitySave: { } old, EntitiesSaves.Count: 0 })
            (SaveData.CurrentEntityId, SaveData.EntitiesSaves[old.EntityId]) = (old.EntityId, old);
        SaveData.EntitySave = null;
        foreach (var ladder in Config.Entities) SaveData.EntitiesSaves.TryAdd(ladder.Id, new EntitySaveData());
        this.Once(Config.Conditions, Begin);
    }

    /// <summary>While the player looks at the ladder, no other one takes its place.</summary>
    public void ShopPopup()
    {
        if (Entity.Value is not { } ladder) return;
        _popup = ScreensManager.Instance.ShowPopup<LadderRewardsPopup>(
            ladder.Config.Popup, new LadderRewardsPopupShowInfo { Entity = ladder });
        // The next ladder is there before whatever has waited for the window to close.
        _popup?.OnStartHide += OnPopupHide;
        IsNotification.Value = HasFreeStep;
    }

    /// <summary>Until the reader of the ladder's gifts has gone, no other ladder takes its place.</summary>
    public void HoldFor(IFollower reader)
    {
        _readers++;
        reader.AtEnd(() =>
        {
            _readers--;
            TryCreateNextEntity();
        });
    }

    private void Begin()
    {
        var current = Config.Entities.Find(ladder => ladder.Id == SaveData.CurrentEntityId);
        if (current is not null && SaveData.EntitiesSaves[current.Id].State.Value == EntityState.Active) SetEntity(current);
        TryCreateNextEntity();
        this.EverySecond(Refresh);
    }

    private void Refresh()
    {
        if (Entity.Value is null) TryCreateNextEntity();
        Entity.Value?.Refresh();
    }

    private void OnPopupHide()
    {
        _popup = null;
        TryCreateNextEntity();
    }

    private void OnFinished(LadderRewardsEntity ladder)
    {
        (SaveData.CurrentEntityId, SaveData.LastEntityId) = ("", ladder.Config.Id);
        TryCreateNextEntity();
    }

    /// <summary>Takes the next ladder in turn that has rested; it begins with its first step.</summary>
    private void TryCreateNextEntity()
    {
        if (_popup is not null || _readers > 0 || Entity.Value is { State.Value: EntityState.Active }) return;
        var ladders = Config.Entities;
        var last = ladders.FindIndex(ladder => ladder.Id == SaveData.LastEntityId);
        var next = Enumerable.Range(1, ladders.Count).Select(i => ladders[(last + i) % ladders.Count]).FirstOrDefault(IsRested);
        if (next is not null)
        {
            var saved = SaveData.EntitiesSaves[next.Id];
            saved.AvailableRewardIndex = 0;
            saved.State.Value = EntityState.None;
            SaveData.CurrentEntityId = next.Id;
        }
        SetEntity(next);
    }

    private bool IsRested(EntityConfig ladder)
    {
        var saved = SaveData.EntitiesSaves[ladder.Id];
        if (saved.State.Value != EntityState.Locked) return true;
        saved.FinishTime = CommonDateManager.Instance.LimitWait(saved.FinishTime, ladder.LockedDuration.Time);
        return saved.FinishTime < CommonDateManager.Instance.Now;
    }

    private void SetEntity(EntityConfig? config)
    {
        var old = Entity.Value;
        if (old is null && config is null) return;
        var ladder = config is null ? null : new LadderRewardsEntity(config, SaveData.EntitiesSaves[config.Id]);
        Entity.Value = ladder;
        old?.Dispose();
        IsNotification.Value = ladder is { State.Value: EntityState.None } || HasFreeStep;
        if (ladder is null) return;
        ladder.OnFinished += OnFinished;
        ladder.OnRewardCollected += () => IsNotification.Value = HasFreeStep;
        // The ladder's time may have run out while the game was closed.
        ladder.Refresh();
    }
}
