using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>
/// Plays a place until the player can buy something, and measures what that is worth: copies of the farm are left alone, each with
/// something else.
/// </summary>
internal sealed class Crossroads(Request request, string dataFolder)
{
    /// <summary>Minutes for which a farm is left alone: what guests want differs much from one to the next.</summary>
    private const int AloneMinutes = 60;

    private const double FrameSeconds = 1 / 20.0;

    private readonly SteppedTime _calendar = new(Pace.FirstMorning);

    /// <summary>Seconds of play so far.</summary>
    private double _time;

    /// <summary>Minutes of play so far.</summary>
    public double Minutes => _time / 60;

    /// <summary>Plays on until something is found.</summary>
    /// <param name="find">Looks for it after each frame on the farm.</param>
    /// <param name="minutes">The minutes of play, all together, after which nobody looks any more.</param>
    /// <returns>None when there was nothing until then.</returns>
    public T? PlayUntil<T>(Func<Level, T?> find, double minutes) where T : class
    {
        using var game = new SteppedGame(request, dataFolder, _calendar);
        if (_time == 0) game.GoToLevel(request.Level!.Value);
        game.Player = new AutomaticPlayer(request.Without, followsArrow: request.Arrow);
        T? found = null;
        for (; found is null && Minutes < minutes; _time += FrameSeconds)
        {
            game.Step(FrameSeconds);
            if (GameStart.IsPlayable && MarketTrip.IsOnFarm && Level.Current is { IsInitialized: true } level) found = find(level);
        }
        game.Host.Application.Quit();
        return found;
    }

    /// <summary>Leaves a copy of the farm alone.</summary>
    /// <param name="buy">What the player does before.</param>
    /// <param name="trial">In each trial, guests want something else.</param>
    /// <returns>The coins that guests have paid.</returns>
    public double Earn(Action<Level> buy, int trial = 0, int minutes = AloneMinutes)
    {
        using var copy = new SavedCopy(dataFolder);
        using var game = new SteppedGame(
            request with { Seed = request.Seed + 1000 * trial }, copy.Path, new SteppedTime(_calendar.GetLocalNow()));
        game.WaitUntilPlayable();
        // After twelve hours away, every bonus that makes the farm faster for some hours has run out.
        game.Leave(TimeSpan.FromHours(12));
        game.Wait(1);
        buy(Level.Current!);
        game.BeginLevel();
        var earned = 0.0;
        ProfitService.Instance.OnGuestPaid.Add(coins => earned += coins);
        for (var minute = 0; minute < minutes; minute++)
        {
            // Visitors wait for as long as a window covers the farm, and keep a guest's place.
            ScreensManager.Instance.CloseAllPopups();
            for (var time = 0.0; time < 60; time += FrameSeconds) game.Step(FrameSeconds);
        }
        return earned;
    }
}
