/*
 * Builds a live talent from each config and its save entry, and carries later changes into the
 * save, the economy and the analytics. A PerkEntity changes itself first and then raises its
 * event; the handlers here read the new state, store it, report it and recompute the count,
 * bonuses and notification. Initialize has to run before other use, as SaveData is null and the
 * list empty until then.
 */
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;
using Keys = Farmstead.Outside.AnalyticsKeys.Perks;

namespace Farmstead.Perks;

/// <summary>Keeps Robin's talents, and adds what they bring to the economy.</summary>
public sealed class PerksManager : Singleton<PerksManager>
{
    /// <summary>Bonuses are added to the economy under this key.</summary>
    public const string ProfitGroup = "perks";

    private readonly List<PerkEntity> _perks = [];

    public PerksSaveData SaveData { get; private set; } = null!;

    public IReadOnlyList<PerkEntity> Perks => _perks;

    /// <summary>Whether a talent can be learned or practised right now.</summary>
    public ChangeableValue<bool> HasNotificator { get; } = new();

    public ChangeableValue<int> OwnedCount { get; } = new();

    /// <summary>Lets conditions be asked again when a talent was learned.</summary>
    public PerksContainsListener ContainsListener { get; } = new();

    public override void Initialize()
    {
        SaveData = StovanicSave.Instance.GetData<PerksSaveData>()!;
        foreach (var config in GameConfigsProvider.Instance.GetConfig<PerksContainer>()?.Perks ?? []) Add(config);
        // Distinct subscribes once to a payer that several prices share, so one change there runs
        // a single refresh.
        foreach (var payer in _perks.SelectMany(static perk => new[] { perk.Config.UpgradeInfo, perk.Config.BuySpendInfo })
            .Select(static price => price.Settings?.Implementation).Distinct())
            this.Hear(payer, RefreshNotification);
        RefreshOwnedCount();
        RefreshNotification();
    }

    public PerkEntity? GetPerk(PerkConfig config) => _perks.Find(perk => perk.Config == config);

    public void ShowPopup() => ScreensManager.Instance.ShowPopup<PerksPopup>(new PerksPopupShowInfo { Manager = this });

    private static void WriteProfits(PerkEntity perk)
    {
        // The value written is the whole bonus at the current level, not the gain over the last
        // one. Profits the service cannot find are skipped.
        if (!perk.IsOwned) return;
        foreach (var channel in perk.Config.LinkProfits)
            if (ProfitService.Instance.GetLevelProfitImpl(channel, out var profit))
                profit.WriteValue(perk.Id, ProfitGroup, perk.Value);
    }

    private void Add(PerkConfig config)
    {
        // A talent without an entry gets its default stored at once, so the event handlers can
        // index the save by id unchecked.
        if (!SaveData.Perks.TryGetValue(config.Id, out var saved)) SaveData.Perks[config.Id] = saved = config.DefaultSaveInfo;
        var perk = new PerkEntity(config, saved);
        perk.OnBought += OnBought;
        perk.OnUpgraded += OnUpgraded;
        _perks.Add(perk);
        WriteProfits(perk);
    }

    private void OnBought(PerkEntity perk)
    {
        SaveData.Perks[perk.Id] = SaveData.Perks[perk.Id] with { State = perk.State.Value };
        Report(perk, Keys.BuyAction);
        RefreshOwnedCount();
        Refresh(perk);
        // Comes last, so conditions asked again meet the new count and bonuses. Practising skips
        // this, since HasPerkCondition looks only at ownership.
        ContainsListener.Refresh();
    }

    private void OnUpgraded(PerkEntity perk)
    {
        SaveData.Perks[perk.Id] = SaveData.Perks[perk.Id] with { Level = perk.CurrentLevel.Value };
        Report(perk, Keys.UpgradeAction);
        Refresh(perk);
    }

    private void Refresh(PerkEntity perk)
    {
        WriteProfits(perk);
        RefreshNotification();
    }

    private void RefreshOwnedCount() => OwnedCount.Value = _perks.Count(static perk => perk.IsOwned);

    /// <summary>
    /// An owned talent counts if it is below its highest level and the next level is affordable;
    /// missing Settings compare as false. Others count by their purchase price.
    /// </summary>
    private void RefreshNotification() => HasNotificator.Value = _perks.Exists(static perk => perk.IsOwned
        ? !perk.IsMax.Value && perk.Config.UpgradeInfo.Settings?.CanSpendValue(perk.Price) == true
        : perk.Config.BuySpendInfo.CanSpend);

    /// <summary>
    /// Levels are sent counted from 1: practising from level 0 to 1 reports 2.
    /// </summary>
    private static void Report(PerkEntity perk, string action) => AnalyticsManager.SendWhenActiveEvent(
        Keys.EventName,
        new Dictionary<string, object>
        {
            [Keys.NameParam] = perk.Config.AnalyticsName,
            [Keys.LevelParam] = perk.CurrentLevel.Value + 1,
            [Keys.ActionParam] = action,
        });
}
