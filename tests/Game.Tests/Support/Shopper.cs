/*
 * Drives a started game through buying on the first level: the constructor starts a StartedGame,
 * makes a Hand on its host and fills the purse. Static members read the singletons of the running
 * game, so they need a living Shopper and follow whichever game runs now. Purchases go through
 * clicks on stations and popups, and each click is followed by game steps, because popups and
 * prices change only as the game runs.
 */
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Tests;

/// <summary>The hand of a player who buys what the first level sells, with all the money that it needs.</summary>
internal sealed class Shopper : IDisposable
{
    public const double Money = 100_000_000;

    private readonly StartedGame _game;
    private readonly Hand _hand;

    public Shopper(IDisk? disk = null, Action? prepare = null)
    {
        _game = new StartedGame(prepare, disk);
        _hand = new Hand(_game.Host, bringsEvents: false);
        // Must come after StartedGame, whose constructor returns only once the game is playable;
        // before that there is no purse to fill.
        Purse.SetResource(Money, ResourceChangeInfo.EmptyCollect);
        Step(1);
    }

    public static LevelCurrencyHandler Purse => LevelCurrencyHandler.Instance;

    public static Level Level => LevelsManager.Instance.GetCurrentLevel<Level>()!;

    public TestHost Host => _game.Host;

    public static StationContainer Station(string id) => Level.StationsController.GetStation(id)!;

    public static T Popup<T>() where T : PopupBase => ScreensManager.Instance.GetScreen<T>()!;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The text is parsed as a TimeSpan with the invariant culture: "2:00" is two hours, but a bare
    /// "2" is two days.
    /// </summary>
    public void LeaveFor(string time) => _game.LeaveFor(time);

    /// <summary>
    /// Ten host steps make a second, so Step(0.3) runs three. Anything up to 0.05 rounds to no step
    /// at all.
    /// </summary>
    public void Step(double seconds) => Host.Step((int)Math.Round(seconds * 10));

    public void Press(StationContainer station) => Press(station.Transform.Position + new Vector3(0, 0.5f, 0));

    public void Press(Vector3 place)
    {
        _hand.Click(place);
        Step(0.5);
    }

    public void Press(SceneObject thing)
    {
        _hand.Click(thing);
        Step(0.5);
    }

    /// <summary>Presses a price, and once more if the game asks first, as it does for gems.</summary>
    public void Pay(SceneObject thing)
    {
        Press(thing);
        if (!thing.GetBelow<SpendMultiButtonStateComponent>().Exists(static price => price.GetExt<AskFirstSpendButtonExt>() is { HasAsked: true })) return;
        Step(0.3);
        Press(thing);
    }

    public void PressBack()
    {
        Input.Press(Key.Back, true);
        Step(0.2);
        Input.Press(Key.Back, false);
        Step(1);
    }

    public void Hold(SceneObject thing, double seconds) => Hold(Hand.MiddleOf(thing), seconds);

    public void Hold(StationContainer station, double seconds) =>
        Hold(Hand.PointOf(station.Transform.Position + new Vector3(0, 0.5f, 0)), seconds);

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
            Assert.True(Purse.CanSpendValue(station.Price.Value), $"Level {shownLevel} of {id} costs more than the shopper has.");
            Press(Popup<LevelStationUpgradePopup>().Object.Find("buy")!);
        }
        Press(station);
    }

    /// <summary>
    /// The screen point is worked out once, before the press, and does not follow a target that
    /// moves while it is held.
    /// </summary>
    private void Hold(Vector2 point, double seconds)
    {
        _hand.Press(point);
        Step(seconds);
        _hand.Release(point);
    }

    public void BuyUpgrades(int count)
    {
        Press(ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find("upgrades")!);
        // The first element is looked up anew for each press, so whatever then heads the list is
        // bought. A count of 0 just opens and closes the popup.
        for (; count > 0; count--) Press(Popup<BoostersPopup>().Elements[0].Object.Find("buy")!);
        Press(Popup<BoostersPopup>().Object.Find("close")!);
    }
}
