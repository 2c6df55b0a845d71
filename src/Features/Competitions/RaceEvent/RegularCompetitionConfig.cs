using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>The events in which the player races against rivals, one stage after another.</summary>
public sealed class RegularCompetitionConfig : ConfigAsset
{
    /// <summary>
    /// The conditions under which the very first race event does not open its window by itself; all must hold.
    /// </summary>
    [Authored] public List<CommonConditionBase> SkipTutorialConditions { get; private set; } = [];

    /// <summary>Seconds in which the window of the very first race event takes no press.</summary>
    [Authored] public float PopupLockDelay { get; private set; } = 0.5f;

    /// <summary>Seconds between the end of what the player has looked at and the next window of the race event.</summary>
    [Authored] public float PopupShowDelay { get; private set; } = 0.5f;

    /// <summary>The conditions for the race event, which is there when all of them hold.</summary>
    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];

    /// <summary>The race events, which take turns.</summary>
    [Authored(Needed = true)] public List<RegularCompetitionEntityConfig> Configs { get; private set; } = [];

    /// <summary>The villagers who can be rivals.</summary>
    [Authored] public OpponentsContainer Opponents { get; private set; } = null!;

    [Authored] public RegularLeagueContainer LeagueContainer { get; private set; } = null!;

    /// <summary>The moments that are called out during a race.</summary>
    [Authored] public List<AnnouncerData> AnnouncerDatas { get; private set; } = [];

    /// <summary>Draws the next race event: any but the one that was there last, if there is another.</summary>
    public RegularCompetitionEntityConfig GenerateConfig(string previousId) =>
        Configs.Where(config => config.Id != previousId).ToList().GetRandomElement() ?? Configs[0];
}

/// <summary>A race event: some races one after another, and one time for all of them.</summary>
public sealed class RegularCompetitionEntityConfig : ConfigAsset, ISelfChecking
{
    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>Names the race event in saves.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    /// <summary>What players call the race event.</summary>
    [Authored(Text = true)] public string EventName { get; private set; } = "";

    /// <summary>The stages of the race event in their order.</summary>
    [Authored(Needed = true)] public List<ConfigStageInfo> StageInfos { get; private set; } = [];

    /// <summary>The time from the start of the first stage to the end of the race event.</summary>
    [Authored(Needed = true)] public TimeInfo FullDuration { get; private set; }

    /// <summary>The states of the race event, which say what happens at each point.</summary>
    [Authored] public StateContainer StateContainer { get; private set; } = null!;

    /// <summary>What the player gets for each new star that a station of the farm earns while a race goes on.</summary>
    [Authored] public CommonRewardEntity StationReward { get; private set; } = null!;

    /// <summary>Who waits in the lanes until the rivals of the next race have come.</summary>
    [Authored] public DummyMemberConfig DummyMemberConfig { get; private set; } = null!;

    /// <summary>The windows of the race event.</summary>
    [Authored] public RegularPopups Popups { get; private set; } = new();

    /// <summary>The picture of the lake with the race's lanes.</summary>
    [Authored] public Sprite Scenery { get; private set; } = null!;

    /// <summary>The picture that a wide window shows on the left of the lake, and the one for its right.</summary>
    [Authored] public Sprite SceneryBeside { get; private set; } = null!;

    [Authored] public Sprite? SceneryBesideToo { get; private set; }

    /// <summary>The picture of the lake where a wide window shows the lanes of the race across it.</summary>
    [Authored] public Sprite SceneryWide { get; private set; } = null!;

    /// <summary>The picture with which the wide lake goes on to both edges of a still wider window.</summary>
    [Authored] public Sprite SceneryWideBeside { get; private set; } = null!;

    /// <summary>The picture of the race event's button on the main screen.</summary>
    [Authored] public Sprite ButtonIllustration { get; private set; } = null!;

    /// <summary>The picture of the race event's button while the event is announced.</summary>
    [Authored] public Sprite ButtonIllustrationLocked { get; private set; } = null!;

    /// <summary>The picture of the place where the race's prizes are given.</summary>
    [Authored] public Sprite Podium { get; private set; } = null!;

    /// <summary>The picture that a wide window shows on the left of the podium, and the one for its right.</summary>
    [Authored] public Sprite PodiumBeside { get; private set; } = null!;

    [Authored] public Sprite? PodiumBesideToo { get; private set; }

    /// <summary>The picture of the race's podium in a wide window, where it stands beside what there is to read.</summary>
    [Authored] public Sprite PodiumWide { get; private set; } = null!;

    /// <summary>The picture with which the fair around the podium goes on to both edges of a still wider window.</summary>
    [Authored] public Sprite PodiumWideBeside { get; private set; } = null!;

    public IEnumerable<string> FindMistakes()
    {
        var lanes = Content.Load<SceneObject>(Popups.Progress.ResourcePath)?.GetBelow<CompetitionLevel>(includeInactive: true)
            .Select(static view => view.Roads.Count).DefaultIfEmpty(int.MaxValue).Min();
        foreach (var (id, count) in StageInfos.CountBy(static stage => stage.Competition.Id))
            if (count > 1) yield return $"{count} stages have the id \"{id}\": the later one would begin as the race before has ended.";
        foreach (var race in StageInfos.Select(static stage => stage.Competition))
        {
            if (race.OpponentsCount >= lanes)
                yield return $"{race.Id}: {race.OpponentsCount} rivals and the player need more than {lanes} lanes: nobody would see all of them.";
            if (race.Currency.BaseHandler is not ICurrencyHandler)
                yield return $"{race.Id}: {race.Currency.Name} cannot be counted.";
            if (race.Currency != StationReward.Reward) yield return $"{race.Id}: stations bring something else than what counts.";
        }
    }
}

/// <summary>A stage of a race event.</summary>
[Authored]
public sealed class ConfigStageInfo
{
    /// <summary>The icon of the race event's stage on the way to the last one.</summary>
    public Sprite StageIcon { get; set; } = null!;

    public CompetitionConfigInfo Competition { get; set; } = null!;
}

/// <summary>The windows of a race event.</summary>
[Authored]
public sealed class RegularPopups
{
    /// <summary>The window that tells when the race event begins.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink Preparing { get; set; } = new();

    /// <summary>The window that invites the player to the race.</summary>
    [ResourceLink(typeof(RaceWelcomePopup))] public ResourceAssetLink Welcome { get; set; } = new();

    /// <summary>The window that shows how the race stands.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink Progress { get; set; } = new();

    /// <summary>The window that explains how the race is played.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink ProgressInfo { get; set; } = new();

    /// <summary>The window that shows how the player wins the race.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink WinTimeline { get; set; } = new();

    /// <summary>The window that shows who has won the race.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink WinMember { get; set; } = new();

    /// <summary>The window that shows who takes part in the next stage of the race event, and begins it.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink AwaitNextStage { get; set; } = new();

    /// <summary>The window with the podium and the player's prize.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink Result { get; set; } = new();
}
