using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Trials;

/// <summary>Watches whether guests go on paying: where staff and guests wait for each other, nothing is sold any more.</summary>
internal sealed class Sales
{
    private ProfitService? _profits;
    private double _pause;

    /// <summary>The longest time at a place with a stall in which nobody paid for anything, and the number of that place.</summary>
    public (double Seconds, int Place) LongestPause { get; private set; }

    /// <summary>To be called after each frame on the farm.</summary>
    public void Look(Level level, double seconds)
    {
        if (_profits != ProfitService.Instance)
        {
            _profits = ProfitService.Instance;
            _profits.OnGuestPaid.Add(_ => _pause = 0);
            _pause = 0;
        }
        _pause = level.StationsController.BuiltCount == 0 ? 0 : _pause + seconds;
        if (_pause > LongestPause.Seconds) LongestPause = (_pause, level.LevelIndex + 1);
    }
}
