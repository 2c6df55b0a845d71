using System.Globalization;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Tasks;

namespace Farmstead.Competitions;

/// <summary>
/// Gives the player some missions each day. At midnight others take their place, and missions that were done and not collected
/// are paid.
/// </summary>
public sealed class DailyMissionsManager : Singleton<DailyMissionsManager>, ITasksManager
{
    private static readonly ResourceChangeInfo DayEnd = ResourceChangeInfo.Free("", "missions_day_end");

    private readonly List<DailyMissionEntity> _currentMissions = [];
    private DailyMissionsContainer _container = null!;
    private DailyMissionsSaveData _save = null!;

    /// <summary>Whether today's were chosen before there was a level to ask what is still to be done in it.</summary>
    private bool _isFirstChoice;

    /// <summary>Raised when there are new missions.</summary>
    public event Action? OnRegenerateEvent;

    public IReadOnlyList<DailyMissionEntity> CurrentMissions => _currentMissions;

    public IReadOnlyList<ITaskEntity> GetTasks => _currentMissions;

    /// <summary>Whether a reward can be collected.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>How many missions have a reward to collect.</summary>
    public ChangeableValue<int> ReadyCount { get; } = new();

    /// <summary>How long today's missions stay.</summary>
    public static ChangeableValue<TimeSpan> Timer => CommonDateManager.Instance.NextDayTimer;

    public override void Initialize()
    {
        _container = GameConfigsProvider.Instance.GetConfig<DailyMissionsContainer>() ?? new DailyMissionsContainer();
        _save = StovanicSave.Instance.GetData<DailyMissionsSaveData>()!;
        for (var i = 0; i < _save.MissionInfos.Count; i++)
        {
            if (_container.AllMissions.Find(config => config.Id == _save.MissionInfos[i].Id) is not { } config) continue;
            if (!TaskSaveInfo.AreSound(_save.MissionInfos[i].MissionsInfos)) _save.MissionInfos[i] = Draw(config);
            Add(config, _save.MissionInfos[i]);
        }
        // Missions of another day stay until the game runs and can pay for them.
        if (_currentMissions.Count == 0) TryReset();
        RefreshNotification();
        var dates = CommonDateManager.Instance;
        dates.OnTickEvent += TryReset;
        this.AtEnd(() => dates.OnTickEvent -= TryReset);
    }

    /// <summary>Draws other missions, for developers who try them out.</summary>
    public void DrawOthers()
    {
        var used = _currentMissions.Select(static mission => mission.Config).ToHashSet();
        Begin([.. _currentMissions.Select(_ => FindOther(used)).OfType<DailyMissionConfig>()]);
    }

    /// <summary>Writes today's missions into the log.</summary>
    public void PrintMissions() => Log.Info(string.Join('\n', _currentMissions.Select(static mission => string.Create(
        CultureInfo.InvariantCulture,
        $"{mission.Name} {mission.RealProgress.Value}=>{mission.Target} Reward:{mission.RewardEntity.Value}, State:{mission.TaskState}"))));

    protected override void DestroyImpl()
    {
        foreach (var mission in _currentMissions) mission.Dispose();
    }

    private static void SendCollectEvent(DailyMissionEntity mission) => AnalyticsManager.Instance.SendEvent(
        AnalyticsKeys.DMCollectTask,
        new Dictionary<string, object> { [AnalyticsKeys.DMTaskName_Param] = $"{mission.Config.AnalyticsName}_{mission.StageIndex + 1}" });

    private static DailyMissionSaveInfo Draw(DailyMissionConfig config)
    {
        var saved = new DailyMissionSaveInfo { Id = config.Id };
        var target = 0;
        foreach (var stage in config.MissionsInfos)
            saved.MissionsInfos.Add(
                new MissionSaveInfo { Target = target += stage.Target.RandomValue, Reward = stage.Reward.RandomValue });
        return saved;
    }

    private void TryReset()
    {
        // Only the farm's own level knows which missions make sense: elsewhere the missions of a new day wait until the player
        // is back.
        if (!LevelsManager.Instance.IsOnFarm) return;
        var date = CommonDateManager.Instance;
        var level = Level.Current;
        var hasLevel = level is { IsInitialized: true };
        if (_save.ResetTime < date.Now || (_isFirstChoice && hasLevel))
        {
            _isFirstChoice = !hasLevel;
            PayWhatIsDone();
            GenerateMissions();
            // The start of the game was reported before these missions were there, so they are told of it now.
            foreach (var mission in _currentMissions)
                if (mission.TaskConfig.Impl is LaunchGameTaskImpl) mission.SetProgress(1);
        }
        else if (hasLevel && _save.Place.Length > 0 && _save.Place != level!.LevelInfo!.Name) ReplaceImpossible();
        if (hasLevel && _currentMissions.Count < _save.MissionInfos.Count) ReplaceLost();
        if (hasLevel) _save.Place = level!.LevelInfo!.Name;
        // After the clock was set back, new missions still come at the next midnight.
        var midnight = Clock.ToUniversal(date.NextDay);
        if (_save.ResetTime > midnight) _save.ResetTime = midnight;
    }

    private void PayWhatIsDone()
    {
        foreach (var mission in _currentMissions)
            while (mission.TryCollect(DayEnd)) { }
    }

    private void GenerateMissions()
    {
        var days = _container.MissionInfos;
        // The first day that the calendar counts, in the year 1, was a Monday.
        var sinceSunday = DateOnly.FromDateTime(CommonDateManager.Instance.Today).DayNumber + 1;
        var planned = days.Count == 0 ? [] : days[sinceSunday % days.Count].Missions;
        var used = planned.ToHashSet();
        Begin([.. planned.Select(config => IsPossible(config) ? config : FindOther(used)).OfType<DailyMissionConfig>()]);
    }

    /// <summary>
    /// After a journey, others take the place of missions that nobody can do here. What the player has begun counts as done.
    /// </summary>
    private void ReplaceImpossible()
    {
        var used = _currentMissions.Select(static mission => mission.Config).ToHashSet();
        var isChanged = false;
        for (var i = 0; i < _currentMissions.Count; i++)
        {
            var old = _currentMissions[i];
            if (IsPossible(old.Config)) continue;
            if (old.RealProgress.Value > 0)
            {
                old.SetProgress(old.MaxTarget);
                continue;
            }
            if (FindOther(used) is not { } config) continue;
            old.Dispose();
            var saved = Draw(config);
            _save.MissionInfos[_save.MissionInfos.FindIndex(info => info.Id == old.Config.Id)] = saved;
            _currentMissions[i] = Create(config, saved);
            isChanged = true;
        }
        if (isChanged) OnRegenerateEvent?.Invoke();
    }

    /// <summary>Others take the place of missions that an update has taken out of the game.</summary>
    private void ReplaceLost()
    {
        var used = _currentMissions.Select(static mission => mission.Config).ToHashSet();
        var lost = _save.MissionInfos.RemoveAll(info => !used.Any(config => config.Id == info.Id));
        for (; lost > 0 && FindOther(used) is { } config; lost--)
        {
            _save.MissionInfos.Add(Draw(config));
            Add(config, _save.MissionInfos[^1]);
        }
        OnRegenerateEvent?.Invoke();
    }

    private void Begin(List<DailyMissionConfig> configs)
    {
        foreach (var mission in _currentMissions) mission.Dispose();
        _currentMissions.Clear();
        _save.MissionInfos.Clear();
        foreach (var config in configs)
        {
            var saved = Draw(config);
            _save.MissionInfos.Add(saved);
            Add(config, saved);
        }
        _save.ResetTime = Clock.ToUniversal(CommonDateManager.Instance.NextDay);
        RefreshNotification();
        OnRegenerateEvent?.Invoke();
    }

    private static Type Kind(DailyMissionConfig config) => config.TaskConfig.Impl.GetType();

    private static bool IsPossible(DailyMissionConfig config) => CommonConditionsUtils.IsConditionsSuccess(config.Conditions);

    /// <summary>
    /// One that asks for something else than those in use, whatever the number; none when the day has all others already.
    /// </summary>
    private DailyMissionConfig? FindOther(HashSet<DailyMissionConfig> used)
    {
        var kinds = used.Select(Kind).ToHashSet();
        var other = _container.AllMissions.Where(config => !kinds.Contains(Kind(config)) && IsPossible(config))
            .ToList().GetRandomElement();
        if (other is not null) used.Add(other);
        return other;
    }

    private void Add(DailyMissionConfig config, DailyMissionSaveInfo saved) => _currentMissions.Add(Create(config, saved));

    private DailyMissionEntity Create(DailyMissionConfig config, DailyMissionSaveInfo saved)
    {
        var mission = new DailyMissionEntity(config, saved, _container.UiFillDuration);
        mission.OnPreCollect += () => SendCollectEvent(mission);
        mission.Hear(mission.State, RefreshNotification);
        return mission;
    }

    private void RefreshNotification()
    {
        ReadyCount.Value = _currentMissions.Count(static mission => mission.TaskState == TaskState.ReadyToCollect);
        IsNotification.Value = ReadyCount.Value > 0;
    }
}
