using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.DailyRewards;

/// <summary>Gives the player a gift on each day, and chests for coming often.</summary>
public sealed class DailyRewardsManager : Singleton<DailyRewardsManager>
{
    private CommonDateManager _dateManager = null!;

    /// <summary>Raised when the date may be another one, for the calendar of gifts.</summary>
    public event Action? OnRefreshDate;

    public DailyRewardsConfig Config { get; private set; } = null!;

    public DailyRewardSaveData SaveData { get; private set; } = null!;

    public DailyMainController MainController { get; private set; } = null!;

    public DailyRewardBarController BarController { get; private set; } = null!;

    /// <summary>Whether a day or a chest of the calendar waits to be collected.</summary>
    public ChangeableValue<bool> HasNotificator { get; } = new();

    /// <summary>How long it is until midnight, when the next day can be collected.</summary>
    public ChangeableValue<TimeSpan> Timer => _dateManager.NextDayTimer;

    /// <summary>
    /// How much longer than until midnight the player waits for the next day: whoever has travelled west has collected today
    /// already, where it began earlier.
    /// </summary>
    public TimeSpan DaysAhead => SaveData.LastEntryDay > Today ? SaveData.LastEntryDay - Today : TimeSpan.Zero;

    /// <summary>The present day on the player's calendar.</summary>
    public DateTime Today => _dateManager.Today;

    private IEnumerable<List<DayRewardsInfo>> Days => Config.RewardInfos.Select(static day => day.RewardsList);

    private IEnumerable<List<DayRewardsInfo>> Chests => Config.BarRewards.Select(static chest => chest.RewardsList);

    public override void Initialize()
    {
        _dateManager = CommonDateManager.Instance;
        Config = GameConfigsProvider.Instance.GetConfig<DailyRewardsConfig>() ?? new DailyRewardsConfig();
        SaveData = StovanicSave.Instance.GetData<DailyRewardSaveData>()!;
        if (SaveData.RewardInfos.Count == 0) ClearMainData();
        AddNew(SaveData.RewardInfos, Days);
        if (SaveData.BarInfos.Count > 0) AddNew(SaveData.BarInfos, Chests);
        AddUseful(SaveData.RewardInfos, Days);
        MainController = new DailyMainController(this);
        BarController = new DailyRewardBarController(this);
        OnRefreshDate += MainController.RefreshCurrentIndex;
        _dateManager.OnDayChanged += RefreshDate;
        this.AtEnd(() => _dateManager.OnDayChanged -= RefreshDate);
        foreach (var controller in (ReadOnlySpan<DailyRewardControllerBase>)[MainController, BarController])
            controller.OnEntitiesStateRefreshed += RefreshNotification;
        RefreshNotification();
    }

    public void ShowPopup() =>
        ScreensManager.Instance.ShowPopup<DailyRewardPopup>(new DailyRewardPopupShowInfo { Manager = this });

    /// <summary>Draws what the days of the calendar's next round bring.</summary>
    public void ClearMainData()
    {
        SaveData.StartMainDay = Today;
        SaveData.RewardInfos = Draw(Days);
    }

    /// <summary>Draws what lies in the chests of the calendar's next round.</summary>
    public void ClearBarData()
    {
        SaveData.BarInfos = Draw(Chests);
        // Days of the gift calendar that were collected before the last chest was opened count for the next round.
        SaveData.BarCounter.Value = Math.Max(0, SaveData.BarCounter.Value - Config.MaxBarTarget);
    }

    /// <summary>
    /// Adds the calendar's gifts that another version of the game has brought since the round began. A round that was over
    /// stays over: the last gift would come a second time after it.
    /// </summary>
    private static void AddNew(List<RewardSaveInfo> saved, IEnumerable<List<DayRewardsInfo>> all)
    {
        var isOver = saved.TrueForAll(static info => info.State == DailyRewardState.Completed);
        var added = Draw(all).Skip(saved.Count).ToList();
        if (isOver) added.ForEach(static info => info.State = DailyRewardState.Completed);
        saved.AddRange(added);
    }

    private static List<RewardSaveInfo> Draw(IEnumerable<List<DayRewardsInfo>> all) =>
        [.. all.Select(static (alternatives, i) =>
            new RewardSaveInfo { Index = i, State = DailyRewardState.Locked, RewardIndex = DrawIndex(alternatives) })];

    /// <summary>
    /// Draws the days to come anew when they have more for the player by now, since a feature has opened.
    /// </summary>
    private static void AddUseful(List<RewardSaveInfo> saved, IEnumerable<List<DayRewardsInfo>> all)
    {
        foreach (var (day, alternatives) in saved.Zip(all))
            if (day.State == DailyRewardState.Locked && FindPossible(alternatives) is [var first, ..] possible
                && alternatives[first].Conditions.Count > 0 && !possible.Contains(day.RewardIndex))
                day.RewardIndex = possible.GetRandomElement();
    }

    private static int DrawIndex(List<DayRewardsInfo> alternatives) => FindPossible(alternatives).GetRandomElement();

    /// <summary>
    /// Finds the alternative rewards between which luck decides: none that belongs to a feature that has yet to open.
    /// </summary>
    private static int[] FindPossible(List<DayRewardsInfo> alternatives)
    {
        var possible = Enumerable.Range(0, alternatives.Count)
            .Where(i => alternatives[i].CanCollect && CommonConditionsUtils.IsConditionsSuccess(alternatives[i].Conditions)).ToArray();
        var special = Array.FindAll(possible, i => alternatives[i].Conditions.Count > 0);
        return special.Length > 0 ? special : possible;
    }

    private void RefreshDate() => OnRefreshDate?.Invoke();

    private void RefreshNotification() => HasNotificator.Value = MainController.HasNotification || BarController.HasNotification;
}
