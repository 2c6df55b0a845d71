using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cards;

// How other parts of the game show cards, recipes and the free pack.

/// <summary>A view that tells how rare the shown card or recipe is.</summary>
public interface ICardRarity
{
    BarnCardRarity? CardRarity { get; }
}

/// <summary>When the player gets a card as a reward, a press on it tells more about the card.</summary>
public sealed class BarnCardActionRewardUiInfoExt : ActionRewardUiInfoExt
{
    public override void MakeAction(RewardView rewardUIElement)
    {
        if (rewardUIElement.Reward is BarnCardsReward card)
            BarnCardsManager.Instance.GetEntity(card).ShowCardPopup(new CardPopupShowInfo { IsInteractable = false });
    }
}

/// <summary>When the player gets a recipe as a reward, a press on it tells more about the recipe.</summary>
public sealed class BarnBlueprintActionRewardUiInfoExt : ActionRewardUiInfoExt
{
    public override void MakeAction(RewardView rewardUIElement)
    {
        if (rewardUIElement.Reward is BarnBlueprintReward recipe)
            BarnCardsManager.Instance.GetBlueprint(recipe).ShowPopup(new BarnBlueprintPopupShowInfo { IsInteractable = false });
    }
}

/// <summary>Shows a card or recipe that the player is given just as the barn shows it, and nothing for other rewards.</summary>
public abstract class BarnThingRewardUiExt<TReward, TEntity, TView> : RewardUiExt, ICardRarity
    where TReward : class
    where TEntity : class
    where TView : BoundView<TEntity>
{
    [Authored] private TView _view = null!;

    /// <summary>What is shown when the player had no copy of a card or recipe before the given ones.</summary>
    [Authored] private SwitchableUiElementBase? _firstSwitcher;

    public BarnCardRarity? CardRarity => RewardView.Reward is TReward reward ? RarityOf(reward) : null;

    protected abstract BarnCardRarity RarityOf(TReward reward);

    protected abstract TEntity EntityOf(TReward reward);

    /// <summary>
    /// Whether the player has not looked at the card or recipe yet, and has no more copies of it than were just given.
    /// </summary>
    protected abstract bool IsFirst(TEntity entity, double given);

    protected override void InitializeImpl()
    {
        var reward = RewardView.Reward as TReward;
        _view.Object.Active = reward is not null;
        if (reward is null) return;
        var entity = EntityOf(reward);
        _view.ShowFor(this, entity, RewardView.VisualRoot);
        _firstSwitcher?.SwitchActivity(IsFirst(entity, RewardView.RewardEntity.Value));
    }
}

public sealed class BarnCardRewardUiExt : BarnThingRewardUiExt<BarnCardsReward, BarnCardEntity, BarnCardView>
{
    protected override BarnCardRarity RarityOf(BarnCardsReward reward) => reward.Rarity;

    protected override BarnCardEntity EntityOf(BarnCardsReward reward) => BarnCardsManager.Instance.GetEntity(reward);

    protected override bool IsFirst(BarnCardEntity entity, double given) =>
        entity.SaveData.IsNew.Value && entity.SaveData.CurrentExpValue.Value + entity.SaveData.CollectedExpValue.Value <= given;
}

public sealed class BarnBlueprintCardRewardUiExt
    : BarnThingRewardUiExt<BarnBlueprintReward, BarnBlueprintEntity, BarnBlueprintView>
{
    protected override BarnCardRarity RarityOf(BarnBlueprintReward reward) => reward.Rarity;

    protected override BarnBlueprintEntity EntityOf(BarnBlueprintReward reward) => BarnCardsManager.Instance.GetBlueprint(reward);

    protected override bool IsFirst(BarnBlueprintEntity entity, double given) =>
        entity.Save.IsNew.Value && entity.Save.Count.Value <= given;
}

/// <summary>Celebrates a card that is given, the more the rarer it is.</summary>
public sealed class RarityAnimationCardRewardUiExt : RewardUiExt, IAnimatedRewardUiExt
{
    /// <summary>
    /// The animations for barn cards that the player is given, from the least rarity up; the last one also for rarer cards.
    /// </summary>
    [Authored(Needed = true)] private List<DynamicShowHideUiElementsSequence> _animations = [];

    private ICardRarity? _cardRarity;

    /// <summary>The animation for the shown card's rarity; none while the view shows no card.</summary>
    private DynamicShowHideUiElementsSequence? Animation =>
        _cardRarity?.CardRarity is { } rarity ? _animations[Math.Min(rarity.Index, _animations.Count - 1)] : null;

    public void SetShowDelay(float delay) => Animation?.ShowAfter(delay);

    protected override void CreateImpl()
    {
        _cardRarity = RewardView.CurrentExts.GetExt<ICardRarity>();
        foreach (var animation in _animations) animation.Create();
    }

    protected override void InitializeImpl() => Animation?.Show();

    protected override void DisposeImpl()
    {
        foreach (var animation in _animations) animation.Close();
    }
}

/// <summary>Lets a window show the free pack when the player lacks cards, and has had the barn's first gift.</summary>
public sealed class BarnCycleRewardSpawnPopupExt : CycleRewardSpawnPopupExt
{
    /// <summary>Asks a window to show the free pack of cards, if it has a place for that.</summary>
    public static void TrySpawn(ICanvasVisual visual)
    {
        if (BarnCardsManager.Instance.FirstGift.IsLeft.Value) return;
        (visual as CanvasVisualBase)?.CanvasExts.GetExt<BarnCycleRewardSpawnPopupExt>()?.TrySpawn();
    }

    protected override CycleRewardEntity FindCycle(CycleRewardConfig config) => BarnCardsManager.Instance.GetCycleReward(config);
}

/// <summary>Shows the free pack whenever the window opens.</summary>
public sealed class AutoSpawnBarnCycleOffer : CanvasVisualExt
{
    protected override void InitializeImpl() => BarnCycleRewardSpawnPopupExt.TrySpawn(Visual);
}
