/*
 * Does 400 random things drawn from a seed, with pauses between them, and checks after each that
 * no balance is below zero. Act decides what happens, and Choose finds the button to press. In the
 * end the windows are closed, and time must run at scale 1 with the interface free. Passing time
 * hands back the game to go on with, so later steps and Dispose go through the _game field.
 */
using Farmstead.Festival;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Game.Tests;

/// <summary>Somebody presses whatever there is, and often before it is ready. Whatever the game logs as an error fails the test.</summary>
[Collection(RunningGame.Name)]
public sealed class ImpatientPlayerTests : IDisposable
{
    private StartedGame _game = new(disk: new MemoryDisk());

    private static double[] Purses =>
        [CoinsCurrencyHandler.Instance.Balance, PremiumMoneyHandler.Instance.Balance, AdSkipHandler.Instance.Balance];

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void NothingBreaksWhateverIsPressed(int seed)
    {
        var random = new Random(seed);
        Doors.OpenAll();
        PremiumMoneyHandler.Instance.AddResource(1000, ResourceChangeInfo.EmptyCollect);
        for (var i = 0; i < 400; i++)
        {
            Act(random);
            _game.Host.Step(random.Next(8));
            // Some presses begin the game anew.
            _game.StepUntilPlayable();
            Assert.All(Purses, static money => Assert.True(money >= 0));
        }
        // Closing is repeated with steps in between, so that a window which opens late is closed
        // too.
        for (var i = 0; i < 20; i++)
        {
            ScreensManager.Instance.CloseAllPopups();
            _game.Host.Step(10);
        }
        Assert.Equal((1, false), (Clock.Scale, ScreensManager.Instance.IsUiBlocked));
    }

    private void Act(Random random)
    {
        // Of 100 draws 75 press a button, 10 press anywhere, 5 wait, 4 let time pass without a
        // restart, 2 with one, 2 give festivals more time and 2 try to restart.
        switch (random.Next(100))
        {
            case < 75:
                var button = Choose(random);
                // The upper bound is excluded, so this is one click or two, at the same spot even
                // if the first took the button away.
                for (var times = random.Next(1, 3); times > 0; times--) _game.Hand.Click(button);
                break;
            case < 85: _game.Hand.Click(new Vector2(random.Next((int)Screen.Size.X), random.Next((int)Screen.Size.Y))); break;
            case < 90: _game.Host.Step(random.Next(200)); break;
            // From 40 hours back to 59 ahead: the clock may also go backwards.
            case < 94: _game = _game.Pass(TimeSpan.FromHours(random.Next(-40, 60)), restarts: false); break;
            case < 96: _game = _game.Pass(TimeSpan.FromHours(random.Next(30)), restarts: true); break;
            case < 98:
                foreach (var festival in FestivalManager.Instance.Entities) festival.ActivateExt.AddTime(TimeSpan.FromMinutes(random.Next(1, 9)));
                break;
            default:
                _ = GameManager.TryRestartGame();
                _game.Host.Step();
                break;
        }
    }

    /// <summary>
    /// Chooses a place to press: mostly a button of the window that lies above all others. Only the account stays: the game would
    /// end with it.
    /// </summary>
    private Vector2 Choose(Random random)
    {
        var all = _game.Host.Host.Scenes.FindAll<Button>()
            .Where(static button => button.Object.ActiveInHierarchy && button.Name != "delete").ToList();
        var top = ((Component)ScreensManager.Instance.TopVisual()!).Object;
        var near = all.Where(button => button.Object.GetAbove<CanvasVisualBase>()?.Object == top).ToList();
        var seen = near.Count > 0 && random.Next(4) > 0 ? near : all;
        return Hand.MiddleOf(seen[random.Next(seen.Count)].Object);
    }
}
