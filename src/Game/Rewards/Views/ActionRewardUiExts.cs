using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

// What the view of a reward can do besides showing it.

/// <summary>
/// Lets a click on a reward's view do what the reward's look says. Where that says nothing, there is nothing to press.
/// </summary>
public sealed class ActionRewardUiExt : RewardUiExt
{
    [Authored] private Button _actionButton = null!;

    /// <summary>
    /// On where the reward's look answers a click. Left out, the button always catches the pointer, also from what lies around
    /// it.
    /// </summary>
    [Authored] private SceneObject? _pressable;

    protected override void InitializeImpl()
    {
        var action = RewardView.UIInfo.GetExt<ActionRewardUiInfoExt>();
        _actionButton.Interactable = action is not null;
        _pressable?.Active = action is not null;
        if (action is not null) this.Hear(_actionButton, () => action.MakeAction(RewardView));
    }
}

/// <summary>A store of things that the player owns, which answers a click on such a thing.</summary>
public interface IClickableHandler
{
    void Click(CommonRewardEntity reward);
}

/// <summary>Lets a click on a reward's picture be answered by the store that keeps such rewards.</summary>
public sealed class HandlerClickRewardUiExt : RewardUiExt
{
    [Authored] private Button _clickButton = null!;

    protected override void InitializeImpl() => this.Hear(_clickButton, Tell);

    private void Tell() => (RewardView.Reward.BaseHandler as IClickableHandler)?.Click(RewardView.RewardEntity);
}

/// <summary>Shows a reward a second time beside its view, in the look that it has in another place of the interface.</summary>
public sealed class SpawnRewardUiExt : RewardUiExt
{
    [Authored] private RewardSpawner _rewardSpawner = new RewardViewSpawnInfo();

    protected override void InitializeImpl() => _rewardSpawner.Spawn(RewardView.RewardEntity, RewardView.VisualRoot);

    protected override void DisposeImpl() => _rewardSpawner.DeSpawn();
}

/// <summary>Shows the widgets in the view of a reward, such as texts and buttons, as long as the view itself.</summary>
public sealed class CallerRewardUiExt : RewardUiExt
{
    [Authored] private ScreenComponentCaller _caller = new();

    protected override void InitializeImpl() => _caller.ShowFor(this, RewardView.Object, RewardView.VisualRoot);
}

/// <summary>A part of a reward's view that moves as soon as the view shows a reward.</summary>
public interface IAnimatedRewardUiExt
{
    /// <summary>Begins anew so many seconds later, as views do that follow one another.</summary>
    void SetShowDelay(float delay);
}

/// <summary>Plays an animation as soon as the view shows a reward.</summary>
public class AnimationInitRewardUiExt : RewardUiExt, IAnimatedRewardUiExt
{
    [Authored] public DynamicShowHideUiElementsSequence Animation { get; private set; } = new();

    public void SetShowDelay(float delay) => Animation.ShowAfter(delay);

    protected override void CreateImpl() => Animation.Create();

    protected override void InitializeImpl() => Animation.Show();

    protected override void DisposeImpl() => Animation.Close();
}

/// <summary>An animation of a reward's view that plays only when other code asks for it.</summary>
public sealed class AnimateManualRewardUiExt : AnimationInitRewardUiExt
{
    private Action<AnimateManualRewardUiExt>? _animationCallback;

    /// <summary>
    /// Plays the reward's animation and calls back at its end; whoever waited for an earlier one is not called any more.
    /// </summary>
    public void PlayShowAnimation(Action<AnimateManualRewardUiExt>? callback)
    {
        _animationCallback = callback;
        Animation.Show(CallBack);
    }

    public void PlayHideAnimation(Action<AnimateManualRewardUiExt>? callback)
    {
        _animationCallback = callback;
        Animation.Hide(CallBack);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _animationCallback = null;
    }

    private void CallBack()
    {
        var callback = _animationCallback;
        _animationCallback = null;
        callback?.Invoke(this);
    }
}

/// <summary>Lets the reward say how it flies to this view.</summary>
public abstract class OverrideAnimationControllerRewardView : RewardUiExt
{
    [Authored] private string _tag = "";

    [Authored] protected ResourceAnimationControllerBase AnimationController { get; private set; } = null!;

    protected override void InitializeImpl() => ApplyController(AnimationController, RewardView.UIInfoByOverrideTag(_tag));

    protected abstract void ApplyController(ResourceAnimationControllerBase controller, RewardUiInfo info);
}

public sealed class AnimationInfoRewardView : OverrideAnimationControllerRewardView
{
    private ResourceAnimationSettingsBase _usual = null!;

    protected override void CreateImpl() => _usual = AnimationController.AnimationInfo;

    protected override void ApplyController(ResourceAnimationControllerBase controller, RewardUiInfo info) =>
        controller.AnimationInfo = info.GetExt<AnimationSettingsRewardUiInfoExt>()?.AnimationInfo ?? _usual;
}

public sealed class CountSetupRewardView : OverrideAnimationControllerRewardView
{
    private ResourceAnimationCountSetupBase? _usual;

    protected override void CreateImpl() => _usual = AnimationController.CountSetup;

    protected override void ApplyController(ResourceAnimationControllerBase controller, RewardUiInfo info) =>
        controller.CountSetup = info.GetExt<CountSetupRewardUiInfoExt>()?.CountSetup ?? _usual;
}
