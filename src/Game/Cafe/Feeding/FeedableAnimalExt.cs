using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Tasks;
using Farmstead.Ui;
using Keys = Farmstead.Outside.AnalyticsKeys.Feedable;

namespace Farmstead.Cafe;

/// <summary>Lets an animal get hungry, eat what the player has cooked for it, and give something for that.</summary>
public sealed class FeedableAnimalExt : AnimalExtension
{
    public const string Placement = "feed_animal";

    public static readonly int ToIdleTriggerName = Animator.IdOf("ToIdle");
    public static readonly int FeedTriggerName = Animator.IdOf("Feed");
    public static readonly int IsHungryName = Animator.IdOf("IsHungry");

    private const string FlightKey = "Game";

    [Authored] public FeedableAnimalConfig Config { get; private set; } = null!;

    /// <summary>Seconds that the animal stands still after a meal before it walks again.</summary>
    [Authored] private float _afterFeedMoveDelay = 3;

    /// <summary>Felt when the animal is stroked.</summary>
    [Authored] private GameImpactInfo _clickImpact = new();

    /// <summary>Felt when there is nothing for the animal to eat.</summary>
    [Authored] private GameImpactInfo _cantFeedImpact = new();

    /// <summary>Felt when the animal eats.</summary>
    [Authored] private GameImpactInfo _feedImpact = new();

    /// <summary>Whether the animal's gift flies to a counter.</summary>
    [Authored] private bool _useCollectRewardAnimation = true;

    /// <summary>Where the animal's gift flies from; left out, the animal itself.</summary>
    [Authored] private Transform? _spawnRewardPoint;

    /// <summary>The number that rises over the animal and says what its gift brings.</summary>
    [Authored] private CollectOrderInfo? _gain;

    /// <summary>Shows for how long the animal is full.</summary>
    [Authored] private IdleAnimalInfo _idleInfo = null!;

    /// <summary>Shows what the animal wants to eat.</summary>
    [Authored] private FeedAnimalInfo _feedInfo = null!;

    /// <summary>On once the animal takes part in the level: the player has come far enough for its food.</summary>
    [Authored] private SwitchableUiElementBase? _availableSwitcher;

    private MovementByPointsAnimalExt? _moveExt;

    /// <summary>Raised when the animal has eaten.</summary>
    public event Action? OnCollected;

    public string AnalyticsName => Main.AnalyticsName;

    public CommonSpendInfo FeedPriceInfo => Config.FeedSpendInfo;

    /// <summary>Whether the animal is hungry.</summary>
    public ChangeableValue<bool> CanGetReward { get; } = new();

    /// <summary>The time until the animal is hungry; below zero once it is.</summary>
    public ChangeableValue<TimeSpan> HungerTimeLeft { get; } = new();

    /// <summary>Whether the animal can be fed now, and no tutorial keeps it for later.</summary>
    public ChangeableValue<bool> IsInteractable { get; } = new(true);

    /// <summary>How hungry the animal is: 0 when it has just eaten, 1 when it wants to eat.</summary>
    public double HungerProgress => Math.Clamp(1 - HungerTimeLeft.Value / Config.FeedDuration.Time, 0, 1);

    /// <summary>The fed animal of this kind in the current level; none when it does not live there.</summary>
    public static FeedableAnimalExt? FindInLevel(FeedableAnimalConfig config) =>
        Level.Current?.AnimalsController.Animals
            .Select(static animal => animal.GetExt<FeedableAnimalExt>())
            .FirstOrDefault(ext => ext is { IsInitialize: true } && ext.Config == config);

    private ResourceChangeInfo ChangeInfo => ResourceChangeInfo.Free(Placement, AnalyticsName);

    public override void PostInitialize() => AvailableAnimalExt.Apply(Main, Config, _availableSwitcher);

    public override void Refresh()
    {
        var now = CommonDateManager.Instance.Now;
        // After the clock was set back, the animal must not stay full for longer.
        if (Main.SaveData.LastActivatedDate > now) Main.SaveData.LastActivatedDate = now;
        HungerTimeLeft.Value = Main.SaveData.LastActivatedDate + Config.FeedDuration.Time - now;
        CanGetReward.Value = HungerTimeLeft.Value <= TimeSpan.Zero;
        // Nor does a hungry animal become full when the clock is set back.
        if (CanGetReward.Value) Main.SaveData.LastActivatedDate = DateTime.MinValue;
    }

    public override void Click()
    {
        if (!IsInteractable.Value) Interact();
        else if (CanGetReward.Value)
            FeedPriceInfo.Settings!.TrySpendValue(new SpendInfo(SpendCallback, FeedPriceInfo.Value, ChangeInfo));
        else if (Main.InfoController.CurrentInfo is null)
        {
            Interact();
            Main.InfoController.ShowInfo(_idleInfo).Setup(this);
        }
    }

    /// <summary>Makes the animal hungry at once.</summary>
    public void SkipHunger()
    {
        Main.SaveData.LastActivatedDate = DateTime.MinValue;
        Refresh();
    }

    public void PrepareForTutorial()
    {
        SkipHunger();
        RefreshHungryInfo(CanGetReward.Value);
    }

    public void StopMove() => _moveExt?.StopAll();

    public void ContinueMove(float delay = 0)
    {
        // A hungry animal stays at its bowl.
        if (!CanGetReward.Value) _moveExt?.ContinueMove(delay);
    }

    public void IdleInfoShow() => StopMove();

    public void IdleInfoHide()
    {
        if (!IsInitialize) return;
        Main.Animator?.SetTrigger(ToIdleTriggerName);
        ContinueMove();
    }

    protected override void InitializeImpl()
    {
        _moveExt = Main.GetExt<MovementByPointsAnimalExt>();
        this.Hear(CanGetReward, RefreshHungryInfo);
        this.Hear(IsInteractable, OnInteractableChanged);
        Refresh();
        RefreshHungryInfo(CanGetReward.Value);
    }

    private void RefreshHungryInfo(bool isHungry)
    {
        Main.Animator?.SetBool(IsHungryName, isHungry);
        if (isHungry) StopMove();
        if (isHungry && IsInteractable.Value) Main.InfoController.ShowInfo(_feedInfo).Setup(this);
        else if (!isHungry && Main.InfoController.CurrentInfo is FeedAnimalInfo) Main.InfoController.HideCurrentAnimatedSilent();
    }

    private void OnInteractableChanged(bool isInteractable)
    {
        if (!isInteractable) Main.InfoController.HideCurrentForce();
        else RefreshHungryInfo(CanGetReward.Value);
    }

    private void Interact()
    {
        SendAction(Keys.DefaultAction);
        Main.Animator?.SetTrigger(ClickAnimationAnimalExt.ClickTriggerName);
        _clickImpact.Impact();
        TasksManager.Instance.AddProgress<StrokeAnimalTaskImpl>(1);
    }

    private void SpendCallback(bool isPaid)
    {
        if (isPaid) Feed();
        else
        {
            SendAction(Keys.OpenPopupAction);
            _cantFeedImpact.Impact();
            Main.Level?.AnimalsController.ShowFoodPopup();
        }
    }

    private void Feed()
    {
        SendAction(Keys.FeedAction, eaten: 1);
        StopMove();
        _feedImpact.Impact();
        Main.Animator?.SetTrigger(FeedTriggerName);
        Main.Collect();
        Main.Level?.QuestsController.AddProgress<FeedAnimalsQuestImpl>(1);
        TasksManager.Instance.AddProgress<FeedAnyAnimalTaskImpl>(1);
        GiveReward();
        _moveExt?.ContinueMove(_afterFeedMoveDelay);
        OnCollected?.Invoke();
    }

    /// <summary>The reward is the player's at once: the level may end before it lands.</summary>
    private void GiveReward()
    {
        var reward = Config.CreateFeedReward();
        if (_gain is not null && Main.Level is { } level)
            level.OrdersController.PaidSums.ShowGift(_gain, level, (_spawnRewardPoint ?? Main.Transform).Position, reward);
        if (!_useCollectRewardAnimation) reward.Collect(ChangeInfo);
        else reward.TryPlayAnimation(
            new RewardAnimationInfo(RewardCollectType.Immediate, ChangeInfo), CurrencyAnimationSpawnInfo.Default with
        {
            SpawnPosition = (_spawnRewardPoint ?? Main.Transform).Position,
            IsGamePosition = true,
            ControllerKey = FlightKey,
        });
    }

    /// <param name="eaten">The food that the store no longer has, but had when the player decided.</param>
    private void SendAction(string action, int eaten = 0)
    {
        var food = Config.Handler;
        var keys = food.FeedAnalyticsKeys;
        keys.Clear();
        keys[Keys.AnimalActionParam] = action;
        keys[Keys.AnimalIdParam] = AnalyticsName;
        keys[Keys.AnimalBalanceParam] = (int)Math.Round(Config.Food.Balance) + eaten;
        keys[Keys.StatusParam] = CanGetReward.Value ? Keys.HungryStatus : Keys.NoHungryStatus;
        AnalyticsManager.Instance.SendEvent(Keys.EventName, keys, AnalyticsType.CustomEvents);
    }
}
