using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Tests;

/// <summary>The real game in the hand of a player who looks, presses, buys and travels.</summary>
internal sealed class Player : StartedGame
{
    /// <summary>More than anything in the first place costs.</summary>
    public const double Money = 100_000_000;

    public Player(IDisk? disk = null, Action? prepare = null, TimeSpan later = default, string? place = null) : base(prepare, disk, later: later)
    {
        Step(1);
        if (place is not null) GoTo(place);
    }

    public static Level Level => Level.Current!;

    public static VipDirector Truffle => Level.VipDirector!;

    public static InvestorDirector Penny => Level.InvestorDirector!;

    public static LevelCurrencyHandler Purse => LevelCurrencyHandler.Instance;

    /// <summary>Whether nothing holds the player up.</summary>
    public static bool IsFree =>
        (Clock.Scale, ScreensManager.Instance.IsUiBlocked, ScreensManager.Instance.NestingIndex.Value) == (1, false, 0);

    /// <summary>
    /// The first and the last place of each stretch of the road, for tests that take long in each place. The last stretch also
    /// has whatever comes after it.
    /// </summary>
    public static TheoryData<int, int> Stretches => new() { { 1, 4 }, { 5, 8 }, { 9, 12 }, { 13, 16 }, { 17, 20 }, { 21, int.MaxValue } };

    /// <summary>The id of the stall that comes with a gift, whichever is the last one here.</summary>
    public static string GiftStall => Level.StationsController.Stations
        .Single(static station => station.LevelStationConfig.Exts.Exists(static ext => ext is PopupSuccessOpenConfigExt)).StationConfig.Id;

    /// <summary>What the investor offered in the visited place before anything was built.</summary>
    public double FirstOffer { get; private set; }

    /// <summary>A player with all the money that the first place needs.</summary>
    public static Player Rich(IDisk? disk = null, Action? prepare = null)
    {
        var player = new Player(disk, prepare);
        Purse.SetResource(Money, ResourceChangeInfo.EmptyCollect);
        player.Step(1);
        return player;
    }

    /// <summary>A player who has seen all places is in one of them, with its first stalls open.</summary>
    /// <param name="level">None to stay.</param>
    public static Player At(string? level = "meadow2", IDisk? disk = null, TimeSpan later = default)
    {
        var player = new Player(disk, later: later);
        // The player has long said how the game is: nobody asks in between.
        RateManager.Instance.RememberShow();
        RateManager.Instance.RememberRate();
        if (level is not null) player.Visit(level);
        return player;
    }

    /// <summary>The same by the place's number, for tests that go on along the road.</summary>
    public static Player At(int number)
    {
        var player = At(level: null);
        player.Visit(number);
        return player;
    }

    /// <summary>Counts all levels before this one as won, wherever the player is.</summary>
    public static void WinAllBefore(string level) =>
        LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value = NumberOf(level) - 1;

    public static StationContainer Station(string id) => Level.StationsController.GetStation(id)!;

    /// <summary>Gives tickets to a player who has read what they are: before that, buttons do not take them.</summary>
    public static void GiveTickets(int count)
    {
        StovanicSave.Instance.GetData<NewMoneySaveData>()!.Known.Add(AdSkipHandler.Instance.CurrencyData.DefaultReward!.Id);
        AdSkipHandler.Instance.SetResource(count, ResourceChangeInfo.EmptyCollect);
    }

    public static T Popup<T>() where T : PopupBase => ScreensManager.Instance.GetScreen<T>()!;

    /// <summary>Takes what the last level has promised as soon as it is offered.</summary>
    public override void Step(double seconds)
    {
        for (var i = Math.Round(seconds * 10); i > 0; i--)
        {
            Host.Step();
            if (!ScreensManager.Instance.IsPopupShowed<ListTovraRewardPopup>()) continue;
            Host.Step(5);
            Hand.Click(Popup<ListTovraRewardPopup>().Object.Find("collect")!);
        }
    }

    /// <summary>Waits until a visitor has come and has begun to wait.</summary>
    public void Await(IIdleCharacterController visitor) =>
        StepUntil(() => visitor is { IsActive.Value: true, Timer.StartValue: > 1 }, "A visitor did not come.");

    /// <inheritdoc cref="StartedGame.Pass"/>
    public new Player Pass(TimeSpan time, bool restarts) => (Player)base.Pass(time, restarts);

    public void Press(StationContainer station) => Press(MiddleOf(station));

    /// <param name="height">From the feet up; the default is the middle of the body.</param>
    public void Press(Character visitor, float height = 0.8f, float aside = 0) =>
        Press(visitor.Transform.Position + new Vector3(aside, height, 0));

    /// <summary>Presses a visitor's button, which lies behind others.</summary>
    public void PressButtonOf(string visitor)
    {
        var button = ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find(visitor)!.Find("face")!;
        Press(button.GetAbove<FoldedButtons>()!.Opener.Object);
        Press(button);
    }

    public void Hold(StationContainer station, double seconds) => Hold(Hand.PointOf(MiddleOf(station)), seconds);

    /// <summary>Presses a price, and once more if the game asks first, as it does for gems.</summary>
    public void Pay(SceneObject thing)
    {
        Press(thing);
        if (!thing.GetBelow<SpendMultiButtonStateComponent>().Exists(static price => price.GetExt<AskFirstSpendButtonExt>() is { HasAsked: true })) return;
        Step(0.3);
        Press(thing);
    }

    /// <summary>Builds the station, or raises it to a level, as shown to the player.</summary>
    public void Buy(string id, int shownLevel = 1)
    {
        var station = Station(id);
        if (station.State == StationState.Foundation)
        {
            Press(station);
            // What is free needs no window.
            if (station.State == StationState.Foundation) Press(Popup<LevelStationBuildPopup>().Object.Find("buy")!);
        }
        if (shownLevel == 1) return;
        Press(station);
        while (station.CurrentLevel.Value < shownLevel - 1)
        {
            Assert.True(Purse.CanSpendValue(station.Price.Value), $"Level {shownLevel} of {id} costs more than the player has.");
            Press(Popup<LevelStationUpgradePopup>().Object.Find("buy")!);
        }
        Press(station);
    }

    public void BuyUpgrades(int count)
    {
        Press("GameScreen", "upgrades");
        for (; count > 0; count--) Press(Popup<BoostersPopup>().Elements[0].Object.Find("buy")!, 1);
        Press(nameof(BoostersPopup), "close");
    }

    /// <summary>The first stall opens, and the player has seen the congratulations.</summary>
    public void Sell()
    {
        var stall = Level.StationsController.Stations[0];
        stall.Upgrade(default);
        Step(1);
        stall.BoxController.OpenAllBoxes();
        // Lessons wait no longer for the stall.
        Level.SaveData.StationsSaveData.FirstBuild = CommonDateManager.Instance.Now.AddHours(-1);
        Step(1);
        ScreensManager.Instance.CloseAllPopups();
        Step(1);
    }

    /// <summary>Comes to a place in which there is something to learn, and presses where the hand points.</summary>
    public void Learn(string tutorial, string place, int steps)
    {
        CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>($"Tutorials/Steps/{tutorial}")!, true);
        GoTo(place);
        // Before anything is sold, nobody is led away from the stalls.
        if (steps > 0) Sell();
        Step(8);
        ScreensManager.Instance.CloseAllPopups();
        for (; steps > 0; steps--)
        {
            // Features open one after another.
            for (var i = 0; i < 30 && (i == 0 || Newcomer.Hint is null); i++) Step(1);
            Hand.Click(Newcomer.Hint!.Value);
        }
        Step(1);
    }

    /// <summary>All that the level asks for is done, the player has seen all congratulations, and the way can be paid.</summary>
    public void FinishLevel()
    {
        // Nobody can set out before the first stall is open.
        if (!Level.HasAnyStation.Value) Sell();
        foreach (var station in Level.StationsController.Stations)
            while (!station.IsMax.Value) station.Upgrade(default);
        Purse.AddResource(Level.GoNextLocationPrice.Value, ResourceChangeInfo.EmptyCollect);
        // Congratulations come after the feast.
        Step(1);
        StepUntil(
            static () => !LocalGameManager.Instance.GameSequential.IsShowOn.Result || ScreensManager.Instance.IsScreenCovered,
            "the feast does not end.");
        StepUntil(
            static () =>
            {
                var isOver = !ScreensManager.Instance.IsPopupShowed<SuccessOpenPopup>();
                if (!isOver) ScreensManager.Instance.CloseAllPopups();
                return isOver;
            },
            "congratulations come again and again.");
    }

    /// <summary>Pays the way to the next place.</summary>
    public void SetOut()
    {
        Press("GameScreen", "map");
        Press(nameof(TransferToLevelPopup), "pay");
    }

    public void Visit(string level) => Visit(NumberOf(level));

    public void Visit(int number)
    {
        var provider = LevelsManager.Instance.MainProvider;
        provider.Save.CompletedLevelsCount.Value = provider.Config.LevelsCount;
        StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave = null;
        GoTo(number);
        Penny.Offer.Prepare(0);
        FirstOffer = Penny.Offer.Income;
        // In some places guests pick for themselves what the first stall sells.
        foreach (var station in Level.StationsController.Stations.OrderBy(static station => station.BuildPrice).Take(2).ToList()) station.Upgrade(default);
        Step(1);
        foreach (var station in Level.StationsController.Stations) station.BoxController.OpenAllBoxes();
        ScreensManager.Instance.CloseAllPopups();
        Step(0.5);
    }

    /// <summary>Goes on from the place where the player is to each of the next ones, up to the end of the road.</summary>
    /// <param name="last">The number of the last place to visit.</param>
    public IEnumerable<int> TravelOn(int last = int.MaxValue)
    {
        var first = Level.LevelInfo!.Number;
        last = Math.Min(last, LevelsManager.Instance.MainProvider.Config.LevelsCount);
        yield return first;
        for (var number = first + 1; number <= last; number++)
        {
            Visit(number);
            yield return number;
        }
    }

    private protected override StartedGame Restart(IDisk disk, TimeSpan later) => new Player(disk, later: later);

    private static Vector3 MiddleOf(StationContainer station) => station.Transform.Position + new Vector3(0, 0.5f, 0);
}
