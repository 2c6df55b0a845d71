namespace Farmstead.Economy;

// What the stations bring together. Goals, tips, visitors and the time away are paid by it.
public sealed partial class LevelStationsController
{
    private readonly List<double> _incomes = [];

    /// <summary>What one cook at each station would bring in a minute.</summary>
    public double IncomeInMinute => 60 * _builtStations.Sum(static station => station.Reward.Value / station.Duration.Value);

    /// <summary>The cheapest station counts in full, the next by half, then by a third and so on.</summary>
    public void RefreshIncome()
    {
        if (_builtStations.Count == 0)
        {
            _profits.CurrentIncome.Value = _defaultIncome;
            return;
        }
        _incomes.Clear();
        foreach (var station in _builtStations) _incomes.Add(station.Reward.Value);
        _incomes.Sort();
        double sum = 0;
        for (var i = 0; i < _incomes.Count; i++) sum += _incomes[i] * (1f / (i + 1));
        _profits.CurrentIncome.Value = sum;
    }

    private void RefreshComplexIncome()
    {
        double cooked = 0;
        foreach (var zone in Main.CookZones) cooked += zone.IncomeInSecond.Value;
        _profits.ComplexIncome.Value = Math.Max(cooked, _defaultComplexIncome) * _profits.IncomeMultiplier.Value * _complexMult;
    }
}
