using System.Globalization;
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Tasks;

namespace Farmstead.Levels;

/// <summary>
/// Leads the player through the level by one goal after the other. Only the first goal that is not done is the current one, or
/// a later one while that is out of reach, but what the player does counts for all goals that ask for it.
/// </summary>
public sealed class LevelQuestsController : LevelController, ISelfChecking
{
    /// <summary>Seconds in which a bar follows its goal's progress.</summary>
    [Authored] public float FillDuration { get; private set; } = 0.4f;

    /// <summary>Shows all goals in a row.</summary>
    [Authored] private LevelQuestUiBar? _uiBar;

    /// <summary>The level's goals, in their order.</summary>
    [Authored] private List<LevelQuestInfo> _infos = [];

    /// <summary>Goals for certain players, in place of the others. Of several such lists that fit, the first counts.</summary>
    [Authored] private List<AdditionalLevelQuestInfo> _additionalInfos = [];

    /// <summary>What tells about each group of staff: how many they are, and how often they became faster.</summary>
    [Authored(Needed = true)] private List<EmployeeQuestControllerInfo> _employeeContainerInfos = [];

    private readonly List<LevelQuestEntity> _quests = [];
    private readonly FollowPhase _questTime = new();
    private bool _isInitialized;
    private bool _isStarted;
    private GoalChooser _chooser = null!;

    private enum QuestProgressType
    {
        None = 0,
        Add = 1,
        Set = 2,
    }

    public IReadOnlyList<LevelQuestEntity> Quests => _quests;

    /// <summary>The goal that the player is shown; none when all are done.</summary>
    public ChangeableValueObject<LevelQuestEntity> CurrentQuest { get; } = new();

    public int CompletedQuestsCount { get; private set; }

    public LevelQuestUiBar? UIBar { get; private set; }

    public IReadOnlyList<LevelQuestInfo> Infos { get; private set; } = [];

    public LevelQuestsSave SaveData { get; private set; } = null!;

    /// <summary>How many goals are done and how many there are, for the statistics.</summary>
    public string AnalyticsData => string.Create(CultureInfo.InvariantCulture, $"{CompletedQuestsCount}/{_quests.Count}");

    /// <summary>Whether the goals end with the way to the next level.</summary>
    public bool LeadsOn => _infos is [.., { QuestConfig.Action: OpenTravelQuestAction }];

    public IEnumerable<string> FindMistakes() =>
        _additionalInfos.Select(static info => info.Infos).Prepend(_infos).SelectMany(FindMistakes);

    /// <summary>
    /// Those that ask for more than a level can ever give: each would stay at the top until the player travels on.
    /// </summary>
    public IEnumerable<string> FindEndlessGoals(Level level) =>
        from goal in _additionalInfos.SelectMany(static info => info.Infos).Concat(_infos)
        where goal.QuestConfig is { Impl.IsComplete: true }
        let most = goal.QuestConfig.Impl.FindMost(level)
        where goal.Target > most
        select $"The goal \"{goal.Id}\" asks for {goal.Target}, and the level has {most}: nobody could ever reach it.";

    /// <summary>Those that ask for a level on which the station begins.</summary>
    public IEnumerable<string> FindIdleGoals(Level level) =>
        from goal in _additionalInfos.SelectMany(static info => info.Infos).Concat(_infos)
        where goal.QuestConfig?.Impl is StationReachLevelQuestImpl { IsComplete: true } impl
            && level.StationsController.GetStation(impl.Station)?.LevelStationConfig.FirstLevel >= goal.Target
        select $"The goal \"{goal.Id}\" is reached when the station is built: that begins on level {goal.Target} or higher.";

    /// <summary>
    /// The player has done so much more of what one kind counts; with a key, only goals that ask for it hear of it.
    /// </summary>
    public void AddProgress<T>(double value, string key = "") where T : QuestImpl =>
        ApplyProgress<T>(value, key, QuestProgressType.Add);

    /// <summary>The player has so much now of what one kind counts. Less than before changes nothing.</summary>
    public void SetProgress<T>(double value, string key = "") where T : QuestImpl =>
        ApplyProgress<T>(value, key, QuestProgressType.Set);

    /// <summary>The staff that goals with this key are about; none for all.</summary>
    public LevelCharactersContainer? ContainerOf(string key) =>
        _employeeContainerInfos.Find(info => info.QuestKey == key)?.Container;

    /// <summary>
    /// A box holds somebody who was hired; none, when all are opened. Goals that have enough people need not care.
    /// </summary>
    public void SetBox(ContentBox? box, string key)
    {
        foreach (var quest in _quests)
            if (quest.Config.Impl is HireNEmployeeQuestImpl impl && (key.Length == 0 || impl.Key == key))
                quest.Box.Value = quest.State.Value == LevelQuestState.Progress ? box : null;
    }

    /// <summary>
    /// Tells the current goal about progress that nobody will report any more, since it was made before the level began anew.
    /// </summary>
    public void RefreshCurrentQuest()
    {
        if (CurrentQuest.Value is { } quest && quest.Config.Impl.FindProgress(Main) is { } progress) quest.SetProgress(progress);
    }

    /// <summary>
    /// In a finished level nobody is held up by goals that would only begin to count: those that come next are reached, and
    /// their gifts wait to be taken like any other.
    /// </summary>
    public void ReachIdle(LevelQuestEntity collected)
    {
        if (!Main.CanChangeLocation.Value) return;
        for (var i = _quests.IndexOf(collected) + 1; i < _quests.Count && _quests[i].State.Value != LevelQuestState.Progress; i++)
            if (_quests[i].State.Value == LevelQuestState.None) _quests[i].Reach();
    }

    /// <summary>Leaves the gifts of reached goals for the next level.</summary>
    public void LeaveGifts(LocalLevelsManagerSave next)
    {
        foreach (var quest in _quests)
            if (quest.State.Value == LevelQuestState.ReadyToCollect && quest.Rewards.FirstReward is { } gift)
                next.LeaveGift(gift.Reward, quest.FullRewardAmount);
    }

    /// <summary>The player has gone on with those gifts.</summary>
    public void EndReached()
    {
        foreach (var quest in _quests.Where(static quest => quest.State.Value == LevelQuestState.ReadyToCollect).ToArray())
            quest.SetState(LevelQuestState.Completed, withAnimation: true);
    }

    protected override void PreInitializeImpl()
    {
        SaveData = Main.SaveData.QuestsSaveData;
        ChooseChain();
        ReplaceReached();
        foreach (var info in Infos)
            if (info.QuestConfig is { Impl.IsComplete: true }) _quests.Add(CreateQuest(info));
        _chooser = new GoalChooser(Main, _quests, SaveData);
        this.Hear(CurrentQuest, EnterQuest);
        FindCurrent();
        HearIncome(LevelCurrencyHandler.Instance, RewardTypes.CurrencyMain);
        HearIncome(PremiumMoneyHandler.Instance, RewardTypes.Premium);
        _isInitialized = true;
        foreach (var info in _employeeContainerInfos) info.Initialize(this);
    }

    /// <summary>Only now does the level know what it earns, and what its stations cost: by that, rewards are set.</summary>
    protected override void StartLevelImpl()
    {
        RefreshCurrentReward();
        _isStarted = true;
        BringReachedForward();
        this.EverySecond(LookForNearer);
        if (Main.OfflineRewardEntity is not { } timeAway) return;
        timeAway.OnShowed += KeepWorth;
        this.AtEnd(() => timeAway.OnShowed -= KeepWorth);
    }

    protected override void DisposeImpl()
    {
        (_isInitialized, _isStarted) = (false, false);
        foreach (var info in _employeeContainerInfos) info.Dispose();
        _questTime.StopFollowing();
        foreach (var quest in _quests) quest.Dispose();
        _quests.Clear();
    }

    private static IEnumerable<string> FindMistakes(List<LevelQuestInfo> infos)
    {
        if (infos.Count > 0 && infos[^1].QuestConfig?.Action is not OpenTravelQuestAction)
            yield return "The last goal has to lead on to the next level, as Quests/Farm/MoveOn does.";
        foreach (var info in infos.SkipLast(1))
            if (info.Reward is null) yield return $"The goal \"{info.Id}\" brings nothing: it needs a \"reward\".";
        foreach (var info in infos)
            if (info.Reward is not (null or LevelCurrencyReward) && info.Reward.FindMistake(info.RewardAmount) is { } mistake)
                yield return $"The \"rewardAmount\" of the goal \"{info.Id}\": {mistake}";
        foreach (var info in infos)
            if (info is { Target: 1, QuestConfig: { FormatType: LevelQuestFormatType.Target } config } && Texts.Get(config.Name) is var title
                && title.Contains("{0} ", StringComparison.Ordinal))
                yield return $"The goal \"{info.Id}\" asks for 1, but its title is about several: \"{title}\".";
    }

    /// <summary>Works out what goals bring in this level, and keeps the current one's reward from changing on the way.</summary>
    private void RefreshCurrentReward()
    {
        foreach (var quest in _quests) quest.RefreshRewardAmount();
        foreach (var quest in _quests)
            if (quest.IsCurrent.Value || quest.State.Value == LevelQuestState.ReadyToCollect) quest.FixReward();
    }

    private void KeepWorth()
    {
        foreach (var quest in _quests) quest.KeepWorth();
    }

    private void ChooseChain()
    {
        var special = _additionalInfos.Find(static info => CommonConditionsUtils.IsConditionsSuccess(info.Conditions));
        (Infos, UIBar) = special is null ? (_infos, _uiBar) : (special.Infos, special.UiBar);
    }

    /// <summary>Lets a new goal bring the gift that waited at a reached one which an update has taken out of the level.</summary>
    private void ReplaceReached()
    {
        var lost = SaveData.Quests.Where(saved =>
            saved.Value.State == LevelQuestState.ReadyToCollect && !Infos.Any(info => info.Id == saved.Key));
        var others = Infos.Where(info => info.Reward is not null && !SaveData.Quests.ContainsKey(info.Id));
        foreach (var ((id, save), info) in lost.Zip(others).ToList())
        {
            SaveData.Quests.Remove(id);
            SaveData.Quests[info.Id] = new LevelQuestsSaveInfo { State = save.State };
        }
    }

    private LevelQuestEntity CreateQuest(LevelQuestInfo info)
    {
        if (!SaveData.Quests.TryGetValue(info.Id, out var save))
            SaveData.Quests[info.Id] = save = new LevelQuestsSaveInfo { State = info.QuestConfig.DefaultState };
        var quest = new LevelQuestEntity(info, save, this);
        quest.Initialize();
        return quest;
    }

    /// <summary>Puts aside what has been out of reach for long, or is long itself, when another goal is nearer.</summary>
    private void LookForNearer()
    {
        if (CurrentQuest.Value is not { } current || _chooser.FindNearer(current) is not { } nearer) return;
        SetCurrent(nearer);
        current.TellPutAside();
    }

    /// <summary>The gift for one that is reached while another goes first waits for nobody.</summary>
    private void BringReachedForward()
    {
        if (CurrentQuest.Value is { State.Value: LevelQuestState.Progress } && _chooser.FindReached() is { } reached) SetCurrent(reached);
    }

    /// <summary>Takes the first that is not done, or a nearer one while that is out of reach.</summary>
    private void FindCurrent()
    {
        CompletedQuestsCount = 0;
        foreach (var quest in _quests)
        {
            quest.IsFinished.Value = quest.State.Value == LevelQuestState.Completed;
            if (quest.IsFinished.Value) CompletedQuestsCount++;
        }
        // Goals are chosen by price, and only a level that has started knows its prices: until then the saved goal stays.
        var saved = _isStarted ? null : _quests.Find(quest => quest.QuestInfo.Id == SaveData.Current && !quest.IsFinished.Value);
        SetCurrent(saved ?? (_isStarted ? _chooser.FindNext() : _chooser.FindFirst()));
    }

    private void SetCurrent(LevelQuestEntity? quest)
    {
        var id = quest?.QuestInfo.Id ?? "";
        // Neither other goals that are reached meanwhile nor a restart make the player wait anew for a nearer one.
        if (id != SaveData.Current) SaveData.Waited = 0;
        CurrentQuest.Value?.IsCurrent.Value = false;
        quest?.IsCurrent.Value = true;
        SaveData.Current = id;
        CurrentQuest.Value = quest;
    }

    private void EnterQuest(LevelQuestEntity? quest)
    {
        _questTime.StopFollowing();
        if (quest is null) return;
        if (Main.IsInitialized) quest.FixReward();
        if (quest.State.Value == LevelQuestState.None) quest.SetState(LevelQuestState.Progress, withAnimation: true);
        var wasReached = quest.State.Value == LevelQuestState.ReadyToCollect;
        _questTime.Hear(quest.State, OnCurrentStateChanged);
        RefreshCurrentQuest();
        if (wasReached) OnCurrentStateChanged(LevelQuestState.ReadyToCollect);
    }

    private void OnCurrentStateChanged(LevelQuestState state)
    {
        StovanicSave.Instance.SaveSoon();
        if (state == LevelQuestState.ReadyToCollect && _isInitialized) Main.Setup.CompleteQuestImpact.Impact();
        if (state != LevelQuestState.Completed) return;
        TasksManager.Instance.AddProgress<CompleteQuestsTaskImpl>(1);
        FindCurrent();
    }

    private void ApplyProgress<T>(double value, string key, QuestProgressType type) where T : QuestImpl
    {
        for (var i = 0; i < _quests.Count; i++)
        {
            var quest = _quests[i];
            if (quest.State.Value != LevelQuestState.Progress || quest.ImplType != typeof(T)) continue;
            if (key.Length > 0 && quest.Config.Impl.Key != key) continue;
            quest.SetProgress(type == QuestProgressType.Add ? quest.RealProgress.Value + value : value);
        }
        if (_isStarted) BringReachedForward();
    }

    private void HearIncome(ICurrencyHandler currency, string key) => this.HearBalance(currency, change =>
    {
        var increase = change.newBalance - change.oldBalance;
        if (increase > 0) AddProgress<AddCurrencyQuestImpl>(increase, key);
    });
}
