using Farmstead.Core;
using Farmstead.Money;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Rewards;

// Extensions that the view of a cycle of rewards can have.

/// <summary>Says how many rewards that are paid for in one way are left in this round of a reward cycle.</summary>
public abstract class CounterViewExt<TExt, TInfo> : ViewExt
    where TExt : CounterEntityExt<TInfo>
    where TInfo : MultiButtonStateInfo
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>The text of rewards that can be taken several times: {0} are left of {1}.</summary>
    [Authored(Text = true)] private string _textFormat = "{0}/{1}";

    protected override void InitializeImpl()
    {
        if (View.SectionEntity.TryGetExt<TExt>(out var counter))
            this.Follow(counter.CurrentProgress, taken => _text.SetText(_textFormat, counter.MaxCount - taken, counter.MaxCount));
    }
}

public sealed class AdCounterViewExt : CounterViewExt<AdCounterEntityExt, AdMultiStateInfo>;

public sealed class SpendCounterViewExt : CounterViewExt<SpendCounterEntityExt, SpendMultiStateInfo>;

/// <summary>Shows the cycle's rewards, which fly to their counters when they are taken.</summary>
public sealed class SpecificRewardSpawnViewExt : ViewExt
{
    [Authored] private RewardSpawner _spawner = null!;
    [Authored] private bool _withAnimation = true;

    public override void SuccessPurchase()
    {
        if (_withAnimation) _spawner.TryPlayAnimation(RewardAnimationInfo.None, CurrencyAnimationSpawnInfo.Default);
    }

    protected override void InitializeImpl()
    {
        if (View.SectionEntity.TryGetExt<SpecificRewardSectionEntity>(out var rewards))
            _spawner.Spawn(rewards.Rewards, View.VisualRoot);
    }

    protected override void DisposeImpl() => _spawner.DeSpawn();
}

/// <summary>Shows the widgets in the view, such as texts and buttons, as long as the view itself.</summary>
public sealed class CallerViewExt : ViewExt
{
    [Authored] private ScreenComponentCaller _caller = new();

    protected override void InitializeImpl() => _caller.ShowFor(this, View.Object, View.VisualRoot);
}

/// <summary>Says how long the player still has to wait for the cycle's reward.</summary>
public sealed class CooldownViewExt : StateViewExt
{
    [Authored] private TextUniversal _timerText = null!;

    /// <summary>The text of the countdown: {0} is the time to wait.</summary>
    [Authored(Text = true)] private string _timerFormat = "{0}";

    [Authored] private TimeVisualizeInfo _timerInfo = new();

    private readonly FollowPhase _wait = new();

    protected override bool IsStateCorrect(State state) => state is CooldownState;

    protected override void ActivateImpl(CycleRewardBaseState state) =>
        _wait.Follow(((CooldownState)state).Timer, left => _timerText.SetTime(_timerFormat, left, _timerInfo));

    protected override void DeactivateImpl() => _wait.StopFollowing();
}

/// <summary>Marks a reward of the cycle that can be had without paying.</summary>
public sealed class NotificationViewExt : ViewExt
{
    [Authored] private IndicatorComponent _indicatorComponent = null!;

    protected override void InitializeImpl() =>
        this.Follow(View.SectionEntity.IsNotification, _indicatorComponent.SetNotification);
}

/// <summary>Plays an animation when the view appears.</summary>
public sealed class ShowAnimationViewExt : ViewExt
{
    [Authored] private DynamicShowHideUiElementsSequence _showAnimation = new();

    protected override void CreateImpl() => _showAnimation.Create();

    protected override void InitializeImpl() => _showAnimation.Show();

    protected override void DisposeImpl() => _showAnimation.Close();
}

/// <summary>Shows a repeated reward once more within its own view.</summary>
public sealed class SubViewExt : ViewExt
{
    [Authored] private CycleRewardView _view = null!;

    protected override void InitializeImpl()
    {
        _view.Setup(View.SectionEntity);
        _view.Show(View.VisualRoot);
    }

    protected override void DisposeImpl() => _view.Hide();
}
