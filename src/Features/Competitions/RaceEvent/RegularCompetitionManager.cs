using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Competitions;

/// <summary>Lets one race event follow another, and the player go up and down between the leagues.</summary>
public sealed class RegularCompetitionManager : Singleton<RegularCompetitionManager>
{
    private WelcomeForceShowRegularExt? _welcome;

    public RegularCompetitionConfig Config { get; private set; } = null!;

    public RegularCompetitionSaveData SaveData { get; private set; } = null!;

    public RegularLeagueController LeagueController { get; private set; } = null!;

    public RegularReports Reports { get; private set; } = null!;

    /// <summary>Calls out over the farm how the race goes.</summary>
    public AnnouncerController Announcer { get; private set; } = null!;

    /// <summary>The present race event.</summary>
    public ChangeableValueObject<RegularEntity> Entity { get; } = new();

    /// <summary>Whether a race goes on: each new star of a station on the farm then brings the race's currency.</summary>
    public ChangeableValue<bool> IsEntityActive { get; } = new();

    public override void Initialize()
    {
        Config = GameConfigsProvider.Instance.GetConfig<RegularCompetitionConfig>() ?? new RegularCompetitionConfig();
        SaveData = StovanicSave.Instance.GetData<RegularCompetitionSaveData>()!;
        LeagueController = new RegularLeagueController(Config.LeagueContainer, SaveData);
        Reports = new RegularReports(this);
        Announcer = new AnnouncerController(Config.AnnouncerDatas);
        this.Hear(IsEntityActive, isActive => Announcer.SwitchActivity(isActive ? Entity.Value!.Competition.Value : null));
        this.Hear(Config.Conditions, Refresh);
    }

    /// <summary>Ends the present race event and puts another one in its place.</summary>
    /// <param name="isAnnounced">Whether the player waits for the next event. The first one is there at once.</param>
    public void GenerateNewEntity(bool isAnnounced)
    {
        if (Entity.Value is { Competition.Value: { } race } old)
            LeagueController.TryChangeLeague(old.CurrentStage, race is { IsStarted: true, IsPlayerWinner: true });
        SaveData.EventsLaunchCount++;
        SaveData.SentEvents.Clear();
        var config = Config.GenerateConfig(SaveData.EntitySave?.EntityId ?? "");
        SaveData.EntitySave = new RegularEntitySaveData { EntityId = config.Id };
        if (!isAnnounced) SaveData.EntitySave.WelcomeDate = CommonDateManager.Instance.Now;
        SetEntity(config, SaveData.EntitySave);
    }

    /// <summary>What each place of a race wins in the player's league.</summary>
    public IReadOnlyList<PlaceRewardsInfo> GetCurrentPrizes(CompetitionConfigInfo race) =>
        LeagueController.League.StageData(StageOf(race)).LeaguePrizes;

    /// <summary>Makes the rivals of a race as fast as those of the player's league.</summary>
    public void CreateOpponents(CompetitionConfigInfo race, CompetitionOpponentsSave opponents) =>
        LeagueController.SetupOpponents(StageOf(race), race.TargetValue, opponents);

    public void LearnRace(Competition race) => LeagueController.LearnRace(race.IsPlayerWinner);

    protected override void PostInitialize()
    {
        if (Config.Configs.Count == 0) return;
        // The saved race event, or some of its stages, may no longer be in the content.
        if (SaveData.EntitySave is { } saved
            && Config.Configs.Find(
                config => config.Id == saved.EntityId && saved.CurrentStage < config.StageInfos.Count) is { } known)
            SetEntity(known, saved);
        else GenerateNewEntity(isAnnounced: false);
        if (SaveData.EventsLaunchCount == 1 && !CommonConditionsUtils.IsConditionsSuccess(Config.SkipTutorialConditions))
            _welcome = new WelcomeForceShowRegularExt(this);
    }

    protected override void DestroyImpl()
    {
        _welcome?.Dispose();
        Entity.Value?.Dispose();
    }

    private void SetEntity(RegularCompetitionEntityConfig config, RegularEntitySaveData saved)
    {
        Entity.Value?.Dispose();
        var entity = new RegularEntity(config, saved, Config);
        entity.StatesController.OnStateChangedVoid += Refresh;
        var change = new WholeChange();
        change.Set(Entity, entity);
        entity.Initialize();
        // A race event that was over already has made way for the next one, which everybody knows by now.
        if (Entity.Value == entity) change.Finish();
    }

    private void Refresh()
    {
        if (Entity.Value is not { } entity) return;
        IsEntityActive.Value = entity.IsActive;
        Reports.TrySendEvents(entity);
    }

    private int StageOf(CompetitionConfigInfo race) => Config.Configs
        .Select(config => config.StageInfos.FindIndex(stage => stage.Competition == race)).First(static i => i >= 0);
}
