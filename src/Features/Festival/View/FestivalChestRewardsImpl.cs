using System.Collections;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>
/// Opens a festival's chest: cards fly out one after another, and each kind of reward counts up as they arrive.
/// </summary>
public sealed class FestivalChestRewardsImpl : ChestRewardsImpl
{
    private const string BounceTrigger = "Bounce";

    /// <summary>Shows each kind of reward once.</summary>
    [Authored] private RewardSpawner _combinedSpawner = null!;

    /// <summary>Shows the cards that fly.</summary>
    [Authored] private RewardSpawner _flySpawner = null!;

    /// <summary>Lays out the kinds of rewards from the chest in their places once, and moves them no more afterwards.</summary>
    [Authored] private LayoutGroup _targetLayout = null!;

    [Authored] private SceneObject _startFlyPoint = null!;

    /// <summary>Seconds before the first card flies out of the chest.</summary>
    [Authored] private float _startDelay = 0.2f;

    /// <summary>Seconds between two cards.</summary>
    [Authored] private float _delayBetweenCards = 0.12f;

    /// <summary>The most cards that fly; each may stand for several rewards.</summary>
    [Authored] private int _flyCardsCount = 10;

    private Routine? _opening;

    public override IEnumerable<RewardView> RewardsUi => _combinedSpawner.RewardsUis;

    public override void ProcessOpen()
    {
        if (_opening is { IsDone: false }) return;
        var kinds = ResourceUtils.UniqueRewardsList(Controller.Rewards);
        var cards = FlyingCards.Deal(kinds, Controller.Rewards.Count, _flyCardsCount);
        _targetLayout.Enabled = true;
        _combinedSpawner.Spawn(kinds, Controller.VisualRoot);
        Layout.Rebuild(_targetLayout.Rectangle);
        _targetLayout.Enabled = false;
        foreach (var kind in kinds) kind.Value = 0;
        _opening = Controller.StartRoutine(LetFly(cards));
    }

    public override void SkipShow()
    {
        _opening?.Stop();
        Finish();
    }

    protected override void DisposeImpl()
    {
        _opening?.Stop();
        _combinedSpawner.DeSpawn();
        _flySpawner.DeSpawn();
    }

    private IEnumerator LetFly(List<CommonRewardEntity> cards)
    {
        Controller.EnableSkipReward();
        yield return Wait.Seconds(_startDelay);
        for (var i = 0; i < cards.Count; i++)
        {
            if (!TryLetFly(cards[i], isLast: i == cards.Count - 1)) continue;
            Controller.Animator.SetTrigger(BounceTrigger);
            yield return Wait.Seconds(_delayBetweenCards);
        }
    }

    private bool TryLetFly(CommonRewardEntity card, bool isLast)
    {
        if (_combinedSpawner.RewardViewBySO(card.Reward) is not { } target
            || _flySpawner.Spawn(card, Controller.VisualRoot) is not { } view)
            return false;
        if (!view.TryGetExt<AnimateManualRewardUiExt>(out var flight))
        {
            _flySpawner.DeSpawn(view);
            return false;
        }
        foreach (var move in flight.Animation.ShowAnimation?.GetAllTweens<MoveUiAnimationTween>() ?? [])
            (move.MoveUiSettings.StartValue, move.MoveUiSettings.EndValue) =
                (_startFlyPoint.Transform.Position, target.Transform.Position);
        view.Transform.Position = _startFlyPoint.Transform.Position;
        flight.PlayShowAnimation(_ =>
        {
            Arrive(view, target);
            if (isLast) Finish();
        });
        return true;
    }

    private void Arrive(RewardView card, RewardView target)
    {
        target.RewardEntity.Value += card.RewardEntity.Value;
        target.GetExt<FestivalChestRewardUiExt>()?.PlayFinishFly();
        _flySpawner.DeSpawn(card);
    }

    private void Finish()
    {
        _flySpawner.DeSpawn();
        foreach (var total in ResourceUtils.UniqueRewardsList(Controller.Rewards))
            _combinedSpawner.RewardViewBySO(total.Reward)?.RewardEntity.Value = total.Value;
        Controller.PreRewardsShowFinish();
        Controller.DisableSkipReward();
        Controller.RewardsShowFinish();
    }
}

/// <summary>A reward of the chest that bounces when a card arrives, and is bright as soon as there is some of it.</summary>
public sealed class FestivalChestRewardUiExt : RewardUiExt
{
    /// <summary>Seconds between two bounces of the chest's reward at least.</summary>
    [Authored] private float _finishFlyAnimateLocker = 0.1f;

    [Authored] private DynamicUiElementsSequence _finishFlyAnimation = null!;

    /// <summary>What is shown while the player has some of the reward from a festival's chest.</summary>
    [Authored] private SwitchableUiElementBase _hasRewardSwitcher = null!;

    private double _lastFinishFlyPlay;

    public override void Refresh() => _hasRewardSwitcher.SwitchActivity(RewardView.RewardEntity.Value > 0);

    public void PlayFinishFly()
    {
        if (Clock.Time - _lastFinishFlyPlay < _finishFlyAnimateLocker) return;
        _lastFinishFlyPlay = Clock.Time;
        _finishFlyAnimation.AnimateShow();
    }

    protected override void CreateImpl() => _finishFlyAnimation.Create();

    protected override void InitializeImpl() => _lastFinishFlyPlay = double.MinValue;

    protected override void DisposeImpl() => _finishFlyAnimation.Close();
}
