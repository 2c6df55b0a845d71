using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Perks;
using Farmstead.Rewards;
using Farmstead.Skins;

namespace Farmstead.Trials;

/// <summary>Knows what a player does on the farm's own screen, and what to do first.</summary>
internal sealed class FarmRound(Sight sight, Dressing dressing, Luxury without, double visit)
{
    /// <summary>The gems for the cheapest chest: with fewer nobody goes to the shop.</summary>
    private const double CheapestChest = 25;

    private readonly MarketTrip _market = new(visit);

    /// <summary>Whether there are keys for the chest room.</summary>
    public static bool HasKeys =>
        ChestRoomManager.Instance.CanShowScreen && ShopManager.Instance.IsChestSectionNotification.Value;

    /// <param name="wish">What the player wants most of all that can be paid; none when nothing can.</param>
    /// <returns>What to press; none when there is nothing to do.</returns>
    public SceneObject? Choose(Wish? wish) =>
        _market.FindWayHome(sight) ?? FindFirstStall(wish) ?? sight.All<ContentBox>().FirstOrDefault()?.Object ?? FindGoal()
        ?? FindChest() ?? FindVisitor() ?? FindLookedFor() ?? FindHungry() ?? FindTip() ?? FindBoost() ?? FindFood()
        ?? Gifts.FindButton(sight) ?? Events.FindCatch(sight)
        ?? Events.FindButton(sight, !without.HasFlag(Luxury.Festivals)) ?? FindTalents()
        ?? FindBarn() ?? FindShop() ?? FindWardrobe() ?? _market.Choose(sight) ?? Approach(wish);

    /// <summary>Finds the first stall to buy: while guests wait and nothing earns yet, presents can wait, too.</summary>
    private static SceneObject? FindFirstStall(Wish? wish) =>
        Level.Current!.StationsController.BuiltCount == 0 ? wish?.Station?.Object : null;

    /// <summary>The reward of a goal that is reached.</summary>
    private SceneObject? FindGoal() => sight.Things.FirstOrDefault(static thing =>
        thing.GetAbove<LevelQuestUiProgression>() is { Quest.AnimatedState.Value: LevelQuestState.ReadyToCollect } goal
        && goal.ActionButton.Object == thing);

    /// <summary>A chest that waits to be opened.</summary>
    private SceneObject? FindChest() => !ChestsHandler.Instance.HasAnyChest ? null
        : sight.Things.FirstOrDefault(static thing => thing.GetAbove<ChestCounterUiController>()?.OpenChestButton.Object == thing);

    /// <summary>Finds the button of a visitor, such as the investor, who waits for the player.</summary>
    private SceneObject? FindVisitor() =>
        sight.Things.FirstOrDefault(static thing => thing.GetAbove<IdleCharacterUiElement>() is { IsPresent: true });

    /// <summary>The animal that the present goal wants to be found.</summary>
    private SceneObject? FindLookedFor() =>
        Level.Current!.QuestsController.CurrentQuest.Value
            is { State.Value: LevelQuestState.Progress, Config.Impl: FindAnimalQuestImpl { Key: var name } }
        ? sight.All<Animal>().Where(animal => animal.AnalyticsName == name).Select(static animal => animal.Object)
            .FirstOrDefault(static animal => Sight.FindPoint(animal) is not null)
        : null;

    /// <summary>An animal that can be fed with the food that the player has.</summary>
    private SceneObject? FindHungry() => sight.All<Animal>()
        .Where(static animal => animal.GetExt<FeedableAnimalExt>()
            is { CanGetReward.Value: true, IsInteractable.Value: true, FeedPriceInfo.CanSpend: true })
        .Select(static animal => animal.Object).FirstOrDefault(static animal => Sight.FindPoint(animal) is not null);

    /// <summary>The pot of the animals' food, when there is food in it.</summary>
    private SceneObject? FindFood() =>
        FeedableCurrencyManager.Instance.HasNotificator.Value ? sight.FindButton<FeedableCurrencyUiButton>() : null;

    /// <summary>Coins on the counter that nothing on the screen covers.</summary>
    private SceneObject? FindTip() =>
        sight.All<TipElement>().Select(static tip => tip.Object).FirstOrDefault(static tip => Sight.FindPoint(tip) is not null);

    /// <summary>Finds the button for double income, once the last double income has run out and a new one can be had.</summary>
    private SceneObject? FindBoost() => sight.All<InGameBoosterViewState>()
        .FirstOrDefault(
            static way => way.Entity is INotificationEntity { IsNotification.Value: true } and not IOfferEntity)?.Object;

    /// <summary>Finds the button to Robin's talents, when there are gems enough for one.</summary>
    private SceneObject? FindTalents() =>
        !without.HasFlag(Luxury.Talents) && PerksManager.Instance.HasNotificator.Value
        ? sight.FindButton<PerksUiButton>() : null;

    /// <summary>
    /// The button of the shop, when the shop gives something away, there are gems enough for something in it, or keys for the
    /// chest room.
    /// </summary>
    private SceneObject? FindShop() =>
        PremiumMoneyHandler.Instance.Balance < CheapestChest && !HasKeys && !Gifts.IsShopGenerous
        ? null : sight.All<OpenShopButton>().FirstOrDefault()?.Object;

    /// <summary>The button of the barn, when there is something to take or to make better in it.</summary>
    private SceneObject? FindBarn() =>
        !without.HasFlag(Luxury.Cards) && BarnVisit.IsWorthAVisit ? sight.FindButton<MenuBarnCardButton>() : null;

    /// <summary>
    /// The button of the wardrobe, when there is something better to wear or something to make clothes better with.
    /// </summary>
    private SceneObject? FindWardrobe() =>
        dressing.IsWorthAVisit ? sight.All<OpenInventoryButton>().FirstOrDefault()?.Object : null;

    /// <summary>The button or station that opens the popup where the automatic player can buy what it wants.</summary>
    private SceneObject? Approach(Wish? wish) => wish switch
    {
        null => null,
        { Station: { } station } => station.Object,
        { Upgrade: not null } => sight.All<BoosterButton>().FirstOrDefault()?.Object,
        _ => sight.All<TransferLevelButton>().FirstOrDefault()?.Object,
    };
}
