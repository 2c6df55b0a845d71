using Farmstead.Outside;
using Farmstead.Rewards;
using Keys = Farmstead.Outside.AnalyticsKeys.Calendar;

namespace Farmstead.DailyRewards;

/// <summary>
/// The days of the calendar. One more opens on each day on which the player comes, as long as none waits; a missed day costs
/// nothing.
/// </summary>
public sealed class DailyMainController : DailyRewardControllerBase
{
    /// <summary>The most days of the calendar that a clock which was set back can cost.</summary>
    private const int LongestWait = 2;

    private readonly List<DailyRewardEntity> _entities = [];

    public DailyMainController(DailyRewardsManager manager) : base(manager)
    {
        CreateEntities();
        RefreshCurrentIndex();
    }

    /// <summary>Raised when the player has taken the gift of a day.</summary>
    public event Action? OnCollectEntity;

    /// <summary>The days of the gift calendar in their order.</summary>
    public IReadOnlyList<DailyRewardEntity> Entities => _entities;

    public override bool HasNotification => _entities.Exists(static day => day.State.Value == DailyRewardState.ReadyToCollect);

    /// <summary>Compares the gift calendar with the date, and opens the day that is due.</summary>
    public void RefreshCurrentIndex()
    {
        var isNewDay = EnterDay();
        var next = _entities.FindIndex(
            static day => day.State.Value is DailyRewardState.ReadyToCollect or DailyRewardState.Locked);
        if (next < 0 && isNewDay)
        {
            Manager.ClearMainData();
            CreateEntities();
            next = 0;
        }
        if (isNewDay && next < _entities.Count && _entities[next].State.Value == DailyRewardState.Locked)
        {
            _entities[next].SetState(DailyRewardState.ReadyToCollect);
            Report(_entities[next], Keys.ActionAvailable);
        }
        RaiseStateRefreshed();
    }

    /// <summary>
    /// Notes today in the gift calendar, and answers whether it is later than every day before. Whoever travels or sets the
    /// clock back has no day twice; a day that lies far ahead was a mistake of the clock.
    /// </summary>
    private bool EnterDay()
    {
        var (today, last) = (Manager.Today, Manager.SaveData.LastEntryDay);
        if (last < today || last > today.AddDays(LongestWait)) Manager.SaveData.LastEntryDay = today;
        return last < today;
    }

    private void CreateEntities()
    {
        foreach (var day in _entities) day.Dispose();
        _entities.Clear();
        var infos = Manager.Config.RewardInfos;
        for (var i = 0; i < infos.Count; i++)
        {
            var day = new DailyRewardEntity(i, infos[i], Manager.SaveData.RewardInfos[i]);
            day.OnCompleted += () => OnCompleted(day);
            _entities.Add(day);
        }
        RaiseCreated();
    }

    private void OnCompleted(DailyRewardEntity day)
    {
        Report(day, Keys.ActionGet);
        Manager.SaveData.BarCounter.Value++;
        RaiseStateRefreshed();
        OnCollectEntity?.Invoke();
    }

    private void Report(DailyRewardEntity day, string action) => AnalyticsManager.SendWhenActiveEvent(
        Keys.EventName,
        new Dictionary<string, object>
        {
            [Keys.DayParameter] = day.Index + 1,
            [Keys.DayTypeParameter] = day == _entities[^1] ? Keys.DayTypeBonus : Keys.DayTypeDefault,
            [Keys.RewardParameter] = ResourceUtils.AnalyticsText(day.Rewards.Rewards, "/"),
            [Keys.TimerParameter] = (int)Math.Round(Manager.Timer.Value.TotalMinutes),
            [Keys.ActionParameter] = action,
        });
}
