/*
 * Sends rewards flying to counters and checks balance, displayed text, callbacks and reported
 * changes. Counter builds a gem counter, if need be with another kind of flight from LetFly, and
 * Fly starts the gems and notes their callbacks. Game time passes only through Step, so a test can
 * stop in the middle of a flight and close the counter, pause or quit. The collect type decides
 * when the balance rises: at once for Immediate, by the end of the flight for Callback, and not at
 * all for None.
 */
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Rewards;

/// <summary>Gems on their way to the real counter: whatever happens meanwhile, the player gets them once.</summary>
[Collection(RunningGame.Name)]
public sealed class FlightTests
{
    private static PremiumMoneyHandler Gems => PremiumMoneyHandler.Instance;

    public static TheoryData<string, RewardCollectType, string> Endings
    {
        get
        {
            // Every way meets every collect type and every ending, which makes twelve cases for
            // each type. A value added to the enum joins by itself and is then expected to pay 5
            // gems on landing.
            var endings = new TheoryData<string, RewardCollectType, string>();
            foreach (var way in (string[])["pieces", "animation", "particles"])
                foreach (var type in Enum.GetValues<RewardCollectType>())
                    foreach (var ending in (string[])["lands", "no counter", "counter closes", "game goes to the background"])
                        endings.Add(way, type, ending);
            return endings;
        }
    }

    [Theory]
    [MemberData(nameof(Endings))]
    public void ARewardIsCollectedOnceHoweverItsFlightEnds(string way, RewardCollectType type, string ending)
    {
        using var game = new MoneyGame();
        var counter = ending == "no counter" ? null : Counter(way);
        var calls = new List<string>();
        Fly(5, type, calls);
        // No time has passed yet. Immediate has already paid, but the counter must still show 0
        // until something lands. Without a counter there is no flight to look at, so this check is
        // left out.
        if (ending is not "no counter") Assert.Equal((type == RewardCollectType.Immediate ? 5 : 0, "0"), (Gems.Balance, Shown(counter)));
        game.Host.Step(3);
        if (ending == "counter closes") counter!.Hide();
        if (ending == "game goes to the background")
        {
            game.Host.Host.Application.SetPaused(true);
            // Checked while the game is still paused: gems in the air must be paid on the way to
            // the background, not on the return.
            Assert.Equal(type == RewardCollectType.None ? 0 : 5, Gems.Balance);
            game.Host.Host.Application.SetPaused(false);
        }
        game.Host.Step(30);
        // The names are sorted, so this proves that each callback came exactly once and says
        // nothing of their order.
        Assert.Equal(["end", "first"], calls.Order());
        Assert.Equal(type == RewardCollectType.None ? 0 : 5, Gems.Balance);
        if (ending is "lands" or "game goes to the background") Assert.Equal($"{Gems.Balance}", Shown(counter));
        // The reported changes must add up to the balance, which would expose a payment reported
        // twice or not at all.
        Assert.Equal(Gems.Balance, game.Changes["gems_change"].Sum());
    }

    [Fact]
    public void GemsInTheAirAreSavedWhenTheGameIsClosed()
    {
        var disk = new MemoryDisk();
        var game = new MoneyGame(disk);
        Counter();
        // Callback pays only at the end of a flight, so after two steps the gems are still on
        // their way and closing must save them.
        Fly(5, RewardCollectType.Callback, []);
        game.Host.Step(2);
        game.Close();
        using var next = new MoneyGame(disk.Restart());
        Assert.Equal(5, Gems.Balance);
    }

    /// <summary>All rewards of a list get the same request, which must not carry over what one of them has added.</summary>
    [Fact]
    public void RewardsThatFlyTogetherAreCollectedOnceEach()
    {
        using var game = new MoneyGame();
        Counter("pieces");
        var list = new CommonRewardsList([new(MoneyGame.Reward("Gems"), 2), new(MoneyGame.Reward("Gems"), 3), new(MoneyGame.Reward("Keys"), 1)]);
        var (landed, pieces) = (0, 0);
        // If the callback of one reward stayed in the shared request, the later rewards would call
        // it again and landed would exceed 3. Pieces are many for each reward, so only their
        // presence is checked.
        var request = CurrencyAnimationSpawnInfo.Default with { FirstCollideCallback = () => landed++, CollideCallback = _ => pieces++ };
        list.TryPlayAnimation(new RewardAnimationInfo(RewardCollectType.Callback, MoneyGame.Change), request);
        game.Host.Step(30);
        Assert.Equal((5, 1, 3), (Gems.Balance, KeysCurrencyHandler.Instance.Balance, landed));
        Assert.True(pieces > 0, "No piece tells that it has landed.");
    }

    [Fact]
    public void TheCounterJumpsAndCountsWhenTheFirstPieceLands()
    {
        using var game = new MoneyGame();
        var counter = Counter();
        var icon = counter.Object.Find("icon")!.Transform;
        Fly(40, RewardCollectType.Immediate, []);
        // Sixty steps of 0.05 make three seconds. As long as the text is 0 the icon must keep its
        // size, since the jump belongs to the landing.
        var largest = 1f;
        var texts = new List<string>();
        for (var i = 0; i < 60; i++)
        {
            game.Host.Step(1, 0.05);
            if (Shown(counter) == "0") Assert.Equal(1, icon.LocalScale.X, 0.01f);
            largest = Math.Max(largest, icon.LocalScale.X);
            // Only changed texts are kept, so more than five entries mean that the number ran from
            // 0 to 40 through steps in between.
            if (texts.LastOrDefault() != Shown(counter)) texts.Add(Shown(counter));
        }
        Assert.InRange(largest, 1.15f, 1.35f);
        Assert.Equal(1, icon.LocalScale.X, 0.01f);
        Assert.Equal(("0", "40"), (texts[0], texts[^1]));
        Assert.True(texts.Count > 5, "It does not count.");
    }

    [Theory]
    [InlineData("Economy/Counters/LevelMoney")]
    [InlineData("Economy/Counters/Gems")]
    public void RewardsLandInTheMiddleOfTheIcon(string counter)
    {
        using var game = new MoneyGame();
        var made = Content.Load<SceneObject>(counter)!.Instantiate(ScreensManager.Instance.Object);
        // Pieces fly to the point of this rectangle, so its area must be centred on that point for
        // them to hit the middle.
        var icon = (Rectangle)made.Components.OfType<ResourceAnimationControllerBase>().First().TargetCurrencyPoint;
        Assert.Equal(Vector2.Zero, icon.Area.Center);
    }

    /// <summary>What guests pay and what goals bring come in two ways to the same counter, whose icon jumps for both.</summary>
    [Fact]
    public void ACounterThatJumpsAgainAndAgainEndsAsLargeAsItWas()
    {
        using var game = new MoneyGame();
        var made = Content.Load<SceneObject>("Economy/Counters/LevelMoney")!.Instantiate(ScreensManager.Instance.Object);
        var icon = made.Find("icon")!;
        var flights = made.Components.OfType<ResourceCustomFlyAnimationController>().ToArray();
        foreach (var flight in flights) flight.Initialize(ScreensManager.Instance);
        // Fifty frames of 0.02 last a second and let a jump finish, while five cut it off after a
        // tenth. If a new jump took the half-grown icon for its normal size, the icon would end
        // larger than 1.
        foreach (var (flight, frames) in new[] { (0, 50), (0, 5), (1, 5), (0, 5), (1, 50) })
        {
            flights[flight].BounceTargetPoint(null);
            game.Host.Step(frames, 0.02);
        }
        Assert.Equal(1, icon.Transform.LocalScale.X, 0.001f);

        var other = new SceneObject("other", made);
        flights[0].BounceTargetPoint(icon);
        game.Host.Step(5, 0.02);
        // Moving the jump to another target must give the icon its size back at once, although its
        // own jump was cut short.
        flights[0].BounceTargetPoint(other);
        game.Host.Step(5, 0.02);
        Assert.Equal(1, icon.Transform.LocalScale.X, 0.001f);
        Assert.True(other.Transform.LocalScale.X > 1.1f, "It does not jump.");
    }

    /// <summary>Shows the counter of the main screen.</summary>
    private static AutoInitRewardView Counter(string way = "animation")
    {
        var made = Content.Load<SceneObject>("Economy/Counters/Gems")!.Instantiate(ScreensManager.Instance.Object);
        // The flight is exchanged before Show, so that the view starts with the new parts.
        if (way != "animation") LetFly(made, way);
        var counter = made.Get<AutoInitRewardView>()!;
        counter.VisualRoot = ScreensManager.Instance;
        counter.Show();
        return counter;
    }

    /// <summary>Lets gems come to their counter in another way than the game does.</summary>
    private static void LetFly(SceneObject counter, string way)
    {
        ResourceAnimationControllerBase flight = way == "pieces"
            ? counter.Add<ResourceCustomFlyAnimationController>().With("animationInfo", Content.Load<ResourceAnimationSettingsBase>("Economy/Flights/Money"))
            : counter.Add<ResourceParticleAnimationController>().With("animationInfo", new ResourceParticleAnimationSettings().With("particle", Sparks()))
                .With("particleSpawner", counter.Add<EffectSpawner>());
        flight.With("targetCurrencyPoint", counter.Find("icon")!.Transform);
        // This replaces the whole list, so the part that writes the balance has to be given again;
        // without it the tests would have no amount to read.
        counter.Get<RewardView>()!.With("exts", new List<RewardUiExt>
        {
            new TextualBalanceAnimateRewardView().With("currencyText", counter.Find("amount")!.Get<TextUniversal>()),
            new CollectAnimateRewardViewExt().With("animationController", flight),
        });
    }

    private static CurrencyParticle Sparks()
    {
        var sparks = new SceneObject("sparks");
        var system = sparks.Add<ParticleSystem>();
        // Both limits of the life are equal, so all four sparks last equally long and only their
        // speed varies. The homing below gets this same system.
        system.Particles = new Particles().With("burst", 4).With("life", new Spread(20, 20)).With("speed", new Spread(3, 5));
        return sparks.Add<CurrencyParticle>().With("mainParticle", system).With("particleHoming", sparks.Add<ParticleHoming>().With("system", system));
    }

    /// <summary>
    /// A missing counter gives an empty text, which cannot be mistaken for a shown 0.
    /// </summary>
    private static string Shown(AutoInitRewardView? counter) => counter?.Object.Find("amount")!.Get<Text>()!.Value ?? "";

    /// <summary>
    /// The with expression copies the default request, so the callbacks of one test do not leak
    /// into another.
    /// </summary>
    private static void Fly(double amount, RewardCollectType type, List<string> calls) =>
        new CommonRewardEntity(MoneyGame.Reward("Gems"), amount).TryPlayAnimation(
            new RewardAnimationInfo(type, MoneyGame.Change),
            CurrencyAnimationSpawnInfo.Default with { FirstCollideCallback = () => calls.Add("first"), AnimationCallback = () => calls.Add("end") });
}
