/*
 * Tests how ticket packs turn into tickets for festivals. Some tests go through reward lists or
 * TicketPackHandler and compare balances and saved packs, while others call a single unpack rule,
 * which appends its tickets to a list they pass in. ResourceUtils.UniqueRewardsList then merges
 * that list into one entry for each kind, so amounts can be compared. The last test covers only
 * how finished amounts are dealt out as flying cards.
 */
using Farmstead.Festival;
using Farmstead.Rewards;

namespace Farmstead.Features.Tests.Festival;

/// <summary>Packs of tickets: what comes out of them, once.</summary>
[Collection(RunningGame.Name)]
public sealed class TicketPackTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so every case starts with its own game, and
    /// Dispose ends it.
    /// </summary>
    private readonly MoneyGame _game = new();

    private static TicketPackReward Envelope => Content.Load<TicketPackReward>("Festival/Packs/Envelope")!;

    /// <summary>
    /// Summed over all festivals, because a pack may give tickets for any of them.
    /// </summary>
    private static double Tickets =>
        FestivalManager.Instance.Entities.Sum(static festival => festival.Exts.GetExt<TicketEntityExt>()!.Handler.Balance);

    public void Dispose() => _game.Dispose();

    // Lists are shown and collected in any order, some of them again and again.
    [Theory]
    [InlineData("collect", 30)]
    [InlineData("show collect", 30)]
    [InlineData("collect show", 30)]
    [InlineData("collect show collect", 60)]
    [InlineData("show collect show collect", 60)]
    [InlineData("fly", 30)]
    public void EachPackOfAListGivesItsOwnTicketsOnce(string steps, double tickets)
    {
        // Two entries with the same pack but different amounts. If they were mixed up, the total
        // would not be 10 + 20 = 30.
        var rewards =
            LocalUtils.CreateLocalRewardsWith([new CommonRewardEntity(Envelope, 10), new CommonRewardEntity(Envelope, 20)]);
        foreach (var step in steps.Split(' '))
        {
            // "collect" grants without showing, "show" plays the animation without a collect type,
            // and any other word does both in one call. A show on its own must neither add tickets
            // nor use up those of a later collect.
            if (step == "collect") rewards.CollectAll(MoneyGame.Change);
            else if (step == "show") rewards.TryPlayAnimation(RewardAnimationInfo.None, default);
            else rewards.TryPlayAnimation(new RewardAnimationInfo(RewardCollectType.Immediate, MoneyGame.Change), default);
        }
        // No saved pack may remain either, or it would be opened again later.
        Assert.Equal((tickets, 0), (Tickets, TicketPackHandler.Instance.PackSaveData.SaveInfos.Count));
    }

    /// <summary>The game does not know a pack's kind when it is started once with older content.</summary>
    [Fact]
    public void APackOfUnknownKindWaitsWhileOthersAreOpened()
    {
        // The same list is looked at again after opening, so it shows what the handler has left in
        // it.
        var packs = TicketPackHandler.Instance.PackSaveData.SaveInfos;
        packs.AddRange([new PackSaveInfo { Id = "later" }, new PackSaveInfo { Id = Envelope.Id }]);
        TicketPackHandler.Instance.OpenAllRewardsWithPopup(MoneyGame.Change);
        Assert.Equal("later", Assert.Single(packs).Id);
    }

    /// <summary>An envelope must not bring ten tickets for a festival that costs more.</summary>
    [Fact]
    public void EachEnvelopeStartsAFestival()
    {
        var grand = FestivalManager.Instance.GetEntity("grand").Exts.GetExt<TicketEntityExt>()!.DefaultReward;
        // The draw may differ from time to time, so it is repeated 50 times.
        for (var draw = 0; draw < 50; draw++)
        {
            var tickets = new List<CommonRewardEntity>();
            Envelope.GetExt<MultiplyConditionalUnpack>()!.ConditionalUnpack(10, Envelope, tickets);
            Assert.Single(tickets.DistinctBy(static ticket => ticket.Reward));
            Assert.NotEqual(grand, tickets[0].Reward);
        }
    }

    [Theory]
    [InlineData(2, 0, 5, 2, 1)]
    [InlineData(3, 4, 5, 3, 3)]
    // Nobody can get more kinds than tickets.
    [InlineData(4, 0, 2, 2, 1)]
    public void APackCanPromiseTicketsForSeveralFestivals(int minTypes, int minFirst, int count, int kinds, int most)
    {
        // With sets the rule's values by field name, so renaming those fields breaks this test
        // only when it runs.
        var rule = new MinMaxConditionalTicketPackUnpack().With("minTypes", minTypes).With("minFirstTypeCount", minFirst);
        var tickets = new List<CommonRewardEntity>();
        rule.ConditionalUnpack(count, Envelope, tickets);
        var byKind = ResourceUtils.UniqueRewardsList(tickets);
        Assert.Equal(count, tickets.Count);
        Assert.InRange(byKind.Count, kinds, 4);
        // The largest kind gives way when the pack is too small. With 3 kinds, 4 wanted of the
        // first and 5 tickets, 3 + 1 + 1 is all that fits, so 3 is the least expected.
        Assert.InRange(byKind.Max(static kind => kind.Value), most, count);
    }

    // The first pack does so as long as the player is led to the first festival.
    [Theory]
    [InlineData(7, "7")]
    [InlineData(20, "10 5 5")]
    [InlineData(40, "25 5 5 5")]
    public void TheFirstPackStartsTheFirstFestival(int count, string tickets)
    {
        var all = new List<CommonRewardEntity>();
        var balloons = FestivalManager.Instance.GetEntity("balloons").Config;
        // Seven tickets are fewer than 10 and stay together. Twenty become 10 + 5 + 5. Of forty,
        // three other kinds get 5 each, and the remaining 25 go to one kind.
        new FestivalTutorialTicketUnpack(balloons, 10, 5).ConditionalUnpack(count, Envelope, all);
        Assert.Equal(tickets, string.Join(' ', ResourceUtils.UniqueRewardsList(all).Select(static kind => kind.Value)));
    }

    [Fact]
    public void TenAtATimeAreForTheSameFestival()
    {
        var tickets = new List<CommonRewardEntity>();
        TicketPackHandler.Instance.Unpack(Envelope, 25, tickets);
        Assert.Equal(25, tickets.Count);
        // Only the two full tens are checked. The last five tickets may be for any festival.
        Assert.All(
            [tickets[..10], tickets[10..20]], static ten => Assert.Single(ten.Select(static ticket => ticket.Reward).Distinct()));
    }

    // Amounts of each kind, how many rewards they were, and the cards of the kinds.
    [Theory]
    [InlineData("7", 3, "3 2 2")]
    [InlineData("30 8 2", 5, "10 10 10 8 2")]
    [InlineData("0 0", 2, "0 0")]
    [InlineData("", 0, "")]
    public void CardsAddUpToWhatIsInThePack(string amounts, int rewards, string cards)
    {
        var tickets = FestivalManager.Instance.AllTickets;
        var kinds = amounts.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select((amount, i) => new CommonRewardEntity(tickets[i], double.Parse(amount))).ToList();
        // Seven on three cards are dealt as 3 + 2 + 2. With five cards for 30, 8 and 2, the 30 is
        // split into three tens. A kind with an amount of zero still gets its card.
        var dealt = FlyingCards.Deal(kinds, rewards, maxCount: 10);
        Assert.Equal(
            cards, string.Join(' ', dealt.OrderByDescending(static card => card.Value).Select(static card => card.Value)));
    }
}
