using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Tests;

/// <summary>A place of a player who has seen them all, with its first stalls open.</summary>
internal sealed class VisitedPlace : IDisposable
{
    private readonly StartedGame _game;
    private readonly Hand _hand;

    /// <param name="number">Where the player goes; none to stay.</param>
    public VisitedPlace(int? number = 2, IDisk? disk = null, TimeSpan later = default)
    {
        _game = new StartedGame(disk: disk, later: later);
        _hand = new Hand(_game.Host, bringsEvents: false);
        // Has long said how the game is: nobody asks in between.
        RateManager.Instance.RememberShow();
        RateManager.Instance.RememberRate();
        if (number is { } place) GoTo(place);
        else Step(1);
    }

    /// <summary>
    /// The first and the last place of each stretch of the road, for tests that take long in each place. The last stretch also
    /// has whatever comes after it.
    /// </summary>
    public static TheoryData<int, int> Stretches => new() { { 1, 4 }, { 5, 8 }, { 9, 12 }, { 13, 16 }, { 17, 20 }, { 21, int.MaxValue } };

    public TestHost Host => _game.Host;

    public static Level Level => LevelsManager.Instance.GetCurrentLevel<Level>()!;

    public static VipDirector Truffle => Level.VipDirector!;

    public static InvestorDirector Penny => Level.InvestorDirector!;

    /// <summary>What the investor offered before anything was built.</summary>
    public double FirstOffer { get; private set; }

    public void Dispose() => _game.Dispose();

    public void GoTo(int number)
    {
        var provider = LevelsManager.Instance.MainProvider;
        provider.Save.CompletedLevelsCount.Value = provider.Config.LevelsCount;
        StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave = null;
        _game.GoTo(number);
        FirstOffer = Penny.Offer.ResultIncome.Value;
        // In some places guests pick for themselves what the first stall sells.
        foreach (var station in Level.StationsController.Stations.OrderBy(static station => station.BuildPrice).Take(2).ToList()) station.Upgrade(new StationUpgradeInfo());
        Step(1);
        foreach (var station in Level.StationsController.Stations) station.BoxController.OpenAllBoxes();
        ScreensManager.Instance.CloseAllPopups();
        Step(0.5);
    }

    /// <summary>Goes on from the place where the player is to each of the next ones, up to the end of the road.</summary>
    public IEnumerable<int> TravelFrom(int first, int last = int.MaxValue)
    {
        last = Math.Min(last, LevelsManager.Instance.MainProvider.Config.LevelsCount);
        yield return first;
        for (var number = first + 1; number <= last; number++)
        {
            GoTo(number);
            yield return number;
        }
    }

    public void Step(double seconds) => Host.Step((int)Math.Round(seconds * 10));

    /// <summary>Until it is so.</summary>
    public void StepUntil(Func<bool> condition, string what, double seconds = 600)
    {
        for (; !condition(); seconds -= 0.5)
        {
            Assert.True(seconds > 0, $"{Level.Name}: {what}");
            Step(0.5);
        }
    }

    /// <summary>Until somebody has come and has begun to wait.</summary>
    public void Await(IIdleCharacterController visitor) =>
        StepUntil(() => visitor is { IsActive.Value: true, Timer.StartValue: > 1 }, "A visitor did not come.");

    /// <param name="height">From the feet up; the default is the middle of the body.</param>
    public void Tap(Character visitor, float height = 0.8f, float aside = 0)
    {
        _hand.Click(visitor.Transform.Position + new Vector3(aside, height, 0));
        Step(0.5);
    }

    public void Click(Vector2 point)
    {
        _hand.Click(point);
        Step(0.5);
    }

    public void Press<T>(string name) where T : PopupBase
    {
        _hand.Click(ScreensManager.Instance.GetScreen<T>()!.Object.Find(name)!);
        Step(0.5);
    }

    /// <summary>Presses somebody's button, which lies behind others.</summary>
    public void PressButtonOf(string visitor)
    {
        var button = ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find(visitor)!.Find("face")!;
        _hand.Click(button.GetAbove<FoldedButtons>()!.Opener.Object);
        Step(0.5);
        _hand.Click(button);
        Step(0.5);
    }
}
