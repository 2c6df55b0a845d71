using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>
/// Lets a new place begin as a scene and not as a field of prices: only the next plots show what they cost, and on the others
/// stands something that promises their stall.
/// </summary>
/// <param name="promises">What can stand on a plot, in turn.</param>
internal sealed class PlotPromises(Level level, IReadOnlyList<Sprite> promises) : IFollower
{
    /// <summary>How many plots show their price at the same time.</summary>
    private const int OpenPlots = 2;

    private IReadOnlyList<StationContainer> Stations => level.StationsController.Stations;

    private IEnumerable<StationContainer> Plots =>
        Stations.Where(static station => station.State == StationState.Foundation).OrderBy(static station => station.BuildPrice);

    public void Initialize()
    {
        if (promises.Count == 0) return;
        var inOrder = Stations.OrderBy(static station => station.BuildPrice).ToList();
        foreach (var plot in Plots.Skip(OpenPlots).Where(plot => !plot.CanPayNext && !IsAskedFor(plot)))
            plot.Look.ShowPromise(promises[(inOrder.IndexOf(plot) - OpenPlots) % promises.Count]);
        this.Hear(level.QuestsController.CurrentQuest, RevealNext);
    }

    /// <summary>The next plots, and the one that the present goal asks for, show their price from now on.</summary>
    public void RevealNext()
    {
        foreach (var plot in Plots.Where((plot, place) => place < OpenPlots || IsAskedFor(plot))) plot.Look.RevealPlot();
    }

    private bool IsAskedFor(StationContainer plot) =>
        level.QuestsController.CurrentQuest.Value?.Config.Impl is StationBuyQuestImpl goal && goal.Key == plot.StationConfig.Id;
}
