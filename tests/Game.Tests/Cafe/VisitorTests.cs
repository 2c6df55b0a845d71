using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Saving;
using Farmstead.Settings;
using Farmstead.Start;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>Visitors who come by themselves and want something of the player.</summary>
[Collection(RunningGame.Name)]
public sealed class VisitorTests
{
    private static VipCustomerConfig Config => Content.Load<VipCustomerConfig>("Visitors/Truffle/Config")!;

    /// <summary>
    /// A tap reaches critic and investor wherever they wait, the critic gets to the counter, and both make room again.
    /// </summary>
    [Theory]
    [MemberData(nameof(Player.Stretches), MemberType = typeof(Player))]
    public void InEveryPlaceVisitorsAnswerAndAreServed(int first, int last)
    {
        using var player = Player.At(first);
        foreach (var _ in player.TravelOn(last))
        {
            var upgrade = Player.Level.StationsController.Stations.Min(static station => station.Price.Value);
            Assert.True(player.FirstOffer >= upgrade, $"{Player.Level.Name}: the investor offers {player.FirstOffer}, and the first upgrade costs {upgrade}.");

            player.Await(Player.Truffle);
            player.Press(Player.Truffle.Character.Value!);
            // Whoever runs by may catch the first tap.
            if (!ScreensManager.Instance.IsPopupShowed<VipCustomerPopup>())
            {
                player.Step(3);
                player.Press(Player.Truffle.Character.Value!);
            }
            Assert.True(ScreensManager.Instance.IsPopupShowed<VipCustomerPopup>(), $"{Player.Level.Name}: a tap does not reach the critic.");
            var served = 0;
            Player.Level.OrdersController.OnOrderComplete += order => served += order.OrderStationConfig is not null && order.Owner.OrderCollectType == "ad" ? 1 : 0;
            player.Press(nameof(VipCustomerPopup), "free");
            player.StepUntil(static () => Player.Truffle.Character.Value is null, "The critic does not leave.", 120);
            Assert.Equal(1, served);

            player.Await(Player.Penny);
            player.Press(Player.Penny.Character.Value!);
            Assert.True(ScreensManager.Instance.IsPopupShowed<InvestorPopup>(), $"{Player.Level.Name}: a tap does not reach the investor.");
            player.Press(nameof(InvestorPopup), "close");
            player.StepUntil(static () => Player.Penny.Character.Value is null, "The investor does not leave.", 180);
        }
    }

    [Theory]
    [InlineData("free", true)]
    [InlineData("no", false)]
    [InlineData("close free", true)]
    [InlineData("close nothing", false)]
    public void TheCriticPaysAtOnceAndIsSentOffOnce(string presses, bool isPaid)
    {
        using var player = Player.At(level: null);
        StovanicSave.Instance.GetData<VipCharacterSaveData>()!.SequenceRewards = ["gems"];
        player.Visit("meadow2");
        var truffle = Player.Truffle;
        player.Await(truffle);
        var gems = PremiumMoneyHandler.Instance.Balance;
        foreach (var pressed in presses.Split(' '))
        {
            if (pressed == "nothing") player.StepUntil(() => !truffle.IsActive.Value, "She waits for ever.");
            else
            {
                player.PressButtonOf("truffle");
                player.Press(nameof(VipCustomerPopup), pressed);
            }
        }
        Assert.Equal(isPaid, PremiumMoneyHandler.Instance.Balance > gems);
        // Whoever leaves without having ordered is no work that waits.
        var level = Player.Level;
        var wanted = level.MainContainer!.ImplsEnumerable<CustomerImpl>().Distinct().Sum(static guest => guest.OrderExt?.OrderData.Value?.Count.Value ?? 0);
        Assert.Equal(wanted, level.StationsController.Stations.Sum(level.OrdersController.GetOrderCount));
        // It is too late for another answer.
        truffle.ProcessVipResult(!isPaid);
        player.StepUntil(() => truffle.Character.Value is null, "She does not leave.", 120);
        var nextVisit = isPaid ? Config.AdSpawnDelay : Config.DefaultSpawnDelay;
        Assert.InRange(truffle.Timer.Value.Value, nextVisit - 1, nextVisit);
    }

    /// <summary>Guests choose the stall with the least work, and would keep away from hers for as long as a window is open.</summary>
    [Fact]
    public void GuestsBuyAgainWhatTheCriticWantsWhenAWindowKeepsHer()
    {
        using var player = Player.At();
        player.Await(Player.Truffle);
        ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
        player.Step(620);
        var wanted = ((CustomerImpl)Player.Truffle.Character.Value!.Impl).OrderExt!.OrderData.Value!;
        var (orders, stall) = (Player.Level.OrdersController, Player.Station(wanted.OrderStationConfig!.Id));
        var others = orders.GetOrderCount(stall);
        Player.Truffle.ProcessVipResult(isAccepted: true);
        Assert.Equal(others + 1, orders.GetOrderCount(stall));
    }

    /// <summary>
    /// A guest who has set out for the last place leaves it to the critic and is served later; so is what the cooks have begun
    /// for others.
    /// </summary>
    [Fact]
    public void TheCriticIsServedBeforeAllOthers()
    {
        using var player = Player.At();
        player.Await(Player.Truffle);
        var guests = Player.Level.Object.GetBelow<DefaultCustomerContainer>().First(static one => one.Counter == Player.Truffle.Counter);
        var critic = (CustomerImpl)Player.Truffle.Character.Value!.Impl;
        CustomerImpl? comer = null;
        player.StepUntil(() => !guests.Counter.HasAnyFreePont && (comer = guests.FindImpl<CustomerImpl>(IsOnTheWay)) is not null,
            "Nobody comes to the last place.", 60);
        var wanted = comer!.OrderExt!.OrderData.Value!;
        Player.Truffle.ProcessVipResult(isAccepted: true);
        Assert.Equal((true, true), (critic.Point is not null, comer.Point is null));

        var order = critic.OrderExt!.OrderData.Value!;
        player.StepUntil(() => order.State >= OrderState.AwaitTakeCook, "She does not get to the counter.", 10);
        player.Step(0.2);
        var cooks = Player.Level.Employees.SelectMany(static staff => staff.CharactersEnumerable).Select(static one => ((EmployeeImpl)one.Impl).OrderData);
        Assert.True(order.State == OrderState.AwaitCook || !cooks.Any(item => item is { OrderState: CookOrderState.AwaitCook or CookOrderState.Cooking } && item.SourceOrder.OrderStationConfig == order.OrderStationConfig));
        player.StepUntil(() => order.State == OrderState.Finish, "She is not served.", 60);
        player.StepUntil(() => wanted.State == OrderState.Finish, "Who made room for her is not served.", 120);
    }

    private static bool IsOnTheWay(CustomerImpl guest) =>
        guest is { Point: { } point, OrderExt.OrderData.Value.State: OrderState.None }
        && Vector3.Distance(guest.Character.MovingController.CurrentPosition, point.CustomerPoint.Position) > 3;

    /// <summary>Help that ends while the critic waits takes nothing from her offer.</summary>
    [Fact]
    public void TheCriticPaysWhatSheOfferedWhenTheFarmEarnedMore()
    {
        using var player = Player.At(level: null);
        StovanicSave.Instance.GetData<VipCharacterSaveData>()!.SequenceRewards = ["coins"];
        player.Visit("meadow2");
        player.Await(Player.Truffle);
        var offered = Player.Truffle.CurrentRewards[0].Value;
        ProfitService.Instance.GiftIncome.Value /= 1000;
        player.PressButtonOf("truffle");
        var money = LevelCurrencyHandler.Instance.Balance;
        player.Press(nameof(VipCustomerPopup), "free");
        Assert.InRange(LevelCurrencyHandler.Instance.Balance - money, offered, offered * 1.2);
    }

    [Fact]
    public void TheBubbleOpensTheOfferAndAPressBesideItLosesNothing()
    {
        using var player = Player.At();
        foreach (var (visitor, popup, bubble) in new (IIdleCharacterController, Type, Vector2)[]
            { (Player.Truffle, typeof(VipCustomerPopup), new(0, 2.4f)), (Player.Penny, typeof(InvestorPopup), new(1.6f, 1.2f)) })
        {
            player.Await(visitor);
            player.Step(1);
            player.Press(visitor.Character.Value!, bubble.Y, bubble.X);
            var shown = Assert.Single(ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<PopupBase>(), popup.IsInstanceOfType);
            player.Press(new Vector2(Screen.Size.X / 2, 20));
            Assert.True(visitor.IsActive.Value);
            shown.ClosePopup();
            player.Step(0.5);
        }
    }

    /// <summary>The mission leads to the visitor, or says how to meet them.</summary>
    [Fact]
    public void AMissionLeadsToTheVisitorItIsAbout()
    {
        using var player = Player.At();
        foreach (var (visitor, help, popup) in new (IIdleCharacterController, TaskAction, Type)[]
            { (Player.Truffle, new CriticTaskAction(), typeof(VipCustomerPopup)), (Player.Penny, new InvestorTaskAction(), typeof(InvestorPopup)) })
        {
            help.Interact(new TaskConfig());
            Assert.True(ScreensManager.Instance.IsPopupShowed<TaskInfoPopup>());
            TaskInfoPopup.FallSilent();
            player.Await(visitor);
            help.Interact(new TaskConfig());
            Assert.True(ScreensManager.Instance.IsPopupShowed(popup));
            ScreensManager.Instance.CloseAllPopups();
            player.Step(0.5);
        }
    }

    [Fact]
    public void EachVisitorHasAPlaceOfItsOwn()
    {
        using var player = Player.At("meadow1");
        var mistakes = new List<string>();
        foreach (var _ in player.TravelOn())
        {
            var level = Player.Level;
            var (truffle, penny) = (Player.Truffle.MovePoint!.Position, Player.Penny.IdlePoint);
            if (Math.Abs(truffle.X - penny.X) < 1.2f && Math.Abs(truffle.Y - penny.Y) < 1.2f) mistakes.Add($"{level.Name}: both wait at {penny}.");
            foreach (var thing in level.Object.Find("scenery")!.GetBelow<Picture>())
                foreach (var feet in (Vector3[])[truffle, penny])
                {
                    var (area, foot) = (thing.WorldBounds, thing.Transform.Position.Y);
                    if (thing.SortingOrder == 0 && area.Max.Y - foot is > 0.6f and < 2 && feet.X > area.Min.X - 0.2f && feet.X < area.Max.X + 0.2f && Math.Abs(feet.Y - foot) < 0.45f)
                        mistakes.Add($"{level.Name}: who waits at {feet} stands in {thing.Sprite?.Name}.");
                }
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }

    /// <summary>Cooks, waiters and guests have their places to themselves.</summary>
    [Fact]
    public void VisitorsComeAndGoAroundEverybodyElse()
    {
        using var player = Player.At("meadow1");
        var mistakes = new List<string>();
        foreach (var _ in player.TravelOn())
        {
            var level = Player.Level;
            var workplaces = level.StationsController.Stations.SelectMany(static stall => stall.Points).Select(static point => point.CookPoint.Position)
                .Concat(Player.Truffle.Counter.PointsIEnumerable.Select(static point => point.ServePoint.Position)).ToList();
            var guests = Player.Truffle.Counter.PointsIEnumerable.Select(static point => point.CustomerPoint.Position).ToList();
            var (truffle, penny) = (Player.Truffle.MovePoint!.Position, Player.Penny.IdlePoint);
            var ways = Comers<VipContainer>(level, "truffle").Select(from => (From: from, To: truffle))
                .Concat(Comers<DummyContainer>(level, "penny").Select(from => (From: from, To: penny))).Append((From: penny, To: Player.Penny.DespawnPoint))
                .Append((From: truffle, To: level.Object.GetBelow<VipContainer>().Single(static visitors => visitors.Object.Name == "truffle").FindExit(truffle)!.Position));
            foreach (var (from, to) in ways)
            {
                var way = level.PathController.GetPath(from, to);
                var nearest = workplaces.Min(work => DistanceTo(work, way));
                if (nearest < 0.45f) mistakes.Add($"{level.Name}: the way from {from} to {to} leads {nearest:0.00} past somebody's place of work.");
                foreach (var guest in guests)
                    if (guest != from && guest != to && DistanceTo(guest, way) < 0.35f) mistakes.Add($"{level.Name}: the way from {from} to {to} leads through the guest at {guest}.");
                // Nobody goes up to the guests and back over the water to a place beside the way.
                var length = Enumerable.Range(1, way.Count - 1).Sum(i => Vector3.Distance(way[i - 1], way[i]));
                if (length > 2 * Vector3.Distance(from, to)) mistakes.Add($"{level.Name}: the way from {from} to {to} is {length:0.0} long.");
            }
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));

        static IEnumerable<Vector3> Comers<T>(Level level, string name) where T : LevelCharactersContainer =>
            level.Object.GetBelow<T>().Single(visitors => visitors.Object.Name == name).SpawnPoints.Select(static point => point.Position);

        static float DistanceTo(Vector3 point, IReadOnlyList<Vector3> way) => Enumerable.Range(1, way.Count - 1).Min(i =>
        {
            var (start, part) = (way[i - 1], way[i] - way[i - 1]);
            return Vector3.Distance(point, start + part * Math.Clamp(Vector3.Dot(point - start, part) / Math.Max(part.LengthSquared(), 0.0001f), 0, 1));
        });
    }

    /// <summary>The ways of the guests lead over free ground. Whoever waits elsewhere must get there and back over such, too.</summary>
    [Fact]
    public void WhoeverIsServedFirstWalksThroughNothing()
    {
        using var player = Player.At("meadow1");
        var mistakes = new HashSet<string>();
        foreach (var _ in player.TravelOn())
        {
            var level = Player.Level;
            var things = level.Object.Find("scenery")!.GetBelow<Picture>().Where(static thing => thing.SortingOrder == 0 && thing.WorldBounds.Max.Y - thing.Transform.Position.Y > 0.6f)
                .Concat(level.StationsController.Stations.Select(static station => station.Object.Find("stall")!.Get<Picture>()!))
                .Select(static thing => new Area(thing.WorldBounds.Min.X, thing.Transform.Position.Y, thing.WorldBounds.Size.X, 0.2f)).Concat(level.Setup.Water).ToList();
            foreach (var visitors in level.Object.GetBelow<VipContainer>())
            {
                var waiting = visitors.CommonSpawnExts.OfType<FestivalVipMiniGameCharactersContainerExt>().SingleOrDefault()?.SpawnPoints.Select(static point => point.Position) ?? [Player.Truffle.MovePoint!.Position];
                var tables = Player.Truffle.Counter.PointsIEnumerable.Select(static point => point.CustomerPoint.Position).ToList();
                foreach (var (from, to) in tables.SelectMany(table => waiting.Select(place => (place, table)).Append((table, visitors.FindExit(table)!.Position))))
                    if (FindBlocked(level, from, to, things) is { } blocked) mistakes.Add($"{level.Name}: {visitors.Object.Name} walks from {from} to {to} through something at {blocked}.");
            }
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }

    private static Vector3? FindBlocked(Level level, Vector3 from, Vector3 to, List<Area> things)
    {
        var (way, ways) = (level.PathController.GetPath(from, to), level.PathController.GraphForPoint(to)!);
        for (var i = 1; i < way.Count; i++)
            for (var share = 0f; share <= 1; share += 0.02f)
                if (Vector3.Lerp(way[i - 1], way[i], share) is var place && ways.FindDistance(place) > 0.5f && things.Exists(thing => thing.Contains(place.ToVector2())))
                    return place;
        return null;
    }

    /// <summary>In some places both bubbles hang in the same spot.</summary>
    [Fact]
    public void AnOfferHasGoneBeforeTheNextOneComes()
    {
        using var player = Player.At("shore1");
        Player.Penny.Timer.SetTimerValue(0);
        player.Await(Player.Penny);
        Player.Truffle.Timer.SetTimerValue(0);
        player.StepUntil(static () => Player.Truffle.Character.Value?.Exts.GetExt<SitCharacterExtension>() is { IsSitting: true }, "She does not sit down.", 60);
        ((InvestorImpl)Player.Penny.Character.Value!.Impl).Confirm();
        for (var time = 0; time < 30; time++, player.Step(0.1))
            Assert.False(Player.Truffle.Character.Value!.InfoController.CurrentInfo is not null && Player.Penny.Character.Value?.InfoController.CurrentInfo is not null);
        Assert.True(Player.Truffle.IsSpeaking);
    }

    /// <summary>In a wide window a visitor comes from behind a tent, above which the words would hang alone.</summary>
    [Fact]
    public void AnOfferIsSeenWithWhoeverMakesIt()
    {
        using var player = Player.At("shore1");
        player.Host.Host.Screen.Fit(new Vector2(1920, 1080));
        player.Step(0.1);
        Player.Penny.Timer.SetTimerValue(0);
        player.StepUntil(static () => Player.Penny.Character.Value?.InfoController.CurrentInfo is not null, "He says nothing.", 5);
        Assert.Equal(0, Offer().Alpha);
        player.Await(Player.Penny);
        Assert.Equal(1, Offer().Alpha);

        static CanvasGroup Offer() => Player.Penny.Character.Value!.InfoController.CurrentInfo!.Get<CanvasGroup>()!;
    }

    /// <summary>The other visitor sits, without a bubble, and has as much time as ever when its turn comes.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OneVisitorSpeaksAtATime(bool isTruffleFirst)
    {
        using var player = Player.At();
        IIdleCharacterController[] visitors = [Player.Truffle, Player.Penny];
        if (!isTruffleFirst) Array.Reverse(visitors);
        visitors[0].Timer.SetTimerValue(0);
        player.Await(visitors[0]);
        visitors[1].Timer.SetTimerValue(0);
        player.StepUntil(() => visitors[1].Character.Value?.Exts.GetExt<SitCharacterExtension>() is { IsSitting: true }, "The second one does not sit down.", 60);
        Assert.Equal((true, false), (visitors[0].IsSpeaking, visitors[1].IsSpeaking));
        Assert.Null(visitors[1].Character.Value!.InfoController.CurrentInfo);

        player.StepUntil(() => visitors[1].IsSpeaking, "The second one never has its turn.", 200);
        player.Step(1);
        Assert.InRange(visitors[1].Timer.Ratio, 0.9, 1);
        Assert.NotNull(visitors[1].Character.Value!.InfoController.CurrentInfo);
        Assert.False(visitors[1].Character.Value!.Exts.GetExt<SitCharacterExtension>()!.IsSitting);
    }

    /// <summary>Windows that come by themselves wait until a visitor has arrived, and cost the visitor no time.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverComesIsSeenComingAndHasTimeForThePlayer(bool isTruffle)
    {
        using var player = Player.At();
        IIdleCharacterController visitor = isTruffle ? Player.Truffle : Player.Penny;
        player.StepUntil(() => visitor.IsSpeaking, "A visitor did not come.");
        LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(static () => ScreensManager.Instance.ShowPopup<GoalsPopup>(), isNews: true));
        player.Await(visitor);
        Assert.False(ScreensManager.Instance.IsPopupShowed<GoalsPopup>());
        player.VisitAWindow();
        Assert.True(ScreensManager.Instance.IsPopupShowed<GoalsPopup>());
        var left = visitor.Timer.Value.Value;
        player.Step(5);
        Assert.Equal(left, visitor.Timer.Value.Value);
    }

    /// <summary>The first offer is free, and the fifth one that is taken brings the big reward. No does not count.</summary>
    [Theory]
    [InlineData(0, true, 1, false)]
    [InlineData(3, false, 3, false)]
    [InlineData(4, true, 0, true)]
    public void TheInvestorRewardsThoseWhoAcceptAgainAndAgain(int taken, bool isTaken, int after, bool isRewarded)
    {
        using var player = Player.At();
        var save = StovanicSave.Instance.GetData<InvestorSaveData>()!;
        (save.WatchedAdCount, save.IsKnown) = (taken, taken > 0);
        foreach (var luck in (LevelProfitImpl[])[ProfitService.Instance.InvestorExtraGemsChance, ProfitService.Instance.InvestorGemsAndCashChance, ProfitService.Instance.InvestorDoubleRewardChance])
            luck.WriteValue("test", "test", -1);
        ProfitService.Instance.DurationRewardsMult.WriteValue("test", "test", 0.1f);
        player.Await(Player.Penny);
        var offered = Player.Penny.Offer.Income;
        Assert.Equal(offered, Player.Penny.Offer.SuccessRewards[InvestorOffer.RewardKeyMain].Value);
        player.PressButtonOf("penny");
        var money = LevelCurrencyHandler.Instance.Balance;
        var popup = ScreensManager.Instance.GetScreen<InvestorPopup>()!;
        // The investor's star cook stays longer with those whose boosts last longer.
        Assert.Equal(Player.Penny.InvestorConfig.AdSequenceReward.Value * 1.1, popup.AdSequenceReward.Value, 3);
        var button = popup.Object.Find("collect")!.Get<MultiStateUiController>()!;
        Assert.Equal(taken == 0, button.CurrentState == button.FreeImpl);
        player.Press(nameof(InvestorPopup), isTaken ? "collect" : "close");
        player.Step(7);
        Assert.Equal((after, isRewarded), (save.WatchedAdCount, SuperEmployeeProfitService.Instance.IsActive.Value));
        // One advert pays for a while.
        Assert.Equal(isTaken && taken > 0, save.PayDate > DateTime.MinValue);
        if (isTaken) Assert.True(LevelCurrencyHandler.Instance.Balance >= money + offered);
        player.StepUntil(static () => Player.Penny.Character.Value is null, "He does not leave.", 180);
    }

    /// <summary>
    /// Otherwise it would pay to let the investor wait, or he would offer yesterday's pence beside a night's money.
    /// </summary>
    [Fact]
    public void TheInvestorKeepsHisWordForADayAndComesBackWithANewOfferAfterANight()
    {
        using var player = Player.At();
        player.Await(Player.Penny);
        var offered = Player.Penny.Offer.Income;
        foreach (var station in Player.Level.StationsController.Stations) station.Upgrade(default);
        ProfitService.Instance.InvestorIncome.WriteValue("test", "test", 99);
        player.Step(1);
        Assert.Equal((offered, true), (Player.Penny.Offer.Income, Player.Penny.IsActive.Value));
        Player.Penny.UiClick();
        Assert.False(Player.Popup<InvestorPopup>().Object.Find("clothes")!.Active);
        player.Step(1);
        player.Press(nameof(InvestorPopup), "close");

        player.LeaveFor("09:00");
        ScreensManager.Instance.CloseAllPopups();
        Assert.Null(Player.Penny.Character.Value);
        player.Await(Player.Penny);
        Assert.True(Player.Penny.Offer.Income > Math.Max(50 * offered, Player.Level.OfflineRewardEntity!.LastPay / 11));
    }

    /// <summary>Also when the player starts the game again before the investor comes, or is away for a moment more.</summary>
    [Fact]
    public void TheInvestorRemembersTheNightUntilADealIsMade()
    {
        var disk = new MemoryDisk();
        var player = Player.At(disk: disk);
        player.LeaveFor("09:00");
        var night = Player.Level.OfflineRewardEntity!.LastPay;
        ScreensManager.Instance.CloseAllPopups();
        player.Step(5);
        player = player.Pass(TimeSpan.FromMinutes(15), restarts: true);
        using var _ = player;
        ScreensManager.Instance.CloseAllPopups();
        player.Await(Player.Penny);
        Assert.True(Player.Penny.Offer.Income >= night / 10, $"{Player.Penny.Offer.Income} after a night that paid {night}");
    }

    /// <summary>A plan can tell when the investor is asked, and can send him away on the spot.</summary>
    [Fact]
    public void TheInvestorKnowsWhenHeIsAskedAndCanDisappearAtOnce()
    {
        using var player = Player.At();
        player.Await(Player.Penny);
        var figure = Player.Penny.Character.Value!;
        var asked = Enter(new ClickInvestorStateLink());
        Assert.False(asked.CanEntry);
        player.Press(figure);
        Assert.True(asked.CanEntry);
        Enter(new ForceHideInvestorStateLink()).StateEntry();
        Assert.Null(Player.Penny.Character.Value);

        CharacterStateBase Enter(CharacterStateLinkBase link)
        {
            var state = link.Implementation;
            state.Create(figure, link, figure.StateController);
            return state;
        }
    }

    [Fact]
    public void AnAmountThatGrowsIsGivenAsItIsWhenItIsPressed()
    {
        using var game = new StartedGame();
        var widget = Hand.MakeArea("gift", Hand.MakeCanvas(), new Vector2(100, 100));
        var (button, text) = (widget.Add<Button>(), widget.Add<TextUniversal>().With("text", widget.Add<Text>()));
        var gift = widget.Add<InvestorUiElementTextCollect>().With("collect", button).With("text", text).With("reward", MoneyGame.Reward("Gems"));
        var amount = new ChangeableValue<double>(2);
        gift.Initialize(amount);
        amount.Value = 5;
        button.Click();
        gift.Dispose();
        button.Click();
        Assert.Equal(("5", 5), (text.Text, PremiumMoneyHandler.Instance.Balance));
    }

    /// <summary>The wait goes on over a journey and a restart, and a clock that was set back makes it no longer than usual.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-30)]
    [InlineData(1)]
    public void TheNextVisitIsRemembered(int days)
    {
        var disk = new MemoryDisk();
        using (var player = Player.At(disk: disk))
        {
            StovanicSave.Instance.GetData<VipCharacterSaveData>()!.NextEntryDate = Clock.UtcNow.AddSeconds(210);
            player.Visit("meadow3");
            Assert.InRange(Player.Truffle.Timer.Value.Value, 195, 210);
            player.Host.Host.Application.Quit();
        }
        using var next = Player.At(level: null, disk.Restart(), TimeSpan.FromDays(days));
        var wait = days switch { 0 => 205, < 0 => Config.AdSpawnDelay, _ => Config.StartSpawnDelay };
        Assert.InRange(Player.Truffle.Timer.Value.Value, wait - 10, wait + 10);
    }

    [Fact]
    public void WhoWaitedForThePlayerIsBackSoonAfterTheGameWasClosed()
    {
        var player = Player.At(disk: new MemoryDisk());
        player.Await(Player.Penny);
        player = player.Pass(TimeSpan.FromMinutes(1), restarts: true);
        using var _ = player;
        Assert.InRange(Player.Penny.Timer.Value.Value, 0, 5);
    }

    [Fact]
    public void WhatCouldNotBeBroughtComesFirstAsSoonAsItCan()
    {
        using var game = new StartedGame();
        var save = new VipCharacterSaveData();
        var config = Rewards("Tickets", "Gems", "Coins");
        var sequence = new VipRewardsSequence(config, save);
        sequence.GetNextRewardConfig();
        Assert.Equal(["tickets"], save.SkipedRewards);
        var second = save.SequenceRewards.Single();
        Player.WinAllBefore("meadow3");
        // After a restart the row of rewards goes on where it was.
        sequence = new VipRewardsSequence(config, save);
        Assert.Equal([second, "tickets"], [sequence.GetNextRewardConfig().Key, sequence.GetNextRewardConfig().Key]);
    }

    private static VipCustomerConfig Rewards(params string[] names) => new VipCustomerConfig()
        .With("allRewards", names.Select(static name => Content.Load<VipRewardConfig>($"Visitors/Truffle/{name}")!).ToList());
}
