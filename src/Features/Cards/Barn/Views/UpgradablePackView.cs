using System.Collections;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Shows how good packs of cards are, and how far it is to better ones.</summary>
public sealed class UpgradablePackView : BoundView<UpgradablePackView, UpgradablePackController, UpgradablePackViewExt>
{
    [Authored] public CommonProgressionUiControllerBase ProgressionUi { get; private set; } = null!;

    public override void Initialize(UpgradablePackController entity, ICanvasVisual canvasVisual)
    {
        ProgressionUi.Initialize(entity.Progression, canvasVisual);
        base.Initialize(entity, canvasVisual);
    }

    public override void Dispose()
    {
        base.Dispose();
        ProgressionUi.Dispose();
    }
}

/// <summary>Adds something to the view.</summary>
public abstract class UpgradablePackViewExt : OwnedPart<UpgradablePackView>
{
    public UpgradablePackView View => Owner;

    protected UpgradablePackController Packs => Owner.Entity;
}

/// <summary>Shows the present for better packs that waits, or else that of the next level.</summary>
public sealed class RewardUpgradablePackViewExt : UpgradablePackViewExt
{
    [Authored] private RewardSpawner _rewardSpawner = new RewardViewSpawnInfo();

    /// <summary>Shown while a present waits.</summary>
    [Authored] private SwitchableUiElementBase _hasUncollectedSwitcher = null!;

    /// <summary>Shown while there is any present to come.</summary>
    [Authored] private SwitchableUiElementBase _hasRewardSwitcher = null!;

    /// <summary>On while more presents for better packs wait than <see cref="_someRewardsMinValue"/>.</summary>
    [Authored] private SwitchableUiElementBase? _someRewardsSwitcher;

    [Authored] private int _someRewardsMinValue = 1;

    /// <summary>Writes how many presents wait.</summary>
    [Authored] private TextUniversal? _someRewardsText;

    [Authored] private Button _collectButton = null!;

    /// <summary>What the taking of a present is called in the statistics.</summary>
    [Authored] private string _collectPurpose = "";

    protected override void InitializeImpl()
    {
        this.Hear(_collectButton, Collect);
        this.Follow(Packs.UncollectedRewardsCount, ShowCount);
        this.Follow(Packs.NextProgressionReward, RefreshReward);
        this.Hear(Packs.UnCollectedProgressionReward, RefreshReward);
    }

    protected override void DisposeImpl() => _rewardSpawner.DeSpawn();

    /// <summary>Takes the present. Before there is one, a window tells what brings it.</summary>
    private void Collect()
    {
        if (Packs.UnCollectedProgressionReward.Value is null)
        {
            Packs.ShowInfoPopup();
            return;
        }
        _rewardSpawner.TryPlayAnimation(RewardAnimationInfo.None, CurrencyAnimationSpawnInfo.Default);
        Packs.CollectUncollectedReward(ResourceChangeInfo.Free(View.CanvasVisual.FindPlacement(), _collectPurpose));
        // A second press would open the window that tells of the next present.
        _collectButton.Object.RestFor();
    }

    private void ShowCount(int count)
    {
        _someRewardsSwitcher?.SwitchActivity(count > _someRewardsMinValue);
        _someRewardsText?.SetText("{0}", count);
    }

    private void RefreshReward()
    {
        var waiting = Packs.UnCollectedProgressionReward.Value;
        _hasUncollectedSwitcher.SwitchActivity(waiting is not null);
        var shown = waiting ?? Packs.NextProgressionReward.Value;
        _hasRewardSwitcher.SwitchActivity(shown is not null);
        _rewardSpawner.DeSpawn();
        if (shown is not null) _rewardSpawner.Spawn(new CommonRewardEntity(shown), View.CanvasVisual);
    }
}

/// <summary>Opens the window that tells what packs hold on each level.</summary>
public sealed class ShowInfoPopupViewExt : UpgradablePackViewExt
{
    [Authored] private Button _showPopupButton = null!;

    protected override void InitializeImpl() => this.Hear(_showPopupButton, () => Packs.ShowInfoPopup());
}

/// <summary>Celebrates better packs as soon as the player sees the barn again and the bar has filled.</summary>
public sealed class AnimatedProgressionChangeViewExt : UpgradablePackViewExt
{
    public const string ControllerKey = "upgradable_barn_lvl_change";

    private Routine? _changeLevelCoroutine;

    protected override void InitializeImpl()
    {
        var progression = Packs.Progression;
        progression.OnLevelChanged += Celebrate;
        this.AtEnd(() => progression.OnLevelChanged -= Celebrate);
    }

    protected override void DisposeImpl() => Stop();

    private void Celebrate(int oldLevel, int newLevel)
    {
        Stop();
        _changeLevelCoroutine = View.StartRoutine(Celebrate(Packs, oldLevel));
    }

    private void Stop()
    {
        _changeLevelCoroutine?.Stop();
        _changeLevelCoroutine = null;
        ScreensManager.Instance.UnBlockUi(ControllerKey);
    }

    private IEnumerator Celebrate(UpgradablePackController packs, int oldLevel)
    {
        var barn = ScreensManager.Instance.GetScreen<BarnPopup>()!;
        while (!ScreensManager.Instance.IsWithinReach(barn)) yield return null;
        ScreensManager.Instance.BlockUi(ControllerKey);
        while (View.ProgressionUi.IsAnimated) yield return null;
        yield return Wait.Seconds(packs.Config.DelayAfterProgressFill);
        if (packs.ShowFakeInfoPopup(oldLevel) is { } popup)
        {
            yield return popup.AnimateLevelTransition();
            popup.ClosePopup();
        }
        Stop();
    }
}

/// <summary>Shows the level of the card packs for as long as a screen or popup is shown.</summary>
public sealed class AutoInitUpgradableView : Component, IScreenComponent
{
    /// <summary>The view that is filled; left out, the one on this same object.</summary>
    [Authored(Own = true)] private UpgradablePackView _controller = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => _controller.Initialize(BarnCardsManager.Instance.UpgradablePack, VisualRoot);

    public void Hide() => _controller.Dispose();
}

/// <summary>Shows the level of the card packs where they are opened: the bar fills when the player opens them.</summary>
public sealed class UpgradablePackRewardChestUiExt : RewardChestUiExt
{
    [Authored] public UpgradablePackView Controller { get; private set; } = null!;

    /// <summary>
    /// Shows the level of the packs as it was before the new cards: these are counted already, but the player does not know
    /// yet.
    /// </summary>
    public void ShowBefore(float progress)
    {
        var bar = Controller.ProgressionUi;
        bar.RefreshValue(progress, false);
        Main.OnStartOpening += Fill;
        this.AtEnd(() => Main.OnStartOpening -= Fill);
    }

    protected override void InitializeImpl() => Controller.Initialize(BarnCardsManager.Instance.UpgradablePack, Main.VisualRoot);

    protected override void DisposeImpl() => Controller.Dispose();

    private void Fill() => Controller.ProgressionUi.RefreshValue(Controller.Entity.Progression.CurrentValue, true);
}
