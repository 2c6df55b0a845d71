/*
 * Tests the arithmetic of reward lists (merging, multiplying, copying, removing, collecting) and
 * the rewards and creators that feed them. A test builds entities with Some, changes a list or a
 * shared multiplier, and compares the amounts shown or the balances after collecting. Balances,
 * incomes and multipliers are reached through singletons, so a MoneyGame is made before each test
 * and disposed after it. Two private reward types supply a reward that lists replace and one that
 * can be taken once.
 */
using Farmstead.Cafe;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Skins;

namespace Farmstead.Game.Tests.Rewards;

/// <summary>
/// The tests change shared singletons; xUnit runs the tests of one collection one after another, so
/// they do not disturb each other's balances.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class RewardListTests : IDisposable
{
    private readonly MoneyGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>All lists begin with 10 coins, 1 gem and 5 coins.</summary>
    [Theory]
    [InlineData("merge", "12 1 5")]
    [InlineData("twice as much, twice as much", "20 2 10")]
    [InlineData("double, double", "40 4 20")]
    [InlineData("merge, copy", "10 1 5")]
    [InlineData("merge, double, source grows, twice as much", "40 2 10")]
    [InlineData("remove first", "1 5")]
    [InlineData("remove equal", "10 1 5")]
    [InlineData("sort, remove first", "5 1")]
    [InlineData("add a stand-in, remove the stand-in", "10 1 5")]
    public void AListChangesItsCopiesOnly(string story, string expected)
    {
        CommonRewardEntity[] sources = [Some("Coins", 10), Some("Gems", 1), Some("Coins", 5)];
        var list = new CommonRewardsList(sources);
        var standIn = new CommonRewardEntity(new StandInReward(), 1);
        foreach (var step in story.Split(", "))
        {
            if (step == "merge") list.MergeReward(Some("Coins", 2));
            // SetMultiplier starts again from the source's amount: said twice it gives 10 × 2 =
            // 20, not 40. After "source grows" it reads the new 20, gives 40, and the earlier
            // merge is gone.
            if (step == "twice as much") list.SetMultiplier(2);
            // AddMultiplier builds on the multiplier already there, so two steps give 10 × 2 × 2 =
            // 40.
            if (step == "double") list.AddMultiplier(2);
            // A copy goes back to the source amounts: coins merged to 12 are 10 again.
            if (step == "copy") list = new CommonRewardsList(list);
            if (step == "source grows") sources[0].Value = 20;
            if (step == "remove first") list.RemoveReward(sources[0]);
            // Removal goes by the entity itself, so another one with the same reward and amount
            // removes nothing.
            if (step == "remove equal") list.RemoveReward(Some("Coins", 10));
            if (step == "add a stand-in") list.AddReward(standIn);
            if (step == "remove the stand-in") list.RemoveReward(standIn);
            // Coins end up before gems, and sources[0] must still be recognised after the move:
            // removing it leaves 5 1.
            if (step == "sort") list.SortByContainer(null);
        }
        Assert.Equal(expected, list.Rewards.ToJoinedString(r => $"{r.Value}", " "));
        list.CollectAll(MoneyGame.Change);
        Assert.Equal(list.Rewards.Sum(r => r.Value), CoinsCurrencyHandler.Instance.Balance + PremiumMoneyHandler.Instance.Balance);
    }

    [Fact]
    public void RewardsOfAKindAreSummedUpForReports()
    {
        // The two coin entries become one of 1235, which is written as 1.23K and not rounded up to
        // 1.24K.
        var sums = ResourceUtils.UniqueRewardsList([Some("Coins", 10), Some("Gems", 1), Some("Coins", 1225)]);
        Assert.Equal("coins:1.23K/gems:1", ResourceUtils.AnalyticsText(sums, "/"));
    }

    /// <summary>Merges and multipliers stay when the player's things make times longer, and the other way round.</summary>
    [Fact]
    public void TimesInAListGrowWithWhatThePlayerWears()
    {
        var longer = ProfitService.Instance.DurationRewardsMult;
        // The value is added to 1, so 0.5 turns 60 into 90. Coins are no duration and stay at 10.
        longer.WriteValue("hat", "skins", 0.5f);
        var list = LocalUtils.CreateLocalRewardsWith([Some("FastKitchen", 60), Some("Coins", 10)]);
        list.Initialize();
        Assert.Equal([90, 10], list.Rewards.Select(r => r.Value));
        list.AddMultiplier(2);
        // Writing under the same two keys replaces the 0.5: the time is now 60 × 2 × (1 + 1) =
        // 240, while the coins only double.
        longer.WriteValue("hat", "skins", 1);
        Assert.Equal([240, 20], list.Rewards.Select(r => r.Value));
        list.SetMultiplier(1);
        longer.RemoveValue("hat", "skins");
        Assert.Equal([60, 10], list.Rewards.Select(r => r.Value));
        list.Dispose();
    }

    /// <summary>Two incomes: of 10 coins for gifts, of 20 for all cooks, of 30 for the investor.</summary>
    [Theory]
    [InlineData(typeof(DefaultLevelCurrencyRewardsCreator), 20)]
    [InlineData(typeof(ComplexLevelCurrencyRewardsCreator), 40)]
    [InlineData(typeof(InvestorBasicRewardCreator), 60)]
    public void ARecipeChoosesTheIncomeThatCoinsGrowWith(Type step, double expected)
    {
        var profits = ProfitService.Instance;
        (profits.GiftIncome.Value, profits.ComplexIncome.Value) = (10, 20);
        profits.InvestorBasicValue.Value = 30;
        var steps = new List<RewardsListCreatorExt> { (RewardsListCreatorExt)Activator.CreateInstance(step)! };
        var list = new RewardsListCreator().With("exts", steps).CreateRewardsList;
        // Two of the level currency are asked for, so each expected amount is twice the chosen
        // income, such as 2 × 30 = 60 for the investor.
        list.AddRewards([Some("LevelCurrency", 2)]);
        list.Initialize();
        Assert.Equal(expected, list.FirstReward!.Value);
        list.Dispose();
    }

    [Fact]
    public void BoostsFromAnimalsAndBoxesGrowWithWhatThePlayerWears()
    {
        ProfitService.Instance.DurationRewardsMult.WriteValue("hat", "skins", 0.5f);
        Assert.Equal(135, Content.Load<FeedableAnimalConfig>("Characters/Feeding/Goat")!.CreateFeedReward().Value);
        var boxes = Content.Load<ChestRoomSettings>("ChestRoom/Settings")!.GetRewards(withBest: false, 200).Rewards;
        // Distinct must leave just 450, so the boxes need at least one duration reward and all of
        // those must agree.
        Assert.Equal([450], boxes.Where(static r => r.Reward is IDurationExtendReward).Select(static r => r.Value).Distinct());
    }

    [Fact]
    public void AListGivesTheNextRewardThatThePlayerCanUse()
    {
        // The order matters: OnceReward is taken first and then refuses, so the second Collect
        // reaches the gems.
        var list = new ListRewardSO().With("rewards", new List<CommonRewardEntity> { new(new OnceReward(), 1), Some("Gems", 3) });
        list.Collect(MoneyGame.Change);
        Assert.Equal(0, PremiumMoneyHandler.Instance.Balance);
        list.Collect(MoneyGame.Change);
        Assert.Equal(3, PremiumMoneyHandler.Instance.Balance);
    }

    [Fact]
    public void AGroupGivesAllItsMembersWhateverItsOwnAmount()
    {
        var group = new GroupRewardSO().With("rewards", new List<CommonRewardEntity> { Some("Coins", 7), Some("Gems", 2) });
        // The group's own 5 multiplies nothing: the balances become 7 and 2, not 35 and 10.
        new CommonRewardEntity(group, 5).Collect(MoneyGame.Change);
        Assert.Equal((7, 2), (CoinsCurrencyHandler.Instance.Balance, PremiumMoneyHandler.Instance.Balance));
    }

    [Fact]
    public void EveryRewardIsFoundByItsIdAndLooksLikeSomething()
    {
        var all = GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>()!;
        foreach (var reward in all.Rewards.SelectMany(r => r.RewardsEnumerable).Where(r => r is not LevelCurrencyReward))
        {
            // Two rewards with the same id would fail here, because the lookup can return just one
            // of them.
            Assert.Same(reward, all.RewardById(reward.Id));
            Assert.NotEmpty(reward.Name);
        }
    }

    /// <summary>
    /// Small takes the first of its two entries, keeps the base size of 100 and hides the picture.
    /// Large has no name of its own, so it keeps "base" and the gem and changes the size to 300.
    /// </summary>
    [Theory]
    [InlineData("", "base", 100, true)]
    [InlineData("Small", "first", 100, false)]
    [InlineData("Large", "base", 300, true)]
    public void APlaceOfTheInterfaceChangesOnlyWhatItNames(string tag, string name, float size, bool hasPicture)
    {
        var gem = MoneyGame.Reward("Gems").UiInfo("").Sprite;
        var setups = new ComplexUiInfoSetups().With("impls", new List<UiInfoSetups>
        {
            new RewardAdditionalUiInfoSetups().With("additional", new List<RewardUiInfo> { Look("Small", "first").With("isWithoutSprite", true), Look("Small", "second"), Look("Large", null, 300) }),
            new RewardSpecificUiInfoSetups().With("baseInfo", Look("", "base", 100).With("sprite", gem)),
        });
        var look = RewardUiInfoContainer.Instance.GetInfo("test", tag, setups);
        Assert.Equal((name, size, hasPicture ? gem : null), (look.Name, look.Size.X, look.Sprite));
        // No setups are passed this time, so the answer must be the look stored under the id and
        // tag by the call before.
        Assert.Same(look, RewardUiInfoContainer.Instance.GetInfo("test", tag, null));
    }

    [Theory]
    [InlineData("Gems", 1, "Gem")]
    [InlineData("Gems", 2, "Gems")]
    [InlineData("FastKitchen", 1, "Fast kitchen")]
    public void OneGemIsNotCalledGems(string reward, double amount, string name) =>
        Assert.Equal(name, Texts.Get(MoneyGame.Reward(reward).UiInfo("").NameFor(amount)));

    /// <summary>A list of rewards as somebody reads it who looks for a mistake.</summary>
    [Fact]
    public void ALookTellsWhatIsInIt()
    {
        Assert.Equal(
            "Tag:Small Selection:Name, Size\nUi: Sprite: HasPad:False PadSprite: PadColor:#00000000 Name:first TextFormat:{0} Size:<100, 100>",
            Look("Small", "first", 100).ToString());
        Assert.Equal("Tag:Reward Ui: Size:<80, 60>", new SkinUiInfo().With("tag", "Reward").With("size", new Vector2(80, 60)).ToString());
    }

    private static CommonRewardEntity Some(string reward, double value) => new(MoneyGame.Reward(reward), value);

    /// <summary>
    /// A null name or size means that the look does not name it, and the base look's value stays.
    /// One number makes a square.
    /// </summary>
    private static RewardUiInfo Look(string tag, string? name, float? size = null) => new RewardUiInfo()
        .With("tag", tag).With("name", name).With("size", size is { } s ? new Vector2(s, s) : null);

    /// <summary>Lists hold seven gems in its place.</summary>
    private sealed class StandInReward : RewardSO
    {
        public override string RewardType => Choice.Reward.RewardType;

        public override IHandler? BaseHandler => null;

        /// <summary>
        /// Each read makes a new entity, so a list can find its replacement again only through the
        /// entity that was added.
        /// </summary>
        public override CommonRewardEntity Choice => Some("Gems", 7);

        protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo) { }

        protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) { }
    }

    /// <summary>
    /// Can be collected until it has been collected once; taking it back makes it available again.
    /// This is what lets a list of rewards move on to its next entry.
    /// </summary>
    private sealed class OnceReward : RewardSO
    {
        private bool _isGiven;

        public override string RewardType => "once";

        public override IHandler? BaseHandler => null;

        public override bool CanCollect => !_isGiven;

        protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo) => _isGiven = true;

        protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) => _isGiven = false;
    }
}
