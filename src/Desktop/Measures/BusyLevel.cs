using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Service;

namespace Farmstead.Desktop;

/// <summary>The café on its busiest day: forty people order, cook, carry and pay, and coins come in every second.</summary>
internal sealed class BusyLevel
{
    private const int Figures = 40;
    private const int FramesBetweenCoins = 60;

    private readonly Text? _coins;

    // Prepared, so that only the game's own work is counted.
    private readonly string[] _amounts = [.. Enumerable.Range(0, 100).Select(n => FormattableString.Invariant($"{n * 37 % 1000 / 100f:0.00}K"))];

    private int _frame;

    public BusyLevel()
    {
        var level = LevelsManager.Instance.GetCurrentLevel<Level>()!;
        foreach (var station in level.StationsController.Stations)
        {
            station.Upgrade(new StationUpgradeInfo());
            station.BoxController.OpenAllBoxes();
        }
        EmployeeContainer[] staff = [level.Employees.OfType<WaitersContainer>().First(), level.Employees.OfType<ChefsContainer>().First()];
        for (var i = level.MainContainer!.Count; i < Figures; i++) staff[i % staff.Length].CreateCharacter();
        _coins = Scenes.Find("coins")?.GetBelow<Text>().FirstOrDefault();
    }

    /// <summary>Call it before each frame.</summary>
    public void Prepare()
    {
        if (++_frame % FramesBetweenCoins == 0 && _coins is not null) _coins.Value = _amounts[_frame / FramesBetweenCoins % _amounts.Length];
    }
}
