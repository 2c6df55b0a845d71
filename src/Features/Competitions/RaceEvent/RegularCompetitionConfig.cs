using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>The events in which the player races against rivals, one stage after another.</summary>
public sealed class RegularCompetitionConfig : ConfigAsset, ISelfChecking
{
    /// <summary>While all of these hold, the very first event does not open its window by itself.</summary>
    [Authored] public List<CommonConditionBase> SkipTutorialConditions { get; private set; } = [];

    /// <summary>Seconds in which the window of the very first event takes no press.</summary>
    [Authored] public float PopupLockDelay { get; private set; } = 0.5f;

    /// <summary>Seconds between the end of what the player has looked at and the next window.</summary>
    [Authored] public float PopupShowDelay { get; private set; } = 0.5f;

    /// <summary>There are race events while all of these conditions hold.</summary>
    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];

    /// <summary>All race events, which take turns.</summary>
    [Authored(Needed = true)] public List<RegularCompetitionEntityConfig> Configs { get; private set; } = [];

    /// <summary>The villagers who can be rivals.</summary>
    [Authored] public OpponentsContainer Opponents { get; private set; } = null!;

    [Authored] public RegularLeagueContainer LeagueContainer { get; private set; } = null!;

    /// <summary>The moments that are called out during a race.</summary>
    [Authored] public List<AnnouncerData> AnnouncerDatas { get; private set; } = [];

    /// <summary>Says that there is a race to join.</summary>
    [Authored(Text = true)] public string InvitationWords { get; private set; } = "";

    /// <summary>Draws the next event: any but the one that was there last, if there is another.</summary>
    public RegularCompetitionEntityConfig GenerateConfig(string previousId) =>
        Configs.Where(config => config.Id != previousId).ToList().GetRandomElement() ?? Configs[0];

    public IEnumerable<string> FindMistakes()
    {
        var rivals = Configs.SelectMany(static config => config.StageInfos)
            .Select(static stage => stage.Competition.OpponentsCount).DefaultIfEmpty().Max();
        if (Opponents.Villagers.Count < rivals) yield return $"{rivals} rivals race, but {Opponents.AssetPath} has {Opponents.Villagers.Count} villagers.";
    }
}

/// <summary>A race event: some races one after another, and one time for all of them.</summary>
public sealed class RegularCompetitionEntityConfig : ConfigAsset, ISelfChecking
{
    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>Names the event in saves.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    [Authored(Text = true)] public string EventName { get; private set; } = "";

    [Authored(Needed = true)] public List<ConfigStageInfo> StageInfos { get; private set; } = [];

    /// <summary>The time of the whole event, from the start of the first stage to the end.</summary>
    [Authored(Needed = true)] public TimeInfo FullDuration { get; private set; }

    /// <summary>What happens at each point of the race event.</summary>
    [Authored] public StateContainer StateContainer { get; private set; } = null!;

    /// <summary>What each new star of a station on the farm brings while a race goes on.</summary>
    [Authored] public CommonRewardEntity StationReward { get; private set; } = null!;

    /// <summary>Who waits in the lanes until the rivals of the next race have come.</summary>
    [Authored] public DummyMemberConfig DummyMemberConfig { get; private set; } = null!;

    [Authored] public RegularPopups Popups { get; private set; } = new();

    /// <summary>The lake with the lanes.</summary>
    [Authored] public Sprite Scenery { get; private set; } = null!;

    /// <summary>What a wide window shows on the left of the lake, and on the right.</summary>
    [Authored] public Sprite SceneryBeside { get; private set; } = null!;

    [Authored] public Sprite? SceneryBesideToo { get; private set; }

    /// <summary>The lake where a wide window shows the lanes across it.</summary>
    [Authored] public Sprite SceneryWide { get; private set; } = null!;

    /// <summary>The picture with which the wide lake goes on to both edges of a still wider window.</summary>
    [Authored] public Sprite SceneryWideBeside { get; private set; } = null!;

    /// <summary>The button on the main screen.</summary>
    [Authored] public Sprite ButtonIllustration { get; private set; } = null!;

    /// <summary>The button on the main screen while the event is announced.</summary>
    [Authored] public Sprite ButtonIllustrationLocked { get; private set; } = null!;

    /// <summary>The picture of the place where the prizes are given.</summary>
    [Authored] public Sprite Podium { get; private set; } = null!;

    /// <summary>What a wide window shows on the left of the podium, and on the right.</summary>
    [Authored] public Sprite PodiumBeside { get; private set; } = null!;

    [Authored] public Sprite? PodiumBesideToo { get; private set; }

    /// <summary>The podium in a wide window, where it stands beside what there is to read.</summary>
    [Authored] public Sprite PodiumWide { get; private set; } = null!;

    /// <summary>The picture with which the fair around the podium goes on to both edges of a still wider window.</summary>
    [Authored] public Sprite PodiumWideBeside { get; private set; } = null!;

    public IEnumerable<string> FindMistakes()
    {
        foreach (var mistake in StateContainer.FindUnreached()) yield return mistake;
        var lanes = Content.Load<SceneObject>(Popups.Progress.ResourcePath)?.GetBelow<CompetitionLevel>(includeInactive: true)
            .Select(static view => view.Roads.Count).DefaultIfEmpty(int.MaxValue).Min();
        foreach (var (id, count) in StageInfos.CountBy(static stage => stage.Competition.Id))
            if (count > 1) yield return $"{count} stages have the id \"{id}\": the later one would begin as the race before has ended.";
        foreach (var race in StageInfos.Select(static stage => stage.Competition))
        {
            if (race.OpponentsCount >= lanes)
                yield return $"{race.Id}: {race.OpponentsCount} rivals and the player need more than {lanes} lanes: nobody would see all of them.";
            if (race.Currency.RewardType != RewardTypes.RegularEvent)
                yield return $"{race.Id}: each race begins with none of its currency, and players would lose all {race.Currency.AssetPath} that they have.";
            if (race.Currency != StationReward.Reward) yield return $"{race.Id}: stations bring something else than what counts.";
        }
    }
}

/// <summary>A stage of a race event.</summary>
[Authored]
public sealed class ConfigStageInfo
{
    /// <summary>The stage's icon on the way to the last one.</summary>
    public Sprite StageIcon { get; set; } = null!;

    public CompetitionConfigInfo Competition { get; set; } = null!;
}

/// <summary>The windows of a race event.</summary>
[Authored]
public sealed class RegularPopups
{
    /// <summary>The window that tells when the event begins.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink Preparing { get; set; } = new();

    /// <summary>Invites the player.</summary>
    [ResourceLink(typeof(RaceWelcomePopup))] public ResourceAssetLink Welcome { get; set; } = new();

    /// <summary>Shows how the race stands.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink Progress { get; set; } = new();

    /// <summary>Explains how the race is played.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink ProgressInfo { get; set; } = new();

    /// <summary>Shows the player's victory.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink WinTimeline { get; set; } = new();

    /// <summary>The window that shows who has won.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink WinMember { get; set; } = new();

    /// <summary>Shows who takes part in the next stage, and begins it.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink AwaitNextStage { get; set; } = new();

    /// <summary>The podium and the player's prize.</summary>
    [ResourceLink(typeof(PopupBase))] public ResourceAssetLink Result { get; set; } = new();
}
