using Farmstead.Competitions;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Tasks;

namespace Farmstead.Cards;

/// <summary>
/// The pass of the season, which goes on with what daily missions bring. When its time is over, the next season begins at once
/// and from the start; gifts that were not collected come to the player.
/// </summary>
public sealed class RegularBattlePass : Singleton<RegularBattlePass>
{
    private static readonly TimeSpan LookRhythm = TimeSpan.FromMinutes(10);

    private RegularBattlePassSaveData _save = null!;

    public RegularBattlePassConfig Config { get; private set; } = null!;

    /// <summary>The season that runs; none before the first one.</summary>
    public ChangeableValueObject<BattlePass> CurrentPass { get; } = new();

    public bool HasPass => CurrentPass.Value is not null;

    /// <summary>What lets the season that runs go on and end; none before the first one.</summary>
    public RegularPassExt? RegularExt { get; private set; }

    /// <summary>Whether a gift of the season waits.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    internal LateGifts LateGifts { get; private set; } = null!;

    /// <summary>How long the season still lasts.</summary>
    internal TimeSpan TimeLeft => _save.PassFinishTime - Date.Now;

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
        {
            _save.EndedSeasons.RemoveAll(static old => old.IsPaid);
            _save.EndedSeasons.Add(Leave());
        }
        var begun = _save.BegunSeason;
        _save.BegunSeason = null;
        Enter(season, begun?.PassId == season.Config.Id ? begun : new RestingSeasonSaveData { FinishTime = FullEnd(season) });
    }

    protected override void DestroyImpl() => CurrentPass.Value?.Dispose();

    /// <summary>The moment at which a season of the pass ends if it begins today.</summary>
    private static DateTime FullEnd(RegularBattlePassInfo season) => Clock.ToUniversal(Date.Today + season.Duration.Time);

    private void StartPass()
    {
        if (FindSeason(_save.PassId) is { } season) CreatePass(season);
        else GeneratePass();
        var dates = Date;
        dates.OnTickEvent += Tick;
        this.AtEnd(() => dates.OnTickEvent -= Tick);
        Tick();
        TasksManager.Instance.TryAdd(DailyMissionsManager.Instance);
    }

    private RegularBattlePassInfo? FindSeason(string id) => Config.RegularBattlePasses.Find(season => season.Config.Id == id);

    private RestingSeasonSaveData Leave() => new()
    {
        PassId = _save.PassId,
        BattlePass = _save.BattlePass,
        FinishTime = _save.PassFinishTime,
        IsProlonged = _save.IsProlonged,
        LastLook = _save.LastLook,
    };

    private void Enter(RegularBattlePassInfo season, RestingSeasonSaveData saved)
    {
        // The season that was left must not count the points of this one.
        CurrentPass.Value?.Dispose();
        Points.SetResource(saved.BattlePass.CurrentProgress.Value, ResourceChangeInfo.EmptyCollect);
        _save.PassId = season.Config.Id;
        _save.BattlePass = saved.BattlePass;
        _save.PassFinishTime = saved.FinishTime;
        _save.PlannedFinishTime = default;
        _save.IsProlonged = saved.IsProlonged;
        FollowClock();
        CreatePass(season);
    }

    /// <summary>Adds a day to the season, once, for a player who would miss the last step by a hair.</summary>
    private void TryProlong(BattlePass pass)
    {
        var missing = pass.MaxValue - pass.SaveData.CurrentProgress.Value;
        if (_save.IsProlonged || missing <= 0 || missing > Config.NearlyThere) return;
        _save.IsProlonged = true;
        _save.PassFinishTime = Date.Now.AddDays(1);
    }

    private void CreatePass(RegularBattlePassInfo season)
    {
        RegularExt = new RegularPassExt(this);
        var pass = new BattlePass(season.Config, _save.BattlePass, RegularExt);
        pass.Hear(pass.IsNotification, RefreshNotification);
        CurrentPass.Value = pass;
        RefreshNotification();
    }

    private void Tick()
    {
        if (CurrentPass.Value is null) return;
        TryGoBack();
        FollowClock();
        if (TimeLeft <= TimeSpan.Zero) TryProlong(CurrentPass.Value);
        RegularExt!.Tick();
        // Not each second: a save writes again what has changed.
        if ((Date.Now - _save.LastLook).Duration() > LookRhythm) _save.LastLook = Date.Now;
        LateGifts.TryShow();
    }

    /// <summary>
    /// A season that only ended because the clock was ahead goes on once that is put right. What has begun meanwhile waits for
    /// its turn, so that nobody takes its gifts twice.
    /// </summary>
    private void TryGoBack()
    {
        // Who sets the clock back to days in which the season was played does not get them again.
        if (_save.EndedSeasons.LastOrDefault() is not { } last || last.LastLook > Date.Now || last.FinishTime <= Date.Now
            || FindSeason(last.PassId) is not { } season) return;
        _save.EndedSeasons.Remove(last);
        _save.BegunSeason = Leave();
        Enter(season, last);
    }

    /// <summary>
    /// After the clock was set back, no season may be longer than its full length. Until that clock comes to its next day, it may
    /// only be wrong for a moment: once it is put right, the season ends as planned.
    /// </summary>
    private void FollowClock()
    {
        if (FindSeason(_save.PassId) is not { } season) return;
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

    private void RefreshNotification() => IsNotification.Value = CurrentPass.Value?.IsNotification.Value == true;
}
