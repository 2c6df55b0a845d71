using Farmstead.Competitions;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>
/// The pass of the season, which goes on with what daily missions bring. When its time is over, the next season begins at once
/// and from the start; gifts that were not collected come to the player.
/// </summary>
public sealed class RegularBattlePass : Singleton<RegularBattlePass>
{
    private RegularBattlePassSaveData _save = null!;

    public RegularBattlePassConfig Config { get; private set; } = null!;

    /// <summary>The season that runs; none before the first one.</summary>
    public ChangeableValueObject<BattlePass> CurrentPass { get; } = new();

    public bool HasPass => CurrentPass.Value is not null;

    /// <summary>How long the season still lasts.</summary>
    public ChangeableValue<TimeSpan> Timer { get; } = new();

    /// <summary>Whether a gift of the season waits.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    internal LateGifts LateGifts { get; private set; } = null!;

    private static DailyMissionsManager Missions => DailyMissionsManager.Instance;

    private static DailyMissionsCurrencyHandler Points => DailyMissionsCurrencyHandler.Instance;

    private static CommonDateManager Date => CommonDateManager.Instance;

    public override void Initialize()
    {
        Config = GameConfigsProvider.Instance.GetConfig<RegularBattlePassConfig>() ?? new RegularBattlePassConfig();
        _save = StovanicSave.Instance.GetData<RegularBattlePassSaveData>()!;
        LateGifts = new LateGifts(Config, _save.EndedSeasons);
        this.Once(Config.MainConditions, StartPass);
    }

    /// <summary>Begins the season that follows on the last one.</summary>
    public void GeneratePass()
    {
        var seasons = Config.RegularBattlePasses;
        if (seasons.Count == 0) return;
        var season = seasons[(seasons.FindIndex(known => known.Config.Id == _save.PassId) + 1) % seasons.Count];
        if (_save.PassId.Length > 0)
            _save.EndedSeasons.Add(new EndedSeasonSaveData { PassId = _save.PassId, BattlePass = _save.BattlePass });
        Points.SetResource(0, ResourceChangeInfo.EmptyCollect);
        _save.PassId = season.Config.Id;
        _save.BattlePass = new BattlePassSaveData();
        _save.PassFinishTime = FullEnd(season);
        _save.IsProlonged = false;
        CreatePass(season);
    }

    protected override void DestroyImpl() => CurrentPass.Value?.Dispose();

    /// <summary>The moment at which a season of the pass ends if it begins today.</summary>
    private static DateTime FullEnd(RegularBattlePassInfo season) => Clock.ToUniversal(Date.Today + season.Duration.Time);

    /// <summary>The points that reach the last step of a season.</summary>
    private static float LastStep(RegularBattlePassInfo season) =>
        new CommonProgressionController(season.Config.Progression).MaxValue;

    private void StartPass()
    {
        // Points for the season that were still flying to their counter when the game was closed.
        GoOn(Points.Balance - _save.BattlePass.CurrentProgress.Value);
        FollowClock();
        if (FindSeason() is { } season && (_save.PassFinishTime > Date.Now || TryProlong())) CreatePass(season);
        else GeneratePass();
        this.HearBalance(Points, change => GoOn(change.newBalance - change.oldBalance));
        var dates = Date;
        dates.OnTickEvent += Tick;
        this.AtEnd(() => dates.OnTickEvent -= Tick);
        Tick();
        TasksManager.Instance.TryAdd(Missions);
    }

    private RegularBattlePassInfo? FindSeason() => Config.RegularBattlePasses.Find(season => season.Config.Id == _save.PassId);

    /// <summary>Adds a day to the season, once, for a player who would miss the last step by a hair.</summary>
    private bool TryProlong()
    {
        if (_save.IsProlonged || FindSeason() is not { } season) return false;
        var missing = LastStep(season) - _save.BattlePass.CurrentProgress.Value;
        if (missing <= 0 || missing > Config.NearlyThere) return false;
        _save.IsProlonged = true;
        _save.PassFinishTime = Date.Now.AddDays(1);
        return true;
    }

    private void CreatePass(RegularBattlePassInfo season)
    {
        var old = CurrentPass.Value;
        var pass = new BattlePass(season.Config, _save.BattlePass);
        pass.Hear(pass.IsNotification, RefreshNotification);
        CurrentPass.Value = pass;
        old?.Dispose();
        RefreshNotification();
    }

    private void Tick()
    {
        if (FindSeason() is null) return;
        FollowClock();
        if (_save.PassFinishTime <= Date.Now && !TryProlong()) GeneratePass();
        Timer.Value = _save.PassFinishTime - Date.Now;
        LateGifts.TryShow();
    }

    /// <summary>
    /// After the clock was set back, no season may be longer than its full length. Until that clock comes to its next day, it may
    /// only be wrong for a moment: once it is put right, the season ends as planned.
    /// </summary>
    private void FollowClock()
    {
        if (FindSeason() is not { } season) return;
        var end = FullEnd(season);
        if (_save.PassFinishTime > end)
        {
            _save.PlannedFinishTime = MathUtils.DateTimeMax(_save.PlannedFinishTime, _save.PassFinishTime);
            _save.PassFinishTime = end;
        }
        else if (_save.PassFinishTime < end)
        {
            if (_save.PlannedFinishTime <= end)
                _save.PassFinishTime = MathUtils.DateTimeMax(_save.PlannedFinishTime, _save.PassFinishTime);
            _save.PlannedFinishTime = default;
        }
    }

    private void GoOn(double gained)
    {
        if (gained <= 0) return;
        var progress = _save.BattlePass.CurrentProgress;
        var before = CountMore(progress.Value);
        progress.Value += (float)gained;
        if (CountMore(progress.Value) - before is > 0 and var count) GiveMore(count);
    }

    /// <summary>The number of gifts that points beyond the season's last step bring.</summary>
    private int CountMore(float points) => FindSeason() is { } season
        ? (int)(Math.Max(0, points - LastStep(season)) / Config.PointsForMore) : 0;

    private void GiveMore(int count)
    {
        if (Config.More is not { } more) return;
        more.Reward.CollectValue(more.Value * count, ResourceChangeInfo.Free("season", "season_more"));
        ToastManager.Instance.ShowToast(new TextualToastInfo { Text = Config.MoreWords, DelayToHide = 3, WaitsForCalm = true });
    }

    private void RefreshNotification() => IsNotification.Value = CurrentPass.Value?.IsNotification.Value == true;
}
