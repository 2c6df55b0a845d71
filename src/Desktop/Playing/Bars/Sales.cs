using Farmstead.Levels;

namespace Farmstead.Desktop;

/// <summary>Watches whether guests go on being served: where staff and guests wait for each other, nothing is sold any more.</summary>
internal sealed class Sales
{
    private Level? _level;
    private double _pause;

    /// <summary>The longest time in seconds, at a place with a stall, in which no guest got all that they had ordered.</summary>
    public double LongestPause { get; private set; }

    /// <summary>To be called after each frame on the farm.</summary>
    public void Look(Level level, double seconds)
    {
        if (level != _level)
        {
            _level = level;
            _pause = 0;
            level.OrdersController.OnOrderComplete += _ => _pause = 0;
        }
        if (level.StationsController.BuiltCount == 0) return;
        _pause += seconds;
        LongestPause = Math.Max(LongestPause, _pause);
    }
}
