using System.Globalization;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A goal of the running level. What is shown of it follows a little later, when its bar is filled.</summary>
public sealed class LevelQuestEntity : IFollower
{
    /// <summary>What the reward is given for, in the statistics.</summary>
    public const string Purpose = "quests";

    /// <summary>The most that building a station brings, as a multiple of its price.</summary>
    private const double MostOfBuildPrice = 3;

    /// <summary>Seconds after which nobody wonders any more why another goal is shown.</summary>
    private const double LongestWonder = 10;

    private readonly LevelQuestsSaveInfo _save;
    private Tween? _fill;
    private bool _isGiven;

    public LevelQuestEntity(LevelQuestInfo info, LevelQuestsSaveInfo save, LevelQuestsController controller)
    {
        (QuestInfo, _save, Controller) = (info, save, controller);
        ImplType = Config.Impl.GetType();
        TargetValueText = Math.Round(info.Target).ToString("0", CultureInfo.InvariantCulture);
        Rewards = LocalUtils.CreateLocalRewards();
        if (info.Reward is { } reward) Rewards.AddReward(new CommonRewardEntity(reward, SourceAmount(reward)));
        SetState(save.State, withAnimation: true);
        RefreshProgress(save.Progress, isAnimated: false);
    }

    public LevelQuestsController Controller { get; }

    public LevelQuestInfo QuestInfo { get; }

    public LevelQuestConfig Config => QuestInfo.QuestConfig;

    /// <summary>The class by which features report progress of the goal.</summary>
    public Type ImplType { get; }

    public ChangeableValue<LevelQuestState> State { get; } = new();

    /// <summary>The goal's state as the player sees it, a little later than it is reached.</summary>
    public ChangeableValue<LevelQuestState> AnimatedState { get; } = new();

    public ChangeableValue<double> RealProgress { get; } = new();

    /// <summary>The goal's progress as the player sees it, a little later than it is made.</summary>
    public ChangeableValue<double> AnimatedProgress { get; } = new();

    /// <summary>Whether the player sees that it is reached.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>Whether the goal is the one that the level asks for now.</summary>
    public ChangeableValue<bool> IsCurrent { get; } = new();

    /// <summary>Whether the player has left it behind.</summary>
    public ChangeableValue<bool> IsFinished { get; } = new();

    public double TargetValue => QuestInfo.Target;

    public string TargetValueText { get; }

    /// <summary>What is filled into the name.</summary>
    public string NameValue => Config.FormatType == LevelQuestFormatType.Impl ? Config.Impl.NameText : TargetValueText;

    public float ProgressRatio => (float)(AnimatedProgress.Value / TargetValue);

    /// <summary>What the player gets for the goal: one reward, or none.</summary>
    public CommonRewardsList Rewards { get; }

    /// <summary>
    /// What the player gets before luck multiplies it. The amount goes with the level's income until the goal is reached, and
    /// from the goal's turn on only up: what the player has read is a promise. For a station that is still to be built it ends at
    /// a few times the price.
    /// </summary>
    public ChangeableValue<double> RewardAmount { get; } = new();

    /// <summary>The player was lucky: the reward is multiplied.</summary>
    public ChangeableValue<bool> IsXReward => _save.IsXReward;

    /// <summary>What the player gets in the end.</summary>
    public double FullRewardAmount => RewardAmount.Value * (IsXReward.Value ? XRewardValue : 1);

    public double XRewardValue => ProfitService.Instance.Config.QuestRewardMultiplier;

    /// <summary>
    /// The box with a person whom the goal asks for: whoever waits in it counts as soon as the player opens it.
    /// </summary>
    public ChangeableValueObject<ContentBox> Box { get; } = new();

    private string GoalText => Texts.Format(Config.Name, Texts.Get(NameValue));

    public void Initialize()
    {
        this.Hear(IsCurrent, OnIsCurrentChanged);
        Rewards.Initialize();
        if (Rewards.FirstReward is not { } reward) return;
        reward.OnValueChanged += RefreshRewardAmount;
        this.AtEnd(() => reward.OnValueChanged -= RefreshRewardAmount);
        RefreshRewardAmount();
    }

    public void Dispose()
    {
        this.StopFollowing();
        Rewards.Dispose();
        _fill?.Kill();
        _fill = null;
    }

    /// <param name="withAnimation">Whether the player sees the new state at once.</param>
    public void SetState(LevelQuestState state, bool withAnimation)
    {
        if (state == LevelQuestState.ReadyToCollect && _save.State != state)
        {
            IsXReward.Value = ProfitService.Instance.QuestRewardChance.ChanceCheck;
            if (Rewards.FirstReward is { Value: > 0 } reward)
                _save.RewardShare = Math.Min(FindLargestReward(reward.Reward) / reward.Value, 1);
            if (Controller.Main.IsInitialized) FixReward();
        }
        _save.State = state;
        State.Value = state;
        if (withAnimation) RefreshAnimatedState();
    }

    public void SetProgress(double progress) => RefreshProgress(progress, isAnimated: true);

    /// <summary>Takes over new progress, which never goes back and never beyond the target.</summary>
    public void RefreshProgress(double progress, bool isAnimated)
    {
        progress = Math.Min(progress, TargetValue);
        if (progress < RealProgress.Value) return;
        _save.Progress = progress;
        RealProgress.Value = progress;
        if (progress >= TargetValue && State.Value == LevelQuestState.Progress)
            SetState(Rewards.Count == 0 ? LevelQuestState.Completed : LevelQuestState.ReadyToCollect, withAnimation: false);
        Show(progress, isAnimated);
    }

    /// <summary>
    /// Works out the reward again. This is also done when the level has set up its stations, since their prices count.
    /// </summary>
    public void RefreshRewardAmount()
    {
        if (_isGiven || Rewards.FirstReward is not { } reward) return;
        var isPromised = _save.RewardAmount > 0;
        RewardAmount.Value = isPromised && State.Value == LevelQuestState.ReadyToCollect ? _save.RewardAmount
            : Math.Min(Math.Max(_save.RewardAmount, reward.Value), FindLargestReward(reward.Reward));
        if (isPromised) _save.RewardAmount = RewardAmount.Value;
    }

    /// <summary>
    /// Makes a gift that has waited for a night worth as much as when the goal was reached. While one plays it stays as it is:
    /// nobody gets more by letting it lie.
    /// </summary>
    public void KeepWorth()
    {
        if (State.Value != LevelQuestState.ReadyToCollect || Rewards.FirstReward is not { } reward) return;
        _save.RewardAmount = Math.Max(_save.RewardAmount, reward.Value * _save.RewardShare);
        RefreshRewardAmount();
    }

    /// <summary>The goal's reward is a promise from now on.</summary>
    public void FixReward()
    {
        if (_save.RewardAmount == 0) _save.RewardAmount = RewardAmount.Value;
    }

    /// <summary>
    /// Gives the reward, which flies from a place of the interface. Chests and packs open at once, or after the gifts of other
    /// goals that are reached.
    /// </summary>
    public void Collect(Vector3 position)
    {
        Controller.ReachIdle(this);
        if (Controller.Quests.Any(other => other != this && other.State.Value == LevelQuestState.ReadyToCollect))
        {
            LocalGameManager.Instance.GameSequential.Add(new GoalGiftsStep(Controller), 0);
            GiveReward(position, leavesPacksClosed: true);
            if (Rewards.FirstReward is { Reward: LocalChestReward }) ChestsHandler.Instance.AllShow.Offer();
        }
        else ChestsHandler.Instance.AllShow.ShowGifts(() => GiveReward(position, leavesPacksClosed: false));
        SetState(LevelQuestState.Completed, withAnimation: true);
    }

    /// <summary>Takes the goal as reached, whatever it has counted.</summary>
    public void Reach()
    {
        SetState(LevelQuestState.Progress, withAnimation: false);
        RefreshProgress(TargetValue, isAnimated: false);
    }

    /// <summary>Says that another goal goes before this one for a while.</summary>
    public void TellPutAside()
    {
        var (now, level) = (Clock.UnscaledTime, Controller.Main);
        ToastManager.Instance.ShowToast(new TextualToastInfo
        {
            Holds = () => !level.IsLevelFinished && Clock.UnscaledTime - now < LongestWonder,
            Write = () => Texts.Format("quest_put_aside", GoalText),
            DelayToHide = 4,
            WaitsForCalm = true,
        });
    }

    /// <summary>Shows the goal's new state once its bar has been filled as far.</summary>
    public void RefreshAnimatedState()
    {
        IsComplete = State.Value is LevelQuestState.ReadyToCollect or LevelQuestState.Completed;
        AnimatedState.Value = State.Value;
    }

    private void GiveReward(Vector3 position, bool leavesPacksClosed)
    {
        if (Rewards.FirstReward is not { } reward) return;
        _isGiven = true;
        reward.Value = RewardAmount.Value;
        if (IsXReward.Value) Rewards.AddMultiplier(XRewardValue);
        Rewards.TryPlayAnimation(
            new RewardAnimationInfo(
                RewardCollectType.Immediate,
                ResourceChangeInfo.Free(LocalGameManager.Instance.Placement, Purpose) with { LeavesPacksClosed = leavesPacksClosed }),
            new CurrencyAnimationSpawnInfo(position, null) { ControllerKey = Purpose });
    }

    /// <summary>A goal whose turn has not come is not shown, and catches up when it is.</summary>
    private void Show(double progress, bool isAnimated)
    {
        _fill?.Kill();
        _fill = null;
        if (IsCurrent.Value && isAnimated)
        {
            var duration = Controller.FillDuration;
            _fill = Tween.To(() => AnimatedProgress.Value, value => AnimatedProgress.Value = value, progress, duration)
                .WithEase(Ease.OutQuad).OnComplete(() =>
                {
                    _fill = null;
                    RefreshAnimatedState();
                });
            return;
        }
        if (IsCurrent.Value) AnimatedProgress.Value = progress;
        RefreshAnimatedState();
    }

    private double SourceAmount(RewardSO reward) => reward is LevelCurrencyReward && QuestInfo.RewardAmount <= 0
        ? Controller.Main.Setup.QuestRewardIncomeCoefficient
        : QuestInfo.RewardAmount;

    /// <summary>
    /// The largest reward until the goal is reached. Only coins for building a station have a limit, which goes by the
    /// station's price: else it would pay to build later.
    /// </summary>
    private double FindLargestReward(RewardSO reward) =>
        reward is LevelCurrencyReward && Config.Impl is StationBuyQuestImpl build
        && Controller.Main.StationsController.GetStation(build.Station) is { BuildPrice: > 0 and var price }
            ? price * MostOfBuildPrice
            : double.MaxValue;

    private void OnIsCurrentChanged(bool isCurrent)
    {
        if (isCurrent) RefreshProgress(RealProgress.Value, isAnimated: false);
    }
}
