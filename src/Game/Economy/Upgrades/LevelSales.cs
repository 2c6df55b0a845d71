using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// Knows how much guests buy, and by that what an upgrade brings. One that makes goods dearer is reckoned at once. One that brings
/// people, or makes them faster, is measured for a while: pieces are counted, since what guests choose differs much more from one
/// minute to the next than how many they are.
/// </summary>
public sealed class LevelSales : LevelController
{
    /// <summary>Seconds after a change that say nothing yet: somebody is on the way, or waits in a parcel.</summary>
    private const float Settling = 30;

    /// <summary>Seconds of sales that have to be known before a change and after it.</summary>
    private const float Least = 60;

    /// <summary>Seconds of sales after which no more are needed.</summary>
    private const float Enough = 120;

    /// <summary>Seconds after which older sales count half.</summary>
    private const float Memory = 240;

    /// <summary>Pieces that have to be sold before their kinds say what guests like.</summary>
    private const double LeastPieces = 15;

    /// <summary>So many percent, and parts of them, cannot be told from chance.</summary>
    private const double Chance = 10;

    /// <summary>How many pieces each station has sold of late.</summary>
    private readonly Dictionary<StationContainer, double> _pieces = [];

    /// <summary>How many pieces each kitchen has sold since the last change.</summary>
    private readonly Dictionary<CookZone, double> _sold = [];

    /// <summary>What a piece from each kitchen brought when the measured change was made.</summary>
    private readonly Dictionary<CookZone, double> _prices = [];

    /// <summary>The upgrades that are measured together.</summary>
    private readonly List<LevelBoosterInfo> _measured = [];

    /// <summary>What guests paid in a second before the measured change.</summary>
    private double _before;

    /// <summary>Seconds of sales since the last change; below 0 while they say nothing yet.</summary>
    private float _seconds;

    private bool _wasHelped;

    /// <summary>A guest has paid for a piece.</summary>
    public void Count(StationConfig kind)
    {
        if (Main.StationsController.GetStation(kind) is not { } station) return;
        _pieces[station] = _pieces.GetValueOrDefault(station) + 1;
        if (_seconds >= 0 && KitchenOf(station) is { } kitchen) _sold[kitchen] = _sold.GetValueOrDefault(kitchen) + 1;
    }

    /// <summary>The share of some stations in what guests pay; none while too little is sold to say so.</summary>
    public double? FindShare(Predicate<StationContainer> isMeant)
    {
        var stations = Main.StationsController.Stations;
        return _pieces.Values.Sum() < LeastPieces ? null
            : stations.Where(station => isMeant(station)).Sum(FindPaid) / stations.Sum(FindPaid);
    }

    /// <summary>Finds out what an upgrade brings, and tells the player then. It works from now on.</summary>
    public void Measure(LevelBoosterInfo upgrade)
    {
        if (_seconds >= Least)
        {
            Tell();
            foreach (var kitchen in Main.CookZones) _prices[kitchen] = FindPrice(kitchen);
            _before = FindPace();
        }
        // Of several in a row, nobody could say which one has brought what.
        if (_seconds >= Least || _measured.Count > 0) _measured.Add(upgrade);
        Begin();
    }

    protected override void InitializeImpl()
    {
        var stations = Main.StationsController;
        stations.OnBuilt += LearnAnew;
        this.AtEnd(() => stations.OnBuilt -= LearnAnew);
    }

    protected override void DisposeImpl()
    {
        _pieces.Clear();
        _measured.Clear();
        Begin();
    }

    protected override void StartLevelImpl() => Forget();

    protected override void RefreshImpl(float deltaTime)
    {
        if (_wasHelped != LevelEarnings.IsHelped) Forget();
        if (_seconds < 0 && IsSomebodyInAParcel()) return;
        _seconds += deltaTime;
        // Each call of Tell allocates, even if there is nothing to tell.
        if (_seconds >= Enough && _measured.Count > 0) Tell();
        if (_seconds < Memory) return;
        _seconds /= 2;
        foreach (var kitchen in _sold.Keys) _sold[kitchen] /= 2;
        foreach (var station in _pieces.Keys) _pieces[station] /= 2;
    }

    private bool IsSomebodyInAParcel()
    {
        for (var i = 0; i < Main.Employees.Count; i++)
            if (Main.Employees[i].BoxController.Count > 0) return true;
        return false;
    }

    private CookZone? KitchenOf(StationContainer station)
    {
        foreach (var kitchen in Main.CookZones)
            if (kitchen.CookStations.Contains(station)) return kitchen;
        return null;
    }

    private double FindPrice(CookZone kitchen) => kitchen.CookStations.Sum(FindPaid) / Math.Max(kitchen.CookStations.Sum(FindPieces), 1);

    private double FindPaid(StationContainer station) => FindPieces(station) * station.ResultReward.Value;

    /// <summary>One piece more than was sold: what nobody has taken yet may be next.</summary>
    private double FindPieces(StationContainer station) =>
        station.State == StationState.Foundation ? 0 : _pieces.GetValueOrDefault(station) + 1;

    /// <summary>What guests have paid in a second since the last change, at the prices from before it.</summary>
    private double FindPace() => _sold.Sum(sold => sold.Value * _prices.GetValueOrDefault(sold.Key)) / _seconds;

    /// <summary>Guests want other things from now on.</summary>
    private void LearnAnew()
    {
        Forget();
        _pieces.Clear();
    }

    /// <summary>Something else changes: from now on, nobody could say what an upgrade has to do with what guests pay.</summary>
    private void Forget()
    {
        if (_seconds >= Least) Tell();
        _measured.Clear();
        _wasHelped = LevelEarnings.IsHelped;
        Begin();
    }

    private void Begin()
    {
        _sold.Clear();
        _seconds = -Settling;
    }

    /// <summary>Tells what has been measured, if anything.</summary>
    private void Tell()
    {
        if (_measured.Count == 0) return;
        var gain = FindPace() / _before - 1;
        var (count, title) = (_measured.Count, _measured[0].Config.UpgradeImpl.FindTitle(_measured[0]));
        _measured.Clear();
        if (!double.IsFinite(gain)) return;
        var percent = Math.Round(gain * 100 / Chance) * Chance;
        ToastManager.Instance.ShowToast(new TextualToastInfo
        {
            Holds = () => !Main.IsLevelFinished,
            Write = () => Texts.Format(percent > 0 ? "upgrade_brought" : "upgrade_brought_little",
                count == 1 ? Texts.Get(title) : Texts.Format("upgrades_last", count), percent),
            DelayToHide = 4,
            WaitsForCalm = true,
        });
    }
}
