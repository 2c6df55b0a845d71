using Farmstead.Cards;
using Farmstead.Economy;
using Farmstead.Money;

namespace Farmstead.Features.Tests.Cards;

/// <summary>What copies, stamps, packs and recipes make of the player's cards.</summary>
[Collection(RunningGame.Name)]
public sealed class BarnTests : IDisposable
{
    private readonly MemoryDisk _disk = new();
    private MoneyGame _game;

    public BarnTests() => _game = new MoneyGame(_disk);

    private static BarnCardsManager Barn => BarnCardsManager.Instance;

    private static float Income => MathF.Round(ProfitService.Instance.IncomeProfit.AdditionalValue, 3);

    public void Dispose() => _game.Dispose();

    /// <summary>"+" for copies, "u" for an upgrade. Copies, level, whether it can be made better, and the income that it brings.</summary>
    [Theory]
    [InlineData("", "0 l1 no 0")]
    [InlineData("+1", "1 l1 no 0.02")]
    [InlineData("+2", "2 l1 yes 0.02")]
    [InlineData("+2 u", "0 l2 no 0.03")]
    // The stamps pay for one of the two.
    [InlineData("+9 u u", "7 l2 no 0.03")]
    [InlineData("+3 -5", "0 l1 no 0.02")]
    [InlineData("+999 u u u u u u u u u u", "926 l4 no 0.12")]
    public void CopiesMakeACardBetter(string steps, string expected)
    {
        BarnUpgradeCurrencyHandler.Instance.SetResource(steps.Length > 12 ? 1000 : 30, MoneyGame.Change);
        var card = Card("Goat");
        foreach (var step in steps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (step == "u") Upgrade(card);
            else Barn.AddCard(new BarnCardCollectData(int.Parse(step, System.Globalization.CultureInfo.InvariantCulture), card.Reward), MoneyGame.Change);
        }
        Assert.Equal(expected, See(card));
        // What a card has become is not lost at the next start.
        _game = _game.Restart(_disk);
        Assert.Equal(expected, See(Card("Goat")));
    }

    [Fact]
    public void SomeOfACardBeginsAtAHigherLevel()
    {
        var card = Card("Churn");
        Barn.AddCard(new BarnCardCollectData(30, card.Reward), MoneyGame.Change);
        var first = card.Profits[1].CurrentProfitValue.Value;
        var opened = Enumerable.Range(0, 3).Select(_ =>
        {
            var now = (card.Profits[1].IsOpened.Value, card.Profits[1].CurrentProfitValue.Value > first);
            card.UpgradeCardForce();
            return now;
        });
        Assert.Equal([(false, false), (true, false), (true, true)], opened);
    }

    /// <summary>Copies of milk can and watering can, recipes, and whether waffles come of it.</summary>
    [Theory]
    [InlineData(3, 1, 1, true)]
    [InlineData(3, 1, 0, false)]
    [InlineData(2, 1, 1, false)]
    [InlineData(5, 0, 2, false)]
    public void ARecipeTakesWhatItNeeds(int milk, int water, int recipes, bool canMake)
    {
        var recipe = Barn.Blueprints["waffle_recipe"];
        Barn.AddCard(new BarnCardCollectData(milk, Card("MilkCan").Reward), MoneyGame.Change);
        if (water > 0) Barn.AddCard(new BarnCardCollectData(water, Card("WateringCan").Reward), MoneyGame.Change);
        if (recipes > 0) recipe.Reward.CollectValue(recipes, MoneyGame.Change);
        Assert.Equal((canMake, false), (recipe.CanCreate.Value, recipe.IsNotification.Value));
        if (!canMake) return;
        recipe.CreateBlueprint(MoneyGame.Change);
        Assert.Equal(("0 l1 no", "1 l1 no", 0, false), (See(Card("MilkCan"))[..7], See(Card("Waffles"))[..7], recipe.Save.Count.Value, recipe.CanCreate.Value));
    }

    /// <summary>Copies of a card that is at its best would be lost.</summary>
    [Fact]
    public void ARecipeTakesNothingForACardAtItsBest()
    {
        var (recipe, waffles) = (Barn.Blueprints["waffle_recipe"], Card("Waffles"));
        foreach (var taken in recipe.MergeCards) Barn.AddCard(new BarnCardCollectData(taken.TargetCount, taken.TargetCard.Reward), MoneyGame.Change);
        recipe.Reward.CollectValue(1, MoneyGame.Change);
        Assert.Equal((true, 1), (recipe.CanCreate.Value, Barn.FindRecipesInNeed(Card("MilkCan")).Count()));
        while (!waffles.Progression.IsMax) waffles.UpgradeCardForce();
        Assert.Equal((false, 0), (recipe.CanCreate.Value, Barn.FindRecipesInNeed(Card("MilkCan")).Count()));
    }

    /// <summary>The harvest cake takes a pie.</summary>
    [Fact]
    public void ARecipeMakesACardAtItsBestForAnotherRecipeThatLacksIt()
    {
        var (pies, cakes, pie) = (Barn.Blueprints["pie_recipe"], Barn.Blueprints["harvest_cake_recipe"], Card("ApplePie"));
        foreach (var taken in pies.MergeCards) Barn.AddCard(new BarnCardCollectData(taken.TargetCount * 2, taken.TargetCard.Reward), MoneyGame.Change);
        pies.Reward.CollectValue(2, MoneyGame.Change);
        pie.Purchase();
        while (!pie.Progression.IsMax) pie.UpgradeCardForce();
        pie.SaveData.CollectedExpValue.Value = 0;
        Assert.False(pies.CanCreate.Value);
        cakes.Reward.CollectValue(1, MoneyGame.Change);
        Assert.True(pies.CanCreate.Value);
        pies.CreateBlueprint(MoneyGame.Change);
        Assert.Equal((1, false), (pie.SaveData.CollectedExpValue.Value, pies.CanCreate.Value));
    }

    /// <summary>The waffle recipe takes three milk cans, and the first upgrade two.</summary>
    [Theory]
    [InlineData(0, 4, 2)]
    [InlineData(1, 4, 4)]
    [InlineData(1, 5, 3)]
    public void UpgradingAllLeavesTheRecipesWhatTheyTake(int recipes, int copies, int left)
    {
        BarnUpgradeCurrencyHandler.Instance.SetResource(1000, MoneyGame.Change);
        var milk = Card("MilkCan");
        Barn.AddCard(new BarnCardCollectData(copies, milk.Reward), MoneyGame.Change);
        if (recipes > 0) Barn.Blueprints["waffle_recipe"].Reward.CollectValue(recipes, MoneyGame.Change);
        Barn.UpgradeAll(new UpgradePlan(Barn), MoneyGame.Change);
        Assert.Equal(left, milk.SaveData.CollectedExpValue.Value);
    }

    /// <summary>The goat can rise twice, for 25 and 85 stamps; the milk can costs 25 as well.</summary>
    [Theory]
    [InlineData(24, 0)]
    [InlineData(134, 50)]
    [InlineData(1000, 135)]
    public void UpgradingAllCostsWhatItSaid(int stamps, int price)
    {
        BarnUpgradeCurrencyHandler.Instance.SetResource(stamps, MoneyGame.Change);
        Barn.AddCard(new BarnCardCollectData(18, Card("Goat").Reward), MoneyGame.Change);
        Barn.AddCard(new BarnCardCollectData(2, Card("MilkCan").Reward), MoneyGame.Change);
        var plan = new UpgradePlan(Barn);
        Assert.Equal(price, plan.Price);
        Barn.UpgradeAll(plan, MoneyGame.Change);
        Assert.Equal(stamps - price, BarnUpgradeCurrencyHandler.Instance.Balance);
    }

    /// <summary>
    /// Until half of the cards are found, whatever else the player finds in the same visit; afterwards the others last for weeks.
    /// </summary>
    [Fact]
    public void EverySecondPackBringsANewCardAtFirst()
    {
        var pack = Content.Load<CardPackReward>("Barn/Packs/Level1")!;
        var all = Barn.Config.Rewards.Count;
        var known = 0;
        for (var packs = 0; packs < all + 100; packs++)
        {
            var found = Barn.FoundCount.Value;
            // Five packs that are opened together are drawn before the first card is the player's.
            foreach (var thing in Enumerable.Range(0, packs < all ? 1 : 5).Select(_ => pack.UnpackImpl.Unpack!).ToList())
                thing.Collect(MoneyGame.Change);
            known = Barn.FoundCount.Value > found ? 0 : known + 1;
            if (found * 2 < all) Assert.InRange(known, 0, 1);
        }
        Assert.InRange(Barn.FoundCount.Value, all / 2 + 5, all);
    }

    /// <summary>The new card also comes where luck could bring two recipes: they are no cards.</summary>
    [Fact]
    public void WhoHasFewRareCardsGetsANewOne()
    {
        var rare = Card("Rooster").Reward.Rarity;
        for (var i = 0; i < 3; i++) Barn.GetRewardByRarity(Card("Goat").Reward.Rarity)!.Collect(MoneyGame.Change);
        Assert.IsType<BarnCardsReward>(Barn.GetRewardByRarity(rare));
    }

    /// <summary>That is so in every pack, also for a new card that comes where luck has drawn a plain one.</summary>
    [Fact]
    public void GoldenCardsComeSingly()
    {
        var golden = Card("HarvestCake").Reward.Rarity;
        foreach (var card in Barn.Entities.Values.Where(card => card.Reward.Rarity != golden))
            Barn.AddCard(new BarnCardCollectData(1, card.Reward), MoneyGame.Change);
        var pack = Content.Load<CardPackReward>("Barn/Packs/Golden")!;
        var things = Enumerable.Range(0, 200).Select(_ => pack.UnpackImpl.Unpack!).ToList();
        Assert.All(things.Where(thing => thing.Reward is BarnCardsReward card && card.Rarity == golden), static thing => Assert.Equal(1, thing.Value));
    }

    /// <summary>The game does not know a pack's kind when it is started once with older content.</summary>
    [Fact]
    public void APackOfUnknownKindWaitsWhileOthersAreOpened()
    {
        var packs = CardPackHandler.Instance.PackSaveData.SaveInfos;
        packs.AddRange([new PackSaveInfo("later", default), new PackSaveInfo(Content.Load<CardPackReward>("Barn/Packs/Level1")!.Id, default)]);
        CardPackHandler.Instance.OpenAllRewards(MoneyGame.Change);
        Assert.Equal("later", Assert.Single(packs).Id);
    }

    [Fact]
    public void PacksGetBetterAndBringPresents()
    {
        var packs = Barn.UpgradablePack;
        for (var i = 0; i < 39; i++) Barn.AddCard(new BarnCardCollectData(100, Card("Cat").Reward), MoneyGame.Change);
        Barn.Blueprints["waffle_recipe"].Reward.CollectValue(1, MoneyGame.Change);
        Assert.Equal(40, packs.SaveData.CurrentProgression.Value);
        Assert.Equal((3, "card_pack_4", 3), (packs.Progression.CurrentLevel, packs.CurrentPack.Value!.Id, packs.UncollectedRewardsCount.Value));
        // One press takes the present that is shown, and no other that nobody would see.
        packs.CollectUncollectedReward(MoneyGame.Change);
        Assert.Equal((2, 30 + 40), (packs.UncollectedRewardsCount.Value, BarnUpgradeCurrencyHandler.Instance.Balance));
        for (var i = 0; i < 3; i++) packs.CollectUncollectedReward(MoneyGame.Change);
        Assert.Equal((0, 30 + 90, 5), (packs.UncollectedRewardsCount.Value, BarnUpgradeCurrencyHandler.Instance.Balance, PremiumMoneyHandler.Instance.Balance));
        Assert.Equal("golden_card_pack", packs.NextProgressionReward.Value!.Reward.Id);
    }

    [Fact]
    public void TheStatisticsHearOnceOfWhatCameTogether()
    {
        var card = Card("Dog").Reward;
        foreach (var place in (string[])["calendar", "calendar", "ladder"]) card.CollectValue(2, new ResourceChangeInfo(place));
        _game.Host.Step(2);
        Assert.Equal(2, _game.Events.Count(static name => name == "card_get"));
    }

    private static BarnCardEntity Card(string name) => Barn.GetEntity(Content.Load<BarnCardsReward>("Barn/Cards/" + name)!);

    private static void Upgrade(BarnCardEntity card)
    {
        if (!card.UpgradeAvailable.Value) return;
        BarnUpgradeCurrencyHandler.Instance.RemoveResource(card.UpgradeValue.Value, MoneyGame.Change);
        card.UpgradeCardForce();
    }

    private static string See(BarnCardEntity card) => FormattableString.Invariant(
        $"{card.SaveData.CollectedExpValue.Value} l{card.Progression.CurrentLevel + 1} {(card.UpgradeAvailable.Value ? "yes" : "no")} {Income}");
}
