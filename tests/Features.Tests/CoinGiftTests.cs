/*
 * Holds the game's coin gifts against what a place earns. One test takes gifts from the configs
 * through Gifts(), pays each out, and lets Check note those worth too few or too many minutes of
 * earnings; the other opens three reward windows and compares their texts before and after the
 * gift income changes. Both work on the game's shared managers, so each creates its Player before
 * it touches them.
 */
using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.DailyRewards;
using Farmstead.Economy;
using Farmstead.LadderRewards;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Features.Tests;

/// <summary>Coins that are given go by what the farm earns, also long after the way on could be paid.</summary>
[Collection(RunningGame.Name)]
public sealed class CoinGiftTests
{
    /// <summary>Tried at the jetty and at the winter market, where gifts were once worth less than a single sale.</summary>
    [Theory]
    [InlineData("shore1")]
    [InlineData("valley1")]
    public void LateInAPlaceEachGiftIsStillWorthMinutes(string place)
    {
        using var player = Player.At(place);
        Player.Level.Complete();
        player.Step(300);
        var minute = Player.Level.Earnings.InMinute;
        // A precondition, not the result: six minutes of earnings must exceed the price of the
        // next place, so at 100 coins a minute that price must be below 600.
        Assert.True(minute * 6 > Player.Level.GoNextLocationPrice.Value, "The place is not late enough.");
        var wrong = new List<string>();
        foreach (var (source, written) in Gifts())
        {
            var gift = LocalUtils.CreateLocalRewardsWith([written]);
            gift.Initialize();
            // Both are read before collecting, as the payment changes the balance from which the
            // difference is taken.
            var (shown, before) = (gift.Rewards[0].Value, LevelCurrencyHandler.Instance.Balance);
            gift.CollectAll(ResourceChangeInfo.EmptyCollect);
            // The tolerance grows with the gift, to a millionth of it: for 5,000,000 coins the
            // payment may be off by 5.
            Assert.Equal(shown, LevelCurrencyHandler.Instance.Balance - before, shown * 1e-6);
            Check(source, shown);
            gift.Dispose();
        }
        Player.Penny.Offer.Prepare(0);
        Check("Mr Penny", Player.Penny.Offer.Income);
        Check("rooster", Content.Load<FeedableAnimalConfig>("Characters/Feeding/Rooster")!.CreateFeedReward().Value);
        Check("shop", ProfitService.Instance.GiftIncome.Value * Content.Load<CurrencyExchangeConfig>("Shop/Goods/Coins")!.ResultMultiplierInfo.Multiplier);
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));

        // The bounds themselves pass: at 100 coins a minute, 45 to 1010 coins are accepted. Misses
        // go into the list instead of failing at once, so that one run names them all.
        void Check(string source, double coins)
        {
            if (coins / minute is < 0.45 or > 10.1) wrong.Add(FormattableString.Invariant($"{source}: {coins / minute:0.##} minutes"));
        }
    }

    [Fact]
    public void CoinsStayAsTheyAreWhileTheyAreRead()
    {
        using var player = Player.At("shore1");
        Doors.OpenAll();
        player.Step(2);
        foreach (var open in (Action[])[DailyRewardsManager.Instance.ShowPopup, LadderRewardsManager.Instance.ShopPopup, static () => ScreensManager.Instance.ShowPopup<BattlePassPopup>()])
        {
            var before = Read(open);
            // The income falls by less than the gift, as large gifts have an upper limit.
            ProfitService.Instance.GiftIncome.Value /= 3;
            // The empty action reads the window that is still open: its texts must not follow the
            // lowered income.
            Assert.Equal(before, Read(static () => { }));
            ScreensManager.Instance.CloseAllPopupsForce();
            // Opened anew, the window must show other amounts. Without this, the check above would
            // also pass if the texts did not depend on the income at all.
            Assert.NotEqual(before, Read(open));
            ScreensManager.Instance.CloseAllPopupsForce();
        }

        static List<string> Read(Action open)
        {
            open();
            return [.. ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<PopupBase>().First().Object.GetBelow<RewardView>()
                .Where(static view => view.Reward is LevelCurrencyReward).Select(static view => view.RewardEntity.ValueText)];
        }
    }

    /// <summary>
    /// Runs lazily: each gift is handed out, and paid by the caller, before the next one is looked
    /// for.
    /// </summary>
    private static IEnumerable<(string Source, CommonRewardEntity Gift)> Gifts()
    {
        var calendar = Content.Load<DailyRewardsConfig>("Daily/Calendar/Week")!;
        var lists = new Dictionary<string, IEnumerable<CommonRewardEntity>>
        {
            ["season"] = Content.Load<RegularBattlePassConfig>("Passes/Seasons/All")!.RegularBattlePasses
                .SelectMany(static season => season.Config.Lines).SelectMany(static line => line.ElementConfigs).SelectMany(static step => step.Rewards.Rewards),
            ["ladder"] = Content.Load<ManagerConfig>("Ladder/Ladders/All")!.Entities.SelectMany(static ladder => ladder.Infos).SelectMany(static step => step.RewardsList),
            ["calendar"] = calendar.RewardInfos.SelectMany(static day => day.RewardsList).Concat(calendar.BarRewards.SelectMany(static chest => chest.RewardsList))
                .SelectMany(static list => list.Rewards),
            ["race"] = Content.Load<RegularLeagueContainer>("Race/Leagues/All")!.Leagues.SelectMany(static league => league.StageDatas)
                .SelectMany(static stage => stage.LeaguePrizes).SelectMany(static prize => prize.Rewards),
            ["Truffle"] = Content.Load<VipCustomerConfig>("Visitors/Truffle/Config")!.AllRewards.Select(static reward => reward.RewardEntity),
            ["shop's gifts"] = new[] { "Basket", "Can" }.SelectMany(static name => Content.Load<CycleRewardConfig>($"Chests/Cycles/{name}")!.InfoExts)
                .OfType<SpecificRewardSectionInfoExt>().SelectMany(static section => section.Rewards.Rewards),
            ["goal"] = [new CommonRewardEntity(Content.Load<RewardSO>("Economy/Rewards/LevelCurrency")!, Player.Level.Setup.QuestRewardIncomeCoefficient)],
        };
        foreach (var (source, gifts) in lists)
        {
            // Within a source one gift of each value is enough, as equal ones would just repeat
            // the check.
            var coins = gifts.Where(static gift => gift.Reward is LevelCurrencyReward).DistinctBy(static gift => gift.Value).ToList();
            // A source that has no coin gifts fails here instead of dropping out of the test
            // unseen.
            Assert.NotEmpty(coins);
            foreach (var gift in coins) yield return ($"{source} {gift.Value}", gift);
        }
    }
}
