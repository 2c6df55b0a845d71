using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cards;

// Cards, recipes and the free pack where something else shows them.

/// <summary>Tells how rare it is what it shows.</summary>
public interface ICardRarity
{
    BarnCardRarity? CardRarity { get; }
}

/// <summary>A press on a card that is given tells more of it.</summary>
public sealed class BarnCardActionRewardUiInfoExt : ActionRewardUiInfoExt
{
    public override void MakeAction(RewardView rewardUIElement)
    {
        if (rewardUIElement.Reward is BarnCardsReward card) BarnCardsManager.Instance.GetEntity(card).ShowCardPopup(new CardPopupShowInfo { IsInteractable = false });
    }
}

/// <summary>A press on a recipe that is given tells more of it.</summary>
public sealed class BarnBlueprintActionRewardUiInfoExt : ActionRewardUiInfoExt
{
    public override void MakeAction(RewardView rewardUIElement)
    {
        if (rewardUIElement.Reward is BarnBlueprintReward recipe)
            BarnCardsManager.Instance.GetBlueprint(recipe).ShowPopup(new BarnBlueprintPopupShowInfo { IsInteractable = false });
    }
}

/// <summary>Shows a card that is given as the barn does, and nothing for other rewards.</summary>
public sealed class BarnCardRewardUiExt : RewardUiExt, ICardRarity
{
    [Authored] private BarnCardView _view = null!;

    /// <summary>On when the player had no copy before these.</summary>
    [Authored] private SwitchableUiElementBase? _firstSwitcher;

    public BarnCardRarity? CardRarity => (RewardView.Reward as BarnCardsReward)?.Rarity;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        _view.Object.Active = RewardView.Reward is BarnCardsReward;
        if (RewardView.Reward is not BarnCardsReward reward) return;
        var card = BarnCardsManager.Instance.GetEntity(reward);
        _view.Initialize(card, RewardView.VisualRoot);
        _firstSwitcher?.SwitchActivity(card.SaveData.IsNew.Value && card.SaveData.CollectedExpValue.Value <= RewardView.RewardEntity.Value);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _view.Dispose();
    }
}

/// <summary>Shows a recipe that is given as the barn does, and nothing for other rewards.</summary>
public sealed class BarnBlueprintCardRewardUiExt : RewardUiExt, ICardRarity
{
    [Authored] private BarnBlueprintView _view = null!;

    /// <summary>On when the player had no copy before these.</summary>
    [Authored] private SwitchableUiElementBase? _firstSwitcher;

    public BarnCardRarity? CardRarity => (RewardView.Reward as BarnBlueprintReward)?.Rarity;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        _view.Object.Active = RewardView.Reward is BarnBlueprintReward;
        if (RewardView.Reward is not BarnBlueprintReward reward) return;
        var recipe = BarnCardsManager.Instance.GetBlueprint(reward);
        _view.Initialize(recipe, RewardView.VisualRoot);
        _firstSwitcher?.SwitchActivity(recipe.Save.IsNew.Value && recipe.Save.Count.Value <= RewardView.RewardEntity.Value);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _view.Dispose();
    }
}

/// <summary>Makes more of a card the rarer it is.</summary>
public sealed class RarityAnimationCardRewardUiExt : RewardUiExt
{
    /// <summary>By the places of the rarities; the last one also for rarer cards.</summary>
    [Authored] private List<DynamicShowHideUiElementsSequence> _animations = [];

    private ICardRarity? _cardRarity;

    protected override void CreateImpl()
    {
        base.CreateImpl();
        _cardRarity = RewardView.CurrentExts.GetExt<ICardRarity>();
        foreach (var animation in _animations) animation.Create();
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        if (_cardRarity?.CardRarity is { } rarity) _animations[Math.Min(rarity.Index, _animations.Count - 1)].Show();
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        foreach (var animation in _animations) animation.Close();
    }
}

/// <summary>Lets a window show the free pack when the player lacks cards.</summary>
public sealed class BarnCycleRewardSpawnPopupExt : CanvasVisualExt
{
    /// <summary>How it looks there; see <see cref="ViewTag"/>.</summary>
    [Authored] private string _tag = ViewTag.Banner;

    [Authored] private CycleRewardConfig _cycleRewardConfig = null!;
    [Authored] private SceneObject _spawnRoot = null!;

    private CycleRewardView? _spawnedView;

    /// <summary>Asks the window, if it has such a place.</summary>
    public static void TrySpawn(ICanvasVisual visual) => (visual as CanvasVisualBase)?.CanvasExts.GetExt<BarnCycleRewardSpawnPopupExt>()?.TrySpawn();

    /// <summary>Only while the pack is there to be taken.</summary>
    public void TrySpawn()
    {
        var cycle = BarnCardsManager.Instance.GetCycleReward(_cycleRewardConfig);
        if (_spawnedView is not null || cycle.StatesController.CurrentState.Value is not RewardState) return;
        if (cycle.GetViewPrefab(_tag) is not { } template) return;
        _spawnedView = CycleViews.Spawn(template, _spawnRoot, cycle, Visual);
        Layout.Rebuild(Visual.Rect);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        if (_spawnedView is not { } view) return;
        _spawnedView = null;
        view.Hide();
        PoolUtils.ReturnObject(view);
    }
}

/// <summary>Shows the free pack whenever the window opens.</summary>
public sealed class AutoSpawnBarnCycleOffer : CanvasVisualExt
{
    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        BarnCycleRewardSpawnPopupExt.TrySpawn(Visual);
    }
}

internal static class CycleViews
{
    public static CycleRewardView Spawn(CycleRewardView template, SceneObject root, CycleRewardEntity cycle, ICanvasVisual visual)
    {
        var view = PoolUtils.GetFromPool(template, root);
        view.Setup(cycle);
        view.Show(visual);
        return view;
    }
}
